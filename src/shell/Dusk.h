#pragma once
#include "engine/Draw.h"

namespace tessarine {

// The dark behind popups. What one of them leaves behind is a picture, which takes no taps: it stays for the
// next popup while one is on its way, and else fades.
class Dusk : public engine::Component {
 public:
  static constexpr float STAY = 0.75f, FADE = 0.2f;  // seconds

  static void darken(engine::Object& backdrop, float alpha);  // from as dark as it is
  static void uncover(engine::Object& backdrop);              // hides it at once

  void step() override;

 private:
  static engine::Ref<Dusk> left();
  engine::Image& image() const { return *get<engine::Image>(); }
  float time = 0;
};

}  // namespace tessarine

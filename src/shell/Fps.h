#pragma once
#include <string>

#include "engine/Ui.h"

namespace tessarine {

// A developer's meter of frame rate and memory. It can be dragged, and a click hides its text.
class Fps : public engine::Component {
 public:
  void SetVersion(std::string serviceType, std::string version, std::string buildCode, int assetVersion);
  void OnClickButton();
  void OnBeginDrag() { isDrag = true; }
  void OnDrag();
  void OnEndDrag() { isDrag = false; }

  void created() override;
  void started() override;
  void step() override;

  bool updateColor = true;
  float frequency = 0.5f;  // seconds between two readings
  int nbDecimal = 1;

 private:
  engine::Routine measure();

  std::string serviceType, version, buildCode;
  int assetVersion = 0;
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Text> text;
  bool visible = true, isDrag = false;
  float accum = 0;  // frames a second, summed up
  int frames = 0;
};

}  // namespace tessarine

#pragma once
#include <array>

#include "engine/Draw.h"

namespace tessarine {

// What an egg holds, written on it: its value, or the name of a jackpot. Cells have one, and the eggs in the
// nest. Its object is the Text_layer.
class S031EggLabel : public engine::Component {
 public:
  void created() override;
  void Show(int value);  // as it is paid; its sign doesn't matter
  void Hide();
  void TextColor(bool dim);

 private:
  engine::Ref<engine::Text> number_;                   // SB_EggCount
  std::array<engine::Ref<engine::Object>, 4> labels_;  // by S031::Egg
};

}  // namespace tessarine

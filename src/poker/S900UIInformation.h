#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

// The poker table's ticker: a welcome, then the title, and which level a bet asks for.
class S900UIInformation : public UIInformation {
 public:
  enum class State { Off, Welcome, Title };

  void created() override;
  void step() override;
  void Welcome() override;
  void TitleInfo();
  void ShowLevelPopup(int level);
  void HideLevelPopup();

  engine::Ref<engine::Animator> ani;
  engine::Ref<engine::Object> LevelPopup, SkipPopup;
  engine::Ref<engine::Text> skipText;
  engine::Ref<engine::Animator> ani_multiply;
};

}  // namespace tessarine

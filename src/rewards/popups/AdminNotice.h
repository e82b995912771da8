#pragma once
#include "engine/Ui.h"

#include "shell/CustomPopup.h"

namespace tessarine {

// The current notice of the game's makers. One with a reward is collected, any other may be ticked off.
class AdminNotice : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [type, text, reward]
  void OnClickButton();
  void OnClickCheck();
  void SoundPlay();

  engine::Ref<engine::Text> textDesc;
  engine::Ref<engine::Object> btnOK, btnCollect, Checkbox, goCheck;
  engine::Ref<engine::ScrollView> Scroll;

 private:
  void fit();  // the list to its text
  bool isClickReady = true;
};

}  // namespace tessarine

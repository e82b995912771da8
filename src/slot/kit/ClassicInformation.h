#pragma once
#include "engine/Callback.h"
#include "engine/Draw.h"

#include "slot/UIInformation.h"

namespace tessarine {

// The bar of a classic machine. Between its messages it shows the machine's title instead of a prompt;
// it also tells which level a bet asks for, and how a count can be skipped.
class ClassicInformation : public UIInformation {
 public:
  enum class State { Off, Welcome, Title };

  void created() override;
  void shown() override;
  void step() override;
  void HideAll() override;
  void Welcome() override;
  void PressSpin() override { TitleInfo(); }
  void SpinStarts() override { TitleInfo(); }
  void TitleInfo();
  void ChangeInfoAnimator(State state);

  using UIInformation::SpinWin;
  void SpinWin(std::uint64_t win, float duration, bool isNumberCount, const std::string& countingSound,
               engine::Callback<> callback);
  void SkipInformation();  // the callback is dropped

  void ShowSkipPopup(bool isAuto);
  void HideSkipPopup();
  void ShowLevelPopup(int level);
  void HideLevelPopup() { Ltimer = -1; }

  float welcome = 7.5f;  // seconds until the title follows
  engine::Ref<engine::Animator> ani;
  State state = State::Off;
  engine::Ref<engine::Object> LevelPopup, SkipPopup;
  engine::Ref<engine::Text> levelText, skipText;
  float Ltimer = 0;  // the level shows for so long
  engine::Ref<engine::Mask> mask;
  bool maskCheck = false;  // a popup covers the bar

 private:
  void animate();
  void spinWinCounted() override;
  engine::Callback<> callback;
};

}  // namespace tessarine

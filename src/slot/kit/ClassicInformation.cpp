#include "slot/kit/ClassicInformation.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "rewards/ProcReward.h"
#include "slot/Pieces.h"

namespace tessarine {

void ClassicInformation::created() {
  UIInformation::created();
  goSingleLineText = find("SingleLineText_");
  textSingle = partOf<engine::Text>(object(), "SingleLineText_/Text");
  mask = get<engine::Mask>();
  setShown(LevelPopup, false);
  setShown(SkipPopup, false);
}

void ClassicInformation::shown() {
  animate();
}

void ClassicInformation::step() {
  const bool covered = mask && !mask->enabled() && ProcReward::IsPopup();
  if (covered) {
    maskCheck = true;
    ChangeInfoAnimator(State::Off);
  } else if (maskCheck) {
    maskCheck = false;
    TitleInfo();
  }
  if (Ltimer > 0) {
    Ltimer -= engine::Clock::delta();
  } else {
    setShown(LevelPopup, false);
  }
}

// ---- welcome and title ----

void ClassicInformation::ChangeInfoAnimator(State state) {
  if (state == this->state) return;
  this->state = state;
  animate();
}

void ClassicInformation::animate() {
  if (!ani) return;
  ani->setBool("IsWelcome", state == State::Welcome);
  ani->setBool("IsTitle", state == State::Title);
}

void ClassicInformation::HideAll() {
  ChangeInfoAnimator(State::Off);
  isCheckPressSpin = false;
  UIInformation::HideAll();
}

void ClassicInformation::Welcome() {
  HideAll();
  ChangeInfoAnimator(State::Welcome);
  CheckPressSpinToPlay(true, welcome);
}

void ClassicInformation::TitleInfo() {
  HideAll();
  ChangeInfoAnimator(State::Title);
}

// ---- a counted win ----

void ClassicInformation::SpinWin(std::uint64_t win, float duration, bool isNumberCount,
                                 const std::string& countingSound, engine::Callback<> callback) {
  if (!isNumberCount) {
    SpinWin(win, false, countingSound);
    return;
  }
  this->callback = std::move(callback);
  countSpinWin(win, duration, countingSound);
}

void ClassicInformation::spinWinCounted() {
  engine::runOnce(callback);
}

void ClassicInformation::SkipInformation() {
  stop("UpdateSpinWin");
  isSpinWin = false;
  callback = {};
  textSingle->set("YOU WON! " + Util::ShortFormatNumber(winChip, 9));
  if (!countingSound.empty()) SoundManager::Instance().Stop(countingSound);
}

// ---- hints ----

void ClassicInformation::ShowSkipPopup(bool isAuto) {
  skipText->set(isAuto ? "Tap 'AUTO' to skip" : "Tap 'SPIN' to skip");
  setShown(SkipPopup, true);
}

void ClassicInformation::HideSkipPopup() {
  setShown(SkipPopup, false);
}

void ClassicInformation::ShowLevelPopup(int level) {
  levelText->set(std::to_string(level));
  Ltimer = 2;
  setShown(LevelPopup, true);
}

static const engine::Class<ClassicInformation, UIInformation> declared("ClassicInformation", [](auto& c) {
  c.field("ani", &ClassicInformation::ani);
  c.field("LevelPopup", &ClassicInformation::LevelPopup);
  c.field("levelText", &ClassicInformation::levelText);
  c.field("SkipPopup", &ClassicInformation::SkipPopup);
  c.field("skipText", &ClassicInformation::skipText);
});

}  // namespace tessarine

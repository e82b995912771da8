#include "slot/kit/ClassicSlot.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/kit/ClassicInformation.h"
#include "slot/kit/ClassicReelMachine.h"

namespace tessarine {

RoundData classicRound(const std::string& code) {
  RoundData round;
  round.code = code;
  round.pressLog = code + " Slot";
  round.holdLog = code + "SlotMachines";
  for (auto& [button, sounds] : round.sounds) {
    if (button != Slot::Press::Info) sounds = {"se_button"};
  }
  round.start.clear();
  round.creditsDelay = 0.1f;
  round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
  round.afterJackpot = {.words = Rest::Words::Congratulations, .prompt = 5.0f};
  return round;
}

void ClassicSlot::initNumbers() {
  uiNumber->ClassicSet();
}

void ClassicSlot::checkLevelUp() {
  uiButton->CheckLevelUp({}, {});
}

// ---- the end of a free run ----

void ClassicSlot::play() {
  if (round.states.freeTotal && GetState() == round.states.freeTotal) {
    if (WaitForSeconds(round.freeGames.total)) countTotal();
  } else {
    KitSlot::play();
  }
}

void ClassicSlot::showTotal() {
  SoundManager::Instance().StopBGM();
  startMusic();
  ChangeState(round.states.freeTotal);
}

void ClassicSlot::countTotal() {
  auto& bar = static_cast<ClassicInformation&>(ticker());
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  const engine::Callback<> counted{this, [this] {
                                     ChangeState(round.states.freeBigWin);
                                     after(object(), 1, {&ticker(), &UIInformation::HideAll});
                                   }};
  ChangeState(round.states.none);
  bar.SpinWin(total, 1, total > 0, "se_wincount", counted);
  if (total == 0) counted();
}

void ClassicSlot::celebrateTotal() {
  if (isBigTotal()) showFrames(reelMachine->data.frames.bigWin);
  KitSlot::celebrateTotal();
}

void ClassicSlot::OnFreeWinPopupButton() {
  showFrames(reelMachine->data.frames.none);
  KitSlot::OnFreeWinPopupButton();
}

void ClassicSlot::showFrames(StateValue effect) {
  static_cast<ClassicReelMachine&>(*reelMachine).AllChangeReelLineEffect(effect);
}

static const engine::Class<ClassicSlot, KitSlot> declared("ClassicSlot");

}  // namespace tessarine

#include "slot/kit/ClassicSlot.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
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

// ---- the total of free spins ----

WinType ClassicSlot::totalType() const {
  return SpinInfo::GetSpinWinType();
}

void ClassicSlot::showTotal() {
  const RoundData::FreeGames& end = round.freeGames;
  if (end.words.empty()) {
    KitSlot::showTotal();
    return;
  }
  SoundManager::Instance().StopBGM();
  startMusic();
  ChangeState(round.states.none);
  after(object(), end.wait, {this, [this] { countTotal(); }});
}

void ClassicSlot::countTotal() {
  const RoundData::FreeGames& end = round.freeGames;
  auto& bar = static_cast<ClassicInformation&>(ticker());
  bar.TotalWin({.to = slotInfo().FreeGamesTotalPayout,
                .seconds = end.seconds,
                .text = end.words,
                .done = {this, [this] { celebrateLater(); }}});
}

void ClassicSlot::celebrateLater() {
  const RoundData::FreeGames& end = round.freeGames;
  after(object(), myInfo().UseItemBooster() ? end.boostedTotal : end.total, {this, [this] {
                                                                               ticker().HideAll();
                                                                               celebrateTotal();
                                                                             }});
}

// The frames celebrate with it.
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

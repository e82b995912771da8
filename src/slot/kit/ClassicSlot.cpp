/*
 * Gives a classic machine its round defaults and leads through the total of its free spins.
 * showTotal() waits, countTotal() counts in the bar, and the end of the count enters the freeTotal
 * state. A big total lights the frames in celebrateTotal(), and OnFreeWinPopupButton() puts them
 * out. The ticker must be a ClassicInformation and the reel set a ClassicReelMachine, since both
 * are cast without a check.
 */
#include "slot/kit/ClassicSlot.h"

#include "engine/Class.h"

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
  round.music = {};  // the reels have tunes of their own
  round.endsAutoPlayLate = true;
  round.creditsDelay = 0.1f;
  round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
  round.afterJackpot = {.words = Rest::Words::Congratulations, .prompt = 5.0f};
  return round;
}

// The sets have drawn their lines; from here on one counts.
void ClassicSlot::initReelSets() {
  KitSlot::initReelSets();
  if (!round.hasOneBet) return;
  payLines = 1;
  slotInfo().Init(reelSets, payLines, false);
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

// Counted in the bar, where it stays for a while.
void ClassicSlot::showTotal() {
  startMusic();
  // The machine stays in `none` through the wait and the count; only the count's `done` moves it
  // on.
  ChangeState(round.states.none);
  after(object(), round.freeGames.wait, {this, [this] { countTotal(); }});
}

void ClassicSlot::countTotal() {
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  // A total of 0 gets 0 seconds, as there is nothing to count up, but it takes the same way
  // through `done`.
  static_cast<ClassicInformation&>(ticker()).TotalWin(
      {.to = total,
       .seconds = total > 0 ? round.freeGames.seconds : 0,
       .text = round.freeGames.words,
       .sound = round.freeGames.sound,
       .done = {this, [this] {
                  ChangeState(round.states.freeTotal);
                  // With `told` at 2 the bar is cleared two seconds after the count. Without a
                  // value the total stays until something else hides it, as celebrateTotal() does.
                  if (const auto told = round.freeGames.told)
                    after(object(), *told, {this, [this] { ticker().HideAll(); }});
                }}});
}

// The frames celebrate with it.
void ClassicSlot::celebrateTotal() {
  ticker().HideAll();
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

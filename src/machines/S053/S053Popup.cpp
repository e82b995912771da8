/*
 * Drives the board of the free games and the two popups that hold the reels up. step() runs the
 * number of games left to its new value over a second, while a CountUp does the same for the total
 * won. Opening a popup sets isOpen_; a clip or a tap then comes back through
 * ChangeReelMachineState, and the first of them moves the reels on. InitFreeGame comes before the
 * first count, since it zeroes the values that counts start from.
 */
#include "machines/S053/S053Popup.h"

#include <utility>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"

namespace tessarine {

using States = S053ReelMachine::States;

constexpr float countSeconds = 1;
constexpr int totalDigits = 13;

void S053Popup::created() {
  ani = get<engine::Animator>();
}

void S053Popup::InitFreeGame() {
  freeBoard_ani->setActive(true);
  oldFreeCount = 0;
  ShowFreeCount(slotInfo().FreeGamesCount);
  total_.stop();
  shownTotal_ = 0;
  FreeTotalWin_Text->set("0");
}

// ---- how many are left ----

void S053Popup::ShowFreeCount(int count) {
  // An unchanged number leaves nextFreeSpinDelay alone too, so the next game isn't held up for it.
  if (count == oldFreeCount) return;
  // FreeEnd waits this long, which outlasts the one second of the count.
  reelMachine->nextFreeSpinDelay = 1.5f;
  playSound("se_respin");
  freeCount = count;
  tempcount = oldFreeCount;
  countTimer_ = 0;
  total_.setSeconds(countSeconds);  // both end together
}

void S053Popup::step() {
  if (freeCount == oldFreeCount) return;
  countTimer_ += engine::Clock::delta();
  const bool counts = countTimer_ < countSeconds;
  // From a whole second on the exact target is taken, so no rounding is left in the number.
  const int games = counts ? Util::EaseLinear(oldFreeCount, freeCount, countTimer_) : freeCount;
  if (!counts) oldFreeCount = freeCount;
  // Frames that round to the same number stop here; the text is set and pops once for each new
  // one.
  if (std::exchange(tempcount, games) == games) return;
  freeGame_text->set(Util::AddComma(games));
  AddTween(freeGame_text->object(), TweenScale(1.4f, 1.4f, 1, 0.05f).Next(TweenScale(1, 1, 1, 0.03f)));
}

void S053Popup::ShowFreeCountSpin(bool on) {
  freeCount_ani->setTrigger(on ? "spin" : "stop");
}

// ---- what they have won ----

void S053Popup::UpdateFreeSpinResultMoney(std::uint64_t totalWinChip) {
  // The old total becomes the start and the new one is kept for next time: after 500, a call with
  // 800 counts from 500 to 800.
  total_.start(FreeTotalWin_Text, {.from = std::exchange(shownTotal_, totalWinChip),
                                   .to = totalWinChip,
                                   .seconds = 1.5f,
                                   .digits = totalDigits,
                                   .wholeThousands = true});
}

void S053Popup::FreeWinSkip() {
  total_.skip();
}

void S053Popup::ShowFreeTotalWin(std::uint64_t totalWinChip) {
  // A count that still runs is ended first, as both use total_ and the same text.
  FreeWinSkip();
  if (!myInfo().UseItemBooster()) return;
  total_.start(FreeTotalWin_Text, {.from = totalWinChip,
                                   .to = totalWinChip,
                                   .seconds = 0.7f,
                                   .digits = totalDigits,
                                   .doubles = true,
                                   .pause = 1,
                                   .badge = ani_multiply});
}

void S053Popup::ShowWinFreeBoard(bool on) {
  freeBoard_ani->setBool("IsWin", on);
}

// ---- popups ----

void S053Popup::ShowFreePopup() {
  open("freegame");
}

void S053Popup::ShowReSpinPopup() {
  open("respin");
}

void S053Popup::open(const std::string& popup) {
  isOpen_ = true;
  ani->setTrigger(popup);
}

// A tap comes before the clip's end, or after it.
void S053Popup::ChangeReelMachineState(States state) {
  // The flag is cleared whatever the state is, so a second call for the same popup does nothing.
  if (std::exchange(isOpen_, false) && reelMachine->GetState() == States::Ready) {
    reelMachine->ChangeState(state);
  }
}

void S053Popup::OnClickPopupSkip(States state) {
  if (!isOpen_) return;
  ani->setTrigger("skip");
  if (state == States::FreePlay) {
    stopSound("se_freeout");
    stopSound("se_freewin");
  }
  ChangeReelMachineState(state);
}

static const engine::Class<S053Popup> declared("S053Popup", [](auto& c) {
  c.field("freeBoard_ani", &S053Popup::freeBoard_ani);
  c.field("freeCount_ani", &S053Popup::freeCount_ani);
  c.field("ani_multiply", &S053Popup::ani_multiply);
  c.field("freeGame_text", &S053Popup::freeGame_text);
  c.field("FreeTotalWin_Text", &S053Popup::FreeTotalWin_Text);
  c.field("reelMachine", &S053Popup::reelMachine);
  c.method("ChangeReelMachineState", &S053Popup::ChangeReelMachineState);
  c.method("OnClickPopupSkip", &S053Popup::OnClickPopupSkip);
});

}  // namespace tessarine

/*
 * Sets up a slot with three crowns on the trio kit and changes how its wins are counted.
 * S027::data() feeds both the slot and its reel sets. A set that has won goes through countWin()
 * into WinShown, waits there in play() and then reports winCounted(). The sum itself is counted by
 * one set for all of them, the one lastWinner() names.
 */
#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S003/S003Effects.h"
#include "machines/S003/S003UIInformation.h"
#include "machines/trio/TrioReelMachine.h"
#include "machines/trio/TrioSlot.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

// ---- the machine ----

// Three Crowns, the older twin of Three Wishes: its sets land together, and popups end auto-play.
class S027 : public TrioSlot {
 public:
  S027() : TrioSlot(data()) {}
  static const TrioData& data();
  void UpdateCredits() override;
  void HideNeonsign() override {}
  void OnClickStopButton() override;
  void OnFinishFreeGames(bool isWin) override;
  WinType GetJackpotType(int) const override { return WinType::GrandJackpot; }
};

const TrioData& S027::data() {
  static const TrioData data = [] {
    TrioData trio = trioData("S027");
    // One chain turns all of these off; to change a single one, take it out of the chain.
    trio.landsInTurn = trio.celebratesBigWin = trio.dims = trio.doublesTotal = trio.totalHidesBar = false;
    trio.saysFreeGames = true;
    trio.counted = trio.othersWait = 2;
    trio.totalDigits = 10;

    RoundData& round = trio.round;
    round.sounds[Press::Bet] = {"se_button02", "se_buttonbass02"};
    round.replays = false;
    round.metersCount = true;
    // The meter is started again by presentJackpot() below.
    round.jackpot.restart = RoundData::Jackpot::Restart::Never;  // with its result
    round.freeGames.total = round.freeGames.boostedTotal = 3;

    ReelSetData& set = trio.set;
    set.fillers.paid = {0, 1, 2, 3, 4, 5, 6, 7, SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot};
    // Copied, so it must follow the line above; later changes to the paid list don't reach the
    // free one.
    set.fillers.free = set.fillers.paid;
    set.stop.sound = "se_reelstop";
    set.payLines.margin = 0.35f;
    set.payLines.height = 0.05f;
    set.lineSound = ReelSetData::LineSound::EveryPass;
    set.bigWin = 2;
    set.saysBigWin = false;
    return trio;
  }();
  return data;
}

void S027::UpdateCredits() {
  // The slot may be asked for its credits while it has no number display.
  if (uiNumber) uiNumber->UpdateBuyCredits({});
}

// Heard also while the button is held.
void S027::OnClickStopButton() {
  // Asked before the base handles the press, while the flag still tells whether this is the first
  // one.
  if (ModeSlot::IsLongPush() && !slotInfo().IsPressedStopButton) sound(Press::Stop);
  TrioSlot::OnClickStopButton();
}

void S027::OnFinishFreeGames(bool isWin) {
  SlotInfo& info = slotInfo();
  // A win that ends the free games also ends auto-play, unless more free games have just been won.
  // The flag is cleared before the button changes, and the button passes through EnableAuto to
  // reach AutoStop.
  if (isWin && info.IsAutoPlay && !info.IsWinFreeGames) {
    info.IsAutoPlay = false;
    uiButton->ChangeState(UIButton::State::EnableAuto);
    uiButton->ChangeState(UIButton::State::AutoStop);
  }
  TrioSlot::OnFinishFreeGames(isWin);
}

// ---- its sets ----

class S027ReelMachine : public TrioReelMachine {
 public:
  S027ReelMachine() : TrioReelMachine(S027::data()) {}
  void Spin() override;
  void reelLands(KitReel& reel) override;

  engine::Ref<S003UIWin> uiWin;  // until the next spin

 protected:
  void play() override;
  void presentJackpot() override;
  void presentLines() override;
  void countWin() override;

 private:
  void countSum();
};

void S027ReelMachine::Spin() {
  TrioReelMachine::Spin();
  // Takes away the win panel of the spin before, which countWin() had filled.
  uiWin->setActive(false);
}

void S027ReelMachine::reelLands(KitReel& reel) {
  TrioReelMachine::reelLands(reel);
  // The sets land together, so only the last one is heard. Reel 0 plays se_line01 and reel 2
  // se_line03; a reel without a clip of its number would need one.
  if (isLastReelSet && !wasStopped()) playSound("se_line0" + std::to_string(reel.index + 1));
}

void S027ReelMachine::play() {
  if (!EqualsState(States::WinShown)) {
    TrioReelMachine::play();
  } else if (WaitForSeconds(isFreeSpin() ? 1 : 2)) {
    winCounted();
  }
}

void S027ReelMachine::presentJackpot() {
  machine().restartMeter(0);
  TrioReelMachine::presentJackpot();
}

void S027ReelMachine::presentLines() {
  TrioReelMachine::presentLines();
  // Other wins are counted in countWin() alone.
  if (slotInfo().IsGreaterThanWin) countSum();
}

void S027ReelMachine::countWin() {
  // The panel shows this set's own win, while countSum() shows that of all sets.
  if (!isFreeSpin()) uiWin->SetWin(slotInfo().Bet, spinInfo.Dividend, multiplier());
  countSum();
  enter(States::WinShown);
}

// The last set that has won counts what all of them have.
void S027ReelMachine::countSum() {
  // Without this each set that has won would start the same count again.
  if (machine().lastWinner() != this) return;
  if (isFreeSpin()) {
    machine().ticker().FreeWin(slotInfo().FreeGamesTotalPayout, "se_wincount");
  } else {
    machine().ticker().SpinWin(slotInfo().WinTotalPayout, true, {});
    machine().uiNumber->UpdateWinCredits("se_wincount");
  }
}

static const engine::Class<S027, TrioSlot> machine("S027");
static const engine::Class<S027ReelMachine, TrioReelMachine> reelMachine("S027ReelMachine", [](auto& c) {
  c.field("uiWin", &S027ReelMachine::uiWin);
});

}  // namespace tessarine

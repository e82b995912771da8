/*
 * Adds a multiplier reel to a classic set of three. The spin's answer gives the multiplier,
 * layWindow makes it the reel's target, and the reel runs through its fixed sequence until that
 * picture can land in the middle. It stops last, and after a win it is kept waiting and turns more
 * slowly. The coins are multiplied by the answer's number, not by what the reel shows. Frames and
 * symbols lit on the way are put out by PaylineReset.
 */
#include <algorithm>
#include <array>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/Look.h"

// Coral Times Ten: the middle row of three reels pays, and a fourth reel beside them multiplies every win.
namespace tessarine {

constexpr int jackpot = SymbolType::Jackpot;
using Cell = Symbol::States;

// ---- what lights up ----

class S050ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Hold, Win, Rainbow };
  S050ReelLineEffect()
      : Look({{EffectType::None, {}},
              {EffectType::Hold, on("IsHold")},
              {EffectType::Win, on("IsWin")},
              {EffectType::Rainbow, on("IsRainbow")}},
             ClearsAll) {}
};

class S050MultiReelLineEffect : public Look {
 public:
  enum class EffectType { None, Win, Spin };
  S050MultiReelLineEffect()
      : Look({{EffectType::None, {}}, {EffectType::Win, on("IsWin")}, {EffectType::Spin, on("IsSpin")}},
             ClearsAll, true) {}
};

class S050BoardEffect : public Look {
 public:
  enum class States { Off, BigWin };
  S050BoardEffect() : Look({{States::Off, {}}, {States::BigWin, on("IsBigWin")}}, ClearsAll, true) {}
};

// ---- the multiplier reel ----

// Its pictures follow one another always in the same order: it turns until its target's turn comes.
class S050MultiReel : public KitReel {
 public:
  S050MultiReel() : KitReel(Bounce::classic()) {}
  void SetTargetIndex(int multiplier);

  void StartSpin() override;
  // Gives the current picture and moves on to the next; after 4 comes 0 again.
  int nextFiller() override { return std::exchange(next_, (next_ + 1) % count); }
  // Drops below the current speed by the set's speed, but no further than minSpeed.
  float stoppingSpeed() override { return std::max(speed - set().speed, minSpeed); }
  void land(int place, Symbol& cell) override;
  void SetForcedStopReel(Cell state) override;
  // The target lies in slot 2, the middle row, as slot 0 is below the window. With 10 as target,
  // index 4, slots 0 to 4 hold 5, 7, 10, 2, 3. Adding count keeps the sum from going negative for
  // low targets.
  int pictureAt(int slot) const { return (target_ + slot + count - 2) % count; }  // at rest, from the lowest

  float minSpeed = 0;  // lower for a win

 private:
  static constexpr std::array multipliers{2, 3, 5, 7, 10};
  static constexpr int count = static_cast<int>(multipliers.size());
  // Must stay above next_, which is worked out from it: the reel starts with 10 in the middle, and
  // the picture after slot 4 is index 2, the 5.
  int target_ = count - 1;
  int next_ = pictureAt(count);
};

// One without a picture is shown as the next lower one.
void S050MultiReel::SetTargetIndex(int multiplier) {
  // Finds the first picture above the multiplier and steps back one: 7 stops at 10 and gives 7, 6
  // stops at 7 and gives 5. Anything over 10 gives 10, and 0 or 1 would give -1, which is raised
  // to the first picture.
  const auto above = std::upper_bound(multipliers.begin(), multipliers.end(), multiplier);
  target_ = std::max(0, static_cast<int>(above - multipliers.begin()) - 1);
}

void S050MultiReel::StartSpin() {
  // nextWait may have lowered it for the last win.
  minSpeed = set().minSpeed;
  KitReel::StartSpin();
}

void S050MultiReel::land(int place, Symbol& cell) {
  // Landing begins when the picture for the lowest row is next, and then goes on cell by cell. For
  // 10 these are 7, 10 and 2, then 3 above the window. It has to be asked before nextFiller moves
  // next_ on.
  const bool lands = stopSymbolCount > 0 || next_ == pictureAt(1);
  cell.SetSymbol(nextFiller(), lands ? ++stopSymbolCount : 0);
  cell.ChangeState(Cell::Base);
  // One cell more than the window has rows: it fills the place above, so it gets no stop index and
  // ends the turning.
  if (stopSymbolCount > set().reelRows) {
    looping = false;
  } else if (lands) {
    SetStopSymbolIndex(stopSymbolCount - 1, place);
  }
}

void S050MultiReel::SetForcedStopReel(Cell state) {
  KitReel::SetForcedStopReel(state);
  // The reel is cut short wherever it was, so its cells are laid out as they would have come to
  // rest.
  for (int slot = 0; slot < GetSymbolCount(); ++slot) {
    GetSymbol(slot)->SetSymbol(pictureAt(slot), slot);
    GetSymbol(slot)->ChangeState(state);
  }
  // The next spin carries on from the topmost cell, without a break in the sequence.
  next_ = pictureAt(count);
}

// ---- the reel set ----

class S050ReelMachine : public ClassicReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    Bonus,
    BonusResult,
    Win,
    WinLine,
    WinJackpot,
    ReadyPopup = 1000
  };
  S050ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void Init(Slot& slot, int index, int payLines) override;
  std::vector<KitReel*> stopOrder() const override;
  void layWindow() override;
  float nextWait(int reel) override;
  void reelFalls(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void SetForcedStopReels() override;
  void ShowAllWinLineAndSymbol() override;
  void PaylineReset() override;  // nothing stays lit

  engine::Ref<S050MultiReel> multiReel;
  engine::Ref<Symbol> MultiSymbolClone;
  engine::Ref<Look> multiReelLineEffect;

 protected:
  double coinsWon() const override;
  void lightWin(bool isBig) override;
  void lightJackpot() override;

 private:
  using MultiEffect = S050MultiReelLineEffect::EffectType;
};

const ReelSetData& S050ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>();
    set.fillers.paid = {0, 1, 2, 3, 4, 5};
    set.fillers.plants = {{.symbol = SymbolType::Wild, .percent = 20, .reel = 1}, {.symbol = jackpot}};
    set.fillers.opens = {-1, -1, -1, jackpot, jackpot, jackpot, -1, -1, -1};
    set.spinSounds = 2;
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop"};
    set.frames = ReelSetData::Frames::of<S050ReelLineEffect::EffectType>();
    set.jackpot = {.symbol = jackpot, .fillsRow = true};
    set.counter.place = {-108, -80, 0};  // over the upper row, where a win leaves blanks
    set.counterWait = 0;
    set.buttonBack = 0;
    set.bigWin = 1.5f;
    set.saysBigWin = true;
    set.nothingWon.prompt = 0;
    return set;
  }();
  return data;
}

// Expects multiReel and MultiSymbolClone to be set. The base goes first, and the multiplier reel
// joins the reels after its cells are in place.
void S050ReelMachine::Init(Slot& slot, int index, int payLines) {
  ClassicReelMachine::Init(slot, index, payLines);
  engine::Object& column = multiReel->object();
  multiReel->Init(*this, 0, reelRows, 0, column.parent().get());
  // Two cells more than the window shows, one below and one above it.
  for (int place = 0; place < reelRows + 2; ++place) {
    const auto cell = spawn(MultiSymbolClone->object(), &column)->get<Symbol>();
    cell->Init(place, multiReel->pictureAt(place), place,
               {0, multiReel->SetStopPosition(place, ReelDirection::Vertical)}, &column);
    multiReel->AddSymbol(cell);
  }
  multiReel->SetStopSymbolIndex(0);
  reels.push_back(multiReel);
}

std::vector<KitReel*> S050ReelMachine::stopOrder() const {
  auto order = ClassicReelMachine::stopOrder();
  // Last, so that the line is settled before its multiplier is.
  order.push_back(multiReel.get());
  return order;
}

// ---- a spin ----

void S050ReelMachine::layWindow() {
  ClassicReelMachine::layWindow();
  // Has to be done before the reel lands, as land() waits for the pictures around this target.
  multiReel->SetTargetIndex(spinInfo.Multiplier);
}

// The better the win, the longer it takes to tell what it is multiplied by.
float S050ReelMachine::nextWait(int reel) {
  // The wait between the last paying reel and the multiplier. The lowest symbol of the row
  // decides: three 2s wait 1, three 4s wait 1.5. The lower minSpeed lasts until the next
  // StartSpin.
  if (reel == reelCols - 1 && IsWin()) {
    multiReel->minSpeed = minSpeed - 10;
    const int worst = std::min({middle(0), middle(1), middle(2)});
    return worst < 3 ? 1.0f : 1.5f;
  }
  // A jackpot symbol in the middle doubles the wait for the next reel, unless the third is already
  // held by SymbolLineEffect.
  const bool isHeld = reel == 1 && SymbolLineEffect;
  return ClassicReelMachine::nextWait(reel) * (middle(reel) == jackpot && !isHeld ? 2.0f : 1.0f);
}

void S050ReelMachine::reelFalls(KitReel& reel) {
  if (wasStopped()) return;
  // Outside the window is the multiplier reel, which sounds special whenever there is something to
  // multiply.
  if (!isInWindow(reel)) {
    playSound(IsWin() ? "se_specialstop" : "se_reelstop");
    return;
  }
  if (reel.index == reelCols - 1 && IsWin()) playSound("se_bonusRainbow");
  // Numbered from 1: a special stop on reel 1 plays "se_specialstop2".
  playSound(soundsSpecial(reel.index) ? fmt::format("se_specialstop{}", reel.index + 1) : "se_reelstop");
}

// Jackpot symbols shine as long as every reel has brought one, and a win until its multiplier is known.
void S050ReelMachine::CheckReelLineEffect(int reel) {
  ClassicReelMachine::CheckReelLineEffect(reel);
  if (wasStopped()) return;
  // The reel that has just landed decides for all so far: two jackpot symbols shine, and a third
  // reel without one puts them back to Base, unless the row has won anyway.
  const bool isWon = reel == reelCols - 1 && IsWin();
  for (int i = 0; i <= reel; ++i)
    cellAt(1, i)->ChangeState(isWon || soundsSpecial(reel) ? Cell::On : Cell::Base);
  if (isWon) multiReelLineEffect->Show(MultiEffect::Spin);
}

void S050ReelMachine::SetForcedStopReels() {
  ClassicReelMachine::SetForcedStopReels();
  // reelFalls may have started it when the last paying reel landed with a win.
  stopSound("se_bonusRainbow");
}

// ---- the result ----

double S050ReelMachine::coinsWon() const {
  // A multiplier of 0 leaves the win as it is: 50 coins stay 50, and with 7 they become 350.
  return ClassicReelMachine::coinsWon() * std::max(1, spinInfo.Multiplier);
}

void S050ReelMachine::lightWin(bool isBig) {
  ClassicReelMachine::lightWin(isBig);
  // Takes the place of the Spin frame that CheckReelLineEffect has shown.
  multiReelLineEffect->Show(MultiEffect::Win);
}

void S050ReelMachine::lightJackpot() {
  // The reels of the line have to be marked before they can be lit.
  CheckWinLine();
  ShowAllWinLineAndSymbol();
}

void S050ReelMachine::ShowAllWinLineAndSymbol() {
  ClassicReelMachine::ShowAllWinLineAndSymbol();
  // Row 1 is where the target has landed; its neighbours are dimmed.
  for (int row = 0; row < reelRows; ++row)
    multiReel->GetStopSymbol(row)->ChangeState(row == 1 ? Cell::Win : Cell::Off);
}

void S050ReelMachine::PaylineReset() {
  ClassicReelMachine::PaylineReset();
  // Symbols and frames go back separately, those of the multiplier reel included.
  ChangeAllSymbolState(Cell::Base);
  multiReel->ChangeAllSymbolState(Cell::Base);
  AllChangeReelLineEffect(data().frames.none);
  multiReelLineEffect->Show(MultiEffect::None);
}

// ---- the machine ----

class S050 : public ClassicSlot {
 public:
  S050() : ClassicSlot(data()) {}
  static const RoundData& data();
  void OnFinishFreeGames(bool isWin) override;
};

const RoundData& S050::data() {
  static const RoundData data = [] {
    using Board = S050BoardEffect::States;
    RoundData round = classicRound("S050");
    // These are the symbols 0 to 5 that fillers.paid lists.
    round.normalSymbols = 6;
    round.specialSymbols = {SymbolType::Wild, jackpot, SymbolType::Blank};
    round.spin = Ask::SpinEx;
    // The board lights for big wins alone, and goes out when the round is over.
    round.sign = {{Moment::BigWin, Board::BigWin}, {Moment::Over, Board::Off}};
    round.afterBigWin = {.words = Rest::Words::YouWon};
    round.afterJackpot = {.prompt = 1.5f};
    return round;
  }();
  return data;
}

void S050::OnFinishFreeGames(bool isWin) {
  // Before the base closes the free games, so that the last win is no longer lit by then.
  reelMachine->PaylineReset();
  ClassicSlot::OnFinishFreeGames(isWin);
}

static const engine::Class<S050, ClassicSlot> machine("S050");
// These three are declared by name so that they can be set from outside; no code here creates
// them.
static const engine::Class<S050ReelMachine, ClassicReelMachine> set("S050ReelMachine", [](auto& c) {
  c.field("multiReel", &S050ReelMachine::multiReel);
  c.field("MultiSymbolClone", &S050ReelMachine::MultiSymbolClone);
  c.field("multiReelLineEffect", &S050ReelMachine::multiReelLineEffect);
});
static const engine::Class<S050MultiReel, KitReel> multiReel("S050MultiReel");
static const engine::Class<S050ReelLineEffect, Look> frame("S050ReelLineEffect");
static const engine::Class<S050MultiReelLineEffect, Look> multiFrame("S050MultiReelLineEffect");
static const engine::Class<S050BoardEffect, Look> board("S050BoardEffect");

}  // namespace tessarine

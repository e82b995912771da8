/*
 * Runs a classic slot in which a boost symbol can raise the winning symbols before they are paid.
 * winLines finds the boost and chooses the step, presentBonus lights the scene, and play() waits
 * and then runs BoostGame as a coroutine. Each round there puts the cells into BoostChange, whose
 * clips call back through S036SymbolEvent to make the actual climb. BoostReelIndex, step_,
 * BoostGameEndCheck and OneEvent carry the state between these steps. At the end BoostGame sets
 * BonusEnd, and play() reports the feature as over.
 */
#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/ReelLineEffect.h"
#include "slot/kit/TitleInformation.h"

namespace tessarine {

constexpr int top = 7, wild = SymbolType::Wild, boost = 41;  // 0 to `top` are a ladder

// ---- what lights up ----

class S036Symbol : public KitSymbol {
 public:
  // In a boost, beside those of every symbol.
  enum class States { Boost = 100, BoostChange, BoostChangeEnd, BoostLastChange, BoostEnd, BoostMax };
  S036Symbol() : KitSymbol(data()) {}
  using KitSymbol::ChangeState;
  // This overload would hide the base's ChangeState but for the using declaration above. The cast
  // keeps the number, so the boost states, from 100 up, mustn't share a value with one of
  // Symbol::States.
  void ChangeState(States state) { ChangeState(usual(state)); }

  static const SymbolLook& data() {
    // Where a state has two acts, the second is one of these. BoostMax leaves its first act empty
    // and has only the finish.
    const Acts start = enter("boost_start_wild&wildboost"), finish = enter("boost_finish_wild&wildboost");
    static const SymbolLook look{
        .acts = {{Symbol::States::Base, {enter("base")}},
                 {Symbol::States::Spin, {enter("spin")}},
                 {Symbol::States::On, {enter("on")}},
                 {Symbol::States::Off, {enter("off")}},
                 {Symbol::States::Win, {enter("win")}},
                 {Symbol::States::Hold, {enter("hold")}},
                 {usual(States::Boost), {enter("boost_start"), start}},
                 {usual(States::BoostChange), {enter("boost_finish_success"), {}}},
                 {usual(States::BoostChangeEnd), {enter("boost_finish_success_relay")}},
                 {usual(States::BoostLastChange), {enter("boost_finish_success_End")}},
                 {usual(States::BoostEnd), {enter("boost_finish_fail"), finish}},
                 {usual(States::BoostMax), {{}, finish}}},
        .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }

 private:
  static Symbol::States usual(States state) { return static_cast<Symbol::States>(state); }
};

class S036ReelLineEffect : public ReelLineEffect {
 public:
  enum class Boost { Lit, On };
  S036ReelLineEffect()
      : ReelLineEffect({{EffectType::HoldEffect, trigger("IsOn", 1), Adds},
                        {Boost::Lit, on("IsBoost")},
                        {Boost::On, trigger("IsBoostOn"), Adds}}) {}
};

// Boost has no moment in the round's sign table; presentBonus shows it directly.
class S036BoardEffect : public Look {
 public:
  enum class States { Off, Win, BigWin, Boost };
  S036BoardEffect()
      : Look({{States::Off, enter("off")},
              {States::Win, enter("win")},
              {States::BigWin, enter("bigwin")},
              {States::Boost, enter("boost")}},
             Adds, true) {}
};

class S036UIInformation : public TitleInformation {
 public:
  // BoostGame calls this at its start and replaces the line through SpinStarts() at its end.
  void GoodLuck() override { line(aniBlinkText, textBlink, 1, "BOOST CHANCE!"); }
};

// ---- the machine ----

class S036 : public ClassicSlot {
 public:
  S036() : ClassicSlot(data()) {}
  static const RoundData& data() {
    static const RoundData data = [] {
      using Board = S036BoardEffect::States;
      RoundData round = classicRound("S036");
      round.specialSymbols = {wild, boost, SymbolType::Blank};
      round.spin = Ask::SpinEx;
      round.sign = {{Moment::Spin, Board::Off}, {Moment::Win, Board::Win}, {Moment::BigWin, Board::BigWin}};
      return round;
    }();
    return data;
  }

  // Auto-play isn't ordered by a press that ends the count of a win.
  void OnSpinButtonDown() override {
    if (!isWin) ClassicSlot::OnSpinButtonDown();
  }
};

// A boost symbol beside two alike lifts them up the ladder, round by round, before they are paid. The answer
// has said all that comes of it.
class S036ReelMachine : public ClassicReelMachine {
 public:
  // play() handles Bonus and BonusEnd here and leaves the other states to the base. The table is
  // made with classicSet<States>(), so the two must keep using the same enum.
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinWait,
    Win,
    WinLine,
    WinLineEnd,
    Bonus,
    BonusEnd,
    ReadyPopup = 1000
  };
  S036ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void CheckReelLineEffect(int reel) override;
  void BoostGameSymbolChange();  // the climb of a round, once; clips of the cells call for it

 protected:
  void play() override;
  void winLines() override;
  void presentBonus() override;
  void CheckWinLine() override;
  // A boost on either of the first two reels rules out the hope, whatever SpecialSoundIndex says.
  bool raisesHope() const override {
    return SpecialSoundIndex > 1 && middle(0) != boost && middle(1) != boost;
  }
  std::optional<Symbol::States> held(int) const override { return Symbol::States::Hold; }
  // Only the next symbol is judged, so the one before it doesn't matter.
  bool fits(int, int next) const override { return isPremium(next); }
  bool soundsSpecial(int reel) const override { return reel < SpecialSoundIndex || middle(reel) == boost; }

 private:
  using Cell = Symbol::States;
  using Boost = S036Symbol::States;
  // The cast relies on each cell of this machine being an S036Symbol.
  S036Symbol& cell(int row, int reel) const { return static_cast<S036Symbol&>(*cellAt(row, reel)); }
  std::vector<int> rowWithoutBoost() const;
  bool CheckEqualSymbol() const;
  bool CheckAnyBoostGame() const;
  int climbed(int reel) const;  // the symbol that the reel's next climb leads to
  void BoostLastChangeCheck();
  engine::Routine BoostGame();
  void ShowWinBoostSymbol(Boost state);
  void ShowStopSymbolChange(Boost state);

  // It is -1 when there is none. ShowWinBoostSymbol uses it as an index, so the bonus may only be
  // presented after winLines has found a reel.
  int BoostReelIndex = -1;         // the reel with the boost symbol
  int step_ = 1;                   // up the ladder, in each round
  bool BoostGameEndCheck = false;  // the top of the ladder is reached
  bool OneEvent = false;           // this round's climb is done
};

const ReelSetData& S036ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>();
    set.fillers.paid = {0, 1, 2, 3, 4, 5, 6, top, wild};
    // The boost isn't among the paid fillers; it is planted on reel 1 alone, at 30 percent.
    set.fillers.plants = {{.symbol = boost, .percent = 30, .reel = 1}};
    set.fillers.opens = {-1, -1, -1, top, boost, top, -1, -1, -1};
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    set.frames.landed = {};
    set.frames.special = set.frames.hold;
    // Bonus stands before Win, so the climb is played before the win is shown.
    set.order = {Outcome::Bonus, Outcome::Win};
    set.counter.place = {0, -160, 0};
    set.buttonBack = 0.3f;
    return set;
  }();
  return data;
}

// ---- while the reels land ----

void S036ReelMachine::CheckReelLineEffect(int reel) {
  ClassicReelMachine::CheckReelLineEffect(reel);
  if (reel == 1 && !wasStopped() && !SymbolLineEffect && soundsSpecial(1))
    ReelChangeSymbolState(1, Cell::On, Cell::On);
}

// ---- the answer ----

// The two lowest pay alone, too, with what stands for them.
void S036ReelMachine::CheckWinLine() {
  const auto isLow = [this](int reel) { return middle(reel) == 0 || middle(reel) == 1; };
  // Without a low symbol the whole row is marked. With one, only the low ones, wilds and boosts
  // are: 0, boost, 5 marks reels 0 and 1, while 5, boost, 5 marks all three.
  const bool isRow = !isLow(0) && !isLow(1) && !isLow(2);
  for (int reel = 0; reel < reelCols; ++reel) {
    WinReelLine[reel] = isRow || isLow(reel) || middle(reel) == wild || middle(reel) == boost;
  }
}

void S036ReelMachine::winLines() {
  ClassicReelMachine::winLines();
  // Cleared on every spin, before the early return, so that no reel is left over from an earlier
  // boost.
  BoostReelIndex = -1;
  if (!IsWin() || !CheckEqualSymbol()) return;
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      // The whole window is searched, so a boost above or below the middle row counts too. With
      // several, the one on the rightmost reel is kept.
      if (window(row, reel) == boost) BoostReelIndex = reel;
    }
  }
  if (BoostReelIndex < 0) return;
  // A mixed row climbs by 3. For 2, 3, 2 with the boost above reel 1, the outer reels go from 2 to
  // 5.
  step_ = CheckAnyBoostGame() ? 3 : 1;
  winBonus();
}

std::vector<int> S036ReelMachine::rowWithoutBoost() const {
  // With the boost on the middle row two symbols remain; with it above or below, all three do.
  std::vector<int> row;
  for (int reel = 0; reel < reelCols; ++reel) {
    if (middle(reel) != boost) row.push_back(middle(reel));
  }
  return row;
}

// The first symbol has one like it, or one of the two is wild.
bool S036ReelMachine::CheckEqualSymbol() const {
  const std::vector<int> row = rowWithoutBoost();
  // The size is tested first because begin() + 1 and row[0] need an entry. 3, 3 passes and 3, 5
  // doesn't; 2, 5, 2 passes, as one match is enough.
  return row.size() > 1 && std::any_of(row.begin() + 1, row.end(), [&](int symbol) {
           return row[0] == wild || symbol == wild || symbol == row[0];
         });
}

// The row isn't all alike: the boost comes from beside it, and goes further.
bool S036ReelMachine::CheckAnyBoostGame() const {
  const std::vector<int> row = rowWithoutBoost();
  // The first symbol must be 2, 3 or 4, and some other must differ from it without being wild. So
  // 2, 3, 2 is such a row, but 2, 2, 2 and 5, 3, 5 aren't.
  return !row.empty() && row[0] >= 2 && row[0] <= 4 &&
         std::any_of(row.begin(), row.end(), [&](int symbol) { return symbol != row[0] && symbol != wild; });
}

// ---- the boost ----

void S036ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::Bonus:
      // play() comes back here until the wait is over, and only then goes on.
      if (!WaitForSeconds(2.2f)) return;
      // The state must leave Bonus before the routine runs; otherwise a later call of play() could
      // start it again.
      ChangeState(States::Ready);
      run(BoostGame());
      break;
    case States::BonusEnd:
      seen(Ready::FeatureOver);
      break;
    default:
      ClassicReelMachine::play();
  }
}

void S036ReelMachine::presentBonus() {
  ShowWinBoostSymbol(Boost::Boost);
  playSound("me_congratulation.mp3");
  slotInfo().IsWinBonusGames = false;
  // Stays true until BoostGame clears it after the last round.
  slotInfo().IsRemainBonusGames(true);
  AllChangeReelLineEffect(S036ReelLineEffect::Boost::Lit);
  machine().neonsignEffect->Show(S036BoardEffect::States::Boost);
  enter(States::Bonus);
}

void S036ReelMachine::ShowWinBoostSymbol(Boost state) {
  // All symbols return to Base first, so that only the boosts on their reel stand out. Each row is
  // looked at, since the boost needn't be on the middle one.
  ChangeAllSymbolState(Cell::Base);
  for (int row = 0; row < reelRows; ++row) {
    S036Symbol& cell = this->cell(row, BoostReelIndex);
    if (cell.Equals(boost)) cell.ChangeState(state);
  }
}

// A boost symbol goes on with its own until the end.
void S036ReelMachine::ShowStopSymbolChange(Boost state) {
  const bool isEnd = state == Boost::BoostEnd || state == Boost::BoostMax;
  for (int reel = 0; reel < reelCols; ++reel) {
    S036Symbol& cell = this->cell(1, reel);
    // Only the middle row of winning reels changes. A boost there keeps its own animation through
    // BoostChange and joins in again for BoostEnd or BoostMax.
    if (WinReelLine[reel] && (isEnd || !cell.Equals(boost))) cell.ChangeState(state);
  }
}

engine::Routine S036ReelMachine::BoostGame() {
  using engine::seconds;
  // Starts the sound at once and returns the wait, so each co_await hear(...) plays first and
  // pauses afterwards.
  const auto hear = [](const char* sound, float time) {
    playSound(sound);
    return seconds(time);
  };
  BoostGameEndCheck = false;
  machine().ticker().GoodLuck();
  for (int reel = 0; reel < reelCols; ++reel) {
    // Reels without a share in the win are dimmed; ShowStopSymbolChange passes over them as well.
    if (!WinReelLine[reel]) ReelChangeSymbolState(reel, Cell::Off, Cell::Off);
  }
  ShowStopSymbolChange(Boost::Boost);
  AllChangeReelLineEffect(S036ReelLineEffect::Boost::On);
  co_await hear("se_fire1", 0.96f);

  // The answer's count gives the rounds, kept within 0 to 7; seven single steps lead from 0 to the
  // top. For 5, boost, 5 and a count of 2, round one makes the fives 6 and round two makes them 7,
  // which ends in BoostMax. A count of 0 goes straight to BoostEnd.
  for (int round = std::clamp(spinInfo.FreeGameCount, 0, top); round > 0; --round) {
    co_await hear("se_rainbow.mp3", 2);
    // This has to come before BoostChange: it looks ahead from the old symbols, and the climb that
    // the clips set off reads its result to choose the cells' state.
    BoostLastChangeCheck();
    // Opens the gate for one climb. Left true, it would make BoostGameSymbolChange return without
    // doing anything in this round.
    OneEvent = false;
    ShowStopSymbolChange(Boost::BoostChange);
    co_await seconds(0.7f);
    co_await hear("se_fire4", BoostGameEndCheck ? 0.3f : 0.2f);
    if (!BoostGameEndCheck) co_await hear("se_fire3", 0.466f);
    stopSound("se_rainbow");
    // The pauses differ with the result: a round that reaches the top takes 3.5 seconds in all,
    // another one 5.332 with its two closing sounds.
    co_await seconds(BoostGameEndCheck ? 0.5f : 0.866f);
    if (BoostGameEndCheck) continue;
    co_await hear("se_reelwin", 0.4f);
    co_await hear("se_fire2", 0.7f);
  }

  if (BoostGameEndCheck) {
    ShowStopSymbolChange(Boost::BoostMax);
    co_await seconds(2);
  } else {
    co_await hear("se_rainbow.mp3", 2);
    ShowStopSymbolChange(Boost::BoostEnd);
    co_await seconds(0.7f);
    co_await hear("se_fire4", 0.566f);
    stopSound("se_rainbow");
    co_await hear("se_end", 0.7f);
  }
  slotInfo().IsRemainBonusGames(false);
  machine().ticker().SpinStarts();  // instead of its good wishes
  // Hands control back to play(), which reports the feature as over on this state.
  ChangeState(States::BonusEnd);
}

int S036ReelMachine::climbed(int reel) const {
  const int symbol = middle(reel), next = symbol + step_;
  // The boost's own reel never climbs. With a step of 1 only winning reels do; with 3 the others
  // may as well.
  const bool climbs = reel != BoostReelIndex && (step_ > 1 || WinReelLine[reel]);
  // A symbol stays where it is if it is negative or would pass the top. By 1, 6 becomes 7 and 7
  // stays; by 3, 4 becomes 7 but 5 stays.
  return climbs && symbol >= 0 && next <= top ? next : symbol;
}

void S036ReelMachine::BoostLastChangeCheck() {
  for (int reel = 0; reel < reelCols; ++reel) {
    // climbed() also returns 7 for a symbol that is there already, so the second test lets only a
    // fresh arrival end the climb.
    if (climbed(reel) == top && middle(reel) < top) BoostGameEndCheck = true;
  }
}

void S036ReelMachine::BoostGameSymbolChange() {
  // Several cells may play the clip in one round. The first call takes the gate and does the climb
  // for all reels; the later ones return here.
  if (std::exchange(OneEvent, true)) return;
  for (int reel = 0; reel < reelCols; ++reel) {
    const int next = climbed(reel);
    if (next == middle(reel)) continue;
    // The window and the cell change together, so that the answer's data and the picture agree.
    window(1, reel) = next;
    S036Symbol& cell = this->cell(1, reel);
    cell.SetSymbol(next, cell.stopIndex);
    // The last-change clip serves a climb to the top and any climb by 3; a single step below the
    // top gets the relay clip.
    cell.ChangeState(BoostGameEndCheck || step_ > 1 ? Boost::BoostLastChange : Boost::BoostChangeEnd);
  }
}

// Clips of a cell's pictures tell when its symbol changes.
class S036SymbolEvent : public engine::Component {
 public:
  // Only passes the call on. reelMachine is registered as a field and must refer to the machine
  // before a clip calls this.
  void BoostGameSymbolChange() { reelMachine->BoostGameSymbolChange(); }
  engine::Ref<S036ReelMachine> reelMachine;
};

static const engine::Class<S036, ClassicSlot> root("S036");
static const engine::Class<S036ReelMachine, ClassicReelMachine> reelMachine("S036ReelMachine");
static const engine::Class<S036Symbol, KitSymbol> symbol("S036Symbol");
static const engine::Class<S036SymbolEvent> symbolEvent("S036SymbolEvent", [](auto& c) {
  c.field("reelMachine", &S036SymbolEvent::reelMachine);
  c.method("BoostGameSymbolChange", &S036SymbolEvent::BoostGameSymbolChange);
});
static const engine::Class<S036ReelLineEffect, ReelLineEffect> frame("S036ReelLineEffect");
static const engine::Class<S036BoardEffect, Look> board("S036BoardEffect");
static const engine::Class<S036UIInformation, TitleInformation> bar("S036UIInformation");

}  // namespace tessarine

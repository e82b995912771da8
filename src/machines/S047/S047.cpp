#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"

namespace tessarine {

constexpr int basket = 5, barrow = 6, jackpot = SymbolType::Jackpot;

// ---- what lights up ----

class S047Symbol : public KitSymbol {
 public:
  S047Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look{.normalSymbols = 5,
                                 .acts = {{States::Spin, {on("IsSpin")}},
                                          {States::Off, {on("IsOff")}},
                                          {States::Win, {on("IsWin")}},
                                          {States::Etc, {on("IsGone")}}},
                                 .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

class S047ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Hold, Rainbow };
  S047ReelLineEffect()
      : Look({{EffectType::None, {}},
              {EffectType::Hold, trigger("IsHold")},
              {EffectType::Rainbow, on("IsRainbow")}},
             ClearsAll, true) {}
};

// Two gardeners, who pull the ropes between their orchards.
class S047Gardeners : public Look {
 public:
  enum class States { Rest, Pull, Win, BigWin };
  S047Gardeners()
      : Look({{States::Rest, {}},
              {States::Pull, on("IsPull")},
              {States::Win, on("IsWin")},
              {States::BigWin, on("IsBigWin")}},
             ClearsAll) {}
};

// ---- an orchard ----

// One of two reel sets. The last one is heard and raises hopes for both; each lights and counts its own win.
class S047ReelMachine : public ClassicReelMachine {
 public:
  S047ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void Init(Slot& slot, int index, int payLines) override;
  std::string spinSound() const override;
  void reelFalls(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void SetForcedStopReels() override;

  bool WinMultiSymbol(int reel) const { return middle(reel) == basket || middle(reel) == barrow; }
  void takeColumn(int reel, const S047ReelMachine& giver);

 protected:
  void fillStrips() override;
  bool raisesHope() const override;
  bool soundsSpecial(int reel) const override {
    return isLastReelSet && ClassicReelMachine::soundsSpecial(reel);
  }
  void winJackpot() override;
  double coinsWon() const override;
  void CheckWinLine() override;
  bool takesOver() const override { return machine().lastWinner(); }
  void presentLines() override;
  void countWin() override;
};

const ReelSetData& S047ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet();
    set.fillers.paid = {0, 1, 2, 3, 4};
    set.fillers.plants = {{basket, 30, 0}, {barrow, 30, 1}, {basket, 30, 2}};
    set.fillers.opens = {-1, -1, -1, basket, barrow, basket, -1, -1, -1};
    set.teaser.seconds.reset();
    set.teaser.boost = 20;
    set.stop.snap = ReelSetData::Stop::Snap::AtOnce;
    set.frames = ReelSetData::Frames::of<S047ReelLineEffect::EffectType>();
    set.jackpot = {.symbol = jackpot, .isNamed = true};
    set.counterWait = 1;
    set.buttonBack = 0;
    set.bigWin = 0;
    set.saysBigWin = true;
    set.jackpotWin = 1.5f;
    set.winSound.clear();
    set.nothingWon.prompt = 0;
    return set;
  }();
  return data;
}

void S047ReelMachine::Init(Slot& slot, int index, int payLines) {
  ClassicReelMachine::Init(slot, index, payLines);
  normalWin->place({0, object().position().y, 0});
}

// Only the last set shows what a jackpot is made of.
void S047ReelMachine::fillStrips() {
  ClassicReelMachine::fillStrips();
  if (!isLastReelSet || engine::Random::below(100) >= 20) return;
  for (int reel = 0; reel < reelCols; ++reel)
    reelStrips(reel, 2 * engine::Random::below(reelStripsLength / 2)) = jackpot;  // between blanks
}

// ---- its reels ----

std::string S047ReelMachine::spinSound() const {
  return isLastReelSet ? ClassicReelMachine::spinSound() : "";
}

void S047ReelMachine::reelFalls(KitReel& reel) {
  if (isLastReelSet || (isLast(reel) && SymbolLineEffect)) ClassicReelMachine::reelFalls(reel);
}

void S047ReelMachine::CheckReelLineEffect(int reel) {
  if (isLastReelSet) ClassicReelMachine::CheckReelLineEffect(reel);
}

void S047ReelMachine::SetForcedStopReels() {
  ClassicReelMachine::SetForcedStopReels();
  if (isLastReelSet) playSound("se_reelstop2");
}

bool S047ReelMachine::raisesHope() const {
  for (int row = 0; row < payRows; ++row) {
    if (window(row, 0) == jackpot && window(row, 1) == jackpot) return true;
  }
  return false;
}

// ---- what comes over from the other one ----

// Blanks and symbols go on taking turns beyond the window.
void S047ReelMachine::takeColumn(int reel, const S047ReelMachine& giver) {
  Reel& own = *reels[reel];
  own.ChangeAllSymbolState(Symbol::States::Base);
  if (middle(reel) == SymbolType::Blank) {
    for (const auto& cell : own.symbolList)
      cell->SetSymbol(engine::Random::below(highestSymbol() + 1), cell->stopIndex);
  }
  for (int row = 0; row < payRows; ++row) {
    const auto cell = cellAt(row, reel);
    cell->SetSymbol(giver.cellAt(row, reel)->Index, cell->stopIndex);
  }
  keepWindow();
}

// ---- what it has won ----

// One of them celebrates it for both.
void S047ReelMachine::winJackpot() {
  if (slotInfo().IsWinJackpot) {
    winLines();
  } else {
    ClassicReelMachine::winJackpot();
  }
}

double S047ReelMachine::coinsWon() const {
  return isWon(data().jackpot) ? jackpotCoins() : ClassicReelMachine::coinsWon();
}

// Baskets and barrows pay the line bet together; else three alike have won.
void S047ReelMachine::CheckWinLine() {
  for (int reel = 0; reel < reelCols; ++reel)
    WinReelLine[reel] = spinInfo.Dividend == 1 && WinMultiSymbol(reel);
  const bool isAlone = std::find(WinReelLine.begin(), WinReelLine.end(), true) != WinReelLine.end();
  if (!isAlone) ClassicReelMachine::CheckWinLine();
}

void S047ReelMachine::presentLines() {
  if (machine().lastWinner() == this) playSound("se_reelwin");
  CheckWinLine();  // with what has come over
  if (!slotInfo().IsWinJackpot) {
    ClassicReelMachine::presentLines();
    return;
  }
  lightLines();  // all words are about the jackpot
  seen(Ready::WinCounted);
}

// The last one counts the balance, too, and says what both have won.
void S047ReelMachine::countWin() {
  if (machine().lastWinner() == this) {
    ClassicReelMachine::countWin();
  } else {
    normalWin->ShowWin(counted(), {this, [this] { winCounted(); }}, {}, {}, 1.6f, 15);
  }
}

// ---- the machine ----

// Twin Orchards: two reel sets on one bet. A basket or barrow in the middle of a reel goes over to the other
// orchard, unless one lies there already, and brings its whole column along. Only then it is seen who wins.
class S047 : public ClassicSlot {
 public:
  S047() : ClassicSlot(data()) {}
  static const RoundData& data();
  std::vector<KitReelMachine*> sets() const override;

  std::vector<engine::Ref<S047ReelMachine>> arrReelMachine;  // the upper one, the lower one
  std::vector<engine::Ref<engine::Object>> arrMoveSymbol;    // by reel: on its way between them

 protected:
  void landAnswer() override;
  void allSetsRest() override;

 private:
  template <class F>
  void eachMove(F&& visit) const;
  void endMoves();
};

const RoundData& S047::data() {
  static const RoundData data = [] {
    RoundData round = classicRound("S047");
    round.spin = Ask::SpinEx;
    round.normalSymbols = 5;
    round.specialSymbols = {basket, barrow, jackpot, SymbolType::Blank};
    using Gardeners = S047Gardeners::States;
    round.sign = {
        {Moment::Spin, Gardeners::Rest}, {Moment::Win, Gardeners::Win}, {Moment::BigWin, Gardeners::BigWin}};
    round.afterBigWin = {};
    return round;
  }();
  return data;
}

std::vector<KitReelMachine*> S047::sets() const {
  return {arrReelMachine[0].get(), arrReelMachine[1].get()};
}

// Both hold their last reel when the lower one has hopes.
void S047::landAnswer() {
  after(object(), 0.2f, {this, [this] {
                           ClassicSlot::landAnswer();
                           arrReelMachine[0]->SymbolLineEffect = arrReelMachine[1]->SymbolLineEffect;
                         }});
}

// Visits each reel whose symbol goes over, with the set that gives it and the one that takes it.
template <class F>
void S047::eachMove(F&& visit) const {
  S047ReelMachine &upper = *arrReelMachine[0], &lower = *arrReelMachine[1];
  for (int reel = 0; reel < upper.reelCols; ++reel) {
    const bool goesDown = upper.WinMultiSymbol(reel);
    if (goesDown == lower.WinMultiSymbol(reel)) continue;
    if (goesDown) {
      visit(reel, upper, lower);
    } else {
      visit(reel, lower, upper);
    }
  }
}

void S047::allSetsRest() {
  constexpr float above = 355, below = 27;  // where they start and land; the lower ones start at 0
  bool moves = false;
  eachMove([&](int reel, const S047ReelMachine& giver, S047ReelMachine& taker) {
    moves = true;
    const auto place = static_cast<std::size_t>(reel);
    taker.reels[place]->ChangeAllSymbolState(Symbol::States::Etc);
    engine::Object& symbol = *arrMoveSymbol.at(place);
    const bool goesUp = giver.isLastReelSet;
    symbol.setY(goesUp ? 0 : above);
    symbol.setActive(true);
    AddTween(symbol, TweenMoveTo(0, goesUp ? above : below - above, 0, 0.5f));
  });
  if (!moves) {
    ClassicSlot::allSetsRest();
    return;
  }
  playSound("se_move");
  neonsignEffect->Show(S047Gardeners::States::Pull);
  uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  after(object(), 0.8f, {this, [this] { endMoves(); }});
}

void S047::endMoves() {
  for (const auto& symbol : arrMoveSymbol) symbol->setActive(false);
  eachMove(
      [](int reel, const S047ReelMachine& giver, S047ReelMachine& taker) { taker.takeColumn(reel, giver); });
  neonsignEffect->Show(S047Gardeners::States::Rest);
  ClassicSlot::allSetsRest();
}

static const engine::Class<S047, ClassicSlot> machine("S047", [](auto& c) {
  c.field("arrReelMachine", &S047::arrReelMachine);
  c.field("arrMoveSymbol", &S047::arrMoveSymbol);
});
static const engine::Class<S047ReelMachine, ClassicReelMachine> reelMachine("S047ReelMachine");
static const engine::Class<S047Symbol, KitSymbol> symbol("S047Symbol");
static const engine::Class<S047ReelLineEffect, Look> frame("S047ReelLineEffect");
static const engine::Class<S047Gardeners, Look> gardeners("S047Gardeners");

}  // namespace tessarine

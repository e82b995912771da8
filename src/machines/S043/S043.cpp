/*
 * Sets up a classic slot with fireworks that pay by count and a ribbon jackpot, mostly by filling
 * tables that the kit's base classes read. A spin lays fireworks on the strips, then decide()
 * measures the ribbons and findLines() lists the wins. The fireworks share one extra entry at the
 * end of that list, which showLine() later knows by its line number. The static objects at the end
 * register the classes by name.
 */
#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/BlankReel.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

// The fireworks must stay consecutive and follow the normal symbols 0 to 4: isFirework() tests a
// range, and both the draw and the sum run from the first to the last.
constexpr int firstFirework = 5, lastFirework = 7, jackpot = SymbolType::Jackpot;

// ---- what lights up ----

class S043Symbol : public KitSymbol {
 public:
  S043Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look =
        clipLook({.normalSymbols = 5,
                  .acts = {{States::Win,
                            {clip("SymbolWin"), clip("SymbolWin_5X"), clip("SymbolWin_15X"),
                             clip("SymbolWin_30X"), clip("SymbolWin_jackpot")}}},
                  .repeated = SymbolLook::Repeated::SpinAnew});
    return look;
  }
};

class S043BoardEffect : public Look {
 public:
  enum class States { Off, BigWin };
  S043BoardEffect() : Look({{States::Off, {}}, {States::BigWin, on("IsBigWin")}}, ClearsAll, true) {}
};

// ---- the machine ----

// Stars and Bars: nine lines for the price of one. Fireworks pay wherever they lie, and three ribbons in a
// row win the jackpot.
class S043 : public ClassicSlot {
 public:
  S043() : ClassicSlot(data()) {}
  static const RoundData& data() {
    // The lambda runs once, on the first call; later machines get the same table.
    static const RoundData data = [] {
      using Board = S043BoardEffect::States;
      RoundData round = classicRound("S043");
      round.normalSymbols = firstFirework;
      round.specialSymbols = {5, 6, 7, jackpot, SymbolType::Blank};
      round.hasOneBet = true;
      for (const Press press : {Press::Spin, Press::Stop, Press::Auto}) round.sounds[press] = {"se_button2"};
      // The board lights up at BigWin and goes dark at Over. A state named here needs its entry in
      // the S043BoardEffect constructor.
      round.sign = {{Moment::BigWin, Board::BigWin}, {Moment::Over, Board::Off}};
      return round;
    }();
    return data;
  }
};

class S043ReelMachine : public ClassicReelMachine {
 public:
  S043ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data() {
    static const ReelSetData data = [] {
      ReelSetData set = classicSet();
      // Fireworks are left out, since fillStrips() puts them in by itself.
      set.fillers.paid = {0, 1, 2, 3, 4};
      set.fillers.opens = {-1, -1, -1, jackpot, jackpot, jackpot, -1, -1, -1};
      set.teaser.boost = 20;
      set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .wait = 0.1f, .sound = "se_reelstop"};
      set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
      set.jackpot = {.symbol = jackpot, .isNamed = true};
      set.payLines = {.margin = 1};
      set.counter.place = {0, -155, 0};
      set.counterWait = 0;
      set.buttonBack = {};
      set.bigWin = 1;
      set.saysBigWin = true;
      set.winSound.clear();
      set.hasCycle = true;
      set.oneLine = 2;
      set.allLines = 1;
      set.nothingWon.prompt = 1.5f;
      set.winCounted.showsWin = true;
      return set;
    }();
    return data;
  }

  void ShowAllWinLineAndSymbol() override;

 protected:
  void fillStrips() override;
  void decide() override;
  void findLines() override;
  void present() override;
  void showLine() override;
  bool isPremium(int symbol) const override { return symbol == jackpot; }
  // The symbol's number is ignored, so the answer is On whatever is held.
  std::optional<Symbol::States> held(int) const override { return Symbol::States::On; }

 private:
  static bool isFirework(int symbol) { return symbol >= firstFirework && symbol <= lastFirework; }
  void lightFireworks();
};

// ---- a spin ----

// A firework passes on every reel.
void S043ReelMachine::fillStrips() {
  // The base class goes first, or its filling could overwrite the fireworks.
  ClassicReelMachine::fillStrips();
  // Twice a whole number is even, so a firework replaces what lies at one even place of the reel,
  // and the odd places keep what the base class laid there.
  for (int reel = 0; reel < reelCols; ++reel)
    reelStrips(reel, 2 * engine::Random::below(reelStripsLength / 2)) =
        engine::Random::range(firstFirework, lastFirework + 1);
}

// ---- the answer ----

// The longest run of ribbons in any row raises hope.
void S043ReelMachine::decide() {
  ClassicReelMachine::decide();
  // Starts from 0 again, as the maximum below would otherwise keep a longer run from an earlier
  // spin.
  SpecialSoundIndex = 0;
  for (int row = 0; row < payRows; ++row) {
    // Counted from the first reel and ended by the first other symbol: ribbon, other, ribbon makes
    // 1, not 2.
    int run = 0;
    while (run < reelCols && window(row, run) == jackpot) ++run;
    SpecialSoundIndex = std::max(SpecialSoundIndex, run);
  }
  SymbolLineEffect = raisesHope();
}

// After the lines the fireworks are shown together, as if they were one more.
void S043ReelMachine::findLines() {
  // The line is priced by its symbol on the first reel, as a full line of reelCols. The lambda
  // itself doesn't compare the other reels.
  takeLines([this](int line) { return PayTable::Pay(window((*PayTable::payLines)(line, 0), 0), reelCols); });
  // Each firework pays by itself, wherever it lies. If two kinds paid 2 and 5, two of the first
  // and one of the second would make 2 * 2 + 5 * 1 = 9.
  int multiple = 0;
  for (int symbol = firstFirework; symbol <= lastFirework; ++symbol)
    multiple += PayTable::Pay(symbol, 1) * countOf(symbol);
  // The entry's line number is one past the last real line, so with nine lines, 0 to 8, it is 9.
  // It must not be used to look up a row of payLines. Without fireworks no entry is added.
  if (multiple > 0) reelSetInfo->winLineList.push_back({PayTable::payLines->rows(), 0, multiple});
}

// ---- the result ----

void S043ReelMachine::present() {
  // Cleared before the base class presents, so that nothing it puts on the ticker is hidden again.
  stopRainbow();
  machine().ticker().HideAll();
  ClassicReelMachine::present();
}

void S043ReelMachine::lightFireworks() {
  bool bursts = false;
  for (int row = 0; row < payRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      if (!isFirework(window(row, reel))) continue;
      cellAt(row, reel)->ChangeState(Symbol::States::Win);
      bursts = true;
    }
  }
  // The symbols light up on later passes too, but the sound belongs to the first pass and needs at
  // least one firework in the window.
  if (bursts && isFirstPass) playSound("se_firework");
}

void S043ReelMachine::ShowAllWinLineAndSymbol() {
  lightFireworks();
  ClassicReelMachine::ShowAllWinLineAndSymbol();
}

void S043ReelMachine::showLine() {
  ClassicReelMachine::showLine();
  const auto& shown = reelSetInfo->winLineList;
  // WinLineCount is one past the entry on show: 3 means entry 2. A count of 0 wraps round to the
  // largest size_t, which the test against size() then turns away.
  const auto last = static_cast<std::size_t>(reelSetInfo->WinLineCount) - 1;
  if (last >= shown.size() || shown[last].Line < PayTable::payLines->rows()) return;
  const int multiple = shown[last].Dividend;
  lightFireworks();
  // A multiple of 9 on a bet of 200 reads "Total Bet x 9 = 1800". The multiple is widened before
  // it is multiplied, so the product isn't held to the range of int.
  machine().ticker().ShowWinPayLine("Total Bet x {0} = {1}", multiple,
                                    tempBet * static_cast<std::uint64_t>(multiple), 8, true);
}

// Lands at its lowest speed.
class S043Reel : public BlankReel {
 protected:
  float landingSpeed() const override { return set().minSpeed; }
};

static const engine::Class<S043, ClassicSlot> machine("S043");
static const engine::Class<S043ReelMachine, ClassicReelMachine> reelMachine("S043ReelMachine");
static const engine::Class<S043Reel, BlankReel> reel("S043Reel");
static const engine::Class<S043Symbol, KitSymbol> symbol("S043Symbol");
static const engine::Class<S043BoardEffect, Look> board("S043BoardEffect");

}  // namespace tessarine

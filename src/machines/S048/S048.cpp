/*
 * Describes a three-reel machine to the classic kit, mostly as data: the two data() functions
 * start from the kit's usual settings and overwrite what differs here. The code of its own decides
 * which reels light up after a win. CheckWinLine marks the reels of the line, and
 * ShowAllWinLineAndSymbol adds the cherries, which those marks leave out.
 */
#include "machines/S048/S048.h"

#include "engine/Class.h"
#include "engine/Input.h"

#include "foundation/Debug.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/kit/BlankReel.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"

namespace tessarine {

constexpr int cherry = 4, jackpot = SymbolType::Jackpot;

// ---- what lights up ----

class S048Symbol : public KitSymbol {
 public:
  S048Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look{
        .normalSymbols = 5,
        .acts = {{States::Spin, {on("IsSpin")}}, {States::Off, {on("IsOff")}}, {States::Win, {on("IsWin")}}},
        .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

class S048ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Hold, Rainbow };
  // Hold is a trigger, fired once, while Rainbow is a switch that stays on until another look
  // clears it.
  S048ReelLineEffect()
      : Look({{EffectType::None, {}},
              {EffectType::Hold, trigger("IsHold")},
              {EffectType::Rainbow, on("IsRainbow")}},
             ClearsAll, true) {}
};

class S048BoardEffect : public Look {
 public:
  enum class States { Off, BigWin, Win };
  S048BoardEffect()
      : Look({{States::Off, {}}, {States::BigWin, on("IsBigWin")}, {States::Win, on("IsWin")}}, ClearsAll,
             true) {}
};

// ---- the machine ----

const RoundData& S048::data() {
  // Built on the first call and kept for good. The constructor hands it to the base class before
  // the object itself is complete, so it has to be static.
  static const RoundData data = [] {
    using Board = S048BoardEffect::States;
    RoundData round = classicRound("S048");
    round.normalSymbols = 5;
    round.specialSymbols = {SymbolType::Wild, jackpot, SymbolType::Blank};
    round.sign = {{Moment::Spin, Board::Off}, {Moment::Win, Board::Win}, {Moment::BigWin, Board::Win}};
    round.afterBigWin = {.words = Rest::Words::YouWon, .showsWin = true};
    return round;
  }();
  return data;
}

// Developers see a small win counted without waiting for one.
void S048::step() {
  ClassicSlot::step();
  // Both the debug switch and the key are needed; the base has already taken its step, so the
  // machine runs on either way.
  if (!*Debug::showDebugMessages || !engine::Input::pressed(engine::Key::A)) return;
  reelMachine->normalWin->ShowWin(5000, {}, {}, {}, 1.6f, 15);
}

const ReelSetData& S048ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet();
    set.fillers.paid = {0, 1, 2, 3, cherry};
    // The wild is meant for reel 1, the one place where CheckWinLine looks for it.
    set.fillers.plants = {{.symbol = SymbolType::Wild, .percent = 20, .reel = 1}, {.symbol = jackpot}};
    set.fillers.alone = cherry;
    set.fillers.opens = {-1, -1, -1, jackpot, jackpot, jackpot, -1, -1, -1};
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop2"};
    set.frames = ReelSetData::Frames::of<S048ReelLineEffect::EffectType>();
    set.jackpot = {.symbol = jackpot, .fillsRow = true};
    set.counterWait = 1;
    set.buttonBack = 0;
    set.bigWin = 1.5f;
    set.saysBigWin = true;
    set.nothingWon.prompt = 0;
    return set;
  }();
  return data;
}

// A wild in the middle pays alone, too; so do cherries, which light by themselves.
void S048ReelMachine::CheckWinLine() {
  // Symbols 1 to 3 count as one family beside a wild: 1, wild, 3 lights the whole row.
  const auto isBar = [](int symbol) { return symbol >= 1 && symbol <= 3; };
  const int left = middle(0), right = middle(2);
  const bool isWild = middle(1) == SymbolType::Wild;
  // Without a wild the symbols aren't compared: this relies on a win having been found already,
  // and takes it for the row unless there is a cherry. With a wild, 0 and 2 beside it make no row,
  // so the middle reel alone is lit; 2 and 3 light all three.
  const bool isRow = isWild ? left == right || (isBar(left) && isBar(right)) : countOf(cherry) == 0;
  WinReelLine = {isRow, isRow || isWild, isRow};
}

void S048ReelMachine::ShowAllWinLineAndSymbol() {
  // Cherries are lit by their symbol, not by reel, since CheckWinLine may have marked no reel for
  // them.
  KitReelMachine::ShowWinSymbol(cherry);
  ClassicReelMachine::ShowAllWinLineAndSymbol();
}

// Its symbols look the same while they spin.
class S048Reel : public BlankReel {
 public:
  void comesIn(Symbol& cell) override { cell.ChangeState(Symbol::States::Base); }
};

// Nothing here refers to these objects: constructing them is what declares the classes under their
// names.
static const engine::Class<S048, ClassicSlot> machine("S048");
static const engine::Class<S048ReelMachine, ClassicReelMachine> reelMachine("S048ReelMachine");
static const engine::Class<S048Reel, BlankReel> reel("S048Reel");
static const engine::Class<S048Symbol, KitSymbol> symbol("S048Symbol");
static const engine::Class<S048ReelLineEffect, Look> frame("S048ReelLineEffect");
static const engine::Class<S048BoardEffect, Look> board("S048BoardEffect");

}  // namespace tessarine

/*
 * Sets up a machine whose bars are worth points, and lights a board by the number of points won.
 * Most overrides call PointsReelMachine first and then adjust the outcome. With AD_SPIN on they
 * stage a spin instead: readWindow lays three bars over the answer, CheckWinLine clears the count
 * of special symbols, and presentLines lights the line and sets off a second spin after the first.
 */
#include "machines/S049/S049.h"

#include "engine/Class.h"

#include "shell/Tween.h"
#include "slot/SymbolType.h"
#include "slot/kit/Look.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

using Frame = ReelLineEffect::EffectType;

// ---- what lights up ----

// Over the reels; it lights up from its lowest row to the points that have won.
class S049BoardEffect : public Look {
 public:
  enum class Points { None };  // or their number
  S049BoardEffect() : Look(rows()) {}

 private:
  // The enum names only None; the other rows are numbers cast to it, from leastJackpot to 9, and
  // the number doubles as the animator's Index.
  static std::vector<Row> rows() {
    std::vector<Row> rows{{Points::None, number("Index", 0)}};
    for (int points = PointsReelMachine::leastJackpot; points <= 9; ++points)
      rows.push_back({Points(points), number("Index", points)});
    return rows;
  }
};

// ---- the machine ----

const RoundData& S049::data() {
  static const RoundData data = [] {
    using Board = S049BoardEffect::Points;
    RoundData round = classicRound("S049");
    round.normalSymbols = 5;
    round.specialSymbols = {SymbolType::Wild, 41, 42, 43, SymbolType::Blank};
    round.meterDigits = {16, 16, 15, 15, 15};
    round.sign = {{Moment::Spin, Board::None}, {Moment::Over, Board::None}};
    round.jackpot = {.byCount = true, .saysWin = true};
    // One value fills both, so big wins and jackpots end alike.
    round.afterBigWin =
        round.afterJackpot = {.words = Rest::Words::Congratulations, .prompt = 5.0f, .showsWin = true};
    round.afterSmallJackpot = {.prompt = 1.5f};
    return round;
  }();
  return data;
}

const ReelSetData& S049ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet();
    set.fillers.paid = {0, 1, 2, 3, 4, SymbolType::Wild, 41, 42, 43};
    set.fillers.opens = {-1, -1, -1, 43, 43, 43, -1, -1, -1};
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop"};
    set.frames = ReelSetData::Frames::of<Frame>();
    set.frames.hold = Frame::Hold;
    set.nothingWon.prompt = 0;
    return set;
  }();
  return data;
}

// ---- while the reels land ----

// Bars light up on the first reel, and on the second one when the third is held for more.
void S049ReelMachine::CheckReelLineEffect(int reel) {
  using Cell = Symbol::States;
  if (wasStopped()) return;
  // With hopes raised, the base handles the later reels, and the second one lights up as well.
  // Otherwise a bar on the first reel lights it, while a bar on a later one puts the reels so far
  // back to Base and gets a frame.
  if (SymbolLineEffect && reel > 0) {
    PointsReelMachine::CheckReelLineEffect(reel);
    if (reel == 1) ReelChangeSymbolState(1, Cell::PreWin, Cell::Base);
  } else if (soundsSpecial(reel)) {
    for (int i = 0; i <= reel; ++i)
      ReelChangeSymbolState(i, reel == 0 ? Cell::PreWin : Cell::Base, Cell::Base);
    showFrame(reel, Frame::Hold);
  }
}

// ---- the result ----

void S049ReelMachine::presentJackpot() {
  PointsReelMachine::presentJackpot();
  // The count is used as the row itself: 9 points show Index 9.
  machine().neonsignEffect->Show(S049BoardEffect::Points(reelSetInfo->SpecialSymbolCount));
}

// ---- the staged spins ----

void S049ReelMachine::readWindow() {
  // The answer is read first, so that the staged window and dividend replace it and not the other
  // way round.
  PointsReelMachine::readWindow();
  if (!AD_SPIN) return;
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) window(row, reel) = row == 1 ? 42 : SymbolType::Blank;
  }
  // Goes with the three bars laid in the middle row, with blanks above and below.
  spinInfo.Dividend = 50;
}

void S049ReelMachine::CheckWinLine() {
  PointsReelMachine::CheckWinLine();
  // Set after the base's check, so that later steps read 0 whatever has been counted there.
  if (AD_SPIN) reelSetInfo->SpecialSymbolCount = 0;
}

void S049ReelMachine::allReelsRest() {
  if (AD_SPIN) {
    after(object(), 0.3f, {this, [this] { PointsReelMachine::allReelsRest(); }});
  } else {
    PointsReelMachine::allReelsRest();
  }
}

void S049ReelMachine::presentLines() {
  if (!AD_SPIN) {
    PointsReelMachine::presentLines();
    return;
  }
  lightLines();
  // Goes 1, 0, 1, 0: the first spin of a pair makes it 1 and goes on to the second, which makes it
  // 0 and stops.
  AD_SPINCOUNT = (AD_SPINCOUNT + 1) % 2;
  if (AD_SPINCOUNT == 0) {
    returnButton();
    return;
  }
  // The lit line stays for a second; then the button comes back before autoplay starts the second
  // spin.
  after(object(), 1, {this, [this] {
                        returnButton();
                        machine().ChangeState(machine().round.states.autoPlay);
                      }});
}

static const engine::Class<S049, ClassicSlot> root("S049");
// The switch can be set by name; the count is left to presentLines and starts at 0.
static const engine::Class<S049ReelMachine, PointsReelMachine> reelMachine("S049ReelMachine", [](auto& c) {
  c.field("AD_SPIN", &S049ReelMachine::AD_SPIN);
});
static const engine::Class<S049BoardEffect, Look> board("S049BoardEffect");

}  // namespace tessarine

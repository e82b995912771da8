/*
 * Gives one reel what the machine knows: the strip it runs through, its speed, its bounce and the
 * number on each coin. A coin gets a random value as it scrolls in and the answer's value as it
 * lands. A teaser spin, flagged on the machine, changes strip, speeds and bounce.
 */
#include <utility>

#include "engine/Class.h"

#include "machines/S052/S052ReelMachine.h"
#include "machines/S052/S052Symbol.h"
#include "slot/SlotInfo.h"
#include "slot/kit/DataReel.h"

namespace tessarine {

// Its coins show what they are worth. In a teaser spin it turns slower, creeps for a moment as the result
// comes in, and falls deeper.
class S052Reel : public DataReel {
 public:
  S052Reel() : DataReel(Bounce::brief()) {}

  float spinningSpeed() override;
  float stoppingSpeed() override;
  void comesIn(Symbol& cell) override;
  void land(int place, Symbol& cell) override;
  void BounceDown() override;
  void SetForcedStopReel(Symbol::States state) override;

 protected:
  const Grid& table() const override;

 private:
  static Bounce teaser() {
    return {.fall = 0.08f, .climbs = {{11, 0.08f}, {-14, 0.06f}, {3, 0.04f}}, .depth = 50};
  }
  const S052ReelMachine& own() const { return static_cast<const S052ReelMachine&>(set()); }
  void showValue(Symbol& cell, int row) const;  // of a coin; beyond the result's rows it means nothing

  bool creeps_ = false;
};

const Grid& S052Reel::table() const {
  // The teaser comes first: it is raised only in free spins, so the free strips could win over it.
  return own().BigWinSpinChance           ? own().jsonFreeBigReelStrips
         : slotInfo().IsRemainFreeGames() ? own().jsonFreeReelStrips
                                          : own().jsonReelStrips;
}

float S052Reel::spinningSpeed() {
  if (!own().BigWinSpinChance) return DataReel::spinningSpeed();
  // Above MaxChanceSpeed this gives one step less than the present speed, otherwise MaxChanceSpeed
  // itself.
  return speed > own().MaxChanceSpeed ? speed - own().speed : own().MaxChanceSpeed;
}

float S052Reel::stoppingSpeed() {
  return std::exchange(creeps_, false) ? own().MinChanceSpeed : DataReel::stoppingSpeed();
}

void S052Reel::showValue(Symbol& cell, int row) const {
  auto& coin = static_cast<S052Symbol&>(cell);
  if (!coin.isCoin()) return;
  const bool isResult = row >= 0 && row < own().reelRows;
  coin.SetBonusDivided(isResult ? own().coinValue(row, index) : own().GetBonusSymbolDivied());
}

void S052Reel::comesIn(Symbol& cell) {
  cell.ChangeState(Symbol::States::Base);
  showValue(cell, -1);
}

void S052Reel::land(int place, Symbol& cell) {
  const int landed = stopSymbolCount;
  DataReel::land(place, cell);
  // Uses the count from before the base call: with three rows 0 is row 2, the bottom, and 3 gives
  // -1, hence a random value.
  showValue(cell, own().reelRows - 1 - landed);
  // Holds for one stoppingSpeed() call, which clears it.
  creeps_ = landed == 1 && own().BigWinSpinChance;
}

void S052Reel::SetForcedStopReel(Symbol::States state) {
  DataReel::SetForcedStopReel(state);
  // With three rows cell 0 gets 3, outside the result, and cell 3 gets row 0.
  for (int i = 0; i < GetSymbolCount(); ++i) showValue(*GetSymbol(i), own().reelRows - i);
}

void S052Reel::BounceDown() {
  bounce = own().BigWinSpinChance ? teaser() : Bounce::brief();
  DataReel::BounceDown();
}

static const engine::Class<S052Reel, DataReel> declared("S052Reel");

}  // namespace tessarine

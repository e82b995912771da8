#include "engine/Class.h"

#include "machines/block/BlockReel.h"
#include "shell/Tween.h"
#include "slot/ReelMachine.h"
#include "slot/SlotInfo.h"

namespace tessarine {

class S053Reel : public BlockReel {
 public:
  S053Reel() : BlockReel(Bounce::brief()) {}

  // Most cells are empty: they have a look of their own while they scroll, in free games another.
  void comesIn(Symbol& cell) override {
    cell.ChangeState(!cell.Equals(0)                  ? Symbol::States::Base
                     : slotInfo().IsRemainFreeGames() ? Symbol::States::Etc
                                                      : Symbol::States::Spin);
  }

  void standStill() override {
    for (const auto& cell : symbolList) KillTween(cell->object());
    BlockReel::standStill();
  }

 protected:
  // The cells alone: their window stays.
  void lift() override {
    for (const auto& cell : symbolList) {
      TweenMoveTo up(0, static_cast<float>(reelMachine->spinUp), 0, 0.2f, Tween::easeOutCubic);
      if (cell == symbolList.back()) up.EndEvent({this, [this] { run("Spin"); }});
      AddTween(cell->object(), up);
    }
  }
};

static const engine::Class<S053Reel, BlockReel> declared("S053Reel");

}  // namespace tessarine

#pragma once
#include <vector>

#include "engine/Animation.h"

#include "slot/kit/ClipSounds.h"
#include "slot/kit/PrizeBoard.h"

namespace tessarine {

class S030ReelMachine;

// The board of eight prizes. It rises out of the sand, a beam of the sun runs over its tiles, and then lights
// those that the server names. They stay lit until the next spin.
class S030BonusGame : public ClipSounds {
 public:
  static constexpr BoardPlaces MoneyIndex{7, 3, 1, 5, 6, 2, 4, 0};  // the tile of each prize

  void ActiveBonus(bool on);            // up, or back into the sand
  void ActiveBackgroundBonus(bool on);  // what is round it, while prizes are won
  void SetActiveTile(std::size_t tile, bool on);
  void AllTileOff();
  void BonusGameStart();  // told by the clip that raises it
  engine::Routine BonusGame();

  engine::Ref<engine::Animator> uiAnimator, uiAnimator2;
  engine::Ref<S030ReelMachine> reelMachine;
  std::vector<engine::Ref<engine::Object>> tiles;        // lit ones, by place
  std::vector<engine::Ref<engine::ClipPlayer>> scarabs;  // that carry their prizes away

 private:
  engine::Routine StartBonusEvent();
  static int GetDividendIndex(std::uint64_t prize);
  void TileAlphaEvent(std::size_t tile);
};

}  // namespace tessarine

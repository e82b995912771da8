#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

class S031UIInformation : public UIInformation {
 public:
  void EggMoveWin(std::uint64_t win);    // of a reel, as its eggs have flown
  void SetFreeWin(std::uint64_t total);  // at once
  void WinBonusGame();
  void ShowEggSpin(int spins);  // left
  void WinTextClear();
  void TextChange();
  void EggCollected(int eggs);
  void FreeGameSelect();
  void BonusTotalWin(std::uint64_t win);

  engine::Ref<engine::Text> WinnerText;       // what the eggs have won
  engine::Ref<engine::Particles> textChange;  // as the spins begin anew
};

}  // namespace tessarine

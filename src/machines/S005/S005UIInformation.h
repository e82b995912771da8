#pragma once
#include "slot/UIInformation.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// The ticker: it also tells how to stop, and what the cases bring.
class S005UIInformation : public UIInformation {
 public:
  S005UIInformation() { totalLength = 15; }

  void HideAll() override;
  void SpinStarts() override;
  void PressToStop();
  void PickACase();
  void SoldOut();
  void AwardFreeGames(int freeCount);
  void ShowBonusCredits(std::uint64_t coins);
  void ShowBonusFreeGames(int games);
  void ShowBonusWinOrFreeCount(std::uint64_t win, int freeCount);  // the totals, counted up
  void SkipBonusCount();

  engine::Ref<engine::Text> FreeGameNumber;  // on the board

 protected:
  void showFreeCount(int count) override;

 private:
  CountUp win_{*this}, games_{*this};
};

}  // namespace tessarine

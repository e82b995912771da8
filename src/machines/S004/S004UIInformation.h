#pragma once
#include "slot/UIInformation.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

class UISpriteNumber;

// The ticker, with lines for each bonus game and a large counter of free games beside it.
class S004UIInformation : public UIInformation {
 public:
  void HideAll() override;

  // ---- what a bonus game wins ----
  void BonusSpinWin(std::uint64_t win, const std::string& countingSound);  // in one spin
  void BonusSpinTotalWin(std::uint64_t win, bool isNumberCount);
  void BonusSpinWinSkip() { total_.skip(); }

  // ---- free games ----
  enum class CountType { Top, bottom, All };  // the ticker's counter, the large one
  void CountFreeGames(int freeCount, const std::string& countingSound, bool isLooping, float duration,
                      float startTime, bool isOnlyCountSound) override;
  void SetFreeGameCount(int count);  // on the large one, which the ticker's brings along
  void HideCountSprite(CountType which = CountType::All);
  void ShowAddCandy();
  void EndCandy();  // three of them have won
  void ShowCandyText() { singleLine("Collect 3 for an extra feature!", 1); }
  void ShowFreeSpin();

  // ---- which game it is, and what it does ----
  void ShowBonusGameInformation() {}  // nothing that holds for all of them
  void SelectGameInfomation(int num);
  void ShowGirlGameInfomation() { singleLine("Up to 6 Extra Reel Sets.", 2); }
  void ShowBoyGameInformation() { singleLine("GET YOUR SUPER WINS!", 2); }
  void ShowDadGameInfomation(int spinCount);
  void ShowStepmotherGameInformation() { singleLine("Random wilds awarded.", 2); }
  void ShowWitchGameInformation() { singleLine("the most fabulous prize.", 2); }
  void ShowPigeonGameInformation(int spinCount);  // that are left

  engine::Ref<UISpriteNumber> uiFreeGameCountSpriteBig;
  int oldCandyCount = 0;  // collected and not yet turned into a feature

 protected:
  void showFreeCount(int count) override;

 private:
  void count(std::uint64_t win, const char* text, float seconds, const std::string& sound);

  CountUp total_{*this};
};

}  // namespace tessarine

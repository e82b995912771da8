#pragma once
#include <cstdint>
#include <string>

#include "engine/Ui.h"

#include "slot/UIInformation.h"

namespace tessarine {

// One line of words, with the win beside it, and how many free games are left.
class S054UIInformation : public UIInformation {
 public:
  static constexpr int winDigits = 13;

  void HideAll() override;  // the win; a line stays until the next one
  void InitFreeGames(std::uint64_t won = 0) override;
  void GoodLuck() override;
  void ShowWinPayLine(const std::string& strInfo, int iWinLine, std::uint64_t uWinMoney, int length,
                      bool isContainCurrency) override;
  void Win();
  void SetWinValue(std::uint64_t win);
  void SetFreeGameCount(int count);
  void HideFreeGame();

  engine::Ref<engine::Object> goWinValueText;
  engine::Ref<engine::Text> textWinValue;
  engine::Ref<engine::Button> btnFreeGame;
  engine::Ref<engine::Text> textFreeCount;
};

}  // namespace tessarine

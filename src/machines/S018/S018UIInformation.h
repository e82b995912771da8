#pragma once
#include "engine/Callback.h"

#include "slot/UIInformation.h"

namespace tessarine {

class S018Animator;

// The ticker, whose numbers the wolf's stall shows too.
class S018UIInformation : public UIInformation {
 public:
  S018UIInformation() { totalLength = 9; }

  void HideAll() override;
  void BonusGameInfo();  // how the board is won, until the prompt to spin
  void JackpotBonus();
  void SelectionGame();
  void CallbackFreeWin(std::uint64_t win, const std::string& countingSound, engine::Callback<> callback);

  engine::Ref<engine::Object> goBonusGameInfoText;
  engine::Ref<S018Animator> animator;

 protected:
  void showFreeCount(int count) override;
  void writeFreeWin(std::uint64_t coins, bool counts) override;

 private:
  engine::Callback<> callBack;  // when the count has ended
};

}  // namespace tessarine

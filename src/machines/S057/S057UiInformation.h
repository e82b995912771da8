#pragma once
#include "slot/UIInformation.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// What the free games say: how many there are and what they have won, the board that adds some, and the panel
// with their result. It has no ticker.
class S057UiInformation : public UIInformation {
 public:
  void created() override {}
  void HideAll() override;
  void InitFreeGames(std::uint64_t won = 0) override;
  void CountFreeGame(int left) override;  // shows which one is played
  void SetWinValue(std::uint64_t win);    // on top of what they have won

  void SetFreeGameBorad(int count, engine::Callback<> callback);  // the first ones
  void ShowFreeGameBorad(int count);                              // more of them
  void HideFreeGameBorad();
  void ShowFreeGameResult(std::uint64_t total, engine::Callback<> callback);
  void HideFreeGameResult();

  engine::Ref<engine::Text> textWinValue, textFreeGameCount, textFreeGameMaxCount, textFreeCount,
      textFreeCount_Ani, textFreeResult;
  engine::Ref<engine::ClipPlayer> goFreeBorad, goFreeResult;
  engine::Ref<engine::Object> goMultiple;  // the mark of a doubled result

  int maxFreeGameCount = 0;
  std::uint64_t WinValue = 0;

 private:
  void countResult(std::uint64_t from, std::uint64_t to, engine::Callback<> done);

  CountUp total_{*this}, result_{*this};
  engine::Callback<> EventFreeGameIntro, EventFreeGameEnding;
};

}  // namespace tessarine

#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/Draw.h"

#include "slot/CountingSound.h"

namespace tessarine {

// The bottom bar: lines, bet, total bet and credits. What it shows of the balance stays apart from
// the true one: a bet goes off at once, a win is counted up.
class UINumber : public engine::Component {
 public:
  void created() override;
  void hidden() override;

  void Set();
  void ClassicSet();  // without the lines
  void SetLenght(int bet, int total, int chip);
  void UpdateBet();
  void UpdateBet(int, int) { UpdateBet(); }
  void SetBet(std::uint64_t bet, int length);
  void SetTotalBet(std::uint64_t totalBet, int length);
  void SetCredits(std::uint64_t chip, int lenght);

  void UpdateBettingCredits();                              // the bet goes off as a spin starts
  void UpdateWinCredits(const std::string& countingSound);  // the win of a spin
  void UpdateReviewCredits();
  void UpdateBuyCredits(const std::string& countingSound);  // coins from outside the round
  void UpdatePopupGetChip(std::uint64_t getchip);
  void LowerCredits();  // shows no more than there is, as after a lost round whose bet has been taken
  void UpdateWinCreditsSkip();
  void PlayCouningSound() { chipCount_.play(); }
  void StopCouningSound() { chipCount_.stop(); }

  engine::Ref<engine::Text> textLine, textBet, textTotalBet, textCredits;
  engine::Ref<engine::Text> textAddCredits;  // what a purchase added; may be none
  float timer = 0;
  bool isShowWinCredits = false;  // a count runs; clearing it ends the count at its next step
  std::string countingSound;
  int betLenght = 5, totalBetLenght = 6, chipLenght = 15;
  float m_fDurationTime = 1.3f, m_fDelayTime = 1.0f;  // each half of a booster's count, and the pause between

 protected:
  // A bar with a count of its own starts it like this:  start(sound, [this] { return countMine(); })
  void start(const std::string& sound, const std::function<engine::Routine()>& count);
  engine::Routine countTo(std::uint64_t end, float seconds);  // the credits, from what they show
  void finish();                                              // the true balance, and no count runs

 private:
  engine::Routine countWin();
  engine::Routine countPopup();
  engine::Routine countBooster(bool skipFirstHalf);
  void endCount();

  CountingSound chipCount_{"se_chipcount"};
  engine::RoutineHandle count_;
};

}  // namespace tessarine

#pragma once
#include "engine/Callback.h"
#include "engine/Draw.h"

#include "slot/UIInformation.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// The bar of a classic machine. Free spins show their total in its one line, too, unless a template has
// another one for them. It also tells how a count can be skipped, and calls back once a win is counted.
class ClassicInformation : public UIInformation {
 public:
  enum class Message { None, Congratulations, Jackpot };

  void created() override;
  void HideAll() override;
  void SpinStarts() override;
  void Congratulations(float delay) override;
  void Jackpot() override;
  void SetWinChip(std::uint64_t win) override;
  void FreeWin(std::uint64_t win, const std::string& countingSound) override;
  void SkipFreeWin() override;  // tells what the last spin has added

  using UIInformation::SpinWin;
  void SpinWin(std::uint64_t win, float duration, bool isNumberCount, const std::string& countingSound,
               engine::Callback<> callback);
  void SkipInformation();             // the callback is dropped
  void TotalWin(CountUp::Data data);  // of free spins, and with a booster the double

  void ShowSkipPopup(bool isAuto);
  void HideSkipPopup();

  Message apart = Message::None;  // moves where the others stand still, and stands still where they move
  engine::Ref<engine::Object> SkipPopup;
  engine::Ref<engine::Text> skipText;
  engine::Ref<engine::Text> winChipText;       // the last win, beside the bar; may be none
  engine::Ref<engine::Animator> ani_multiply;  // the double's badge; may be none

 protected:
  void writeSpinWin(std::uint64_t coins, bool counts) override;
  void writeFreeWin(std::uint64_t coins, bool counts) override;

 private:
  template <class F>
  void say(Message message, F&& words);
  void spinWinCounted() override;
  engine::Callback<> callback;
  CountUp total_{*this};
};

}  // namespace tessarine

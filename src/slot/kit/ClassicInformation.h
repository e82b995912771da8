#pragma once
#include "engine/Callback.h"
#include "engine/Draw.h"

#include "slot/UIInformation.h"

namespace tessarine {

// The bar of a classic machine. It also tells how a count can be skipped, and calls back once a win is
// counted.
class ClassicInformation : public UIInformation {
 public:
  void created() override;

  using UIInformation::SpinWin;
  void SpinWin(std::uint64_t win, float duration, bool isNumberCount, const std::string& countingSound,
               engine::Callback<> callback);
  void SkipInformation();  // the callback is dropped

  void ShowSkipPopup(bool isAuto);
  void HideSkipPopup();

  engine::Ref<engine::Object> SkipPopup;
  engine::Ref<engine::Text> skipText;

 private:
  void spinWinCounted() override;
  engine::Callback<> callback;
};

}  // namespace tessarine

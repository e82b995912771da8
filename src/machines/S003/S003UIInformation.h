#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

// The ticker, with messages about free games.
class S003UIInformation : public UIInformation {
 public:
  S003UIInformation() { totalLength = 15; }
  void HideAll() override;
  void FreeBonus();
  void FreeAward();
  void MultiText();       // good luck, then what free games bring, and again
  void MultiTextCheck();  // no more of it, nor of anything else
  bool isMultiText() const { return multiText.running(); }
  void ShowWinPayLine(const std::string& format, int line, std::uint64_t coins, int length,
                      bool hasCurrency) override;

  engine::Ref<engine::Object> goFreeGamesBonusText, goFreeGamesAwardText;
  engine::Ref<engine::Text> textBonus, textAward1, textAward2;

 private:
  engine::Routine MultiTextEvent();

  engine::RoutineHandle multiText;
};

}  // namespace tessarine

#pragma once
#include <vector>

#include "engine/Draw.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

// A cell. Its coin has an animator of its own and shows what it is worth; all other pictures play clips.
class S052Symbol : public KitSymbol {
 public:
  S052Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void SetSymbol(int index, int stopIndex) override;
  void ChangeState(States state) override;  // a coin has looks of its own

  bool isCoin() const;
  void SetBonusDivided(int value);  // 0: no number
  static int GetBonusTextIndex(int value);
  void ShowBonusBase() { show(States::Base, "Base"); }
  void ShowBonusUp() { show(States::Base, "Appear_Bang"); }  // as its reel lands
  void ShowBonusOff() { show(States::Off, "Off"); }
  void ShowBonusSymbol(int value);  // it is being counted
  void ShowBonusReslut() { show(state, "MultipleResult2"); }

  std::vector<engine::Ref<engine::Text>> arrBonusText;  // from small values to high ones

 private:
  void show(States look, const char* clip);
};

}  // namespace tessarine

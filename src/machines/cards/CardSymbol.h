#pragma once
#include "engine/Callback.h"

#include "slot/hooks/BaseSymbol.h"

namespace tessarine {

// A cell that is a card: its own picture is the back, the symbol's is the face. What doesn't show lies behind
// everything, so that its clips go on.
class CardSymbol : public BaseSymbol {
 public:
  void SetSymbol(int index, int stopIndex) override;
  void StartEffect(int type);
  void EndEffect();
  void HideSymbol() { showFace(false); }

  void FlipToBack(bool isChangeColor);  // and out of the half-light of free games
  void FlipToFront(float seconds);      // until it stands on its edge
  void FlipToFreeWild();                // the card vanishes

  std::vector<engine::Ref<engine::Object>> Effect;
  int currentEffect = -1;
  bool bShowSymbol = true;

 private:
  void showFace(bool shows);
  void placeFace();
  void flip(float seconds, const engine::Callback<>& onEdge);
  void showBack(bool shows);
};

}  // namespace tessarine

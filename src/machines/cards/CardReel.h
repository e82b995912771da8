#pragma once
#include "slot/hooks/BaseReel.h"

namespace tessarine {

class CardSlot;
class CardSymbol;

// Its cards turn face down as it starts, and face up as it lands: slowly where something may have come.
class CardReel : public BaseReel {
 public:
  void Init(ReelMachine& reelMachine, int index, int row, int stopIndex, engine::Object* parent) override;
  void OnReelSpinStart() override { FlipToBack(false); }
  void OnReelSpinStop() override;
  void OnReelForcedStop() override;
  void OnReelSpecialReady() override;
  void OnReelSpecial() override;
  void OnReelOffSpecial() override;

  void FlipToBack(bool isEndFreeSpin);
  void ThrowCards();               // off the reel; they wait high above their places
  void DropCard();                 // back onto them
  void ShowSideCards(bool shows);  // above and below the window

  engine::Ref<engine::Object> lineEffect;  // round the reel, while something may come on it
  float slowFlip = 1.9f;                   // seconds until a card stands on its edge
  float freegamealpha = 0.4f;              // of the backs in free games
  bool bFlip = true;                       // the cards lie face down, or were never turned

 private:
  CardSlot& slot() const;
  template <class F>
  void eachShown(F&& visit) const;  // card of the window
  CardSymbol& card(int place) const;
};

}  // namespace tessarine

#pragma once
#include "engine/Animation.h"

#include "slot/hooks/BaseReel.h"

namespace tessarine {

// In free games a wild in the bottom row grows over the whole reel.
class S011Reel : public BaseReel {
 public:
  void started() override;
  int nextFiller() override;
  void OnReelSpinStart() override;
  void OnReelSpinStop() override;
  void OnReelSpecialReady() override;
  void SpecialSymbolStop(Symbol::States state) override;
  void ChangeBigtoNormal();

  engine::Ref<engine::Object> rainbowEffect, spinEffect, bigWild;  // stand still while the reel slides
  engine::Ref<engine::Animator> ani;                               // of the big wild

 private:
  void showSymbols(bool shown);

  bool isBigWild = false;
};

}  // namespace tessarine

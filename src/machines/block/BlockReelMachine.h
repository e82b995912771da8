#pragma once
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class BlockReel;

// Nine reels of one cell each, in three rows of three. Those that are held stand while the others spin.
//
//   0 1 2
//   3 4 5      spacing.x lies between two columns, spacing.y leads from one row to the next
//   6 7 8
class BlockReelMachine : public KitReelMachine {
 public:
  using KitReelMachine::KitReelMachine;

  void SetStartPosition() override;
  engine::Vec2 GetSymbolPosition(int reel, int row) const override;
  float cellPitch() const override { return symbolSize.y; }
  void RandomReelSymbols(int mode) override;
  std::vector<KitReel*> stopOrder() const override;  // without held ones
  void OnResponseSuccess() override;
  void loseRespin();           // its answer can't be shown
  virtual void changeLines();  // those of free games or of the base game

  engine::Ref<engine::Object> baseReelLine_obj, freeReelLine_obj;

 protected:
  static constexpr int columns = 3;

  BlockReel& reel(int index) const;
  std::vector<BlockReel*> all() const;
  bool isSeries() const;  // of respins
  Column columnOf(Reel& reel) const override;
  void fillStrips() override { RandomReelSymbols(1); }
  virtual int filler(int reel) const = 0;  // client index of what may scroll past there
};

}  // namespace tessarine

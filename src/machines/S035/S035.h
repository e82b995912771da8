/*
 * Declares a machine and its reel set, each built on a static table that its constructor hands to
 * the kit's base class. The differences from the classic game lie in the overrides, and those for
 * the reels depend largely on whether a free spin is running.
 */
#pragma once
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

// Azure Gems: a frozen pile holds the middle reel, and the others spin on for free until they win nothing.
class S035 : public ClassicSlot {
 public:
  S035() : ClassicSlot(data()) {}
  static const RoundData& data();
  void OnFinishFreeGames(bool isWin) override;

 protected:
  void spinStarts() override;
};

class S035ReelMachine : public ClassicReelMachine {
 public:
  S035ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void StartSpin() override;
  std::vector<KitReel*> stopOrder() const override;
  std::string spinSound() const override;
  void CheckReelLineEffect(int reel) override;
  void ShowAllWinLineAndSymbol() override;

 protected:
  bool isPremium(int symbol) const override;
  // The reel's index is ignored: the answer is On for each of them.
  std::optional<Symbol::States> held(int) const override { return Symbol::States::On; }
  bool raisesHope() const override;
  bool fits(int first, int next) const override;
  bool soundsSpecial(int reel) const override;
  void winLines() override;
  void presentFreeGames() override;
  void presentNothing() override;
  void countWin() override;

 private:
  // Puts the piles of all reels into one state, not just that of the middle reel.
  void ShowWinPiledSymbol(Symbol::States state);
};

}  // namespace tessarine

#pragma once
#include "machines/endless/EndlessReelMachine.h"
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

class UiAnimator;

// Twin Blades: free games go on until both swords lie in the middle row. The knights over the reels draw
// theirs as they come, and cross them at the end.
class S039 : public ClassicSlot {
 public:
  S039() : ClassicSlot(data()) {}
  static const RoundData& data();

  engine::Ref<UiAnimator> uianimator;  // the banner of the free games

 protected:
  void spinStarts() override;
  void showTotal() override;
};

class S039ReelMachine : public ReelsOf<S039, EndlessReelMachine> {
 public:
  S039ReelMachine() : ReelsOf(data()) {}
  static const ReelSetData& data();

  void layWindow() override;
  std::string spinSound() const override;
  void reelLands(KitReel& reel) override;

 protected:
  void present() override;
  void presentFreeGames() override;
  void openFreeGames() override;
  void winJackpot() override;
  void awaitLast(bool begins) override;
  bool isPremium(int symbol) const override;
  bool fits(int first, int next) const override;

 private:
  bool hasSword(int reel) const;  // its own, in the middle
};

}  // namespace tessarine

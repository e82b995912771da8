#pragma once
#include "machines/endless/EndlessReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/TitleInformation.h"

namespace tessarine {

// The bar, and the panel over the pond: both tell how many wilds are missing.
class S038UIInformation : public TitleInformation {
 public:
  void HideAll() override;
  void Welcome() override { TitleInfo(); }
  void InitFreeGames(std::uint64_t won) override;
  void CountFreeGame(int missing) override;
  void HideFreeGames();

  engine::Ref<engine::Animator> ani_FreeGameText;
  engine::Ref<engine::Object> FreeGameText_obj;
  engine::Ref<engine::Text> WildCount, WildCount2;
};

// Jade Garden: free games go on until five wilds have come to the middle row. A frog counts them on the pond.
class S038 : public SlotWith<KitReelMachine, S038UIInformation, ClassicSlot> {
 public:
  S038() : SlotWith(data()) {}
  static const RoundData& data();
  void OnFinishFreeGames(bool isWin) override;

 protected:
  void spinStarts() override;
  void showTotal() override;
};

class S038ReelMachine : public EndlessReelMachine {
 public:
  enum class States { Ready, Start, Spin, Result, WinWait, Win, WinLine, WildCheck = 11, ReadyPopup = 1000 };
  S038ReelMachine() : EndlessReelMachine(data()) {}
  static const ReelSetData& data();

  void layWindow() override;
  std::string spinSound() const override;
  void reelSpins(KitReel& reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;

 protected:
  void play() override;
  void openFreeGames() override;
  void lightWin(bool isBig) override;
  bool isPremium(int symbol) const override;

 private:
  int wilds() const;  // that came to the middle row of a free game
  void checkWilds();
};

}  // namespace tessarine

#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S012;
class S012Reel;
class S012Sales;

// Its reels bring ice creams. They leave before anything else is paid: what stood above them falls down, and
// what the answer holds ready comes in. `window` is what is left then.
class S012ReelMachine : public ReelsOf<S012> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    IceCreamSymbol,
    Result,
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  struct IceCream {
    int row, reel, flavour;
    int pass;  // over all reels; what falls into a row that has been seen waits for the next one
    int next;  // symbol above the window then
  };
  S012ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Init(Slot& slot, int index, int payLines) override;
  void readWindow() override;
  void layWindow() override;
  void reelLands(KitReel& reel) override;
  void allReelsRest() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reel) override;

  engine::Ref<S012Sales> sales;
  std::vector<engine::Ref<engine::Object>> lights;  // the light round each reel
  std::vector<IceCream> iceCreams;                  // of this spin, as they leave

 protected:
  void decide() override;
  void presentFreeGames() override;
  void presentNothing() override;
  void seen(Ready next) override;

 private:
  S012Reel& reelAt(int reel) const;
  int refill(int reel, int number) const;
  void logSymbols() const;

  engine::Routine serveGuests();
  engine::Routine IceCreamSymbolEvnet(IceCream iceCream);
  engine::Routine openFreeGames();

  void freeSymbolLands(int reel);
  void jackpotSymbolLands(int reel);
  void otherSymbolLands(int reel);
  void SpecialSymbolEffect(int reel, int symbol, Symbol::States state) const;
  void giveUp(int reel, int symbol);
};

}  // namespace tessarine

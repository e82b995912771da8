#pragma once
#include <string>
#include <vector>

#include "engine/Ui.h"

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S005;
class S005JewelLineEffect;
class S005PayTableEffect;
class S005ReelEffect;

// Three reels, each with a stop button of its own. Who presses none sees them stop by themselves after a
// while, one after the other as in auto-play.
class S005ReelMachine : public ReelsOf<S005> {
 public:
  S005ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Spin() override;
  void StartSpin() override;
  void OnResponseSuccess() override;
  void OnClickStopButton() override;
  void OnClickReelStopButton(int reel);
  void SetForcedStopReel(int reel) override;
  void SetForcedStopReels() override;
  void fail() override;
  void darken();  // every light, line and symbol of a win

  void reelTurns(KitReel& reel) override;
  void releaseNext(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void reelLands(KitReel& reel) override;
  void allReelsRest() override;
  std::string spinSound() const override { return spinSound_; }

  int gamesWon() const override;
  using KitReelMachine::ShowWinSymbol;
  void ShowWinSymbol(const WinLine& line, Symbol::States state) override;
  void ShowAllWinLineAndSymbol() override;

  void OnEndBonusOrFreeGame();

  std::vector<engine::Ref<engine::Object>> arrGoFreeGamePlus;  // on a symbol that adds a free game
  std::vector<engine::Ref<engine::Object>> goPayLines;         // a picture for each
  std::vector<engine::Ref<engine::Button>> arrStopButtons;     // below each reel
  engine::Ref<S005PayTableEffect> payTableEffect;
  engine::Ref<S005ReelEffect> reelEffect;
  engine::Ref<S005JewelLineEffect> jewelLineEffect;

 protected:
  void play() override;
  void findLines() override;
  void present() override;
  void presentFreeGames() override;
  void presentBonus() override;
  void lightWin(bool isBig) override;
  void winCounted() override { seen(Ready::WinCounted); }  // the lines stay
  void seen(Ready next) override;
  void jackpotSeen() override { darken(); }

 private:
  bool isSpecial(int reel) const;
  void hearStop(int reel);
  engine::Ref<Reel> nextReel() const;
  bool mayCome() const;
  void awaitSpecial(int landed);
  void endTeaser();
  void acceptStops(bool accept);
  void lightReels(StateValue effect);
  engine::Routine addFreeGames();
  engine::Routine openBonus();
  std::vector<int> symbolsOf(const WinLine& line) const;

  std::string spinSound_ = "me_spin1";
  float stopTimer = 0;  // seconds without a stop
  int stopButtonCount = 0;
};

}  // namespace tessarine

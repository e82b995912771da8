#pragma once
#include "slot/kit/ClassicReelMachine.h"

namespace tessarine {

// Classic reels whose free games have no number: a symbol in the middle of the last reel wins them, and they
// go on until SlotInfo's FreeGamesCount is 0, which a machine counts down by what lies in the middle row. The
// symbols of its own, from 41 on, stand for others and pay alone, too.
class EndlessReelMachine : public ClassicReelMachine {
 public:
  using ClassicReelMachine::ClassicReelMachine;

 protected:
  int gamesWon() const override;
  void winFreeGames() override;
  void presentFreeGames() override;
  virtual void openFreeGames();  // their signs; the first one follows

  void CheckWinLine() override;
  bool raisesHope() const override;
  bool fits(int first, int next) const override;
  std::optional<Symbol::States> held(int) const override { return Symbol::States::On; }
  static bool isOwn(int symbol) { return symbol > 40; }
};

}  // namespace tessarine

/*
 * Runs free games that have no fixed number and decides which reels of the middle row win. A win
 * is presented first; timers then lead to openFreeGames, which starts the round and lets the first
 * game go a second later.
 */
#include "machines/endless/EndlessReelMachine.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

// ---- free games ----

int EndlessReelMachine::gamesWon() const {
  return middle(lastReelIndex) == data.free.symbol;
}

// What else the spin has won isn't shown: the balance has it once the games are over.
void EndlessReelMachine::winFreeGames() {
  ClassicReelMachine::winFreeGames();
  // Added after the base class has done its part, as coins that no line shows.
  machine().winOffLine(static_cast<std::uint64_t>(coinsWon()));
}

void EndlessReelMachine::presentFreeGames() {
  playSound("me_congratulation.mp3");
  after(object(), 0.5f, {this, [] { playSound("se_bonuswin"); }});
  ChangeState(data.states.ready);
  lightSymbol(data.free.symbol);
  after(object(), 2, {this, &EndlessReelMachine::openFreeGames});
}

void EndlessReelMachine::openFreeGames() {
  KitSlot& root = machine();
  root.free.start({});
  // Any count above 0 keeps the games going, so 1 stands for "not over yet" and not for a number
  // of games.
  slotInfo().FreeGamesCount = 1;
  root.showSign(RoundData::Moment::FreeSpin);
  playSound("se_freegamestart");
  ChangeAllSymbolState(Symbol::States::Base);
  after(object(), 1, {this, [this] { machine().free.goOn(); }});
}

// ---- the middle row ----

// Own symbols win in any case, the others beside them only if all three go together.
void EndlessReelMachine::CheckWinLine() {
  // True if each reel shows a symbol within the range or one that stands for others.
  const auto areAll = [this](int lowest, int highest) {
    for (int reel = 0; reel < reelCols; ++reel) {
      const int symbol = middle(reel);
      const bool isWild = isOwn(symbol) || symbol == SymbolType::Wild || symbol == SymbolType::Free2;
      if (!isWild && (symbol < lowest || symbol > highest)) return false;
    }
    return true;
  };
  const int top = highestSymbol();
  // The symbol below the top belongs to both ranges. With a top of 10, 3 and 9 go together, and so
  // do 9 and 10, but 3 and 10 don't.
  const bool isRow = areAll(0, top - 1) || areAll(top - 1, top);
  for (int reel = 0; reel < reelCols; ++reel) WinReelLine[reel] = isRow || isOwn(middle(reel));
}

bool EndlessReelMachine::fits(int first, int next) const {
  // The order matters: after an own symbol only another own one fits, while after another premium
  // symbol either kind does.
  return isPremium(first) && isPremium(next) && (!isOwn(first) || isOwn(next));
}

bool EndlessReelMachine::raisesHope() const {
  return isPremium(middle(0)) && isPremium(middle(1));
}

static const engine::Class<EndlessReelMachine, ClassicReelMachine> declared("EndlessReelMachine");

}  // namespace tessarine

#pragma once
#include <vector>

#include "engine/Callback.h"

#include "slot/MonoState.h"

namespace tessarine {

class S009;
class S009BonusItem;
struct IWebResponse;

// Eight targets, and a shot for each special symbol that has opened the bonus. The server decides what the
// shots win, one after the other; behind which target a prize waits is chance.
class S009BonusGame : public MonoState {
 public:
  enum class States { Ready, Start, TouchReady, TouchSymbol, Result, Win, WinEffect, Retry, End, FreeEntry };

  void Init(S009& machine);
  void OnRequestServerData();
  void GameUpdate();     // a frame, once the targets stand
  bool OnClickSymbol();  // fires; false when there is nothing to fire

  std::vector<engine::Ref<S009BonusItem>> ItemList;

 private:
  void OnPickResponseSuccess(IWebResponse& answer);
  void giveUp();
  void acceptShots();
  engine::Routine Shot(engine::Ref<S009BonusItem> target);
  void win(const S009BonusItem& target);
  void end();
  void startFreeGames();
  void endBonus();

  engine::Ref<S009> slot_;
  std::vector<engine::Ref<S009BonusItem>> targets_;  // in the order in which they are hit
  int fired_ = 0, seen_ = 0;                         // shots, and what they have won
};

}  // namespace tessarine

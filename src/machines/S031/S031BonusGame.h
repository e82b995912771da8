#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/Draw.h"

#include "slot/Grid.h"
#include "slot/MonoState.h"
#include "slot/SpinInfo.h"

namespace tessarine {

class LineLock;
class S031;
class S031EggItem;
class S031ReelMachine;

// The nest. Five eggs open it: all six rows turn, and every egg that lands stays where it is. Three spins,
// and three again whenever more eggs count; those of the upper rows do once their row has opened. Then the
// dragons hatch and fly off with what their eggs are worth.
class S031BonusGame : public MonoState {
 public:
  enum class States {
    Ready,
    Start,
    Result,  // entered by the reels, once all rest
    Win,
    WinSound,
    WinEffect,
    EggMoveReady,
    EggMove,
    SpinAgain,
    Popup,
    End
  };
  void Init(S031& machine);
  void Enter();                  // five eggs or more lie on the reels
  void GameUpdate();             // each frame, from 2 s after that on
  void CheckReelLine(int reel);  // which falls onto what has landed
  void celebrateJackpot();       // each frame of the root's state Jackpot
  void celebrateBigWin();        // each frame of its state BonusBigWin

  engine::Ref<engine::Object> Board;   // all that shows during the bonus
  engine::Ref<engine::Object> Window;  // of the rows that pay; then the board has one for all
  engine::Ref<engine::Object> EggPos, EggClone;
  engine::Ref<engine::Object> MoveVfx, MoveVfxExplosion;  // a dragon that flies, and its arrival
  engine::Ref<engine::Object> ReelBG;                     // dims the reels once only eggs matter
  std::vector<engine::Picture> Dragons;                   // of the eggs' colours
  std::vector<engine::Ref<LineLock>> LineLockList;        // of the rows from the top

  std::array<bool, 5> isNewBonusSymbolReel{};

 private:
  enum class Answer { Due, Taken, Missing };
  struct Egg {
    int value, row, reel;  // negative, as answers have it
  };
  S031ReelMachine& reels() const;
  S031EggItem& item(const Egg& egg) const;
  void lay(const Egg& egg);
  int GetOpenLine() const;  // the topmost row that is open
  bool isFull() const;

  void take();
  engine::Routine open();
  void StartSpin();
  void place(int value, int code);
  void landEggs();
  void judge();

  void collect();
  void hatch();
  void fly();
  std::uint64_t worth(const Egg& egg);
  void win(std::uint64_t coins);
  void showTotal();
  void GameEnd();

  engine::Ref<S031> machine_;
  std::vector<engine::Ref<S031EggItem>> items_;  // row by row
  std::vector<engine::Ref<engine::Image>> dragons_;
  std::vector<engine::Ref<engine::Object>> arrivals_;

  Answer answer_ = Answer::Due;
  std::vector<SpinInfo> answers_;               // of the spins
  std::size_t spin_ = 0;                        // of them
  int BonusSpins = 0;                           // left
  Grid BonusData;                               // the eggs that lie there, else 0
  int ShowBonusSymbol = 0, oldSymbolCount = 0;  // eggs that count, now and before the spin
  std::vector<Egg> eggs_;                       // that land, or are still to hatch
  std::vector<Egg> hatched_;                    // whose dragons fly
  int effectReelIndex = 0;                      // where they have lain
  float eggMoveTime = 0;
  std::uint64_t bonusGamesTotalPayout = 0;
};

}  // namespace tessarine

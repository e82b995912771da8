#pragma once
#include "engine/Callback.h"
#include "engine/Routine.h"

#include "slot/ReelMachine.h"
#include "slot/WinType.h"

namespace tessarine {

class BaseReel;
class BaseSlot;
class UINormalWin;

// The reel set of every hook-based machine. One reel after the other stops, each held longer while special
// symbols may still come; then it shows what was won, and opens the gate to the next round.
class BaseReelMachine final : public ReelMachine {
 public:
  void Init(Slot& slot, int index, int payLines) override;
  void SetStartPosition() override;
  void CreateReelDataArray() override;
  void RandomReelSymbols(int mode) override;
  void Spin() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;
  void fail();  // no result comes: the reels rest

  void ReelStop(int reelIndex);  // told by a reel that has landed
  void PlayStopSound(int reel, bool isSpecial);
  void SetEnableSpin();          // the gate to the next round: free games and auto-play go on by themselves
  void WinFreeGames(int count);  // 0: as many as the answer says
  bool CheckRemainFreeGame();    // else they are over, and end
  WinType ShowWinPopup();        // if the last result calls for one; then the gate

  BaseSlot& machine() const;
  BaseReel& reel(int index) const;

  float NormalStopDelay = 1, FreegameStopDelay = 3;  // seconds that the first reel turns at least
  float StopR2RDelay = 0, StopR2RDelaySpecial = 0;   // and the next one after each; while something may come
  bool IsSeperateLineSound = false;                  // each reel stops with a sound of its own
  engine::Ref<UINormalWin> normalWin;

 protected:
  Column columnOf(Reel& reel) const override;

 private:
  // ---- what may still come ----
  bool awaitsScatter(int reel);
  bool awaitsJackpot(int reel);
  void endHope(int reel);
  void showSign(StateValue state);
  std::string soundOf(const char* name, int reel) const;

  // ---- the result ----
  void Result();
  void WinBonusGames();
  void WinJackpot();
  void jackpotCelebrated();
  void celebrated();
  void Win();
  void countWin(const engine::Callback<>& skip);
  void winCounted();
  void bringMusicBack();
  engine::Routine showLines(float wait);
  engine::Routine endFreeGames();
  std::uint64_t coinsWon() const;  // on lines

  int currentSpecialSymbolCount = 0;  // in the answer's window, of all kinds
  bool isPlayStopSound = false;       // reels that were stopped together sound once
  bool winSoundPlay = false;          // the lines that win are shown for the first time
  bool BgmChange = false;             // the music of free games goes on until the next win
  engine::RoutineHandle lines_;
};

}  // namespace tessarine

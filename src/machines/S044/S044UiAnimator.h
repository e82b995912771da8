#pragma once
#include <vector>

#include "engine/Animation.h"

#include "slot/kit/ClipSounds.h"

namespace tessarine {

// The wheel, the table of what the hearts pay, and the hearts that a slice adds. The wheel has a face for
// paid spins and one for free games, each with art of its own.
class S044UiAnimator : public ClipSounds {
 public:
  using Animators = std::vector<engine::Ref<engine::Animator>>;

  void BonusGameStart(int slice);  // 0 to 3 hearts, 4 to 6 free games
  void BonusGameResult();          // what has been won is settled
  void BonusGameEnd();             // of the free games
  void ShowWinSymbol(int hearts);
  void HideWinSymbol(int hearts);
  void ShowWinFree(int slice);  // by the wheel's clips, as HideWinFree
  void HideWinFree(int slice);
  void JackpotWin(int hearts, bool isOn);

  engine::Ref<engine::Animator> wheel_ani, jackpot_ani, symbol1_ani, free_symbol1_ani;
  Animators symbol2_ani, symbol3_ani, free_symbol2_ani, free_symbol3_ani;
  Animators arrFreeGames_ani, arrFree_freeGames_ani;

 private:
  Animators artOf(int hearts, bool isFree) const;
};

}  // namespace tessarine

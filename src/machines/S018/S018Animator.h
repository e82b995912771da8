#pragma once
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/kit/ClipSounds.h"

namespace tessarine {

class S018FreeGame;
class S018ReelMachine;
class S018UIInformation;

// The wolf's stall: it shows the prize board before the free games, what free symbols bring meanwhile, and
// the wheel after them. Its clips say when the game goes on.
class S018Animator : public ClipSounds {
 public:
  using Texts = std::vector<engine::Ref<engine::Text>>;

  // ---- the board ----
  void BounsStart();
  void Retrigger();
  void BonusGameStart();  // for one more prize
  void BonusGetCredit();
  void BonusGameResult(bool multi);
  void FreeGameBonusAppear();  // what the free symbols of a free game bring

  // ---- the wheel ----
  void JackpotGameStart();
  bool isButtonLit() const;
  void JackpotGamePress();
  void JackpotGameSpin();
  void JackpotGameEnd();
  void AllBonusGameEnd();

  // ---- told by clips ----
  void Idle();
  void JackpotButton_Idle();  // the wheel stands open
  void JackpotBonusWinSound();
  void FreeWin();
  void BonusGameSpinStart();
  void FreeGameStart();
  void FreeGameEnd();
  void FreeGameBGMPlay();
  void ChangeSymbolState(int state);
  void FreeCount();

  engine::Ref<S018FreeGame> freeGame;
  engine::Ref<engine::Animator> ani, host;  // the stall, and the wolf in it
  engine::Ref<S018ReelMachine> reelMachine;
  engine::Ref<S018UIInformation> uiInformation;
  Texts text_PrizeCount;  // the third is that of a further prize
  Texts text_TotalCredit, text_FreeGameCount, text_SymbolCount, text_TotalFreeWin;
  engine::Ref<engine::Text> tm_TotalCredit, text_CreditList, text_SymbolWinCredit;
  int prizeCount = 0;  // still to come

 private:
  void SetText();
  void showPot();
  engine::Routine lightButton();
};

}  // namespace tessarine

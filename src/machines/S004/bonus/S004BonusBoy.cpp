/*
 * Plays the boy's bonus game as a loop of states that GameUpdate() moves on. The server's answer
 * leads to Start, the resting reels to Result, and two pauses lead back to Start until no spin is
 * left; then End hands back. When the middle reel lands, reelFalls() sets isLongWile, and this
 * changes which reels the later spins turn.
 */
#include "engine/Animation.h"
#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/bonus/S004BonusGame.h"

namespace tessarine {

// The boy dares to enter the cellar. In the first spin a monster grows over the middle reel and stays there
// as a long wild; the reels beside it spin on.
class S004BonusBoy : public S004BonusGame {
 public:
  enum class States { Ready, Start, Spin, Result, Win, AnimationPlay, StartReday, End };
  S004BonusBoy()
      : S004BonusGame({.type = GameType::BOYGAME,
                       .music = "bgm_boybasic",
                       .ready = States::Ready,
                       .result = States::Result}) {}
  // The wild of an earlier game must not count, or the first spin would leave the middle reel
  // standing.
  void OnStart() override { isLongWile = false; }
  void OnServerRespon() override { ChangeState(States::Start); }
  void GameUpdate() override;
  void reelFalls(int reel) override;

  engine::Ref<engine::ClipPlayer> LongWile;
  engine::Ref<engine::Animator> ani;  // the boy

 private:
  bool isLongWile = false;
};

void S004BonusBoy::GameUpdate() {
  switch (GetState().as<States>()) {
    case States::Start:
      ChangeState(States::Spin);
      playSound("se_monster");
      // Reels that the order leaves out stand still, so {0, 2} keeps the long wild where it is.
      Spin(isLongWile ? S004ReelMachine::StopOrder{0, 2} : S004ReelMachine::arr213,
           {&slot().ticker(), &S004UIInformation::ShowBoyGameInformation});
      break;
    case States::Result:
      ani->setTrigger("IsSense");
      // Set before showWin(), which replaces it by Ready until the coins are paid. The other way
      // round the game would go on while the win is still being counted.
      ChangeState(States::AnimationPlay);
      if (reels().IsWin()) showWin(Payout(reels().spinInfo), States::AnimationPlay);
      break;
    case States::AnimationPlay:
      if (!WaitForSeconds(2)) break;
      // Spin() has already taken this spin off, so 0 means that the last one is over.
      ani->setTrigger(spinsLeft() > 0 ? "IsRelax" : "IsEnd");
      ChangeState(States::StartReday);
      break;
    case States::StartReday:
      if (!WaitForSeconds(1.5f)) break;
      ChangeState(spinsLeft() > 0 ? States::Start : States::End);
      if (spinsLeft() == 0) slot().ticker().BonusSpinTotalWin(GameTotalPay, false);
      break;
    case States::End:
      if (!WaitForSeconds(1)) break;
      LongWile->play("BoyWildOff");
      handBack();
      break;
    default:  // the reels turn, or a win is counted
      break;
  }
}

void S004BonusBoy::reelFalls(int reel) {
  // Reels count from 0, so 1 is the middle one.
  if (reel != 1) return;
  isLongWile = true;
  LongWile->play("BoyWild");
}

static const engine::Class<S004BonusBoy, S004BonusGame> declared("S004BonusBoy", [](auto& c) {
  c.field("LongWile", &S004BonusBoy::LongWile);
  c.field("ani", &S004BonusBoy::ani);
});

}  // namespace tessarine

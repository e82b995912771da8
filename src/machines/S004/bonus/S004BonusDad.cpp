/*
 * Plays the father's bonus game, in which trees cover whole reels. DadSpin() looks at each result
 * before the reels turn, notes in arrWild where trees will fall, and picks a stop order to match.
 * WoodWild() then fells them while the spin runs. Until the next spin arrWild also says which
 * trees move at a win, which are cleared away and which reels land unheard.
 */
#include <array>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Input.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "slot/SymbolType.h"

namespace tessarine {

// Four times the father goes to his trees. Those that he fells lie over whole reels, as wilds.
class S004BonusDad : public S004BonusGame {
 public:
  enum class States { Ready, Start, Spin, Result, WinEffect, StartReday, End };
  // take() cuts a longer answer down to .plays, so six spins from the server still give four here.
  S004BonusDad()
      : S004BonusGame({.type = GameType::DADGAME,
                       .music = "bgm_dadbasic",
                       .ready = States::Ready,
                       .result = States::Result,
                       .plays = 4,
                       .spinDuration = 2,
                       .stopDuration = 1}) {}
  void OnStart() override;
  void OnServerRespon() override { ChangeState(States::Start); }
  void GameUpdate() override;
  bool isHeard(int reel) const override { return !arrWild.at(reel); }

  // ---- for clips ----
  void WindSound(const std::string&) { playSound("se_wind"); }
  void WoodSound(const std::string&) { playSound("se_wood"); }

  engine::Ref<engine::Animator> StruckAni;                  // he
  std::vector<engine::Ref<engine::ClipPlayer>> arrWildAni;  // his trees, one for each reel

 private:
  void DadSpin();
  engine::Routine WoodWild();
  void playWood(const char* clip) const;

  // Spins begun so far; raised before the ticker tells it, so the first spin is told as 1.
  int GameCount = 0;
  bool isAskedAnew = false;
  std::array<bool, 3> arrWild{};  // reels on which a tree falls in this spin
};

void S004BonusDad::OnStart() {
  GameCount = 0;
  isAskedAnew = false;
  arrWild = {};
}

void S004BonusDad::GameUpdate() {
  // Developers ask for his spins anew, when this one is over.
  isAskedAnew |= *Debug::showDebugMessages && engine::Input::pressed(engine::Key::Y);
  switch (GetState().as<States>()) {
    case States::Start:
      // ask() lowers this flag and it stays down until the answer is in. When the spins are asked
      // for anew, the game waits here instead of spinning without a result.
      if (!reels().isReadyToStopReels) break;
      ChangeState(States::Spin);
      DadSpin();
      break;
    case States::Result:
      // This stands when nothing is won. With a win, showWin() puts Ready in its place and goes on
      // to WinEffect once the coins are paid.
      ChangeState(States::StartReday);
      if (!reels().IsWin()) break;
      StruckAni->setTrigger("IsGlad");
      playWood("R_W03_win");
      showWin(Payout(reels().spinInfo), States::WinEffect);
      break;
    case States::WinEffect:
      if (WaitForSeconds(1)) ChangeState(States::StartReday);
      break;
    case States::StartReday:
      if (!WaitForSeconds(0.5f)) break;
      StruckAni->setTrigger("IsIdle");
      if (spinsLeft() > 0) {
        // Has to come before OnStart() below, which clears arrWild; after it no tree would be
        // found to remove.
        playWood("R_W03_disappear");
        ChangeState(States::Start);
        // The state is Start already, so the new request only has to lower the flag for which
        // Start waits.
        if (!isAskedAnew) break;
        OnStart();
        ask();
      } else {
        slot().ticker().BonusSpinTotalWin(GameTotalPay, false);
        ChangeState(States::End);
      }
      break;
    case States::End:
      if (!WaitForSeconds(1)) break;
      playWood("R_W03_disappear");
      handBack();
      break;
    default:  // the reels turn, or a win is counted
      break;
  }
}

// ---- a spin ----

// Reels under trees stop first.
void S004BonusDad::DadSpin() {
  using Set = S004ReelMachine;
  static const std::array orders{&Set::arr123, &Set::arr123, &Set::arr213, &Set::arr123,
                                 &Set::arr312, &Set::arr132, &Set::arr231, &Set::arr132};
  // Brings the coming result into the window that is read below. Spin() calls it again, but then
  // it does nothing, so no result is skipped.
  takeSpin();
  std::size_t wilds = 0;
  for (std::size_t reel = 0; reel < arrWild.size(); ++reel) {
    arrWild[reel] = reels().window(0, static_cast<int>(reel)) == SymbolType::Wild;
    // One bit for each reel with a tree: reels 0 and 2 give 1 + 4 = 5, and orders[5] is arr132,
    // which puts those two ahead of the middle one.
    if (arrWild[reel]) wilds |= 1u << reel;
  }
  ++GameCount;
  Spin(*orders[wilds], {this, [this] { slot().ticker().ShowDadGameInfomation(GameCount); }});
  run(WoodWild());
}

// Trees fall from the left, a second apart: on reels 0 and 2 they start at 1 s and 2 s. The reels
// may stop from 2 s on and a second apart, so each of these trees comes ahead of its reel.
engine::Routine S004BonusDad::WoodWild() {
  co_await engine::seconds(1);
  for (std::size_t reel = 0; reel < arrWild.size(); ++reel) {
    if (!arrWild[reel]) continue;
    // The triggers count from the other side: reel 0 sets IsStuck3, reel 2 sets IsStuck1.
    StruckAni->setTrigger(fmt::format("IsStuck{}", 3 - reel));
    arrWildAni.at(reel)->play("R_W03_appear");
    co_await engine::seconds(1);
  }
}

void S004BonusDad::playWood(const char* clip) const {
  for (std::size_t reel = 0; reel < arrWild.size(); ++reel) {
    if (arrWild[reel]) arrWildAni.at(reel)->play(clip);
  }
}

static const engine::Class<S004BonusDad, S004BonusGame> declared("S004BonusDad", [](auto& c) {
  c.field("StruckAni", &S004BonusDad::StruckAni);
  c.field("arrWildAni", &S004BonusDad::arrWildAni);
  c.method("WindSound", &S004BonusDad::WindSound);
  c.method("WoodSound", &S004BonusDad::WoodSound);
});

}  // namespace tessarine

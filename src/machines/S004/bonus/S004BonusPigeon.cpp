/*
 * Plays the pigeon's bonus game in two parts, a walk and then the spins. The multiplier stands in
 * the first result, so OnServerRespon() can label the cookies and lay a path that ends at the
 * right one. MovePath(), arrive() and the NextMovePath state repeat for each cookie tried, until
 * Eat() finishes the walk and starts the spins. Ready is the resting state: GameUpdate() does
 * nothing in it while a tween, a routine, the reels or a count is busy, and whichever it is sets
 * the next state.
 */
#include <array>
#include <cmath>
#include <numeric>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Draw.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "machines/S004/bonus/S004Values.h"
#include "shell/Tween.h"

namespace tessarine {

// A thin pigeon tries some of eight cookies and eats the last one. Its number multiplies what five spins win.
class S004BonusPigeon : public S004BonusGame {
 public:
  enum class States { Ready, Start, Spin, MovePath, NextMovePath, Result, AutoSpinReady, WinEffect, End };
  S004BonusPigeon()
      : S004BonusGame({.type = GameType::BIRDGAME,
                       .music = "bgm_birdbasic",
                       .ready = States::Ready,
                       .result = States::Result,
                       .plays = 5}) {}
  void OnStart() override;
  void OnServerRespon() override;
  void GameUpdate() override;

  engine::Ref<engine::Object> PigeonGo;
  engine::Ref<engine::Animator> ani;
  std::vector<engine::Ref<engine::ClipPlayer>> arrEats;  // the cookies

 private:
  void SetRandomPath();
  void MovePath();
  void arrive();
  engine::Routine Eat();
  void tellSpins() { slot().ticker().ShowPigeonGameInformation(spinsLeft()); }
  engine::ClipPlayer& cookie() const { return *arrEats.at(arrPath.at(CurrenPathIndex)); }

  std::size_t WinIndex = 0;              // of the cookie that it eats
  std::array<std::size_t, 4> arrPath{};  // cookies as it tries them
  std::size_t CurrenPathIndex = 0;
  std::string number_;  // on the winning cookie
};

void S004BonusPigeon::OnStart() {
  // The last game left the bird fat and the cookies gone, so both are put back.
  ani->clearBools();
  for (const auto& cookie : arrEats) cookie->play("CookieBase");
}

void S004BonusPigeon::OnServerRespon() {
  // A negative multiplier is raised to 0 before the cast, which would turn it into a huge number.
  const S004Values values(static_cast<std::uint64_t>(std::max(0, reels().spinInfo.Multiplier)));
  const auto text = [&](std::size_t i) { return fmt::format("x{}", values.all[i]); };
  for (std::size_t i = 0; i < arrEats.size(); ++i)
    arrEats[i]->object().getInChildren<engine::Text>()->set(text(i));
  WinIndex = values.WinIndex;
  // Kept as text because `values` ends with this method, while Eat() needs the number much later.
  number_ = text(WinIndex);
  SetRandomPath();
  ChangeState(States::Start);
}

void S004BonusPigeon::GameUpdate() {
  switch (GetState().as<States>()) {
    case States::Start:
      slot().sign().Show(S004NeonsignEffect::State::BonusSpin);
      ChangeState(States::MovePath);
      break;
    case States::MovePath:
      // Set first, so that the next frame doesn't start the same walk again; arrive() leads on.
      ChangeState(States::Ready);
      MovePath();
      break;
    case States::NextMovePath:
      if (!WaitForSeconds(2)) break;
      // The fourth cookie of the path is the winning one in any case, so the index below never
      // goes past 3.
      if (arrPath[CurrenPathIndex] == WinIndex) {
        ChangeState(States::Ready);
        run(Eat());
      } else {
        ++CurrenPathIndex;
        ChangeState(States::MovePath);
      }
      break;
    case States::Spin:
      ChangeState(States::Ready);
      Spin(S004ReelMachine::arr123, {this, &S004BonusPigeon::tellSpins});
      break;
    case States::Result:
      if (reels().IsWin()) {
        ani->setTrigger("IsGlad");
        // Uses the multiplier in this spin's own record, not the number on the cookie.
        showWin(MultiPayout(reels().spinInfo), States::WinEffect);
      } else {
        // After a win ComputePay() tells the total; a last spin without one has to do it here.
        if (spinsLeft() == 0) slot().ticker().BonusSpinTotalWin(GameTotalPay, false);
        ChangeState(spinsLeft() > 0 ? States::AutoSpinReady : States::End);
      }
      break;
    case States::AutoSpinReady:
      if (WaitForSeconds(0.3f)) ChangeState(States::Spin);
      break;
    case States::WinEffect:
      if (WaitForSeconds(1)) ChangeState(spinsLeft() > 0 ? States::AutoSpinReady : States::End);
      break;
    case States::End:
      if (WaitForSeconds(1)) handBack();
      break;
    default:  // it walks or eats, the reels turn, or a win is counted
      break;
  }
}

// ---- the cookies ----

// The first one is never right, the fourth always.
void S004BonusPigeon::SetRandomPath() {
  // The chance in percent that a try is right. below(100) gives 0 to 99, so 0 never holds and 100
  // always does. The walk ends at the second cookie in 30 of 100 games, at the third in 28 (40 %
  // of the other 70) and at the fourth in 42.
  static constexpr std::array arrPercent{0, 30, 40, 100};
  std::vector<std::size_t> others(arrEats.size());
  std::iota(others.begin(), others.end(), 0);
  // With the winning cookie taken out, a wrong try can't hit it by chance, and after the shuffle
  // no wrong cookie comes twice.
  others.erase(others.begin() + static_cast<std::ptrdiff_t>(WinIndex));
  Util::Shuffle(others);
  for (std::size_t i = 0; i < arrPath.size(); ++i) {
    arrPath[i] = engine::Random::below(100) < arrPercent[i] ? WinIndex : others[i];
  }
  CurrenPathIndex = 0;
}

// It stops on that side of the cookie where the middle of the meadow is; past one in the middle it runs
// first, when it comes from afar.
void S004BonusPigeon::MovePath() {
  constexpr float step = 80, middle = 100;
  const engine::Vec3 to = cookie().object().position(), from = PigeonGo->position();
  const float outward = to.x < 0 ? -1.0f : 1.0f;
  const bool isInMiddle = std::abs(to.x) <= middle, isNear = isInMiddle && std::abs(to.x - from.x) < middle;
  // A cookie at 300 gives 220 and one at -300 gives -220, both 80 nearer the middle. A cookie at
  // 50 counts as in the middle: from 300 the bird goes to 130, but from 100, which is near, to -30
  // and in half the time.
  const float x = to.x + (isInMiddle && !isNear ? step : -step) * outward;
  // A goal to the right mirrors the bird, one to the left leaves it as drawn.
  PigeonGo->setScale({from.x < x ? -1.0f : 1.0f, 1, 1});
  ani->setInteger("Way", static_cast<int>(CurrenPathIndex));
  ani->setBool("IsRun", true);
  AddTween(PigeonGo,
           TweenMoveLocal(x, to.y, from.z, isNear ? 1.5f : 3).EndEvent({this, &S004BonusPigeon::arrive}));
}

void S004BonusPigeon::arrive() {
  // It may have run past the cookie, so it is turned anew to face it.
  const bool isLeft = PigeonGo->position().x < cookie().object().position().x;
  PigeonGo->setScale({isLeft ? -1.0f : 1.0f, 1, 1});
  ani->setBool("IsRun", false);
  ChangeState(States::NextMovePath);
}

engine::Routine S004BonusPigeon::Eat() {
  ani->setBool("IsEat", true);
  co_await engine::seconds(1);
  ani->setBool("IsFat", true);
  cookie().play("CookieDeath");
  // Takes back the mirroring from arrive(), which would also show the number on the bird reversed.
  PigeonGo->setScale(1);
  PigeonGo->getInChildren<engine::Text>()->set(number_);
  playSound("me_birdwin");
  AddTween(PigeonGo, TweenMoveLocal(-13, 207, PigeonGo->position().z, 3));
  // No spin has been used yet, so this tells the full number.
  tellSpins();
  // As long as the flight above, so the reels don't start before the bird is in its place.
  co_await engine::seconds(3);
  for (const auto& other : arrEats) {
    // The path index still points to the eaten cookie, whose clip has already run and must not
    // start again.
    if (other.get() != &cookie()) other->play("CookieDeath");
  }
  ChangeState(States::Spin);
}

static const engine::Class<S004BonusPigeon, S004BonusGame> declared("S004BonusPigeon", [](auto& c) {
  c.field("PigeonGo", &S004BonusPigeon::PigeonGo);
  c.field("ani", &S004BonusPigeon::ani);
  c.field("arrEats", &S004BonusPigeon::arrEats);
});

}  // namespace tessarine

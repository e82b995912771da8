/*
 * Turns a cake like a wheel of fortune and grants the free games on the slice where it stops. The
 * number is known beforehand: OnStart() reads it from the last spin's result, and StartSpin()
 * chooses a way that ends on a fitting slice, so the turning only acts it out. turn() moves the
 * cake frame by frame, ShowResult() books the games, and FreeGameCount() shows them before the
 * game hands back. The machine's reels are not spun here.
 */
#include <algorithm>
#include <map>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/S004UIInterface.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// How far the cake is turned when a slice with so many games lies at the top.
const std::map<int, std::vector<float>> slices{{5, {63, 152, 242, 295, 350}},
                                               {7, {27, 98, 206, 314}},
                                               {10, {9, 80, 170, 277}},
                                               {12, {135, 223}},
                                               {15, {117, 260}},
                                               {20, {188, 333}},
                                               {50, {45}}};
constexpr float MAXSPEED = 200;  // degrees a second, as it starts

// Picks one of the fitting slices at random, so 7 may stop at 27, 98, 206 or 314 degrees. A number
// that no slice carries gives 0.
float AngleCalculate(int games) {
  const auto found = slices.find(games);
  return found == slices.end() ? 0 : found->second[engine::Random::below(found->second.size())];
}

}  // namespace

// A cake whose slices hold free games. The answer of the spin has said how many are won.
class S004BonusFree : public S004BonusGame {
 public:
  enum class States { Ready, Start, Spin, Result, Win, WinEffect, FreeGameCounting, End };
  // With .least = 0 start() sends no request and end() pays no coins. Without .result
  // SetEndResult() answers false.
  S004BonusFree()
      : S004BonusGame(
            {.type = GameType::WHEELGAME, .music = "bgm_wheelbasic", .ready = States::Ready, .least = 0}) {}
  void OnStart() override;
  void OnServerRespon() override { ChangeState(States::Start); }
  void GameUpdate() override;

  engine::Ref<engine::Object> Wheel;
  engine::Ref<engine::ClipPlayer> ani;

 private:
  void StartSpin();
  void turn();
  void ShowResult();
  void FreeGameCount();

  int targetPrice = 0;  // free games that are won
  float way_ = 0;       // that the cake turns, in degrees
  float time_ = 0;      // that it has turned for
};

void S004BonusFree::OnStart() {
  // Still the result of the spin that led here, because this game takes none of its own.
  targetPrice = reels().spinInfo.FreeGameCount;
  Wheel->setAngle(0);
  // Holds the clip still until turn() gives it a speed.
  ani->setSpeed(0);
  slot().uiInterface->ShowFreeGame();
  slot().uiInterface->CharecterBaseAll();  // they step back behind it
}

void S004BonusFree::GameUpdate() {
  switch (GetState().as<States>()) {
    case States::Ready:
      break;
    case States::Start:
      StartSpin();
      break;
    case States::Spin:
      turn();
      break;
    case States::Result:
      ShowResult();
      break;
    case States::Win:
      if (!WaitForSeconds(2)) break;
      playSound("se_wheelout");
      ani->play("WheelEnd");
      ChangeState(States::WinEffect);
      break;
    case States::WinEffect:
      if (WaitForSeconds(1)) ChangeState(States::FreeGameCounting);
      break;
    case States::FreeGameCounting:
      if (WaitForSeconds(1.5f)) FreeGameCount();
      break;
    case States::End:
      if (!WaitForSeconds(2.5f)) break;
      slot().uiInterface->CharecterBaseAll();
      slot().ticker().HideCountSprite();
      handBack();
      break;
  }
}

void S004BonusFree::StartSpin() {
  slot().ticker().GoodLuck();
  slot().sign().Show(S004NeonsignEffect::State::Down);
  SoundManager::Instance().Play("se_freewheel1", true);
  // Three full turns less the angle of the slice. The cake turns by negative angles, so for 98 the
  // way is 982, and -982 degrees looks the same as 98.
  way_ = 1080 - AngleCalculate(targetPrice);
  time_ = 0;
  ChangeState(States::Spin);
}

// It slows down evenly and rests for a moment.
void S004BonusFree::turn() {
  // Braking evenly from full speed to rest takes twice as long as the same way at full speed: 982
  // degrees need 2 * 982 / 200 = 9.82 s.
  const float seconds = 2 * way_ / MAXSPEED;
  if (time_ < seconds) {
    time_ = std::min(time_ + engine::Clock::delta(), seconds);
    // The way gone at this moment. At half the time it is three quarters of way_, at the end
    // exactly way_.
    Wheel->setAngle(-MAXSPEED * time_ * (1 - time_ / (2 * seconds)));
    ani->setSpeed(1 - time_ / seconds);
    // min() has cut time_ to exactly this value, so the comparison holds in the frame that ends
    // the turn, and the sound stops once.
    if (time_ == seconds) stopSound("se_freewheel1");
  } else if (WaitForSeconds(2)) {
    ChangeState(States::Result);
  }
}

// New free games begin afresh; those that run get more.
void S004BonusFree::ShowResult() {
  // Nothing won: the win clip and the count are passed over, and End still makes its pause and
  // clears the stage.
  if (targetPrice < 1) {
    ChangeState(States::End);
    return;
  }
  // turn() has brought the speed down to 0, at which the win clip would not move.
  ani->setSpeed(1);
  ani->play("WheelWin");
  slot().OnBonusWinEffect();
  playSound("se_freewheel2");
  if (slot().free.runs()) {
    slot().free.add(targetPrice);
  } else {
    slotInfo().FreeGamesSubCount = 0;
    slot().ticker().oldCandyCount = 0;
    slot().uiInterface->HideCandy(0);
    slot().free.start(targetPrice);
  }
  slot().ticker().SelectGameInfomation(static_cast<int>(GameType::FREEGAME));
  ChangeState(States::Win);
}

void S004BonusFree::FreeGameCount() {
  S004UIInterface& stage = *slot().uiInterface;
  stage.BonusWinEnd();
  slot().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", true, 1, 0, false);
  // Comes within the 2.5 s that End waits, so the stage has changed to free games before the reels
  // take over again.
  after(object(), 1.5f, {&stage, &S004UIInterface::StartFreeGame});
  ChangeState(States::End);
}

static const engine::Class<S004BonusFree, S004BonusGame> declared("S004BonusFree", [](auto& c) {
  c.field("Wheel", &S004BonusFree::Wheel);
  c.field("ani", &S004BonusFree::ani);
});

}  // namespace tessarine

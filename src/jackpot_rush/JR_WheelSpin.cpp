// The turning: round until the server names a slice, then down a speed curve until that slice rests under the
// pointer at the top. Angles fall while it turns.
#include <algorithm>
#include <cmath>

#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "jackpot_rush/JR_Wheel.h"
#include "jackpot_rush/JR_WheelPiece.h"
#include "jackpot_rush/ProcJrNetwork.h"

namespace tessarine {
namespace {

constexpr float top = 90;          // the pointer
constexpr float idleSpeed = 600;   // degrees a second, until the slice is known
constexpr float fullSpeed = 1000;  // where the curve is 1
constexpr float slowest = 0.01f;   // part of it: a curve that ends at 0 would never arrive
constexpr float fullWay = 18 * 360;
constexpr float settleSpeed = 5;

}  // namespace

void JR_Wheel::StartSpin() {
  targetPrice = -1;
  isSpin = true;
  box_Animator->setBool("IsSpin", true);
  for (const char* voice : {"vo_jackpotrush04", "vo_jackpotrush05"}) SoundManager::Instance().Stop(voice);
  loop_.stop();
  loopMine(true);
  run(Spin());
}

engine::Routine JR_Wheel::Spin() {
  const auto delta = [] { return engine::Clock::delta(); };
  for (float waited = 0; (targetPrice = info_rush::wheel->result_pick) < 0; waited += delta()) {
    if (waited >= info_rush::time_wait_spin + patience_) ProcJrNetwork::ForceCloseRoom();
    wheel->turn(-idleSpeed * delta());
    SetThumbnail();
    co_await engine::nextFrame();
  }

  const float goal = top - arrWheelPieces[targetPrice]->object().angle();
  const float way = wheel->angle() + fullWay - goal;
  const auto stride = [&](float gone) {
    return delta() * fullSpeed * std::max(aniFrontCurve.at(gone / way), slowest);
  };
  for (float gone = 0, step; gone + (step = stride(gone)) < way;) {
    gone += step;
    wheel->turn(-step);
    SpinSoundCheck(gone / way);
    SetThumbnail();
    co_await engine::nextFrame();
  }
  showWinner(targetPrice);

  for (const float swing : {-0.5f, 1.0f, -0.5f}) {  // past it, back beyond it, and home
    for (float left = std::abs(swing); (left -= settleSpeed * delta()) > 0;) {
      wheel->turn(std::copysign(settleSpeed * delta(), swing));
      co_await engine::nextFrame();
    }
  }
  wheel->setAngle(goal);

  loop_.stop();
  loopMine(false);
  winner = arrWheelPieces[targetPrice]->friendCode == myInfo().FriendCode;
  SoundPlay(winner ? "se_jackpotrushwheelstop" : "se_jackpotrushwheelstop0");
  co_await engine::seconds(1);
  ani->play(winner                                 ? "JackpotRush_ani_11_spin_vfx"
            : info_rush::wheel->result_picker != 0 ? "JackpotRush_ani_12_result1"
                                                   : "JackpotRush_ani_12_result0");
  timer = 0;
  ChangeState(States::Result);
}

// Which slice is under the pointer. While the wheel is fast nobody could read it.
void JR_Wheel::SetThumbnail() {
  const float half = 180.0f / arrWheelPieces.size();
  const auto found = std::find_if(arrWheelPieces.begin(), arrWheelPieces.end(), [&](const auto& piece) {
    return std::abs(std::remainder(wheel->angle() + piece->object().angle() - top, 360.0f)) <= half;
  });
  if (found == arrWheelPieces.end() || (*found)->index == temp) return;
  temp = (*found)->index;
  if (isSlow_) {
    SoundPlay(fmt::format("se_jackpotrushwheel0{}", soundIndex));
    soundIndex = soundIndex % 4 + 1;
    showWinner(temp);
  } else {
    thumbnail_Image->picture = goodLuck_Sprite;
    winnerNickName_Text->set(" ");
  }
}

void JR_Wheel::SpinSoundCheck(float progress) {
  static constexpr struct {
    float from;
    const char* sound;
  } stages[] = {{0, "se_jackpotrushwheelspin1"}, {0.65f, "se_jackpotrushwheelspin2"}, {0.94f, nullptr}};
  while (spinSoundIndex < static_cast<int>(std::size(stages)) && progress >= stages[spinSoundIndex].from) {
    const char* sound = stages[spinSoundIndex++].sound;
    loop_ = sound ? LoopingSound(sound) : LoopingSound();
  }
  if (progress <= 0.89f || isSlow_) return;
  isSlow_ = true;
  box_Animator->setBool("IsSpin", false);
}

void JR_Wheel::showWinner(int slice) {
  thumbnail_Image->picture = arrWheelPieces[slice]->thumbnail;
  winnerNickName_Text->set(arrWheelPieces[slice]->nickName);
}

// The light round the player's own slices.
void JR_Wheel::loopMine(bool on) {
  for (const auto& piece : arrWheelPieces) {
    if (piece->friendCode != myInfo().FriendCode) continue;
    selectAniParent_Trans->child(piece->index)->get<engine::Animator>()->setBool("IsLoop", on);
  }
}

}  // namespace tessarine

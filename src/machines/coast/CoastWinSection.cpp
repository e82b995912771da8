/*
 * Moves the frame that marks the paying rows and shades the rest. StartSpin fades it out; StopSpin
 * fades it in, chooses how far and how fast it runs, and starts Move. That routine goes up and
 * down frame by frame until the least way is behind it and it meets the target, then hands the
 * reel machine its Result state. The target has to be set before that.
 */
#include "machines/coast/CoastWinSection.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/SoundManager.h"
#include "machines/coast/CoastReelMachine.h"
#include "shell/Tween.h"

namespace tessarine {

namespace {

// Heights of the highest and the lowest place. 239 - 3 * 122 = -127, so sections 0 to 3 fit
// exactly between the ends.
constexpr float top = 239, bottom = -127, pitch = 122;

}  // namespace

// The rainbow stays while the frame strikes the ends of its way.
CoastWinSection::CoastWinSection()
    : Look({{States::None, {}},
            {States::Tension, on("IsTension"), Adds},
            {States::Rainbow, on("IsRainbow")},
            {States::Free, on("IsFree")},
            {States::FreeWin, on("IsFreeWin")}},
           ClearsAll) {}

void CoastWinSection::Init(CoastReelMachine& reelMachine) {
  reelMachine_ = &reelMachine;
  place(object().position().y);
}

// The two shades share the 366 units between the ends: at height 117 the upper one gets 122 and
// the lower one 244.
void CoastWinSection::place(float height) {
  object().setY(height);
  above->setSize({above->size().x, top - height});
  below->setSize({below->size().x, height - bottom});
}

void CoastWinSection::SetTargetSection(int section) {
  target_ = top - static_cast<float>(section) * pitch;
}

// Tweens on the frame and its parts are stopped first, or an earlier fade would go on against this
// one. The light follows only when the frame comes in, not when it goes.
void CoastWinSection::fade(float alpha, float seconds, float delay) {
  for (const auto& part : frame->all<engine::Drawable>()) KillTween(part->object());
  KillTween(frame);
  TweenAlpha change(alpha, seconds);
  if (alpha > 0) change.EndEvent({this, [this] { AddTween(light->object(), TweenAlpha(1, 0.1f)); }});
  AddTween(frame, TweenDelay(delay).Next(change));
}

void CoastWinSection::StartSpin(bool isFreeGames) {
  Show(isFreeGames ? States::Free : States::None);
  fade(0, 0.4f);
}

void CoastWinSection::StopSpin() {
  SoundManager::Instance().Play("se_winboxspin", true);
  fade(0.7f, 0.6f);
  if (reelMachine_->CheckWinSpecialSymbol()) {
    Show(States::Rainbow);
    go(12 * pitch, 6);
  } else {
    go(8 * pitch, 15);
  }
  run(Move());
}

void CoastWinSection::go(float way, float nominal) {
  baseMove_ = way;
  // The step grows with the length of a frame, between nominal and twice that: with nominal 6, a
  // frame of 0.03 seconds gives 9 units, one of 0.01 still 6.
  speed_ = std::clamp(engine::Clock::delta() * nominal * 50, nominal, 2 * nominal);
}

engine::Routine CoastWinSection::Move() {
  float height = object().position().y, direction = height > 0 ? -1 : 1, gone = 0;
  for (bool isThere = false; !isThere; gone += speed_) {
    const float next = height + direction * speed_, end = direction > 0 ? top : bottom;
    // True if this step touches or passes the place; the point it starts from counts, too.
    const auto reaches = [&](float place) {
      return (place - height) * direction >= 0 && (next - place) * direction >= 0;
    };
    // The ends come before the target. A target at an end is therefore taken one frame after the
    // bounce, when the frame starts from it.
    if (reaches(end)) {
      Show(States::Tension);
      playSound(direction > 0 ? "se_winbox1" : "se_winbox2");
      jolt->play("Bounce");
      height = end;
      direction = -direction;
    } else if (gone + speed_ >= baseMove_ && reaches(target_)) {
      height = target_;
      isThere = true;
    } else {
      height = next;
    }
    place(height);
    // Taking the flag clears it, so one request acts once. The way already gone still counts:
    // beyond 488 units the next pass over the target is the last.
    if (std::exchange(reelMachine_->isForcedStopReels, false)) go(4 * pitch, 20);  // the player can't wait
    co_await engine::nextFrame();
  }
  // A short run can be over before the fade is; then the frame appears at once.
  if (light->color.a < 0.5f) fade(0.7f, 0);
  stopSound("se_winboxspin");
  playSound("se_winboxstop");
  jolt->play("Lock");
  reelMachine_->ChangeState(CoastReelMachine::States::Result);
}

static const engine::Class<CoastWinSection, Look> declared("CoastWinSection", [](auto& c) {
  c.field("frame", &CoastWinSection::frame);
  c.field("light", &CoastWinSection::light);
  c.field("jolt", &CoastWinSection::jolt);
  c.field("above", &CoastWinSection::above);
  c.field("below", &CoastWinSection::below);
  c.method("EndTension", &CoastWinSection::EndTension);
});

}  // namespace tessarine

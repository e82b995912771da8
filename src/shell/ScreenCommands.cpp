/*
 * Gives scene objects scripted motion: a bounce of the screen, a local sound, and scaling with a
 * shift along curves. Both scaling components work alike: StartScale marks a run, step advances
 * its time by the frame and place() writes scale and position from the curves. One drives a single
 * target from its present place, the other a list of targets from places noted once at the start.
 */
#include "shell/ScreenCommands.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "shell/ProcEffect.h"

namespace tessarine {
namespace {

// Keeps the target's own point (x, y) on origin while it grows, as long as it isn't rotated: with
// origin.x 100, s 2 and x 30 the target goes to 40, and 40 + 2 * 30 is 100 again. Depth and its
// scale stay as they are.
void place(engine::Object& target, engine::Vec3 origin, float s, float x, float y) {
  target.setScale({s, s, target.scale().z});
  target.setPosition({origin.x - s * x, origin.y - s * y, origin.z});
}

}  // namespace

void commander::ScreenBounce() {
  ProcEffect::Bounce(bounce_scale, bounce_time);
}
void commander::PlaySound(std::string name) {
  SoundManager::Instance().PlayLocal(name, false);
}

void command_scale_target::StartScale() {
  is_process = true;
  time = 0;
  origin_position = target->position();
}

void command_scale_target::step() {
  if (!is_process) return;
  time += engine::Clock::delta();
  is_process = time < duration;
  // The last frame takes exactly 1, so the curves reach their end however far time has overshot. A
  // duration of 0 ends here at once and is never divided by.
  const float t = is_process ? time / duration : 1;
  place(*target, origin_position, scale.at(t), pos_x.at(t), pos_y.at(t));
}

void target_scales::started() {
  // Noted once, so repeated runs of an entry start from the same place and don't drift.
  for (const auto& object : target) origins.push_back(object->position());
  // Curves and durations are brought to the length of target, since step() indexes them all with
  // the same idx. With three targets and one duration, the last two get 1 s each; surplus entries
  // are cut off.
  for (auto* curves : {&scale, &pos_x, &pos_y}) curves->resize(target.size(), engine::Curve::line(0, 1));
  duration.resize(target.size(), 1);
}

void target_scales::StartScale(int idx) {
  // A finished run that still waits to be erased counts as running too, so its entry can't start
  // again until it is gone.
  const bool runs =
      std::any_of(infos.begin(), infos.end(), [&](const auto& info) { return info.idx == idx; });
  if (!runs && idx >= 0 && idx < static_cast<int>(target.size())) infos.push_back({true, idx, 0});
}

void target_scales::step() {
  for (auto& info : infos) {
    if (!info.is_process) continue;
    info.time += engine::Clock::delta();
    info.is_process = info.time < duration[info.idx];
    const float t = info.is_process ? info.time / duration[info.idx] : 1;
    place(*target[info.idx], origins[info.idx], scale[info.idx].at(t), pos_x[info.idx].at(t),
          pos_y[info.idx].at(t));
  }
  const auto finished =
      std::find_if(infos.begin(), infos.end(), [](const auto& info) { return !info.is_process; });
  // When two runs end in the same frame the second stays until the next one; the is_process check
  // above keeps it from being moved again.
  if (finished != infos.end()) infos.erase(finished);  // one a frame
}

void canvas_info::started() {
  const engine::Vec2 screen = engine::Device::facts().screen;
  const float factor = object().getInParents<engine::Canvas>()->scaleFactor();
  Debug::Log(fmt::format("real width - {}", screen.x));
  Debug::Log(fmt::format("real height - {}", screen.y));
  // Pixels divided by the scale factor are canvas units: 1920 pixels at factor 1.5 are 1280.
  Debug::Log(fmt::format("canvas width - {}", screen.x / factor));
  Debug::Log(fmt::format("canvas height - {}", screen.y / factor));
}

static const engine::Class<commander> declaredCommander("commander", [](auto& c) {
  c.field("bounce_scale", &commander::bounce_scale);
  c.field("bounce_time", &commander::bounce_time);
  c.method("SetBounceScale", &commander::SetBounceScale);
  c.method("SetBounceTime", &commander::SetBounceTime);
  c.method("ScreenBounce", &commander::ScreenBounce);
  c.method("PlaySound", &commander::PlaySound);
});
static const engine::Class<command_scale_target> declaredTarget("command_scale_target", [](auto& c) {
  c.field("target", &command_scale_target::target);
  c.field("duration", &command_scale_target::duration);
  c.field("scale", &command_scale_target::scale);
  c.field("pos_x", &command_scale_target::pos_x);
  c.field("pos_y", &command_scale_target::pos_y);
  c.method("StartScale", &command_scale_target::StartScale);
});
static const engine::Class<target_scales> declaredTargets("target_scales", [](auto& c) {
  c.field("target", &target_scales::target);
  c.field("duration", &target_scales::duration);
  c.field("scale", &target_scales::scale);
  c.field("pos_x", &target_scales::pos_x);
  c.field("pos_y", &target_scales::pos_y);
  c.method("StartScale", &target_scales::StartScale);
});
static const engine::Class<canvas_info> declaredInfo("canvas_info");

}  // namespace tessarine

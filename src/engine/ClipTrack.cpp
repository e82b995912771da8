/*
 * Feeds queued clips to the ClipPlayer beside it. Each frame step waits until the player has
 * stopped, then counts down the front entry's delay and starts it; with an empty row it starts a
 * looping clip afresh.
 */
#include "engine/ClipTrack.h"

#include <utility>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"

namespace engine {

void ClipTrack::set(std::string clip, bool loops) {
  row_.clear();
  play({std::move(clip), loops});
}

void ClipTrack::add(std::string clip, bool loops, float delay) {
  row_.push_back({std::move(clip), loops, delay});
}

void ClipTrack::clear() {
  row_.clear();
  loops_ = false;
  get<ClipPlayer>()->stop();
}

void ClipTrack::setSpeed(float speed) {
  get<ClipPlayer>()->setSpeed(speed);
}

void ClipTrack::play(const Entry& entry) {
  loops_ = entry.loops;
  setSpeed(1);
  get<ClipPlayer>()->play(entry.clip);
}

void ClipTrack::hidden() {
  row_.clear();
  loops_ = false;
}

void ClipTrack::step() {
  const auto player = get<ClipPlayer>();
  if (player->playing()) return;
  if (row_.empty()) {
    if (loops_) player->play(player->current());
  } else if ((row_.front().delay -= Clock::delta()) <= 0) {
    // Moved out before the pop, since play() still reads the entry once its place in the row is
    // gone.
    const Entry next = std::move(row_.front());
    row_.pop_front();
    play(next);
  }
}

static const Class<ClipTrack> declared("ClipTrack");

}  // namespace engine

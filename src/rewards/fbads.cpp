/*
 * Loads and plays one video at a time and reports it through exactly one of two callbacks, unless
 * a new Try() replaces it. Events from the video and the deadline in step() lead to play(), fail()
 * or close(), and the last two let the game run again.
 */
#include "rewards/fbads.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "rewards/ProcSlotBanner.h"

namespace tessarine {

void fbads::Try(const std::string& placement, engine::Callback<> ok, engine::Callback<> no) {
  forget();
  placement_ = placement;
  ok_ = std::move(ok);
  no_ = std::move(no);
  // forget() has just raised number_, and each event keeps the value of its own video. After the
  // next forget() the two differ, and the event does nothing.
  const auto during = [this, number = number_](auto reaction) {
    return [this, number, reaction](auto&&... facts) {
      if (number == number_) reaction(facts...);
    };
  };
  const auto tells = [&](const char* what) {
    return engine::Callback<>(this, during([this, what] { Debug::Log("fbads " + placement_ + " " + what); }));
  };
  SocialVideo::Events events;
  events.loaded = {this, during([this] { play(); })};
  events.failed = {this, during([this](const std::string& error) { fail(error); })};
  events.impression = tells("is seen");
  events.clicked = tells("was clicked");
  events.completed = tells("was seen to its end");
  events.willClose = {this, during([] { ProcSlotBanner::OnTimeStart(); })};
  events.closed = {this, during([this] { close(); })};
  video_ = SocialSdk::current().video(placement, std::move(events));
  deadline_ = engine::Clock::realNow() + loads;
  video_->load();
}

void fbads::step() {
  // Real time, since play() stops the game's clock and a scaled deadline would never come.
  if (video_ && engine::Clock::realNow() >= deadline_) fail("no word of it");
}

void fbads::play() {
  ProcSlotBanner::OnTimeStop();
  Debug::Log("fbads " + placement_ + " is loaded");
  deadline_ = engine::Clock::realNow() + plays;
  if (!video_->show()) fail("can't be shown");
}

void fbads::fail(const std::string& error) {
  Debug::Log("fbads " + placement_ + " has failed: " + error);
  ProcSlotBanner::OnTimeStart();
  // Copied and called last: the callback may call Try() at once, which overwrites no_ and starts
  // another video.
  const auto no = no_;
  forget();
  no();
}

// The reward follows, whether it was seen to its end or not.
void fbads::close() {
  Debug::Log("fbads " + placement_ + " is closed");
  ProcSlotBanner::OnTimeStart();
  const auto ok = ok_;
  forget();
  ok();
}

void fbads::forget() {
  ++number_;
  video_.reset();
}

static const engine::Class<fbads> declared("fbads");

}  // namespace tessarine

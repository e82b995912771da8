/*
 * Counts a number up in a text through the stages Wait, Count, Pause and Over. start() picks the
 * first stage, one routine calls step() each frame, and arrive() writes the exact amount and
 * either pauses before the double or ends the count and calls `done`. The stages share one timer,
 * which enter() sets back to zero.
 */
#include "slot/kit/CountUp.h"

#include <utility>

#include "engine/Clock.h"

#include "foundation/Util.h"

namespace tessarine {

void CountUp::start(engine::Ref<engine::Text> label, Data data) {
  stop();
  label_ = std::move(label);
  data_ = std::move(data);
  // Twice nothing is nothing, so the pause and the badge are left out.
  if (data_.to == 0) data_.doubles = false;
  if (data_.badge) data_.badge->setActive(false);
  if (!label_ || !label_->object().activeInScene() || !owner_.object().activeInScene()) {
    // Nobody would see the double being counted, so it is taken at once: 500 becomes 1000, and
    // with `doubles` cleared arrive() ends the count and calls `done` before start() returns.
    if (std::exchange(data_.doubles, false)) data_.to *= 2;
    arrive();
  } else if (data_.doubles && data_.from == data_.to) {
    arrive();  // it stands there already
  } else if (data_.wait > 0) {
    label_->set({});
    enter(Stage::Wait);
  } else {
    count();
  }
}

engine::Routine CountUp::steps() {
  co_await engine::endOfFrame();  // the frame that shows where it begins
  while (runs()) {
    co_await engine::nextFrame();
    step();
  }
}

void CountUp::step() {
  timer_ += engine::Clock::delta();
  switch (stage_) {
    case Stage::Over:
      break;
    case Stage::Wait:
      if (timer_ >= data_.wait) count();
      break;
    case Stage::Count:
      if (timer_ >= data_.seconds) {
        arrive();
      } else {
        write(Util::EaseLinear(data_.from, data_.to, timer_), true);
      }
      break;
    case Stage::Pause:
      if (timer_ < data_.pause) break;
      if (data_.badge) {
        data_.badge->setActive(true);
        data_.badge->play("Reward_Multiply_x2");
      }
      // The second count begins where the first ended: 500 gives `from` 500 and `to` 1000.
      // arrive() has cleared `doubles`, so it happens once.
      data_.from = std::exchange(data_.to, data_.to * 2);
      count();
      break;
  }
}

void CountUp::enter(Stage stage) {
  stage_ = stage;
  timer_ = 0;
  // A routine still running serves the new stage too; a second one would advance the timer twice a
  // frame.
  if (stage != Stage::Over && !steps_.running()) steps_ = owner_.run(steps());
}

void CountUp::count() {
  enter(Stage::Count);
  write(data_.from, true);
  if (data_.to == 0 || data_.sound.empty()) return;
  sound_.name = data_.sound;
  sound_.play();
}

void CountUp::arrive() {
  sound_.release();
  write(data_.to, false);
  if (std::exchange(data_.doubles, false)) {
    enter(Stage::Pause);
  } else {
    // Over comes before `done`, so that a callback which starts the next count doesn't have its
    // stage overwritten.
    enter(Stage::Over);
    engine::runOnce(data_.done);
  }
}

void CountUp::skip() {
  if (stage_ == Stage::Wait || stage_ == Stage::Count) arrive();
}

void CountUp::stop() {
  sound_.release();
  enter(Stage::Over);
}

void CountUp::write(std::uint64_t amount, bool counts) {
  const std::string number = data_.wholeThousands ? Util::Long_ShortFormatNumber(amount, data_.digits)
                                                  : Util::CountedNumber(amount, data_.digits, counts);
  if (label_) label_->set(fmt::format(fmt::runtime(data_.text), number));
  if (data_.plain) data_.plain->set(Util::CountedNumber(amount, 11, counts));
}

}  // namespace tessarine

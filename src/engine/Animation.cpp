/*
 * Plays clips by writing curve values into objects, and lets a state machine choose which clip
 * plays. A ClipRun holds one clip under way: a step advances its time, poses its targets, then
 * calls the events passed. ClipPlayer drives one such run by clip name, while Animator starts one
 * per state and follows the controller's ways as parameters change or the clip ends. Handlers may
 * replace the run or doom its object in mid-step, so both callers hold a copy of the shared
 * pointer and pass a check that is asked after each event. Untouched must see a new run before it
 * is first posed, or the original values are lost.
 */
#include "engine/Animation.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Log.h"

namespace engine {
namespace {

// One value of one object, found once so that every frame just writes it.
struct Target {
  Ref<Object> object;
  Ref<Drawable> drawable;
  Ref<Image> image;
  Clip::Value value = Clip::Value::X;

  Target(Object* found, Clip::Value moved) : object(found), value(moved) {
    // Relies on the order of Clip::Value: whatever stands from Alpha on is looked up as a
    // Drawable, except Active, which is written to the object itself. A new value has to be placed
    // in the enum with that in mind.
    if (found && value >= Clip::Value::Alpha && value != Clip::Value::Active)
      drawable = found->get<Drawable>();
    if (value == Clip::Value::Fill || value == Clip::Value::Picture)
      image = found ? found->get<Image>() : nullptr;
  }
  // Compares what is moved, not which clip moves it, so tracks of different clips can be matched.
  // Scale and ScaleX count as different values, although both write the x scale.
  bool same(const Target& other) const { return object == other.object && value == other.value; }

  // Without an object, or without the drawable or image that the value needs, nothing is written.
  // Switches such as Active and Enabled count as on from 0.5 upwards.
  void write(float number) const {
    Object* to = object.get();
    if (!to) return;
    const Vec3 scale = to->scale();
    switch (value) {
      case Clip::Value::X:
        return to->setX(number);
      case Clip::Value::Y:
        return to->setY(number);
      case Clip::Value::Z:
        return to->setZ(number);
      case Clip::Value::Angle:
        return to->setAngle(number);
      case Clip::Value::ScaleX:
        return to->setScale({number, scale.y, scale.z});
      case Clip::Value::ScaleY:
        return to->setScale({scale.x, number, scale.z});
      case Clip::Value::Scale:
        return to->setScale({number, number, scale.z});
      case Clip::Value::Width:
        return to->setSize({number, to->size().y});
      case Clip::Value::Height:
        return to->setSize({to->size().x, number});
      case Clip::Value::Active:
        return to->setActive(number >= 0.5f);
      case Clip::Value::Fill:
        if (image) image->filled = number;
        return;
      case Clip::Value::Picture:
        return;  // by writePicture
      default:
        break;
    }
    if (!drawable) return;
    Color& color = drawable->color;
    if (value == Clip::Value::Enabled) drawable->setEnabled(number >= 0.5f);
    if (value == Clip::Value::Alpha) color.a = number;
    if (value == Clip::Value::Red) color.r = number;
    if (value == Clip::Value::Green) color.g = number;
    if (value == Clip::Value::Blue) color.b = number;
  }

  // The counterpart of write, used to remember a value before it is moved. For Picture the number
  // has no meaning: write ignores it, and Untouched keeps the picture itself.
  float read() const {
    const Object* from = object.get();
    if (!from) return 0;
    switch (value) {
      case Clip::Value::X:
        return from->position().x;
      case Clip::Value::Y:
        return from->position().y;
      case Clip::Value::Z:
        return from->position().z;
      case Clip::Value::Angle:
        return from->angle();
      case Clip::Value::ScaleX:
      case Clip::Value::Scale:
        return from->scale().x;
      case Clip::Value::ScaleY:
        return from->scale().y;
      case Clip::Value::Width:
        return from->size().x;
      case Clip::Value::Height:
        return from->size().y;
      case Clip::Value::Active:
        return from->active();
      case Clip::Value::Fill:
        return image ? image->filled : 0;
      default:
        break;
    }
    if (!drawable) return 0;
    const Color& color = drawable->color;
    return value == Clip::Value::Enabled ? static_cast<float>(drawable->enabled())
           : value == Clip::Value::Alpha ? color.a
           : value == Clip::Value::Red   ? color.r
           : value == Clip::Value::Green ? color.g
                                         : color.b;
  }
};

// The value of the last key at or before the time, with no blending; this needs keys in order of
// time. Keys of 1 at 0 s and 3 at 0.5 s give 1 at 0.4 s and 3 at 0.5 s. Before the first key its
// value already holds, and a curve without keys gives 0.
float held(const Curve& curve, float time) {
  float value = curve.keys().empty() ? 0 : curve.keys().front().value;
  for (const Curve::Key& key : curve.keys()) {
    if (key.time > time) break;
    value = key.value;
  }
  return value;
}

}  // namespace

// One clip under way on one object.
class ClipRun {
 public:
  // Finds one target per track, in the same order, because write uses one index for both lists.
  // The parameter has been moved from by the time the body runs, hence this->clip. A negative
  // speed starts at the end, with all events up to there still ahead.
  ClipRun(Object& object, ClipPtr clip, float speed) : clip(std::move(clip)), object_(&object) {
    targets.reserve(this->clip->tracks.size());
    for (const Clip::Track& track : this->clip->tracks) {
      targets.emplace_back(track.path.empty() ? &object : object.find(track.path).get(), track.value);
    }
    if (speed < 0) jump(this->clip->length, speed);
  }

  // From here the next events are those that lie ahead.
  void jump(float to, float speed) {
    time = to;
    ended = false;
    nextEvent_ = 0;
    const auto& events = clip->events;
    // An event exactly at the new time still lies ahead in either direction. With events at 0, 0.5
    // and 1, a jump to 0.5 gives index 1 forwards, so events[1] is next; backwards it gives 2, and
    // since events[nextEvent_ - 1] is then next, that is events[1] too.
    while (nextEvent_ < events.size() &&
           (speed < 0 ? events[nextEvent_].time <= to : events[nextEvent_].time < to)) {
      ++nextEvent_;
    }
  }

  // Leaves out a track that switches the animated object itself on or off; step writes that one
  // after the events.
  void pose() {
    for (std::size_t i = 0; i < targets.size(); ++i) {
      if (!hidesItself(targets[i])) write(i);
    }
  }

  // Moves on. `current` says whether this clip still plays: a handler may have started another one, or
  // hidden or destroyed the object.
  template <class F>
  void step(float seconds, F&& current) {
    const float length = clip->length;
    time += seconds;
    // A clip of length 0 is treated as not looping, which also keeps the divisions below from
    // dividing by zero.
    const bool loops = clip->loops && length > 0;
    const bool over = seconds < 0 ? time <= 0 : time >= length;
    if (over && !loops) {
      // Stops exactly on the last pose, and marks the end before events are called, so a handler
      // at the end already sees the clip as not playing.
      time = seconds < 0 ? 0 : length;
      ended = true;
    }
    const float reached = time;
    int rounds = 0;
    if (over && loops) {
      // One long frame may pass the end several times. At length 2, a time of 4.5 gives 2 rounds
      // and leaves 0.5. Backwards, -0.5 gives floor(-0.25) = -1, so 1 round, and leaves 1.5.
      rounds = static_cast<int>(std::abs(std::floor(time / length)));
      time -= std::floor(time / length) * length;
    }
    // Posed before the events, so that handlers find the object as it stands at the new time.
    pose();
    // Each completed round calls the events left up to its end, then starts again from the other
    // end of the list. The call after the loop covers the part of the round now under way.
    for (; rounds > 0; --rounds) {
      if (!fire(seconds < 0 ? 0 : length, seconds < 0, current)) return;
      nextEvent_ = seconds < 0 ? clip->events.size() : 0;
    }
    if (!fire(over && loops ? time : reached, seconds < 0, current)) return;
    for (std::size_t i = 0; i < targets.size(); ++i) {
      // Asked anew for each write, since switching the object may itself end this run or start
      // another.
      if (hidesItself(targets[i]) && current()) write(i);
    }
  }

  // Shared ownership keeps the tracks and events in place while they are being walked, even if the
  // player's list of clips changes.
  const ClipPtr clip;
  std::vector<Target> targets;
  float time = 0;
  bool ended = false;

 private:
  // Written after the events of the frame, which would be lost with the object.
  bool hidesItself(const Target& target) const {
    return target.value == Clip::Value::Active && target.object == object_;
  }
  // Picture tracks use the curve's value as an index into their own pictures, cut down to a whole
  // number: 2.7 selects picture 2. An index beyond the list leaves the picture as it was.
  void write(std::size_t i) {
    const Clip::Track& track = clip->tracks[i];
    const float value = track.stepped ? held(track.curve, time) : track.curve.at(time);
    if (track.value != Clip::Value::Picture) return targets[i].write(value);
    const auto number = static_cast<std::size_t>(value);
    if (targets[i].image && number < track.pictures.size())
      targets[i].image->picture = track.pictures[number];
  }
  template <class F>
  bool fire(float until, bool backwards, F&& current) {
    const auto& events = clip->events;
    while (backwards ? nextEvent_ > 0 && events[nextEvent_ - 1].time >= until
                     : nextEvent_ < events.size() && events[nextEvent_].time <= until) {
      // The index moves on before the call, so a handler that jumps to another time sets the index
      // for good instead of having it advanced afterwards.
      const Clip::Event& event = events[backwards ? --nextEvent_ : nextEvent_++];
      call(event);
      if (!current()) return false;
    }
    return true;
  }
  // Calls the first component that has the method and is not doomed. It returns straight after the
  // call, because the handler may have changed the list of components being walked.
  void call(const Clip::Event& event) {
    for (const auto& component : object_->components()) {
      if (component->doomed() || !component->classInfo().method(event.method)) continue;
      component->call(event.method, event.argument);
      return;
    }
    Log::error("clip " + clip->name + " of " + object_->path() + ": no component has a method " +
               event.method);
  }

  Ref<Object> object_;
  std::size_t nextEvent_ = 0;
};

// ---- ClipPlayer ----

namespace {
// Lets current() and state() return a reference when there is no name to give.
const std::string Nothing;
}

// Returns a reference into clips, into the run, or to a lasting null pointer. With no name, the
// run's clip comes before the default one, even after it has ended.
const ClipPtr& ClipPlayer::find(std::string_view name) const {
  static const ClipPtr none;
  if (name.empty() && run_) return run_->clip;
  for (const ClipPtr& clip : clips) {
    if (clip && clip->name == (name.empty() ? defaultClip : name)) return clip;
  }
  return none;
}

void ClipPlayer::play(std::string_view name) {
  // The default clip's name is passed on explicitly, since an empty name would find the clip under
  // way. If there is no default either, that would still happen, which the last test below rules
  // out.
  const ClipPtr clip = find(name.empty() ? defaultClip : name);
  if (!clip || !object().activeInScene() || (name.empty() && defaultClip.empty())) return;
  run_ = std::make_shared<ClipRun>(object(), clip, speed_);
  // Shows the first pose at once instead of at the next step. Events at the start are left for
  // that step.
  run_->pose();
}

void ClipPlayer::stop() {
  // The object keeps the pose it has; nothing is put back. Afterwards current() is empty and
  // time() is 0.
  run_ = nullptr;
}

bool ClipPlayer::playing() const {
  // An ended run is kept, so that current() and time() still answer for it.
  return run_ && !run_->ended;
}

bool ClipPlayer::playing(std::string_view clip) const {
  return playing() && run_->clip->name == clip;
}

float ClipPlayer::length(std::string_view clip) const {
  const ClipPtr& found = find(clip);
  return found ? found->length : 0;
}

float ClipPlayer::time() const {
  return run_ ? run_->time : 0;
}

void ClipPlayer::setTime(float time) {
  // Takes effect on the pose at the next step. It also clears the end mark, so a clip that has
  // ended goes on from the new time.
  if (run_) run_->jump(time, speed_);
}

void ClipPlayer::setSpeed(float speed) {
  // A run under way can be turned round without a jump: nextEvent_ divides the events passed from
  // those ahead, and reads correctly from both sides. A run that has ended stays ended.
  speed_ = speed;
}

std::vector<std::string> ClipPlayer::clipNames() const {
  std::vector<std::string> names;
  for (const ClipPtr& clip : clips) names.push_back(clip->name);
  return names;
}

const std::string& ClipPlayer::current() const {
  return run_ ? run_->clip->name : Nothing;
}

void ClipPlayer::shown() {
  // A clip already started is left alone.
  if (playsWhenShown && !run_) play();
}

void ClipPlayer::hidden() {
  run_ = nullptr;
}

void ClipPlayer::step() {
  if (!playing()) return;
  const auto run = run_;  // a handler may start another clip
  run->step(Clock::delta() * speed_, [&] { return run == run_ && !doomed() && !object().doomed(); });
}

// ---- Animator ----

class Untouched {
 public:
  // Remembers what `next` is about to move, and puts back what only `last` has moved.
  void change(const ClipRun* last, const ClipRun* next) {
    // Putting back comes before reading. If the last clip moved ScaleX and the next moves Scale,
    // the value read for Scale is then the original and not what the last clip left.
    if (last) {
      for (const Target& target : last->targets) {
        if (!next || !holds(next->targets, target)) putBack(target);
      }
    }
    if (!next) return;
    for (const Target& target : next->targets) {
      const bool known =
          std::any_of(values_.begin(), values_.end(), [&](auto& value) { return value.target.same(target); });
      // Recorded once per target and kept, so later clips can't replace the original with a value
      // that was itself animated.
      if (!known) values_.push_back({target, target.read(), target.image ? target.image->picture : nullptr});
    }
  }

 private:
  struct Known {
    Target target;
    float number;
    Picture picture;
  };
  static bool holds(const std::vector<Target>& targets, const Target& wanted) {
    return std::any_of(targets.begin(), targets.end(),
                       [&](const Target& target) { return target.same(wanted); });
  }
  void putBack(const Target& target) {
    for (const Known& known : values_) {
      if (!known.target.same(target)) continue;
      target.write(known.number);
      if (target.value == Clip::Value::Picture && target.image) target.image->picture = known.picture;
    }
  }
  std::vector<Known> values_;
};

const Animator::Parameter* Animator::find(std::string_view name) const {
  const auto found =
      std::find_if(parameters_.begin(), parameters_.end(), [&](auto& known) { return known.name == name; });
  return found == parameters_.end() ? nullptr : &*found;
}

// A parameter starts at 0 and keeps the kind it was first given. Writing the value it already has
// is no change: a flag set every frame opens no way again, and a trigger set twice before it is
// used counts once.
void Animator::set(std::string_view name, Parameter::Kind kind, int value) {
  Parameter* known = const_cast<Parameter*>(find(name));
  if (!known) known = &parameters_.emplace_back(Parameter{std::string(name), kind});
  if (known->value == value) return;
  known->value = value;
  ++known->changes;
  waiting_ = true;
}

void Animator::setBool(std::string_view name, bool value) {
  set(name, Parameter::Kind::Flag, value);
}
void Animator::setInteger(std::string_view name, int value) {
  set(name, Parameter::Kind::Number, value);
}
void Animator::setTrigger(std::string_view name) {
  set(name, Parameter::Kind::Trigger, 1);
}
void Animator::resetTrigger(std::string_view name) {
  set(name, Parameter::Kind::Trigger, 0);
}

int Animator::getInteger(std::string_view name) const {
  // Unknown parameters read as 0, so a False test on one holds and a True test doesn't.
  const Parameter* known = find(name);
  return known ? known->value : 0;
}
bool Animator::getBool(std::string_view name) const {
  return getInteger(name) != 0;
}

void Animator::clearBools() {
  for (Parameter& known : parameters_) {
    // The name is known here, so set adds nothing to the vector and the loop's reference stays
    // valid.
    if (known.kind == Parameter::Kind::Flag) set(known.name, known.kind, 0);
  }
}

bool Animator::isState(std::string_view name) const {
  return state_ >= 0 && state() == name;
}

const std::string& Animator::state() const {
  return state_ >= 0 ? controller->states[state_].name : Nothing;
}

std::vector<std::string> Animator::clipNames() const {
  std::vector<std::string> names;
  if (!controller) return names;
  for (const Controller::State& state : controller->states) {
    if (state.clip && std::find(names.begin(), names.end(), state.clip->name) == names.end()) {
      names.push_back(state.clip->name);
    }
  }
  return names;
}

float Animator::length(std::string_view clip) const {
  if (!controller) return 0;
  for (const Controller::State& state : controller->states) {
    if (state.clip && state.clip->name == clip) return state.clip->length;
  }
  return 0;
}

void Animator::setSpeed(float speed) {
  speed_ = speed;
}

void Animator::play(std::string_view name) {
  if (!controller || !object().activeInScene()) return;
  for (std::size_t i = 0; i < controller->states.size(); ++i) {
    // Naming the present state enters it again and starts its clip from the beginning.
    if (controller->states[i].name == name) return enter(static_cast<int>(i));
  }
}

void Animator::enter(int number) {
  const Controller::State& state = controller->states.at(number);
  // The old run is kept until its values have been put back. After the object was hidden this is
  // still the run from before, so showing it again restores those too.
  const auto last = std::exchange(run_, nullptr);
  if (state.clip) run_ = std::make_shared<ClipRun>(object(), state.clip, speed_ * state.speed);
  state_ = number;
  waiting_ = true;
  if (!untouched_) untouched_ = std::make_shared<Untouched>();
  const auto run = run_;
  untouched_->change(last.get(), run.get());
  // Writing values can switch objects and so lead back into this animator; the pose is skipped if
  // another run has taken over by then.
  if (run && run == run_) run->pose();
  // Comes last, with the state complete, because the handler may play another state from here.
  onEnter(state.name);
}

namespace {
bool isTriggered(const Controller::Way& way) {
  return std::any_of(way.tests.begin(), way.tests.end(),
                     [](const auto& test) { return test.kind == Controller::Test::Kind::Trigger; });
}
}  // namespace

// Each change of a parameter raises its counter, so a differing sum shows that something changed
// since the way was taken. A flag taken at 1 and then switched off and on gives 3, although its
// value is the same.
unsigned Animator::changesOf(const Controller::Way& way) const {
  unsigned changes = 0;
  for (const Controller::Test& test : way.tests) {
    const Parameter* known = find(test.parameter);
    changes += known ? known->changes : 0;
  }
  return changes;
}

bool Animator::open(const Controller::Way& way) const {
  // A state without a clip counts as ended at once.
  if (way.atEnd && run_ && !run_->ended) return false;
  for (const Controller::Test& test : way.tests) {
    const int value = getInteger(test.parameter);
    switch (test.kind) {
      case Controller::Test::Kind::True:
      case Controller::Test::Kind::Trigger:
        if (value == 0) return false;
        break;
      case Controller::Test::Kind::False:
        if (value != 0) return false;
        break;
      case Controller::Test::Kind::Equals:
        if (value != test.number) return false;
        break;
      case Controller::Test::Kind::NotEquals:
        if (value == test.number) return false;
        break;
      case Controller::Test::Kind::Above:
        if (value <= test.number) return false;
        break;
      case Controller::Test::Kind::Below:
        if (value >= test.number) return false;
        break;
    }
  }
  if (way.tests.empty()) return true;
  const auto taken =
      std::find_if(taken_.begin(), taken_.end(), [&](const Taken& entry) { return entry.way == &way; });
  // Tests that hold are not enough: a way already taken stays shut while the sum is the same as
  // then.
  return taken == taken_.end() || taken->changes != changesOf(way);
}

void Animator::count(const Controller::Way& way) {
  std::erase_if(taken_, [&](const Taken& entry) { return entry.way == &way; });
  if (!way.tests.empty()) taken_.push_back({&way, changesOf(way)});
}

bool Animator::take(const Controller::Way& way) {
  const bool triggered = isTriggered(way);
  for (const Controller::Test& test : way.tests) {
    if (test.kind == Controller::Test::Kind::Trigger) resetTrigger(test.parameter);
  }
  // Noted after the triggers are reset, so the stored sum includes those changes. It is noted even
  // when the way leads nowhere new, or the same way would be open at every look.
  count(way);
  // A trigger may restart the state it is in; a flag that still holds may not.
  if (way.to == state_ && !triggered) return false;  // it is there already
  enter(way.to);
  return true;
}

bool Animator::leadOn() {
  const Controller::Way* first = nullptr;
  for (const Controller::Way& way : controller->anyState) {
    if (!open(way)) continue;
    if (!first) {
      // If two flags are set in one frame, the first way wins and the second is counted as taken,
      // or it would replace the new state on the next look. A triggered way isn't counted, so its
      // trigger stays set for a later look.
      first = &way;
    } else if (!isTriggered(way)) {
      count(way);  // came to hold at the same time, and ranks lower
    }
  }
  if (first && take(*first)) return true;
  if (state_ < 0) return false;
  for (const Controller::Way& way : controller->states[state_].ways) {
    if (!open(way)) continue;
    // A state that has lost its reason leads back to the first, where all that still holds counts again.
    if (way.to == 0 && !way.atEnd) taken_.clear();
    return take(way);
  }
  return false;
}

void Animator::shown() {
  if (state_ < 0 && controller && !controller->states.empty()) enter(0);
}

void Animator::hidden() {
  state_ = -1;  // the last clip stays known, for what is put back when it starts again
  taken_.clear();
}

void Animator::step() {
  // The limit is 8 looks per frame; if waiting_ is still true then, the next frame goes on from
  // there.
  if (state_ < 0) return;
  // A few states may be passed in one frame; more than that is a circle.
  for (int i = 0; i < 8 && waiting_ && state_ >= 0; ++i) waiting_ = leadOn();
  if (!run_ || run_->ended || state_ < 0) return;
  const auto run = run_;
  // Worked out anew each frame, so setSpeed also acts on the clip under way.
  const float speed = speed_ * controller->states[state_].speed;
  run->step(Clock::delta() * speed,
            [&] { return run == run_ && state_ >= 0 && !doomed() && !object().doomed(); });
  // Ways that wait for the clip's end are looked at in the same frame, so the next state is posed
  // without a frame in between.
  if (run == run_ && run->ended && state_ >= 0) waiting_ = leadOn();
}

static const Class<ClipPlayer> clipPlayer("ClipPlayer", [](auto& c) {
  c.field("clips", &ClipPlayer::clips);
  c.field("defaultClip", &ClipPlayer::defaultClip);
  c.field("playsWhenShown", &ClipPlayer::playsWhenShown);
  c.method("play", &ClipPlayer::play);
  c.method("stop", &ClipPlayer::stop);
});

// The strings are registered apart from the C++ names, so renaming a member leaves the name used
// for lookups as it was.
static const Class<Animator> animator("Animator", [](auto& c) {
  c.field("controller", &Animator::controller);
  c.method("setTrigger", &Animator::setTrigger);
  c.method("play", &Animator::play);
});

}  // namespace engine

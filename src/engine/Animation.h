#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.h"
#include "engine/Curve.h"
#include "engine/Scene.h"

namespace engine {

// A clip moves values of an object and those below it, and calls named methods at set times. Both
// also happen when nothing is drawn.
struct Clip {
  enum class Value {
    X,
    Y,
    Z,
    Angle,
    ScaleX,
    ScaleY,
    Scale,
    Width,
    Height,
    Alpha,
    Red,
    Green,
    Blue,
    Fill,
    Active,
    Picture,
    Enabled
  };
  struct Track {
    std::string path;  // below the animated object; empty = itself
    Value value = Value::X;
    bool stepped = false;  // hold each key's value until the next
    Curve curve;
    std::vector<std::shared_ptr<const struct PictureData>> pictures;  // of Value::Picture, by key value
    template <class V>
    void fields(V& v) {
      v("path", path)("value", value)("stepped", stepped)("curve", curve)("pictures", pictures);
    }
  };
  struct Event {
    float time = 0;
    std::string method;  // of a component of the animated object
    engine::Value argument;
    template <class V>
    void fields(V& v) {
      v("time", time)("method", method)("argument", argument);
    }
  };
  std::string name;
  float length = 0;
  bool loops = false;
  std::vector<Track> tracks;
  std::vector<Event> events;  // by time
  template <class V>
  void fields(V& v) {
    v("name", name)("length", length)("loops", loops)("tracks", tracks)("events", events);
  }
};
using ClipPtr = std::shared_ptr<const Clip>;
class ClipRun;

// Plays clips by name. The default clip starts by itself each time the object is shown.
class ClipPlayer : public Component {
 public:
  void play(std::string_view clip = {});  // from its start; none = the default clip
  void stop();
  bool playing() const;
  bool playing(std::string_view clip) const;
  float length(std::string_view clip = {}) const;  // 0 when unknown; none = the current or default clip
  float time() const;                              // of the current clip
  void setTime(float time);
  void setSpeed(float speed);                  // -1 plays backwards; kept until set again
  std::vector<std::string> clipNames() const;  // in the template's order
  const std::string& current() const;

  std::vector<ClipPtr> clips;
  std::string defaultClip;
  bool playsWhenShown = true;

  void shown() override;
  void hidden() override;
  void step() override;

 private:
  const ClipPtr& find(std::string_view clip) const;  // none = the current or default one
  std::shared_ptr<ClipRun> run_;                     // the last clip played, until the object is hidden
  float speed_ = 1;
};

// States with a clip each, led on by parameters or by the clip's end.
struct Controller {
  struct Test {
    enum class Kind { True, False, Equals, NotEquals, Above, Below, Trigger };
    std::string parameter;
    Kind kind = Kind::True;
    int number = 0;
    template <class V>
    void fields(V& v) {
      v("parameter", parameter)("kind", kind)("number", number);
    }
  };
  // Taken when its tests come to hold, and not again before one of its parameters has changed: flags may
  // stay set for as long as they like.
  struct Way {
    int to = 0;
    bool atEnd = false;       // only once the state's clip has ended
    std::vector<Test> tests;  // all must hold
    template <class V>
    void fields(V& v) {
      v("to", to)("atEnd", atEnd)("tests", tests);
    }
  };
  struct State {
    std::string name;
    ClipPtr clip;
    float speed = 1;
    std::vector<Way> ways;  // the first that holds is taken
    template <class V>
    void fields(V& v) {
      v("name", name)("clip", clip)("speed", speed)("ways", ways);
    }
  };
  std::vector<State> states;  // the first is the entry
  std::vector<Way> anyState;  // looked at before the state's own
  template <class V>
  void fields(V& v) {
    v("states", states)("anyState", anyState);
  }
};

// Parameters are stored by name, may be written while the object is hidden, and survive it. Showing
// the object starts again from the first state with the parameters it has. Unknown names do nothing.
// What a state's clip doesn't move returns to how it was before the animator touched it.
class Animator : public Component {
 public:
  void play(std::string_view state);
  void setBool(std::string_view name, bool value);
  bool getBool(std::string_view name) const;
  void setInteger(std::string_view name, int value);
  int getInteger(std::string_view name) const;
  void setTrigger(std::string_view name);
  void resetTrigger(std::string_view name);
  void clearBools();  // every flag that reads true
  bool isState(std::string_view state) const;
  const std::string& state() const;
  std::vector<std::string> clipNames() const;
  float length(std::string_view clip) const;
  void setSpeed(float speed);

  std::shared_ptr<const Controller> controller;
  Callback<const std::string&> onEnter;  // a state was entered

  void shown() override;
  void hidden() override;
  void step() override;

 private:
  struct Parameter {
    enum class Kind { Flag, Number, Trigger };
    std::string name;
    Kind kind = Kind::Flag;
    int value = 0;
    unsigned changes = 0;
  };
  struct Taken {
    const Controller::Way* way;
    unsigned changes;  // of its parameters, at that time
  };
  const Parameter* find(std::string_view name) const;
  void set(std::string_view name, Parameter::Kind kind, int value);
  void enter(int state);
  bool leadOn();  // takes the first way that is open
  bool open(const Controller::Way& way) const;
  unsigned changesOf(const Controller::Way& way) const;
  void count(const Controller::Way& way);  // as taken
  bool take(const Controller::Way& way);   // false when it leads nowhere new

  std::vector<Parameter> parameters_;
  std::vector<Taken> taken_;
  std::shared_ptr<ClipRun> run_;
  std::shared_ptr<class Untouched> untouched_;  // values from before the animator moved them
  int state_ = -1;                              // none while hidden
  float speed_ = 1;
  bool waiting_ = false;  // for a look at the ways, since something has changed
};

}  // namespace engine

#pragma once
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Scene.h"

#include "Eye.h"
#include "Journal.h"
#include "Line.h"

// What a robot needs to know of where it plays.
struct Place {
  std::string settings;   // addresses of the local servers
  std::string folder;     // the player's files
  std::string resources;  // built-in resources
  std::string journal;    // file to write what happens to; empty = none
  double lastHours = 0;   // of the journal that are kept; 0 = all
  std::uint64_t seed = 1;
};

// An evening of play: the real client against the real servers, sixty frames a game second, as fast
// as the machine allows. Whatever takes real time has ended before the next frame, the clock begins at the
// same moment and chance has its seed, so that the same steps lead to the same evening.
class Evening {
 public:
  explicit Evening(Place place);
  virtual ~Evening();

  void start();  // the program begins; after quit() it begins again with the same files
  void show(const std::string& scene);  // a built-in scene in place of the game
  void quit();
  bool running() const { return engine_ != nullptr; }

  void frame();
  void play(float seconds);
  double time() const;         // game seconds since the first start
  void later(double seconds);  // these pass at once, on the clock that game and servers share

  // What can be seen. `name` is an object's name, its path, the part of its name after the last
  // "_", or a text on the screen.
  engine::Ref<engine::Object> seen(std::string_view name) const;
  std::vector<std::string> textsOf(std::string_view name) const;  // of the object and all below it
  std::vector<std::string> allTexts() const;
  struct Target {
    engine::Ref<engine::Object> object;
    engine::Vec2 position;
  };
  std::vector<Target> targets() const;  // every control that a finger would reach

  bool press(std::string_view name, float seconds);  // false when it can't be reached
  void press(engine::Vec2 position, float seconds);
  void press(engine::Key key, float seconds);
  void drag(const engine::Object& object, engine::Vec2 way, int rest = 0);  // frames, before it lets go
  bool scrollTo(std::string_view name);  // one drag nearer; false when no list hides it

  // What was done or happened to the player, in the journal and for whoever looks into a failure.
  void did(const std::string& step);
  const std::deque<std::string>& lastSteps() const { return steps_; }

  void shot(const std::string& path);
  void watch() { eye_.emplace(); }       // for what shows for a moment and shouldn't, from now on
  std::vector<std::string> flashes();    // since the last call
  engine::Json ask(engine::Json order);  // of the server's control script

  struct Line {
    double time;
    engine::LogKind kind;
    std::string text;
  };
  const std::vector<Line>& log() const { return log_; }
  std::vector<Line> takeLog() { return std::exchange(log_, {}); }

 protected:
  virtual void step(engine::Engine& engine, float seconds) { engine.frame(seconds); }  // for who times it

 private:
  void begin();
  void note(engine::Json::Members members);
  engine::Json tell(const engine::Json& order) const;
  std::optional<engine::Vec2> placeOf(std::string_view name) const;  // where a finger would reach it

  Place place_;
  std::string address_;
  std::unique_ptr<engine::Engine> engine_;
  std::vector<Line> log_;
  double time_ = 0;
  double clock_ = 1772366400;  // seconds since 1970: a Sunday noon
  int starts_ = 0;
  std::deque<std::string> steps_;
  std::optional<Journal> journal_;
  std::optional<Eye> eye_;
  std::optional<LiveLine> live_;
};

bool isWithin(const engine::Object* object, const engine::Object& ancestor);  // or the same

#pragma once
#include <initializer_list>
#include <string>
#include <vector>

namespace engine {
class Object;
}

namespace tessarine {

// One thing that an animated picture does: a flag, trigger, number or state of its animator, or a clip. In a
// name {0} stands for the picture's own. What the picture doesn't have does nothing.
struct Act {
  enum class Kind { On, Off, Trigger, Number, State, Clip, ClipAt };
  Kind kind;
  std::string name;
  int number = 0;    // of Number; of ClipAt the place among the clips, sorted by name
  int animator = 0;  // of a Look with two

  void play(engine::Object& picture) const;
};

// What a table's row does: one act, several or none.
struct Acts : std::vector<Act> {
  Acts() = default;
  Acts(Act act) : vector{std::move(act)} {}
  Acts(std::initializer_list<Act> acts) : vector(acts) {}
};

// The words of those tables, for classes that have one: {State::Win, on("IsWin")}.
struct ActWords {
  static Act on(std::string flag, int animator = 0) { return {Act::Kind::On, std::move(flag), 0, animator}; }
  static Act off(std::string flag, int animator = 0) {
    return {Act::Kind::Off, std::move(flag), 0, animator};
  }
  static Act trigger(std::string name, int animator = 0) {
    return {Act::Kind::Trigger, std::move(name), 0, animator};
  }
  static Act number(std::string name, int value) { return {Act::Kind::Number, std::move(name), value}; }
  static Act enter(std::string state) { return {Act::Kind::State, std::move(state)}; }
  static Act clip(std::string name) { return {Act::Kind::Clip, std::move(name)}; }
  static Act clip(int place) { return {Act::Kind::ClipAt, {}, place}; }
};

}  // namespace tessarine

#pragma once
#include <optional>
#include <vector>

#include "engine/Animation.h"

#include "slot/MonoState.h"
#include "slot/kit/Act.h"

namespace tessarine {

// A part whose states are acts of its animators: signs, reel frames, boards, panels. Flags add up until a
// state clears them, so that one effect can go on below the next.
//
//   WheelNeonsignEffect() : Look({{State::None, {}, ClearsAll}, {State::Win, on("IsWin")}}) {}
class Look : public engine::Component, protected ActWords {
 public:
  enum Clears { Adds, ClearsAll };
  struct Row {
    StateValue state;
    Acts acts;
    std::optional<Clears> clears;  // else as most rows of the table do
  };
  explicit Look(std::vector<Row> rows, Clears usually = Adds, bool ignoresRepeated = false)
      : rows(std::move(rows)), usually(usually), ignoresRepeated(ignoresRepeated) {}

  virtual void Show(StateValue state);
  virtual void Hide(StateValue state);  // its flags alone
  virtual void HideAll();

  engine::Ref<engine::Animator> animator1, animator2;
  StateValue shownState;  // the last one

 private:
  const Row* row(StateValue state) const;
  engine::Object& pictureOf(const Act& act) const;

  const std::vector<Row> rows;
  const Clears usually;
  const bool ignoresRepeated;
};

}  // namespace tessarine

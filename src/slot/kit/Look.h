#pragma once
#include <vector>

#include "engine/Animation.h"

#include "slot/MonoState.h"

namespace tessarine {

// A part whose states are flags of animators: signs, reel frames, boards, panels. Flags add up until a
// state clears them, so that one effect can go on below the next.
//
//   S002NeonsignEffect() : Look({{State::None, Look::ClearsAll}, {State::Win, Look::Adds, 0, "IsWin"}}) {}
class Look : public engine::Component {
 public:
  enum Clears { Adds, ClearsAll };
  struct Row {
    StateValue state;
    Clears clears = Adds;
    int animator = 0;  // 0 or 1
    const char* flag = nullptr;
  };
  explicit Look(std::vector<Row> rows) : rows(std::move(rows)) {}

  virtual void Show(StateValue state);
  virtual void Hide(StateValue state);  // its flag alone
  virtual void HideAll();

  engine::Ref<engine::Animator> animator1, animator2;

 private:
  const Row* row(StateValue state) const;
  const engine::Ref<engine::Animator>& animatorOf(const Row& row) const;

  const std::vector<Row> rows;
};

}  // namespace tessarine

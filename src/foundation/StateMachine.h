#pragma once
#include <functional>
#include <vector>

#include "engine/Routine.h"
#include "engine/Scene.h"

namespace tessarine {

// States by key, each with what happens at its start, in every frame and at its end.
template <class T>
class StateMachine : public engine::Component {
 public:
  using Action = std::function<void()>;
  struct States {
    T stateID;
    Action dStart, dUpdate, dEnd;  // each may be missing
  };

  void AddState(States states) { stateList.push_back(std::move(states)); }
  void AddState(T stateID, Action dStart, Action dUpdate, Action dEnd) {
    AddState({stateID, std::move(dStart), std::move(dUpdate), std::move(dEnd)});
  }
  void RemoveState(T id) {
    const auto found = find(id);
    if (found != stateList.end()) stateList.erase(found);
  }
  const States* GetStates(T id) {
    const auto found = find(id);
    return found == stateList.end() ? nullptr : &*found;
  }
  // A key that no state has ends the current state and leaves none.
  void ChangeState(T stateId) {
    const States* found = GetStates(stateId);
    if (current ? found && found->stateID == current->stateID : !found) return;
    const std::optional<States> next = found ? std::optional(*found) : std::nullopt;
    if (current) perform(current->dEnd);
    current = next;
    const int mine = ++changes;
    if (current) perform(current->dStart);
    if (mine == changes && current && current->dUpdate) run(StateUpdate(mine));
  }
  bool operator==(T state) const { return current && current->stateID == state; }

 private:
  auto find(T id) {
    return std::find_if(stateList.begin(), stateList.end(),
                        [&](const States& state) { return state.stateID == id; });
  }
  static void perform(Action action) {  // a copy, because it may change the state
    if (action) action();
  }
  engine::Routine StateUpdate(int mine) {  // until the next change
    while (mine == changes) {
      perform(current->dUpdate);
      co_await engine::nextFrame();
    }
  }

  std::vector<States> stateList;
  std::optional<States> current;
  int changes = 0;
};

}  // namespace tessarine

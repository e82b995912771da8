#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Draw.h"
#include "engine/Scene.h"
#include "engine/Template.h"

#include "Game.h"
#include "slot/ReelMachine.h"
#include "slot/Slot.h"

namespace tessarine {

// A machine of plain cells for tests of the bases: symbols 0 to 7, wild, free and jackpot.
struct Machine {
  explicit Machine(int rows = 3, int cols = 5, int stripLength = 20);
  void answer(std::vector<int> window);  // lies in the spin result, row by row
  std::vector<int> window() const;       // what the cells show, from the highest down and reel by reel
  std::vector<Symbol::States> states() const;

  engine::Ref<engine::Object> root;
  engine::Ref<Slot> slot;
  engine::Ref<ReelMachine> set;
};

// Data texts of the open machine's package.
void openPackage(const std::vector<std::pair<std::string, std::string>>& texts);

template <class T>
engine::Ref<T> make(const std::string& name, engine::Ref<engine::Object> parent = {}) {
  return engine::Object::create(name, parent.get())->add<T>();
}

}  // namespace tessarine

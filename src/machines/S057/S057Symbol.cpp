#include "machines/S057/S057Symbol.h"

#include <string_view>

#include "engine/Class.h"

namespace tessarine {
namespace {

constexpr int Buffalo = 10;

// The first row whose words are in the picture's name holds.
struct Row {
  Symbol::States state;
  std::string_view name, kind, clip;
};
using enum Symbol::States;
constexpr Row rows[] = {
    {Base, "", "", "S057_SB_Idle"},
    {Spin, "", "", "S057_SB_Spin"},

    {Win, "Scatter", "", "S057_SB_Win_Scatter_Start"},
    {Win, "Wild", "x2", "S057_SB_Win_x2_Start"},
    {Win, "Wild", "x3", "S057_SB_Win_x3_Start"},
    {Win, "Wild", "", "S057_SB_Win_x1_Start"},
    {Win, "SB_H_Buffalo", "", "S057_SB_Win_H5"},
    {Win, "Gold", "", "S057_SB_Win_Gold"},
    {Win, "", "", "S057_SB_Win"},

    {Hold, "Scatter", "", "S057_SB_Scatter_Hold1"},
    {Hold, "Gold", "", "S057_SB_Gold_Hold"},
    {Hold, "Wild", "x2", "S057_SB_Win_x2_Hold"},
    {Hold, "Wild", "x3", "S057_SB_Win_x3_Hold"},
    {Hold, "Wild", "", "S057_SB_Win_x1_Hold"},

    {Etc, "Gold", "", "S057_SB_Gold_Change"},
    {Etc, "Scatter", "", "S057_SB_Scatter_Hold2"},
    {Etc, "", "", "S057_SB_Change"},
};

bool has(std::string_view name, std::string_view word) {
  return name.find(word) != std::string_view::npos;
}

}  // namespace

void S057SymbolSpine::shown() {
  if (!spineAni) return;
  spineAni->set("Start");
  spineAni->add("Loop", true);
}

void S057SymbolSpine::EndAni() {
  if (!spineAni || !object().activeInScene()) return;
  spineAni->clear();
  spineAni->add("End");
  spineAni->setSpeed(1);
}

void S057Symbol::SetSymbol(int index, int stopIndex) {
  Symbol::SetSymbol(index, stopIndex);
  for (const auto& change : GoChangeSymbol) {
    if (!change->EventChangeSymbol) change->EventChangeSymbol = {this, &S057Symbol::ChangeSymbol};
  }
  state = Base;
}

void S057Symbol::ChangeSymbol() {
  SetSymbol(Buffalo, stopIndex);
}

void S057Symbol::ChangeState(States state) {
  const auto shown = picture();
  if (state == this->state || !shown) return;
  this->state = state;
  ani = shown->get<engine::Animator>();
  if (!ani) return;
  const std::string& name = shown->name();
  if (state == Base && name == "SB_H_Buffalo") {
    if (spineAni) spineAni->EndAni();
    return;
  }
  if (state == Base && has(name, "Scatter")) return ClearTrigger();
  for (const Row& row : rows) {
    if (row.state != state || !has(name, row.name) || !has(name, row.kind)) continue;
    ani->play(row.clip);
    break;
  }
  if (state == Win && has(name, "Scatter")) ani->setBool("scatter", true);
}

void S057Symbol::ClearTrigger() {
  for (const char* flag : {"wild_x1", "wild_x2"}) ani->setBool(flag, false);
  if (ani->getBool("scatter")) {
    ani->setBool("scatter", false);
  } else {
    ani->play("S057_SB_Scatter_Hold2");
  }
}

static const engine::Class<S057SymbolSpine> declaredSpine("S057SymbolSpine", [](auto& c) {
  c.field("spineAni", &S057SymbolSpine::spineAni);
});
static const engine::Class<S057SymbolChange> declaredChange("S057SymbolChange", [](auto& c) {
  c.method("ChangeBuffaloSymbol", &S057SymbolChange::ChangeBuffaloSymbol);
});
static const engine::Class<S057Symbol, Symbol> declared("S057Symbol", [](auto& c) {
  c.field("spineAni", &S057Symbol::spineAni);
  c.field("GoChangeSymbol", &S057Symbol::GoChangeSymbol);
});

}  // namespace tessarine

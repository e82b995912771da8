/*
 * Chooses what a cell plays by looking up its new state and its picture's name in a table of
 * clips. The buffalo is the exception on its way back to Base: its parts move on a track of their
 * own, which is told to end. An animal's clip can call back through S057SymbolChange, and the cell
 * then takes the buffalo as its symbol.
 */
#include "machines/S057/S057Symbol.h"

#include <string_view>

#include "engine/Class.h"

namespace tessarine {
namespace {

constexpr int buffalo = 10;

// The first row whose word is in the picture's name holds.
struct Row {
  Symbol::States state;
  std::string_view word, clip;
};
using enum Symbol::States;
// Order decides: "Wild_x2" and "Wild_x3" stand before "Wild", which is part of both, and an empty
// word fits any name, so it comes last in its state. Hold has no such row: there a plain picture
// keeps its clip.
constexpr Row rows[] = {
    {Base, "Scatter", "S057_SB_Scatter_Hold2"},
    {Base, "", "S057_SB_Idle"},
    {Spin, "", "S057_SB_Spin"},

    {Win, "Scatter", "S057_SB_Win_Scatter_Start"},
    {Win, "Wild_x2", "S057_SB_Win_x2_Start"},
    {Win, "Wild_x3", "S057_SB_Win_x3_Start"},
    {Win, "Wild", "S057_SB_Win_x1_Start"},
    {Win, "SB_H_Buffalo", "S057_SB_Win_H5"},
    {Win, "Gold", "S057_SB_Win_Gold"},
    {Win, "", "S057_SB_Win"},

    {Hold, "Scatter", "S057_SB_Scatter_Hold1"},
    {Hold, "Gold", "S057_SB_Gold_Hold"},

    {Etc, "Gold", "S057_SB_Gold_Change"},
    {Etc, "Scatter", "S057_SB_Scatter_Hold2"},
    {Etc, "", "S057_SB_Change"},
};

}  // namespace

void S057SymbolSpine::shown() {
  spineAni->set("Start");
  spineAni->add("Loop", true);
}

void S057SymbolSpine::EndAni() {
  if (!object().activeInScene()) return;
  // Drops the Loop queued in shown(), so that End does not wait behind it.
  spineAni->clear();
  spineAni->add("End");
  spineAni->setSpeed(1);
}

void S057Symbol::SetSymbol(int index, int stopIndex) {
  Symbol::SetSymbol(index, stopIndex);
  for (const auto& change : GoChangeSymbol) {
    if (!change->EventChangeSymbol) change->EventChangeSymbol = {this, &S057Symbol::ChangeSymbol};
  }
  // Set directly, so a ChangeState(Base) right after this plays nothing.
  state = Base;
}

void S057Symbol::ChangeSymbol() {
  SetSymbol(buffalo, stopIndex);
}

void S057Symbol::ChangeState(States state) {
  const auto shown = picture();
  if (state == this->state || !shown) return;
  // Kept even if no row fits below; without a picture the old state stays.
  this->state = state;
  const std::string& name = shown->name();
  if (state == Base && name == "SB_H_Buffalo") {
    spineAni->EndAni();
    return;
  }
  for (const Row& row : rows) {
    if (row.state != state || name.find(row.word) == std::string::npos) continue;
    shown->get<engine::Animator>()->play(row.clip);
    return;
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

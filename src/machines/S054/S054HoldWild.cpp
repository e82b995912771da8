/*
 * Keeps a layer of held genies and wilds over the reels, one cell for each place of the grid.
 * CreatefreeWild builds the cells and must run before FreeSetting, which looks them up by index
 * and puts them on activeList. SetHold gives a cell its height, Active shows what is listed, and
 * HoldOff plays its end. Spin empties the list, lifts and drops the layer, and brings it back
 * dark.
 */
#include "machines/S054/S054HoldWild.h"

#include "engine/Class.h"

#include "machines/S054/S054ReelMachine.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"

namespace tessarine {
namespace {

constexpr int tallest = 4;
constexpr float dropDepth = 440;

std::string genieFlag(int rows) {
  return fmt::format("IsGeni{}", rows);
}

}  // namespace

// ---- a cell ----

void S054HoldWild::HoldSymbol::created() {
  ani = get<engine::Animator>();
}

void S054HoldWild::HoldSymbol::Show() {
  // A cell that is held already isn't started again. SetHold(index, true) uses this too: the cell
  // counts as held without a picture, so a later Show() passes it over.
  if (Hold) return;
  EventHide();
  ani->setBool(SymbolIndex == Genie ? genieFlag(Count) : "IsWild", true);
  Hold = Event = true;
}

void S054HoldWild::HoldSymbol::HoldOff() {
  // Event marks the cells that have shown a picture themselves; the covered parts of a taller
  // genie have nothing to end.
  if (Event) ani->setBool(SymbolIndex == Genie ? fmt::format("IsGeniOff{}", Count) : "IsWildOff", true);
}

void S054HoldWild::HoldSymbol::Hide() {
  ani->clearBools();
}

void S054HoldWild::HoldSymbol::EventHide() {
  ani->setBool("IsWild", false);
  for (int rows = 1; rows <= tallest; ++rows) ani->setBool(genieFlag(rows), false);
}

// ---- the layer ----

void S054HoldWild::CreatefreeWild() {
  for (int reel = 0; reel < reelMachine->reelCols; ++reel) {
    for (int row = 0; row < reelMachine->reelRows; ++row) {
      // Indices run down each reel in turn: with four rows, reel 1 and row 2 give 6, placed at x
      // -142 and y -53.5.
      const int index = static_cast<int>(holdWildList.size());
      const auto made = spawn(*holdWild, parent.get(), fmt::format("HoldWild{}", index));
      made->setPosition({-284 + 142 * static_cast<float>(reel), 160.5f - 107 * static_cast<float>(row), 0});
      const auto cell = made->add<HoldSymbol>();
      cell->Index = index;
      holdWildList.push_back(cell);
    }
  }
}

bool S054HoldWild::FreeSetting(int index, bool wild) {
  const auto& held = holdWildList.at(index);
  // A cell joins the list once; a repeated call returns false and leaves its kind as it was.
  if (std::find(activeList.begin(), activeList.end(), held) != activeList.end()) return false;
  held->SymbolIndex = wild ? HoldSymbol::Wild : HoldSymbol::Genie;
  activeList.push_back(held);
  return true;
}

// A part of a taller genie shows none of its own any more.
void S054HoldWild::SetHold(int index, bool hold, int count) {
  HoldSymbol& held = cell(index);
  if (hold) held.EventHide();
  held.Event = false;
  held.Hold = hold;
  held.Count = count;
}

void S054HoldWild::Active() {
  for (const auto& held : activeList) held->Show();
}

void S054HoldWild::Active(int index) {
  cell(index).Show();
}

void S054HoldWild::HoldOff() {
  for (const auto& held : activeList) held->HoldOff();
}

void S054HoldWild::Clear() {
  // Only the list is emptied: the cells keep their pictures and their Hold.
  activeList.clear();
}

void S054HoldWild::AllHide() {
  for (const auto& held : holdWildList) held->Hide();
}

void S054HoldWild::Spin() {
  mask->setEnabled(true);
  Image->setEnabled(true);
  // The list may go at once although the pictures still have to fall, because AllHide() later
  // works on every cell.
  Clear();
  const auto lift = static_cast<float>(reelMachine->spinUp);
  AddTween(object(), TweenMoveTo(0, lift, 0, 0.2f, Tween::easeOutCubic)
                         .Next(TweenMoveTo(0, -dropDepth, 0, 0.3f, Tween::easeInQuad)
                                   .EndEvent({this, [this] {
                                                AllHide();
                                                after(object(), 0.1f, {this, &S054HoldWild::comeBack});
                                              }})));
}

// Once nothing shows any more: a cell goes dark with its animator's next step.
void S054HoldWild::comeBack() {
  Image->setEnabled(false);
  mask->setEnabled(false);
  object().setPosition({0, 0, 0});
}

static const engine::Class<S054HoldWild::HoldSymbol> declaredCell("S054HoldSymbol");
static const engine::Class<S054HoldWild> declared("S054HoldWild", [](auto& c) {
  c.field("mask", &S054HoldWild::mask);
  c.field("Image", &S054HoldWild::Image);
  c.field("reelMachine", &S054HoldWild::reelMachine);
  c.field("parent", &S054HoldWild::parent);
  c.field("holdWild", &S054HoldWild::holdWild);
});

}  // namespace tessarine

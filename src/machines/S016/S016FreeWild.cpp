/*
 * Lays wilds and batteries over the reels while a feature runs. CreateWild() makes the objects up
 * front, and later calls switch them on and off or move them. Cells live in freeWildList, whose
 * order gives their reel and row; activeList holds those that take part. Long wilds are reached
 * through the shuffled Index, so SwapIndex() belongs before a run of calls that take an index. For
 * batteries BatteryActive() fills activeList, BatteryMove() sends them off and BatteryEndEvent()
 * puts them back.
 */
#include "machines/S016/S016FreeWild.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/ReelMachine.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitSymbol.h"

namespace tessarine {

namespace {

constexpr int rows = 3, battery = 4;  // rows of cells; the battery's picture
constexpr float pitch = 125, pitchAfterBatteries = 131;
constexpr float thrownTo = 136;  // the height from which wilds fly on to their cells

// A baby, or a battery.
class S016FreeSymbol : public KitSymbol {
 public:
  S016FreeSymbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    // Built at the first call and shared by all symbols of this class. In each state the first
    // clip is the baby's, the second the battery's.
    static const SymbolLook look{.normalSymbols = battery,
                                 .acts = {{States::Base, {clip("Baby_Base"), clip("Battery_Base")}},
                                          {States::On, {clip("Baby_On"), clip("Battery_On")}},
                                          {States::Off, {clip("Baby_Off"), clip("Battery_Off")}},
                                          {States::Win, {clip("Baby_Win"), clip("Battery_Win")}}},
                                 .repeated = SymbolLook::Repeated::Anew};
    return look;
  }
};

// The object must carry a Symbol, as the result is dereferenced unchecked.
Symbol& symbolOf(const engine::Ref<engine::Object>& wild) {
  return *wild->get<Symbol>();
}

}  // namespace

S016FreeWild::S016FreeWild() : WildLayer({.first = {-2 * pitch, pitch, 10}, .pitch = {pitch, pitch}}) {}

// Both parts append to their lists, so a second call would add five more long wilds behind the
// first.
void S016FreeWild::CreateWild() {
  CreateBigWild();
  CreatefreeWild();
}

void S016FreeWild::CreateBigWild() {
  for (std::size_t reel = 0; reel < Index.size(); ++reel) {
    const auto& wild = aniBigWild.emplace_back(freeBigWild->copy(parent));
    // Reel 2 is the middle: reel 0 stands at -250, reel 4 at 250.
    wild->setPosition({pitch * (static_cast<float>(reel) - 2), 0, -5});
    wild->setActive(false);
  }
}

void S016FreeWild::CreatefreeWild() {
  // Reel outside, row inside: cellOf() and S016ReelMachine::cellNumber() count on this order.
  for (std::size_t reel = 0; reel < Index.size(); ++reel) {
    for (int row = 0; row < rows; ++row) addWild(static_cast<int>(reel), row);
  }
}

engine::Vec2 S016FreeWild::cellOf(const engine::Ref<engine::Object>& wild) const {
  // Place 7 in the list is reel 2, row 1, since 7 / 3 = 2 and 7 % 3 = 1. The wild has to be in
  // freeWildList; for another one the search ends behind the list and yields a reel that does not
  // exist.
  const auto index = std::find(freeWildList.begin(), freeWildList.end(), wild) - freeWildList.begin();
  return {static_cast<float>(index / rows), static_cast<float>(index % rows)};
}

// ---- over cells ----

void S016FreeWild::Active(int index, int symbolIndex) {
  if (index < 0 || index >= static_cast<int>(activeList.size())) return;
  const auto& wild = activeList[index];
  // A wild that is already out is left alone, so a second throw neither restarts its flight nor
  // changes its picture.
  if (wild->active()) return;
  symbolOf(wild).SetSymbol(symbolIndex, 0);
  wild->setActive(true);
  symbolOf(wild).ChangeState(Symbol::States::Base);
  // Its place is read before the wild is moved to the throwing height, for this is where the tween
  // has to end.
  const engine::Vec3 cell = wild->position();
  wild->setPosition({0, thrownTo, cell.z});
  AddTween(wild, TweenMoveLocal(cell.x, cell.y, cell.z, 0.25f));
}

void S016FreeWild::Active(int count) {
  for (int i = 0; i <= count && i < static_cast<int>(activeList.size()); ++i) {
    activeList[i]->setActive(true);
  }
}

void S016FreeWild::SymbolResultAnimation() {
  for (const auto& wild : winWildList) {
    symbolOf(wild).ChangeState(Symbol::States::Win);
    // cellOf() gives the reel first, cellAt() wants the row first. The cell below goes dark, so
    // that only the wild on top shows the win.
    const auto [reel, row] = cellOf(wild);
    reelMachine->cellAt(static_cast<int>(row), static_cast<int>(reel))->ChangeState(Symbol::States::Off);
  }
  for (const auto& wild : loseWildList) symbolOf(wild).ChangeState(Symbol::States::Off);
}

// Answers whether a winning wild covers the cell, and if so sets that wild's state on the way. Win
// becomes On here; other states pass unchanged. On false nothing has been touched, and the caller
// has to light the cell itself.
bool S016FreeWild::ContainsWinListIndex(int index, Symbol::States state) {
  const auto& wild = freeWildList.at(index);
  if (std::find(winWildList.begin(), winWildList.end(), wild) == winWildList.end()) return false;
  symbolOf(wild).ChangeState(state == Symbol::States::Win ? Symbol::States::On : state);
  return true;
}

// ---- over reels ----

bool S016FreeWild::ContainsWildSymbol(int reel) const {
  return PayTable::CheckReelSpecialSymbol(reelMachine->window, SymbolType::Wild, reel);
}

void S016FreeWild::SwapIndex() {
  // Index stays a permutation of the five reels, so five different indexes still meet five
  // different reels. An index means the same reel until the next shuffle.
  engine::Random::shuffle(Index);
}

float S016FreeWild::placeOf(int index) const {
  return pitch * static_cast<float>(reelAt(index) - 2);
}

void S016FreeWild::ShowBigWild(int index) {
  playSound("se_heart2");
  SetActiveBigWild(reelAt(index), true);
}

void S016FreeWild::SetActiveBigWild(int reel, bool visible) {
  const auto& wild = aniBigWild.at(reel);
  // Without a change there is no new timer and reelIndex stays, so AllHideBigWild() affects just
  // the reels whose wild is showing.
  if (wild->active() == visible) return;
  wild->setActive(visible);
  reelIndex = reel;
  after(object(), 0.4f, {this, [this] { clip("S016_Symbol_BigWild_Idle").play(*aniBigWild[reelIndex]); }});
}

void S016FreeWild::AllHideBigWild() {
  for (std::size_t reel = 0; reel < aniBigWild.size(); ++reel)
    SetActiveBigWild(static_cast<int>(reel), false);
}

// ---- batteries ----

void S016FreeWild::BatteryActive(int index) {
  // A negative index means no battery. Others are cell numbers, reel by reel.
  if (index < 0) return;
  const auto& wild = activeList.emplace_back(freeWildList.at(index));
  wild->setActive(true);
  symbolOf(wild).SetSymbol(battery, 0);
  playSound("se_bang");
}

void S016FreeWild::BatteryMove() {
  for (const auto& wild : activeList) {
    const auto [reel, row] = cellOf(wild);
    AddTween(wild, TweenMoveTo((2 - reel) * pitch, 430 - (1 - row) * pitchAfterBatteries, -5, 1.2f,
                               Tween::easeInQuart)
                       .EndEvent({this, [] { playSound("se_battery"); }}));
  }
  // The flight takes 1.2 seconds, so the batteries have arrived 0.3 seconds before they are put
  // back. The call goes by name and needs the method entry in the class declaration below.
  callLater("BatteryEndEvent", 1.5f);
}

void S016FreeWild::BatteryEndEvent() {
  for (const auto& wild : activeList) {
    const auto [reel, row] = cellOf(wild);
    // Rows 0, 1 and 2 go to heights 131, 0 and -131. The list itself is not emptied here.
    wild->setPosition({(reel - 2) * pitch, (1 - row) * pitchAfterBatteries, -5});
    wild->setActive(false);
  }
}

static const engine::Class<S016FreeSymbol, KitSymbol> declaredSymbol("S016FreeSymbol");
static const engine::Class<S016FreeWild, WildLayer> declared("S016FreeWild", [](auto& c) {
  c.field("freeBigWild", &S016FreeWild::freeBigWild);
  c.field("reelMachine", &S016FreeWild::reelMachine);
  c.method("BatteryEndEvent", &S016FreeWild::BatteryEndEvent);
});

}  // namespace tessarine

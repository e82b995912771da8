/*
 * Shows one symbol in a reel cell by switching between pictures made ready beforehand. Index keeps
 * the server id, and picture() turns it into a place in arrGoSymbols through the open machine's
 * map in Slot. SetSymbol(), ChangeState() and SetSkew() all reach the picture that way, so that
 * map must be filled before a symbol can show.
 */
#include "slot/Symbol.h"

#include "engine/Animation.h"
#include "engine/Class.h"

#include "shell/SkewedImage.h"
#include "slot/Pieces.h"
#include "slot/Slot.h"
#include "slot/SymbolType.h"

namespace tessarine {
namespace {

const char* clipOf(Symbol::States state) {
  switch (state) {
    case Symbol::States::Base:
      return "SymbolBase";
    case Symbol::States::On:
      return "SymbolOn";
    case Symbol::States::Off:
      return "SymbolOff";
    case Symbol::States::Win:
      return "SymbolWin";
    // The other states have no clip: ChangeState() records them and leaves the animation alone.
    default:
      return nullptr;
  }
}

}  // namespace

void Symbol::created() {
  for (const auto& picture : arrGoSymbols) setShown(picture, false);
}

void Symbol::Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent) {
  object().setParent(parent);
  object().setScale(1);
  object().setPosition({pos.x, pos.y, 0});
  object().setName(fmt::format("Symbol{}", count + 1));
  SetSymbol(index, stopIndex);
}

void Symbol::SetSymbol(int index, int stopIndex) {
  this->stopIndex = stopIndex;
  // Must come before Index changes, since picture() looks up the old picture by it.
  setShown(picture(), false);
  Index = index;
  setShown(picture(), true);
}

void Symbol::ChangeState(States state) {
  // Setting the same state again doesn't restart its clip, even if SetSymbol() has changed the
  // picture since.
  if (state == this->state) return;
  this->state = state;
  const char* clip = clipOf(state);
  if (!clip) return;
  if (const auto shown = picture()) {
    if (const auto player = shown->get<engine::ClipPlayer>()) player->play(clip);
  }
}

int Symbol::GetClientSymbolIndex(int serverSymbolIndex) const {
  return Slot::GetClientSymbolIndex(serverSymbolIndex);
}

void Symbol::SetSkew(float skew) {
  const auto shown = picture();
  if (Index == SymbolType::Blank || !shown || shown->childCount() == 0) return;
  if (const auto image = shown->child(0)->get<SkewedImage>()) image->SkewVector.x = skew;
}

engine::Ref<engine::Object> Symbol::picture() const {
  const int place = GetClientSymbolIndex(Index);
  // An unknown symbol maps to -1 and so has no picture.
  if (place < 0 || place >= static_cast<int>(arrGoSymbols.size())) return nullptr;
  return arrGoSymbols[place];
}

static const engine::Class<Symbol> declared("Symbol",
                                            [](auto& c) { c.field("arrGoSymbols", &Symbol::arrGoSymbols); });

}  // namespace tessarine

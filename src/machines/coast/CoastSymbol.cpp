/*
 * Turns a symbol's number and state into the name of an animator clip and plays it. In free games
 * some symbols get another name or keep the clip they have.
 */
#include "machines/coast/CoastSymbol.h"

#include <map>

#include "engine/Animation.h"
#include "engine/Class.h"

#include "slot/SymbolType.h"

namespace tessarine {

namespace {

// Numbers below 4 share one set of clips; a higher one below Wild has its own, so 5 gives
// "Symbol05".
std::string nameOf(int symbol) {
  if (symbol < 4) return "Symbol";
  if (symbol < SymbolType::Wild) return fmt::format("Symbol0{}", symbol);
  return symbol == SymbolType::Wild   ? "SymbolWild"
         : symbol == SymbolType::Free ? "SymbolFree"
                                      : "SymbolJackpot";
}

}  // namespace

std::string CoastSymbol::clipOf(States state) const {
  static const std::map<States, std::string> clips{{States::Base, "Base"},     {States::Spin, "Spin"},
                                                   {States::PreWin, "PreWin"}, {States::On, "On"},
                                                   {States::Off, "Off"},       {States::Win, "Win"}};
  const auto clip = clips.find(state);
  if (clip == clips.end()) return {};
  // Only the base and the dark state differ in free games: symbol 5 then rests in
  // "Symbol05FreeGame", if firstFreeLook is 5 or less.
  if (isFreeGame && (state == States::Base || state == States::Off)) {
    if (Index >= SymbolType::Wild && specialsKeepClip) return {};
    if (Index >= firstFreeLook && Index < SymbolType::Wild)
      return nameOf(Index) + (state == States::Base ? "FreeGame" : "FreeGameOff");
  }
  return nameOf(Index) + clip->second;
}

void CoastSymbol::ChangeState(States state) {
  const auto shown = picture();
  if (!shown) return;
  this->state = state;
  const std::string clip = clipOf(state);
  // An empty name leaves the running clip alone, though the new state is already recorded.
  if (!clip.empty()) shown->get<engine::Animator>()->play(clip);
}

static const engine::Class<CoastSymbol, Symbol> declared("CoastSymbol");

}  // namespace tessarine

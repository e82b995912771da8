/*
 * Adds a big wild to the reel. When a free spin stops with a wild at symbol 1, the reel's own
 * symbols are hidden behind one large animation, and isBigWild remembers this until
 * ChangeBigtoNormal undoes it. That happens at the next spin start or when the slot calms its
 * reels.
 */
#include "machines/S011/S011Reel.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S011/S011Symbol.h"
#include "shell/Tween.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/hooks/BaseReelMachine.h"
#include "slot/hooks/BaseSlot.h"

namespace tessarine {

void S011Reel::started() {
  BaseReel::started();
  for (const auto& effect : {rainbowEffect, spinEffect, bigWild})
    effect->setParent(&machine().machine().object(), true);
}

// Free games bring no special symbol by the way.
int S011Reel::nextFiller() {
  if (!slotInfo().IsRemainFreeGames()) return BaseReel::nextFiller();
  // Draws from 0 up to normalSymbols minus one and maps the result to a server symbol, so special
  // symbols stay out.
  return Slot::GetServerSymbolIndex(engine::Random::below(machine().machine().round.normalSymbols));
}

void S011Reel::OnReelSpinStart() {
  ChangeBigtoNormal();
  spinEffect->setActive(true);
}

void S011Reel::OnReelSpinStop() {
  rainbowEffect->setActive(false);
  spinEffect->setActive(false);
  if (!slotInfo().IsRemainFreeGames() || !GetSymbol(1)->Equals(SymbolType::Wild)) return;
  isBigWild = true;
  ani->play("BigWildStart");
  playSound("se_wildwin");
  showSymbols(false);
}

void S011Reel::OnReelSpecialReady() {
  rainbowEffect->setActive(true);
  after(*rainbowEffect, 0.5f, {this, [] { playSound("se_firecracker"); }});
}

void S011Reel::SpecialSymbolStop(Symbol::States state) {
  // Bonus and jackpot symbols keep the state they have.
  for (const auto& symbol : GetShowSymbolAll()) {
    if (!symbol->Equals(SymbolType::Bonus) && !symbol->Equals(SymbolType::Jackpot))
      symbol->ChangeState(state);
  }
}

void S011Reel::ChangeBigtoNormal() {
  // The closing clip plays only if the reel was big, but the symbols are refreshed either way. The
  // flag is read again after 1.5 seconds, so a wild that has grown meanwhile keeps them hidden.
  if (std::exchange(isBigWild, false)) ani->play("BigWildEffEnd");
  after(*bigWild, 1.5f, {this, [this] { showSymbols(!isBigWild); }});
}

void S011Reel::showSymbols(bool shown) {
  for (const auto& symbol : symbolList) static_cast<S011Symbol&>(*symbol).ShowSymbol(shown);
}

static const engine::Class<S011Reel, BaseReel> declared("S011Reel", [](auto& c) {
  c.field("rainbowEffect", &S011Reel::rainbowEffect);
  c.field("spinEffect", &S011Reel::spinEffect);
  c.field("bigWild", &S011Reel::bigWild);
  c.field("ani", &S011Reel::ani);
});

}  // namespace tessarine

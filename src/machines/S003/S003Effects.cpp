/*
 * Holds the looks and sounds around the S003 reels. The Look classes fill a table of states and
 * switches and leave the showing to Look; two of them add a step to Show for a part the table does
 * not cover. The multiplier with its sounds and the win number stand outside that scheme and
 * switch their own objects on.
 */
#include "machines/S003/S003Effects.h"

#include <utility>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "shell/Tween.h"
#include "slot/Slot.h"
#include "slot/UISpriteNumber.h"

namespace tessarine {

// ClearsAll is given for the whole table here, not row by row; FreeWin alone is marked Adds.
S003NeonsignEffect::S003NeonsignEffect()
    : Look({{State::None},
            {State::FreeSymbol, on("IsFreeSymbol")},
            {State::FreeSymbolWin, on("IsFreeSymbolWin")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1)},
            {State::Win, on("IsWin")},
            {State::FreeSpin, on("IsFreeSpin")},
            {State::FreeWin, on("IsFreeWin"), Adds},
            {State::BigWinOrJackpotWin, on("IsBigWinOrJackpotWin", 1)}},
           ClearsAll) {}

// Both states work one switch: Last sets it and LastAgain takes it back.
S003LastFreeGameEffect::S003LastFreeGameEffect()
    : Look({{State::Last, on("IsLastFreeGames")}, {State::LastAgain, off("IsLastFreeGames")}}) {}

void S003LastFreeGameEffect::Show(StateValue state) {
  Look::Show(state);
  setActive(true);
}

// The second sound comes when the banner may be gone.
void S003LastFreeGameEffect::OnLastFreeGameSound() {
  playSound("me_lasttext");
  // The timer belongs to the slot's object, so it does not depend on the banner still being there.
  after(object().getInParents<Slot>()->object(), 2.5f, [] { playSound("se_rainbow.mp3"); });
}

// ---- beside and on each reel set ----

// A state of the character himself.
static Act plays(const char* state) {
  return {Act::Kind::State, state, 0, 1};
}

// The two fire states set a switch as well as the character's state; Idle and Spin carry
// ClearsAll.
S003FreeGameEffect::S003FreeGameEffect()
    : Look({{State::Idle, plays("Idle"), ClearsAll},
            {State::Fire, {on("IsDevilFire"), plays("Fire")}},
            {State::SuperFire, {on("IsDevilSuperFire"), plays("SuperFire")}},
            {State::Spin, plays("Spin"), ClearsAll},
            {State::Win, plays("Win")}}) {}

S003ReelFireEffect::S003ReelFireEffect()
    : Look({{State::None},
            {State::Three, on("IsBlueFire")},
            {State::Six, on("IsPurpleFire")},
            {State::Nine, on("IsRedFire")}},
           ClearsAll) {}

void S003ReelFireEffect::started() {
  // Takes the second colour, so when ps is set arrColor needs at least two entries or at() throws.
  if (ps) ps->color = arrColor.at(1);
}

void S003ReelFireEffect::Show(StateValue state) {
  Look::Show(state);
  // Only None touches ps here; the other states leave it as they find it.
  if (ps && state == State::None) ps->setActive(false);
}

void S003MultiplierEffect::Init() {
  // Arms both sounds; each then plays once, however often its method is called, until the next
  // Init.
  isMultiIn = isMultiOut = true;
}

void S003MultiplierEffect::Show(State state) {
  if (state == State::None) return;
  // None has returned above, so the pictures start at state 1: state 3 takes entry 2.
  spriteRenderer->picture = arrSprites.at(static_cast<std::size_t>(state) - 1);
  setActive(true);
}

void S003MultiplierEffect::OnInSound() {
  if (isMultiIn) playSound("se_multi_in");
  isMultiIn = false;
}

void S003MultiplierEffect::OnOutSound() {
  if (isMultiOut) playSound("se_multi_out");
  isMultiOut = false;
}

S003ReelLineEffect::S003ReelLineEffect() : Look({{EffectType::Jackpot, on("IsJackpot")}}) {}

void S003UIWin::SetWin(std::uint64_t lineBet, std::uint64_t dividend, int multiplier) {
  setActive(true);
  // A line bet of 100, a dividend of 25 and a multiplier of 3 show 7500. The multiplier must not
  // be negative, or the cast turns it into a huge number.
  uiSpriteNumber->Show(
      Util::ShortFormatNumber(lineBet * dividend * static_cast<std::uint64_t>(multiplier), 11));
}

static const engine::Class<S003NeonsignEffect, Look> declaredSign("S003NeonsignEffect");
static const engine::Class<S003LastFreeGameEffect, Look> declaredLast("S003LastFreeGameEffect", [](auto& c) {
  c.method("OnLastFreeGameSound", &S003LastFreeGameEffect::OnLastFreeGameSound);
});
static const engine::Class<S003FreeGameEffect, Look> declaredFree("S003FreeGameEffect");
static const engine::Class<S003ReelFireEffect, Look> declaredFire("S003ReelFireEffect", [](auto& c) {
  c.field("ps", &S003ReelFireEffect::ps);
  c.field("arrColor", &S003ReelFireEffect::arrColor);
});
static const engine::Class<S003MultiplierEffect> declaredMultiplier("S003MultiplierEffect", [](auto& c) {
  c.field("spriteRenderer", &S003MultiplierEffect::spriteRenderer);
  c.field("arrSprites", &S003MultiplierEffect::arrSprites);
  c.method("OnInSound", &S003MultiplierEffect::OnInSound);
  c.method("OnOutSound", &S003MultiplierEffect::OnOutSound);
});
static const engine::Class<S003ReelLineEffect, Look> declaredLine("S003ReelLineEffect");
static const engine::Class<S003UIWin> declaredWin("S003UIWin", [](auto& c) {
  c.field("uiSpriteNumber", &S003UIWin::uiSpriteNumber);
});

}  // namespace tessarine

/*
 * Says which animator flags the sign and the light round a reel switch in each of their states,
 * and turns the lamps above and below the reels on and off. The two tables go to Look, which does
 * the switching; the sign passes its state on to the wolves as well. The lamps keep no state and
 * just take a range of reels.
 */
#include "machines/S018/S018Effects.h"

#include "engine/Class.h"

#include "machines/S018/S018NeonsignEffect.h"

namespace tessarine {

S018NeonsignEffect::S018NeonsignEffect()
    : Look({{States::None, {}},
            {States::FreeSymbol, on("IsFreeSymbol"), Adds},
            {States::FreeSymbolWin, on("IsFreeSymbolWin")},
            {States::Win, on("IsWin")},
            {States::BonusGame, on("IsBonus")},
            {States::BonusSpin, on("IsBonusSpin"), Adds},
            {States::BonusWin, off("IsBonusSpin"), Adds},
            {States::FreeSpin, on("IsFreeSpin")},
            {States::JackpotSymbol, on("IsJackpotSymbol", 1)},
            {States::BigWin, on("IsBigWinOrJackpotWin", 1)}},
           ClearsAll) {}

void S018NeonsignEffect::Show(StateValue state) {
  Look::Show(state);
  // The wolves get the state as a number, so a new one in the middle of States would shift their
  // moods.
  for (const auto& wolf : wolves) wolf->setInteger("Mood", state.number());
}

S018ReelLineEffect::S018ReelLineEffect()
    : Look({{EffectType::None, {}},
            {EffectType::Spin, on("IsSpin"), Adds},
            {EffectType::DirectSpin, {off("IsSpin"), on("IsDirectSpin")}, Adds},
            {EffectType::On, on("IsOn")},
            {EffectType::Rainbow, on("IsRainbow")}},
           ClearsAll) {}

void S018SideReelLineEffect::show(int from, int to, bool isShown) {
  for (const auto& lamps : {obj_Top, obj_Down}) {
    // The end isn't part of the range: Show(2) passes 2 and 3 and lights reel 2 alone.
    for (int reel = from; reel < to; ++reel) lamps->child(reel)->setActive(isShown);
  }
}

static const engine::Class<S018NeonsignEffect, Look> sign("S018NeonsignEffect", [](auto& c) {
  c.field("wolves", &S018NeonsignEffect::wolves);
});
static const engine::Class<S018ReelLineEffect, Look> frame("S018ReelLineEffect");
static const engine::Class<S018SideReelLineEffect> side("S018SideReelLineEffect", [](auto& c) {
  c.field("obj_Top", &S018SideReelLineEffect::obj_Top);
  c.field("obj_Down", &S018SideReelLineEffect::obj_Down);
});

}  // namespace tessarine

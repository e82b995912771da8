/*
 * Ties the states of the reel frames and of the neon sign to named flags, and lets animation clips
 * start music. The two constructors only hand their tables to Look, so a new state needs an entry
 * in its enum and a row here.
 */
#include "machines/S031/S031Effects.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/kit/ClipSounds.h"

namespace tessarine {

S031ReelLineEffect::S031ReelLineEffect()
    : Look({{EffectType::None, {}},
            {EffectType::Bonus, on("bonusgame_vfx")},
            {EffectType::Free, on("Freegame_vfx")},
            {EffectType::Rainbow, on("rainbow_vfx")}},
           ClearsAll) {}

// BonusWin repeats the flag of Bonus beside its own, and FreeWin that of Free. These four rows
// carry no ClearsAll, unlike the other five.
S031NeonsignEffect::S031NeonsignEffect()
    : Look({{States::None, {}, ClearsAll},
            {States::Win, on("IsWin"), ClearsAll},
            {States::Bonus, on("IsBonusSymbol")},
            {States::BonusWin, {on("IsBonusSymbol"), on("IsBonusSymbolWin")}},
            {States::BonusSpin, on("IsBonusSpin"), ClearsAll},
            {States::Free, on("IsFreeSymbol")},
            {States::FreeWin, {on("IsFreeSymbol"), on("IsFreeSymbolWin")}},
            {States::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {States::BigWin, on("IsBigWin", 1), ClearsAll}}) {}

// The valley's clips choose its music, too.
class S031AnimationSound : public ClipSounds {
 public:
  void BgmPlay(const std::string& name) { playMusic({name}); }
};

static const engine::Class<S031ReelLineEffect, Look> declaredLight("S031ReelLineEffect");
static const engine::Class<S031NeonsignEffect, Look> declaredSign("S031NeonsignEffect");
static const engine::Class<S031AnimationSound, ClipSounds> declaredSound("S031AnimationSound", [](auto& c) {
  c.method("BgmPlay", &S031AnimationSound::BgmPlay);
});

}  // namespace tessarine

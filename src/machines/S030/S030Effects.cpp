/*
 * Turns the states of the game into animator flags for the sign, the gates and the braziers. The
 * sign and the gates are tables handed to Look, one row for each state, and the sign also passes
 * its state on to the cat. The braziers have no table: each kind of flame has its own set of
 * lamps, and the Show() overloads pass theirs to light(). Showing one kind therefore leaves the
 * other two as they are, and a caller who wants to swap kinds must hide the old one first.
 */
#include "machines/S030/S030Effects.h"

#include "engine/Class.h"

namespace tessarine {

S030NeonsignEffect::S030NeonsignEffect()
    : Look({{States::None, {}, ClearsAll},
            {States::Win, on("IsWin")},
            {States::Bonus, on("IsBonus")},
            {States::BonusWin, on("IsBonusWin")},
            {States::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {States::BigWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

void S030NeonsignEffect::Show(StateValue state) {
  Look::Show(state);
  // The cat gets the state as a number, so the order of States matters to its animator as well.
  cat->setInteger("Mood", state.number());
}

S030ReelLineEffect::S030ReelLineEffect()
    : Look({{EffectType::None, {}, ClearsAll},
            {EffectType::Spin, on("IsSpin"), ClearsAll},
            {EffectType::SpecialSpin, on("IsSpecialSpin")},
            {EffectType::Darken, on("IsDarken")},
            {EffectType::NormalWin, on("IsNormalWin")},
            {EffectType::JakcpotWin, on("IsJackPotWin")},
            {EffectType::BonusWin, on("IsBonusWin")}}) {}

namespace {

struct Flag {
  const char* name;
  bool isSet;
};

// Callers pass the whole set of flags for their kind each time, so the flag of the earlier state
// is cleared along with setting the new one. A lamp number outside the list matches nothing and
// changes nothing.
void light(const S030SideReelLineEffect::Lamps& lamps, int lamp, bool isShown,
           std::initializer_list<Flag> flags) {
  for (std::size_t i = 0; i < lamps.size(); ++i) {
    if (lamp != S030SideReelLineEffect::all && lamp != static_cast<int>(i)) continue;
    lamps[i]->setActive(isShown);
    for (const Flag& flag : flags) lamps[i]->setBool(flag.name, flag.isSet);
  }
}

}  // namespace

// Idel sets neither flag: the lamp is shown, but neither spins nor wins. The Idle of the other two
// kinds works the same way.
void S030SideReelLineEffect::Show(NormalEffectType type, int lamp) {
  using Type = NormalEffectType;
  light(normalSideReelLineEffect, lamp, type != Type::None,
        {{"IsSpin", type == Type::Spin}, {"IsWin", type == Type::Win}});
}

void S030SideReelLineEffect::Show(JackpotEffectType type, int lamp) {
  using Type = JackpotEffectType;
  light(JackpotSideReelLineEffect, lamp, type != Type::None,
        {{"IsRainbow", type == Type::Rainbow}, {"IsJackpot", type == Type::Jackpot}});
}

void S030SideReelLineEffect::Show(BonusEffectType type, int lamp) {
  light(BonusSideReelLineEffect, lamp, type != BonusEffectType::None,
        {{"IsOn", type == BonusEffectType::On}});
}

// Three calls, since the type of None picks the overload and with it the set of lamps.
void S030SideReelLineEffect::HideAll() {
  Show(NormalEffectType::None);
  Show(JackpotEffectType::None);
  Show(BonusEffectType::None);
}

static const engine::Class<S030NeonsignEffect, Look> sign("S030NeonsignEffect", [](auto& c) {
  c.field("cat", &S030NeonsignEffect::cat);
});
static const engine::Class<S030ReelLineEffect, Look> frame("S030ReelLineEffect");
static const engine::Class<S030SideReelLineEffect> side("S030SideReelLineEffect", [](auto& c) {
  c.field("normalSideReelLineEffect", &S030SideReelLineEffect::normalSideReelLineEffect);
  c.field("BonusSideReelLineEffect", &S030SideReelLineEffect::BonusSideReelLineEffect);
  c.field("JackpotSideReelLineEffect", &S030SideReelLineEffect::JackpotSideReelLineEffect);
});

}  // namespace tessarine

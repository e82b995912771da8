/*
 * Maps the states of this machine's symbols, reel frames and board to animator switches and clips.
 * The symbol adds two ways round the plain state change, one that forces a state and one that
 * plays a step of the fever's climb. Frames and board are tables alone, given to Look.
 */
#include "machines/S034/S034Effects.h"

#include "engine/Class.h"

namespace tessarine {

// ---- cells ----

const SymbolLook& S034Symbol::data() {
  // Base and PreWin have no act in this table; the two methods below use PreWin as a passing
  // state.
  static const SymbolLook look{.normalSymbols = 6,
                               .acts = {{States::Spin, {on("IsSpin")}},
                                        {States::On, {on("IsOn")}},
                                        {States::Off, {on("IsOff")}},
                                        {States::Win, {on("IsWin")}},
                                        {States::Etc, {on("IsOffLoof")}}},
                               .repeated = SymbolLook::Repeated::SpinAnew};
  return look;
}

void S034Symbol::CompulsionChangeState(States state) {
  // Written directly, without playing anything, so that ChangeState() then sees a change even when
  // the cell already is in the wanted state.
  this->state = States::PreWin;
  ChangeState(state);
}

void S034Symbol::FeverMove(bool end, bool last) {
  ChangeState(States::PreWin);
  // An ordinary step plays specialmove_1, a failing one specialmove_2. The step from just below
  // the hottest adds _1, as in specialmove_1_1.
  enter(std::string(end ? "specialmove_2" : "specialmove_1") + (last ? "_1" : "")).play(*picture());
}

// ---- frames and board ----

S034ReelLineEffect::S034ReelLineEffect()
    : Look({{EffectType::None, enter("off")},
            {EffectType::Spin, enter("spin")},
            {EffectType::Hold, trigger("IsOn", 1)},  // beside whatever else the frame shows
            {EffectType::NormalWin, enter("normal_win")},
            {EffectType::BigWin, enter("big_win")},
            {EffectType::Rainbow, enter("rainbow")},
            {EffectType::FeverBonus, enter("feverbonus")},
            {EffectType::LastBonus, enter("feverbonus_last")},
            {EffectType::FeverResult, enter("fever_result")},
            {EffectType::FeverOff, enter("feverbonus_off")}}) {}

// The second animator is the title's.
S034BoardEffect::S034BoardEffect()
    : Look({{States::Off, {}},
            {States::Spin, on("IsSpin")},
            {States::BigWin, on("IsWin")},
            {States::Fever, {on("IsFever"), on("IsWin1", 1)}},
            {States::FeverSpin, {on("IsFever"), on("IsWin2", 1)}},
            {States::Climb, {on("IsFever"), on("IsInGame", 1)}},
            {States::FeverWin, {on("IsFever"), on("IsWin1", 1)}},
            {States::Result, {on("IsResult"), on("IsWin1", 1)}}},
           ClearsAll, true) {}

// Registered under the class names, each with the base whose fields it shares.
static const engine::Class<S034Symbol, KitSymbol> symbol("S034Symbol");
static const engine::Class<S034ReelLineEffect, Look> frame("S034ReelLineEffect");
static const engine::Class<S034BoardEffect, Look> board("S034BoardEffect");

}  // namespace tessarine

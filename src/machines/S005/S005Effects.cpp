/*
 * Maps the states of the four light effects to the parameters of their animators. The tables go to
 * Look, which does the switching; the jewel line and the pay table add what depends on a reel or a
 * row.
 */
#include "machines/S005/S005Effects.h"

#include "engine/Class.h"

namespace tessarine {

S005ReelLineEffect::S005ReelLineEffect()
    : Look({{EffectType::FreeSymbolWin, on("IsFreeSymbolWin")},
            {EffectType::BonusSymbolWin, on("IsBonusSymbolWin")},
            {EffectType::JackpotSymbolWin, on("IsJackpotSymbolWin")},
            {EffectType::Win, on("IsWin")},
            {EffectType::FreeWin, on("IsFreeWin")}}) {}

S005JewelLineEffect::S005JewelLineEffect()
    : Look({{State::Base, number("SpecialSymbolCount", 0)},
            {State::FreeGame, on("IsFree")},
            {State::FreeGameWin, on("IsFreeWin"), Adds}},
           ClearsAll) {}

void S005JewelLineEffect::ShowSpecialSymbol(int reel) {
  // Counts from 1, because 0 is what Base sets for no light: reel 2 gives 3. It goes round Show,
  // and showing Base turns it off again.
  number("SpecialSymbolCount", reel + 1).play(object());
}

S005ReelEffect::S005ReelEffect()
    : Look({{State::Base}, {State::Spin, on("IsSpin")}, {State::FreeSpin, on("IsFreeSpin")}}, ClearsAll) {}

S005PayTableEffect::S005PayTableEffect()
    : Look({{State::Base}, {State::Spin, on("IsSpin")}, {State::Win, on("IsWin"), Adds}}, ClearsAll) {}

void S005PayTableEffect::Show(StateValue state) {
  Look::Show(state);
  // The cursors are no part of the table above, so each state but Win has to put them out here.
  if (!(state == State::Win)) HideAllCursor();
}

void S005PayTableEffect::ShowCursor(int row) {
  // The row -1 is skipped, while one beyond the list throws. Rows go up to 11, so twelve cursors
  // are needed.
  if (row >= 0) arrPayTableCursor.at(row)->setActive(true);
}

void S005PayTableEffect::HideAllCursor() {
  for (const auto& cursor : arrPayTableCursor) cursor->setActive(false);
}

static const engine::Class<S005ReelLineEffect, Look> declaredReelLine("S005ReelLineEffect");
static const engine::Class<S005JewelLineEffect, Look> declaredJewelLine("S005JewelLineEffect");
static const engine::Class<S005ReelEffect, Look> declaredReelEffect("S005ReelEffect");
static const engine::Class<S005PayTableEffect, Look> declaredPayTable("S005PayTableEffect", [](auto& c) {
  c.field("arrPayTableCursor", &S005PayTableEffect::arrPayTableCursor);
});

}  // namespace tessarine

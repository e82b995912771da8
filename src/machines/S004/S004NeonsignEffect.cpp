/*
 * Maps the states of the sign to its animator and tints its beams. The images are gathered once in
 * started(), and SetColor() goes through that list, so a colour set before then reaches no beam.
 */
#include "machines/S004/S004NeonsignEffect.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "slot/Pieces.h"

namespace tessarine {

// BonusSpin and BonusSymbol share a trigger, so they look alike on the sign.
S004NeonsignEffect::S004NeonsignEffect()
    : Look({{State::None, {}, ClearsAll},
            {State::FreeSpin, trigger("MoveDownSmooth")},
            {State::BonusSpin, trigger("MoveUp")},
            {State::BonusSymbol, trigger("MoveUp")},
            {State::Win, trigger("Blink1")},
            {State::BonusWin, trigger("Blink2")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {State::BigWinOrJackpotWin, on("IsBigWin", 1), ClearsAll},
            {State::Down, trigger("MoveDown")}}) {}

void S004NeonsignEffect::started() {
  for (int i = 1; i <= 19; ++i) {
    for (const char* side : {"", "-1"}) {
      // Gives names such as Beam7 and Beam7-1, each with a Glow below it: 19 * 2 * 2 = 76 images.
      const std::string beam = fmt::format("Light/Beam/Beam{}{}", i, side);
      randererList.push_back(partOf<engine::Image>(object(), beam));
      randererList.push_back(partOf<engine::Image>(object(), beam + "/Glow"));
    }
  }
  SetColor(0);
}

void S004NeonsignEffect::step() {
  // Overrides at every step what the game has set.
  if (isTestMode) SetColor(SelectColor);
}

void S004NeonsignEffect::HideAll() {
  animator1->setTrigger("Normal");
  Look::HideAll();
}

void S004NeonsignEffect::SetColor(int Number) {
  if (Number < 0 || Number >= static_cast<int>(color.size())) {
    Debug::LogError("인덱스 오류");
    return;
  }
  const engine::Color tint = color[Number];
  // Keeps the alpha of each image, so that tinting doesn't undo its transparency. A Number outside
  // the list leaves the old colour.
  for (const auto& beam : randererList) beam->color = {tint.r, tint.g, tint.b, beam->color.a};
}

static const engine::Class<S004NeonsignEffect, Look> declared("S004NeonsignEffect", [](auto& c) {
  c.field("color", &S004NeonsignEffect::color);
  c.field("isTestMode", &S004NeonsignEffect::isTestMode);
  c.field("SelectColor", &S004NeonsignEffect::SelectColor);
});

}  // namespace tessarine

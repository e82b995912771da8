/*
 * Slides a banner in and away again if the player's level is in the machine's betLevelLimit.
 * Play() resets the position and starts the first move, whose end event calls PlayEnd() for the
 * wait and the second move.
 */
#include "slot/UILevelUpInfo.h"

#include <algorithm>
#include <cmath>

#include "engine/Class.h"
#include "engine/Device.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"

namespace tessarine {

bool UILevelUpInfo::Check() const {
  const auto& limits = slotInfo().betLevelLimit;
  // Only an exact match counts: with limits 10 and 20, level 15 shows nothing.
  return std::find(limits.begin(), limits.end(), myInfo().Level) != limits.end();
}

void UILevelUpInfo::Play() {
  if (!Check()) return;
  PositionSet();
  SoundManager::Instance().PlayLocal("se_jackpotpopup", 0.5f, false);  // over the level's own fanfare
  AddTween(object(),
           TweenDelay(0).Next(TweenMoveTo(0, 180, 0, 0.5f).EndEvent({this, &UILevelUpInfo::PlayEnd})));
}

void UILevelUpInfo::PositionSet() {
  object().setPosition({75, -700, 0});
}

void UILevelUpInfo::PlayEnd() {
  AddTween(object(), TweenDelay(3).Next(TweenMoveTo(0, -180, 0, 0.5f)));
}

void UILevelUpInfo::ResolutionSet() {
  const engine::Vec2 screen = engine::Device::facts().screen;
  // True near 9:16. 720x1280 gives 0, and a width of 723 gives 48 and still passes, but 724 gives
  // 64.
  Resolution720x1280 = std::abs(16 * screen.x - 9 * screen.y) < 50;
}

static const engine::Class<UILevelUpInfo> declared("UILevelUpInfo", [](auto& c) {
  c.method("Play", &UILevelUpInfo::Play);
  c.method("Set", &UILevelUpInfo::Set);
});

}  // namespace tessarine

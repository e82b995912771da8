#include "machines/endless/EndlessLineEffect.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"

namespace tessarine {

EndlessLineEffect::EndlessLineEffect()
    : Look({{EffectType::None, {}},
            {EffectType::HoldEffect, on("IsHoldEffect")},
            {EffectType::NormalWin, on("IsWin")},
            {EffectType::BigWin, on("IsBigWin")},
            {EffectType::Spin, on("IsSpin")},
            {EffectType::Rainbow, on("IsRainbow")},
            {EffectType::FreeOpen, on("IsReelChange")}},
           ClearsAll) {}

void EndlessLineEffect::Show(StateValue effect) {
  animator2->setBool("IsRemainFree", slotInfo().IsRemainFreeGames());
  Look::Show(effect);
}

static const engine::Class<EndlessLineEffect, Look> declared("EndlessLineEffect");

}  // namespace tessarine

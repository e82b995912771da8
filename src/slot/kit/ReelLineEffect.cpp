/*
 * Builds the table of reel frame states from the standard rows and a machine's own, with clearing
 * as the default, so that a new state replaces the flags of the last one unless its row says Adds.
 */
#include "slot/kit/ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

static std::vector<Look::Row> with(std::vector<Look::Row> rows, const std::vector<Look::Row>& own) {
  // Own rows go first because Look takes the first match: a machine's row for Spin thus replaces
  // the standard one, and behind it would never be reached.
  rows.insert(rows.begin(), own.begin(), own.end());
  return rows;
}

ReelLineEffect::ReelLineEffect(std::vector<Row> own)
    : Look(with({{EffectType::None, {}},
                 {EffectType::Hold, on("IsHold")},
                 {EffectType::HoldEffect, on("IsHoldEffect")},
                 {EffectType::NormalWin, on("IsWin")},
                 {EffectType::BigWin, on("IsBigWin")},
                 {EffectType::Spin, on("IsSpin")},
                 {EffectType::Rainbow, on("IsRainbow")},
                 {EffectType::Jackpot, on("IsJackpot")}},
                own),
           ClearsAll) {}

static const engine::Class<ReelLineEffect, Look> declared("ReelLineEffect");

}  // namespace tessarine

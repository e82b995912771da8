/*
 * Gives the sign its table of states and animator flags, where most rows add to what already
 * shows: Win after FreeSpin leaves IsFreeSpin set beside IsWin, while None, JackpotSymbol,
 * FreeSpin and BigWinOrJackpotWin clear the earlier flags first.
 */
#include "slot/kit/NeonSign.h"

#include "engine/Class.h"

namespace tessarine {

NeonSign::NeonSign()
    : Look({{State::None, {}, ClearsAll},
            {State::FreeSymbol, on("IsFreeSymbol")},
            {State::FreeSymbolWin, on("IsFreeSymbolWin")},
            {State::BonusSymbol, on("IsBonusSymbol")},
            {State::BonusSymbolWin, on("IsBonusSymbolWin")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {State::Win, on("IsWin")},
            {State::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {State::FreeWin, on("IsFreeWin")},
            {State::BigWinOrJackpotWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<NeonSign, Look> declared("NeonSign");

}  // namespace tessarine

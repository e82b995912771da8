/*
 * Describes this machine as a changed copy of S002's data, which the slot, and the reel machine
 * through S022::data(), read. The copy is built on the first call and kept.
 */
#include "machines/S022/S022.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S002/S002.h"

namespace tessarine {

const GateData& S022::data() {
  static const GateData data = [] {
    // Taken by value, so the changes below leave S002's data alone, while a field not set here
    // follows S002.
    GateData gate = S002::data();
    gate.round.code = "S022";
    gate.set.log = "S002SlotMachines";
    gate.set.resultLog = "S002ReelMachines.SetReelSeverData():: ";
    gate.round.music.name = "bgm_basic";
    gate.round.afterJackpot.prompt = {};
    gate.round.afterFreeGames = {};
    // Pay lines and side lines get the same margin and height through the chained assignment.
    gate.set.payLines = gate.sideLines = {.margin = 0.5f, .height = 0.05f};
    gate.set.allLit = Symbol::States::On;
    gate.set.counter.place = {0, -290};
    gate.set.lineSound = ReelSetData::LineSound::EveryPass;
    gate.set.metersRiseWithoutBet = true;
    gate.set.winPlace = {0, -340};
    gate.counterAtGate = gate.counterBack = {};
    gate.counterInFreeGames = {0, -270};
    gate.boostedTotalSeconds = 5;
    gate.countsBigTotal = true;
    return gate;
  }();
  return data;
}

static const engine::Class<S022, GateSlot> declared("S022");

}  // namespace tessarine

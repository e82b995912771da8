/*
 * Sets up a machine almost wholly by data: one CoastData block holds the rules of the round and of
 * the reel set, and the shared coast classes do the work. The slot and its reel machine are both
 * built from that same block, so a change here reaches both. The symbol and ticker classes add
 * nothing but constructor values.
 */
#include "machines/S010/S010.h"

#include "engine/Class.h"

#include "machines/coast/CoastReelMachine.h"
#include "machines/coast/CoastSymbol.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"

namespace tessarine {

const CoastData& S010::data() {
  // Built on the first call and kept for the whole run, so the returned reference stays valid.
  static const CoastData data = [] {
    CoastData coast;
    RoundData& round = coast.round;
    round.code = "S010";
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot};
    round.start = {};
    round.endsAutoPlayLate = true;
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music.volume = 0.4f;
    round.freeGames.total = round.freeGames.boostedTotal = 2;

    ReelSetData& set = coast.set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<CoastReelMachine::States>();
    // The free list is the paid one without 21 and 23.
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 7, 20, 21, 23}, .free = {0, 1, 2, 3, 4, 5, 6, 7, 20}};
    set.stop.snap = ReelSetData::Stop::Snap::Never;
    set.jackpotSound = "se_congratulation";
    set.jackpotRests = true;
    set.freeRest = 1;
    set.allSound = true;
    return coast;
  }();
  return data;
}

class S010ReelMachine : public CoastReelMachine {
 public:
  S010ReelMachine() : CoastReelMachine(S010::data()) {}
};

class S010Symbol : public CoastSymbol {
 public:
  S010Symbol() : CoastSymbol(4, false) {}
};

class S010UIInformation : public UIInformation {
 public:
  S010UIInformation() { totalLength = 15; }
};

// The second type names the base under which the engine registers each class.
static const engine::Class<S010, CoastSlot> declared("S010");
static const engine::Class<S010ReelMachine, CoastReelMachine> declaredSet("S010ReelMachine");
static const engine::Class<S010Symbol, CoastSymbol> declaredSymbol("S010Symbol");
static const engine::Class<S010UIInformation, UIInformation> declaredTicker("S010UIInformation");

}  // namespace tessarine

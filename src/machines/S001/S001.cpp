/*
 * Describes this machine to the shared wheel classes, which do the work. One table holds the
 * round, the reels' fillers, the special symbols and the look of the pay lines; the slot and its
 * reel set are both built from it. The small classes below give the shared parts names of their
 * own for registration.
 */
#include "machines/S001/S001.h"

#include "engine/Class.h"

#include "machines/wheel/WheelMachine.h"
#include "machines/wheel/WheelReelMachine.h"
#include "machines/wheel/WheelUIInformation.h"
#include "slot/SymbolType.h"

namespace tessarine {

const WheelData& S001::data() {
  // Built at the first call and kept from then on, so the references handed to the two
  // constructors stay valid and point to the same table.
  static const WheelData data = [] {
    using Moments = WheelReelMachine::States;  // the root goes through their names
    WheelData wheel;
    RoundData& round = wheel.round;
    round.code = "S001";
    round.states = RoundData::States::of<States>();
    round.states.delayAuto = Moments::DelayAuto;
    round.states.autoPlay = Moments::AutoPlay;
    round.states.bigWin = Moments::Win;
    round.states.readyPopup = Moments::ReadyPopup;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Bonus};
    round.freeGames.total = round.freeGames.boostedTotal = 1.5f;
    round.sign = RoundData::signOf<WheelNeonsignEffect::States>();

    ReelSetData& set = wheel.set;
    set.states = ReelSetData::States::of<WheelReelMachine::States>();
    // Nothing promises the wheel while free spins run.
    set.fillers.free = {0, 1, 2, 3, 4, 5, 6, 7, SymbolType::Wild, SymbolType::Free};
    set.fillers.paid = set.fillers.free;
    // Bonus is added after the copy, so the paid list has eleven entries and the free one stays at
    // ten without it.
    set.fillers.paid.push_back(SymbolType::Bonus);
    set.fillers.opens = {0, 0, 7, 1, 1, 21, 22, 21, 22, 21, 2, 5, 5, 5, 2};
    set.stop.keepsEarly = false;
    set.free = {.symbol = SymbolType::Free, .countsApart = true};
    set.bonus = {.symbol = SymbolType::Bonus, .countsApart = true};
    set.jackpot = {};
    set.payLines = {.form = ReelSetData::PayLines::Form::Thin,
                    .margin = 0.7f,
                    .depth = 2.5f,
                    .height = 0.04f,
                    .color = {1, 0.29f, 0.24f, 1}};
    set.counter.place = {0, -267, 0};
    set.bigWin = set.allLines = 1.3f;
    set.saysBigWin = false;
    set.lineSound = ReelSetData::LineSound::FirstPass;
    return wheel;
  }();
  return data;
}

// The base goes first, so the position and scale set here are the ones that remain.
void S001::Init() {
  WheelSlot::Init();
  object().setPosition({-1, 0, 0});
  object().setScale({1.08f, 1.08f, 1});
}

class S001ReelMachine : public WheelReelMachine {
 public:
  S001ReelMachine() : WheelReelMachine(S001::data()) {}
};

class S001WheelMachine : public WheelMachine {};

class S001UIInformation : public WheelUIInformation {
 public:
  // Set in the constructor, so it holds before anything is shown.
  S001UIInformation() { isStill = true; }
};

static const engine::Class<S001, WheelSlot> declared("S001");
static const engine::Class<S001ReelMachine, WheelReelMachine> declaredSet("S001ReelMachine");
static const engine::Class<S001WheelMachine, WheelMachine> declaredWheel("S001WheelMachine");
static const engine::Class<S001UIInformation, WheelUIInformation> declaredTicker("S001UIInformation");

}  // namespace tessarine

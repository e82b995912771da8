/*
 * Makes a wheel slot out of S001's settings, with its own pay lines, rests and wheel. The slot and
 * its reels are both built from S029::data(); the wheel is registered with nothing added, and the
 * ticker changes its greeting and its praise after a win.
 */
#include "engine/Class.h"

#include "machines/S001/S001.h"
#include "machines/wheel/WheelMachine.h"
#include "machines/wheel/WheelReelMachine.h"
#include "machines/wheel/WheelUIInformation.h"

namespace tessarine {

// Sailor's Wheel: S001's twin, at sea.
class S029 : public WheelSlot {
 public:
  S029() : WheelSlot(data()) {}
  static const WheelData& data() {
    static const WheelData data = [] {
      // A copy, so S001 keeps its own values.
      WheelData wheel = S001::data();
      wheel.round.code = "S029";
      wheel.round.autoPlay = 1.3f;
      wheel.round.creditsDelay = 0.2f;
      // Replaces the whole rest: whatever isn't named here falls back to its default, not to what
      // S001 has.
      wheel.round.afterBigWin = {.words = Rest::Words::Congratulations, .prompt = 5.0f, .showsWin = true};
      wheel.round.freeGames.total = 3.5f;
      wheel.round.freeGames.boostedTotal = 6;

      ReelSetData& set = wheel.set;
      set.fillers.opens.clear();
      set.free.countsApart = set.bonus.countsApart = false;
      // Also replaced as a whole, so a field added to S001's pay lines has to be repeated here to
      // count.
      set.payLines = {.margin = 0.5f, .depth = 3, .height = 0.05f};
      set.counter.place = {0, -300, 0};
      set.saysBigWin = true;
      set.lineSound = ReelSetData::LineSound::EveryPass;

      wheel.hopesFrom = 1;
      wheel.specialSound = "se_specialstop";
      wheel.countsTotalFirst = true;
      // The same holds for the wheel: leaving a field out gives the default and not S001's value.
      wheel.wheel = {.pointer = 0,
                     .play = 3,
                     .plates = 1,
                     .plateTime = 0.7f,
                     .drag = -10,
                     .plateDrag = -10,
                     .sound = "se_wheel",
                     .hasManyColors = false,
                     .countsAtOnce = true,
                     .prize = 3,
                     .boostedPrize = 5};
      return wheel;
    }();
    return data;
  }
};

class S029ReelMachine : public WheelReelMachine {
 public:
  S029ReelMachine() : WheelReelMachine(S029::data()) {}
};

class S029WheelMachine : public WheelMachine {};

class S029UIInformation : public WheelUIInformation {
 public:
  void Welcome() override {
    WheelUIInformation::Welcome();
    // Asked for after the base greeting, which comes first.
    CheckPressSpinToPlay(true, 6);
  }
  void Congratulations(float delay) override {
    singleLine("Congratulations!!!", 1);
    // With a delay of 0 the words stand alone and no call to press spin follows.
    if (delay > 0) CheckPressSpinToPlay(true, delay);
  }
};

static const engine::Class<S029, WheelSlot> declared("S029");
static const engine::Class<S029ReelMachine, WheelReelMachine> declaredSet("S029ReelMachine");
static const engine::Class<S029WheelMachine, WheelMachine> declaredWheel("S029WheelMachine");
static const engine::Class<S029UIInformation, WheelUIInformation> declaredTicker("S029UIInformation");

}  // namespace tessarine

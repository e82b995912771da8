/*
 * Sets up and runs the S002 slot on top of GateSlot. One data table feeds both the slot's
 * constructor and its reel sets; play handles the two automatic states itself and passes the rest
 * on. The other methods move or hide parts around the reels: the big reel set calls ShowAllBG as
 * it starts, and hideBackground follows as reels land.
 */
#include "machines/S002/S002.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/SoundManager.h"
#include "machines/gate/GateReelMachine.h"
#include "rewards/ProcReward.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/SymbolType.h"

namespace tessarine {

const GateData& S002::data() {
  // A static inside the function is built on the first call, so the reel sets' constructors can
  // ask for it too, whichever object comes first.
  static const GateData data = [] {
    GateData gate;
    RoundData& round = gate.round;
    round.code = "S002";
    round.states = RoundData::States::of<States>();
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot};
    round.meterDigits = {21};
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music.volume = 0.4f;

    ReelSetData& set = gate.set;
    set.states = ReelSetData::States::of<GateReelMachine::States>();
    set.states.stopped = GateReelMachine::States::End;
    set.teaser.rule = ReelSetData::Teaser::Rule::Scatter;
    set.stop.keepsEarly = false;
    set.payLines = {
        .form = ReelSetData::PayLines::Form::Thin, .margin = 0.7f, .height = 0.04f, .color = {0, 1, 0.87f}};
    set.allLit = Symbol::States::Win;
    set.counter.place = {0, -240};
    set.lineSound = ReelSetData::LineSound::FirstPass;
    set.metersRiseWithoutBet = false;
    set.winPlace = {0, -290};

    gate.sideLines = set.payLines;
    // The side lines are a copy taken once payLines is complete; this changes the margin for the
    // sides alone, 0.5 against 0.7.
    gate.sideLines.margin = 0.5f;
    gate.counterAtGate = {0, -170};
    gate.counterInFreeGames = {0, -300};
    gate.counterBack = {0, -240};
    gate.countsBigTotal = false;
    return gate;
  }();
  return data;
}

void S002::Init() {
  GateSlot::Init();
  object().setScale(1.08f);
}

// Between automatic spins it waits for popups, unless the last free games ended in a big win.
void S002::play() {
  switch (GetState().as<States>()) {
    case States::DelayAuto:
      if (!WaitForSeconds(round.delayAuto)) break;
      // A true isGreaterThanWin decides alone, and ProcReadyPopup is then not called. Otherwise
      // its answer chooses: true goes on to AutoPlay, false to ReadyPopup.
      ChangeState(isGreaterThanWin || ModeSlot::Instance()->ProcReadyPopup() ? States::AutoPlay
                                                                             : States::ReadyPopup);
      break;
    case States::AutoPlay:
      if (!ProcReward::IsPopup()) GateSlot::play();
      break;
    default:
      GateSlot::play();
  }
}

void S002::OnFinishFreeGames(bool isWin) {
  startMusic();
  GateSlot::OnFinishFreeGames(isWin);
}

// ---- parts that draw over others ----

void S002::PayTableDisbleComponent() {
  reelMachine->get<engine::Mask>()->setEnabled(false);
}

void S002::PayTableEnableComponent() {
  reelMachine->get<engine::Mask>()->setEnabled(true);
}

void S002::ShowJakcpotScreen() {
  slideJackpot(-200);
}

void S002::HideJakcpotScreen() {
  slideJackpot(200);
}

void S002::slideJackpot(float height) {
  for (const auto& part : arrJackpotBG) AddTween(part, TweenMoveTo(0, height, 0, 0.5f));
}

void S002::ShowAllBG() {
  for (const auto* parts : {&arrReelMachinesLeftBg, &arrReelMachinesRightBg}) {
    for (const auto& part : *parts) part->setActive(true);
  }
}

// Set 0 has one background, hidden by whichever reel lands. A side set has two: reel 0 hides the
// right one and reel 4 the left, while reels 1 to 3 hide nothing. The right list has no entry for
// set 0, so it is shifted by one: set 2 hides right entry 1 and left entry 2. An index beyond the
// list is ignored.
void S002::hideBackground(int reelSet, int reel) {
  const bool isSideSet = reelSet > 0, isOnRight = isSideSet && reel == 0;
  if (isSideSet && reel > 0 && reel < 4) return;
  const auto& parts = isOnRight ? arrReelMachinesRightBg : arrReelMachinesLeftBg;
  const auto index = static_cast<std::size_t>(isOnRight ? reelSet - 1 : reelSet);
  if (index < parts.size()) parts[index]->setActive(false);
}

static const engine::Class<S002, GateSlot> declared("S002", [](auto& c) {
  c.field("arrReelMachinesLeftBg", &S002::arrReelMachinesLeftBg);
  c.field("arrReelMachinesRightBg", &S002::arrReelMachinesRightBg);
  c.field("arrJackpotBG", &S002::arrJackpotBG);
});

}  // namespace tessarine

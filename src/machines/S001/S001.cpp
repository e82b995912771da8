#include "machines/S001/S001.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S001/S001NeonsignEffect.h"
#include "machines/S001/S001ReelMachine.h"
#include "machines/S001/S001WheelMachine.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/UIInformation.h"
#include "slot/UIWin.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {

using Sign = S001NeonsignEffect::States;

namespace {

const RoundData& data() {
  static const RoundData round = [] {
    RoundData round;
    round.code = "S001";
    round.states = RoundData::States::of<S001::States>();
    // The reel set has the names of the other moments, the root goes through them.
    using Moments = S001ReelMachine::States;
    round.states.delayAuto = Moments::DelayAuto;
    round.states.autoPlay = Moments::AutoPlay;
    round.states.bigWin = Moments::Win;
    round.states.readyPopup = Moments::ReadyPopup;
    round.specialSymbols = {20, 21, 22};
    using Moment = RoundData::Moment;
    round.sign = {
        {Moment::Spin, Sign::None}, {Moment::Over, Sign::None},   {Moment::FreeSpin, Sign::FreeSpin},
        {Moment::Win, Sign::Win},   {Moment::FreeWin, Sign::Win}, {Moment::BigWin, Sign::BigWin},
    };
    return round;
  }();
  return round;
}

}  // namespace

S001::S001() : KitSlot(data()) {}

S001ReelMachine& S001::reels() const {
  return static_cast<S001ReelMachine&>(*reelMachine);
}

S001NeonsignEffect& S001::sign() const {
  return *reels().neonsignEffect;
}

void S001::Init() {
  KitSlot::Init();
  object().setPosition({-1, 0, 0});
  object().setScale({1.08f, 1.08f, 1});
}

void S001::startMusic() {
  SoundManager::Instance().PlayLocalBGM("bgm_basic", 0.6f, true);
}

void S001::initReelSets() {
  wheelMachine->Init(*this);
  KitSlot::initReelSets();
  neonsignEffect = reels().neonsignEffect;
  showMeters();
}

void S001::showMeters() {
  RollingMeter::showJackpots(arrUIJackpot);
}

void S001::ChangeBetting(int index) {
  KitSlot::ChangeBetting(index);
  showMeters();
}

// ---- a spin ----

void S001::OnClickSpinButton() {
  if (!GUIManager::Instance().IsShowPopup()) KitSlot::OnClickSpinButton();
}

void S001::spinStarts() {
  if (!free.runs()) reels().clearFrames();
  KitSlot::spinStarts();
}

void S001::showTotal() {
  reels().endFreeSpins();
}

// ---- celebrations, and back to the base game ----

void S001::showCelebration() {
  reelMachine->PaylineReset();
  ticker().Congratulations(0);
  KitSlot::showCelebration();
}

void S001::OnNoWinPopup() {
  if (!slotInfo().IsAutoPlay && !free.runs()) ticker().CheckPressSpinToPlay(true, 0);
  OnFinishFreeGames(false);
}

static const engine::Class<S001, KitSlot> declared("S001", [](auto& c) {
  c.field("wheelMachine", &S001::wheelMachine);
  c.field("arrUIJackpot", &S001::arrUIJackpot);
});

}  // namespace tessarine

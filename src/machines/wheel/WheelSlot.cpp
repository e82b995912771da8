/*
 * Fits the wheel, the jackpot meters and the reel frames into the course of a KitSlot spin. The
 * overrides add a step before or after the base's own, except that the total is handed to the
 * reels alone. Free spins change what is cleared at a start.
 */
#include "machines/wheel/WheelSlot.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/wheel/WheelMachine.h"
#include "machines/wheel/WheelReelMachine.h"
#include "machines/wheel/WheelUIInformation.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {

void WheelSlot::initReelSets() {
  wheelMachine->Init(*this);
  KitSlot::initReelSets();
  neonsignEffect = reels().neonsignEffect;
  showMeters();
}

void WheelSlot::showMeters() {
  RollingMeter::showJackpots(arrUIJackpot);
}

void WheelSlot::ChangeBetting(int index) {
  KitSlot::ChangeBetting(index);
  showMeters();
}

// ---- a spin ----

void WheelSlot::OnClickSpinButton() {
  if (!GUIManager::Instance().IsShowPopup()) KitSlot::OnClickSpinButton();
}

void WheelSlot::spinStarts() {
  // The free spins share the frames on the reels, so these are cleared only by a spin of the base
  // game.
  if (!free.runs()) reels().clearFrames();
  KitSlot::spinStarts();
}

void WheelSlot::showTotal() {
  reels().endFreeSpins();
}

// ---- celebrations, and back to the base game ----

void WheelSlot::showCelebration() {
  reelMachine->PaylineReset();
  ticker().Congratulations(0);
  KitSlot::showCelebration();
}

void WheelSlot::OnNoWinPopup() {
  // The hint is only for a player who has to press: not during auto play or free spins.
  if (!slotInfo().IsAutoPlay && !free.runs()) ticker().CheckPressSpinToPlay(true, 0);
  OnFinishFreeGames(false);
}

static const engine::Class<WheelSlot, KitSlot> declared("WheelSlot", [](auto& c) {
  c.field("wheelMachine", &WheelSlot::wheelMachine);
  c.field("arrUIJackpot", &WheelSlot::arrUIJackpot);
});

}  // namespace tessarine

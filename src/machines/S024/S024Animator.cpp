/*
 * Drives the animators of the character, the jackpots and the free game choice. FreeGameSelect()
 * opens a choice, ActiveButton() shows the buttons, and OnClickFreeSelectButton() takes one click,
 * stores it and hands control to the slot. showMultiplier() writes on the pot, and FreeGameEnd()
 * closes the choice's animation.
 */
#include "machines/S024/S024Animator.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S024/S024.h"
#include "machines/S024/S024UIInformation.h"

namespace tessarine {

// The first jackpot or choice has him jump for joy, free games keep him dancing, and a jackpot in them adds
// to that, until the next free game.
void S024Animator::CharacterStateChange(CharacterState state) {
  // A repeated state does nothing, so a second Win in a row fires no trigger unless another state
  // came between.
  if (state == states) return;
  states = state;
  switch (state) {
    case CharacterState::Idle:
      CharacterAni->clearBools();
      break;
    case CharacterState::Win:
      CharacterAni->setTrigger("win");
      break;
    case CharacterState::JackpotorFreeWin:
      // The first time sets freegame_or_jackpot_win. FreeGameIdle leaves that one set, so a
      // jackpot after it sets freegame_jackpot_win instead, which the next FreeGameIdle clears.
      // Idle clears both, and the sequence begins anew.
      CharacterAni->setBool(CharacterAni->getBool("freegame_or_jackpot_win") ? "freegame_jackpot_win"
                                                                             : "freegame_or_jackpot_win",
                            true);
      break;
    case CharacterState::FreeGameIdle:
      CharacterAni->setBool("freegame_jackpot_win", false);
      CharacterAni->setBool("freegame_on", true);
      break;
  }
}

void S024Animator::ShowJackpotAni(int meter) {
  // The meter must be an index into the list, as at() throws beyond its end.
  arr_JackpotAnimator.at(meter)->setTrigger("IsOn");
}

void S024Animator::FreeGameSelect() {
  // Reopens the choice for one click; the index goes back to -1 so that the last pick does not
  // carry over into the new one.
  ClickCheck = false;
  multiplier->set({});
  ani->setInteger("freegame_Index", -1);
  ani->setBool("freegame_start", true);
}

void S024Animator::ActiveButton() {
  uiInformation->FreeSelectText();
  arr_FreeClickCheck->setActive(true);
}

void S024Animator::OnClickFreeSelectButton(int index) {
  // Later clicks are dropped until FreeGameSelect() runs again, so one choice sends one pick.
  if (ClickCheck) return;
  ClickCheck = true;
  stopSound("se_free3");
  playSound("se_freepick");
  playMusic({"bgm_freebasic.mp3"});
  arr_FreeClickCheck->setActive(false);
  uiInformation->GoodLuck();  // the answer may take its time
  ani->setInteger("freegame_Index", index);
  // Must be stored before the slot is called, because the pick is asked for within that call.
  DataManager::Instance().bonusGame = index;
  slots->OnClickPickSelect();
}

void S024Animator::FreeSpinStart() {
  // Hides the buttons even when no click has done so.
  arr_FreeClickCheck->setActive(false);
}

void S024Animator::showMultiplier(int times) {
  multiplier->set(fmt::format("x{}", times));
}

void S024Animator::FreeGameEnd() {
  ani->setBool("freegame_start", false);
}

static const engine::Class<S024Animator, ClipSounds> declared("S024Animator", [](auto& c) {
  c.field("arr_FreeClickCheck", &S024Animator::arr_FreeClickCheck);
  c.field("arr_JackpotAnimator", &S024Animator::arr_JackpotAnimator);
  c.field("CharacterAni", &S024Animator::CharacterAni);
  c.field("multiplier", &S024Animator::multiplier);
  c.field("slots", &S024Animator::slots);
  c.field("uiInformation", &S024Animator::uiInformation);
  c.method("ActiveButton", &S024Animator::ActiveButton);
  c.method("OnClickFreeSelectButton", &S024Animator::OnClickFreeSelectButton);
  c.method("FreeSpinStart", &S024Animator::FreeSpinStart);
});

}  // namespace tessarine

/*
 * Passes the machine's moments to two animators as flags and triggers, and starts sounds, a glow
 * and a count when their clips call back. The end of free games runs through it: FreeGameEndPopup
 * writes the total and fires its trigger, FreeGameTotalPayout counts it, and
 * SlotChageState_FreeGameResult moves the slot on.
 */
#include "machines/S054/S054Animator.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S054/S054.h"
#include "machines/S054/S054ReelLineEffect.h"
#include "machines/S054/S054ReelMachine.h"
#include "machines/S054/S054ReelSpinSound.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

constexpr int totalDigits = 13;

}  // namespace

void S054Animator::SetRespinCount(int count) {
  aniEvent->setInteger("IsRespinCount", count);
}

void S054Animator::RespinEvent(bool active) {
  aniEvent->setBool("IsRespin", active);
}

void S054Animator::WinFree() {
  aniEvent->setTrigger("IsFreeGame");
}

void S054Animator::SetGameMode(bool freeGame) {
  aniMode->setBool("IsFreespin", freeGame);
}

void S054Animator::FreeGameEndPopup() {
  // Written before the trigger, so the popup doesn't open with an earlier amount.
  textCredit->set(Util::Long_ShortFormatNumber(slotInfo().FreeGamesTotalPayout, totalDigits));
  aniEvent->setTrigger("IsBonusWin");
}

void S054Animator::ShowBonusPopup() {
  aniEvent->setTrigger("Event_BonusWin");
}

void S054Animator::ReSpinBGMSoundStart() {
  reelmachine->reelSpinSound->ReSpinSoundPlay();
}

void S054Animator::FristReelLineEffect() {
  playSound("06_GENIE_BURN_VURADOZUR.ogg");
  // Glows are numbered from 0, so 1 belongs to the second reel.
  reelmachine->glows.at(1)->Show();
}

void S054Animator::FreeGameTotalPayout() {
  total_.start(textCredit, {.to = slotInfo().FreeGamesTotalPayout,
                            .digits = totalDigits,
                            .sound = "01_COIN_LOOP_VURADOZUR",
                            .doubles = myInfo().UseItemBooster(),
                            .badge = ani_multiply});
}

void S054Animator::SlotChageState_FreeGameResult() {
  // S054::play() has put the slot on None to wait for the popup, and this call takes it out of
  // that wait.
  S054ReelMachine::slots->ChangeState(S054::States::FreeGamesBigWin);
}

// Clips reach the methods by these strings, so a spelling changed here has to change in the clips
// as well.
static const engine::Class<S054Animator, ClipSounds> declared("S054Animator", [](auto& c) {
  c.field("reelmachine", &S054Animator::reelmachine);
  c.field("aniEvent", &S054Animator::aniEvent);
  c.field("aniMode", &S054Animator::aniMode);
  c.field("textCredit", &S054Animator::textCredit);
  c.field("ani_multiply", &S054Animator::ani_multiply);
  c.method("ShowBonusPopup", &S054Animator::ShowBonusPopup);
  c.method("ReSpinBGMSoundStart", &S054Animator::ReSpinBGMSoundStart);
  c.method("FristReelLineEffect", &S054Animator::FristReelLineEffect);
  c.method("FreeGameTotalPayout", &S054Animator::FreeGameTotalPayout);
  c.method("SlotChageState_FreeGameResult", &S054Animator::SlotChageState_FreeGameResult);
});

}  // namespace tessarine

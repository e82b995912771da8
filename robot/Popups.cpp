/*
 * Judges from the game's state whether it waits for the player, and presses away what stands in
 * between. screenRests() relies on machineRests() once a machine is open; greet() plays second by
 * second, asks screenRests() and lets answerPopup() press until the calm has lasted.
 */
#include "Popups.h"

#include "engine/Input.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "rewards/ProcReward.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

using namespace engine;
using namespace tessarine;

bool machineRests() {
  const auto slot = info_obj::GetGoSlot();
  const SlotInfo& info = slotInfo();
  if (!slot) return false;
  // One without bets never says that a spin may start, and counts no coins.
  const bool isPaid = !slot->uiNumber || (info.IsStartSpin && myInfo().OldChip == myInfo().Chip());
  return isPaid && !info.IsAutoPlay && !info.IsRemainFreeGames() && !info.IsRemainBonusGames() &&
         !slot->isWin && ModeSlot::Instance()->GetTypeButton() == UIButton::SpinPress &&
         !ProcReward::IsPopup() && !ProcPopup::is_process && !ProcPopup::IsHavePopup();
}

bool screenRests() {
  const auto& flight = GUIManager::Instance().uiCoinDirection;
  if (ProcReward::IsPopup() || ProcPopup::is_process || ProcPopup::IsHavePopup() || flight->IsProcess() ||
      info_game::lv_up_now || info_game::vip_lv_up_now || *info_game::lv_up_get_coin != 0) {
    return false;
  }
  if (*ProcMode::mode == Def::MODE_LOBBY) {
    // While a slot object is still there, the change to the lobby isn't over, whatever the mode
    // says.
    return !info_obj::GetGoSlot() && *ModeLobby::mode == ModeLobby::MODE_IDLE;
  }
  return *ProcMode::mode == Def::MODE_SLOT && machineRests() && !ModeSlot::Instance()->IsExitGameStart();
}

std::string answerPopup(Evening& evening) {
  // The order is the preference: with COLLECT and CLOSE both in sight, COLLECT is pressed. A word
  // that is seen but can't be pressed leads on to the next.
  for (const std::string word :
       {"COLLECT", "NO THANKS", "GOT IT", "OK", "CLOSE", "Close", "btn_Close", "btn_X", "btn_spin"}) {
    if (evening.seen(word) && evening.press(word, 0.05f)) return word;
  }
  return {};
}

void greet(Evening& evening) {
  constexpr double longest = 90;
  constexpr int calm = 2;  // seconds without anything new
  const double begin = evening.time();
  int unanswered = 0;
  for (int rested = 0; rested < calm;) {
    evening.play(1);
    if (!evening.running()) throw std::runtime_error("the game has ended");
    if (evening.time() - begin > longest) throw std::runtime_error("no end of popups");
    // One restless second sets the count back to zero, so the two calm seconds have to follow each
    // other.
    rested = screenRests() ? rested + 1 : 0;
    if (!ProcReward::IsPopup() || !answerPopup(evening).empty()) {
      // Counts seconds in a row in which a reward popup found no answer; Back follows at the
      // fifth, the tenth and so on.
      unanswered = 0;
    } else if (++unanswered % 5 == 0) {  // a picture for a button, or none at all
      evening.press(Key::Back, 0);
    }
  }
}

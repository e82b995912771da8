/*
 * Shows the popups of the features and runs two count-ups: result_ for the final free game win and
 * total_ for the sum that grows during the run. ShowFreeSpinResult stores the amount, and
 * StartShowWin, called by name from the clip, begins counting it. The animator flags stay set
 * until they are cleared, while the triggers run their clips once.
 */
#include "machines/S041/S041Popup.h"

#include <utility>

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S041Popup::created() {
  ani = get<engine::Animator>();
  setShown(find("BonusWin_Popup/Text(Amount)_BG/Text(Skip)"), false);
}

void S041Popup::ShowPopup(PopupType type) {
  const std::string games = std::to_string(slotInfo().FreeGamesCount);
  switch (type) {
    case PopupType::None:
      HideAll();
      break;
    case PopupType::FreeSpin:
      // A new run counts its total from zero again.
      shownTotal_ = 0;
      freeGame_text->set(games);
      ani->setTrigger("IsFreeSpin");
      break;
    case PopupType::Remaining:
      Remaining_text->set(games);
      ani->setTrigger("IsRemaining");
      break;
    case PopupType::NormalWin:
      ani->setBool("IsWin", true);
      break;
    case PopupType::BonusWin:
      ani->setBool("IsBonusWin", true);
      break;
    case PopupType::ReSpin:
      ani->setTrigger("IsReSpin");
      break;
  }
}

void S041Popup::HideAll() {
  ani->clearBools();
}

void S041Popup::HideWinPopup(bool bonus) {
  ani->setBool(bonus ? "IsBonusWin" : "IsWin", false);
  // The normal win's text may still have a tween running, which would go on behind the closed
  // popup.
  if (!bonus) KillTween(Win_Text->object());
}

// ---- what the free games have brought ----

void S041Popup::ShowFreeSpinResult(std::uint64_t winChip) {
  won_ = winChip;
  isCountDue_ = true;
  BonusWin_text->set("0");
  ShowPopup(PopupType::BonusWin);
}

void S041Popup::StartShowWin() {
  // The exchange clears the mark as it reads it, so a second call, from the clip or from a tap,
  // does not restart the count.
  if (!std::exchange(isCountDue_, false)) return;
  result_.start(BonusWin_text, {.to = won_,
                                .sound = "se_wincount",
                                .doubles = myInfo().UseItemBooster(),
                                .badge = ani_multiply,
                                .done = {this, [this] {
                                           // The popup stays for 1.5 seconds after the count has
                                           // ended.
                                           after(object(), 1.5f, {this, [this] { HideWinPopup(true); }});
                                         }}});
}

void S041Popup::WinCountSkip() {
  // A tap may come before the clip has started the count; starting it here gives skip something to
  // finish.
  StartShowWin();
  result_.skip();
}

// ---- the total, as it grows ----

void S041Popup::ShowFreeTotalWin(std::uint64_t totalWinChip) {
  // Each call counts on from the last total and stores the new one: after 300, a call with 500
  // runs from 300 to 500.
  total_.start(FreeTotalWin_Text, {.from = std::exchange(shownTotal_, totalWinChip),
                                   .to = totalWinChip,
                                   .seconds = 1.5f,
                                   .sound = "se_wincount"});
}

void S041Popup::FreeWinSkip() {
  total_.skip();
}

void S041Popup::SwapMachineBotton() {
  const bool isFree = slotInfo().IsRemainFreeGames();
  // Cleared on the way into free games but left alone on the way out.
  if (isFree) FreeTotalWin_Text->set("0");
  FreeGameSwap_ani->setBool("IsFreeGame", isFree);
  FreeGameSwap_ani->setBool("IsFreeEnd", !isFree);
}

static const engine::Class<S041Popup> declared("S041Popup", [](auto& c) {
  c.field("freeGame_text", &S041Popup::freeGame_text);
  c.field("Remaining_text", &S041Popup::Remaining_text);
  c.field("BonusWin_text", &S041Popup::BonusWin_text);
  c.field("Win_Text", &S041Popup::Win_Text);
  c.field("FreeTotalWin_Text", &S041Popup::FreeTotalWin_Text);
  c.field("FreeGameSwap_ani", &S041Popup::FreeGameSwap_ani);
  c.field("ani_multiply", &S041Popup::ani_multiply);
  c.method("StartShowWin", &S041Popup::StartShowWin);
  c.method("WinCountSkip", &S041Popup::WinCountSkip);
  c.method("SwapMachineBotton", &S041Popup::SwapMachineBotton);
});

}  // namespace tessarine

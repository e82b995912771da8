/*
 * Runs a player's stay at a room's machine, one frame at a time. Process takes a packet, reports
 * the end of free games, checks for idleness, shows new room data, drives the wheel and last of
 * all looks for a lost line. A lost line leads to a retry question, whose new request goes out
 * through RoomEntry and is answered in takeAnswer, or straight to leave(). While is_reconnect is
 * set the question isn't asked anew each frame, and info_rush::is_force_close turns a closed
 * socket into an exit instead of a question.
 */
#include "jackpot_rush/ProcJrRush.h"

#include "engine/Clock.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/SoundManager.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/ProcRushRank.h"
#include "jackpot_rush/ProcRushWheel.h"
#include "jackpot_rush/RoomEntry.h"
#include "jackpot_rush/info_rush.h"
#include "shell/GUIManager.h"
#include "shell/PopupTable.h"
#include "shell/ProcCmmPopup.h"
#include "shell/ProcPopup.h"
#include "shell/UIPopup.h"
#include "slot/ModeSlot.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

constexpr float welcome = 2.5f;  // seconds before the first popups

bool isPlaying() {
  return ProcMode::mode == Def::MODE_SLOT && !ModeSlot::Instance()->is_exit;
}
bool hasFreeGames() {
  return slotInfo().IsRemainFreeGames() || slotInfo().IsRemainBonusGames();
}

}  // namespace

void ProcJrRush::Init() {
  is_reconnect = is_not_spin = is_ranked = false;
  info_rush::wheel->mode = 0;
  go_welcome->setActive(false);
  go_welcome->setActive(true);  // from its beginning
  SoundManager::Instance().PlayLocal("vo_jackpotrush00", false);
  ProcTimer::RegistTimer(welcome, cb_init_popups);
  // Idle time counts from the entry; a time left from an earlier stay could bring the notice up at
  // once.
  info_rush::time_still_spin = engine::Clock::realNow();
}

// The first key is stored before its popup is queued, so jr_info comes once for these settings.
// TouchGuide is only tested here, so it is queued at each entry until its key is set elsewhere.
void ProcJrRush::cb_init_popups(engine::Value) {
  constexpr const char* known = "FirstJackpotRush";
  if (!engine::Settings::has(known)) {
    engine::Settings::set(known, "ok");
    engine::Settings::flush();
    ProcPopup::Insert("jr_info");
  }
  if (!engine::Settings::has("TouchGuide")) ProcPopup::Insert("TouchGuide");
}

void ProcJrRush::Close() {
  // A player who leaves within the welcome's 2.5 seconds would otherwise get these popups on the
  // next screen.
  ProcTimer::ClearTimerCallback(cb_init_popups);
  RoomEntry::End();
  HideStillPlaying();
  go_welcome->setActive(false);
  info_rush::wheel->mode = 0;
  info_rush::wheel->is_end_pick = false;  // of this room
}

void ProcJrRush::Process() {
  if (info_rush::sock_game->is_connect) {
    const auto text = info_rush::sock_game->Recv();
    if (text && ProcJrNetwork::Process(*text) == "G2C_room_enter") takeAnswer();
  }
  // is_not_spin follows hasFreeGames, so the packet goes out once, in the frame where the games
  // have run out, and not when they begin.
  if (hasFreeGames() != *is_not_spin) {
    is_not_spin = !*is_not_spin;
    if (!is_not_spin) ProcJrNetwork::ChangePossibleSpin();
  }
  // A failed request asks first. Its question shares a panel with the room's, and all other requests wait.
  if (GUIManager::Instance().uiPopup->object().active()) return;
  ProcStillPlaying();
  // Tested after ProcStillPlaying, which may itself have left the machine.
  if (!isPlaying()) return;
  // The flag stays set until the data can be shown, so what arrives during a spin or free games is
  // put off, not lost.
  if (info_rush::is_new_slot_data && !hasFreeGames() && is_refresh) applyRoom();
  ProcRushWheel::Process();
  if (is_reconnect || info_rush::sock_game->is_connect) return;
  const auto slot = info_obj::GetGoSlot();
  // With the slot's JackpotWheel set there is no retry: a lost line ends the visit.
  if ((slot && slot->JackpotWheel) || info_rush::is_force_close) return leave();
  is_reconnect = true;
  num_retry = 0;
  PopupRetry();
}

void ProcJrRush::applyRoom() {
  info_rush::is_new_slot_data = false;
  ProcRushRank::ApplyData();
  // Only the first data of a stay opens the small panel. Later data must not, or it would shut a
  // full list the player has open.
  if (!std::exchange(*is_ranked, true)) {
    ProcRushRank::SetMode(ProcRushRank::MODE_STEP_1);
    ProcRushRank::Show();
  }
  // Who comes out of long free games may be too late to pick.
  const bool isPicking = info_rush::ranks->state == "wheel_pick" && !info_rush::wheel->is_end_pick;
  if (isPicking) EnterRush();
}

// ---- the wheel ----

void ProcJrRush::EnterRush() {
  Debug::Log("EnterRush");
  info_jr_wheel& wheel = info_rush::wheel;
  // Room data can come again while the wheel is up; a second start would wipe the picks made so
  // far.
  if (wheel.mode != 0) return;
  wheel.result_pick = -1;
  wheel.is_end_pick = false;
  wheel.Clear();
  wheel.mode = 1;
  // Moves the popup layer out of view for the wheel's time; ResumeBetting puts it back.
  info_obj::pn_popup->setPosition({-10000, 0});
  while (const auto coins = engine::Scene::find("vfx_coin_bigwin")) coins->setActive(false);
  ProcRushWheel::PickStart();
}

void ProcJrRush::ResumeBetting() {
  if (ProcMode::mode != Def::MODE_SLOT) return;
  info_obj::pn_popup->setPosition({});
  info_rush::wheel->mode = 0;
  ProcRushRank::Show();
  ProcRushWheel::PickEnd();
}

// ---- idle players ----

void ProcJrRush::ProcStillPlaying() {
  if (!isPlaying()) return;
  const double now = engine::Clock::realNow();
  const ModeSlot& screen = *ModeSlot::Instance();
  // A wheel in progress or a spin button in another state counts as activity, so idle time grows
  // only while the machine waits for a spin.
  if (info_rush::wheel->mode != 0 || screen.GetTypeButtonNoPopup() != UIButton::SpinPress)
    info_rush::time_still_spin = now;
  const double idle = now - *info_rush::time_still_spin;
  const float limit = info_rush::time_cut_no_action;  // 0: the room has told none
  if (limit <= 0 || idle < *info_rush::time_disp_still_play) return HideStillPlaying();
  go_still_playing->setActive(true);
  tf_eff->setActive(true);
  tf_eff->setWorldPosition(screen.GetUIButton()->arrSpinButton.front()->object().worldPosition());
  // With a limit of 120 and 75.4 seconds idle, 44.6 is cut to 44 and shown as 00:44. The max keeps
  // the frame that passes the limit from showing a negative time.
  const int left = std::max(0, static_cast<int>(limit - idle));
  left_time->set(fmt::format("Limit Time {:02}:{:02}", left / 60, left % 60));
  if (idle < limit) return;
  ProcJrNetwork::ForceCloseRoom();
  leave();
}

void ProcJrRush::HideStillPlaying() {
  go_still_playing->setActive(false);
  tf_eff->setActive(false);
}

void ProcJrRush::CutFront() {
  info_rush::time_still_spin = engine::Clock::realNow() - 90;
}

// ---- a lost line ----

void ProcJrRush::PopupRetry() {
  // Also the failure callback of cb_retry, so it can run long after the request, when the machine
  // is already closing.
  if (!isPlaying()) return;
  num_retry += 1;
  GUIManager::Instance().HideLoading();
  ProcCmmPopup::PopupChoose("CONNECTION LOST", "The connection was lost,\nPlease try again", "RETRY", "CLOSE",
                            cb_retry, cb_close);
}

void ProcJrRush::cb_retry() {
  if (!isPlaying()) return;
  GUIManager::Instance().ShowLoading();
  RoomEntry::ConnectRoom(ProcJrNetwork::RoomReconnect, PopupRetry);
}

void ProcJrRush::takeAnswer() {
  // Stops the waiting timer first; otherwise it would close the socket and report a failure after
  // the answer has come.
  RoomEntry::End();
  GUIManager::Instance().HideLoading();
  if (ProcJrNetwork::result_ec == 0) {
    is_reconnect = false;
  } else if (num_retry == 0) {
    PopupRetry();
  } else {
    RoomEntry::PopupError({"Uh oh", "Your connection has\nbeen lost.", "CLOSE"}, cb_close);
  }
}

void ProcJrRush::cb_close() {
  if (!isPlaying()) return;
  // With this false and is_force_close true, the last check in Process goes to leave() and not to
  // another question.
  is_reconnect = false;
  info_rush::is_force_close = true;
  ProcJrNetwork::CloseRoomNull();  // as a lost line, which is seen to in the next frame
}

// Only begins the exit. Close() follows when RushEvent sees the screen change.
void ProcJrRush::leave() {
  is_reconnect = false;
  RoomEntry::End();
  GUIManager::Instance().HideLoading();
  info_rush::is_force_close = true;
  ProcPopup::ClearPopup();
  for (const char* popup : {"UserLvUp", "VipLvUp"}) PopupRow::find(popup)->settle({});  // with their coins
  ProcRushWheel::PickEnd();
  ProcInGame2xBooster::Remove2xBooster();
  ModeSlot::Instance()->IsExitGameStart(true);  // no spin under the fade
  ModeSlot::Instance()->RealClose();
}

}  // namespace tessarine

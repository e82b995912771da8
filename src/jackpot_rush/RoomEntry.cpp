/*
 * Holds one attempt to enter a room as two callbacks and a timer. connect_ok runs cb_enter;
 * connect_fail and the time-out run cb_failed. The timer goes on after the socket has opened, so
 * the caller has to call End when the answer arrives.
 */
#include "jackpot_rush/RoomEntry.h"

#include "foundation/Debug.h"
#include "foundation/ProcTimer.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/info_rush.h"
#include "shell/ProcCmmPopup.h"

namespace tessarine {

constexpr float patience = 30;  // seconds

void RoomEntry::ConnectRoom(engine::Callback<> enter, engine::Callback<> failed) {
  // Drops an earlier attempt first, or its timer could fail this one.
  End();
  cb_failed = std::move(failed);
  ProcTimer::RegistTimer(patience, connect_time_out);
  // cb_enter stays empty here, so a later End leaves the open socket alone.
  if (info_rush::sock_game->is_connect) return enter();
  cb_enter = std::move(enter);
  // The slot list must have been received by now: front() needs an entry.
  const info_rush_slot& server = info_rush::slots->front();
  info_rush::sock_game->Connect(server.ip, server.port, connect_ok, connect_fail);
}

void RoomEntry::End() {
  ProcTimer::ClearTimerCallback(connect_time_out);
  cb_failed = nullptr;
  if (std::exchange(*cb_enter, {})) info_rush::sock_game->CloseNull();
}

void RoomEntry::connect_ok() {
  Debug::Log("connect room success");
  ProcJrNetwork::InitTime();
  engine::runOnce(*cb_enter);
}

void RoomEntry::connect_fail() {
  Debug::Log("connect room failed");
  ProcTimer::ClearTimerCallback(connect_time_out);
  cb_enter = nullptr;
  engine::runOnce(*cb_failed);
}

void RoomEntry::connect_time_out(engine::Value) {
  Debug::Log("connect room time out");
  // Cleared before cb_failed runs, since that may start a new attempt.
  cb_enter = nullptr;
  info_rush::sock_game->CloseNull();
  engine::runOnce(*cb_failed);
}

void RoomEntry::PopupError(const Notice& other, engine::Callback<> closed) {
  constexpr int full = -203, wheelRuns = -204;
  Notice notice = other;
  if (ProcJrNetwork::result_ec == full) notice = {"", "The selected room is\ncurrently full", "CLOSE"};
  if (ProcJrNetwork::result_ec == wheelRuns)
    notice = {"", "Jackpot Rush Chance is in\npregress.\nPlease try again shortly.", "CLOSE"};
  ProcCmmPopup::Popupconfirm(notice.title, notice.text, notice.button, std::move(closed));
}

}  // namespace tessarine

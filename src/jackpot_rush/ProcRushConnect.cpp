/*
 * Reads the maintenance schedule of the event and acts on it. Download starts a query, Process
 * passes its text to apply, and apply either closes the lobby socket at once or registers Event
 * for later. Event slides a warning when it is given a text; without one it carries out the cut,
 * or leaves it in is_server_cut for IsCutOut while the wheel is open.
 */
#include "jackpot_rush/ProcRushConnect.h"

#include "engine/Json.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/info_rush.h"
#include "lobby/ProcSlideMsg.h"
#include "protocol/Maintenance.h"
#include "protocol/ProcQuery.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/Slot.h"

namespace tessarine {

void ProcRushConnect::Download() {
  is_server_cut = false;
  const std::string url = Config::url_json_data() + "json/check_jr_" + Config::listName();
  Debug::Log("balance url - " + url);
  ProcQuery::Cancel(idx_query);
  idx_query = ProcQuery::LoadQuery(url);
}

void ProcRushConnect::Process() {
  if (*idx_query == -1 || !ProcQuery::IsComplete(idx_query)) return;
  // The index is given up before the result is looked at, so a result is handled once, even a
  // failed one.
  const int query = std::exchange(*idx_query, -1);
  if (ProcQuery::IsError(query)) return;
  const std::string text = ProcQuery::GetResultUtf8(query).value_or("");
  if (!ProcUtil::IsErrorRespons(text)) apply(text);
}

void ProcRushConnect::apply(const std::string& schedule) {
  engine::Json file;
  try {
    file = engine::Json::parse(schedule);
  } catch (const engine::JsonError& error) {
    Debug::Log(std::string("ProcRushConnect - ") + error.what());
  }
  GUIManager& gui = GUIManager::Instance();
  const bool isFile = file.kind() == engine::Json::Kind::Object;
  if (!isFile || ProcUtil::IsVersionHigh(ProcUtil::GetJson_string(file.find("version"))))
    return gui.HideLoading();
  // Done only for a file that has been accepted: a failed or unusable one leaves the earlier
  // timers standing.
  ProcTimer::ClearTimerCallback(Event);  // of an earlier file: the maintenance may be off, or later
  const auto start = ProcUtil::ParsingTimeKorean(ProcUtil::GetJson_string(file.find("start")));
  const auto end = ProcUtil::ParsingTimeKorean(ProcUtil::GetJson_string(file.find("end")));
  const std::int64_t now = ProcUtil::GetUnixTimeUtc();
  // With start 1000 and end 4600: at 5000 nothing happens, at 2000 the notice comes at once, and
  // at 400 Event is registered with 600 to go.
  if (!start || !end || *end < now) return;
  if (*start <= now) {
    gui.HideLoading();
    info_rush::sock_lobby->CloseNull();  // no rooms are offered
    return ProcPopup::Insert("jr_Maintenance");
  }
  registMaintenance(*start - now, Event);
}

void ProcRushConnect::Event(engine::Value str) {
  Debug::LogWarning("Event - " + (str.none() ? std::string() : str.as<std::string>()));
  if (!str.none()) return slideWarning(str);
  ProcSlideMsg::Hide();
  const auto slot = info_obj::GetGoSlot();
  if (slot && slot->JackpotWheel) {
    is_server_cut = true;
  } else {
    KickJrRush();
  }
}

void ProcRushConnect::KickJrRush() {
  Debug::LogWarning("KickJrRush");
  ProcJrNetwork::ForceCloseRoom();
  ProcJrNetwork::CloseLobby();
}

void ProcRushConnect::IsCutOut() {
  // The exchange clears the flag, so a second call does nothing.
  if (std::exchange(*is_server_cut, false)) KickJrRush();
}

void ProcRushConnect::ClearEvent() {
  ProcSlideMsg::Hide();
  ProcTimer::ClearTimerCallback(Event);
}

}  // namespace tessarine

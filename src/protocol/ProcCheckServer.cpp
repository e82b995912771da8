/*
 * Fetches the server-balance file for the title, hands it to info_balance and watches the
 * announced maintenance. Init() starts the download, and repeated calls of Process() wait for it,
 * follow a switch to the beta server with a second download, or report a lost connection.
 * ProcRegist() belongs after that, since its timer reads the maintenance times which the file has
 * filled in.
 */
#include "protocol/ProcCheckServer.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "protocol/Maintenance.h"
#include "protocol/ProcQuery.h"
#include "shell/GUIManager.h"
#include "shell/ModeTitle.h"

namespace tessarine {

namespace {

// The file's text, or none when the server gave something else.
bool takeOver(const std::string& text, bool& goesToBeta) {
  if (ProcUtil::IsErrorRespons(text)) return false;
  try {
    // An exception from a malformed file becomes false, so Process() treats it like a failed
    // download.
    goesToBeta = info_balance::Init(text);
    return true;
  } catch (const std::exception& error) {
    Debug::LogError(std::string("ProcCheckServer - ") + error.what());
    return false;
  }
}

}  // namespace

void ProcCheckServer::SetMode(int m) {
  s_iMode = m;
  Debug::Log("ProcCheckServer Mode : " + std::to_string(m));
}

void ProcCheckServer::Init() {
  Debug::Log("ProcCheckServer::Init()");
  Query();
  SetMode(MODE_GET_DATA);
}

void ProcCheckServer::Query() {
  const std::string url = Config::url_json_data() + "json/info_" + Config::listName();
  Debug::Log("balance url - " + url);
  idx_query = ProcQuery::LoadQuery(url);
}

void ProcCheckServer::Process() {
  // The mode lets a result be taken only once: after success or failure it is MODE_WAIT, and
  // further calls return here.
  if (s_iMode != MODE_GET_DATA || !ProcQuery::IsComplete(idx_query)) return;
  bool goesToBeta = false;
  if (ProcQuery::IsError(idx_query) ||
      !takeOver(ProcQuery::GetResultUtf8(idx_query).value_or(""), goesToBeta)) {
    if (ModeTitle::Instance()) ModeTitle::Instance()->ConnectionLost();
    SetMode(MODE_WAIT);
  } else if (goesToBeta) {
    Debug::Log("force beta");
    info_game::is_force_beta = true;
    Config::a().urlType = UrlType::AWS_BETA;
    // The mode stays MODE_GET_DATA and idx_query now names the new download, so the next calls
    // wait for the beta file in the same way.
    Query();
  } else {
    SetMode(MODE_WAIT);
  }
}

void ProcCheckServer::ProcRegist() {
  Debug::Log("ProcCheckServer::ProcRegist()");
  SetMode(MODE_END);
  ProcBundles::Init();
  if (!info_game::is_developper) RegistTimer();
}

void ProcCheckServer::RegistTimer() {
  ProcTimer::ClearTimerCallback(Event);  // of an earlier sign-in: the maintenance may be off, or later
  const std::vector<std::string>& check = info_balance::arrServerCheck;
  if (check.size() < 4) return;
  const auto start = ProcUtil::ParsingTimeKorean(check[0]), end = ProcUtil::ParsingTimeKorean(check[1]);
  if (!start || !end) return;
  // With now = 1000, start = 1600 and end = 5000, left is 600 and the timers are set. With start =
  // 900, left is -100 and the notice shows at once. With end = 950 the maintenance is over and
  // nothing happens.
  const std::int64_t now = ProcUtil::GetUnixTimeUtc(), left = *start - now;
  Debug::Log("server check left - " + std::to_string(left));
  if (*end < now) return;
  if (left <= 0) return ErrorServerCheck();
  registMaintenance(left, Event);
}

void ProcCheckServer::Event(engine::Value str) {
  // The timer's value tells the two cases apart: none means that the maintenance begins, anything
  // else is a warning to show before it.
  if (str.none()) return ErrorServerCheck();
  slideWarning(str);
}

void ProcCheckServer::ErrorServerCheck() {
  Debug::Log("ProcCheckServer::ErrorServerCheck()");
  GUIManager& gui = GUIManager::Instance();
  gui.HideLoading();
  gui.HideLoadingpercent();
  const std::vector<std::string>& check = info_balance::arrServerCheck;
  // Entries 2 and 3 hold the notice's text. A shorter list has no full notice, so the built-in one
  // is used.
  const std::string notice = check.size() < 4 ? "The server is under maintenance.\n\nPlease try again later."
                                              : check[2] + "\n\n" + check[3];
  gui.ShowPopup(PopupType::ServerOff, TitleType::Notice, notice, {}, "OK");
  SetMode(MODE_CHECK_SERVER);
}

}  // namespace tessarine

/*
 * Brings the app from its first frame to the lobby through three state machines that Process
 * advances per frame: the screen (iMode), the sign-in and the queries. The screen waits for the
 * server check and the picture list, which lets the sign-in start; a successful sign-in sends the
 * lobby's queries. The lobby opens once the bar is full, sign-in and queries have succeeded and
 * the picture cache is ready. Failures lead to ConnectionLost, which offers a retry. Progress
 * totals are queued along the way and reported to the server.
 */
#include "shell/ModeTitle.h"

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "engine/Template.h"
#include "engine/Web.h"

#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/VersionSetter.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/SocialManager.h"
#include "protocol/NetManager.h"
#include "protocol/PacketText.h"
#include "protocol/ProcAccount.h"
#include "protocol/ProcCheckServer.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/ProcQuery.h"
#include "protocol/TaskQuery.h"
#include "rewards/ProcJackpotInfo.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/Dissolve.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/UILoading.h"
#include "slot/SlotList.h"

namespace tessarine {
namespace {

// The parts add up to 100. Step 0 is the sending of the queries and step i + 1 is the query at
// index i, so LobbyQueries may hold no more than three unless this array and is_on grow with it.
constexpr std::array inc_protage{70, 10, 10, 10};  // percent of the loading bar, by step
constexpr std::int64_t neededSpace = 30'000'000;   // bytes
// Measured from Init; after it the sign-in goes on with whichever ids are there.
constexpr double patienceForIds = 10;              // seconds for ids of phone services that may never come

UILoading& loading() {
  return *GUIManager::Instance().uiLoading;
}

}  // namespace

void ModeTitle::m_iMode(int value) {
  Debug::Log("m_iMode - " + std::to_string(value));
  iMode = value;
}
void ModeTitle::mode_login(int value) {
  Debug::Log("m_iMode_login - " + std::to_string(value));
  m_iMode_login = value;
}
void ModeTitle::mode_query(int value) {
  Debug::Log("m_iMode_query - " + std::to_string(value));
  m_iMode_query = value;
}
void ModeTitle::SetMode(int m) {
  m_iMode(m);
  Debug::Log("ModeTitle::SetMode() - " + std::to_string(m));
}

// Sets everything back, since the title can be entered again in the same run. The server address
// is chosen before any request goes out, and the three modes start at their first states.
void ModeTitle::Init() {
  goBtnStart = info_obj::pn_title->find("btn_start");
  goBtnStart->setActive(false);
  if (!Config::Inside_Server()) Config::a().urlType = UrlType::AWS_LIVE;
  // Comes after the default, so a stored choice of beta wins over live.
  if (engine::Settings::has("connect_beta_server")) Config::a().urlType = UrlType::AWS_BETA;
  NetManager::Instance().AllClearRequest();
  info_obj::pn_lobby->setActive(false);
  info_obj::pn_title->setActive(false);  // it may still fade
  info_obj::pn_title->setActive(true);
  if (ProcUtil::IsDisConnect()) ConnectionLost();

  // Cleared together with progress and que_progress; steps left from an earlier run would make the
  // bar jump and spoil the reported totals.
  is_on = {};
  info_game::is_force_beta = false;
  info_balance::Clear();
  progress = 0;
  que_progress.clear();
  Debug::Log("ModeLoad Start");
  // Goes with EventSystem(false) below: touches are off until Process sees that the splash screen
  // has gone.
  is_stop_input = true;
  mode_login(MODE_LOGIN_READY_DATA);
  mode_query(MODE_QUERY_READY);
  waitsForIds = engine::Clock::now();

  info_game::is_developper = ProcUtil::IsDeveloper();
  GUIManager::Instance().EventSystem(false);
  GetUUID();
  DataManager::Instance().newUUID = engine::Device::facts().id;
  Debug::Log("ANDROID New UUID - " + DataManager::Instance().newUUID);
  myInfo().LocalDataLoad(true);
  ProcCheckServer::Init();
  TaskQuery::Init();
  loading().maxpercent(0);
  GUIManager::Instance().ShowLoading();
  GUIManager::Instance().ShowLoadingpercent();
  SetMode(MODE_LOAD_BALANCE);
  RegistSound();
  info_game::is_enter = false;
  // Kept for the whole start, so the progress reports of one start carry the same time.
  info_game::start_time = engine::Clock::text("MM/dd/yyyy HH:mm:ss", engine::Clock::utcNow());
}

void ModeTitle::GetUUID() {
  DataManager::Instance().UUID = engine::Device::facts().advertisingId;
}

// Sorts the built-in clips by name: "bgm_lobby" goes to the music, a name without "bgm_" to the
// effects. A name that is already registered keeps its clip, so a second call replaces nothing.
void ModeTitle::RegistSound() {
  auto& sounds = SoundManager::Instance();
  for (const std::string& path : engine::Resources::folder("Sounds/")) {
    const engine::SoundClip clip = engine::Resources::sound(path);
    if (!clip) continue;
    const std::string& name = engine::soundName(clip);
    if (sounds.lobby_clip.contains(name) || sounds.lobby_bgms.contains(name)) continue;
    (name.starts_with("bgm_") ? sounds.lobby_bgms : sounds.lobby_clip)[name] = clip;
  }
}

// The order matters: sign-in and queries move first, so a total they add is reported in the same
// frame and the screen below sees their newest state. Without internet, or while the server check
// is running, the whole frame is skipped.
void ModeTitle::Process() {
  if (iMode == MODE_NO_INTERNET) return Debug::Log("ModeTitle::Process() - MODE_NO_INTERNET");
  if (is_stop_input && !engine::Device::facts().splash) {
    is_stop_input = false;
    GUIManager::Instance().EventSystem(true);
  }
  if (ProcCheckServer::mode() == ProcCheckServer::MODE_CHECK_SERVER) {
    return Debug::Log("ModeTitle::Process() - MODE_CHECK_SERVER");
  }
  if (!ProcReward::IsPopup() && !loading().object().active()) loading().setActive(true);
  ProcLogin();
  ProcCheckServer::Process();
  if (m_iMode_login == MODE_LOGIN_SUCCESS) ProcMultyQuery();
  // The list is emptied as it is taken, so each total goes out once.
  for (const int total : std::exchange(que_progress, {})) AccessLog(total);

  switch (iMode) {
    case MODE_LOAD_BALANCE:
      loadBalance();
      break;
    case MODE_WAIT_100:
      Debug::LogFormat("ModeTitle::Process() - MODE_WAIT_100 DeltaTime : {:.3f}", engine::Clock::delta());
      // The bar climbs towards its target over several frames. When it is full, the player without
      // automatic sign-in gets the window to connect, and the loading screen makes room for it.
      if (loading().percent() < 100) break;
      SetMode(MODE_READY_COMPLETE);
      GUIManager::Instance().HideLoading();
      GUIManager::Instance().HideLoadingpercent();
      ApplicationManager::Instance().IsEscapePush = true;
      ProcPopup::Insert("ConnectWindow");
      break;
    case MODE_READY_COMPLETE:
      readyComplete();
      break;
    case MODE_READY_EXIT:
      Debug::Log("ModeTitle::Process() - MODE_READY_EXIT");
      break;
    case MODE_CONNECTION_LOST:
      Debug::Log("ModeTitle::Process() - MODE_CONNECTION_LOST");
      break;
    default:
      break;
  }
}

// Starts the server check if it is still waiting, then returns each frame until the check has
// ended and the picture list is read.
void ModeTitle::loadBalance() {
  if (ProcCheckServer::mode() == ProcCheckServer::MODE_WAIT) {
    Debug::Log("ModeTitle::Process() - MODE_LOAD_BALANCE => ProcCheckServer.MODE_WAIT");
    ProcCheckServer::ProcRegist();
  }
  if (ProcCheckServer::mode() != ProcCheckServer::MODE_END || !ProcCacheImg::isListRead()) return;
  if (ProcUtil::GetFreeSize() < neededSpace) {
    // Leaving MODE_LOAD_BALANCE keeps the popup from being inserted again in the next frame.
    SetMode(MODE_WAIT_USER_CHOICE);
    ProcPopup::Insert("HaveNoSpaceLobby");
    return;
  }
  ProcJackpotInfo::Resume();
  // With automatic sign-in the connect window is left out and the screen goes straight to
  // MODE_READY_COMPLETE. Both branches reach a mode of at least MODE_WAIT_100, which ProcLogin
  // waits for.
  if (ProcAccount::IsAutoLogin()) {
    Debug::Log("ModeTitle::Process() - MODE_LOAD_BALANCE => AutoLogin true");
    SetMode(MODE_READY_COMPLETE);
  } else {
    Debug::Log("ModeTitle::Process() - MODE_LOAD_BALANCE => AutoLogin false");
    loading().maxpercent(100);
    SetMode(MODE_WAIT_100);
  }
}

// A row of gates, passed anew each frame: first the bar, then sign-in and queries, then the
// pictures. The target is raised to 100 whatever the steps have reached, so a full bar alone
// doesn't mean that the data is there.
void ModeTitle::readyComplete() {
  if (NetManager::Instance().IsShowErrorPopup || ProcReward::IsPopup()) {
    Debug::Log("ModeTitle::Process() - MODE_READY_COMPLETE => ERROR");
  } else if (SocialManager::IsLoggedIn()) {
    loading().ShowDataLoading(true);
  }
  if (loading().maxpercent() != 100) loading().maxpercent(100);
  if (loading().percent() < 100) return;
  Debug::Log(fmt::format("ModeTitle::Process() - MODE_READY_COMPLETE mode_login:{0}, mode_query:{1}",
                         m_iMode_login, m_iMode_query));
  if (m_iMode_login != MODE_LOGIN_SUCCESS || m_iMode_query != MODE_QUERY_SUCCESS) return;
  // While pictures are still to come, the title stays and looks here again next frame; a lost
  // connection ends that wait, as they could not arrive.
  if (ProcCacheImg::HaveNoCache()) {
    EnterLobby();
  } else if (ProcUtil::IsDisConnect()) {  // the pictures wait until it is back
    ConnectionLost();
  }
}

void ModeTitle::ProcLogin() {
  const auto log = [](const std::string& what) { Debug::Log("ModeTitle::ProcLogin() - " + what); };
  log(std::to_string(m_iMode_login));
  switch (m_iMode_login) {
    case MODE_LOGIN_READY_DATA: {
      const auto& data = DataManager::Instance();
      if (data.UUID.empty()) GetUUID();
      // Three seconds after Init an empty PushID still holds the sign-in back; after ten it goes
      // ahead without one.
      if (engine::Clock::now() - waitsForIds < patienceForIds) {
        if (data.PushID.empty()) return log("PushID : ");
        if (data.UUID.empty()) return log("UUID : ");
      }
      // Below MODE_WAIT_100 loadBalance hasn't yet finished with the server check and the free
      // space.
      if (iMode < MODE_WAIT_100) return log("m_iMode : " + std::to_string(iMode));
      if (ProcCheckServer::mode() != ProcCheckServer::MODE_END) return;
      if (ProcAccount::IsAutoLogin()) {
        Login();
      } else {
        Debug::Log("MODE_LOGIN_WAIT_FACEBOOK");
        // ProcLogin has no case for this state, so the sign-in rests until Login or another of the
        // sign-in methods is called from outside.
        mode_login(MODE_LOGIN_WAIT_FACEBOOK);
      }
      break;
    }
    case MODE_LOGIN_QUERYING:
      switch (login.poll()) {
        case ScreenQuery::Answered:
          // The flag is used up here, so the detour through the social sign-in is taken once for
          // each Login.
          if (std::exchange(afterLoginFacebook, false)) {
            LoginFacebook();
          } else {
            SuccessLogin();
          }
          break;
        case ScreenQuery::Failed:
          // The mode stays at MODE_LOGIN_QUERYING, so a failure may be seen again next frame; the
          // popup test and the early return in ConnectionLost keep it to one message.
          if (!GUIManager::Instance().IsShowPopup()) ConnectionLost();
          break;
        case ScreenQuery::Waiting:
          break;
      }
      break;
    case MODE_LOGIN_SUCCESS:
      log("MODE_LOGIN_SUCCESS");
      break;
    default:
      break;
  }
}

void ModeTitle::Login() {
  Debug::Log("ModeTitle::login()");
  mode_login(MODE_LOGIN_QUERYING);
  // The request for a social sign-in moves from the shared flag into this object, so a later Login
  // doesn't repeat it.
  afterLoginFacebook = std::exchange(*info_game::is_303, false);
  login.send();
}

void ModeTitle::LoginFacebook() {
  const auto token = SocialSdk::current().token();
  // Without a token there is nobody to link, and the start goes on with the account that has just
  // answered.
  if (!token) {
    Debug::Log("ModeTitle::LoginFacebook() - nobody is signed in");
    return SuccessLogin();
  }
  myInfo().Thumbnail = 0;
  myInfo().FacebookId = token->userId;
  ProcAccount::ProcLoginFacebook();
}

void ModeTitle::SuccessLogin() {
  Debug::Log("success login");
  GUIManager::Instance().HideGUINow();
  mode_login(MODE_LOGIN_SUCCESS);
  // Must be set for ProcMultyQuery to poll at all; it returns at once in the other query modes.
  mode_query(MODE_QUERY_QUERYING);
  SendQuery();
}

void ModeTitle::SendQuery() {
  queries.send();
  // Sending alone fills the first 70 percent; the answers bring the rest.
  ProgressOn(0);
}

// Polls the queries that are still open. An answer moves the bar in the frame it arrives but is
// counted on the next pass, so success follows one frame after the last answer.
void ModeTitle::ProcMultyQuery() {
  if (m_iMode_query != MODE_QUERY_QUERYING) return;
  std::size_t counted = 0;
  for (std::size_t i = 0; i < queries.list.size(); ++i) {
    ScreenQuery& query = queries.list[i];
    if (query.answered()) {
      ++counted;
      continue;
    }
    const auto state = query.poll();
    // The bar also moves for a failed query, but that one is not counted as answered, so it can't
    // open the lobby.
    if (state != ScreenQuery::Waiting) ProgressOn(i + 1);
    if (state == ScreenQuery::Failed && !GUIManager::Instance().IsShowPopup()) ConnectionLost();
  }
  if (counted < queries.list.size()) return;
  Debug::Log("MODE_QUERY_SUCCESS");
  mode_query(MODE_QUERY_SUCCESS);
}

// Marks a step and adds up the finished ones, in whatever order they come. Steps 0 and 2 give 70 +
// 10 = 80; marking step 2 again leaves 80, so the bar isn't touched and nothing is reported twice.
void ModeTitle::ProgressOn(std::size_t idx) {
  Debug::Log("ProgressOn - " + std::to_string(idx));
  is_on[idx] = true;
  int total = 0;
  for (std::size_t i = 0; i < is_on.size(); ++i) total += is_on[i] ? inc_protage[i] : 0;
  if (total == progress) return;
  progress = total;
  loading().maxpercent(static_cast<float>(total));
  que_progress.push_back(total);
}

// Reports how far the start has come. Nobody waits for the answer.
void ModeTitle::AccessLog(int total) {
  const auto& data = DataManager::Instance();
  const auto& device = engine::Device::facts();
  const std::string json = engine::Json::object({{"ID", myInfo().Id()},
                                                 {"OS", myInfo().Platform},
                                                 {"CT", *info_game::start_time},
                                                 {"CV", VersionSetter::instance->version},
                                                 {"DI", data.UUID},
                                                 {"DV", device.system},
                                                 {"DL", device.language},
                                                 {"DM", device.model},
                                                 {"DC", data.CountryCode},
                                                 {"LR", total}})
                               .write();
  const std::string url = ProcGameQuery::MakeUrl("app_start.php");
  Debug::Log(url + " " + json);
  engine::WebRequest::forget(engine::WebRequest::post(url, rawBody(json), ProcQuery::s_CorsHeader()));
}

// Several places may find the same failure; the first call wins and later ones return, so one
// retry popup is queued. The loading screen is hidden beforehand so that it doesn't cover the
// popup.
void ModeTitle::ConnectionLost() {
  Debug::Log("ConnectionLost");
  if (iMode == MODE_CONNECTION_LOST) return;
  auto& gui = GUIManager::Instance();
  gui.HideGUINow();
  gui.HideLoading();
  gui.HideLoadingpercent();
  SetMode(MODE_CONNECTION_LOST);
  ProcPopup::Insert("ConnectionLostRetry");
}

// Called from readyComplete when all its gates are passed. The title is cleared away and its
// leftover tasks dropped before the mode changes, which comes last.
void ModeTitle::EnterLobby() {
  Debug::Log("EnterLobby");
  const SlotList& machines = *DataManager::Instance().slotList;
  // Starts at m_iNextLoadIndex, so banners before it are not asked for here. The icon number is
  // passed less one: 3 becomes 2.
  for (int i = machines.m_iNextLoadIndex; i < static_cast<int>(machines.m_listSlotInfo.size()); ++i) {
    ProcCacheImg::DownSlotBannerImg(machines.GetLobbySlotIndex(i), machines.GetIcons(i) - 1);
  }
  // The fade may outlast this mode, which is why Init switches the panel off and on again before
  // using it.
  Dissolve::away(**info_obj::pn_title);
  ProcAccount::EnableAutoLogin();
  TaskQuery::Clear();
  auto& gui = GUIManager::Instance();
  gui.HideGUINow();
  gui.HideLoading();
  gui.HideLoadingpercent();
  ProcReward::Init();
  ProcMode::SetMode(Def::MODE_LOBBY);
}

}  // namespace tessarine

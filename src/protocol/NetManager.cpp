/*
 * Sends queued requests to the game server one at a time. AddRequestList appends, step sends the
 * head while netState is Request, and the answer returns through the agent's callbacks to
 * OnResponseSuccess, endUnreadableRound or OnResponseError. Success normally ends in Next, which
 * removes the head and wakes the queue for the following request. After a failure the script's
 * OnError rule either drops the request or leaves it at the head under a popup, until a button
 * settles it. Numbers tie answers to requests, so a late answer can't touch another one.
 */
#include "protocol/NetManager.h"

#include "engine/Class.h"
#include "engine/Log.h"

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "protocol/NetError.h"
#include "protocol/PacketText.h"
#include "protocol/ProcGameNetwork.h"
#include "protocol/ProcQuery.h"
#include "protocol/Scripts.h"
#include "protocol/TaskQuery.h"
#include "protocol/WWWAgent.h"
#include "shell/GUIManager.h"
#include "shell/ModeTitle.h"
#include "slot/ModeSlot.h"
#include "slot/PickInfo.h"
#include "slot/Slot.h"
#include "slot/SpinInfo.h"

namespace tessarine {

using engine::WebRequest;

namespace {

// What is left of a round's answer that can't be read.
struct PlayedRound : IWebResponse {
  // Optional, so that an answer without a balance can be told from a balance of zero.
  std::optional<std::uint64_t> CH;
  template <class V>
  void fields(V& v) {
    v("EC", EC)("CH", CH);
  }
};

// What it has won or cost, the player sees with his next one.
void giveUpRound(NetManager& net) {
  Debug::Log("NetManager - a left round is given up");
  net.Next();
}

}  // namespace

void NetManager::Init() {
  MaxRetryCount = 3;
}

// ---- the queue ----

void NetManager::AddRequestList(const std::string& protocol, std::string param, bool hasHeader,
                                SuccessCallback success, ResponseCallback response) {
  requestList.push_back(
      {protocol, hasHeader, std::move(param), std::move(success), std::move(response), ++lastNumber_});
  // Only a request that finds the queue empty wakes it. Behind others it waits for Next; setting
  // the state here would send a head again that is in flight or waits under a popup.
  if (requestList.size() == 1) netState = NETState::Request;
}

void NetManager::step() {
  if (netState == NETState::Request) NetRequest();
}

void NetManager::NetRequest() {
  // Cleared before sending, so that the next step doesn't send the same head again.
  netState = NETState::None;
  if (requestList.empty()) return;
  const Param& head = requestList.front();
  const Script* script = Script::find(head.protocol);
  // Takes the way of any other failure, where a script that isn't found counts as OnError::Drop.
  if (!script) return OnResponseError("no such script");
  if (script->loading) ShowLoading();
  RequestRetryCount(head.protocol);

  // The callbacks keep the number and not the reference to the head, which may be gone from the
  // queue when the answer comes.
  const int number = head.number;
  const WWWAgent agent{
      script->read,
      script->attempts,
      [this, number] { return isHead(number); },
      SuccessCallback(this,
                      [this, number](IWebResponse& answer) {
                        if (isHead(number)) OnResponseSuccess(answer);
                      }),
      ErrorCallback(this,
                    [this, number](const std::string& error) {
                      if (isHead(number)) OnResponseError(error);
                    }),
      [this, number](const std::string& answer) { return isHead(number) && endUnreadableRound(answer); }};
  const std::string url = GetURL(head.protocol), body = bodyOf(head);
  Debug::Log("[PACKET_SEND] " + url + ", " + packetLog(body));
  // A message without keys sends an empty form; any other travels whole as JSON in the field
  // "params".
  run(WWWAgent::Request(agent, url, body == "{}" ? WebRequest::Form() : WebRequest::Form{{"params", body}}));
}

// The account's id and key stand in front of the message's own keys.
std::string NetManager::bodyOf(const Param& request) {
  if (!request.hasHeader) return request.param;
  const MyInfo& my = myInfo();
  // Signing in uses the certificate key, every other script the access key.
  const std::string& key = request.protocol == Protocol::login ? my.CertKey() : my.AccessKey;
  // The key is written as JSON, which brings its quotes and escapes whatever needs it; the id goes
  // in as a bare number.
  std::string header = fmt::format(R"("ID":{},"CK":{})", my.Id(), engine::Json(key).write());
  if (request.param != "{}") header += ',';
  // Position 1 is just behind the opening brace. With id 7 and key "k", {"SI":3} becomes
  // {"ID":7,"CK":"k","SI":3}, and {} becomes {"ID":7,"CK":"k"}, which is why the comma depends on
  // the message.
  return std::string(request.param).insert(1, header);
}

std::string NetManager::GetURL(const std::string& protocol) {
  return Config::API_URL() + "/" + protocol;
}

void NetManager::RequestRetryCount(const std::string& protocol) {
  // Counts sends of the same script in a row: 0 for the first, then 1, 2 and so on. Another script
  // in between starts again at 0. Two separate requests of one script count like a retry.
  RetryCount = ApiProtocol == protocol ? RetryCount + 1 : 0;
  ApiProtocol = protocol;
}

void NetManager::Next() {
  if (!requestList.empty()) requestList.pop_front();
  // The next request isn't sent here but by the following step.
  netState = requestList.empty() ? NETState::None : NETState::Request;
}

void NetManager::ClearRequest(const std::string& protocol) {
  if (requestList.empty()) return;
  const auto isOf = [&](const Param& request) { return request.protocol == protocol; };
  // The head is spared because it may be in flight or wait under a popup. The check for an empty
  // queue has to come first, or begin() + 1 would lie beyond the end.
  requestList.erase(std::remove_if(requestList.begin() + 1, requestList.end(), isOf), requestList.end());
}

void NetManager::AllClearRequest() {
  // lastNumber_ goes on counting, so a request added later never has the number of one that was
  // cleared here.
  requestList.clear();
  netState = NETState::None;
}

// A callback that fails must not bring the same request a second time: its answer has been applied. Only
// of a round the player is told, since he saw it begin.
void NetManager::OnResponseSuccess(IWebResponse& response) {
  if (requestList.empty()) return;
  Debug::Log("NetManager.OnResponseSuccess()::...");
  // A copy, because the callback may clear or advance the queue while the request is still needed
  // below.
  const Param head = requestList.front();
  if (head.protocol != Protocol::purchaseLog) HideLoading();
  const bool taken = engine::guarded(head.protocol.c_str(), [&] { head.successCallback(response); });
  // If the callback has already moved the queue on, another Next would throw away a request that
  // was never sent.
  if (isHead(head.number)) Next();
  if (taken || Script::find(head.protocol)->onError != OnError::PlayPopup) return;
  GUIManager::Instance().ShowRoundError();
  head.responseCallback(ResponseType::Error);
}

// A round that the server has played is over. Asked for again it would be another one: one more bet, or a
// free game that isn't left. The machine finds no result, and says so as with one that it can't show.
bool NetManager::endUnreadableRound(const std::string& answer) {
  // The caller has checked isHead, so there is a head, and NetRequest has found its script before
  // sending.
  if (Script::find(requestList.front().protocol)->onError != OnError::PlayPopup) return false;
  PlayedRound round;
  try {
    engine::readJson(answer, round);
  } catch (const engine::JsonError&) {
    return false;
  }
  // Only an answer without an error code and with a balance proves a played round. Otherwise false
  // leaves the answer to the usual error handling.
  if (round.EC != 0 || !round.CH) return false;
  Balance::take(*round.CH);
  // The results of the round before are emptied, or the machine would take them for those of this
  // one.
  DataManager::Instance().GetFirstSpinInfo() = {};
  *DataManager::Instance().pickInfo = {};
  OnResponseSuccess(round);
  return true;
}

void NetManager::OnResponseError(const std::string& error) {
  if (requestList.empty()) return;
  Debug::Log("NetManager.OnResponseError()::...");
  // Number and callback are kept first, since the rules called next may remove the request, and it
  // must still hear of its error.
  const int number = requestList.front().number;
  ResponseCallback callback = requestList.front().responseCallback;
  OnResponseErrorCustom(requestList.front().protocol, error);
  if (isHead(number)) callback = requestList.front().responseCallback;  // the rules may have taken it away
  callback(ResponseType::Error);
}

bool NetManager::isLeaving() {
  return ModeSlot::Instance() && ModeSlot::Instance()->IsExitGameStart();
}

// Goes past the queue, so it has no number, no retry and no popup. All values are sent as JSON
// texts, the id included.
void NetManager::SendLog(const std::string& protocol, Texts texts) {
  const LocalData& local = myInfo().localData;
  texts.emplace_back("ID", std::to_string(local.Id));
  texts.emplace_back("CK", local.CertKey);
  engine::Json json;
  for (const auto& [key, text] : texts) json[key] = text;
  WebRequest::forget(WebRequest::post(GetURL(protocol), rawBody(json.write()), ProcQuery::s_CorsHeader()));
}

// ---- what the player sees ----

void NetManager::ShowLoading() {
  // Loading and the error popup exclude each other: this clears the flag, and ShowErrorPopup hides
  // the loading sign before setting it.
  IsShowErrorPopup = false;
  GUIManager::Instance().ShowLoading();
}
void NetManager::HideLoading() {
  GUIManager::Instance().HideLoading();
}

void NetManager::ShowErrorPopup(PopupType type, TitleType title, const std::string& message,
                                const std::string& errorCode, const std::string& button1,
                                const std::string& button2) {
  HideLoading();
  IsShowErrorPopup = true;
  GUIManager::Instance().ShowPopup(type, title, message, errorCode, button1, button2);
}

// Chooses the reaction to a failure. Returning early means it is settled; a break leads to the
// Retry and Close popup at the end, with the request still at the head.
void NetManager::OnResponseErrorCustom(const std::string& protocol, const std::string& error) {
  constexpr const char* noConnection =
      "Unable to connect to the server.\nCheck your internet connection and try again.";
  constexpr const char* tryAgain = "Check your internet connection and try again.";
  const std::string key = NetError::GetErrorCode(error);
  const bool onTitle = ProcMode::mode == Def::MODE_TITLE && ModeTitle::Instance();

  // The script's name up to its first dot, in capitals, then the key: "abc.x" with a 503 gives
  // "ABC:ERR_HTTP_SERVERBUSY". A name without a dot is taken whole.
  std::string code = protocol.substr(0, protocol.find('.'));
  std::transform(code.begin(), code.end(), code.begin(), [](unsigned char c) { return std::toupper(c); });
  code += ":" + key;
  const bool unconnected = key == NetError::ERR_CONNECTION_TIMEDOUT ||
                           key == NetError::ERR_CONNECTION_ERROR || key == NetError::ERR_NET_DISCONNECTED;
  const auto popup = [&](const char* message) {
    ShowErrorPopup(PopupType::SystemMessage, TitleType::Notice, message, code, "Retry", "Close");
  };
  // Gives the head up silently and lets the queue go on with the next request.
  const auto drop = [&] {
    HideLoading();
    Next();
  };

  // These answers hold for every script, so they come before the title screen's rule and the
  // script's own.
  if (key == NetError::ERR_REJOIN) return ShowRejoinPopup();
  if (key == NetError::ERR_LOGIN_INVALID) return ProcUtil::LoginInvalid();
  // On the title screen a failure of anything but the login counts as a lost connection. The login
  // goes on to its own case, where a version mismatch is looked at first.
  if (onTitle && protocol != Protocol::login) return ModeTitle::Instance()->ConnectionLost();

  const Script* script = Script::find(protocol);
  switch (script ? script->onError : OnError::Drop) {
    case OnError::Login:
      if (key == NetError::ERR_VERSION_MISMATCH) return ProcGameNetwork::VersionMismatch();
      if (onTitle) return ModeTitle::Instance()->ConnectionLost();
      break;
    case OnError::Update:
      if (key == NetError::ERR_VERSION_MISMATCH) return ProcGameNetwork::VersionMismatch();
      break;
    case OnError::Purchase:
      if (key == NetError::ERR_VALID_PURCHASE) {
        return ShowErrorPopup(
            PopupType::ValidPurchase, TitleType::Notice,
            "Your purchase was successful.\nYou are signed in with Facebook on another device so "
            "your purchased coins will be added to that device.",
            {}, "OK");
      }
      // OnResponseError reads the callback again while the request is still the head, so the
      // purchase's own callback isn't told of this error. The request itself stays for a retry.
      if (!requestList.empty()) requestList.front().responseCallback = {};
      break;
    case OnError::PlayPopup:
      // The player has left the machine, so nobody is there to answer a popup about this round.
      if (!requestList.empty() && requestList.front().hasLeft) {
        HideLoading();
        return giveUpRound(*this);
      }
      // A round shows this sentence whatever the key is; the key can still be seen in the code.
      return popup(noConnection);
    case OnError::Drop:
      return drop();
    case OnError::DropInGame:
      if (info_obj::GetGoSlot()) return drop();
      break;
    case OnError::DropAll:
      HideLoading();
      return AllClearRequest();
    case OnError::Popup:
    case OnError::BonusPopup:
      break;
  }
  popup(unconnected ? noConnection : tryAgain);
}

void NetManager::LeaveMachine() {
  // Marks waiting requests and the one in flight. A marked round that fails later is given up in
  // OnResponseErrorCustom.
  for (Param& request : requestList) request.hasLeft = true;
  // Only a round whose error popup is already open has to be ended here, as its failure has been
  // handled and no further answer will come.
  if (!IsShowErrorPopup || requestList.empty() ||
      Script::find(requestList.front().protocol)->onError != OnError::PlayPopup)
    return;
  IsShowErrorPopup = false;
  GUIManager::Instance().HidePopup(true);
  giveUpRound(*this);
}

void NetManager::ShowRejoinPopup() {
  ShowErrorPopup(PopupType::ReJoin, TitleType::Notice,
                 "Unable to connect to game server.\n Would you like rejoin?", {}, "OK");
}

void NetManager::OnClickRetryButton() {
  Debug::Log("NetManager.OnClickRetryButton():: ...");
  IsShowErrorPopup = false;
  GUIManager::Instance().HidePopup(true);
  if (requestList.empty()) return;
  // A copy, since the callback told of the retry may change the queue.
  const Param head = requestList.front();
  const Script* script = Script::find(head.protocol);
  const OnRetry onRetry = script ? script->onRetry : OnRetry::ShowLoading;
  if (onRetry != OnRetry::Nothing) ShowLoading();
  // The head was never removed, so this is enough for the next step to send it again.
  netState = NETState::Request;
  if (onRetry == OnRetry::ShowLoadingAndTell) head.responseCallback(ResponseType::Retry);
  TaskQuery::Restart(head.protocol);
}

void NetManager::OnClickCloseButton() {
  Debug::Log("NetManager.OnClickCloseButton():: ...");
  IsShowErrorPopup = false;
  RetryCount = 0;
  GUIManager::Instance().HidePopup(false);
  if (requestList.empty()) return;
  const Param head = requestList.front();
  const Script* script = Script::find(head.protocol);
  // Closing a bonus popup costs only that one request, and the game goes on. For the other scripts
  // Close empties the queue and closes the app.
  if (script && script->onError == OnError::BonusPopup) {
    // Before the callback, so that a request it adds can't be removed in place of this one.
    Next();
    return head.responseCallback(ResponseType::Close);
  }
  AllClearRequest();
  ProcUtil::CloseApp();
}

static const engine::Class<NetManager> declared("NetManager");

}  // namespace tessarine

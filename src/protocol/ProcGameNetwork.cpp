/*
 * Builds the requests to the game's server scripts and turns their answers into messages. The Qry
 * methods add their own keys and send through ProcGameQuery, which holds one POST per script. An
 * answer passes through Process(), where codes that concern the whole game are dealt with first
 * and the rest goes to the message of its script. Reward links have a queue of their own, because
 * several may come while one is still under way.
 */
#include "protocol/ProcGameNetwork.h"

#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/VersionSetter.h"
#include "protocol/LoginMessages.h"
#include "protocol/NetManager.h"
#include "protocol/PacketText.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/Protocol.h"
#include "protocol/PurchaseMessages.h"
#include "protocol/Scripts.h"
#include "shell/GUIManager.h"
#include "shell/ModeTitle.h"
#include "shell/ProcPopup.h"

namespace tessarine {

using engine::Json;

namespace {

void query(const char* protocol, const Json::Members& keys) {
  Json json = ProcGameQuery::GetJson(false);
  // An ID or CK among the keys doesn't last: ProcGameQuery::Query writes the account's values over
  // them, and for the login it puts in CertKey instead of the AccessKey set here.
  for (const auto& [key, value] : keys) json[key] = value;
  ProcGameQuery::Query(protocol, std::move(json));
}

// The round of a machine that the player has left may still be under way. Asked for a second time after the
// choice of a machine it would be a new one.
void endLeftRound() {
  NetManager& net = NetManager::Instance();
  if (net.requestList.empty()) return;
  const Param& head = net.requestList.front();
  if (head.hasLeft && Script::find(head.protocol)->onError == OnError::PlayPopup)
    net.OnResponseError("another machine is chosen");
}

void connectionLost() {
  if (ModeTitle::Instance()) ModeTitle::Instance()->ConnectionLost();
}

}  // namespace

void ProcGameNetwork::QryLogin() {
  // The message is written as text and parsed again to get its fields as members, the form that
  // query() takes.
  query(Protocol::login, Json::parse(engine::writeJson(WebLogin::Request())).members());
}
void ProcGameNetwork::QrySlotList() {
  query(Protocol::slotlist, {{"OS", myInfo().Platform}, {"CV", VersionSetter::current()}});
}
void ProcGameNetwork::QryInBoxList(std::uint64_t number) {
  // A double holds whole numbers exactly up to 2^53; a larger one may be rounded.
  query(Protocol::InBoxlist, {{"IB", static_cast<double>(number)}});
}
void ProcGameNetwork::QryNoticeList() {
  ProcGameQuery::Query(Protocol::notice_list);
}
void ProcGameNetwork::QryLinkReward(const std::string& link) {
  links->push_back(link);
  // Tries at once; if an earlier link is under way, this one waits for a later call.
  SendLinks();
}
// Nobody reads what these links bring: the coins come with the next balance. One goes out after the other.
void ProcGameNetwork::SendLinks() {
  // An answer that has come is thrown away to free the script's place in the table, even if no
  // link is waiting.
  if (ProcGameQuery::IsComplete(Protocol::linkReward)) ProcGameQuery::Cancel(Protocol::linkReward);
  // IsTimeOut is also true when no POST is in the table, so this lets a link through when the
  // place is free or its POST is 15 seconds old.
  if (links->empty() || !ProcGameQuery::IsTimeOut(Protocol::linkReward)) return;
  // Needed for a timed-out POST: with the entry still there, Query would send nothing, and the pop
  // below would lose the link.
  ProcGameQuery::Cancel(Protocol::linkReward);
  query(Protocol::linkReward, {{"LI", links->front()}});
  links->pop_front();
}
void ProcGameNetwork::QrySelectSlot() {
  // Must come before the new request, so that the round of the machine just left is dealt with
  // before the server hears of another choice.
  endLeftRound();
  const MyInfo& my = myInfo();
  query(Protocol::slotselect, {{"SI", my.SlotIndex},
                               {"BT", static_cast<double>(my.MinBet)},
                               {"OS", my.Platform},
                               {"WS", my.Weekly},
                               {"JR", 0}});
}
std::string ProcGameNetwork::PurchaseTime() {
  return engine::Clock::text("MM/dd/yyyy HH:mm:ss", engine::Clock::utcNow(), false);
}
void ProcGameNetwork::QryPurchase(const std::string& receipt) {
  query(Protocol::purchase, {{"RC", receipt}, {"SI", 0}, {"PK", PurchaseTime()}, {"II", 0}});
}

std::string ProcGameNetwork::Process(const std::string& protocol, const std::string& answer,
                                     const SuccessCallback& success) {
  if (protocol == Protocol::linkReward) return {};
  std::string failure;
  // Writes to a local variable, so a message has to call it before Process() returns.
  const auto fail = [&](const std::string& text) { failure = text; };
  try {
    const Json tree = Json::parse(answer);
    const Json* ec = tree.find("EC");
    if (!ec) {
      connectionLost();
      return "json: no result code";
    }
    // An empty text means handled: ProcError has already reacted, and the message must not see
    // this answer.
    if (ProcError(protocol, ProcUtil::GetJson_int(ec))) return {};
    const Script* script = Script::find(protocol);
    if (!script || !script->isContainer) {
      Debug::Log("GameNetwork Have No Process - " + protocol);
      return {};
    }
    const auto message = script->read(answer);
    // A purchase answer has its own entry point and doesn't get the success callback.
    if (auto* purchase = dynamic_cast<WebPurchase::Response*>(message.get())) {
      purchase->OnResponse2();
    } else {
      message->OnResponse(success, ErrorCallback(fail));
    }
  } catch (const std::exception& error) {
    Debug::LogError("Protocol - " + protocol + " Parsing Error - " + error.what() + " - " +
                    packetLog(answer));
    // Only a login that can't be read is reported to the title as a lost connection; for other
    // scripts the returned text is all the caller gets.
    if (protocol == Protocol::login) connectionLost();
    return error.what();
  }
  if (!failure.empty()) Debug::LogError("Protocol - " + protocol + " - " + failure);
  return failure;
}

// True stops the normal handling of the answer. The script's name plays no part, so these codes
// mean the same for all scripts.
bool ProcGameNetwork::ProcError(const std::string&, int ec) {
  switch (ec) {
    case -109:
    case -200:
      ProcUtil::LoginInvalid();
      return true;
    case -9999:
      NetManager::Instance().ShowRejoinPopup();
      return true;
    case -999:
      VersionMismatch();
      return true;
    default:
      return false;
  }
}

void ProcGameNetwork::Error(const std::string& protocol, const std::string& reason) {
  Debug::Log("Error - " + protocol + ", reason - " + reason);
}

void ProcGameNetwork::VersionMismatch() {
  GUIManager::Instance().HideLoading();
  GUIManager::Instance().HideLoadingpercent();
  ProcPopup::Insert("Update");
}

}  // namespace tessarine

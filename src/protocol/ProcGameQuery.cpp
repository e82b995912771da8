/*
 * Sends POSTs to the server scripts and keeps each in a table under the script's name. The caller
 * starts one with Query, polls IsError and IsComplete, and takes the answer with GetResult. An
 * entry blocks further POSTs to its script until an error is reported, the answer is taken, or
 * Cancel or Close removes it.
 */
#include "protocol/ProcGameQuery.h"

#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "protocol/NetManager.h"
#include "protocol/PacketText.h"
#include "protocol/ProcQuery.h"
#include "protocol/Protocol.h"

namespace tessarine {

void ProcGameQuery::Init() {
  Close();
}
void ProcGameQuery::Close() {
  dic->clear();
}

engine::Json ProcGameQuery::GetJson(bool is_login) {
  const MyInfo& my = myInfo();
  engine::Json json;
  json["ID"] = my.Id();
  // The login identifies itself with CertKey, other requests with AccessKey.
  json["CK"] = is_login ? my.CertKey() : my.AccessKey;
  return json;
}

// While an earlier POST of the script is in the table, nothing is sent: the caller gets its answer.
void ProcGameQuery::Query(const std::string& protocol, engine::Json json) {
  if (dic->contains(protocol)) return;
  const engine::Json account = GetJson(protocol == Protocol::login);
  // The account goes in last, so its ID and CK replace whatever the caller has put there.
  for (const auto& [key, value] : account.members()) json[key] = value;
  std::string url = MakeUrl(protocol);
  if (info_game::is_server_down) url += "222";
  const std::string body = rawBody(json.write());
  Debug::Log("[PACKET_SEND]ProcGameQuery_Query  url - " + url);
  Debug::Log("[PACKET_SEND]ProcGameQuery_Query protocol - " + protocol + " argument - " + packetLog(body));
  dic->emplace(protocol, infoGameQuery{engine::Clock::now(),
                                       engine::WebRequest::post(url, body, ProcQuery::s_CorsHeader())});
}

void ProcGameQuery::Query(const std::string& protocol) {
  engine::Json json = GetJson(false);
  // The machine's number counts only in slot mode; elsewhere 0 is sent, even if myInfo() still
  // holds one.
  json["SI"] = ProcMode::mode == Def::MODE_SLOT ? myInfo().SlotIndex : 0;
  Query(protocol, std::move(json));
}

std::string ProcGameQuery::MakeUrl(const std::string& protocol) {
  return NetManager::GetURL(protocol);
}

float ProcGameQuery::GetProgress(const std::string& protocol) {
  const auto found = dic->find(protocol);
  return found == dic->end() ? 0 : found->second.www->progress();
}

bool ProcGameQuery::IsComplete(const std::string& protocol) {
  const auto found = dic->find(protocol);
  return found != dic->end() && found->second.www->done();
}

std::optional<std::string> ProcGameQuery::IsError(const std::string& protocol) {
  // In this case the entry stays in the table, unlike below.
  if (info_game::is_disconnect) return "disconnet";
  const auto found = dic->find(protocol);
  if (found == dic->end() || found->second.www->error().empty()) return {};
  std::string error = found->second.www->error();
  // Removing the entry frees the script for a new POST, but it also means that the error is told
  // only once; a second call finds nothing.
  dic->erase(found);
  ProcUtil::Log(error);
  return error;
}

std::optional<std::string> ProcGameQuery::GetResult(const std::string& protocol) {
  const auto found = dic->find(protocol);
  if (found == dic->end()) return {};
  // Doesn't check that the transfer is done, so IsComplete has to be true first: the entry is gone
  // afterwards and can't be read again.
  std::string answer = found->second.www->bytes();
  dic->erase(found);
  Debug::Log("[PACKET_RECV]ProcGameQuery_GetResult - " + packetLog(answer));
  return answer;
}

bool ProcGameQuery::IsTimeOut(const std::string& protocol) {
  const auto found = dic->find(protocol);
  // No entry counts as timed out, so a caller may send. A POST from second 100 times out from
  // second 115 on. The entry itself stays, and Cancel must remove it before Query sends again.
  return found == dic->end() || engine::Clock::now() - found->second.time >= TimeRetry;
}

void ProcGameQuery::Cancel(const std::string& protocol) {
  dic->erase(protocol);
}

}  // namespace tessarine

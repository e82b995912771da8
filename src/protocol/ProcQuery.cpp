/*
 * Runs GET downloads side by side, each known to its caller by a random number. The shared table
 * holds a transfer until its result is taken, an error is reported or it is cancelled. After that
 * its number is unknown here, and the query methods answer with false, 0 or nothing.
 */
#include "protocol/ProcQuery.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"

namespace tessarine {

using engine::WebRequest;

const WebRequest::Headers& ProcQuery::s_CorsHeader() {
  // Built at the first call and kept, so the returned reference stays valid for later requests.
  static const WebRequest::Headers headers{
      {"Access-Control-Allow-Credentials", "true"},
      {"Access-Control-Allow-Headers", "Accept, X-Access-Token, X-Application-Name, X-Request-Sent-Time"},
      {"Access-Control-Allow-Methods", "GET, POST, OPTIONS,PUT, DELETE, HEAD"},
      {"Access-Control-Allow-Origin", "*"},
      {"Cache-Control", "no-cache, no-store, must-revalidate"},
  };
  return headers;
}

void ProcQuery::Init() {
  Close();
}
void ProcQuery::Close() {
  transfers->clear();
}

int ProcQuery::MakeIdx() {
  int idx;
  do {
    idx = ProcUtil::Rand(10'000'000);
  } while (transfers->contains(idx));
  return idx;
}

int ProcQuery::LoadQuery(const std::string& address) {
  Debug::Log("LoadQuery - " + address);
  const int idx = MakeIdx();
  transfers->emplace(idx,
                     WebRequest::get(info_game::is_server_down ? address + "222" : address, s_CorsHeader()));
  return idx;
}

bool ProcQuery::IsComplete(int idx) {
  const auto found = transfers->find(idx);
  // An unknown number is never complete: whoever goes on polling after an error or a cancel would
  // wait without end.
  return found != transfers->end() && found->second->done();
}

float ProcQuery::LoadGetProgress(int idx) {
  const auto found = transfers->find(idx);
  return found == transfers->end() ? 0 : found->second->progress();
}

std::optional<std::string> ProcQuery::GetProtage(int idx) {
  if (!transfers->contains(idx)) return {};
  // The fraction is cut off, not rounded: a progress of 0.375 gives "37".
  return std::to_string(static_cast<int>(LoadGetProgress(idx) * 100));
}

bool ProcQuery::IsError(int idx) {
  if (info_game::is_disconnect) return true;
  const auto found = transfers->find(idx);
  if (found == transfers->end()) {
    Debug::Log("key not found - " + std::to_string(idx));
    return false;
  }
  const std::string error = found->second->error();
  if (error.empty()) return false;
  // The error is reported once. Asked again, the same number is unknown and gives false, which
  // doesn't mean success.
  transfers->erase(found);
  Debug::Log(error);
  return true;
}

bool ProcQuery::IsRefused(int idx) {
  const auto found = transfers->find(idx);
  // Leaves the transfer in place. It has to be asked before IsError, which erases a failed
  // transfer and the status with it.
  return found != transfers->end() && found->second->status() >= 400;
}

std::optional<std::string> ProcQuery::GetResultBytes(int idx) {
  const auto found = transfers->find(idx);
  if (found == transfers->end()) return {};
  std::string bytes = found->second->takeBytes();
  // The entry goes with its bytes, so a second call for the number gives nothing. The text,
  // texture and sprite getters all end here and use up the result too.
  transfers->erase(found);
  return bytes;
}

std::optional<std::string> ProcQuery::GetResultUtf8(int idx) {
  auto text = GetResultBytes(idx);
  if (text) Debug::Log("ret - " + *text);
  return text;
}
std::optional<std::string> ProcQuery::GetResult(int idx) {
  return GetResultUtf8(idx);
}

std::shared_ptr<engine::Texture> ProcQuery::GetTexture(int idx) {
  return engine::Texture::fromBytes(GetResultBytes(idx).value_or(std::string()));
}

engine::Picture ProcQuery::GetSprite(int idx) {
  constexpr int unreadable = 8;  // the size of a picture that isn't one
  const auto texture = GetTexture(idx);
  // Both sides must be small for the picture to be dropped: 8 by 8 gives none, while 8 by 9 is
  // kept.
  if (texture->width() <= unreadable && texture->height() <= unreadable) return nullptr;
  return engine::pictureOf(texture);
}

void ProcQuery::Cancel(int idx) {
  transfers->erase(idx);
}

}  // namespace tessarine

#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/Draw.h"
#include "engine/Static.h"
#include "engine/Web.h"

namespace tessarine {

// Downloads of plain addresses. A caller keeps the number, polls IsError, then IsComplete, each frame,
// and takes the result once, which ends the transfer.
class ProcQuery {
 public:
  static void Init();
  static void Close();
  static int MakeIdx();
  static int LoadQuery(const std::string& address);
  static bool IsComplete(int idx);
  static bool IsError(int idx);
  static bool IsRefused(int idx);  // by the server; a lost connection is none. Asked before IsError.
  static float LoadGetProgress(int idx);
  static std::optional<std::string> GetProtage(int idx);  // percent, as text
  static std::optional<std::string> GetResultUtf8(int idx);
  static std::optional<std::string> GetResult(int idx);
  static std::optional<std::string> GetResultBytes(int idx);
  static std::shared_ptr<engine::Texture> GetTexture(int idx);
  static engine::Picture GetSprite(int idx);  // none when the download is no picture
  static void Cancel(int idx);

  // Sent with every request of the game.
  static const engine::WebRequest::Headers& s_CorsHeader();

 private:
  static inline engine::Static<std::map<int, std::shared_ptr<engine::WebRequest>>> transfers;
};

}  // namespace tessarine

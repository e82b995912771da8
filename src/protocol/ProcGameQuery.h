#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/Json.h"
#include "engine/Static.h"
#include "engine/Web.h"

namespace tessarine {

// Queries beside the request queue, for screens that load or switch: one POST per script at a time,
// polled by whoever started it.
class ProcGameQuery {
 public:
  static constexpr float TimeRetry = 15;  // seconds after which a POST counts as timed out

  static void Init();
  static void Close();
  static engine::Json GetJson(bool is_login);
  static void Query(const std::string& protocol, engine::Json json);
  static void Query(const std::string& protocol);
  static std::string MakeUrl(const std::string& protocol);
  static float GetProgress(const std::string& protocol);
  static bool IsComplete(const std::string& protocol);
  static std::optional<std::string> IsError(const std::string& protocol);
  static std::optional<std::string> GetResult(const std::string& protocol);
  static bool IsTimeOut(const std::string& protocol);
  static void Cancel(const std::string& protocol);

 private:
  struct infoGameQuery {
    double time = 0;
    std::shared_ptr<engine::WebRequest> www;
  };
  static inline engine::Static<std::map<std::string, infoGameQuery>> dic;
};

}  // namespace tessarine

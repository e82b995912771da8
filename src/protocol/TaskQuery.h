#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Static.h"
#include "engine/Value.h"

#include "protocol/IWebResponse.h"

namespace tessarine {

// The container queries that a screen waits for. Each frame it asks IsComplete, then ProcComplete,
// then IsError; a query has succeeded when its callback has run.
class TaskQuery {
 public:
  static void Init();
  static void Close();
  static void Clear();
  static void Send(const std::string& protocol, engine::Arguments arg = {}, SuccessCallback cb = {});
  static void Process();
  static bool IsComplete(const std::string& protocol);
  static bool IsError(const std::string& protocol);
  static void ProcComplete(const std::string& protocol);
  static void Restart(const std::string& protocol);
  static std::optional<std::string> GetSuccess(const std::string& protocol);
  static SuccessCallback GetCallBack(const std::string& protocol);
  static std::optional<std::string> GetError(const std::string& protocol);

  // The same as Send, in steps.
  static void StartQeury(const std::string& protocol);
  static void InsertArgument(engine::Value argument);
  static void InsertCallBack(SuccessCallback cb);
  static void EndQuery();

 private:
  struct info_task_query {
    bool is_process = true;
    std::string protocol;
    std::optional<std::string> success, error;
    engine::Arguments arg;
    SuccessCallback cb;
  };
  static void Query(const info_task_query& task);
  static std::shared_ptr<info_task_query> first(const std::string& protocol);

  static inline engine::Static<std::vector<std::shared_ptr<info_task_query>>> lst;
  static inline engine::Static<std::optional<info_task_query>> created;
};

}  // namespace tessarine

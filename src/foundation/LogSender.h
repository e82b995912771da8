#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Static.h"
#include "engine/Web.h"

namespace tessarine {

// Mirrors the log to a viewer on a developer's machine.
class LogSender : public engine::Component {
 public:
  static void Connect(const std::string& va = "127.0.0.1");  // a running sender is pointed there
  static void SetShowWarningMessage(bool va) { isWarnigShow = va; }
  static std::uint32_t GetMsgType(const std::string& msg);  // 0xRRGGBB by the tag in front: "[PACKET_SEND]"

  virtual void ConnectProcess(const std::string& va) = 0;
  virtual void OnLog(const std::string& str, const std::string& callstack, engine::LogKind type) = 0;
  void destroyed() override;

  static inline engine::Static<bool> isWarnigShow{false};

 protected:
  static inline engine::Static<engine::Ref<LogSender>> s_oInstance;

 private:
  int subscription_ = 0;
};

class LogSenderByHttp : public LogSender {
 public:
  void ConnectProcess(const std::string& va) override;
  void OnLog(const std::string& str, const std::string& callstack, engine::LogKind type) override;
  void step() override;

  std::string getLogUri(const std::string& strCommand) const;
  static std::string RandomString(int size);
  // Colour, length and text, the numbers with their lowest byte first.
  static std::string GetLogBinary(std::uint32_t color, const std::string& time, const std::string& msg);

 private:
  std::string m_strIp, m_strLogSessionId = "sessiondefault";
  int m_nPort = 8080;
  bool m_bDontSend = false;  // after the first post that nobody answered
  std::vector<std::unique_ptr<engine::WebRequest>> posts_;
};

// Logs errors again, with their stack.
class LogException : public engine::Component {
 public:
  void shown() override;
  void hidden() override;

 private:
  void HandleLog(const std::string& logString, const std::string& stackTrace, engine::LogKind type);
  int subscription_ = 0;
};

}  // namespace tessarine

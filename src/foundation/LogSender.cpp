/*
 * Subscribes to the engine's log and posts its lines over HTTP as small binary records, coloured
 * by the tag in front of the line. Connect builds the one sender on first use; later calls only
 * give it a new address and session id. OnLog starts a post and leaves it in posts_, and step
 * clears out finished ones and ends all sending once one got no answer. A second component on the
 * same host object logs errors again with their stack.
 */
#include "foundation/LogSender.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/Debug.h"

namespace tessarine {

using engine::Log;
using engine::LogKind;

void LogSender::Connect(const std::string& va) {
  if (!*s_oInstance) {
    const auto host = engine::Object::create("LogSender");
    host->keepAcrossScenes();
    host->add<LogException>();
    const engine::Ref<LogSender> sender = host->add<LogSenderByHttp>();
    s_oInstance = sender;
    sender->subscription_ = Log::subscribe([sender](const std::string& text, const std::string& stack,
                                                    LogKind kind) { sender->OnLog(text, stack, kind); });
  }
  (*s_oInstance)->ConnectProcess(va);
}

void LogSender::destroyed() {
  // Otherwise the log would go on calling the function that Connect subscribed for this sender.
  Log::unsubscribe(subscription_);
}

std::uint32_t LogSender::GetMsgType(const std::string& msg) {
  static const std::map<std::string, std::uint32_t, std::less<>> colorDic{
      {"[PACKET_MSGID]", 0xFFFFFF},  {"[PACKET_SEND]", 0x9E7BFF},
      {"[PACKET_RECV]", 0xF535AA},   {"[PACKET_RECV_FIRST]", 0x3CBFFF},
      {"[ERROR]", 0xEB4035},         {"[PACKET_ERROR]", 0xEB4035},
      {"[ASSERT_ERROR]", 0xFF0000},  {"[SUCCESS]", 0x6698FF},
      {"[COMMAND]", 0x737CA1},       {"[SECURE1]", 0x307D7E},
      {"[SECURE2]", 0x347235},       {"[SECURE3]", 0xD4A017},
      {"[LOG1]", 0x307D7E},          {"[LOG2]", 0x347235},
      {"[LOG3]", 0xD4A017},          {"[LOG4]", 0x7F7F7F},
      {"[LOG5]", 0xFF0000},          {"[LOG6]", 0xFFFFFF},
      {"[LOG7]", 0x0000FF},          {"[LOG8]", 0x0000FF},
      {"[LOG_EXCEPTION]", 0xFFC90E}, {"[WARNING]", 0xFFC90E},
  };
  // The key is everything up to the first ']': "[ERROR] lost" gives "[ERROR]". Without a bracket,
  // npos + 1 wraps to 0, the key is empty and the default colour applies.
  const auto found = colorDic.find(std::string_view(msg).substr(0, msg.find(']') + 1));
  return found == colorDic.end() ? 0xFFFFFF : found->second;
}

// ---- by HTTP ----

void LogSenderByHttp::ConnectProcess(const std::string& va) {
  m_strIp = va;
  m_strLogSessionId = RandomString(12);
}

std::string LogSenderByHttp::RandomString(int size) {
  // Only letters and digits, so the id needs no escaping in the address that getLogUri builds.
  constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ1234567890";
  std::string text;
  for (int i = 0; i < size; ++i) text += letters[engine::Random::below(static_cast<int>(letters.size()))];
  return text;
}

std::string LogSenderByHttp::getLogUri(const std::string& strCommand) const {
  return fmt::format("http://{}:{}/log/{}/{}", m_strIp, m_nPort, m_strLogSessionId, strCommand);
}

std::string LogSenderByHttp::GetLogBinary(std::uint32_t color, const std::string& time,
                                          const std::string& msg) {
  const std::string text = time + " " + msg;
  std::string record;
  for (const std::uint32_t number : {color, static_cast<std::uint32_t>(text.size())}) {
    // Lowest byte first: 0xEB4035 is written as 35 40 EB 00. The two numbers make a header of 8
    // bytes, and the length counts the bytes of the text alone.
    for (int shift = 0; shift < 32; shift += 8) record += static_cast<char>(number >> shift & 0xFF);
  }
  return record + text;
}

void LogSenderByHttp::OnLog(const std::string& str, const std::string& callstack, LogKind type) {
  if (m_bDontSend || (type == LogKind::Warning && !isWarnigShow)) return;
  // Taken from the line as logged, before "[ERROR] " is put in front, so the line's own tag
  // decides.
  const std::uint32_t color = GetMsgType(str);
  const bool bad = type == LogKind::Error || type == LogKind::Exception;
  const std::string message = bad ? "[ERROR] " + str + " [callstack] " + callstack : str;
  const std::string time = engine::Clock::text("HH:mm:ss.fff", engine::Clock::utcNow()) + " ";
  // posts_ owns the request until step finds it done.
  posts_.push_back(engine::WebRequest::post(getLogUri("write"), GetLogBinary(color, time, message)));
}

void LogSenderByHttp::step() {
  for (const auto& post : posts_) {
    // Status 0 means that nobody answered. From then on OnLog returns at once, and the erase below
    // empties the list, including posts still under way.
    if (post->done() && post->status() == 0) m_bDontSend = true;
  }
  std::erase_if(posts_, [&](const auto& post) { return post->done() || m_bDontSend; });
}

// ---- errors with their stack ----

void LogException::shown() {
  // The function holds a bare this, so hidden has to unsubscribe before the component goes away.
  subscription_ = Log::subscribe([this](const std::string& text, const std::string& stack, LogKind kind) {
    HandleLog(text, stack, kind);
  });
}

void LogException::hidden() {
  Log::unsubscribe(subscription_);
}

// The log does not hand a subscriber its own line, so this ends here.
void LogException::HandleLog(const std::string& logString, const std::string& stackTrace, LogKind type) {
  // Other kinds are left out, as they would merely appear twice.
  if (type == LogKind::Error || type == LogKind::Exception)
    Debug::LogError(logString + "\r\n\r\n" + stackTrace);
}

static const engine::Class<LogSender> declaredLogSender("LogSender");
static const engine::Class<LogSenderByHttp, LogSender> declaredLogSenderByHttp("LogSenderByHttp");
static const engine::Class<LogException> declaredLogException("LogException");

}  // namespace tessarine

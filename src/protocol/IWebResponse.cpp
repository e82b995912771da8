/*
 * Holds the code tables and the path that an answer takes unless it overrides OnResponse: log,
 * turn a code other than 0 into an error key, check usable(), fill the records, report success.
 */
#include "protocol/IWebResponse.h"

#include <cxxabi.h>

#include "foundation/Debug.h"
#include "protocol/NetError.h"

namespace tessarine {

const CodeRule CodeRule::standard{{{-9999, NetError::ERR_REJOIN}, {-109, NetError::ERR_LOGIN_INVALID}},
                                  NetError::ERR_SERVER_ERROR};
const CodeRule CodeRule::withData{
    {{-9999, NetError::ERR_REJOIN}, {-109, NetError::ERR_LOGIN_INVALID}, {-100, NetError::ERR_DATA_ERROR}},
    NetError::ERR_SERVER_ERROR};
const CodeRule CodeRule::loginOnly{{{-109, NetError::ERR_LOGIN_INVALID}}, NetError::ERR_SERVER_ERROR};
const CodeRule CodeRule::alwaysServer{{}, NetError::ERR_SERVER_ERROR};

// The first match wins. With the standard rule -109 gives the login key, while -100 is not listed
// and gives otherwise. That may be null, so a rule without a fallback needs a check before its key
// is used as a string.
const char* CodeRule::keyOf(int code) const {
  for (const auto& [known, key] : keys) {
    if (known == code) return key;
  }
  return otherwise;
}

void IWebResponse::OnResponse(const SuccessCallback& success, const ErrorCallback& error) {
  logResult();
  if (EC != 0) return error(rule().keyOf(EC));
  // Checked before fill, so an incomplete answer leaves the records untouched.
  if (!usable()) return error(NetError::ERR_SERVER_ERROR);
  fill();
  success(*this);
}

void IWebResponse::logResult(const char* handler, const char* mark) const {
  if (!*Debug::showDebugMessages) return;
  // __cxa_demangle allocates with malloc, hence free and not delete.
  const std::unique_ptr<char, decltype(&std::free)> type(
      abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr), std::free);
  const std::string_view name = type.get();  // "tessarine::WebSpin::Response"
  // In the example "Web" is at 11 and the last "::" at 18, which gives "WebSpin" and, from 20 on,
  // "Response".
  const std::size_t message = name.find("Web"), part = name.rfind("::");
  Debug::Log(fmt::format("{}{}.{}.OnResponse()::{} {}.(EC={})", mark, name.substr(message, part - message),
                         name.substr(part + 2), handler, EC == 0 ? "Success" : "Error", EC));
}

}  // namespace tessarine

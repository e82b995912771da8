/*
 * Turns the free text of a failure into one of the keys that the request queue decides by and
 * shows.
 */
#include "protocol/NetError.h"

#include <algorithm>
#include <cctype>

namespace tessarine {

// The first entry whose text is found counts. Digits come first, and are looked for anywhere.
std::string NetError::GetErrorCode(std::string_view text) {
  // The order decides: whole sentences stand before the single words they contain. "Couldn't
  // connect to host" gives ERR_CONNECTION_TIMEDOUT, and would give ERR_CONNECTION_ERROR if
  // "connect" came first.
  static constexpr std::pair<const char*, const char*> keys[] = {
      {"400", ERR_HTTP_400},
      {"401", ERR_HTTP_401},
      {"403", ERR_HTTP_403},
      {"404", ERR_HTTP_404},
      {"408", ERR_HTTP_408},
      {"500", ERR_HTTP_500},
      {"501", ERR_HTTP_501},
      {"502", ERR_HTTP_502},
      {"503", ERR_HTTP_503},
      {"couldn't connect to host", ERR_CONNECTION_TIMEDOUT},
      {"host timed out", ERR_SERVER_TIMEDOUT},
      {"client timed out", ERR_CLIENT_TIMEDOUT},
      {"could not resolve host", ERR_NET_DISCONNECTED},
      {"json", ERR_JSON_PARSINGERROR},
      {"server", ERR_SERVER_ERROR},
      {"data", ERR_DATA_ERROR},
      {"connect", ERR_CONNECTION_ERROR},
      {"socket", ERR_SOCKET_ERROR},
      {"version", ERR_VERSION_MISMATCH},
      {"login", ERR_LOGIN_INVALID},
      {"purchase", ERR_VALID_PURCHASE},
      {"rejoin", ERR_REJOIN},
  };
  // The parts above are in small letters, so the text has to be as well.
  std::string lower(text);
  std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return std::tolower(c); });
  for (const auto& [part, key] : keys) {
    if (lower.find(part) != std::string::npos) return key;
  }
  // An empty text ends here too, since no part is found in it.
  return ERR_NET_FAILED;
}

}  // namespace tessarine

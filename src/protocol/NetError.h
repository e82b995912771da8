/*
 * Names the failures that the client tells apart. GetErrorCode picks one of these keys for an
 * error's text, and NetManager compares the key to choose its reaction and puts it into the code
 * shown on a popup.
 */
#pragma once
#include <string>
#include <string_view>

namespace tessarine {

// What the player is told of a failure.
struct NetError {
  // The value is what appears on the popup, and for the HTTP keys it differs from the constant's
  // name: 503 shows as ERR_HTTP_SERVERBUSY.
  static constexpr const char* ERR_HTTP_400 = "ERR_HTTP_BADFILEREQUEST";
  static constexpr const char* ERR_HTTP_401 = "ERR_HTTP_UNAUTHORIZED";
  static constexpr const char* ERR_HTTP_403 = "ERR_HTTP_FORBIDDEN_ACCESSDENIED";
  static constexpr const char* ERR_HTTP_404 = "ERR_HTTP_FILENOTFOUND";
  static constexpr const char* ERR_HTTP_408 = "ERR_HTTP_REQUESTTIMEOUT";
  static constexpr const char* ERR_HTTP_500 = "ERR_HTTP_INTERNALERROR";
  static constexpr const char* ERR_HTTP_501 = "ERR_HTTP_NOTIMPLEMENTED";
  static constexpr const char* ERR_HTTP_502 = "ERR_HTTP_SERVERCONGESTION";
  static constexpr const char* ERR_HTTP_503 = "ERR_HTTP_SERVERBUSY";
  static constexpr const char* ERR_NET_DISCONNECTED = "ERR_NET_DISCONNECTED";
  static constexpr const char* ERR_CONNECTION_TIMEDOUT = "ERR_CONNECTION_TIMEDOUT";
  static constexpr const char* ERR_SERVER_TIMEDOUT = "ERR_SERVER_TIMEDOUT";
  static constexpr const char* ERR_CLIENT_TIMEDOUT = "ERR_CLIENT_TIMEDOUT";
  static constexpr const char* ERR_PARSING_ERROR = "ERR_PARSING_ERROR";
  static constexpr const char* ERR_JSON_PARSINGERROR = "ERR_JSON_PARSINGERROR";
  static constexpr const char* ERR_SERVER_ERROR = "ERR_SERVER_ERROR";
  static constexpr const char* ERR_DATA_ERROR = "ERR_DATA_ERROR";
  static constexpr const char* ERR_SOCKET_ERROR = "ERR_SOCKET_ERROR";
  static constexpr const char* ERR_NET_FAILED = "ERR_NET_FAILED";
  static constexpr const char* ERR_VERSION_MISMATCH = "ERR_VERSION_MISMATCH";
  static constexpr const char* ERR_LOGIN_INVALID = "ERR_LOGIN_INVALID";
  // Not a failed payment: for a purchase script NetManager answers it with the news that the coins
  // go to another device.
  static constexpr const char* ERR_VALID_PURCHASE = "ERR_VALID_PURCHASE";
  static constexpr const char* ERR_CONNECTION_ERROR = "ERR_CONNECTION_ERROR";
  // Comes before the rules of the script that failed, and leads to the rejoin popup.
  static constexpr const char* ERR_REJOIN = "ERR_REJOIN";

  static std::string GetErrorCode(std::string_view text);
};

}  // namespace tessarine

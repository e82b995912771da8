/*
 * Feeds raw texts, from transport failures, parse failures and the server's own keys, to a single
 * mapping function and compares the error key that comes back, one table row at a time.
 */
#include "protocol/NetError.h"

#include <gtest/gtest.h>

namespace tessarine {
namespace {

TEST(NetError, FirstMatchOfATextNamesTheError) {
  // Mapping a result a second time can change it: "Couldn't connect to host" gives
  // ERR_CONNECTION_TIMEDOUT, and that key given as a text gives ERR_CONNECTION_ERROR. A text that
  // matches nothing ends as ERR_NET_FAILED.
  const std::pair<const char*, const char*> cases[] = {
      {"Requesting client timed out", "ERR_CLIENT_TIMEDOUT"},
      {"JsonReader Failed", "ERR_JSON_PARSINGERROR"},
      {"Resolving host timed out", "ERR_SERVER_TIMEDOUT"},
      {"Couldn't connect to host", "ERR_CONNECTION_TIMEDOUT"},
      {"Could not resolve host", "ERR_NET_DISCONNECTED"},
      {"the json server said 404 Not Found", "ERR_HTTP_FILENOTFOUND"},
      {"500 Internal Server Error", "ERR_HTTP_INTERNALERROR"},
      {"something else", "ERR_NET_FAILED"},
      // Keys of the messages pass unchanged, but for those that speak of a connection.
      {"ERR_SERVER_ERROR", "ERR_SERVER_ERROR"},
      {"ERR_DATA_ERROR", "ERR_DATA_ERROR"},
      {"ERR_LOGIN_INVALID", "ERR_LOGIN_INVALID"},
      {"ERR_VERSION_MISMATCH", "ERR_VERSION_MISMATCH"},
      {"ERR_VALID_PURCHASE", "ERR_VALID_PURCHASE"},
      {"ERR_REJOIN", "ERR_REJOIN"},
      {"ERR_CONNECTION_TIMEDOUT", "ERR_CONNECTION_ERROR"},
      {"ERR_NET_DISCONNECTED", "ERR_CONNECTION_ERROR"},
  };
  for (const auto& [text, key] : cases) EXPECT_EQ(NetError::GetErrorCode(text), key) << text;
}

}  // namespace
}  // namespace tessarine

#pragma once
#include <string>
#include <string_view>

namespace tessarine {

// What a log may show of something sent or received: the account's key, the access key and the tokens of
// the social network and of purchases are left out.
std::string packetLog(std::string_view json);
std::string unescaped(std::string_view json);  // names and sentences as people read them

// The body of a request that is declared as a form but not encoded as one: what a form reader would
// take for its own signs is escaped as JSON.
std::string rawBody(std::string_view json);

}  // namespace tessarine

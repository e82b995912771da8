#pragma once
#include <algorithm>
#include <cctype>
#include <string>

#include "engine/Storage.h"

namespace tessarine {

// Stored packages of old are called by the digest of their names.
class Md5Hash {
 public:
  static std::string GetMd5Hash(const std::string& input) { return engine::md5(input); }
  static bool VerifyMd5Hash(const std::string& input, std::string hash) {  // in any case of letters
    std::transform(hash.begin(), hash.end(), hash.begin(), [](unsigned char c) { return std::toupper(c); });
    return GetMd5Hash(input) == hash;
  }
};

}  // namespace tessarine

#pragma once
#include <cstdint>
#include <string>

#include "engine/Json.h"

namespace tessarine {

// What the device keeps about the player between runs, so that the game signs in by itself. A new one
// is that of a first run.
class LocalData {
 public:
  static constexpr const char* key = "com.vorn.slot.myinfo";

  int GetVersion(const std::string& asset) const;  // -1 when unknown
  void SetVersion(const std::string& asset, int version) { VersionDic[asset] = version; }
  void LogVersion() const;

  std::uint32_t Id = 0;
  std::string CertKey;  // a credential: never logged, and the record lies in the protected store
  std::uint64_t LocalChip = 100000;
  bool IsMusic = true, IsSFX = true, IsNotify = true, IsTouch = true;
  engine::Json VersionDic = engine::Json::object();  // asset name: version

  template <class V>
  void fields(V& v) {
    v("Id", Id)("CertKey", CertKey)("IsMusic", IsMusic)("IsSFX", IsSFX)("IsNotify", IsNotify);
    v("IsTouch", IsTouch)("LocalChip", LocalChip)("VersionDic", VersionDic);
  }
};

}  // namespace tessarine

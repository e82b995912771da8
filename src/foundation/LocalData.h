#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace tessarine {

// What the device keeps about the player between runs, so that the game signs in by itself.
class LocalData {
 public:
  static std::optional<LocalData>
  load();             // none when nothing is stored, or when it is damaged and so dropped
  void save() const;  // the key goes to the protected store

  int GetVersion(const std::string& asset) const;  // -1 when unknown
  void SetVersion(const std::string& asset, int version) { VersionDic[asset] = version; }
  void LogVersion() const;

  std::uint32_t Id = 0;
  std::string CertKey;  // a credential: never logged
  std::uint64_t LocalChip = 0;
  bool IsMusic = false, IsSFX = false, IsNotify = false, IsTouch = false;
  std::map<std::string, int> VersionDic;
};

}  // namespace tessarine

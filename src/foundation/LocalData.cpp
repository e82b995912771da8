/*
 * Reads asset versions from VersionDic, one by name or all of them into the debug log.
 */
#include "foundation/LocalData.h"

#include "foundation/Debug.h"

namespace tessarine {

int LocalData::GetVersion(const std::string& asset) const {
  // A stored 0 stays distinct from an unknown asset.
  const engine::Json* version = VersionDic.find(asset);
  return version ? version->asInt() : -1;
}

void LocalData::LogVersion() const {
  for (const auto& [name, version] : VersionDic.members()) {
    Debug::LogFormat("key - {}, value - {}", name, version.asInt());
  }
}

}  // namespace tessarine

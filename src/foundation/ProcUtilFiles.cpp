// Downloaded files: pictures in "cache/", packages of old in "Data/".
#include <set>

#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"

namespace tessarine {

using engine::Files;

bool ProcUtil::SaveFileCache(const std::string& name, const std::string& data) {
  if (data.empty()) {
    Debug::Log("SaveFileCache data is null - " + name);
    return false;
  }
  return Files::write("cache/" + name, data);
}

std::optional<std::string> ProcUtil::LoadFileCache(const std::string& name) {
  return Files::read("cache/" + name);
}

std::vector<std::string> ProcUtil::GetListCacheFolder(const std::string& name) {
  return Files::list("cache/" + name);
}

void ProcUtil::DelCacheFile(const std::string& name) {
  Debug::Log("delete cache file - " + name);
  Files::remove("cache/" + name);
}

void ProcUtil::DelDataFile(const std::string& name) {
  Debug::Log("delete cache file - " + name);
  Files::remove("Data/" + name);
}

std::vector<std::string> ProcUtil::GetListDataFolder() {
  Debug::Log("GetListDataFolder");
  return Files::list("Data");
}

void ProcUtil::DelNotUseAssetBundle() {
  std::set<std::string> used;
  for (const auto& [name, version] : myInfo().BundleVersion().members()) {
    used.insert(engine::md5(fmt::format("{}_{}.ab", name, version.asInt())));
  }
  for (const std::string& file : GetListDataFolder()) {
    if (!used.count(file)) DelDataFile(file);
  }
}

}  // namespace tessarine

// Downloaded files: pictures in "cache/", packages of old in "Data/".
#include <set>

#include "engine/Background.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/Md5Hash.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"

namespace tessarine {

using engine::Files;

void ProcUtil::ExistFolder(const std::string& folder) {
  Files::makeFolder(folder);
}
void ProcUtil::CreateCacheFolder(const std::string& name) {
  Files::makeFolder("cache/" + name);
}
// "a/b/c.png" leads to the folder "cache/a/b"; a name without a slash gives "", so "cache/" itself
// is made.
void ProcUtil::CreateCacheFolderFromFile(const std::string& name) {
  const auto slash = name.rfind('/');
  CreateCacheFolder(slash == std::string::npos ? "" : name.substr(0, slash));
}

engine::Background<bool> ProcUtil::SaveFileCache(const std::string& name, std::string data) {
  // Empty data is turned away before anything is written, so a file stored earlier under this name
  // stays as it was.
  if (data.empty()) {
    Debug::Log("SaveFileCache data is null - " + name);
    return {};
  }
  return Files::store("cache/" + name, std::move(data));
}

std::optional<std::string> ProcUtil::LoadFileCache(const std::string& name) {
  // Makes the folder even for a read, so a first load of a name leaves its folder ready for a
  // later SaveFileCache, which makes none itself.
  CreateCacheFolderFromFile(name);
  return Files::read("cache/" + name);
}

std::vector<std::string> ProcUtil::GetListFile(const std::string& name) {
  return Files::list(name);
}

std::vector<std::string> ProcUtil::GetListCacheFolder(const std::string& name) {
  CreateCacheFolder(name);
  return GetListFile("cache/" + name);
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
  return GetListFile("Data");
}

// Keeps what BundleVersion lists at its present version and deletes the rest of "Data/". The text
// hashed here must equal the name given to SaveAssetBundle: "slot" at version 3 is kept as the
// hash of "slot_3.ab", and once the version is 4 that file goes. With no versions listed, the
// whole folder is emptied.
void ProcUtil::DelNotUseAssetBundle() {
  std::set<std::string> used;
  for (const auto& [name, version] : myInfo().BundleVersion().members()) {
    used.insert(Md5Hash::GetMd5Hash(fmt::format("{}_{}.ab", name, version.asInt())));
  }
  for (const std::string& file : GetListDataFolder()) {
    if (!used.count(file)) DelDataFile(file);
  }
}

static std::string dataFile(const std::string& package) {
  return "Data/" + Md5Hash::GetMd5Hash(package);
}

bool ProcUtil::SaveAssetBundle(const std::string& name, const std::string& data) {
  // The check comes first, so empty data gives false and leaves an existing package untouched.
  return !data.empty() && Files::write(dataFile(name), data);
}

std::optional<std::string> ProcUtil::LoadAssetBundle(const std::string& name) {
  return Files::read(dataFile(name));
}

std::string ProcUtil::GetAssetBundleName(const std::string& name) {
  const std::string path = Files::path(dataFile(name)).value_or("");
  // Reads the whole file only to log its size; the path is returned whether or not the file
  // exists.
  if (const auto data = LoadAssetBundle(name)) {
    Debug::Log("file found - " + path);
    Debug::LogFormat("file size - {}", data->size());
  } else {
    Debug::Log("file not found - " + path);
  }
  return path;
}

}  // namespace tessarine

#pragma once
#include <memory>
#include <string>

#include "engine/Template.h"

#include "foundation/MonoSingleton.h"

namespace tessarine {

// The package of the machine that is open. Every look-up gives none when there is no machine or no
// such asset; the folder that callers name doesn't count.
class AssetBundleManager : public MonoSingleton<AssetBundleManager> {
 public:
  void Init() override;

  // T: std::string for texts, engine::Object for templates (to be copied).
  template <class T>
  auto GetAsset(const std::string& assetName, const std::string& subPath = {}) {
    (void)subPath;
    return asset(assetName, static_cast<T*>(nullptr));
  }
  engine::SoundClip GetSoundAsset(const std::string& assetName);  // with or without an extension
  void Unload(const std::string& bundleName, bool allObjects);
  void SetPath(const std::string& path) { this->path = "Assets/AssetBundles/" + path + "/"; }

  std::shared_ptr<engine::Package> slotAssetBundle;
  std::string path;

 private:
  const std::string* asset(const std::string& name, std::string*);
  engine::Ref<engine::Object> asset(const std::string& name, engine::Object*);
};

}  // namespace tessarine

/*
 * Looks up texts, templates and sounds in the package that slotAssetBundle holds. The type given
 * to GetAsset() picks one of the two asset() overloads through a null pointer that carries nothing
 * but its type. Each look-up logs the name first, then asks the package, or gives null while none
 * is set.
 */
#include "foundation/AssetBundleManager.h"

#include "engine/Class.h"
#include "engine/Device.h"

#include "foundation/Debug.h"

namespace tessarine {
namespace {

void logLookUp(const std::string& assetName) {
  Debug::Log("AssetBundleManager::GetAsset():: assetName=" + assetName + " in the slotAssetBundle.");
}

}  // namespace

void AssetBundleManager::Init() {
  Debug::Log("AssetBundleManager::Init():: platform=" + engine::Device::facts().platform);
}

const std::string* AssetBundleManager::asset(const std::string& name, std::string*) {
  logLookUp(name);
  return slotAssetBundle ? slotAssetBundle->text(name) : nullptr;
}

engine::Ref<engine::Object> AssetBundleManager::asset(const std::string& name, engine::Object*) {
  logLookUp(name);
  return slotAssetBundle ? slotAssetBundle->prototype(name) : nullptr;
}

engine::SoundClip AssetBundleManager::GetSoundAsset(const std::string& assetName) {
  // Cuts at the first dot: "win.big.wav" becomes "win". Without a dot, find() gives npos and
  // substr() keeps the whole name.
  const std::string name = assetName.substr(0, assetName.find('.'));
  logLookUp(name);
  return slotAssetBundle ? slotAssetBundle->sound(name) : nullptr;
}

// The package itself is unloaded by ProcBundles.
void AssetBundleManager::Unload(const std::string& bundleName, bool) {
  Debug::Log("Unload Bundle - " + bundleName);
}

static const engine::Class<AssetBundleManager> declared("AssetBundleManager");

}  // namespace tessarine

/*
 * Fetches a JSON text from the loaded assets, parses it and hands the result to the caller's
 * reader; a missing text or a JSON error ends in a logged line and false.
 */
#include "slot/MachineData.h"

#include "foundation/AssetBundleManager.h"
#include "foundation/Debug.h"

namespace tessarine {

bool readMachineData(const std::string& assetName, const std::string& place, const std::string& found,
                     const std::function<void(const engine::Json&)>& read) {
  const std::string* text = AssetBundleManager::Instance().GetAsset<std::string>(assetName, "Json/");
  if (!text) {
    Debug::LogError(place + "Not loaded or Not found the json. assetName=" + assetName);
    return false;
  }
  Debug::LogFormat("{}{}={}", found, assetName, *text);
  try {
    // A JsonError thrown by the reader itself counts as broken too.
    read(engine::Json::parse(*text));
    return true;
  } catch (const engine::JsonError& error) {
    Debug::LogError(place + "Broken json. assetName=" + assetName + ": " + error.what());
    return false;
  }
}

}  // namespace tessarine

#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Json.h"

#include "foundation/MonoSingleton.h"

namespace tessarine {

class JackpotInfo;
class MyInfo;
class NoticeInfo;
class PickInfo;
class ShopInfo;
class SlotInfo;
class SlotList;
class SpinInfo;
class Statistics;

// Owns the player's records for the whole run, and a small key-value file.
class DataManager : public MonoSingleton<DataManager> {
 public:
  DataManager();
  ~DataManager() override;
  void Init() override;

  static void SetLogEnable(bool enable);
  static std::string BuildServer();  // "DEV", "QA", "BETA", "LIVE"
  const std::string& GetCountryCode() const { return CountryCode; }
  bool EqualsCountryCode(const std::string& code) const;
  ShopInfo& GetShopInfo() { return *shopInfo; }

  SpinInfo& GetSpinInfo(int index);  // asking for the index after the last appends an empty one
  SpinInfo& GetFirstSpinInfo() { return GetSpinInfo(0); }
  void AddSpinInfo(const SpinInfo& info);
  bool IsEmptySpinInfoList() const { return spinInfoList.empty(); }

  // Written to disk at once. Values: numbers, texts, truths, lists.
  const engine::Json* GetKeyData(const std::string& key);
  void SetKeyData(const std::string& key, engine::Json value);
  void RemoveKeyData(const std::string& key);

  void SetAssetVersion(int version) { AssetVersion = version; }
  bool IsAbleReview();
  int LastSlotIndex();  // position of the last machine in the catalogue, or -1

  int AssetVersion = 0;
  std::string CountryCode = "ETC";
  std::unique_ptr<MyInfo> myInfo;
  std::unique_ptr<ShopInfo> shopInfo;
  std::unique_ptr<SlotInfo> slotInfo;
  std::unique_ptr<SlotList> slotList;
  std::unique_ptr<JackpotInfo> jackpotInfo;
  std::unique_ptr<NoticeInfo> noticeInfo;
  std::vector<std::unique_ptr<SpinInfo>> spinInfoList;  // of the current spin; 0 is the base result
  std::unique_ptr<PickInfo> pickInfo;
  std::unique_ptr<Statistics> statistics;
  int bonusGame = 0;                   // number of the bonus game that a machine has chosen
  int pickCount = 0;                   // picks in the last answer
  std::string UUID;                    // advertising id
  std::string PushID;
  std::string Linktype;
  std::string newUUID;  // the device's own

 private:
  void SetTempData();
  std::optional<engine::Json> tempDic;  // the key-value file, once read
};

}  // namespace tessarine

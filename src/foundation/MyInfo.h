#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Draw.h"

#include "foundation/LocalData.h"

namespace tessarine {

struct InboxList;

// The player's profile as the server reports it. Times are seconds since 1970.
//
// What does more than hold a value is a function: without argument it reads, with one it writes, as in
// myInfo().Chip(myInfo().Chip() + coins).
class MyInfo {
 public:
  MyInfo();
  ~MyInfo();

  // The two halves of a sign-in answer (WebLogin::Response); Set comes first.
  template <class Answer>
  void Set(const Answer& answer);
  template <class Answer>
  void Set2(const Answer& answer);

  // ---- account ----
  std::uint32_t Id() const { return localData.Id; }
  void Id(std::uint32_t value) { localData.Id = value; }
  const std::string& CertKey() const { return localData.CertKey; }
  void CertKey(std::string value) { localData.CertKey = std::move(value); }
  const engine::Json& BundleVersion() const { return localData.VersionDic; }
  LocalData& LocalDataLoad(int applySound = 0);  // afresh from the device; changes not saved are lost
  void LocalDataSave();

  LocalData localData;
  int CreateMode = 0;     // 1 while a new account is being made
  std::string AccessKey;  // a credential: never logged
  int Platform = 0;
  int SlotIndex = 0;  // current machine
  std::uint64_t MinBet = 0;
  int RunPath = 0;
  int Thumbnail = 0;
  int Weekly = 0;

  // ---- balance, level ----
  std::uint64_t Chip() const { return chip; }
  void Chip(std::uint64_t value);  // in the lobby the top bar counts up to it
  void UpdateChip();               // shows it in the top bar
  std::uint64_t OldChip = 0;       // shown before a running count-up
  int Level = 0, OldLevel = 0;
  std::uint64_t Exp = 0, MaxExp = 0;

  // ---- daily spin, hourly bonus ----
  std::int64_t IsDailySpinTime() const { return left(DailySpinTime); }  // seconds
  bool IsDailySpin() const { return IsDailySpinTime() <= 0; }
  bool IsGetBonus = false, IsPurchaseDailySpin = false;
  std::int64_t DailySpinTime = 0;
  int PurchaseDailySpinCount = 0, DailySpinMultiple = 0;
  bool IsWeeklyOpenPopup = false;
  float HourBonusTime = 0;  // seconds left

  // ---- social ----
  std::string FacebookId;
  int Friends = 0, NewFriends = 0;
  std::uint64_t FriendCode = 0;
  int FacebookChip = 0;             // coins per friend's gift
  std::uint64_t FacebookBonus = 0;  // waits to be shown
  std::vector<int> SpinValue;
  std::vector<std::uint64_t> SpecialSpinValue;
  std::vector<std::uint64_t> LevelUpBonusList;
  int TutorialSlot = 0;
  engine::Picture MyFace;
  std::string NickName;

  // ---- rewards and offers ----
  std::uint64_t ReviewPrice = 0;  // 0 = not offered
  int IsPackageTime() const;      // seconds left
  bool PackageTimeCheck() const { return left(PackageTime) > 0; }
  void StartPackage();  // the special offer runs from now on
  std::int64_t PackageTime = 0;
  int SpecialOffer = 0;
  std::unique_ptr<InboxList> inboxList;
  std::uint64_t LastInboxNum = 0;
  std::uint64_t Welcome = 0;
  std::int64_t IsStartTime() const { return left(StartTime); }
  bool IsStartBonus() const { return IsStartTime() <= 0; }
  int StartCount = 0;
  std::vector<std::uint64_t> arrStartBonus;
  std::int64_t StartTime = 0;
  std::int64_t IsStampTime() const { return left(StampTime); }
  bool IsStampBonus() const { return IsStampTime() <= 0; }
  int StampCount = 0;
  std::int64_t StampTime = 0;
  std::vector<std::uint64_t> arrStampBonus;

  // ---- store ----
  bool DealShopOpen() const;
  bool NewShopOpen() const;
  int DealShopIndex = 0;
  std::int64_t DealStartTime = 0, DealEndTime = 0;
  int NewSlotShopIndex = 0;
  std::int64_t NewSlotStartTime = 0, NewSlotEndTime = 0;

  // ---- win booster ----
  int WinBoosterCount = 0;
  std::uint64_t WinBoosterChip = 0, WinBoosterItemChip = 0;
  std::vector<float> WinBoosterList;
  std::string WinBoosterProductID;

  // ---- rebuy, VIP, time bonus, rewarded videos ----
  void SetRebuy(int hours, int percent, std::int64_t seconds);
  bool IsRebuy() const { return left(rebuy_time) >= 0; }
  int GetRebuyProt() const { return IsRebuy() ? rebuy_prot : 0; }  // percent on what is bought now
  int rebuy_hour = 0, rebuy_prot = 0;
  std::int64_t rebuy_time = 0;

  // With a list of coins: nothing changes while a VIP level-up waits.
  void SetVip(int level, const std::vector<std::uint64_t>& exps, const std::vector<std::uint64_t>* coins);
  void SetVip(int level, const std::vector<std::uint64_t>& exps, std::uint64_t coin);
  int vip_lv = 0;
  std::uint64_t vip_exp = 0, vip_goal = 0;

  bool IsCollectTimeBonus() const;
  std::uint64_t GetTimeBonus() const;  // grows over the period
  std::uint64_t GetTimeBonusMax() const;
  void ResetTimeBonus(std::int64_t startTime) { time_bonus_start = startTime; }
  std::int64_t time_bonus_shop = 0;
  std::uint64_t time_bonus_get_coin = 0;
  std::int64_t time_bonus_start = 0;
  int time_bonus_total_sec = 0, time_bonus_total_chip = 0;

  int return_day = 0, return_chip = 0;
  float price_max_purchase = 0;
  std::uint64_t facebook_share_bonus = 0, vip_update_chip = 0;

  void SetRewardAds(int count, int seconds);
  std::int64_t time_reward_ad = 0;
  int num_left_reward_ad = 0;

  // ---- bought 2x spins ----
  int item_2xbooster_count() const { return m_iItem_2xbooster_count; }
  void item_2xbooster_count(int value);
  int Item_2xbooster_count_Keep() const { return m_iItem_2xbooster_count_Keeping; }
  bool UseItemBooster() const;  // the last spin was boosted
  void Block2xBoosterValue();   // the poker table knows no booster
  void Restore2xBoosterValue();

 private:
  static std::int64_t left(std::int64_t time);  // seconds until then
  void setVip(int level, const std::vector<std::uint64_t>& exps);

  std::uint64_t chip = 0;
  int m_iItem_2xbooster_count_Keeping = 0, m_iItem_2xbooster_count = 0, m_item_booster_old_count = 0;
  bool isBoosterParked_ = false;  // with any count, also none
};

MyInfo& myInfo();  // the one that DataManager holds

}  // namespace tessarine

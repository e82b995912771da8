/*
 * Keeps the player's state while the game runs. Set and Set2 copy the login answer into it and
 * turn most remaining seconds into points in time by adding the current time; left turns such a
 * point back into seconds. What must outlast the run sits in localData, which LocalDataLoad and
 * LocalDataSave exchange with the store. Coins, VIP progress and boosted spins go through setters
 * that also update the screen or flags in info_game, so writing the fields directly would skip
 * those effects.
 */
#include "foundation/MyInfo.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/PlayerPrefsSerializer.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/InboxList.h"
#include "lobby/SocialManager.h"
#include "lobby/UIMyInfo.h"
#include "protocol/LoginMessages.h"
#include "slot/ProcInGame2xBooster.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

using Prefs = PlayerPrefsSerializer<LocalData>;

// Is a window of offers open now, or does the store open the next one?
bool offerOpen(const ItemList& offers, std::int64_t start, std::int64_t end, bool (ShopInfo::*refresh)()) {
  // With no offers the store isn't asked to refresh.
  if (offers.empty()) return false;
  const std::int64_t now = Util::GetUnixEpochTime();
  // The end is exclusive: a window from 100 to 200 is open at 199 and closed at 200. Only a closed
  // window calls refresh, whose result then decides.
  return (start <= now && now < end) || (shopInfo().*refresh)();
}

std::uint64_t storedNumber(const char* key) {
  return ProcUtil::GetJson_ulong(DataManager::Instance().GetKeyData(key));
}

}  // namespace

MyInfo& myInfo() {
  return *DataManager::Instance().myInfo;
}

MyInfo::MyInfo() : inboxList(std::make_unique<InboxList>()) {}
// Defined here, where InboxList is a complete type, as unique_ptr needs in order to delete it.
MyInfo::~MyInfo() = default;

std::int64_t MyInfo::left(std::int64_t time) {
  return time - Util::GetUnixEpochTime();
}

template <>
void MyInfo::Set(const WebLogin::Response& answer) {
  const std::int64_t now = Util::GetUnixEpochTime();
  Debug::Log("login set");
  Balance::forget();

  Id(answer.ID);
  CertKey(answer.CK);
  LocalDataSave();
  AccessKey = answer.AK;
  MyFace = engine::pictureOf(engine::Texture::blank(50, 50));
  NickName = answer.NK;
  Balance::take(answer.CH);
  Welcome = answer.WC;
  Level = OldLevel = answer.LV;
  // XP must hold two entries, the current value and then the maximum; at throws when one is
  // missing.
  Exp = answer.XP.at(0);
  MaxExp = answer.XP.at(1);

  DailySpinTime = now + answer.BD;
  PurchaseDailySpinCount = answer.BP;
  DailySpinMultiple = answer.BM;
  IsGetBonus = true;
  IsWeeklyOpenPopup = false;
  // The server puts one character in front of the social id.
  if (!answer.FB.empty() && SocialManager::IsLoggedIn()) FacebookId = answer.FB.substr(1);
  Friends = answer.FC;
  NewFriends = answer.FN;
  SpinValue = answer.DC;
  SpecialSpinValue = answer.BC;
  LevelUpBonusList.clear();
  *inboxList = InboxList();
  Thumbnail = answer.TM;
  SpecialOffer = answer.SO;

  StampTime = now + answer.DT;
  StampCount = answer.DX;
  arrStampBonus = answer.DB;
  StartCount = answer.SX;
  arrStartBonus = answer.SB;
  StartTime = now + answer.ST;
  HourBonusTime = static_cast<float>(answer.SH);
  PackageTime = 0;

  WinBoosterCount = answer.WB;
  WinBoosterChip = answer.WBC;
  WinBoosterItemChip = answer.WBP;
  WinBoosterList = answer.WBL;
  if (const std::uint64_t held = DataManager::Instance().GetKeyData("WBC") ? storedNumber("WBC") : 0) {
    WinBoosterChip = storedNumber("BWC");
    // Capped at the balance because the numbers are unsigned: with 500 held and 300 coins, 300 are
    // taken and 0 remain, where a plain subtraction would wrap round.
    Chip(Chip() - std::min(held, Chip()));
  }
  item_2xbooster_count(answer.IBWC);
}

template <>
void MyInfo::Set2(const WebLogin::Response& answer) {
  const std::int64_t now = Util::GetUnixEpochTime();
  SetRebuy(answer.RBS, answer.RBR, answer.RBT);
  SetVip(answer.VLV, answer.VXP, nullptr);
  time_bonus_shop = now + answer.SH2;
  time_bonus_get_coin = answer.SH2C;
  return_day = answer.RBD;
  return_chip = answer.RBC;
  // Stored as a point in time, unlike SH2 and VT, which are seconds from now.
  time_bonus_start = answer.BT;
  time_bonus_total_sec = answer.BS;
  time_bonus_total_chip = answer.BX;
  price_max_purchase = answer.PMX;
  facebook_share_bonus = answer.FRC;
  vip_update_chip = answer.VUC;
  WinBoosterProductID = answer.WBI;
  SetRewardAds(answer.VN, answer.VT);
}

// When nothing is stored, this counts as a first play, and the defaults are saved at once so that
// the next load finds a record. The sound switches are applied only when applySound is exactly 1.
LocalData& MyInfo::LocalDataLoad(int applySound) {
  if (auto stored = Prefs::Load(LocalData::key)) {
    localData = std::move(*stored);
  } else {
    info_game::is_first_play = true;
    localData = LocalData();
    LocalDataSave();
  }
  if (applySound == 1) {
    SoundManager::Instance().IsBgmOn(localData.IsMusic);
    SoundManager::Instance().IsEffectOn = localData.IsSFX;
  }
  return localData;
}

void MyInfo::LocalDataSave() {
  Prefs::Save(LocalData::key, localData);
}

void MyInfo::Chip(std::uint64_t value) {
  // AddChips is given the new total, not the difference. Outside the lobby, or without
  // is_direct_coin, the display isn't touched here and UpdateChip has to bring it up to date.
  if (info_game::is_direct_coin && *ProcMode::mode == Def::MODE_LOBBY) UIMyInfo::Instance().AddChips(value);
  chip = value;
}

void MyInfo::UpdateChip() {
  UIMyInfo::Instance().SetChipNum(chip);
}

void MyInfo::StartPackage() {
  PackageTime = Util::GetUnixEpochTime() + 5940;
}
// Returns the seconds left rather than a yes or no. After the end the result is negative, which
// would still count as true, so compare it with 0.
int MyInfo::IsPackageTime() const {
  return static_cast<int>(left(PackageTime));
}

bool MyInfo::DealShopOpen() const {
  return offerOpen(shopInfo().GetDealShopItemList(), DealStartTime, DealEndTime, &ShopInfo::DealShopRefresh);
}

bool MyInfo::NewShopOpen() const {
  return offerOpen(shopInfo().GetNewSlotShopItemList(), NewSlotStartTime, NewSlotEndTime,
                   &ShopInfo::NewSlotShopRefresh);
}

void MyInfo::SetRebuy(int hours, int percent, std::int64_t seconds) {
  rebuy_hour = hours;
  rebuy_prot = percent;
  rebuy_time = Util::GetUnixEpochTime() + seconds;
  Debug::LogFormat("rebuy data - {},{},{}", hours, percent, rebuy_time);
}

void MyInfo::SetRewardAds(int count, int seconds) {
  num_left_reward_ad = count;
  time_reward_ad = Util::GetUnixEpochTime() + seconds;
}

// ---- VIP ----

void MyInfo::setVip(int level, const std::vector<std::uint64_t>& exps) {
  // The order is fixed: experience first, then the goal.
  vip_exp = exps.at(0);
  vip_goal = exps.at(1);
  vip_lv = level;
}

void MyInfo::SetVip(int level, const std::vector<std::uint64_t>& exps,
                    const std::vector<std::uint64_t>* coins) {
  // While a level-up is pending, new values are ignored, so its coins aren't overwritten.
  if (info_game::vip_lv_up_now) return;
  if (!coins) return setVip(level, exps);
  std::uint64_t sum = 0;
  for (const std::uint64_t coin : *coins) sum += coin;
  // The sum selects the overload below: coins of 100 and 50 arrive there as 150.
  SetVip(level, exps, sum);
}

void MyInfo::SetVip(int level, const std::vector<std::uint64_t>& exps, std::uint64_t coin) {
  setVip(level, exps);
  Debug::LogFormat("setvip - {}", coin);
  info_game::vip_lv_up_get_coin = coin;
  // Zero coins leave the flag as it was, so only a paid level-up becomes pending.
  if (coin != 0) info_game::vip_lv_up_now = true;
}

// ---- time bonus: grows from its start to the end of its period ----

std::uint64_t MyInfo::GetTimeBonusMax() const {
  // A negative total is raised to 0 first, as the cast would turn it into a huge number.
  return withPercent(static_cast<std::uint64_t>(std::max(time_bonus_total_chip, 0)),
                     info_vip::row().prot_time_bonus);
}

std::uint64_t MyInfo::GetTimeBonus() const {
  // A start that still lies ahead counts as no time elapsed.
  const std::int64_t elapsed = std::max<std::int64_t>(0, -left(time_bonus_start));
  // This also catches a period of 0 seconds, which would otherwise be a division by zero below.
  if (elapsed >= time_bonus_total_sec) return GetTimeBonusMax();
  // Multiplied before dividing to keep the fraction: 30 of 120 seconds with a maximum of 1000 give
  // 250, while 30 / 120 alone would be 0.
  return GetTimeBonusMax() * static_cast<std::uint64_t>(elapsed) /
         static_cast<std::uint64_t>(time_bonus_total_sec);
}

bool MyInfo::IsCollectTimeBonus() const {
  return -left(time_bonus_start) >= time_bonus_total_sec;
}

// ---- bought 2x spins ----

// The count before the last decrease tells whether the last spin was a boosted one.
void MyInfo::item_2xbooster_count(int value) {
  // While parked, a new count is only kept aside for Restore2xBoosterValue, and the visible count
  // stays 0.
  if (isBoosterParked_) {
    m_iItem_2xbooster_count_Keeping = value;
    return;
  }
  // With both counts at 1, a new value of 0 leaves the old count at 1, so UseItemBooster still
  // says yes for that last boosted spin. Setting 0 once more makes the old count 0 too, and the
  // answer becomes no.
  m_item_booster_old_count = value < m_item_booster_old_count ? m_iItem_2xbooster_count : value;
  m_iItem_2xbooster_count = value;
  if (ProcMode::mode == Def::MODE_SLOT) ProcInGame2xBooster::Shop2XBoosterUpdate();
}

bool MyInfo::UseItemBooster() const {
  return m_item_booster_old_count != 0 && m_item_booster_old_count >= m_iItem_2xbooster_count;
}

void MyInfo::Block2xBoosterValue() {
  // A second call must stop here, or it would save the 0 of the first over the kept count.
  if (std::exchange(isBoosterParked_, true)) return;
  m_iItem_2xbooster_count_Keeping = std::exchange(m_iItem_2xbooster_count, 0);
  m_item_booster_old_count = 0;
}

void MyInfo::Restore2xBoosterValue() {
  // Without a preceding block there is nothing kept, and going on would wipe the count with 0.
  if (!std::exchange(isBoosterParked_, false)) return;
  m_iItem_2xbooster_count = m_item_booster_old_count = std::exchange(m_iItem_2xbooster_count_Keeping, 0);
}

}  // namespace tessarine

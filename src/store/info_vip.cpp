/*
 * Reads the VIP table from JSON and answers what a level grants, by default the level that myInfo
 * holds. Lookups go through row, which brings an out-of-range level to the nearest row, and the
 * bonus getters take their percents from it. While the table is empty, those percents are 0.
 */
#include "store/info_vip.h"

#include "engine/Json.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"

namespace tessarine {

using engine::Json;

namespace {

int whole(const Json& row, const char* key) {
  const Json& value = row.at(key);
  if (value.kind() != Json::Kind::Int)
    throw engine::JsonError("json: a column of the table is not a whole number");
  return value.asInt();
}

}  // namespace

void info_vip::Parsing(const std::string& data) {
  const Json table = Json::parse(data);
  const Json::Array& rows = table.entries();
  total_lv = static_cast<int>(rows.size());
  info->assign(rows.size(), {});
  Debug::Log("total_lv - " + std::to_string(total_lv));
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const Json& row = rows[i];
    // Position in the array, not V1, is what row looks up by.
    info->at(i) = {.lv = whole(row, "V1"),
                   .point = ProcUtil::GetJson_ulong(row.at("V2")),
                   .coin_lv_up = ProcUtil::GetJson_ulong(row.at("V3")),
                   .prot_coin_bonus = whole(row, "V4"),
                   .prot_vip_bonus = whole(row, "V5"),
                   .price = ProcUtil::GetJson_float(row.at("V6")),
                   .prot_lv_up_coin_bonus = whole(row, "V7"),
                   .prot_daily_bonus = whole(row, "V8"),
                   .prot_daily_stamp = whole(row, "V9"),
                   .prot_time_bonus = whole(row, "V10"),
                   .prot_shop_bonus = whole(row, "V11"),
                   .prot_fb_share_bonus = whole(row, "V12"),
                   .prot_friend_bonus = whole(row, "V13")};
  }
}

// A table of 8 rows gives row 7 for level 9 and row 0 for level -1. The reference points into the
// table, so don't hold it across a call of Parsing.
const data_info_vip& info_vip::row(int lv) {
  static const data_info_vip nothing;
  if (info->empty()) return nothing;
  return info->at(std::clamp(lv, 0, static_cast<int>(info->size()) - 1));
}
const data_info_vip& info_vip::row() {
  return row(GetVipLv());
}

int info_vip::GetVipLv() {
  return myInfo().vip_lv;
}
std::uint64_t info_vip::GetVipExp() {
  return myInfo().vip_exp;
}
std::uint64_t info_vip::GetVipExpGoal() {
  return myInfo().vip_goal;
}

// Multiplies before it divides: 1050 at 15 percent is 1050 + 15750 / 100 = 1207. The product of
// base and percent has to fit in 64 bits.
std::uint64_t withPercent(std::uint64_t base, int percent) {
  return base + base * static_cast<std::uint64_t>(static_cast<std::int64_t>(percent)) / 100;
}
std::uint64_t info_vip::GetAddVipPoint(std::uint64_t pnt) {
  return withPercent(pnt, row().prot_vip_bonus);
}
std::uint64_t info_vip::GetShareBonusCoin() {
  return withPercent(myInfo().facebook_share_bonus, row().prot_fb_share_bonus);
}
std::uint64_t info_vip::GetProtShareBonus() {
  return row().prot_fb_share_bonus;
}
std::uint64_t info_vip::GetProtFriendBonus() {
  return row().prot_friend_bonus;
}
std::uint64_t info_vip::GetProtCoinBonus() {
  return row().prot_coin_bonus;
}

bool info_vip::IsTopLv() {
  return IsTopLv(GetVipLv());
}
// With 8 rows, level 7 and up are the top, and so is a lower level whose point is 0. An empty
// table makes level 0 the top as well, since total_lv - 1 is then -1.
bool info_vip::IsTopLv(int lv) {
  return lv >= total_lv - 1 || row(lv).point == 0;
}

}  // namespace tessarine

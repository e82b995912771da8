/*
 * Turns the operators' JSON text into shared settings that other code reads directly, with a few
 * values passed on to info_game and ProcAds. Init works down the file and raises is_load only at
 * its end, so a switch to the beta server or a thrown error leaves the flag as it was, with the
 * earlier settings already replaced. Clear lowers the flag and empties part of the settings before
 * another load.
 */
#include "foundation/info_balance.h"

#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "rewards/ProcAds.h"

namespace tessarine {
namespace {

using engine::Json;

std::string textOf(const Json& file, const char* key) {
  return ProcUtil::GetJson_string(file.find(key));
}

// 23 ids become rows of 10, 10 and 3; an empty list gives no rows. A new row opens at each index
// divisible by ten, so back() has a row to return from the first id on.
std::vector<std::vector<std::string>> rowsOfTen(const std::vector<std::string>& ids) {
  std::vector<std::vector<std::string>> rows;
  for (std::size_t i = 0; i < ids.size(); ++i) {
    if (i % 10 == 0) rows.emplace_back();
    rows.back().push_back(ids[i]);
  }
  return rows;
}

}  // namespace

bool info_balance::Init(const std::string& json_str) {
  const Json file = Json::parse(json_str);
  if (const Json* version = file.find("share_update_aos")) {
    info_game::version_share_update = ProcUtil::GetJson_string(version);
  }
  prevent_feed_lv_up = ProcUtil::GetArrJson_int(file, "prevent_feed_lv_up").value_or(std::vector<int>());
  prevent_win_share = ProcUtil::GetArrJson_int(file, "prevent_win_share").value_or(std::vector<int>());
  if (const Json* shares = file.find("num_win_share"))
    info_game::num_win_share = ProcUtil::GetJson_int(shares);
  info_game::num_spin_product_popup = ProcUtil::GetJson_int(file.at("num_spin_product_popup"));
  const std::pair<Static<std::string>*, const char*> texts[] = {
      {&ForceAndroid, "ForceAndroid"},    {&ForceiOS, "ForceiOS"},
      {&ForceCanvas, "ForceCanvas"},      {&event_sound_name, "event_sound_name"},
      {&s_strHideSlotIndex, "checklist"}, {&s_strDeleteSlotIndex, "deletelist"},
      {&s_strHideSlotDay, "checkd"},      {&s_strShopStopDay, "sdayday"},
      {&s_strAppStopDay, "adayday"},
  };
  for (const auto& [value, key] : texts) *value = textOf(file, key);

  // One switch is enough: the beta file may name this version too.
  if (!info_game::is_force_beta && ProcUtil::IsForceBeta()) return true;

  arrServerCheck = ProcUtil::GetArrJson_string(file, "server_check").value_or(std::vector<std::string>());
  if (arrServerCheck->size() < 4) arrServerCheck->clear();
  // Called only for its error: value_or below would turn a missing list into an empty one.
  file.at("product_ids");  // required
  arrProductIds =
      rowsOfTen(ProcUtil::GetArrJson_string(file, "product_ids").value_or(std::vector<std::string>()));
  // Clear empties the working name but leaves this copy.
  attribution_ads_event_name_bk = file.at("attribution_ads_event_name").asText();
  attribution_ads_event_name = *attribution_ads_event_name_bk;
  if (const Json* videos = file.find("ads_aos")) ProcAds::Setting(videos->write());
  // Defaults go in first, so a file without "freebies" doesn't keep the values of an earlier load.
  info_freebies = std::array<bool, 3>{};
  freebies_x = 0.0f;
  freebies_y = -277.0f;
  if (const Json* freebies = file.find("freebies")) {
    for (int i = 0; i < 3; ++i) info_freebies->at(i) = ProcUtil::GetJson_bool(freebies->at(i));
    freebies_x = ProcUtil::GetJson_float(freebies->at(3));
    freebies_y = ProcUtil::GetJson_float(freebies->at(4));
  }
  touch_ys = ProcUtil::GetArrJson_float(file, "touch_ys").value_or(std::vector<float>());
  if (const Json* machines = file.find("jackpot_machine")) {
    // Both lists are rebuilt together, so one index serves both. Without the key the former lists
    // stay.
    jr_idx_machine->clear();
    jr_pos_images->clear();
    for (const Json& machine : machines->entries()) {
      jr_idx_machine->push_back(ProcUtil::GetJson_int(machine.at(0)));
      auto& place = jr_pos_images->emplace_back();
      // Item 0 is the machine's index, so the four place values are items 1 to 4.
      for (int i = 0; i < 4; ++i) place[i] = ProcUtil::GetJson_float(machine.at(i + 1));
    }
  }
  is_load = true;
  return false;
}

void info_balance::Clear() {
  is_load = false;
  arrProductIds->clear();
  arrServerCheck->clear();
  for (auto* text :
       {&ForceiOS, &ForceAndroid, &ForceCanvas, &event_sound_name, &attribution_ads_event_name}) {
    (*text)->clear();
  }
  prevent_feed_lv_up->clear();
  prevent_win_share->clear();
  info_freebies = std::array<bool, 3>{};
  touch_ys->clear();
}

bool info_balance::IsPreventLvUp(int lv) {
  return std::find(prevent_feed_lv_up->begin(), prevent_feed_lv_up->end(), lv) != prevent_feed_lv_up->end();
}

bool info_balance::IsPreventWinShare(int win) {
  return std::find(prevent_win_share->begin(), prevent_win_share->end(), win) != prevent_win_share->end();
}

}  // namespace tessarine

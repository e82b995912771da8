/*
 * Shows in the store what a selected product would do for the player's VIP level, without changing
 * the player's data. select sets the gauge and level as they would be after the purchase and puts
 * the points on the info line. step then runs two independent timed sequences: the line fades
 * through the product's bonuses, and the level number swells and shrinks when a level would be
 * gained. Each sequence is a mode with its own clock, and changing the mode restarts that clock.
 */
#include "store/popups/StoreVipPreview.h"

#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

constexpr float SCALE_VIP_LV_ORIGIN = 1, SCALE_VIP_LV_SCALE_UP = 1.5f;
constexpr float TIME_VIP_LV_SCALE = 0.05f, TIME_VIP_LV_STAND = 0.1f, TIME_VIP_LV_RESTORE = 0.05f;
constexpr float TIME_PROT_HIDE = 0.2f, TIME_PROT_APPEAR = 0.2f, TIME_PROT_STAND = 5,
                TIME_PROT_DISAPPEAR = 0.2f;

// What a product's extra coins are made of.
constexpr struct {
  // Member pointers let the helpers below walk over the three percentages in one loop. The order
  // here is the order on the line.
  int info_store_item::*percent;
  const char* name;
} bonuses[] = {{&info_store_item::prot_vip, " % ON VIP BONUS"},
               {&info_store_item::prot_event, " % ON SALE EVENT"},
               {&info_store_item::prot_rebuy, " % ON RE-BUY BONUS"}};
constexpr int bonusCount = std::size(bonuses);

// Also true when no bonus is above 0.
bool IsSingleText(const info_store_item& row) {
  return std::count_if(std::begin(bonuses), std::end(bonuses),
                       [&](const auto& bonus) { return row.*bonus.percent > 0; }) <= 1;
}

// Searches onwards from pos, wraps around and tries pos itself last, so a single bonus follows
// itself. With 10, 0 and 5 percent, -1 leads to 0, 0 to 2, and 2 back to 0. If no bonus is above 0
// the result is 0.
int NextProt(const info_store_item& row, int pos) {
  for (int step = 1; step <= bonusCount; ++step) {
    const int next = (pos + step) % bonusCount;
    if (row.*bonuses[next].percent > 0) return next;
  }
  return 0;
}

float part(std::uint64_t points, std::uint64_t goal) {
  return goal == 0 ? 0 : static_cast<float>(static_cast<double>(points) / static_cast<double>(goal));
}

}  // namespace

// txt_vip_lv is looked up through tf_scale, so tf_scale has to be declared before it.
StoreVipPreview::StoreVipPreview(const engine::Object& gauge)
    : ani_vip_lv(gauge.get<engine::Animator>()),
      tf_scale(gauge.find("vip_lv/scale")),
      obj_eff_bomb{gauge.find("eff_bomb_1"), gauge.find("eff_bomb_2")},
      txt_vip_lv(tf_scale->find("vip_lv_num")->get<engine::Text>()),
      txt_prot_plus_info(gauge.find("vip_exp_gage/txt_description")->get<engine::Text>()),
      gage_normal(gauge.find("vip_exp_gage/gage_cur")->get<engine::Image>()),
      gage_plus_1(gauge.find("vip_exp_gage/gage_plus")->get<engine::Image>()) {
  gage_normal->filled = part(myInfo().vip_exp, myInfo().vip_goal);
  gage_plus_1->filled = 0;
  txt_vip_lv->set(std::to_string(myInfo().vip_lv));
  rest();
}

void StoreVipPreview::select(const info_store_item& row) {
  txt_prot_plus_info->set("+" + Util::AddComma(row.add_point_vip) + " VIP PTS");
  // -1 means that no bonus is on the line yet, so the search for the next one starts at the first.
  pos_prot = -1;
  SetModeProt(MODE_PROT_APPEAR);
  ApplyVip(row.add_point_vip);
}

void StoreVipPreview::step(const info_store_item* showing, const info_store_item* other) {
  // The bonuses run only while both rows exist and have a nonzero total.
  if (showing && other && showing->prot_total != 0 && other->prot_total != 0) {
    // With pos_prot at -1 and full alpha nothing is reset, so the text that select put there
    // stays. The alpha test catches a line that was stopped in the middle of a fade.
    ProcLineInfo(*showing);
  } else if (pos_prot != -1 || txt_prot_plus_info->alpha() < 1) {  // a bonus ended while it ran
    rest();
  }
  ProcVipLvUp();
}

// ---- the gauge ----

void StoreVipPreview::ApplyVip(std::uint64_t points) {
  const MyInfo& my = myInfo();
  int lv = my.vip_lv;
  // Counts from the start of the current level and pays for one level after another. With 80
  // points at level 3, a level 3 goal of 100 and a level 4 goal of 300, buying 150 gives 230,
  // which leaves 130 at level 4.
  points += my.vip_exp;
  while (!info_vip::IsTopLv(lv) && points >= info_vip::row(lv).point) points -= info_vip::row(lv++).point;
  const bool leveled = lv != my.vip_lv, top = info_vip::IsTopLv(lv);
  // After a level gain the points owned so far no longer belong to the level shown, so only the
  // plus gauge is filled, to 130 / 300 in that example. At the top level both gauges are empty.
  gage_normal->filled = leveled || top ? 0 : part(my.vip_exp, my.vip_goal);
  gage_plus_1->filled = top ? 0 : part(points, info_vip::row(lv).point);
  txt_vip_lv->set(std::to_string(lv));
  if (leveled && !top) SetModeVipLv(MODE_VIP_LV_SCALE);
}

void StoreVipPreview::SetModeVipLv(ModeVipLv m) {
  mode_vip_lv = m;
  time_vip_lv = 0;
}

void StoreVipPreview::ProcVipLvUp() {
  if (mode_vip_lv == MODE_VIP_LV_NORMAL) return;
  time_vip_lv += engine::Clock::delta();
  // Turns progress from 0 to 1 into a scale from 1 to 1.5, so half way is 1.25. The clamp keeps a
  // long frame from overshooting.
  const auto grown = [&](float part) {
    const float more = (SCALE_VIP_LV_SCALE_UP - SCALE_VIP_LV_ORIGIN) * std::clamp(part, 0.0f, 1.0f);
    tf_scale->setScale(SCALE_VIP_LV_ORIGIN + more);
  };
  if (mode_vip_lv == MODE_VIP_LV_SCALE) {
    grown(time_vip_lv / TIME_VIP_LV_SCALE);
    // The sound and effects start only when the number has reached its full size.
    if (time_vip_lv >= TIME_VIP_LV_SCALE) showLevelUp();
  } else if (mode_vip_lv == MODE_VIP_LV_STAND) {
    if (time_vip_lv >= TIME_VIP_LV_STAND) SetModeVipLv(MODE_VIP_LV_RESTORE);
  } else {
    grown(1 - time_vip_lv / TIME_VIP_LV_RESTORE);
    if (time_vip_lv >= TIME_VIP_LV_RESTORE) SetModeVipLv(MODE_VIP_LV_NORMAL);
  }
}

void StoreVipPreview::showLevelUp() {
  SetModeVipLv(MODE_VIP_LV_STAND);
  SoundManager::Instance().PlayLocal("se_vipup", false);
  ani_vip_lv->setBool("changed", true);
  obj_eff_bomb[idx_bomb]->setActive(false);  // so that showing it starts it anew
  obj_eff_bomb[idx_bomb]->setActive(true);
  // The two effects take turns, so a quick second level-up doesn't cut off the one still playing.
  idx_bomb = 1 - idx_bomb;
}

// ---- the line ----

void StoreVipPreview::rest() {
  txt_prot_plus_info->set("Check out the VIP benefits now");
  txt_prot_plus_info->setAlpha(1);
  pos_prot = -1;
}

void StoreVipPreview::SetModeProt(ModeProt m) {
  mode_prot = m;
  time_prot = 0;
}

void StoreVipPreview::ProcLineInfo(const info_store_item& row) {
  time_prot += engine::Clock::delta();
  // Each text goes through fading in, 5 seconds at full alpha, fading out and a short pause. The
  // points text from select makes this round first, before any bonus.
  switch (mode_prot) {
    case MODE_PROT_APPEAR:
      txt_prot_plus_info->setAlpha(std::min(time_prot / TIME_PROT_APPEAR, 1.0f));
      if (time_prot >= TIME_PROT_APPEAR) SetModeProt(MODE_PROT_SHOW);
      break;
    case MODE_PROT_SHOW:
      txt_prot_plus_info->setAlpha(1);
      if (time_prot >= TIME_PROT_STAND) SetModeProt(MODE_PROT_DISAPPEAR);
      break;
    case MODE_PROT_DISAPPEAR:
      txt_prot_plus_info->setAlpha(std::max(1 - time_prot / TIME_PROT_DISAPPEAR, 0.0f));
      if (time_prot >= TIME_PROT_DISAPPEAR) SetModeProt(MODE_PROT_HIDE);
      break;
    case MODE_PROT_HIDE:
      // The text changes only here, while the line is invisible.
      if (time_prot >= TIME_PROT_HIDE) SetProtText(row);
      break;
  }
}

void StoreVipPreview::SetProtText(const info_store_item& row) {
  // Has to be worked out before pos_prot is overwritten, since it depends on the -1.
  const bool staysAlone = pos_prot == -1 && IsSingleText(row);
  pos_prot = NextProt(row, pos_prot);
  const auto& bonus = bonuses[pos_prot];
  txt_prot_plus_info->set("+" + std::to_string(row.*bonus.percent) + bonus.name);
  SetModeProt(staysAlone ? MODE_PROT_SHOW : MODE_PROT_APPEAR);
}

}  // namespace tessarine

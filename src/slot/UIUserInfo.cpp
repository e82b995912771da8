/*
 * Draws the player's data from myInfo() and animates its changes. UpdateUserInfo refreshes the
 * texts and moves the gauge, at once on start and through a routine later. ShowLevelUp starts
 * celebrate, which works through LevelUpBonusList banner by banner, then refreshes the bar and
 * calls back.
 */
#include "slot/UIUserInfo.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/UILevelUp.h"

namespace tessarine {

void UIUserInfo::created() {
  picImage = partOf<engine::Image>(object(), "Image(pic)");
  // A reference that is already set is kept; the search by name only fills a gap.
  if (!guageImage) guageImage = partOf<engine::Image>(object(), "Image(expgauge)");
  if (!textLevel) textLevel = partOf<engine::Text>(object(), "Text(Level)");
  textName = partOf<engine::Text>(object(), "Text(Name)");
  guageImage->filled = 0;
}

void UIUserInfo::started() {
  PicImageSet();
  NickNameSet();
  UpdateUserInfo(true);
  myInfo().LevelUpBonusList.clear();  // levels gained before the machine opened have had their party
  // celebrate counts its level text up from OldLevel, so that has to start at the present level.
  myInfo().OldLevel = myInfo().Level;
}

void UIUserInfo::NickNameSet() {
  if (textName) textName->set(Util::AbbreviationString(myInfo().NickName, 8));
}

void UIUserInfo::VipLevelSet() {
  if (textVipLevel) textVipLevel->set(std::to_string(myInfo().vip_lv));
}

void UIUserInfo::PicImageSet() {
  if (picImage && myInfo().MyFace) picImage->picture = myInfo().MyFace;
}

void UIUserInfo::UpdateUserInfo(bool bInit) {
  const MyInfo& player = myInfo();
  // A MaxExp of 0 counts as the top level. The gauge is then full and the division is skipped.
  const bool top = player.MaxExp == 0;
  const float part = top ? 1 : static_cast<float>(player.Exp) / static_cast<float>(player.MaxExp);
  // The gauge never runs backwards: from 0.9 to 0.2 it starts again at 0 and rises to 0.2.
  if (guageImage->filled > part) guageImage->filled = 0;  // a level was gained
  // An earlier move has to end first, or two routines would write the gauge in turn.
  stop(gauge_);
  if (bInit) {
    guageImage->filled = part;
  } else {
    gauge_ = run(moveGauge(guageImage->filled, part));
  }
  textLevel->set(fmt::format("Lv.{}{}", player.Level, top ? " (MAX)1" : ""));
  NickNameSet();
  // The fraction is cut off, so 0.456 reads 45%. A full gauge, as at the top level, reads 99%.
  if (textLevelPercent)
    textLevelPercent->set(part == 1 ? "99%" : fmt::format("{}%", static_cast<int>(part * 100)));
  VipLevelSet();
}

// It covers four fifths of the way and takes the last step at once.
engine::Routine UIUserInfo::moveGauge(float from, float to) {
  waitingTimer = 0;
  while (waitingTimer < duration) {
    waitingTimer += engine::Clock::delta();
    // The seconds themselves are the fraction of the way: with a duration of 0.8, a move from 0 to
    // 0.5 comes to about 0.4 before the last step.
    guageImage->filled = engine::lerp(from, to, engine::clamp01(waitingTimer));
    co_await engine::nextFrame();
  }
  guageImage->filled = to;
}

void UIUserInfo::ShowLevelUp(engine::Ref<UILevelUp> banner, Done callback, const std::string&) {
  // While a celebration runs, another call starts nothing. The running one finds new levels in the
  // bonus list.
  if (!levelupEvent.running()) levelupEvent = run(celebrate(&banner->object(), 5, std::move(callback)));
}

void UIUserInfo::ShowLevelUp(engine::Ref<engine::Object> banner, Done callback, const std::string&) {
  if (!levelupEvent.running()) levelupEvent = run(celebrate(std::move(banner), 2, std::move(callback)));
}

// One banner for each level gained. Levels that come meanwhile join the row.
engine::Routine UIUserInfo::celebrate(engine::Ref<engine::Object> banner, float seconds, Done callback) {
  for (;;) {
    SoundManager::Instance().PlayLocal("se_levelup", false);
    banner->setActive(true);
    const auto withCoins = banner->get<UILevelUp>();
    if (withCoins && !myInfo().LevelUpBonusList.empty()) withCoins->Set(myInfo().LevelUpBonusList.front());
    guageImage->filled = 1;
    for (timer = 0; timer < seconds; timer += engine::Clock::delta()) co_await engine::nextFrame();
    banner->setActive(false);

    auto& bonuses = myInfo().LevelUpBonusList;
    // The entry goes only after its banner has been shown, so three entries give three banners. An
    // empty list still gives one.
    if (!bonuses.empty()) bonuses.erase(bonuses.begin());
    if (bonuses.empty()) break;
    // From level 10 with three entries, the text reads Lv.11 during the second banner and Lv.12
    // during the third; UpdateUserInfo then writes the final level.
    textLevel->set(fmt::format("Lv.{}", ++myInfo().OldLevel));
  }
  myInfo().OldLevel = myInfo().Level;
  UpdateUserInfo(false);
  callback({});
}

static const engine::Class<UIUserInfo> declared("UIUserInfo", [](auto& c) {
  c.field("textLevel", &UIUserInfo::textLevel);
  c.field("guageImage", &UIUserInfo::guageImage);
  c.field("textLevelPercent", &UIUserInfo::textLevelPercent);
  c.field("textVipLevel", &UIUserInfo::textVipLevel);
});

}  // namespace tessarine

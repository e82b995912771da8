/*
 * Writes the player's balance, level, experience, name and picture into the lobby panel. SetMyInfo
 * fills in the profile part and hands the picture to InitThumbnailSet, while the balance goes
 * through SetChipNum, either at once or frame by frame from countUp. An open machine's own player
 * bar is brought up to date along with the panel. The flag `sounds` ties the counting sound to the
 * routine, so that its end and the hiding of the panel can both call endSound.
 */
#include "lobby/UIMyInfo.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "lobby/dialogs/DCUserInfo.h"
#include "rewards/ProcBonusCoin.h"
#include "rewards/ProcReward.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/Tween.h"
#include "shell/UILoading.h"
#include "slot/UIUserInfo.h"

namespace tessarine {
namespace {

// 0.123456 as "12.34%": cut, never rounded up to a level that isn't reached.
std::string percentText(double ratio) {
  // The tiny addend saves a product that floating point leaves a hair below a whole number. The
  // two digits matter: 0.0705 gives 705 and thus "7.05%", not "7.5%".
  const auto hundredths = static_cast<int>(std::floor(ratio * 10000 + 1e-9));
  return fmt::format("{}.{:02}%", hundredths / 100, hundredths % 100);
}

// The player's bar of the open machine.
engine::Ref<UIUserInfo> machineBar() {
  return *ProcMode::mode == Def::MODE_SLOT ? info_obj::pn_slot->getInChildren<UIUserInfo>() : nullptr;
}

}  // namespace

void UIMyInfo::SetChipNum(std::uint64_t coins) {
  textChips->set(Util::ShortFormatNumber(coins, 17));
}

void UIMyInfo::AddChips(std::uint64_t) {
  // The balance at this moment is the starting point, so call this before the new balance is
  // stored. A call during a running count starts no second one, because countUp reads the balance
  // anew after each frame.
  if (!counting) counting = run(countUp(myInfo().Chip()));
}

engine::Routine UIMyInfo::countUp(std::uint64_t from) {
  co_await engine::seconds(0.5f);
  std::uint64_t to = myInfo().Chip();
  if (from == to) co_return;
  if (!info_obj::goSlot && *ProcMode::mode != Def::MODE_TITLE) {
    SoundManager::Instance().PlayLocal("se_chipcount", true);
    sounds = true;
    SoundManager::Instance().PlayLocal("se_credits", false);
    Debug::Log(std::to_string(to) + " /" + std::to_string(from));
    // The amounts are unsigned: without this test a balance that fell would wrap round to a huge
    // gain.
    if (from < to) GUIManager::Instance().uiLoading->AddChipEvent(to - from);
  }
  for (float time = 0; time < 1; time += engine::Clock::delta()) {
    const float part = Tween::easeOutCubic(0, 1, time);
    // With 1000 and 2000 as ends and a part of 0.875, this shows 125 + 1750 = 1875.
    SetChipNum(
        static_cast<std::uint64_t>((1 - part) * static_cast<float>(from) + part * static_cast<float>(to)));
    co_await engine::nextFrame();
    to = myInfo().Chip();  // more may have come
  }
  endSound();
  // The exact balance ends the count, since a float can't hold each whole number above 16,777,216.
  SetChipNum(to);
}

// Hiding ends a running count: its sound must not go on without it.
void UIMyInfo::hidden() {
  endSound();
}

void UIMyInfo::endSound() {
  if (std::exchange(sounds, false)) stopSound("se_chipcount");
}

void UIMyInfo::SetMyInfo(bool isInit) {
  const MyInfo& info = myInfo();
  if (isInit) IsLoadUserData = false;
  txt_vip_lv->set("VIP" + std::to_string(info.vip_lv));
  textLevel->set("LV." + std::to_string(info.Level));
  // A MaxExp of zero stands for the highest level, and dividing by it has to be avoided.
  if (info.MaxExp == 0) {
    imageExpGauge->filled = 1;
    textPercent->set("( M A X )");
  } else {
    double ratio = static_cast<double>(info.Exp) / static_cast<double>(info.MaxExp);
    // A full bar is kept for the highest level, so an exact 1 is shown as 99.99%.
    if (ratio == 1) ratio = 0.9999;
    imageExpGauge->filled = static_cast<float>(ratio);
    textPercent->set(percentText(ratio));
  }
  textNickname->set(info.NickName);
  InitThumbnailSet();
  if (const auto bar = machineBar()) bar->VipLevelSet();
  // The flag goes up on the first call even if no picture is requested, so later calls stop here
  // until one comes with isInit.
  if (std::exchange(*IsLoadUserData, true)) return;
  if (!info.FacebookId.empty() && !GUIManager::Instance().LoginFace->picture) {
    GUIManager::Instance().UIFaceBookThumbnail(true);
  }
}

engine::Picture UIMyInfo::GetFace(int choice) {
  const GUIManager& gui = GUIManager::Instance();
  const engine::Picture social = gui.LoginFace->picture;
  // Choice 0 falls back to the stock picture as long as the social one hasn't arrived.
  return choice == 0 && !myInfo().FacebookId.empty() && social ? social : gui.GetThumbnailSprite(choice);
}

void UIMyInfo::InitThumbnailSet() {
  imagePic->picture = myInfo().MyFace = GetFace(myInfo().Thumbnail);
  if (const auto bar = machineBar()) bar->PicImageSet();
}

void UIMyInfo::OnClickButton() {
  if (ProcUtil::IsDisConnectPopup() || ProcReward::IsPopup() || ProcPopup::IsHavePopup()) return;
  ProcUtil::PlayButtonSound();
  DCUserInfo::Open();
}

void UIMyInfo::OnClickBonusHour() {
  ProcBonusCoin::Click();
}

static const engine::Class<UIMyInfo> declared("UIMyInfo", [](auto& c) {
  c.field("imagePic", &UIMyInfo::imagePic);
  c.field("imageExpGauge", &UIMyInfo::imageExpGauge);
  c.field("textNickname", &UIMyInfo::textNickname);
  c.field("textLevel", &UIMyInfo::textLevel);
  c.field("textChips", &UIMyInfo::textChips);
  c.field("textPercent", &UIMyInfo::textPercent);
  c.field("txt_vip_lv", &UIMyInfo::txt_vip_lv);
  c.method("OnClickButton", &UIMyInfo::OnClickButton);
  c.method("OnClickBonusHour", &UIMyInfo::OnClickBonusHour);
});

}  // namespace tessarine

/*
 * Runs the lobby from entry to the choice of a machine. Init rebuilds the screen and queues the
 * entry popups, whose coins are taken off the balance and kept in held until they are handed out.
 * Process then runs per frame: it refreshes the bonus badge and, once a machine is chosen, polls
 * the selection query until the fade into the machine can start. The static mode and IsEscapePush
 * together lock out a second choice while that query or fade is under way. A side path lets
 * developers switch servers, which wipes the stored account and closes the app.
 */
#include "shell/ModeLobby.h"

#include "engine/Clock.h"
#include "engine/Storage.h"

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/NoticeInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/ProcRushConnect.h"
#include "lobby/ProcLobbyTop.h"
#include "lobby/SocialManager.h"
#include "lobby/UILobby.h"
#include "lobby/UIMyInfo.h"
#include "protocol/HousekeepingMessages.h"
#include "protocol/NetManager.h"
#include "protocol/TaskQuery.h"
#include "rewards/ProcAds.h"
#include "rewards/ProcFreebies.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

constexpr float calmDown = 1;  // seconds before a tile may be tapped

engine::Ref<engine::Object> low(const char* path) {
  return info_obj::pn_lobby->find(std::string("Low/") + path);
}
// A sound named by the balance data replaces the usual lobby music; with an empty name "bgm_lobby"
// plays.
void playMusic() {
  const std::string& event = *info_balance::event_sound_name;
  SoundManager::Instance().PlayLocalBGM(event.empty() ? "bgm_lobby" : event, true);
}

}  // namespace

void ModeLobby::Init() {
  time_enter = 0;
  if (info_game::first_contact && myInfo().SpecialOffer <= 2) myInfo().StartPackage();
  info_game::select_slot = -1;
  // The exchange comes first in the condition, so the flag is used up by this entry even when no
  // ad can be shown.
  if (std::exchange(*info_game::is_recoup_out, false) && ProcAds::IsPossibleAds(Def::TYPE_AD_SHOPOUT)) {
    ProcPopup::Insert("FreeCoinsPopUp", {Def::TYPE_AD_RECOUPOUT});
  }
  is_ip_check = false;
  // BonusCheck passes 1 or 2, so 0 makes the first Collect of this entry act instead of returning
  // early. The badge objects must be found before BonusCheck runs, since Collect uses them at
  // once.
  type_collect = 0;
  bonus_collect = low("BtnBonus_Img/Btn_collect");
  bonus_ani = low("New_Bonus")->get<engine::Animator>();
  BonusCheck();
  mode = MODE_IDLE;
  ApplicationManager::Instance().IsEscapePush = true;
  info_obj::pn_lobby->setActive(true);
  UILobby::Instance()->InitSlot();
  ProcInterrupt::RemoveETC();
  ProcUtil::DelNotUseAssetBundle();
  GUIManager::Instance().LoadThumbnailInfoFromJson();
  ProcLobbyTop::Init();
  // BonusCheck started the clip before the panel was switched on above, so it is started again
  // now.
  BonusAnimationReplay();
  if (SocialManager::IsLoggedIn()) {
    auto& social = SocialManager::Instance();
    if (info_game::is_check_permission_friend) {
      social.GetFriendsList();
    } else {
      // The flag goes up before the answer arrives, so later entries fetch the friends list
      // without asking again. Until the player agrees, is_permission_friend stays false.
      info_game::is_check_permission_friend = true;
      info_game::is_permission_friend = false;
      social.HasPermission("user_friends",
                           engine::Callback<bool>([](bool is_ok) { Instance()->OnPermissionFriend(is_ok); }));
    }
  }
  UIMyInfo::Instance().SetMyInfo(true);
  MakeLobbyButton();
  UILobby::Instance()->CreateSlot(false);
  playMusic();
  myInfo().SlotIndex = 0;
  ProcUtil::IsDisConnectCloseRetry();
  QueingPopup();
  info_game::SetSlotInfo();
  // Ready for the first big win; its letterings are many and wait until one is shown.
  ProcBundles::LoadPrefab(
      "wins",
      [](const engine::Ref<engine::Object>&) {
        if (const auto package = ProcBundles::GetPrefabsBundle("wins")) package->bringAhead(false);
      },
      false);
  // The answer comes later; BonusCheck runs per frame and lights the badge once freebies_id is
  // filled.
  Freebies();
}

// The steps above the mode check go on while a selection is pending; the popup and the developers'
// button below it wait until the lobby is idle again.
void ModeLobby::Process() {
  time_enter += engine::Clock::delta();
  ProcLobbyTop::Process();
  ProcRushConnect::Process();
  BonusCheck();
  if (*mode == MODE_READY_RESPONSE) return stepSelection();
  // Nothing leads to it when its purchase was closed away, or came late.
  if (info_game::vip_lv_up_now && IsPossibleEnter()) ProcPopup::Insert("VipLvUp");
  // is_ip_check keeps the button from sending a second request while one is open. Both the answer
  // and the failure callback lower it, so a failed request can be tried again.
  if (*ProcInput::nameButton != "developper" || is_ip_check) return;
  if (info_game::is_developper) {
    Debug::Log("ChooseServer");
    ChooseServer();
  } else {
    is_ip_check = true;
    Debug::Log("Get Client IP");
    NetManager::Instance().ClientIP([](IWebResponse& answer) { Instance()->GetIpResult(answer); },
                                    [](ResponseType) { Instance()->is_ip_check = false; });
  }
}

// ---- into a machine ----

bool ModeLobby::IsPossibleEnter() const {
  // With no popup about, a tap 0.4 seconds after entry is refused and one at 1.0 second is
  // accepted. Init sets time_enter back to 0, so the wait applies to each entry.
  return !ProcReward::IsPopup() && !ProcPopup::IsHavePopup() && time_enter >= calmDown;
}

void ModeLobby::SelectSlot() {
  // Both locks must be open. A second tap finds IsEscapePush already lowered, or the mode no
  // longer idle, and does nothing.
  if (*mode != MODE_IDLE || !ApplicationManager::Instance().IsEscapePush) return;
  ApplicationManager::Instance().IsEscapePush = false;
  GUIManager::Instance().ShowLoading();
  QueryEnterSlot();
}

void ModeLobby::QueryEnterSlot() {
  // The music stops here, which is why a failed selection has to start it again in stepSelection.
  SoundManager::Instance().Clear();
  selection.send();
  mode = MODE_READY_RESPONSE;
}

// Called per frame while the mode is MODE_READY_RESPONSE. Both locks are released as soon as the
// query is over, so the failure path leaves the lobby usable; the success path closes the mode
// again for the time of the fade.
void ModeLobby::stepSelection() {
  const auto state = selection.poll();
  if (state == ScreenQuery::Waiting) return;
  mode = MODE_IDLE;
  ApplicationManager::Instance().IsEscapePush = true;
  auto& gui = GUIManager::Instance();
  if (state == ScreenQuery::Failed) {
    TaskQuery::Clear();
    gui.HideLoading();
    playMusic();
    // A popup that is already showing may be telling of the same failure, so no second one is put
    // over it.
    if (!gui.IsShowPopup()) ProcPopup::Insert("ConnectionLost");
    return;
  }
  mode = MODE_READY_RESPONSE;  // no second choice under the fade
  // Process keeps coming here during the fade, because the mode is still MODE_READY_RESPONSE. An
  // unsent query with the same script takes the place of the answered one, so the old answer can't
  // start another fade.
  selection = ScreenQuery(selection.script());
  // With the lobby panel off and a machine present, the choice was made from inside that machine,
  // and it must be closed before the next one loads.
  if (!info_obj::pn_lobby->active() && info_obj::GetGoSlot()) ModeSlot::Instance()->CloseSlot();
  gui.FadeInOut(engine::Callback<>([] { Instance()->EnterSlot(); }));
}

// Runs as the callback of the fade, so the lobby panel goes away under it. The mode is left at
// MODE_READY_RESPONSE; Init makes it idle at the next entry.
void ModeLobby::EnterSlot() {
  Destroy();
  GUIManager::Instance().HideLoading();
  ProcMode::SetMode(Def::MODE_LOAD_SLOT);
}

void ModeLobby::Destroy() {
  ProcLobbyTop::Close();
  info_obj::pn_lobby->setActive(false);
}

// ---- buttons and badge ----

void ModeLobby::InBoxNewIcon(bool enable) {
  low("BtnGiftbox/Btn_Giftbox/Icon_New")->setActive(enable);
}

void ModeLobby::MakeLobbyButton() {
  const bool isSignedIn = SocialManager::IsLoggedIn();
  low("BtnFriends/Btn_FB_connect")->setActive(!isSignedIn);
  low("BtnFriends/Btn_Friends")->setActive(isSignedIn);
}

void ModeLobby::Freebies() {
  // Emptied before the request, so that an id from an earlier visit doesn't keep the badge lit
  // while the answer is on its way.
  info_game::freebies_id = std::string();
  ProcFreebies::GetFreebies([](const std::string& id) { info_game::freebies_id = id; });
}

void ModeLobby::OnPermissionFriend(bool is_ok) {
  if (!is_ok) return;
  info_game::is_permission_friend = true;
  SocialManager::Instance().GetFriendsList();
}

// One thing to collect is enough to light the badge: a spin, a stamp or time bonus, a freebie or a
// bonus ad.
void ModeLobby::BonusCheck() {
  const MyInfo& info = myInfo();
  const bool isDue = info.IsDailySpin() || info.PurchaseDailySpinCount > 0 || info.IsStampBonus() ||
                     info.IsCollectTimeBonus() || !info_game::freebies_id->empty() ||
                     ProcAds::IsPossibleAds(Def::TYPE_AD_BONUS);
  Collect(isDue ? 1 : 2);
}

void ModeLobby::Collect(int type) {
  // BonusCheck calls this per frame; without the early return the clip would start over each time
  // and never get past its beginning.
  if (type == type_collect) return;
  type_collect = type;
  bonus_collect->setActive(type == 1);
  BonusAnimationReplay();
}

void ModeLobby::BonusAnimationReplay() {
  if (bonus_ani) bonus_ani->play(type_collect == 1 ? "30_Collect" : "30_Idle");
}

// ---- entry popups ----

void ModeLobby::QueingPopup() {
  Debug::Log("original - " + std::to_string(myInfo().Chip()));
  // Must be zero before the first check: checkInterrupts reads the running sum to see what is left
  // of the balance.
  held = 0;
  if (info_game::first_contact) {
    // A first contact chooses the starting group anew; later entries go on from where the last one
    // stopped.
    idx_group = myInfo().SpecialOffer < 3 ? 0 : 1;
    for (const char* type : {"welcome", "facebook", "starter", "vipupdate", "return"})
      held += CheckPopup(type);
  }
  held += CheckPopup("spins");
  // A player who is still due a welcome bonus gets no offers on this entry.
  if (myInfo().Welcome == 0) {
    // After a machine visit without a purchase the next offer waits for so many spins.
    bool isTime = true;
    if (info_game::is_slot_enter && !info_game::is_slot_buy) {
      // With a limit of 50, a player back after 30 spins sees no offer and keeps the count; at 50
      // the offer comes and the count starts again from 0.
      isTime = *info_game::num_slot_spin >= *info_game::num_spin_product_popup;
      if (isTime) info_game::num_slot_spin = 0;
    }
    if (isTime) {
      // Looks for the next group with something to offer, going round at most once. Starting at 2
      // with only index 1 possible, it tries 2, 0, 1, queues "group_2" and leaves 2 for the next
      // entry. The step after the loop makes the groups take turns.
      for (int tries = 0; tries < 3; ++tries) {
        if (IsPossibleGroup(idx_group)) {
          held += CheckPopup("group_" + std::to_string(idx_group + 1));
          break;
        }
        idx_group = (idx_group + 1) % 3;
      }
      idx_group = (idx_group + 1) % 3;
    }
  }
  for (const char* type : {"winbooster", "interrupt", "admin_noty"}) held += CheckPopup(type);

  // Lowered after the checks, because IsPossibleGroup and checkOffers still read it.
  info_game::first_contact = false;
  info_game::is_direct_coin = false;
  Debug::Log("minus - " + std::to_string(held));
  myInfo().Chip(less(myInfo().Chip(), held));
  Balance::owe(held);
  Debug::Log("after - " + std::to_string(myInfo().Chip()));
  UIMyInfo::Instance().SetChipNum(myInfo().Chip());
  info_game::is_direct_coin = true;
}

// Queues the popup of one kind if it is due and returns the coins it will hand out. Kinds that
// take nothing from the balance in advance return 0, as does an unknown type.
std::uint64_t ModeLobby::CheckPopup(const std::string& type) {
  MyInfo& info = myInfo();
  const auto queue = [](const char* name, std::uint64_t coins, engine::Arguments args = {}) {
    if (coins != 0) ProcPopup::Insert(name, std::move(args));
    return coins;
  };
  if (type == "interrupt") return checkInterrupts();
  if (type == "welcome") return queue("WelcomeBonus", info.Welcome, {info.Welcome});
  // A negative amount is raised to 0 before the cast; as an unsigned number -1 would become a huge
  // sum.
  if (type == "return")
    return queue("WelcomeBack", static_cast<std::uint64_t>(std::max(info.return_chip, 0)));
  if (type == "vipupdate") return queue("VipUpdate", info.vip_update_chip);
  if (type == "facebook") return queue("FacebookBonus", info.FacebookBonus, {info.FacebookBonus});
  if (type == "starter") {
    if (info.StartCount <= 3 && info.IsStartBonus()) ProcPopup::Insert("StarterBonus_NEW2");
  } else if (type == "winbooster") {
    if (info.WinBoosterCount >= 1) ProcPopup::Insert("WinBooster");
  } else if (type == "spins") {
    if (info.IsDailySpin() || info.IsPurchaseDailySpin) ProcPopup::Insert("Spin");
  } else if (type == "admin_noty") {
    NoticeInfo& notices = *DataManager::Instance().noticeInfo;
    if (notices.isExistNotice()) {
      ProcPopup::Insert("Admin_Notice", {RunPath::Lobby, notices.GetNoticeType(), notices.GetMessage(),
                                         notices.GetRewardNum()});
    }
  } else if (type.starts_with("group_")) {
    // The last character is the group number, so "group_2" gives 2; this holds for single digits.
    return checkOffers(type.back() - '0');
  }
  return 0;
}

// One popup for each kind, with the sum of its entries, because the queue keeps a name only once.
std::uint64_t ModeLobby::checkInterrupts() {
  // In step with ProcInterrupt::arrKeys: the popup at an index belongs to the key at the same
  // index. A change of order must be made in both.
  static constexpr std::array popups{"InterruptWinbooster", "InterruptSpecialSpin", "InterruptPurchase"};
  ProcInterrupt::Load();
  const bool purchaseComes = std::any_of(ProcPopup::lst->begin(), ProcPopup::lst->end(),
                                         [](const auto& next) { return next.type == "Chips Received"; });
  if (purchaseComes) {  // it brings them
    // Index 2 is the purchase kind. Its entries leave the list before the sums are made, so the
    // same coins aren't held back twice.
    std::erase_if(*ProcInterrupt::lst,
                  [](const dataInterrupt& entry) { return entry.type == ProcInterrupt::arrKeys[2]; });
  }
  std::array<std::uint64_t, popups.size()> sums{};
  std::uint64_t total = 0;
  for (const dataInterrupt& entry : *ProcInterrupt::lst) {
    for (std::size_t kind = 0; kind < popups.size(); ++kind) {
      if (entry.type == ProcInterrupt::arrKeys[kind]) sums[kind] += entry.value;
    }
    total += entry.value;
  }
  // With 1,000 already held, 5,000 here and a balance of 4,000, nothing is queued and 0 is
  // returned, so held never grows past the balance through these entries.
  if (held + total > myInfo().Chip()) return 0;  // they can't all be in the balance: ask again next time
  for (std::size_t kind = 0; kind < popups.size(); ++kind) {
    if (sums[kind] != 0) ProcPopup::Insert(popups[kind], {sums[kind]});
  }
  return total;
}

// Offers hand out no coins, so the result is 0 on all paths. For groups 1 and 2 an open deal shop
// comes first, then the new shop; what is special to group 1 gets its turn when both are closed.
std::uint64_t ModeLobby::checkOffers(int group) {
  MyInfo& info = myInfo();
  if (group == 3) {
    if (info.IsRebuy()) ProcPopup::Insert("ReBuyBonus");
  } else if (info.DealShopOpen()) {
    ProcPopup::Insert("EventBanner");
  } else if (info.NewShopOpen()) {
    ProcPopup::Insert("NewSlotSale");
  } else if (group == 1 && info.SpecialOffer < 3) {
    if (info_game::first_contact) info.StartPackage();
    ProcUtil::SpecialOffer(false);
  } else if (group == 1 && info_vip::GetVipLv() >= 1) {
    ProcPopup::Insert("VipSale");
  }
  return 0;
}

// Counts from 0, while checkOffers counts from 1: index 0 stands for "group_1". The conditions
// here must agree with those there, or a turn is spent on a group that shows nothing.
bool ModeLobby::IsPossibleGroup(int idx) const {
  const MyInfo& info = myInfo();
  switch (idx) {
    case 0:
      return (info.SpecialOffer <= 2 && (info_game::first_contact || info.PackageTimeCheck())) ||
             info_vip::GetVipLv() > 0;
    case 1:
      return info.DealShopOpen() || info.NewShopOpen();
    case 2:
      return info.IsRebuy();
    default:
      return false;
  }
}

// ---- the developers' choice of server ----

void ModeLobby::GetIpResult(IWebResponse& response) {
  is_ip_check = false;
  const int office = response.as<WebClientIP::Response>().OF;
  Debug::Log("Get Client IP result - " + std::to_string(office));
  if (office != 1) return;
  ProcUtil::SetDevelopper();
  ChooseServer();
}

void ModeLobby::ChooseServer() {
  // No question where the server is already settled, by the build's configuration or by a forced
  // beta.
  if (Config::Inside_Server() || info_game::is_force_beta) return;
  GUIManager::Instance().SimplePopup(
      "You're a member of Halden Game.\n Would you like to go to the Beta server?", PopupType::POPUP_OKCANCEL,
      engine::Callback<>([] { Instance()->OnClickBetaButton(); }),
      engine::Callback<>([] { Instance()->OnClickLiveButton(); }));
}

void ModeLobby::OnClickBetaButton() {
  switchServer(true);
}
void ModeLobby::OnClickLiveButton() {
  switchServer(false);
}

// The account belongs to one server: it is forgotten, and the next start signs in on the other.
void ModeLobby::switchServer(bool beta) {
  constexpr const char* key = "connect_beta_server";
  GUIManager::Instance().HidePopup(false);
  // Nothing to do when the player is already on the chosen server: the key is there for beta and
  // missing for live. ModeTitle::Init looks for the key itself, not for its value.
  if (engine::Settings::has(key) == beta) return;
  if (beta) {
    engine::Settings::set(key, "ok");
  } else {
    engine::Settings::remove(key);
  }
  myInfo().Id(0);
  myInfo().CertKey("");
  myInfo().FacebookId.clear();
  // The cleared account must be saved and the settings flushed before the timer closes the app, or
  // the next start would find the old state.
  myInfo().LocalDataSave();
  engine::Settings::flush();
  ProcTimer::RegistTimer(1, ProcUtil::CloseAppAfter1Sec);
}

}  // namespace tessarine

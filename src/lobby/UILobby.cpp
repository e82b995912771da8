/*
 * Runs the lobby screen: it builds the grid of machine tiles from the slot list, shows either the
 * store or the special offer, and answers the buttons. Most buttons first ask mayAct(), which
 * hangs on the shared flag IsEscapePush: while it is false the gate is closed and presses are
 * ignored. blockInput() closes the gate before a popup or a wait, and whatever took over has to
 * open it again. The friends button goes through sign-in, permission and list, one stage after
 * another, before its popup appears.
 */
#include "lobby/UILobby.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/SocialManager.h"
#include "lobby/UISlot.h"
#include "lobby/dialogs/DCLeader.h"
#include "poker/VideoPokerPopup.h"
#include "rewards/ProcBonusCoin.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/ProcPopup.h"
#include "slot/SlotList.h"

namespace tessarine {
namespace {

constexpr float patience = 10;  // seconds for the network to list the friends
constexpr float columnWidth = 220, margin = 25, height = 600;

// What every button asks before it acts. Some also work off line.
enum Guard { Online, Offline };
// The gate comes first, so a press while it is closed ends before the connection is even asked
// about. An open reward or popup also stops the press, off line too.
bool mayAct(Guard guard) {
  if (!ApplicationManager::Instance().IsEscapePush) return false;
  if (guard == Online && ProcUtil::IsDisConnectPopup()) return false;
  return !ProcReward::IsPopup() && !ProcPopup::IsHavePopup();
}
// The usual check for buttons that need the network. The sound is played only for a press that
// counts.
bool pressed() {
  if (!mayAct(Online)) return false;
  ProcUtil::PlayButtonSound();
  return true;
}
// From here on mayAct() refuses both kinds of guard, so call it after the press has been checked,
// not before.
void blockInput() {
  ApplicationManager::Instance().IsEscapePush = false;
}

}  // namespace

void UILobby::created() {
  instance_ = engine::Ref<UILobby>(this);
}

// ---- the grid ----

void UILobby::InitSlot() {
  Refresh();
  chooseOffer();
}

void UILobby::Clear() {
  for (const auto& tile : uiSlotList) {
    if (tile) tile->object().destroy();
  }
  uiSlotList.clear();
  // Small tiles sit inside columns, and the columns are in no list of ours, so what is left under
  // the content goes too.
  for (const auto& child : tfContent->children()) child->destroy();
}

void UILobby::CreateSlot(bool highRoller) {
  Clear();
  // High rollers get an empty grid: the old tiles are already cleared and no new ones follow.
  if (highRoller) return tfContent->setSize({-110, height});
  const SlotList& machines = *DataManager::Instance().slotList;
  const auto block = ProcUtil::GetLobbyObject("GridXY");
  engine::Ref<engine::Object> column;  // the one that takes small tiles; a tall tile ends it
  for (int i = 0; i < static_cast<int>(machines.m_listSlotInfo.size()); ++i) {
    const int machine = machines.GetLobbySlotIndex(i);
    const int icon = machines.GetIcons(i);
    // Only -2 hides a machine here. One with another negative value still gets its tile, although
    // contentWidth() ends at it.
    if (Def::IsPokerTable(machine) || machines.GetOpens(i) == -2) continue;
    // Also guards the table below, which is read at icon - 1: its order has to follow the icon
    // constants.
    if (icon < SlotList::icon1x1 || icon > SlotList::icon2x1) continue;
    static constexpr const char* templates[] = {"Slot1X1", "Slot1X2", "Slot2X1"};
    // Only a small tile can be an ad; a larger one with such a machine number keeps its ordinary
    // template.
    const bool isAd = machine >= UISlot::MAX_GAMEINDEX && icon == SlotList::icon1x1;
    const std::string name = isAd ? "SlotAd" : templates[icon - 1];
    const auto prefab = ProcUtil::GetLobbyObject(name);
    if (!prefab) {
      Debug::LogError(fmt::format("there is no template {} for machine {}", name, machine));
      continue;
    }
    const bool isTall = icon == SlotList::icon1x2;
    // Tall tiles stand directly in the content. Small, small, tall, small gives a column of two,
    // the tall tile and then a new column, so the order of the list is kept from left to right.
    if (isTall) {
      column = nullptr;
    } else if (!column) {
      column = block->copy(tfContent.get());
    }
    const auto tile = prefab->copy(tfContent.get())->get<UISlot>();
    // The tile is given its place in the list, i, not the number of the machine.
    tile->Init(isTall ? *tfContent : *column, i, machines.GetDisPlayY(i), icon, RunPath::Lobby,
               icon == SlotList::icon2x1);
    uiSlotList.push_back(tile);
  }
  tfContent->setSize({contentWidth(), height});
  if (m_oVideoPokerDlg) m_oVideoPokerDlg->Init();
}

// The width ends at the first entry whose opens value is negative. If there is none, the search
// runs from the back for the last machine numbered 900 or less.
float UILobby::contentWidth() const {
  const SlotList& machines = *DataManager::Instance().slotList;
  const int count = static_cast<int>(machines.m_listSlotInfo.size());
  const auto widthAt = [&](int i) {
    // A display column of 4 gives 4 * 220 + 25 = 905.
    return static_cast<float>(machines.GetDisPlayX(i)) * columnWidth + margin;
  };
  for (int i = 0; i < count; ++i) {
    if (machines.GetOpens(i) < 0) return widthAt(i);
  }
  for (int i = count - 1; i >= 1; --i) {
    if (machines.GetLobbySlotIndex(i) <= 900) return widthAt(i);
  }
  return 0;
}

void UILobby::Refresh() {
  // A layout may come without this button; then there is nothing to refresh.
  if (!Booster2XBtn) return;
  const int count = myInfo().item_2xbooster_count();
  // The button shows only while the player has no booster. With one the text reads "1 spin", with
  // two "2 spins".
  Booster2XBtn->setActive(count < 1);
  if (count >= 1) Booster2XText->set(Util::AddComma(count) + (count > 1 ? " spins" : " spin"));
}

void UILobby::Restart() {
  Debug::Log("uilobby restart");
  ModeLobby::Instance()->Destroy();
  ProcMode::SetMode(Def::MODE_TITLE);
}

// ---- the store, or the offer in its place ----

void UILobby::step() {
  // Checked each step, because an offer can start or run out while the lobby is open.
  chooseOffer();
}

void UILobby::chooseOffer() {
  // Kept in a field because OnClickShopButton() reads it, so a press does what the visible button
  // promises.
  offerCheck = myInfo().SpecialOffer <= 2 && myInfo().PackageTimeCheck();
  Bottom_Shop->setActive(!offerCheck);
  Bottom_Offer->setActive(offerCheck);
  // The text is made anew only when the time has changed, not at each step.
  if (!offerCheck || myInfo().IsPackageTime() == unixTime) return;
  unixTime = myInfo().IsPackageTime();
  Bottom_Offer_Time_Text->set(Util::GetDayTimeString(static_cast<int>(unixTime)));
}

// ---- buttons ----

void UILobby::OnClickOptionButton() {
  if (pressed()) GUIManager::Instance().ShowDialog("DCSetting");
}

void UILobby::OnClickShopButton() {
  if (!mayAct(Offline)) return;
  if (offerCheck) {
    ProcUtil::SpecialOffer(false);
  } else {
    GUIManager::Instance().Store(true);
  }
}

// Each stage needs the one before: signed in, then permitted, then listed. A press goes on from
// the first stage that is missing.
void UILobby::OnClickFriendsButton() {
  if (!pressed()) return;
  if (!SocialManager::IsLoggedIn()) {
    blockInput();
    ProcPopup::Insert("LoginPopup");
  } else if (!info_game::is_permission_friend) {
    SocialManager::Instance().LoginFriend({this, &UILobby::OnPermissionFriend});
  } else if (!SocialManager::Instance().Friends) {
    OnPermissionFriend(true);  // the network hasn't listed them yet
  } else {
    blockInput();
    PopupFriend();
  }
}

void UILobby::OnPermissionFriend(bool is_ok) {
  if (!is_ok) return;
  // Closed while the list is on its way, so no second press can start another request.
  blockInput();
  info_game::is_permission_friend = true;
  // The wait starts before the request, so the callback has a routine to check. Its handle is
  // copied into the closure, which outlives this call.
  const auto waiting = run(awaitFriends());
  SocialManager::Instance().GetFriendsList({this, [this, waiting] {
                                              // After ten seconds, or once something else has
                                              // opened the gate, the wait is over, and a late list
                                              // must not bring up a popup the player no longer
                                              // expects.
                                              if (!waiting.running()) return;
                                              // Stopped before it can open the gate: the popup
                                              // takes over with the gate closed, as it does when
                                              // the list was there already.
                                              stop(waiting);
                                              PopupFriend();
                                            }});
}

// The gate opens again when nobody lists them. Once another popup has opened it, it is no longer theirs.
engine::Routine UILobby::awaitFriends() {
  // A reference, so the loop sees at each frame whether something else has opened the gate.
  bool& isOpen = ApplicationManager::Instance().IsEscapePush;
  for (float time = 0; time < patience && !isOpen; time += engine::Clock::delta())
    co_await engine::nextFrame();
  isOpen = true;
}

void UILobby::PopupFriend() {
  ProcPopup::Insert("FriendsPopup");
}

void UILobby::OnClickLeadersButton() {
  if (!pressed()) return;
  DCLeader::LeaderboardPosition = 0;
  GUIManager::Instance().ShowDialog<DCLeader>();
}
void UILobby::OnClickGetChipButton() {
  // A bonus coin is served before any guard, so this press works even with the gate closed.
  if (ProcBonusCoin::IsCoin()) return ProcBonusCoin::Click();
  if (pressed()) ProcPopup::Insert("NewStore", {0, true});
}
void UILobby::OnClickInBoxButton() {
  if (!pressed()) return;
  // Comes after pressed(), which would refuse its own press if the gate were closed already.
  blockInput();
  ProcPopup::Insert("Inbox");
}
void UILobby::OnClickBonusPopup() {
  if (pressed()) ProcPopup::Insert("New_Bonus_coin");
}
void UILobby::OnClickJrRush() {
  mayAct(Online);
}
void UILobby::OnClick2XBooster() {
  if (mayAct(Offline)) ProcPopup::Insert("NewStore", {0, false});
}

// Runs when the program starts, as a static object, and ties each string to its member. A new
// field or handler that is to be found by name needs its line here.
static const engine::Class<UILobby> declared("UILobby", [](auto& c) {
  c.field("tfContent", &UILobby::tfContent);
  c.field("m_oVideoPokerDlg", &UILobby::m_oVideoPokerDlg);
  c.field("Booster2XBtn", &UILobby::Booster2XBtn);
  c.field("Booster2XText", &UILobby::Booster2XText);
  c.field("Bottom_Shop", &UILobby::Bottom_Shop);
  c.field("Bottom_Offer", &UILobby::Bottom_Offer);
  c.field("Bottom_Offer_Time_Text", &UILobby::Bottom_Offer_Time_Text);
  c.method("OnClickOptionButton", &UILobby::OnClickOptionButton);
  c.method("OnClickShopButton", &UILobby::OnClickShopButton);
  c.method("OnClickFriendsButton", &UILobby::OnClickFriendsButton);
  c.method("OnClickLeadersButton", &UILobby::OnClickLeadersButton);
  c.method("OnClickGetChipButton", &UILobby::OnClickGetChipButton);
  c.method("OnClickInBoxButton", &UILobby::OnClickInBoxButton);
  c.method("OnClickBonusPopup", &UILobby::OnClickBonusPopup);
  c.method("OnClickJrRush", &UILobby::OnClickJrRush);
  c.method("OnClick2XBooster", &UILobby::OnClick2XBooster);
});

}  // namespace tessarine

/*
 * Fills a list of friends, keeps track of whom the player picks and sends them gifts or
 * invitations. shown() takes the friends to invite straight from SocialManager or asks the server,
 * whose answer takeFriends() turns into entries; show() then sorts them and hands them to the rows
 * of the scroll view. Rows call back into Toggle(). An entry's selected flag and its place in
 * sendList have to change together: rows and sorting read the flag, while the limit, the buttons
 * and the gift codes go by the list.
 */
#include "lobby/social/FriendChoice.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "lobby/SocialManager.h"
#include "lobby/social/InvitePerson.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "protocol/SocialMessages.h"
#include "shell/GUIManager.h"
#include "shell/PopupType.h"
#include "shell/ProcPopup.h"
#include "shell/UIScrollView.h"

namespace tessarine {
namespace {

constexpr std::int64_t pause = 72'000;  // seconds between two gifts for the same friend

GUIManager& gui() {
  return GUIManager::Instance();
}

// ---- what the lists differ in ----

using Rules = FriendChoice::Rules;

void openFriendsPopup() {  // in place of the old one: the queue would let the lobby flash up in between
  gui().CustomPopup(ProcBundles::LoadPrefabNow("FriendsPopup")->copy(info_obj::pn_popup), "FriendsPopup");
}

// clang-format off
constexpr Rules differences[] = {
    //                     entries             gifts  times  by address  then opens
    /* FriendsPopup */       {Rules::Everybody,   true,  true,  false, openFriendsPopup},
    /* DCFriends_1 */        {Rules::Everybody,   true,  false, true,  [] { gui().ShowDialog("DCFriends_1"); }},
    /* DCSendGifts */        {Rules::WithoutGift, false, false, true,  [] { gui().ShowDialog("DCSendGifts"); }},
    /* DCInviteFriends */    {Rules::ToInvite,    false, false, true,  [] { gui().ShowDialog("DCInviteFriends"); }},
    /* InviteFriendsPopup */ {Rules::ToInvite,    false, false, false, [] { ProcPopup::Insert("DCInviteFriends"); }},
};
// clang-format on

// The chosen ones come first, then those who wait for their next gift.
bool isBefore(const FriendChoice::Friend& a, const FriendChoice::Friend& b) {
  if (a->selected != b->selected) return a->selected;
  // Waiting time counts only among the unchosen: 3600 seconds left comes before 7200. Two chosen
  // friends go straight to the comparison of names.
  if (!a->selected && a->send_time != b->send_time) return a->send_time < b->send_time;
  return Util::IsNameBefore(a->name, b->name);
}

}  // namespace

const Rules& FriendChoice::rules() const {
  // Kind is the index, so the table's rows must keep the order of the enum: DCSendGifts is 2 in
  // both.
  return differences[static_cast<int>(kind)];
}

// ---- the list ----

void FriendChoice::shown() {
  SetSendButton();
  SocialManager& social = SocialManager::Instance();
  if (rules().entries == Rules::ToInvite) {
    // The entries are shared with SocialManager, not copied: a tick made here marks the same
    // object there, which OnSendButton() relies on.
    friendList = social.InviteFriendList;
    return show();
  }
  NetManager::Instance().FacebookFriends(myInfo().FacebookId, SocialManager::Token(),
                                         social.FriendFacebookIDs().value_or(List<std::string>()),
                                         {this, &FriendChoice::takeFriends});
}

void FriendChoice::takeFriends(IWebResponse& response) {
  const auto& answer = response.as<WebFacebookFriends::Response>();
  auto& social = SocialManager::Instance();
  if (!social.Friends) return;
  social.mergeFriends(*social.Friends, answer);  // their codes may have been lost when they were first read
  friendList.clear();
  for (const auto& person : *social.Friends) {
    if (!person) continue;
    // GC has the codes of friends who got a gift, GT the time of it at the same position.
    const auto gift = std::find(answer.GC.begin(), answer.GC.end(), person->friendID);
    const bool hasGift = gift != answer.GC.end();
    if (hasGift && rules().entries == Rules::WithoutGift) continue;
    const auto added = std::make_shared<InviteData>();
    added->name = person->name;
    added->pictureUrl = person->imageURL;
    added->id = person->id;
    added->friendID = person->friendID;
    added->sendGift = hasGift;
    if (rules().showsTime) {
      const std::int64_t now = ProcUtil::GetUnixTimeUtc();
      const std::int64_t since = hasGift ? entry(answer.GT, gift - answer.GC.begin()) : now;
      // A gift of two hours ago leaves 72000 - 7200 = 64800 seconds, one older than twenty hours
      // leaves 0. Without a gift the count starts now and gives the full 72000, so an unchosen
      // friend sorts behind those with less time left.
      added->send_time = static_cast<int>(std::clamp<std::int64_t>(since + pause - now, 0, pause));
    }
    // Goes by the order of SocialManager's friends, before any sorting: the first 50 without a
    // gift are picked.
    if (rules().isGift && !hasGift && sendList.size() < maxCount) choose(added);
    friendList.push_back(added);
  }
  show();
}

void FriendChoice::show() {
  std::stable_sort(friendList.begin(), friendList.end(), isBefore);
  friend_empty->setActive(friendList.empty());
  SetSendButton();
  uiView = object().getInChildren<UIScrollView>();
  uiView->init(static_cast<int>(friendList.size()), friend_prefab, [this](engine::Object& row, int index) {
    row.get<InvitePerson>()->init(*this, friendList[index]);
    // The last row gets no line below it: of 3 friends, index 2 fails 3 < 3.
    row.find("Image(Line)")->setActive(index + 1 < static_cast<int>(friendList.size()));
  });
}

// ---- who is chosen ----

void FriendChoice::choose(const Friend& person) {
  person->selected = true;
  sendList.push_back(person);
}

void FriendChoice::chooseNobody() {
  // The flags go first, because sendList is what tells whose flags are set.
  for (const Friend& person : sendList) person->selected = false;
  sendList.clear();
}

void FriendChoice::Toggle(const Friend& person) {
  if (person->sendGift) return;
  if (person->selected) {
    person->selected = false;
    // Compares pointers, so a namesake stays chosen. Unticking works at the limit too, as the
    // limit is checked only for additions.
    std::erase(sendList, person);
  } else if (sendList.size() < maxCount) {
    choose(person);
  } else {
    gui().SimplePopup(
        "You can only send gifts to 50 friends at a time. Send to first 50 friends, then send to additional "
        "friends after.",
        PopupType::POPUP_OK);
  }
  SetSendButton();
}

bool FriendChoice::isEverybodyChosen() const {
  const auto possible = std::count_if(friendList.begin(), friendList.end(),
                                      [](const Friend& person) { return !person->sendGift; });
  // With 80 friends to choose from, 50 chosen count as everybody; with 30 it takes all 30. With
  // nobody chosen it is false, even if nobody could be.
  return !sendList.empty() && sendList.size() == std::min<std::size_t>(possible, maxCount);
}

void FriendChoice::SelectAll() {
  if (friendList.empty()) return;
  // Gift lists begin with friends already chosen, so the state is worked out from sendList; tick
  // lists just flip their own flag.
  isSelectAll = rules().isGift ? !isEverybodyChosen() : !isSelectAll;
  if (!isSelectAll) chooseNobody();
  for (const Friend& person : friendList) {
    if (isSelectAll && !person->selected && !person->sendGift && sendList.size() < maxCount) choose(person);
  }
  SetSendButton();
  // The flags changed without the rows taking part, so they have to be set up anew.
  uiView->allItemReset();
}

void FriendChoice::SetSendButton() {
  SendButtonOn->setActive(!sendList.empty());
  SendbuttonOff->setActive(sendList.empty());
  check->setActive(isEverybodyChosen());
}

// ---- sending ----

void FriendChoice::OnSendButton() {
  // Set before anything is sent, so a second tap does nothing; the popup's close button looks at
  // the same flag.
  if (clickCheck || gui().IsFading()) return;
  clickCheck = true;
  ProcUtil::PlayButtonSound();
  if (rules().entries == Rules::ToInvite) {
    // Takes the chosen ones out of the list from which the next invitation dialog fills itself.
    std::erase_if(SocialManager::Instance().InviteFriendList,
                  [](const Friend& person) { return person->selected; });
    return rules().next();
  }
  gui().ShowLoading();
  List<std::uint64_t> codes;
  for (const Friend& person : sendList) codes.push_back(person->friendID);
  NetManager::Instance().SendGiftREQ(std::move(codes), {this, [this](IWebResponse&) {
                                                          Debug::Log("Send comlite");
                                                          rules().next();
                                                        }});
}

void FriendChoice::OnInviteFriend() {
  ProcUtil::PlayButtonSound();
  SocialManager::Instance().AppRequest({});
}

static const engine::Class<FriendChoice> declared("FriendChoice", [](auto& c) {
  c.field("kind", &FriendChoice::kind);
  c.field("friend_prefab", &FriendChoice::friend_prefab);
  c.field("friend_empty", &FriendChoice::friend_empty);
  c.field("SendButtonOn", &FriendChoice::SendButtonOn);
  c.field("SendbuttonOff", &FriendChoice::SendbuttonOff);
  c.field("check", &FriendChoice::check);
  c.method("SelectAll", &FriendChoice::SelectAll);
  c.method("OnSendButton", &FriendChoice::OnSendButton);
  c.method("OnInviteFriend", &FriendChoice::OnInviteFriend);
});

}  // namespace tessarine

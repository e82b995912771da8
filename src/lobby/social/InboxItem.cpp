/*
 * Shows one gift of the inbox and lets the player collect it. init() copies the gift's number and
 * end time; from then on step() reads the shared list each frame, so the row changes by itself
 * once an answer marks the gift as taken.
 */
#include "lobby/social/InboxItem.h"

#include "engine/Class.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "lobby/InboxList.h"
#include "lobby/social/Inbox.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// Friends' gifts grow with the VIP level: the server adds as much.
bool isOfFriends(int itemType) {
  return itemType == 1 || itemType == 2;
}

}  // namespace

void InboxItem::init(Inbox& inbox, int index) {
  const InboxList& gifts = *myInfo().inboxList;
  box = engine::Ref(&inbox);
  // Only this access checks the index; the other lists are read at the same position and must be
  // as long as Number.
  IB = gifts.Number.at(index);
  EndTime = gifts.EndTimeList[index];
  // Types other than 1 and 2 get 0 percent, so the VIP level leaves their amount alone.
  const int percent = isOfFriends(gifts.itemType[index]) ? info_vip::row().prot_friend_bonus : 0;
  const std::uint64_t coins = withPercent(gifts.Count[index], percent);
  object().setName(std::to_string(index));
  find("Line")->setActive(index + 1 < static_cast<int>(gifts.Number.size()));
  find("Img_ItemType")->get<engine::Image>()->picture = inbox.ItemType.at(0);
  write(object(), "Text_UserId", gifts.Name[index]);
  write(object(), "Text_Info", "Sent you " + Util::ShortFormatNumber(coins, 7) + " Coins");
  // Sets buttons and time at once instead of leaving the layout's state until the next frame.
  step();
}

void InboxItem::step() {
  const InboxList& gifts = *myInfo().inboxList;
  // Searched by number, not by row index; a gift no longer in the list counts as not collected.
  const int place = gifts.find(IB);
  const bool isCollected = place >= 0 && gifts.isCollect[place];
  const auto button = find("Btn_Collect");
  button->setActive(!isCollected);
  button->get<engine::Button>()->interactable = !box->isAsked(IB);
  find("Btn_Collected")->setActive(isCollected);
  const auto left = static_cast<int>(EndTime - Util::GetUnixEpochTime());
  const auto time = find("Text_Day");
  // At zero seconds or fewer the time disappears, while the button stays.
  time->setActive(!isCollected && left > 0);
  time->get<engine::Text>()->set(Util::GetDayTimeString(left));
}

void InboxItem::OnCollect() {
  ProcUtil::PlayButtonSound();
  Debug::Log("InboxItem - " + std::to_string(IB));
  box->Collect(IB);
}

static const engine::Class<InboxItem> declared("InboxItem",
                                               [](auto& c) { c.method("OnCollect", &InboxItem::OnCollect); });

}  // namespace tessarine

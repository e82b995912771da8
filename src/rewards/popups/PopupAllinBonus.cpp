/*
 * Runs the popup for a player short of coins, from an optional notice to whatever follows its
 * closing. Process is called until it returns true: it refreshes the bonus buttons once a second
 * and hands the pressed button to press. Each way out gives closing_ an Act, and goOn reads that
 * choice once the closing is over, so the next popup or video starts only then. Claims and
 * purchases answer through callbacks that hold the popup weakly.
 */
#include "rewards/popups/PopupAllinBonus.h"

#include "engine/Animation.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Ui.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "rewards/DueMark.h"
#include "rewards/ProcAds.h"
#include "rewards/popups/AllinOffers.h"
#include "rewards/popups/TimeBonus.h"
#include "shell/PopupClosing.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "store/BuyGate.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Ref;

// The highest bet that the coins are enough for, and never more than now. The limit that the machine gives
// counts the lines of one reel set only, and no hands.
int payableBet(Slot& slot) {
  // A copy is worked on, so that trying lower bets leaves the machine's own state alone. With
  // index 5 and a limit of 7 the search starts at 5 and steps down until the chips cover the cost.
  // Index 0 is returned even if they don't cover that one.
  SlotInfo lower = slotInfo();
  lower.BetIndex = std::min(lower.BetIndex, slot.GetLimitBet());
  const auto cost = [&] {
    // The bet is taken anew from the index at each try, as the total is asked for right after it.
    lower.Bet = lower.GetBet();
    return lower.GetTotalBet();
  };
  while (lower.BetIndex > 0 && myInfo().Chip() < cost()) lower.PrevBetIndex();
  return lower.BetIndex;
}

class WaysOn : public std::enable_shared_from_this<WaysOn> {
 public:
  WaysOn(const Object& popup, bool is_dir);
  bool Process();

 private:
  // Bought and Collected have no branch in goOn: the popup closes and nothing more is opened from
  // here.
  enum Act { Left, Bought, ToWheel, ToStamps, Collected, ToVideo };  // how it closes

  void ApplyBonus();
  void press(const std::string& button);
  void collect();
  void buy();
  void goOn() const;

  const Ref<Object> obj_direction, obj_popup, wheel_;
  DueMark daily_, stamp_, timeBonus_, video_;
  AllinOffers offers_;
  PopupClosing closing_;
  BuyGate gate_;
  // Set by the first claim; from then on collect and buy return at once, so a claim and a purchase
  // don't overlap.
  bool asks_ = false;  // for the time bonus
};

WaysOn::WaysOn(const Object& popup, bool is_dir)
    : obj_direction(popup.find("Notice")),
      obj_popup(popup.find("Popup")),
      wheel_(obj_popup->find("GetCoin/btn_SpinBonus")),
      daily_(*wheel_),
      stamp_(*obj_popup->find("GetCoin/btn_DailyBonus")),
      timeBonus_(*obj_popup->find("GetCoin/btn_TimeBonus")),
      video_(*obj_popup->find("GetCoin/btn_FreeCoins")),
      offers_(*obj_popup),
      closing_(obj_popup->get<engine::ClipPlayer>()) {
  const ItemList& products = shopInfo().GetAllinShopItemList();
  // The points come from the first product; an empty list gives 0 instead of reading past its end.
  const std::uint64_t points = products.empty() ? 0 : info_vip::GetAddVipPoint(products[0]->VipExp);
  write(*obj_popup, "txt_vip", Util::AddComma(points));
  obj_direction->setActive(is_dir);
  obj_popup->setActive(!is_dir);
  // A board that waits for the player keeps the bet that has won it.
  obj_popup->find("btn_LowerBet")->get<engine::Button>()->interactable = !slotInfo().IsRemainBonusGames();
  ApplyBonus();
}

void WaysOn::ApplyBonus() {
  daily_.daily();
  wheel_->find("NomalSpin")->setActive(myInfo().IsDailySpin());
  wheel_->find("SpecialSpin")->setActive(!myInfo().IsDailySpin());
  stamp_.stamp();
  timeBonus_.timeBonus();
  video_.video(Def::TYPE_AD_ALLIN);
  offers_.fill();
}

bool WaysOn::Process() {
  // While the closing runs, buttons and refreshes are skipped. The comma makes goOn run first and
  // the whole yield true, which ends the popup.
  if (closing_.began()) return closing_.over() && (goOn(), true);
  if (ProcUtil::IsEscape()) closing_.begin(Left);
  // The notice gives way to the popup itself as soon as its clip has stopped playing.
  if (obj_direction->active() && !obj_direction->get<engine::ClipPlayer>()->playing()) {
    obj_direction->setActive(false);
    obj_popup->setActive(true);
  }
  if (engine::Clock::newSecond()) ApplyBonus();
  press(ProcInput::nameButton);
  return false;
}

void WaysOn::press(const std::string& button) {
  if (button == "SpinBonus") closing_.press(ToWheel);
  if (button == "DailyBonus") closing_.press(ToStamps);
  if (button == "TimeBonus") collect();
  if (button == "FreeCoins" && video_.isDue()) closing_.press(ToVideo);
  if (button == "LowerBet") {
    const auto slot = info_obj::GetGoSlot();
    // There may be no machine to change; the popup closes all the same.
    if (slot) slot->ChangeBetting(payableBet(*slot));
    closing_.press(Left);
  }
  if (button == "Store") {
    ProcPopup::InsertFront("NewStore", {1});
    closing_.press(Left);
  }
  if (button == "Close") closing_.press(Left);
  if (button == "Buy") buy();
  offers_.press(button);
}

void WaysOn::collect() {
  if (asks_ || gate_.busy()) return;
  asks_ = true;
  ProcUtil::PlayButtonSound();
  TimeBonus::claim([self = weak_from_this()] {
    // The answer may come after the popup has gone; lock then yields null and nothing is touched.
    if (const auto popup = self.lock()) popup->closing_.begin(Collected);
  });
}

void WaysOn::buy() {
  if (asks_ || offers_.GetPid().empty()) return;
  gate_.buy(offers_.GetPid(), [self = weak_from_this()](const WebPurchase::Response&) {
    if (const auto popup = self.lock()) popup->closing_.begin(Bought);
  });
}

void WaysOn::goOn() const {
  MyInfo& my = myInfo();
  const int act = closing_.choice();
  // Leaving without a choice, which includes lowering the bet or going to the store, may start the
  // special package.
  if (act == Left && my.SpecialOffer <= 2 && !my.PackageTimeCheck()) {
    my.StartPackage();
    ProcUtil::SpecialOffer(false);
  }
  if (act == ToWheel) ProcPopup::Insert("Spin");
  if (act == ToStamps) {
    ProcPopup::InsertFront("DailyStamp_NEW2", {my.StampCount, my.IsStampBonus(), false});
  }
  // Asked again here, because time has passed between the press and the end of the closing.
  if (act == ToVideo && ProcAds::mayPlay(Def::TYPE_AD_ALLIN)) {
    ProcAds::ShowAd(Def::TYPE_AD_ALLIN, Def::BONUS_TYPE_AD);
  }
}

}  // namespace

ProcPopup::Done PopupAllinBonus::Init(bool is_dir) {
  const auto& popup = **ProcPopup::go_current;
  if (info_obj::IsWideSlot()) {
    ProcPopup::go_current->setAngle(-90);
    popup.get<engine::ClipPlayer>()->play("Wide");
  }
  ProcUtil::PlayShowPopup();
  // The popup must be owned by a shared_ptr: without one weak_from_this is empty, and the
  // callbacks of a claim or a purchase could never close it.
  return [ways = std::make_shared<WaysOn>(popup, is_dir)] { return ways->Process(); };
}

}  // namespace tessarine

/*
 * Runs the shop window from its opening to the popup that follows it. Init builds a Store whose
 * Process advances the clocks, hands a pressed button to press and, once closing has begun, waits
 * for the clip and lets goOn queue what comes next. Two Tabs hold the products and their rows
 * under the same index. Purchases and the gift are answered later, so their callbacks hold the
 * store weakly and have to cope when it has gone. Percents are worked out again once a second,
 * before the coin rows are written from them.
 */
#include "store/popups/PopupNewStore.h"

#include <charconv>
#include <cmath>
#include <fmt/format.h>

#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/UILobby.h"
#include "rewards/BonusClaim.h"
#include "rewards/ProcAds.h"
#include "rewards/WaitingCoins.h"
#include "shell/PopupClosing.h"
#include "slot/ProcInGame2xBooster.h"
#include "store/BuyGate.h"
#include "store/info_vip.h"
#include "store/popups/PopupVipInfo.h"
#include "store/popups/StoreVipPreview.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Ref;

constexpr int longestGiftTime = 5400;  // seconds that its countdown shows
constexpr float giftPause = 2;         // seconds in which the gift's coins fly and no button reacts

std::string priceText(float price) {
  return fmt::format("${}\n<size=24>USD</size>", price);
}

// While the store covers the machine, its reels need no cutting.
class MasksOff {
 public:
  MasksOff() {
    // Only masks that are on are recorded, so the destructor doesn't switch on one that was off
    // before.
    for (const auto& mask : info_obj::pn_slot->all<engine::Mask>()) {
      if (!mask->enabled()) continue;
      Debug::Log("mask off - " + mask->object().name());
      mask->setEnabled(false);
      lst_spr_mask.push_back(mask);
    }
  }
  // A copy would switch the masks on again as soon as the first of the two goes.
  MasksOff(const MasksOff&) = delete;
  ~MasksOff() {
    for (const auto& mask : lst_spr_mask) {
      if (mask) mask->setEnabled(true);
    }
  }

 private:
  std::vector<Ref<engine::Mask>> lst_spr_mask;
};

// A tab with its list of products.
class Tab {
 public:
  Tab(const Object& store, const char* light, const char* list, const char* button, ItemList products)
      : store_item(std::move(products)),
        light_(store.find(light)),
        list_(store.find(list)),
        button_(store.find(button)->get<engine::Button>()) {
    const auto content = list_->find("area_scroll/Content");
    const auto origin = content->find("item");
    for (std::size_t i = 0; i < store_item.size(); ++i) {
      items.emplace_back().obj = origin->copy(content);
      items[i].obj->setName("item_" + std::to_string(i));
    }
    CalcPurchaseInfo();
  }
  // The three percents are added up before they are applied: 10 + 20 + 30 gives 60 percent of the
  // base chips, which MakeItems then puts on top.
  void CalcPurchaseInfo() {
    for (std::size_t i = 0; i < items.size(); ++i) {
      const Item& product = *store_item[i];
      info_store_item& row = items[i];
      row.prot_vip = info_vip::row().prot_coin_bonus;
      row.prot_event = product.Percent;
      row.prot_rebuy = myInfo().GetRebuyProt();
      row.prot_total = row.prot_vip + row.prot_event + row.prot_rebuy;
      row.add_point_vip = info_vip::GetAddVipPoint(product.VipExp);
    }
  }
  void show(bool isShown) {
    light_->setActive(isShown);
    list_->setActive(isShown);
    button_->setActive(isShown);
  }
  void letBuy(bool mayBuy) { button_->interactable = mayBuy && !items.empty(); }
  void SelectItem(int idx) {
    select = idx;
    for (int i = 0; i < static_cast<int>(items.size()); ++i) items[i].Select(i == idx);
  }
  // Null until a row has been chosen. The pointer stays good because items doesn't grow after the
  // constructor.
  const info_store_item* selected() const { return select < 0 ? nullptr : &items[select]; }

  ItemList store_item;  // as it was when the store opened
  std::vector<info_store_item> items;
  int select = -1;

 private:
  Ref<Object> light_, list_;
  Ref<engine::Button> button_;
};

// The same paths are searched in either look, so everything later starts from the one that is
// shown here.
Ref<Object> dressed(const Object& store, bool is_event) {
  store.find("Normal")->setActive(!is_event);
  store.find("Event")->setActive(is_event);
  return store.find(is_event ? "Event" : "Normal");
}

class Store : public std::enable_shared_from_this<Store> {
 public:
  Store(int close_popup, bool is_coin_tab);
  bool Process();

 private:
  enum Act { Bought, Left, ToVipInfo };  // why it closes

  void MakeItems();
  void MakeBoosterItems();
  void TapObject(bool bCoin);
  void SelectItem(int idx);
  void showVip(const info_store_item& row);
  void selectFirst();
  void press(const std::string& button);
  void buy();
  void tick();
  std::int64_t leftOfEvent() const { return end_event - ProcUtil::GetUnixTimeUtc(); }
  void showClock() const;
  void ApplyBonus();
  void askForGift();
  void takeGift(WaitingCoins& coins);
  void Close(Act act);
  void goOn() const;

  Tab& showing() { return is_coin_tab_ ? coins_ : boosters_; }
  Tab& other() { return is_coin_tab_ ? boosters_ : coins_; }

  // The order of these members matters, as they are initialised in it: is_event needs shop_,
  // closing_ needs ani, store_ needs is_event, and the tabs and vip_ need store_.
  ShopInfo& shop_ = shopInfo();
  const int close_open_popup;
  const bool is_event = shop_.IsDealShop();
  const std::int64_t end_event = myInfo().DealEndTime;
  const Ref<engine::ClipPlayer> ani = ProcPopup::go_current->get<engine::ClipPlayer>();
  PopupClosing closing_{ani};
  const Ref<Object> store_;  // in the dress of the day
  Tab coins_, boosters_;
  bool is_coin_tab_ = true;
  StoreVipPreview vip_;
  BuyGate gate_;
  std::optional<MasksOff> masks_;
  bool is_bonus_ready = false;
  float giftPause_ = 0;  // seconds left
};

Store::Store(int close_popup, bool is_coin_tab)
    : close_open_popup(close_popup),
      store_(dressed(**ProcPopup::go_current, is_event)),
      coins_(*store_, "tab/Left_On", "Coin", "btn_Buy", shop_.GetCoinItemList()),
      boosters_(*store_, "tab/Right_On", "Booster", "btn_BuyBooster", shop_.GetBoosterShopItemList()),
      vip_(*store_->find("vip_text_change_ani")) {
  // Rows have to be made before one is selected, since Select uses the marks that Look finds. The
  // hidden tab gets its first row right away; the shown one waits for selectFirst, after the
  // opening clip.
  MakeItems();
  MakeBoosterItems();
  TapObject(is_coin_tab);
  if (!other().items.empty()) other().SelectItem(0);
  ApplyBonus();
  showClock();
  ProcUtil::PlayShowPopup();
}

// ---- rows ----

void Store::MakeItems() {
  for (std::size_t i = 0; i < coins_.items.size(); ++i) {
    const Item& product = *coins_.store_item[i];
    info_store_item& row = coins_.items[i];
    const std::uint64_t coins = withPercent(product.BaseChip, row.prot_total);
    PopupNewStore::SetItem(*row.obj, product.Tag > 0, static_cast<int>(i) == coins_.select,
                           product.LocalPrice, coins, PopupNewStore::perDollar(coins, product.LocalPrice),
                           row.prot_total);
    // SetItem sets the marks through references of its own; the row needs these for later calls of
    // Select.
    row.Look(*row.obj->find(product.Tag > 0 ? "tag" : "normal"));
  }
}

void Store::MakeBoosterItems() {
  for (std::size_t i = 0; i < boosters_.items.size(); ++i) {
    const Item& product = *boosters_.store_item[i];
    info_store_item& row = boosters_.items[i];
    const auto look = row.obj->find("Booster_Item");
    write(*look, "txt_price", priceText(product.LocalPrice));
    write(*look, "txt_get_Booster", Util::AddComma(product.BaseChip));
    row.Look(*look);
    row.Select(false);
    row.obj->setActive(true);
  }
}

// A tab keeps its selection while hidden, so coming back shows the VIP line of the same row again.
// Before a first selection there is none to show.
void Store::TapObject(bool bCoin) {
  is_coin_tab_ = bCoin;
  showing().show(true);
  other().show(false);
  if (showing().selected()) showVip(*showing().selected());
}

void Store::SelectItem(int idx) {
  Debug::Log("select - " + std::to_string(idx));
  Tab& tab = showing();
  if (idx >= static_cast<int>(tab.items.size())) return;
  tab.SelectItem(idx);
  showVip(tab.items[idx]);
}

// Its line begins to come in within this frame.
void Store::showVip(const info_store_item& row) {
  vip_.select(row);
  vip_.step(showing().selected(), other().selected());
}

void Store::selectFirst() {
  const ItemList& products = showing().store_item;
  if (products.empty()) return;
  // Coins start on the fourth row, or on the last if there are fewer: 3 products give index 2. A
  // product with Tag 2 takes precedence, the last one if there are several. Boosters start on
  // index 0.
  int first = is_coin_tab_ ? std::min<int>(3, static_cast<int>(products.size()) - 1) : 0;
  for (std::size_t i = 0; is_coin_tab_ && i < products.size(); ++i) {
    if (products[i]->Tag == 2) first = static_cast<int>(i);
  }
  SelectItem(first);
}

// ---- each frame ----

bool Store::Process() {
  // Nothing below runs once closing has begun, which also keeps the masks from being taken off
  // again after Close has put them back.
  if (closing_.began()) {
    if (!closing_.over()) return false;
    goOn();
    return true;
  }
  if (!masks_ && !ani->playing()) masks_.emplace();
  if (ProcUtil::IsEscape()) Close(Left);
  if (engine::Clock::newSecond()) tick();
  vip_.step(showing().selected(), other().selected());
  giftPause_ -= engine::Clock::delta();
  coins_.letBuy(!gate_.busy());
  boosters_.letBuy(!gate_.busy());
  // Escape or tick may have begun the closing in this very frame, so it is checked again before a
  // button is handled.
  if (gate_.busy() || giftPause_ > 0 || closing_.began()) return false;
  if (!showing().selected() && !ani->playing()) selectFirst();
  press(ProcInput::nameButton);
  return false;
}

void Store::press(const std::string& button) {
  int row = 0;
  const auto end = button.data() + button.size();
  // A name that parses as a number to its end picks a row: "3" does, "3x" doesn't. The empty name
  // has to be excluded, for from_chars stops at its start, which is also its end, and row 0 would
  // be chosen.
  if (!button.empty() && std::from_chars(button.data(), end, row).ptr == end) {
    ProcUtil::PlayButtonSound();
    SelectItem(row);
  } else if (button == "Coins" || button == "Booster") {
    TapObject(button == "Coins");
  } else if (button == "Buy" || button == "BuyBooster") {
    buy();
  } else if (button == "Gift") {
    askForGift();
  } else if (button == "VipInfo") {
    Close(ToVipInfo);
  } else if (button == "Close") {
    ProcUtil::PlayButtonSound();
    Close(Left);
  }
}

void Store::tick() {
  ApplyBonus();
  for (Tab* tab : {&coins_, &boosters_}) tab->CalcPurchaseInfo();
  MakeItems();  // the hours with more coins may be over
  if (!is_event) return;
  // is_event and end_event are fixed on opening, so the end of a sale closes the store instead of
  // changing its look.
  if (leftOfEvent() <= 0) return Close(Left);
  showClock();
}

void Store::showClock() const {
  if (is_event)
    write(*store_, "clock/board/txt_time", Util::GetDayTimeString(static_cast<int>(leftOfEvent())));
}

// ---- buying ----

void Store::buy() {
  const Tab& tab = showing();
  if (!tab.selected()) return;
  gate_.buy(tab.store_item[tab.select], [store = weak_from_this()](const WebPurchase::Response& answer) {
    // The VIP values are stored whether or not the store is still open, and before Close, which
    // refreshes the lobby.
    MyInfo& my = myInfo();
    my.vip_lv = answer.VLV;
    my.vip_exp = answer.VXP.at(0);
    my.vip_goal = answer.VXP.at(1);
    if (const auto open = store.lock()) open->Close(Bought);
    const bool hasBooster = std::any_of(answer.PI.begin(), answer.PI.end(), [](const std::string& id) {
      return id.find("2xbooster") != std::string::npos;
    });
    // Here the level-up is queued just for a purchase whose product ids include 2xbooster.
    if (hasBooster && info_game::vip_lv_up_now) ProcPopup::InsertFront("VipLvUp");
  });
}

// ---- the gift ----

void Store::ApplyBonus() {
  // Once the gift is ready nothing is rewritten until takeGift clears the flag.
  if (is_bonus_ready) return;
  const MyInfo& my = myInfo();
  const std::int64_t left = my.time_bonus_shop - ProcUtil::GetUnixTimeUtc();
  is_bonus_ready = left < 0;
  store_->find("btn_Gift")->setActive(is_bonus_ready);
  store_->find("ready_gift")->setActive(!is_bonus_ready);
  if (is_bonus_ready) {
    const std::uint64_t coins = withPercent(my.time_bonus_get_coin, info_vip::row().prot_shop_bonus);
    write(*store_, "btn_Gift/txt_coin", Util::AddComma(coins) + " coins\nCOLLECT");
  } else {
    // A wait of 7200 seconds shows as 5400 until it drops below that.
    const int shown = static_cast<int>(std::min<std::int64_t>(left, longestGiftTime));
    write(*store_, "ready_gift/txt_time", "STORE GIFT\n" + ProcUtil::GetTimeString(shown));
  }
}

void Store::askForGift() {
  SoundManager::Instance().PlayLocal("se_collectbonus", false);
  // Taking the frame time off infinity leaves infinity, so Process handles no button until
  // takeGift sets a finite pause.
  giftPause_ = std::numeric_limits<float>::infinity();                      // until the answer comes
  myInfo().time_bonus_shop = ProcUtil::GetUnixTimeUtc() + longestGiftTime;  // whoever looks in meanwhile
  BonusClaim::ask(Def::BONUS_TYPE_SHOP_2,
                  [store = weak_from_this()](const BonusClaim::Answer&, WaitingCoins& coins) {
                    if (const auto open = store.lock()) open->takeGift(coins);
                  });
}

void Store::takeGift(WaitingCoins& coins) {
  // Cleared first, or ApplyBonus would return at once and leave the gift button as it was.
  is_bonus_ready = false;
  ApplyBonus();
  coins.pay(*store_->find("coin_gift"), 4);
  giftPause_ = giftPause;
}

// ---- closing ----

void Store::Close(Act act) {
  // The first reason stands: later calls neither refresh again nor change what goOn does.
  if (closing_.began()) return;
  if (*ProcMode::mode == Def::MODE_LOBBY && UILobby::Instance()) UILobby::Instance()->Refresh();
  if (*ProcMode::mode == Def::MODE_SLOT) ProcInGame2xBooster::Update2xBooster();
  masks_.reset();
  closing_.begin(act);
}

// What follows depends on the reason. Bought queues nothing here; ToVipInfo passes on which way
// leads back; Left returns to the all-in offer if close_open_popup is 1, and otherwise brings up
// the free coins popup if an ad is possible.
void Store::goOn() const {
  const bool toAllin = close_open_popup == 1;
  if (closing_.choice() == ToVipInfo) {
    ProcPopup::InsertFront("VipInfo", {toAllin ? PopupVipInfo::ToStoreFromAllin : PopupVipInfo::ToStore});
  } else if (closing_.choice() == Left && toAllin) {
    ProcPopup::InsertFront("AllinBonus");
  } else if (closing_.choice() == Left && ProcAds::IsPossibleAds(Def::TYPE_AD_SHOPOUT)) {
    ProcPopup::Insert("FreeCoinsPopUp", {static_cast<int>(Def::TYPE_AD_SHOPOUT)});
  }
}

}  // namespace

ProcPopup::Done PopupNewStore::Init(int close_popup, bool is_coin_tab) {
  // The closure owns the store. It has to be held by a shared_ptr, since weak_from_this gives the
  // callbacks nothing to lock otherwise.
  return [store = std::make_shared<Store>(close_popup, is_coin_tab)] { return store->Process(); };
}

std::uint64_t PopupNewStore::perDollar(std::uint64_t coins, float price) {
  // The price is rounded to whole dollars: 1,600,000 coins at 4.99 give 320,000. The lower limit
  // of 1 keeps a price that rounds to 0 from dividing by zero.
  return static_cast<std::uint64_t>(static_cast<float>(coins) / std::max(1.0f, std::nearbyint(price)));
}

void PopupNewStore::SetItem(Object& row, bool is_tag, bool is_select, float price, std::uint64_t get_coin,
                            std::uint64_t was_coin, int extra) {
  row.find("tag")->setActive(is_tag);
  row.find("normal")->setActive(!is_tag);
  const Object& look = *row.find(is_tag ? "tag" : "normal");
  write(look, "txt_price", priceText(price));
  write(look, "txt_get_coin", Util::AddComma(get_coin));
  write(look, "txt_was_coin", "$1 = " + Util::AddComma(was_coin));
  write(look, "txt_prot_extra", fmt::format("EXTRA\n{}%", extra));
  look.find("txt_prot_extra")->setActive(extra != 0);
  info_store_item marks;
  marks.Look(look);
  marks.Select(is_select);
  row.setActive(true);
}

}  // namespace tessarine

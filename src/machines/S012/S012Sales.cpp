/*
 * Keeps the guests' orders, the counter and the payments. answered() queues the next orders in
 * `coming_` and books the spin's payments at once, but also holds them in `sales_` until the
 * player is to see them. For each ice cream take(), put() and serve() run in that order, all aimed
 * at the place given by the number of cups; IceCreamSellEvnet() then settles a full order and
 * brings the next one. order() picks the base or the free order, depending on whether free games
 * run.
 */
#include "machines/S012/S012Sales.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S012/S012.h"
#include "machines/S012/S012Animator.h"
#include "machines/S012/S012UIInformation.h"
#include "machines/S012/S012UINumber.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/kit/Act.h"

namespace tessarine {

using Guest = S012Order::Guest;
using Mood = S012Order::GuestMood;
using State = S012Order::Slot::State;

// ---- orders ----

void S012Sales::Init(S012& machine) {
  machine_ = &machine;
  const auto& stored = slotInfo().paddleList;
  coming_ = {{stored.begin(), stored.end()}};
  IceCreamOrderSet();
}

// In free games the last orders are those that follow a sale. The ones before them have come already.
void S012Sales::answered(const SpinInfo& answer) {
  const bool free = machine_->free.runs();
  const std::vector<int> pays = free ? answer.arrDividend2 : std::vector{answer.Dividend2};
  if (free) {
    const auto& orders = answer.itemList2;
    // One order follows each sale: with 4 orders and 2 payments, the last 2 are kept.
    coming_.assign(orders.end() - static_cast<std::ptrdiff_t>(std::min(orders.size(), pays.size())),
                   orders.end());
  } else {
    coming_ = {answer.itemList};
    // Without slots an order can never be sold and replaced, so the new one is set up straight
    // away.
    if (iceCreamOrder.slots.empty()) IceCreamOrderSet();
  }

  SlotInfo& info = slotInfo();
  // Taken before this spin's payments are added. nextSale() raises it sale by sale, while the
  // booked total jumps ahead at once.
  freeTotal_ = info.FreeGamesTotalPayout;
  sales_.clear();
  for (const int bets : pays) {
    // Widened first, so that the product is formed in 64 bits; 3 at a Bet of 100 makes 300 coins.
    const std::uint64_t coins = static_cast<std::uint64_t>(bets) * info.Bet;
    sales_.push_back({bets, coins});
    if (free) info.FreeGamesTotalPayout += coins;
    machine_->winOffLine(coins);
  }
}

S012Sales::Sale S012Sales::nextSale() {
  // With no payment queued, the sale goes ahead at 0 coins.
  if (sales_.empty()) return {};
  const Sale sale = sales_.front();
  sales_.erase(sales_.begin());
  freeTotal_ += sale.coins;
  return sale;
}

S012Order& S012Sales::order() {
  return machine_->free.runs() ? freeIceCreamOrder : iceCreamOrder;
}

// Should one be missing, the last order comes again.
S012Order S012Sales::nextOrder() {
  if (!coming_.empty()) {
    last_ = coming_.front();
    coming_.erase(coming_.begin());
  }
  return S012Order(last_);
}

// In free games the guest who has waited is served now, and another one takes the free place.
void S012Sales::IceCreamOrderSet() {
  IceCreamSpriteAllOff();
  uiAnimator->BowlIn(isLeft_);
  if (machine_->free.runs()) {
    // Say A is served on the left and B waits on the right. After A's sale B becomes the served
    // order, C is welcomed on the left as the one waiting, and `isLeft_` turns false to point at
    // B.
    freeIceCreamOrder = std::exchange(waiting_, nextOrder());
    welcome(waiting_, isLeft_, true);
    isLeft_ = !isLeft_;
  } else {
    iceCreamOrder = nextOrder();
    welcome(iceCreamOrder, true);
  }
}

void S012Sales::welcome(const S012Order& order, bool left, bool waits) const {
  std::vector<engine::Picture> sprites;
  for (const auto& slot : order.slots) sprites.push_back(GetIceCreamSprite(slot.flavour));
  uiAnimator->Order(order.guest, sprites, left, waits);
}

void S012Sales::startFreeGames() {
  coming_ = DataManager::Instance().GetFirstSpinInfo().itemList2;
  // The first guest goes left, so `isLeft_` must be true here; base games leave it alone and
  // OriginalOrderSet() sets it back.
  freeIceCreamOrder = nextOrder();
  waiting_ = nextOrder();
  IceCreamSpriteAllOff();
  uiAnimator->BowlIn(true);
  welcome(freeIceCreamOrder, true);
  welcome(waiting_, false);
}

void S012Sales::OriginalOrderSet() {
  isLeft_ = true;
  IceCreamSpriteAllOff();
  uiAnimator->BowlIn(true);
  welcome(iceCreamOrder, true);
  after(object(), 1.1f, {this, [this] {
                           for (std::size_t i = 0; i < iceCreamOrder.cups.size(); ++i)
                             show(i, iceCreamOrder.cups[i].flavour);
                           // An empty `before` counts each slot as Open, so the bubble shows all
                           // that were served or failed earlier.
                           light(iceCreamOrder, 0, {});
                         }});
}

// ---- an ice cream ----

void S012Sales::take(int flavour, const engine::Object& cell) {
  if (order().slots.empty()) return;
  uiAnimator->Fly(GetIceCreamSprite(flavour), cell, IceCream.at(order().cups.size())->object());
}

void S012Sales::put(int flavour) {
  if (order().slots.empty()) return;
  show(order().cups.size(), flavour);
  playSound("se_icemove2.mp3");
}

engine::Routine S012Sales::serve(int flavour) {
  S012Order& order = this->order();
  if (!order.slots.empty()) {
    // Copied first, because serving changes the slots and light() has to tell which changes are
    // new.
    const Slots before = order.slots;
    const std::size_t place = order.cups.size();
    const S012Order::Cup cup = order.serve(flavour);
    // Only a wild one can come back with another flavour; it is shown turning into that before the
    // verdict.
    if (flavour != cup.flavour) {
      play(place, cup.flavour == S012Order::White   ? "{0}_Wild-White"
                  : cup.flavour == S012Order::Choco ? "{0}_Wild-Choco"
                                                    : "{0}_Wild-Red");
      show(place, cup.flavour);
      co_await engine::seconds(0.25f);
    }
    playSound(cup.isWanted ? "se_iceperfact.mp3" : "se_icefail.mp3");
    light(order, place, before);
  }
  co_await engine::seconds(0.15f);
}

engine::Routine S012Sales::IceCreamSellEvnet() {
  const S012Order& order = this->order();
  if (!order.isSold()) co_return;
  co_await engine::seconds(0.2f);
  const bool free = machine_->free.runs();
  const Mood mood = order.OrderCheck();
  const auto [bets, coins] = nextSale();

  if (!free) co_await engine::seconds(0.3f);
  if (order.guest == Guest::Rabbit && order.slots.size() == 5 && mood == Mood::Perfect) {
    uiAnimator->RabbitChange(isLeft_);
    co_await engine::seconds(0.3f);
  }
  uiAnimator->ResultText(mood, coins);
  uiAnimator->Coin(bets);
  if (free) tellCoins(coins);
  co_await engine::seconds(free ? 2 : 0.5f);
  uiAnimator->OrderResult(mood, isLeft_);
  if (!free) tellCoins(coins);
  co_await engine::seconds(free ? 1 : 1.5f);
  // `freeTotal_` already holds this sale, as nextSale() added it.
  if (free) machine_->ticker().IceFreeWin(freeTotal_, coins > 0 ? "se_wincount" : "");
  // Replaces the sold order; if it stayed, it would have no room for the next ice cream.
  IceCreamOrderSet();
  co_await engine::seconds(0.8f);
}

void S012Sales::tellCoins(std::uint64_t coins) const {
  if (coins == 0) return;
  machine_->ticker().IceCreamWin(coins);
  // In free games IceFreeWin() tells the running total instead.
  if (!machine_->free.runs()) machine_->number().UpdateIceWinCredits(coins);
}

// ---- the counter, and the guest's bubble ----

const engine::Picture& S012Sales::GetIceCreamSprite(int flavour) const {
  // White, 41, is picture 0 and Wild, 44, is picture 3; at() throws on an index outside the list.
  return IceCreamSprite.at(flavour - S012Order::White);
}

void S012Sales::show(std::size_t place, int flavour) const {
  IceCream.at(place)->picture = GetIceCreamSprite(flavour);
  IceCream.at(place)->setActive(true);
}

void S012Sales::play(std::size_t place, const char* clip) const {
  ActWords::clip(clip).play(IceCream.at(place)->object());
}

// What somebody wanted moves in step.
void S012Sales::light(const S012Order& order, std::size_t fromCup, const Slots& before) const {
  // Wanted cups restart together on each call, the others only from `fromCup` on, so that earlier
  // ones do not repeat their clip.
  for (std::size_t i = 0; i < order.cups.size(); ++i) {
    if (order.cups[i].isWanted) {
      play(i, "{0}_On");
    } else if (i >= fromCup) {
      play(i, "{0}_Off");
    }
  }
  for (std::size_t i = 0; i < order.slots.size(); ++i) {
    const State state = order.slots[i].state;
    // One cup can change more than one slot, by serving one and making another hopeless.
    if (state != (i < before.size() ? before[i].state : State::Open))
      uiAnimator->SpeechbubbleIcecreamEvent(static_cast<int>(i), state == State::Served, isLeft_);
  }
}

void S012Sales::IceCreamSpriteAllOff() const {
  for (std::size_t i = 0; i < IceCream.size(); ++i) {
    play(i, "{0}_Base");
    IceCream[i]->setActive(false);
  }
}

static const engine::Class<S012Sales> declared("S012Sales", [](auto& c) {
  c.field("IceCreamSprite", &S012Sales::IceCreamSprite);
  c.field("IceCream", &S012Sales::IceCream);
  c.field("uiAnimator", &S012Sales::uiAnimator);
});

}  // namespace tessarine

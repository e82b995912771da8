/*
 * Sells through BillingSdk, has the game server check the receipt, and then has the store consume
 * the product. A purchase that is accepted at once enters the list of records as granted; one
 * found among the owned products enters as not yet granted, and its receipt is sent again first.
 * Process moves the records on: granted, consumed, closed, erased. The flags is_purchase and
 * is_consume keep one resent receipt and one consumption under way at a time, and id_purchase and
 * id_consume tell whose answer has come. The owned products are asked for group by group, with
 * sector as the position.
 */
#include "store/ProcPurchaseAndroid.h"

#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/info_balance.h"
#include "protocol/NetManager.h"
#include "protocol/ProcGameNetwork.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/Protocol.h"
#include "rewards/AnalyticsManager.h"
#include "rewards/ProcReward.h"
#include "shell/GUIManager.h"

namespace tessarine {

using Receipt = PurchaseAndroidReceipt;

namespace {

// Of several purchases of a product only one is on its way.
Receipt* underWay(int type, const std::string& productId) {
  // Idle records are passed over, since no request of theirs can be answered. The pointer goes
  // into the vector itself, so it holds just until a record is added or erased.
  auto& records = *ProcPurchaseAndroid::lst;
  const auto found = std::find_if(records.rbegin(), records.rend(), [&](const Receipt& record) {
    return record.type == type && record.mode != Receipt::Idle && record.receipt.productId == productId;
  });
  return found == records.rend() ? nullptr : &*found;
}

}  // namespace

void ProcPurchaseAndroid::Init() {
  BillingSdk::current().init(Deployment::text("billing.key"), events());
}

BillingSdk::Events ProcPurchaseAndroid::events() {
  // The consume handlers drop their arguments: with one consumption at a time, id_consume already
  // names the product.
  return {
      .billingSupported = [] { shopInfo().IsAvailableShop = true; },
      .billingNotSupported =
          [](const std::string& why) {
            Debug::Log("billingNotSupportedEvent - " + why);
            shopInfo().IsAvailableShop = false;
          },
      .queryInventorySucceeded = queryInventorySucceeded,
      .queryInventoryFailed = queryInventoryFailed,
      .purchaseCompleteAwaitingVerification =
          [](const std::string&, const std::string&) { Debug::Log("purchaseCompleteAwaitingVerification"); },
      .purchaseSucceeded = purchaseSucceeded,
      .purchaseFailed = purchaseFailed,
      .consumePurchaseSucceeded = [](const BillingPurchase&) { Consume(true); },
      .consumePurchaseFailed = [](const std::string&) { Consume(false); }};
}

// What is being consumed goes on; what was to be granted is asked for in the new session.
void ProcPurchaseAndroid::Restart() {
  onSuccessCallback = PurchaseSuccess();
  onFailedCallback = PurchaseFailure();
  purchase_item = nullptr;
  ProcGameQuery::Cancel(Protocol::purchase);
  is_purchase = false;
  // A new number disarms a pause that is still running: WaitTime finds that its own number is old
  // and leaves is_purchase alone.
  ++*waits;
  for (Receipt& record : *lst) {
    // Records being consumed keep their mode, because underWay skips Idle ones and Consume would
    // not find them when the store answers.
    if (record.type == Receipt::TYPE_BEFORE_GET_ITEM) record.mode = Receipt::Idle;
  }
  // Back at the first group and in MODE_READY, ProcInventory goes through all owned products anew.
  sector = 0;
  SetMode(MODE_READY);
}

void ProcPurchaseAndroid::Process() {
  const int screen = ProcMode::mode;
  // Owned products are asked for on every screen but the title, while the records move on just in
  // the lobby or a slot, and not under a reward popup.
  if (screen != Def::MODE_TITLE) ProcInventory();
  if ((screen != Def::MODE_LOBBY && screen != Def::MODE_SLOT) || ProcReward::IsPopup()) return;
  for (Receipt& record : *lst) Process(record);
  // Erasing waits until the loop is over, as it would invalidate the loop's references. One closed
  // record goes per call; a second one goes at the next.
  const auto closed = std::find_if(lst->begin(), lst->end(),
                                   [](const Receipt& record) { return record.type == Receipt::TYPE_CLOSE; });
  if (closed != lst->end()) lst->erase(closed);
}

// ---- a purchase ----

void ProcPurchaseAndroid::BuyItem(const ItemPtr& item, PurchaseSuccess success, PurchaseFailure failure) {
  // The callbacks and the product are stored before the store is asked, because its failure may
  // come inside purchaseProduct.
  onSuccessCallback = std::move(success);
  onFailedCallback = std::move(failure);
  purchase_item = item;
  NetManager::Instance().SendReceiptLog(item->ProductID, 0, {}, {}, {});
  AnalyticsManager::Instance().InitiateCheckout(item->ProductID, *item);
  BillingSdk::current().purchaseProduct(item->ProductID);
}

void ProcPurchaseAndroid::purchaseSucceeded(const BillingPurchase& purchase) {
  Debug::Log("purchaseSucceededEvent - " + purchase.productId + ", order " + purchase.orderId);
  // A purchase nobody waits for, such as one that completes after Restart has cleared
  // purchase_item, becomes a record whose receipt Process sends later.
  if (!purchase_item || purchase_item->ProductID != purchase.productId) return InsertReceipt(purchase);
  NetManager::Instance().SendReceipt(
      purchase.receipt(), myInfo().SlotIndex, shopInfo().GetDealID(purchase.productId),
      SuccessCallback(
          [purchase](IWebResponse& answer) { accepted(purchase, answer.as<WebPurchase::Response>()); }),
      ResponseCallback([](ResponseType) { Debug::Log("The purchase has not been accepted yet"); }));
}

void ProcPurchaseAndroid::accepted(const BillingPurchase& purchase, const WebPurchase::Response& answer) {
  // A Restart between receipt and answer leaves no product here, and the payment is then reported
  // with a price of 0.
  const ItemPtr item = std::exchange(*purchase_item, nullptr);
  AnalyticsManager::Instance().RealPayment(answer.OI, item ? item->LocalPrice : 0, purchase.productId,
                                           answer.PC);
  onFailedCallback = PurchaseFailure();
  // The slot is emptied before the callback runs, so a handler that starts another purchase can
  // fill it without losing its own callback afterwards.
  std::exchange(*onSuccessCallback, {})(answer);
  InsertConsume(purchase);
}

void ProcPurchaseAndroid::purchaseFailed(const std::string& why, int) {
  // Taking the product out marks the purchase as over, so a second failure event for it ends at
  // the log line below.
  const ItemPtr item = std::exchange(*purchase_item, nullptr);
  if (!item) return Debug::Log("purchaseFailedEvent - nobody waits for it: " + why);
  onSuccessCallback = PurchaseSuccess();
  std::exchange(*onFailedCallback, {})(why);
  GUIManager::Instance().HideLoading();
  NetManager::Instance().SendReceiptLog(shopInfo().purchaseId, 4, why, {}, {});
  AnalyticsManager::Instance().PurchaseFail(shopInfo().purchaseId, item->RealChip, why);
}

// ---- what the player owns ----

void ProcPurchaseAndroid::SetMode(int m) {
  mode = m;
  // Zero means no wait: a MODE_WAIT_NEXT_QUERY set here asks at the next ProcInventory, unless the
  // caller sets a longer time afterwards.
  time = 0;
  // The sector must lie inside the list. It starts at 0 with a list that is not empty, and
  // queryInventorySucceeded compares it with the size before going on.
  if (m == MODE_QUERY_N_WAIT) BillingSdk::current().queryInventory(info_balance::arrProductIds->at(sector));
}

void ProcPurchaseAndroid::ProcInventory() {
  if (*mode == MODE_READY && shopInfo().IsAvailableShop && !info_balance::arrProductIds->empty()) {
    SetMode(MODE_QUERY_N_WAIT);
  } else if (*mode == MODE_WAIT_NEXT_QUERY && (time -= engine::Clock::delta()) <= 0) {
    SetMode(MODE_QUERY_N_WAIT);
  }
}

void ProcPurchaseAndroid::queryInventorySucceeded(const std::vector<BillingPurchase>& owned,
                                                  const BillingSdk::Names& known) {
  Debug::LogFormat("queryInventorySucceededEvent - {} of {} products", owned.size(), known.size());
  // Owned products are recorded before the mode is checked, so that even a late answer from before
  // a Restart adds its receipts.
  for (const BillingPurchase& purchase : owned) InsertReceipt(purchase);
  if (*mode != MODE_QUERY_N_WAIT) return;  // a question of the last session
  // With three groups the sector becomes 1 and 2, each followed by another query, and then 3,
  // which ends the round until Restart.
  ++*sector;
  SetMode(*sector < info_balance::arrProductIds->size() ? MODE_WAIT_NEXT_QUERY : MODE_END);
}

void ProcPurchaseAndroid::queryInventoryFailed(const std::string& why) {
  Debug::Log("queryInventoryFailedEvent - " + why);
  if (*mode != MODE_QUERY_N_WAIT) return;
  // SetMode clears the time, so the wait has to be set after it. The sector stays, and the same
  // group is asked for again.
  SetMode(MODE_WAIT_NEXT_QUERY);
  time = TIME_QUERY_INVEN;
}

void ProcPurchaseAndroid::InsertReceipt(const BillingPurchase& purchase) {
  const auto isIts = [&](const Receipt& record) { return record.receipt.productId == purchase.productId; };
  // A product that has a record in any state is not added again, so repeated inventory answers do
  // not send its receipt twice.
  if (std::any_of(lst->begin(), lst->end(), isIts)) return;
  if (purchase_item && purchase_item->ProductID == purchase.productId) return;  // its receipt is on its way
  lst->push_back({.receipt = purchase});
}

// ---- a receipt that is sent again ----

void ProcPurchaseAndroid::Process(Receipt& record) {
  if (record.type == Receipt::TYPE_AFTER_GET_ITEM) {
    // The countdown stands still while another product is being consumed. A record with time 0
    // goes at its first free turn.
    if (is_consume || record.mode != Receipt::Idle) return;
    record.time -= engine::Clock::delta();
    if (record.time <= 0) consume(record);
  } else if (record.type == Receipt::TYPE_BEFORE_GET_ITEM) {
    // An answer that is on its way would tell a balance without these coins, after them.
    if (record.mode == Receipt::Idle && !is_purchase && NetManager::Instance().requestList.empty())
      sendReceipt(record);
    else if (record.mode == Receipt::InFlight)
      readAnswer(record);
  }
}

void ProcPurchaseAndroid::sendReceipt(Receipt& record) {
  // InFlight makes Process poll for the answer, and is_purchase holds back the other receipts
  // until a pause set by letNext has run out.
  record.mode = Receipt::InFlight;
  is_purchase = true;
  id_purchase = record.receipt.productId;
  ProcGameNetwork::QryPurchase(record.receipt.receipt());
  Debug::Log("receipt sent again - " + *id_purchase);
}

void ProcPurchaseAndroid::readAnswer(Receipt& record) {
  const char* const script = Protocol::purchase;
  // An answer still on its way changes nothing; the next Process call looks again.
  if (!ProcGameQuery::IsComplete(script)) {
    if (ProcGameQuery::IsTimeOut(script)) askAgain(record);
    return;
  }
  if (const auto error = ProcGameQuery::IsError(script)) {
    ProcGameNetwork::Error(script, *error);
    return askAgain(record);
  }
  // Answered is neither sent again nor polled, yet it is not Idle either, so Purchase can still
  // find the record through underWay.
  record.mode = Receipt::Answered;
  const auto answer = ProcGameQuery::GetResult(script);
  if (!ProcGameNetwork::Process(script, answer.value_or("")).empty()) askAgain(record);
}

// The late answer to one receipt must not be taken for the next one's.
void ProcPurchaseAndroid::askAgain(Receipt& record) {
  ProcGameQuery::Cancel(Protocol::purchase);
  // The record is free at once but is_purchase stays set, so no receipt leaves before the five
  // seconds are over.
  record.mode = Receipt::Idle;
  letNext(5);
}

void ProcPurchaseAndroid::letNext(float seconds) {
  // Each pause carries its own number. If pause 7 starts while 6 still runs, the timer of 6 finds
  // 7 in waits and does nothing; the timer of 7 frees the next receipt.
  ProcTimer::RegistTimer(seconds, WaitTime, ++*waits);
}

void ProcPurchaseAndroid::WaitTime(engine::Value value) {
  if (value.as<int>() == *waits) is_purchase = false;
}

void ProcPurchaseAndroid::Purchase(int ec) {
  // The answer brings just a code, so the record is found by the id that sendReceipt noted.
  Receipt* record = underWay(Receipt::TYPE_BEFORE_GET_ITEM, id_purchase);
  Debug::LogFormat("receipt of {} - {}", *id_purchase, ec);
  if (!record) return;
  letNext(3);
  // Code 0 means granted: the record turns Idle with its new type, and Process has it consumed.
  // With another code, a false from ProcError closes the record without consuming it; otherwise
  // its type and mode stay as they are here.
  if (ec == 0) {
    record->type = Receipt::TYPE_AFTER_GET_ITEM;
    record->mode = Receipt::Idle;
  } else if (!ProcGameNetwork::ProcError(Protocol::purchase, ec)) {
    record->type = Receipt::TYPE_CLOSE;
  }
}

// ---- what was granted is consumed ----

void ProcPurchaseAndroid::InsertConsume(const BillingPurchase& purchase) {
  lst->push_back({.type = Receipt::TYPE_AFTER_GET_ITEM, .receipt = purchase});
  // If another consumption is under way, the record waits Idle in the list and Process takes it up
  // later.
  if (!is_consume) consume(lst->back());
}

void ProcPurchaseAndroid::consume(Receipt& record) {
  // Mode, flag and id are set before the store is called, since Consume needs all three to match
  // the answer to this record.
  record.mode = Receipt::InFlight;
  is_consume = true;
  id_consume = record.receipt.productId;
  Debug::Log("consume - " + *id_consume);
  BillingSdk::current().consumeProduct(id_consume);
}

void ProcPurchaseAndroid::Consume(bool is_success) {
  // The flag is cleared before the record is looked up, so a missing record does not block later
  // consumptions.
  is_consume = false;
  Debug::LogFormat("consumed {} - {}", *id_consume, is_success);
  Receipt* record = underWay(Receipt::TYPE_AFTER_GET_ITEM, id_consume);
  if (!record) return;
  // A failure leaves the record granted and Idle, and it is tried again after TIME_RETRY_CONSUME;
  // its receipt is not sent to the server again.
  record->type = is_success ? Receipt::TYPE_CLOSE : Receipt::TYPE_AFTER_GET_ITEM;
  record->mode = Receipt::Idle;
  record->time = TIME_RETRY_CONSUME;
}

}  // namespace tessarine

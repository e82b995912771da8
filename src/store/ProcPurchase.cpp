/*
 * Routes each real-money purchase either straight to the game server or through the phone's store,
 * depending on the server type. Both routes first note the purchase in the shared ShopInfo and
 * then carry the caller's two callbacks on to the answer. Process drives what outlives a single
 * call, so it has to be called again and again, and Init comes first because it hands the billing
 * its event handlers.
 */
#include "store/ProcPurchase.h"

#include "engine/EnumNames.h"

#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/NoticeInfo.h"
#include "protocol/NetManager.h"
#include "protocol/ProcGameNetwork.h"
#include "shell/GUIManager.h"
#include "store/BillingSdk.h"
#include "store/ProcPurchaseAndroid.h"
#include "store/StoreButton.h"

namespace tessarine {

void ProcPurchase::Init() {
  // The exchange tests and sets the flag in one step, so a repeated call returns before the
  // billing is initialised again.
  if (std::exchange(*is_init, true)) return;
  shopInfo().IsAvailableShop = true;
  ProcPurchaseAndroid::Init();
}

void ProcPurchase::Process() {
  BillingSdk::current().step();
  ProcPurchaseAndroid::Process();
}

void ProcPurchase::Restart() {
  StoreButton::clickCheck->release();
  ProcPurchaseAndroid::Restart();
}

bool ProcPurchase::hasNoStore() {
  // The comparison rests on the order of the enumerators: a server type placed before LOCAL_QA_DEV
  // also sells without a store.
  return Config::a().urlType <= UrlType::LOCAL_QA_DEV;
}

void ProcPurchase::Purchase(const std::string& productId, PurchaseSuccess success, PurchaseFailure failure) {
  const auto& notices = DataManager::Instance().noticeInfo;
  if (notices && notices->IsShopStop()) return;
  // An unknown id ends in a failure inside this very call, before the loading screen is shown.
  if (const ItemPtr item = shopInfo().Getitem(productId)) {
    return Purchase(item, std::move(success), std::move(failure));
  }
  Debug::LogWarning("The store has no product \"" + productId + "\"");
  failure("No such product");
}

void ProcPurchase::Purchase(const ItemPtr& item, PurchaseSuccess success, PurchaseFailure failure) {
  Debug::Log(item->ProductID + " item Purchas Request");
  GUIManager::Instance().ShowLoading();
  ShopInfo& shop = shopInfo();
  // Both fields are set before either route starts, because purchaseFailed reads purchaseId for
  // its reports.
  shop.purchaseTime = ProcGameNetwork::PurchaseTime();
  shop.purchaseId = item->ProductID;
  if (hasNoStore()) {
    PurchasItemTest(item->ProductID, std::move(success), std::move(failure));
  } else {
    ProcPurchaseAndroid::BuyItem(item, std::move(success), std::move(failure));
  }
}

void ProcPurchase::PurchasItemTest(const std::string& productId, PurchaseSuccess success,
                                   PurchaseFailure failure) {
  Debug::Log("Purchase without a store - " + productId);
  NetManager::Instance().SendReceipt(
      productId, myInfo().SlotIndex, shopInfo().GetDealID(productId),
      SuccessCallback([success](IWebResponse& answer) {
        GUIManager::Instance().HideLoading();
        success(answer.as<WebPurchase::Response>());
      }),
      ResponseCallback([failure](ResponseType outcome) {
        // The outcome's number is the index into the table of names, so the caller hears the
        // enumerator's name as the reason.
        failure(std::string(engine::enumNames<ResponseType>[static_cast<std::size_t>(outcome)]));
      }));
}

void ProcPurchase::ErrorCallback() {
  // Without a store the callbacks travel with the request and onFailedCallback is not filled, so
  // there is nothing to call.
  if (!hasNoStore()) (*ProcPurchaseAndroid::onFailedCallback)("Error User Close");
}

}  // namespace tessarine

/*
 * Applies the server's answer to a purchase to the player and sends receipts and purchase logs. An
 * answer comes in through fill() or through OnResponse2(), and both run ProcSuccess() before they
 * hand the new balance to Balance. Coins that get a popup are booked as owed and journalled, while
 * the rest is returned as a plain sum that makes the credits update at once.
 */
#include "protocol/PurchaseMessages.h"

#include "foundation/Balance.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "lobby/UILobby.h"
#include "lobby/UIMyInfo.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetError.h"
#include "protocol/NetManager.h"
#include "shell/CustomPopup.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "store/ProcPurchaseAndroid.h"
#include "store/ShopInfo.h"

namespace tessarine {

namespace {

bool contains(const std::string& text, const char* part) {
  return text.find(part) != std::string::npos;
}

// The coins arrive when the player confirms the popup; the journal keeps them until then.
void showReceived(std::uint64_t coins) {
  // Booked before anything is shown: ProcSuccess() reads Balance::owed() after these calls to find
  // coins that no product explains.
  Balance::owe(coins);
  ProcInterrupt::Insert("purchase", coins);
  ProcPopup::InsertFrontAlways("Chips Received", {coins});
}

}  // namespace

// The table is a local static, so the reference handed out stays valid after the call.
const CodeRule& WebPurchase::Response::rule() const {
  static const CodeRule purchase{{{-9999, NetError::ERR_REJOIN},
                                  {-904, NetError::ERR_DATA_ERROR},
                                  {-109, NetError::ERR_LOGIN_INVALID},
                                  {-108, NetError::ERR_VALID_PURCHASE}},
                                 NetError::ERR_SERVER_ERROR};
  return purchase;
}

void WebPurchase::Response::fill() {
  // Has to run before the balance is taken, because it compares CH with the chips as they stood
  // before this answer.
  const std::uint64_t plain = ProcSuccess();
  Balance::take(CH);
  if (plain != 0) ProcUtil::UpdateCredits();
}

// State changes only when EC is 0, but the billing side is told the code either way, so it hears
// of failures too.
void WebPurchase::Response::OnResponse2() {
  logResult("Response2");
  if (EC == 0) {
    const std::uint64_t plain = ProcSuccess();
    Balance::takeLate(CH, PC + VLC);
    if (plain != 0) ProcUtil::UpdateCredits();
  }
  ProcPurchaseAndroid::Purchase(EC);
}

std::uint64_t WebPurchase::Response::ProcSuccess() {
  MyInfo& my = myInfo();
  // A VIP level-up may still wait for its popup; its coins join those of this purchase.
  const std::uint64_t vipCoins = VLC + (info_game::vip_lv_up_now ? *info_game::vip_lv_up_get_coin : 0);
  // Stands before SetVip(), while the player still has the VIP level from before this purchase.
  info_game::SetVipLevelUpBefore();

  my.SpecialOffer = SO;
  my.PurchaseDailySpinCount = BP;
  my.price_max_purchase = PMX;
  my.rebuy_prot = RBR;
  // RBT is a span and rebuy_time a moment: 3600 received at 10000 is kept as 13600.
  my.rebuy_time = ProcUtil::GetUnixTimeUtc() + RBT;
  if (my.SpecialOffer > 1) my.PackageTime = -1;
  info_game::is_recoup = false;  // whoever sold this says so, once it is applied
  info_game::is_offer =
      std::any_of(PI.begin(), PI.end(), [](auto& id) { return contains(id, "DCSpecialOffer"); });

  // SetVip() gets exactly two values; a shorter list is filled with zeros and a longer one is cut.
  VXP.resize(2);
  my.SetVip(VLV, VXP, vipCoins);
  if (UIMyInfo::exists()) UIMyInfo::Instance().SetMyInfo(false);
  info_game::SetVipLevelUp(vipCoins);

  // From the last to the first, each put at the front: the popups come in the products' order.
  std::uint64_t plain = 0;
  // The test comes before the decrement, so the unsigned index never wraps: three products give 2,
  // 1, 0, and an empty list gives no pass.
  for (std::size_t i = PI.size(); i-- > 0;) {
    const std::uint64_t coins = entry(PCL, i);
    // These products bring their coins without a popup, so they are summed for the caller and not
    // booked as owed.
    if (contains(PI[i], "_spinagain") || contains(PI[i], "_booster")) {
      plain += coins;
    } else if (coins != 0) {
      showReceived(coins);
    }
  }
  // With CH 5000, 1000 owed, 3000 chips and 500 plain, 500 coins are left that no product accounts
  // for. It must follow the loop, which fills both owed and plain.
  const std::uint64_t unexplained = less(CH, Balance::owed() + my.Chip() + plain);
  if (PI.size() >= 2 && unexplained != 0) showReceived(unexplained);
  if (ProcMode::mode == Def::MODE_SLOT) info_game::is_slot_buy = true;

  my.WinBoosterCount = WB;
  my.WinBoosterChip = WBC;
  my.WinBoosterItemChip = WBP;
  my.WinBoosterList = WBL;
  my.WinBoosterProductID = WBI;
  // It would close the popup that has just sold it. The lobby asks again.
  if (WB > 0 && !GUIManager::Instance().customPopup) ProcPopup::Insert("WinBooster");
  my.item_2xbooster_count(IBWC);
  if (ProcMode::mode == Def::MODE_LOBBY && UILobby::Instance()) UILobby::Instance()->Refresh();
  return plain;
}

void NetManager::SendReceipt(const std::string& receipt, int slotIndex, int dealIndex,
                             SuccessCallback success, ResponseCallback response) {
  // The purchase time goes out under PK. The request is filled by position, so the order of its
  // members decides which key a value gets.
  const std::string& time = shopInfo().purchaseTime;
  add(Protocol::purchase, WebPurchase::Request{receipt, slotIndex, time, dealIndex}, std::move(success),
      std::move(response));
}

void NetManager::SendReceiptLog(const std::string& productId, int state,
                                const std::optional<std::string>& failure, SuccessCallback success,
                                ResponseCallback response) {
  const std::string& time = shopInfo().purchaseTime;
  add(Protocol::purchaseLog, WebPurchaseLog::Request{time, myInfo().SlotIndex, productId, state, failure},
      std::move(success), std::move(response));
}

void NetManager::SendShopLog(int storeKind, int entryPoint) {
  SendLog("shop_enter.php", {{"SK", std::to_string(storeKind)}, {"EN", std::to_string(entryPoint)}});
}

}  // namespace tessarine

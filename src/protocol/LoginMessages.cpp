/*
 * Gathers the device's facts for the login, and spreads the answer over MyInfo, info_game and the
 * shop. WebLogin's fill sets the account first and the products after it. The social sign-in has
 * result codes of its own, which reach the success callback though they are not 0. CreateMode
 * links the two: an unknown social account sets it to 1, the next login request carries it as CM,
 * and a successful login puts it back to 0.
 */
#include "protocol/LoginMessages.h"

#include "engine/Device.h"
#include "engine/Log.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/VersionSetter.h"
#include "foundation/info_game.h"
#include "lobby/SocialManager.h"
#include "lobby/UIMyInfo.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetError.h"
#include "protocol/NetManager.h"
#include "protocol/ProcCheckServer.h"
#include "rewards/PushManager.h"
#include "shell/ProcPopup.h"
#include "shell/RunPath.h"
#include "shell/Tween.h"
#include "store/ProcPurchase.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {

// Copies the values as they are now; UUID, push id and country code must be set before the request
// is made, as later changes don't reach it.
WebLogin::Request::Request() {
  const MyInfo& my = myInfo();
  const DataManager& data = DataManager::Instance();
  const engine::DeviceFacts& device = engine::Device::facts();
  OS = my.Platform;
  CV = VersionSetter::current();
  CM = my.CreateMode;
  DI = data.UUID;
  PI = data.PushID;
  DV = device.system;
  DL = device.language;
  DM = device.model;
  DC = data.CountryCode;
  CT = info_game::start_time;
  PS = PushManager::Instance().GetNotificationState();
  DN = data.newUUID;
}

// The base constructor has already read the device. Without a token FB and TK stay empty.
WebLogin::Request2::Request2() {
  if (const auto token = SocialSdk::current().token()) FB = token->userId, TK = token->text;
}

// ---- the account ----

const CodeRule& WebLogin::Response::rule() const {
  // Has no fallback: keyOf gives null for a code not listed, and OnResponse builds on that. Even
  // -9999, a rejoin under the standard rule, counts as unknown here.
  static const CodeRule login{{{-999, NetError::ERR_VERSION_MISMATCH},
                               {-200, NetError::ERR_LOGIN_INVALID},
                               {-109, NetError::ERR_LOGIN_INVALID},
                               {-100, NetError::ERR_DATA_ERROR}},
                              nullptr};
  return login;
}

// A code that nobody knows means that the servers are off; the notice for it closes the app.
void WebLogin::Response::OnResponse(const SuccessCallback& success, const ErrorCallback& error) {
  // EC == 0 must be tested on its own, since keyOf(0) gives null and a success would look like an
  // outage. So 0 and -999 take the shared path, and -500 goes on below.
  if (EC == 0 || rule().keyOf(EC)) return IWebResponse::OnResponse(success, error);
  logResult();
  // The error callback is only tested, not called; the server check takes its place.
  if (error) ProcCheckServer::ErrorServerCheck();
}

void WebLogin::Response::fill() {
  MyInfo& my = myInfo();
  info_game::jr_rush_url = JRLIP;
  info_game::jr_rush_port = JRLPO;
  // Must come before Set and Set2 take the answer in, as it keeps the chips held until now. The
  // right side of an assignment is evaluated first, so Chip() is read before LocalDataLoad(1)
  // runs.
  if (!isOnLine()) {
    my.LocalDataLoad(1).LocalChip = my.Chip();
    my.LocalDataSave();
  }
  info_game::is_direct_coin = false;  // the balance doesn't count up from nothing
  // A negative STM counts as 0.
  Util::SetCorrectionTime(Util::GetUnixEpochTime(), std::max(STM, std::int64_t{0}));
  DataManager::Instance().CountryCode = CO;

  // Makes entries 0 and 1 exist whatever the server sent: one value gets a 0 beside it, a third is
  // dropped.
  XP.resize(2), VXP.resize(2);
  my.Set(*this);
  my.Set2(*this);
  engine::guarded("info_vip::Parsing", [&] { info_vip::Parsing(VID); });
  my.ReviewPrice = RV;
  my.FriendCode = MC;
  my.FacebookChip = FG;
  // TutorialSlot is left alone only when both flags are true; with one of them WL is still taken.
  if (!(SocialManager::Instance().FristLogin && info_game::is_first_play)) my.TutorialSlot = WL;
  my.LastInboxNum = IM;

  // The shop lists are in place before the purchases are initialised, and is_direct_coin stays
  // false until both are done.
  fillProducts();
  ProcPurchase::Init();
  info_game::is_direct_coin = true;
  info_game::first_contact = true;
  // Done only on success, so a login that failed sends the same CM again.
  if (my.CreateMode == 1) my.CreateMode = 0;
}

// ---- products ----

namespace {

// A field of the product and the list that fills it: product i takes entry i.
template <class Field, class Value>
auto column(Field Item::*field, const List<Value>& values) {
  // Holds the list by reference, so the list must outlive the column. That is so below, where a
  // column is used up in the statement that makes it.
  return [field, &values](Item& item, std::size_t i) { item.*field = entry(values, i); };
}

// Makes count items and runs all columns on each, from left to right: three products and six
// columns mean 18 writes. A field without a column keeps the value that Item gives it.
template <class... Columns>
ItemList products(std::size_t count, const Columns&... columns) {
  ItemList list;
  for (std::size_t i = 0; i < count; ++i) {
    list.push_back(std::make_shared<Item>());
    (columns(*list.back(), i), ...);
  }
  return list;
}

// An end equal to the present second is already over: at 1000 a deal ending at 1000 goes and one
// ending at 1001 stays.
ItemList stillOnSale(ItemList list) {
  std::erase_if(list, [](const ItemPtr& item) { return item->DealEndTime <= Util::GetUnixEpochTime(); });
  return list;
}

}  // namespace

// Turns the parallel arrays into lists of items. The lists are replaced as a whole, so a second
// login doesn't add the products twice.
void WebLogin::Response::fillProducts() {
  ShopInfo& shop = shopInfo();
  shop.GetShopItemList() = products(NIP.size(), column(&Item::ProductID, NIP), column(&Item::BaseChip, NIR),
                                    column(&Item::LocalPrice, NPE), column(&Item::RealChip, NIR),
                                    column(&Item::Tag, NAI), column(&Item::VipExp, NVP));
  shop.GetBoosterShopItemList() = products(
      IIP.size(), column(&Item::ProductID, IIP), column(&Item::BaseChip, IIR), column(&Item::LocalPrice, IPE),
      column(&Item::RealChip, IIR), column(&Item::Tag, IAI), column(&Item::VipExp, IVP));
  shop.GetAllinShopItemList() = products(
      AIP.size(), column(&Item::ProductID, AIP), column(&Item::BaseChip, AIC), column(&Item::LocalPrice, APE),
      column(&Item::RealChip, AIR), column(&Item::VipExp, AVP), column(&Item::Percent, ABF));
  shop.GetVipShopItemList() = products(
      VIP.size(), column(&Item::ProductID, VIP), column(&Item::BaseChip, VIC), column(&Item::LocalPrice, VPE),
      column(&Item::RealChip, VIR), column(&Item::VipExp, VVP), column(&Item::Percent, VBF));
  // Counted by DII and not by the product ids. Deals that have run out are dropped here, so
  // position i in the shop need not be entry i of the answer.
  shop.GetDealShopItemList() = stillOnSale(products(
      DII.size(), column(&Item::Id, DII), column(&Item::DealStartTime, DST), column(&Item::DealEndTime, DET),
      column(&Item::DealShopIndex, DAN), column(&Item::ProductID, DIP), column(&Item::LocalPrice, DPE),
      column(&Item::BaseChip, DIC), column(&Item::Percent, DBF), column(&Item::RealChip, DIR),
      column(&Item::Tag, DAI), column(&Item::VipExp, DVP)));
  shop.GetNewSlotShopItemList() = stillOnSale(
      products(SII.size(), column(&Item::Id, SII), column(&Item::DealStartTime, SST),
               column(&Item::DealEndTime, SET), column(&Item::DealShopIndex, SAN),
               column(&Item::ProductID, SIP), column(&Item::LocalPrice, SPE), column(&Item::BaseChip, SIC),
               column(&Item::Percent, SBF), column(&Item::RealChip, SIR), column(&Item::VipExp, SVP)));
  const ItemList offers =
      products(EIP.size(), column(&Item::Type, ETP), column(&Item::ProductID, EIP), column(&Item::Price, EPO),
               column(&Item::BasePrice, EEP), column(&Item::LocalPrice, EPE), column(&Item::Percent, EBF),
               column(&Item::BaseChip, ECB), column(&Item::RealChip, ECP), column(&Item::AddDayChip, EAC),
               column(&Item::AddDayCount, EAD), column(&Item::Multiple, EMT));
  // The loop below only appends, so without clearing a second login would double the offers.
  shop.GetOffer1ItemList().clear();
  shop.GetOffer2ItemList().clear();
  shop.GetExShopItemList().clear();
  for (const ItemPtr& offer : offers) {
    // The product id alone picks the list. "1st_offer" is asked first, so an id holding both parts
    // counts as a first offer.
    const auto named = [&](const char* part) { return offer->ProductID.find(part) != std::string::npos; };
    ItemList& list = named("1st_offer")   ? shop.GetOffer1ItemList()
                     : named("2nd_offer") ? shop.GetOffer2ItemList()
                                          : shop.GetExShopItemList();
    list.push_back(offer);
  }
  // The first deal still on sale gives MyInfo its times. If none is left, the three values stay as
  // they were.
  if (const ItemList& deals = shop.GetDealShopItemList(); !deals.empty()) {
    MyInfo& my = myInfo();
    my.DealStartTime = deals[0]->DealStartTime;
    my.DealEndTime = deals[0]->DealEndTime;
    my.DealShopIndex = deals[0]->DealShopIndex;
  }
}

// ---- the social account ----

void WebFacebookLogin::Response::OnResponse(const SuccessCallback& success, const ErrorCallback& error) {
  constexpr int takenByAnother = -301, refused = -302, unknown = -303;
  // Both codes clear the account id and report success without fill, so the callback has to look
  // at EC itself.
  if (EC == refused || EC == unknown) {
    logResult();
    UIMyInfo::IsLoadUserData = false;
    myInfo().Id(0);
    // Goes out as CM with the next login request.
    if (EC == unknown) myInfo().CreateMode = 1;
    success(*this);
  } else if (EC == takenByAnother) {
    logResult();
    SocialManager& social = SocialManager::Instance();
    // The question comes half a second later, when this answer may be gone, so it takes copies of
    // the answer and the callback. It is mutable because success wants an answer that it may
    // change.
    const auto ask = [answer = *this, success]() mutable {
      SocialManager::Instance().FristLogin = false;
      ProcPopup::Insert("FacebookAccount", {RunPath::Popup, answer.NK, answer.CH, answer.LV});
      success(answer);
    };
    AddTween(social.object(), TweenDelay(0.5f).EndEvent(engine::Callback<>(&social, ask)));
  } else {
    // Everything else, 0 included, takes the shared path under the standard rule.
    IWebResponse::OnResponse(success, error);
  }
}

void WebFacebookLogin::Response::fill() {
  MyInfo& my = myInfo();
  my.Id(ID);
  my.CertKey(CK);
  // An empty name or a bonus of 0 doesn't overwrite what is held.
  if (!NK.empty()) my.NickName = NK;
  if (BC != 0) my.FacebookBonus = BC;
  // On the way from the title the lobby holds the bonus back.
  ProcMode::mode == Def::MODE_TITLE ? Balance::take(CH) : Balance::owe(BC);
  // Comes last, after the id, key, name and bonus have been set.
  my.LocalDataSave();
}

// ---- requests ----

namespace {

// Error and Retry need nothing here; only Close ends the app.
void closeWhenClosed(ResponseType outcome) {
  if (outcome == ResponseType::Close) ProcUtil::CloseApp();
}

}  // namespace

void NetManager::LoginREQ(SuccessCallback success) {
  add(Protocol::login, WebLogin::Request(), std::move(success), closeWhenClosed);
}
// Uses the same protocol as LoginREQ. The request differs only by the added FB and TK.
void NetManager::LoginFacebook(SuccessCallback success) {
  add(Protocol::login, WebLogin::Request2(), std::move(success), closeWhenClosed);
}
void NetManager::FacebookLogin(const std::string& fb, const std::string& tk, int requestCode, int /*os*/,
                               SuccessCallback success, ResponseCallback response) {
  // The braces fill the members in the order of their declaration. FB and TK are both strings, so
  // the compiler wouldn't notice if they were swapped.
  add(Protocol::facebook_login, WebFacebookLogin::Request{fb, tk, requestCode}, std::move(success),
      std::move(response));
}

}  // namespace tessarine

/*
 * Ties the name of a server script to the type that reads its answer and to the way the game
 * behaves around it: overlay, attempts, failure, retry and whether it may run beside the queue. A
 * caller finds the row by name and calls its read pointer, which returns a filled IWebResponse
 * without the caller knowing the type. The table is constant, so its rows are shared freely and
 * pointers to them stay good for the whole run. A new message needs a name in Protocol, a type
 * with a nested Response, and a row here.
 */
#include "protocol/Scripts.h"

#include "poker/PokerMessages.h"
#include "protocol/BonusMessages.h"
#include "protocol/HousekeepingMessages.h"
#include "protocol/InboxMessages.h"
#include "protocol/LoginMessages.h"
#include "protocol/PickMessages.h"
#include "protocol/Protocol.h"
#include "protocol/PurchaseMessages.h"
#include "protocol/SlotMessages.h"
#include "protocol/SocialMessages.h"
#include "protocol/SpinMessages.h"

namespace tessarine {

namespace {

// Instantiated once for each message type, which gives a plain function whose address fits
// Script::Read. The concrete Response has to be known here, because fields() is a member template
// and such a template can't be virtual.
template <class Web>
std::unique_ptr<IWebResponse> read(std::string_view json) {
  // Owned from the start, so an answer that is half read when readJson throws is freed on the way
  // out.
  auto answer = std::make_unique<typename Web::Response>();
  // An empty document gives no answer object at all, so whoever calls read has to test the pointer
  // before using it.
  if (!engine::readJson(json, *answer)) return nullptr;
  // Ownership moves to the caller as the base type; from here on the answer is reached through its
  // virtual methods.
  return answer;
}

// Words for the two bool columns of the table. The compiler can't tell them apart: quiet and queue
// are both false, loading and container both true, so a word in the wrong column still builds. The
// login row, for example, reads as overlay shown, two attempts, and open to screens beside the
// queue.
constexpr bool loading = true, quiet = false, container = true, queue = false;
// Short for the retry that shows the overlay and tells. Rows that differ spell theirs out: the
// purchase rows take Nothing, and client_ip takes ShowLoading.
constexpr OnRetry tell = OnRetry::ShowLoadingAndTell;

// clang-format off
constexpr Script scripts[] = {
    {Protocol::client_ip,             read<WebClientIP>,            quiet,   2, OnError::Drop,       OnRetry::ShowLoading, queue},
    {Protocol::statics,               read<WebStatistics>,          loading, 2, OnError::Popup,      tell,                 queue},
    {Protocol::login,                 read<WebLogin>,               loading, 2, OnError::Login,      tell,                 container},
    {Protocol::resume,                read<WebResume>,              quiet,   1, OnError::DropAll,    OnRetry::ShowLoading, queue},
    {Protocol::slotlist,              read<WebSlotList>,            loading, 2, OnError::Update,     tell,                 container},
    {Protocol::slotselect,            read<WebSlotSelect>,          loading, 2, OnError::Popup,      tell,                 container},
    {Protocol::recoup,                read<WebRecoup>,              quiet,   2, OnError::Drop,       OnRetry::ShowLoading, queue},
    {Protocol::bonus,                 read<WebBonus>,               quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::adreward,              read<WebAdReward>,            quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::gift,                  read<WebSendGift>,            quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::playerinfo,            read<WebPlayerInfo>,          loading, 2, OnError::Popup,      tell,                 queue},
    {Protocol::ping,                  read<WebPing>,                quiet,   2, OnError::Drop,       tell,                 queue},
    {Protocol::thumbnail,             read<WebThumbnail>,           quiet,   2, OnError::Popup,      OnRetry::ShowLoading, queue},
    {Protocol::checkInfo,             read<WebCheckInfo>,           quiet,   2, OnError::Popup,      tell,                 container},
    {Protocol::rank,                  read<WebRank>,                quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::facebook_login,        read<WebFacebookLogin>,       loading, 2, OnError::Popup,      OnRetry::ShowLoading, queue},
    {Protocol::facebook_info,         read<WebFacebookInfo>,        quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::facebook_friends,      read<WebFacebookFriends>,     loading, 2, OnError::Popup,      OnRetry::ShowLoading, queue},
    {Protocol::facebook_friendInvite, read<WebFriendInvite>,        loading, 2, OnError::Popup,      OnRetry::ShowLoading, queue},
    {Protocol::InBoxlist,             read<WebInBoxList>,           loading, 2, OnError::DropInGame, tell,                 container},
    {Protocol::FbShareReward,         read<WebFacebookShareReward>, loading, 2, OnError::BonusPopup, tell,                 queue},
    {Protocol::InBox,                 read<WebInBox>,               loading, 2, OnError::Popup,      tell,                 queue},
    {Protocol::linkReward,            read<WebLinkReward>,          loading, 2, OnError::Popup,      tell,                 container},
    {Protocol::purchase,              read<WebPurchase>,            quiet,   2, OnError::Purchase,   OnRetry::Nothing,     container},
    {Protocol::purchaseLog,           read<WebPurchaseLog>,         quiet,   2, OnError::Popup,      OnRetry::Nothing,     queue},
    {Protocol::notice,                read<WebNotice>,              quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::notice_list,           read<WebNoticeList>,          quiet,   2, OnError::Popup,      tell,                 container},
    {Protocol::gameoption,            read<WebGameOption>,          quiet,   2, OnError::Popup,      tell,                 queue},
    {Protocol::spin,                  read<WebSpin>,                quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::spinex,                read<WebSpinEx>,              quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::spinex2,               read<WebSpinEx2>,             quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::freespin,              read<WebFreeSpin>,            quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::freespinex,            read<WebFreeSpinEx>,          quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::freespinex2,           read<WebFreeSpinEx2>,         quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::pick,                  read<WebPick>,                quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::pickex,                read<WebPickEx>,              quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::pickex2,               read<WebPickEx2>,             quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::deal,                  read<WebDeal>,                quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::draw,                  read<WebDraw>,                quiet,   2, OnError::PlayPopup,  tell,                 queue},
    {Protocol::ClientLog,             read<WebClientLog>,           quiet,   2, OnError::Drop,       tell,                 queue},
};
// clang-format on

}  // namespace

// A view of the table in its written order. Nothing is copied, and the view may be kept because
// the array is static.
std::span<const Script> Script::all() {
  return scripts;
}

// Goes through the rows from the top and stops at the first match, so a second row with the same
// name would never be reached.
const Script* Script::find(std::string_view name) {
  // Has to be a reference: the address of a copy would be dead once the loop moves on.
  for (const Script& script : scripts) {
    // Compares characters and not addresses, so a name put together at run time matches too. The
    // match is exact: slot_spin.php?ex finds neither slot_spin.php nor slot_spin.php?ex2.
    if (script.name == name) return &script;
  }
  // An unknown name is no error here; the caller has to test for null.
  return nullptr;
}

}  // namespace tessarine

/*
 * Maps popup names to the code that opens them and to what falls due when they can't open or break
 * off. ProcPopup finds a row by name, sets its static state (obj_prefab, name_popup, go_current)
 * and then calls the opener, which reads that state instead of getting it as parameters. Openers
 * of Polled rows leave the result of an Init in popup_process, which ProcPopup asks each frame
 * until it returns true; most Custom ones hand the prefab to the facade. At the end stand the
 * reactions to the buttons of the System popups.
 */
#include "shell/PopupTable.h"

#include "engine/Log.h"

#include "foundation/Balance.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/qx_Strings.h"
#include "jackpot_rush/PopupJrInfo.h"
#include "jackpot_rush/PopupJrMachine.h"
#include "lobby/dialogs/DCEditPhoto.h"
#include "lobby/dialogs/DCUserInfo.h"
#include "rewards/ProcJackpotInfo.h"
#include "rewards/WaitingCoins.h"
#include "rewards/popups/PopupAllinBonus.h"
#include "rewards/popups/PopupFreeCoin.h"
#include "rewards/popups/PopupFreebies.h"
#include "rewards/popups/PopupRecvFreeCoin.h"
#include "rewards/popups/PopupUserLvUp.h"
#include "rewards/popups/PopupWelcomeBack.h"
#include "rewards/popups/PopupWins.h"
#include "shell/ApplicationManager.h"
#include "shell/CustomPopup.h"
#include "shell/GUIManager.h"
#include "shell/PopupTouchGuide.h"
#include "shell/PopupUpdate.h"
#include "shell/ProcCmmPopup.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/WinType.h"
#include "store/popups/PopupNewSlotSale.h"
#include "store/popups/PopupNewStore.h"
#include "store/popups/PopupRebuy.h"
#include "store/popups/PopupRecoup.h"
#include "store/popups/PopupVipInfo.h"
#include "store/popups/PopupVipLvUp.h"
#include "store/popups/PopupVipSale.h"
#include "store/popups/PopupVipUpdate.h"

namespace tessarine {
namespace {

using engine::Arguments;

GUIManager& gui() {
  return GUIManager::Instance();
}
void openGate() {
  ApplicationManager::Instance().IsEscapePush = true;
}

// ---- openers ----

void nothingMore(const Arguments&) {}

void openUpdate(const Arguments&) {
  gui().HideLoading();
  gui().HideLoadingpercent();
  ProcPopup::popup_process = PopupUpdate::Init();
}

// Only shows the coins: they wait in add_chip until collectInterrupt pays them.
void openInterrupt(const Arguments& args) {
  ProcPopup::add_chip = args.at(0).as<std::int64_t>();
  write(**ProcPopup::go_current, "value_coin", Util::AddComma(*ProcPopup::add_chip));
}

// The run path is what the row's opener says, or the first argument; Init gets the others.
auto host(const char* name, RunPath runPath) {
  return gui().CustomPopup(ProcPopup::obj_prefab, name, runPath, true);
}
// The run path is a template argument so that the table can hold a plain function pointer for each
// row.
template <RunPath runPath>
void openFrom(const Arguments&) {
  host(ProcPopup::name_popup->c_str(), runPath);
}
void openWithPath(const Arguments& args) {
  const auto popup =
      gui().CustomPopup(ProcPopup::obj_prefab, ProcPopup::name_popup, args.at(0).as<RunPath>(), true);
  // For "Share_bonus" with [RunPath, coins] Init gets just [coins]. Without any argument at(0)
  // above throws, and StartPopup drops the request.
  popup->Init(Arguments(args.begin() + 1, args.end()));
}
void openPlain(const Arguments&) {
  gui().CustomPopup(ProcPopup::obj_prefab, ProcPopup::name_popup);
}

void openHosted(const Arguments& args) {
  openFrom<RunPath::Lobby>(args);
  openGate();
}
void openConnectWindow(const Arguments&) {
  gui().CustomPopup(ProcPopup::obj_prefab, "ConnectWindow")->Init({false});
}
void openWithArguments(const Arguments& args) {
  gui().CustomPopup(ProcPopup::obj_prefab, ProcPopup::name_popup)->Init(args);
}
// The row's name has no prefab of its own: templateName loads "BonusResult" for it.
void openSocialBonus(const Arguments&) {
  const std::uint64_t bonus = myInfo().FacebookBonus;
  // With no bonus the copy is destroyed and nothing is hosted. go_current stays null, by which
  // Process ends the turn once ProcReward has no popup either.
  if (bonus == 0) return ProcPopup::obj_prefab->destroy();
  gui()
      .CustomPopup(ProcPopup::obj_prefab, "BonusResult", RunPath::Tutorial, true)
      ->Init({bonus, 1, "Facebook Connect Bonus"});
  openGate();
}
void openStarterBonus(const Arguments&) {
  host("StarterBonus_NEW2", RunPath::Lobby)->Init({myInfo().StartCount});
}
// Without a booster it ends like openSocialBonus without a bonus.
void openBooster(const Arguments&) {
  if (myInfo().WinBoosterCount < 1) return ProcPopup::obj_prefab->destroy();
  host("WinBooster", RunPath::Lobby)->Init({myInfo().WinBoosterChip});
}
void openEventBanner(const Arguments&) {
  gui().CustomPopup(ProcPopup::obj_prefab, "EventBanner")->Init({myInfo().DealShopIndex - 1});
}
// A dialog bears the name of its class.
void openDialog(const Arguments&) {
  gui().ShowDialog(*ProcPopup::name_popup);
}
void openPhotos(const Arguments&) {
  DCEditPhoto::Open();
}
// Either no argument or all four: at() throws on a shorter list, and the request is dropped.
void openProfile(const Arguments& args) {
  if (args.empty()) return DCUserInfo::Open();
  DCUserInfo::Open({args.at(0).as<std::string>(), args.at(1).as<std::uint64_t>(),
                    args.at(2).as<engine::Picture>(), args.at(3).as<std::string>()});
}
// One instance for each popup class, again to get a plain function pointer. What Init returns is
// the function that the display step MODE_PROCESS asks.
template <ProcPopup::Done (*Init)()>
void poll(const Arguments&) {
  ProcPopup::popup_process = Init();
}
void openVipInfo(const Arguments& args) {
  ProcPopup::popup_process = PopupVipInfo::Init(args.at(0).as<int>());
}
void openWins(const Arguments& args) {
  ProcPopup::popup_process = PopupWins::Init(args.at(0).as<WinType>(), args.at(1).as<std::uint64_t>(),
                                             args.at(2).as<float>(), args.at(3));
}

void openFreeCoins(const Arguments& args) {
  ProcPopup::popup_process = PopupFreeCoin::Init(args.at(0).as<int>());
}
// The multiple may be left out and is 0 then.
void openReceivedCoins(const Arguments& args) {
  ProcPopup::popup_process =
      PopupRecvFreeCoin::Init(WaitingCoins(args.at(0)), args.size() > 1 ? args[1].as<int>() : 0);
}
// Only the presence of an argument counts, not its value: even a false turns the notice on.
void openWaysOn(const Arguments& args) {
  ProcPopup::popup_process = PopupAllinBonus::Init(!args.empty());
}
// No arguments give 0 and true, [2] gives 2 and true, [2, false] gives 2 and false.
void openStore(const Arguments& args) {
  ProcPopup::popup_process =
      PopupNewStore::Init(args.empty() ? 0 : args[0].as<int>(), args.size() < 2 || args[1].as<bool>());
}
// The text goes to the modal panel, which is outside the queue, so the request itself is finished
// as soon as this returns.
void sayRushRests(const Arguments&) {
  ProcCmmPopup::Popupconfirm("", "Jackpot Rush is under maintenance.\nPlease try again later.", "OK", {});
}
void sayRushLost(const Arguments&) {
  ProcCmmPopup::Popupconfirm("CONNECTION LOST", "The connection was lost,\nPlease try again", "OK", {});
}

// ---- what is owed when a popup can't open, or breaks off ----

template <auto heldBack>  // coins that the lobby took off the shown balance for this popup
void giveBack(const Arguments&) {
  // Zeroed after the payment, so that settling twice pays the coins once. For FacebookBonus the
  // zero also keeps Process from queueing the popup again.
  auto& held = myInfo().*heldBack;
  Balance::pay(static_cast<std::uint64_t>(held));
  held = 0;
}
// With any other first argument no coins were held back, and nothing is paid.
void settleVipInfo(const Arguments& args) {  // it was to bring "VipUpdate" back
  if (args.at(0).as<int>() == PopupVipInfo::ToVipUpdate) giveBack<&MyInfo::vip_update_chip>(args);
}
template <std::size_t kind>
void payInterrupt(const Arguments& args) {
  // The amount comes from the arguments and not from add_chip, because the popup may have failed
  // before its opener ran. The journal entry must go with the payment, or the lobby would bring
  // the same coins up again.
  Balance::pay(args.at(0).as<std::uint64_t>());
  ProcInterrupt::Remove(ProcInterrupt::arrKeys[kind]);
}

// The amount is cleared with the flag, so that a second call adds nothing.
void payLevelUp(const Arguments&) {
  ProcUtil::AddChip(info_game::lv_up_get_coin);
  info_game::lv_up_get_coin = 0;
  info_game::lv_up_now = false;
}
void payVipLevelUp(const Arguments&) {
  ProcUtil::AddChip(info_game::vip_lv_up_get_coin);
  info_game::vip_lv_up_get_coin = 0;
  info_game::vip_lv_up_now = false;
}

// The address of this function is also a mark: isAwaited compares settle with it. A wrapper around
// it in the table would make the row count as not awaited.
void goOnAfterWin(const Arguments&) {
  engine::runOnce(gui().ActionWinPopupClose);
}
void settleRecoup(const Arguments&) {
  ModeSlot::Instance()->RecoupClose();
}
// The text comes as the address of a pointer, since a template argument can't point to a string
// literal but can point to a variable with static storage.
template <const char* const* text>
void say(const Arguments&) {
  gui().SimplePopup(*text, PopupType::POPUP_OK);
}
// These two exist to have an address for say. isExcused names the same instances, so the table has
// to use them as well.
constexpr const char* notEnough = qx_Strings::NotEnoughChip;
constexpr const char* notAvailable = qx_Strings::PurchaseNotAvail;

// ---- the table: name, kind, opener, what is owed ----

using enum PopupRow::Kind;

// A name is the key for find, which takes the first match, so each may stand here only once. The
// settle column does double duty: isAwaited, isRecorded and isExcused compare its addresses, so
// another function there also changes how Insert, LeaveMachine and ClearPopup treat the row. The
// brackets give the arguments in the order in which the opener reads them.
constexpr PopupRow table[] = {
    {"Update", System, openUpdate, nullptr},
    {"InterruptWinbooster", System, openInterrupt, payInterrupt<0>},   // [coins]
    {"InterruptSpecialSpin", System, openInterrupt, payInterrupt<1>},  // [coins]
    {"InterruptPurchase", System, openInterrupt, payInterrupt<2>},     // [coins]
    {"HaveNoSpaceLobby", System, nothingMore, nullptr},
    {"ConnectionLost", System, nothingMore, nullptr},
    {"DownloadError", System, nothingMore, nullptr},
    {"ConnectionLostRetry", System, nothingMore, nullptr},

    {"NewStore", Polled, openStore, say<&notAvailable>},  // [close popup, coin tab?]
    {"AllinBonus", Polled, openWaysOn, say<&notEnough>},  // [anything: with the notice first]
    {"Freebies", Polled, poll<PopupFreebies::Init>, nullptr},
    {"TouchGuide", Polled, poll<PopupTouchGuide::Init>, nullptr},
    {"FreeCoinsPopUp", Polled, openFreeCoins, nullptr},       // [ad type]
    {"FreeCoinReceive", Polled, openReceivedCoins, nullptr},  // [coins, multiple]
    {"wins", Polled, openWins, goOnAfterWin},                 // [WinType, coins, seconds, counting sound]
    {"NewSlotSale", Polled, poll<PopupNewSlotSale::Init>, nullptr},
    {"VipInfo", Polled, openVipInfo, settleVipInfo},  // [what follows]
    {"VipUpdate", Polled, poll<PopupVipUpdate::Init>, giveBack<&MyInfo::vip_update_chip>},
    {"VipSale", Polled, poll<PopupVipSale::Init>, nullptr},
    {"ReBuyBonus", Polled, poll<PopupRebuy::Init>, nullptr},
    {"Recoup", Polled, poll<PopupRecoup::Init>, settleRecoup},
    {"WelcomeBack", Polled, poll<PopupWelcomeBack::Init>, giveBack<&MyInfo::return_chip>},
    {"UserLvUp", Polled, poll<PopupUserLvUp::Init>, payLevelUp},
    {"VipLvUp", Polled, poll<PopupVipLvUp::Init>, payVipLevelUp},
    {"jr_machine", Polled, poll<PopupJrMachine::Init>, nullptr},
    {"jr_info", Polled, poll<PopupJrInfo::Init>, nullptr},

    {"WelcomeBonus", Custom, openHosted, giveBack<&MyInfo::Welcome>},
    {"FacebookBonus", Custom, openSocialBonus, giveBack<&MyInfo::FacebookBonus>},
    {"Admin_Notice", Custom, openWithPath, nullptr},  // [RunPath, type, text, reward]
    {"WinBooster", Custom, openBooster, nullptr},
    {"WinBooster_Slot", Custom, openWithPath, goOnAfterWin},         // [RunPath, coins]
    {"Chips Received", Custom, openWithArguments, payInterrupt<2>},  // [coins]
    {"StarterBonus_NEW2", Custom, openStarterBonus, nullptr},
    {"Spin", Custom, openHosted, nullptr},
    {"New_Bonus_coin", Custom, openWithArguments, nullptr},
    {"DCSpecialOffer", Custom, openFrom<RunPath::Lobby>, nullptr},
    {"EventBanner", Custom, openEventBanner, nullptr},
    {"BonusResult", Custom, openWithArguments, goOnAfterWin},  // [coins, icon, text, balance]
    {"LobbyPopUp", Custom, openFrom<RunPath::Lobby>, nullptr},
    {"Exit_Game", Custom, openFrom<RunPath::Lobby>, nullptr},
    {"ConnectWindow", Custom, openConnectWindow, nullptr},
    {"FacebookAccount", Custom, openWithPath, nullptr},       // [RunPath, name, coins, level]
    {"DailyStamp_NEW2", Custom, openWithArguments, nullptr},  // [days, may another come?, next popup?]
    {"Time_Bonus", Custom, openWithArguments, nullptr},       // [coins, of these for VIP]
    {"Share_bonus", Custom, openWithPath, goOnAfterWin},      // [RunPath, coins]
    {"Inbox", Custom, openFrom<RunPath::Lobby>, nullptr},
    {"FriendsPopup", Custom, openHosted, nullptr},
    {"LoginPopup", Custom, openPlain, nullptr},
    {"ReviewPopUp", Custom, openWithPath, goOnAfterWin},  // [RunPath, reward]
    {"ContactUs", Custom, openPlain, nullptr},

    {"DCEditPhoto", Dialog, openPhotos, nullptr},
    {"DCLeader", Dialog, openDialog, nullptr},
    {"DCSendGifts", Dialog, openDialog, nullptr},
    {"DCInviteFriends", Dialog, openDialog, nullptr},
    {"DCUserInfo", Dialog, openProfile,
     nullptr},  // none, or [name, friend code, picture, dialog to go back to]
    {"DCSetting", Dialog, openDialog, nullptr},

    {"jr_Maintenance", Order, sayRushRests, nullptr},
    {"jr_connection_lost", Order, sayRushLost, nullptr},
    {"RemoveAll", Order, [](const Arguments&) { ProcInterrupt::RemoveAll(); }, nullptr},
};

// ---- buttons of the system popups ----

void collectInterrupt(std::size_t kind) {
  ProcUtil::PlayButtonSound();
  // Out of the journal, so that coins paid here don't come up again in the lobby.
  ProcInterrupt::Remove(ProcInterrupt::arrKeys[kind]);
  ProcUtil::PlayButtonSound();
  gui().CoinDirection(UICoinDirection::CoinDirection::Lobby);
  // openInterrupt has put the amount there when the popup opened.
  Balance::pay(static_cast<std::uint64_t>(*ProcPopup::add_chip));
  // A second press during the wait pays 0. The steps it queues are thrown away when the first
  // MODE_CLOSE clears the queue.
  ProcPopup::add_chip = 0;
  // The popup stands for 1.5 seconds more, then shrinks and closes. If it is still growing, these
  // steps wait until it has its full size.
  ProcPopup::InsertQue(ProcPopup::MODE_WAIT_TIME, 1.5f);
  ProcPopup::InsertQue(ProcPopup::MODE_SCALE_DOWN, 0);
  ProcPopup::InsertQue(ProcPopup::MODE_CLOSE, 0);
}

// Closes at once, without the shrinking that collectInterrupt queues.
void closeNotice() {
  ProcUtil::PlayButtonSound();
  ProcPopup::ClosePopup();
}

void endForLackOfSpace() {
  ProcUtil::PlayButtonSound();
  Debug::Log("no space left: the app closes");
  ProcPopup::ClosePopup();
  ProcUtil::CloseApp();
}

// What a retry means depends on the screen: the title starts the jackpot info again, the loading
// lobby sets its own mode anew, and elsewhere the connection is tested on the spot.
void retryConnection() {
  const int screen = ProcMode::mode;
  Debug::Log("ProcPopup::Process() - ConnectionLostRetry Mode : " + std::to_string(screen));
  ProcPopup::ClosePopup();
  ProcUtil::PlayButtonSound();
  if (screen == Def::MODE_TITLE) {
    openGate();
    ProcJackpotInfo::Restart();
    return;
  }
  if (screen == Def::MODE_LOAD_LOBBY) {
    openGate();
    ProcMode::SetMode(Def::MODE_LOAD_LOBBY);
    return;
  }
  // A machine's buttons stay as its round has them, which goes on.
  if (ProcUtil::IsDisConnect()) {
    // Still offline, so the question is put again. Insert exempts this name from its own
    // connection check, which could otherwise turn it into "ConnectionLost", a notice without a
    // retry.
    ProcPopup::Insert("ConnectionLostRetry");
  } else {
    openGate();
    // The list of bundles is queried only as long as it hasn't been read.
    if (!ProcBundles::isListRead()) ProcBundles::Query();
  }
}

}  // namespace

// Told from the settle step, because these two are the ones that let the machine go on. Insert
// asks this when the connection notice takes the place of a request.
bool PopupRow::isAwaited() const {
  return settle == goOnAfterWin || settle == settleRecoup;
}

// ClearPopup pays such a request from args.at(0), so a row that settles with payInterrupt must
// have its coins as the first argument.
bool PopupRow::isRecorded() const {
  return settle == payInterrupt<0> || settle == payInterrupt<1> || settle == payInterrupt<2>;
}

// LeaveMachine asks this, so that a player who leaves isn't told why a popup doesn't open.
bool PopupRow::isExcused() const {
  return settle == say<&notEnough> || settle == say<&notAvailable>;
}

std::span<const PopupRow> PopupRow::all() {
  return table;
}

// Null for an unknown name, which makes ForcePopup drop the request. The pointer stays valid,
// since the table is static.
const PopupRow* PopupRow::find(std::string_view name) {
  const auto row =
      std::find_if(std::begin(table), std::end(table), [&](const auto& row) { return row.name == name; });
  return row == std::end(table) ? nullptr : row;
}

bool pressSystemPopup(std::string_view button) {
  // The keys are names of buttons, and these buttons bear the name of their popup. The number
  // handed to collectInterrupt picks the journal key and must match the payInterrupt of the same
  // row.
  static const std::map<std::string_view, void (*)()> reactions = {
      {"InterruptWinbooster", [] { collectInterrupt(0); }},
      {"InterruptSpecialSpin", [] { collectInterrupt(1); }},
      {"InterruptPurchase", [] { collectInterrupt(2); }},
      {"HaveNoSpaceLobby", endForLackOfSpace},
      {"DownloadError", closeNotice},
      {"ConnectionLost", closeNotice},
      {"ConnectionLostRetry", retryConnection},
  };
  const auto reaction = reactions.find(button);
  // Quite usual: Process passes on the name of whatever was pressed, and "UpdateNext", for
  // instance, is read by the popup's own function.
  if (reaction == reactions.end()) return false;
  reaction->second();
  return true;
}

}  // namespace tessarine

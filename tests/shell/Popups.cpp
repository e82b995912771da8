// The queue of named popups, and what shows them.
#include <gmock/gmock.h>

#include "engine/Device.h"
#include "engine/Storage.h"

#include "Lobby.h"
#include "foundation/Config.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcInterrupt.h"
#include "protocol/NetManager.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/CustomPopup.h"
#include "shell/ProcCmmPopup.h"
#include "shell/UIDialog.h"
#include "shell/UIFadeInOut.h"
#include "shell/UILoading.h"
#include "shell/UIPopup.h"
#include "slot/WinType.h"

namespace tessarine {
namespace {

using engine::Arguments;

// Enters the lobby before each test body. The counter told belongs to the fixture, so its expected
// values add up over a test.
class PopupTest : public LobbyTest {
 protected:
  PopupTest() { enter(); }
  // Copies the names from front to back, so that a test can compare the order without looking at
  // the arguments.
  static std::vector<std::string> queue() {
    std::vector<std::string> names;
    for (const auto& request : *ProcPopup::lst) names.push_back(request.type);
    return names;
  }
  int told = 0;
  // The callback holds a pointer to the fixture and may be handed out repeatedly; each run adds
  // one to told.
  engine::Callback<> tell() {
    return [this] { ++told; };
  }
};

// The second Insert is dropped because its name already waits. InsertFront puts DownloadError
// before it, and InsertFrontAlways adds the name again in spite of the duplicate, which gives 3,
// DownloadError, 1. The last entry therefore still carries the 1 of the first call.
TEST_F(PopupTest, ANameWaitsOnceWithItsFirstArguments) {
  info_game::is_sharing = true;  // something modal keeps the queue waiting
  ProcPopup::Insert("InterruptPurchase", {std::uint64_t{1}});
  ProcPopup::Insert("InterruptPurchase", {std::uint64_t{2}});
  ProcPopup::InsertFront("DownloadError");
  ProcPopup::InsertFrontAlways("InterruptPurchase", {std::uint64_t{3}});
  game.run(1);
  EXPECT_THAT(queue(), testing::ElementsAre("InterruptPurchase", "DownloadError", "InterruptPurchase"));
  EXPECT_EQ(ProcPopup::lst->back().args.at(0).as<std::uint64_t>(), 1u);
  EXPECT_EQ(popup(), "");
}

// The first request is replaced, not joined, by ConnectionLost: Exit_Game is missing from the
// queue, while the second request keeps its own name.
TEST_F(PopupTest, OffLineTheFirstRequestTellsThatTheConnectionIsLost) {
  engine::Device::facts().online = false;
  ProcPopup::Insert("Exit_Game");
  ProcPopup::Insert("DownloadError");
  EXPECT_THAT(queue(), testing::ElementsAre("ConnectionLost", "DownloadError"));
}

TEST_F(PopupTest, AConnectionLostWhileTheLobbyLoadsIsAnsweredOnce) {
  ProcMode::SetMode(Def::MODE_LOAD_LOBBY);
  engine::Device::facts().online = false;
  // Several requests fail in these 25 seconds, yet one press must leave neither a popup nor a
  // waiting request behind.
  game.run(25);  // meanwhile the lobby's questions fail, too
  EXPECT_EQ(popup(), "ConnectionLostRetry");
  engine::Device::facts().online = true;
  press("btn_ConnectionLostRetry");
  game.run(1);
  EXPECT_EQ(popup(), "");
  EXPECT_THAT(queue(), testing::IsEmpty());
}

TEST_F(PopupTest, ListsThatComeAfterTheQuestionStillOpenTheLobby) {
  // The 12 holds each answer back for 12 seconds. After 11 seconds the question is on the screen;
  // after 13 the lists are there and must close it and open the lobby without a press.
  game.answer("slot_list.php", {R"({"EC":0,"DP":[1],"DX":[1],"DY":[1],"OP":[1],"SL":[2],"SC":[1],"LN":[1],)"
                                R"("BT":[9],"JL":[0],"LV":[1],"FC":0,"JP":[0]})",
                                12});
  game.answer("inbox_list.php", {R"({"EC":0,"IB":[],"NK":[],"IK":[],"IC":[],"IT":[]})", 12});
  game.answer("notice_list.php", {R"({"EC":0,"NS":[],"NC":[],"NT":[],"RT":[],"RN":[]})", 12});
  ProcMode::SetMode(Def::MODE_LOAD_LOBBY);
  game.run(11);
  EXPECT_EQ(popup(), "ConnectionLostRetry");
  game.run(2);
  EXPECT_EQ(popup(), "");
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOBBY);
  EXPECT_THAT(queue(), testing::IsEmpty());
}

TEST_F(PopupTest, RetryFetchesADamagedPackageListUntilItIsWhole) {
  // The answers are used up in order: two that break off in the middle of the JSON, then a whole
  // one. Each press on retry fetches the next.
  game.answer("bundle_aos_", {R"([{"client_version":["1.0)"});
  game.answer("bundle_aos_", {R"([{"client_version":["1.0)"});
  game.answer("bundle_aos_", {R"([{"client_version":["1.0","9.9"],"bundles":[["s002","","slot/s002_3"]]}])"});
  ProcBundles::Init();
  // This request is made before any list could be read. It has to outlast both retries and lead to
  // exactly one download at the end.
  ProcBundles::LoadPrefab("s002", {}, true);  // as a tile does
  for (int damaged = 0; damaged < 2; ++damaged) {
    game.run(1);
    ASSERT_EQ(popup(), "ConnectionLostRetry");
    press("btn_ConnectionLostRetry");
  }
  game.run(1);
  EXPECT_EQ(popup(), "");
  EXPECT_EQ(game.countRequests("slot/s002_3"), 1) << "the tapped tile goes on";
}

TEST_F(PopupTest, RetryOnTheTitleFetchesADamagedPictureList) {
  ProcMode::SetMode(Def::MODE_TITLE);
  game.answer("info_cache2_", {R"({"slot":[[2,"slot/1x1/a)"});
  // A list without entries is still a whole one, so isListRead() must turn true here; it tells
  // that the list was parsed, not that it holds something.
  game.answer("info_cache2_", {R"({"slot":[],"loading":[],"etc":[]})"});
  ProcCacheImg::Init();
  game.run(1);
  EXPECT_FALSE(ProcCacheImg::isListRead());
  press("btn_ConnectionLostRetry");
  game.run(1);
  EXPECT_TRUE(ProcCacheImg::isListRead());
}

// A press while the popup still grows must neither stall the queue nor touch the next popup.
TEST_F(PopupTest, APressDuringTheScaleInLeavesTheQueueUsable) {
  ProcPopup::Insert("ConnectionLost");
  ProcPopup::Insert("DownloadError");
  while (popup().empty()) game.frame(0.02f);
  // Two more frames of 0.02 seconds leave the popup still growing when the press arrives.
  game.frame(0.02f);
  game.frame(0.02f);
  press("btn_ConnectionLost");
  game.run(1);
  EXPECT_EQ(popup(), "DownloadError");
  // The second popup must still answer its own button, which shows that the early press did not
  // use it up.
  press("btn_DownloadError");
  EXPECT_FALSE(ProcReward::IsPopup());
}

TEST_F(PopupTest, WhatCannotOpenIsSettledAndTheNextOneComes) {
  myInfo().return_chip = 700;
  // Three requests that cannot be shown stand before one that can, and each has to be dropped for
  // the queue to move on. WelcomeBack still pays: 50,000 + 700 = 50,700, and return_chip goes to 0
  // so that the sum is not paid again.
  ProcPopup::Insert("WelcomeBack");  // no server has its template
  ProcPopup::Insert("no such popup");
  ProcPopup::Insert("InterruptPurchase", {std::string("??")});  // unfitting
  ProcPopup::Insert("DownloadError");
  game.run(1);
  EXPECT_EQ(popup(), "DownloadError");
  EXPECT_EQ(myInfo().Chip(), 50'700u);
  EXPECT_EQ(myInfo().return_chip, 0);
}

// Bought coins may arrive at any time, also from a purchase of the evening before.
TEST_F(PopupTest, APopupThatAnotherOneClosesIsSettled) {
  // The review popup is opened three times and ended in three ways: by a popup put in front of it,
  // by HideGUINow and by HideGUI. As told must rise by exactly one each time, a callback that is
  // lost or runs twice shows up in the count.
  GUIManager::Instance().ActionWinPopupClose = tell();
  ProcPopup::Insert("ReviewPopUp", {RunPath::Popup, 5});
  game.run(1);
  ASSERT_TRUE(GUIManager::Instance().customPopup);
  ProcPopup::InsertFrontAlways("Chips Received", {std::uint64_t{300}});
  game.run(1);
  EXPECT_EQ(told, 1) << "the machine waits for the popup's end";

  // Removes the coins popup of the first part, so that the next review popup can open.
  ProcPopup::ClosePopup();
  GUIManager::Instance().ActionWinPopupClose = tell();
  ProcPopup::Insert("ReviewPopUp", {RunPath::Popup, 5});
  game.run(1);
  ASSERT_TRUE(GUIManager::Instance().customPopup);
  GUIManager::Instance().HideGUINow();  // as when the connection is lost
  EXPECT_EQ(told, 2);

  GUIManager::Instance().ActionWinPopupClose = tell();
  ProcPopup::Insert("ReviewPopUp", {RunPath::Popup, 5});
  game.run(1);
  ASSERT_TRUE(GUIManager::Instance().customPopup);
  GUIManager::Instance().HideGUI();  // as when something else over the same backdrop closes
  game.run(1);
  EXPECT_EQ(told, 3);

  myInfo().Welcome = 700;
  // From a balance of 0, exactly 700 proves a single payment. No frame runs between the last
  // Insert and the check, so the coins must be there by the time Insert returns.
  myInfo().Chip(0);
  ProcPopup::Insert("WelcomeBonus", {std::uint64_t{700}});
  game.run(1);
  press("btn_Welcome");
  ProcPopup::Insert("DownloadError");
  EXPECT_EQ(myInfo().Chip(), 700u);
}

TEST_F(PopupTest, APopupOfADialogIsNotSettledLikeTheLastOneOfTheQueue) {
  show("Chips Received", {std::uint64_t{300}});
  press("btn_Received");
  game.run(3);
  ProcPopup::ClearPopup();
  EXPECT_EQ(myInfo().Chip(), 50'300u);
  // This popup does not come from the queue, whose last one has already paid its 300. The Insert
  // below closes it, and that must not settle the coins popup a second time: the balance stays at
  // 50,300.
  gui().CustomPopup(engine::Resources::prototype("dialog/ContactUs")->copy(), "ContactUs");
  ProcPopup::Insert("DownloadError");
  EXPECT_FALSE(gui().customPopup);
  EXPECT_EQ(myInfo().Chip(), 50'300u);
}

TEST_F(PopupTest, BoughtCoinsWithoutTheirPopupArriveOnce) {
  // The same 300 coins are noted twice, as an interrupt and as a popup request. Once the request
  // has paid them without a popup, entering the lobby again must neither show nor pay the
  // interrupt.
  ProcInterrupt::Insert("purchase", 300);
  ProcPopup::InsertFrontAlways("Chips Received", {std::uint64_t{300}});  // nobody has its template
  game.run(1);
  EXPECT_EQ(myInfo().Chip(), 50'300u);
  enter();
  EXPECT_EQ(popup(), "");
  EXPECT_EQ(myInfo().Chip(), 50'300u);
}

TEST_F(PopupTest, AnInterruptPaysOnceHoweverOftenItIsPressed) {
  ProcPopup::Insert("InterruptPurchase", {std::uint64_t{1234}});
  game.run(1);
  EXPECT_EQ(text(ProcPopup::go_current->find("value_coin")), "1,234");
  // The second press falls on a popup that has already been answered; 50,000 + 1,234 = 51,234
  // leaves no room for a second payment.
  press("btn_InterruptPurchase");
  press("btn_InterruptPurchase");
  game.run(4);
  EXPECT_EQ(myInfo().Chip(), 51'234u);
  EXPECT_EQ(popup(), "");
}

TEST_F(PopupTest, AHostedPopupClosesOnceAndThenRunsItsCallback) {
  ProcPopup::Insert("Exit_Game");
  game.run(1);
  const auto hosted = gui().goPopup->getInChildren<CustomPopup>();
  ASSERT_TRUE(hosted);
  // Both calls come before a frame has run. Only one callback may follow, and only when the
  // backdrop has gone: not yet at 0.25 seconds, but by 0.75.
  hosted->OnHidePopup(tell());
  hosted->OnHidePopup(tell());
  game.run(0.25f);
  EXPECT_EQ(told, 0) << "the backdrop still fades";
  game.run(0.5f);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(gui().goPopup->active());
}

// What is seen of the popup in the next picture.
TEST_F(PopupTest, APopupGrowsFromItsFirstPictureOn) {
  const auto opens = [&](const engine::Object& popup, const char* name) {
    // The first scale is read before another frame runs, so a popup that flashes up at full size
    // fails at once. After that each of four frames must make it larger.
    float before = popup.scale().x;
    EXPECT_LT(before, 0.7f) << name;
    for (int i = 0; i < 4; ++i) {
      game.frame(0.02f);
      EXPECT_GT(popup.scale().x, before) << name;
      before = popup.scale().x;
    }
  };
  for (const char* hosted : {"Exit_Game", "LoginPopup"}) {
    ProcPopup::Insert(hosted);
    while (!gui().customPopup) game.frame(0.02f);
    opens(gui().customPopup->object(), hosted);
    ProcPopup::ClearPopup();
  }
  // Does the work of show() by hand, because show() runs a frame of its own and the first scale
  // would be missed.
  ProcPopup::obj_prefab = prototype("WelcomeBack")->copy(*info_obj::pn_popup);
  ProcPopup::FrontPopup("WelcomeBack", {});
  opens(**ProcPopup::go_current, "WelcomeBack");
}

TEST_F(PopupTest, AClosingPopupShrinksAndTakesNoSecondPress) {
  ProcPopup::Insert("Exit_Game");
  game.run(1);
  // Leaves only the messages of the closing for expectNoErrors() to judge.
  game.clearLog();
  press("btn_stay");
  game.frame(0.1f);
  EXPECT_LT(gui().customPopup->object().scale().x, 0.9f);
  EXPECT_LT(gui().goPopup->get<engine::Image>()->alpha(), 0.7f);
  press("btn_stay");
  // A popup counts as present until its closing has ended, although its button no longer acts.
  EXPECT_TRUE(ProcReward::IsPopup());
  game.run(0.5f);
  EXPECT_FALSE(ProcReward::IsPopup());
  game.expectNoErrors();
}

TEST_F(PopupTest, TheDarkBetweenTwoPopupsIsOnlyAPicture) {
  const auto dusk = info_obj::pn_popup->find("Dusk");
  // An inactive Dusk counts as 0, so that an alpha left over on the hidden image is not taken for
  // darkness.
  const auto dark = [&] { return dusk->active() ? dusk->get<engine::Image>()->alpha() : 0; };
  ProcPopup::Insert("ConnectionLost");
  game.run(1);
  press("btn_ConnectionLost");
  EXPECT_GT(dark(), 0.1f);
  EXPECT_FALSE(ProcReward::IsPopup());
  // The gift box lies behind the dark picture; the log entry proves that the tap went through it.
  press("Btn_Giftbox", *info_obj::pn_lobby);
  game.expectLog("Popup Insert - Inbox");
  ProcPopup::ClearPopup();
  game.run(1);
  EXPECT_EQ(dark(), 0) << "nothing follows";

  ProcPopup::Insert("ConnectionLost");
  ProcPopup::Insert("Exit_Game");
  game.run(1);
  press("btn_ConnectionLost");
  float least = 1;
  for (int i = 0; i < 50; ++i) {
    // Dusk and the popup's own backdrop take turns, so the darker of the two is what counts. The
    // lowest value over 50 frames of 0.02 seconds, one second in all, must stay above 0.7, or the
    // screen would flicker between the popups.
    least = std::min(least, std::max(dark(), gui().goPopup->get<engine::Image>()->alpha()));
    game.frame(0.02f);
  }
  EXPECT_GT(least, 0.7f) << "the next one comes in the dark";
  EXPECT_TRUE(gui().customPopup);

  ProcPopup::ClearPopup();
  ProcPopup::Insert("ConnectionLost");
  game.run(1);
  press("btn_ConnectionLost");
  // With the next popup held back, the dark has to end by itself within 1.125 seconds instead of
  // waiting for it.
  info_game::is_sharing = true;  // keeps the next one waiting
  ProcPopup::Insert("Exit_Game");
  game.run(1.125f);
  EXPECT_EQ(dark(), 0) << "nobody sits in the dark for long";
}

TEST_F(PopupTest, ACloseDuringTheFadeInIsIgnored) {
  ProcPopup::Insert("Exit_Game");
  while (!ProcReward::IsPopup()) game.frame(0.02f);
  game.frame(0.02f);
  // This comes one frame after the popup counts as present, while its backdrop still fades in. The
  // request is dropped and not kept for later: a second afterwards the popup is still there.
  gui().HideGUI();
  game.run(1);
  EXPECT_TRUE(ProcReward::IsPopup());
}

TEST_F(PopupTest, APopupThatFailsLeavesABrightScreenWithoutTheLoadingCover) {
  const std::pair<const char*, Arguments> cases[] = {
      {"FacebookAccount", {RunPath::Popup, std::string("Ann")}},  // level and coins are missing
      {"no such popup", {}},
  };
  for (const auto& [name, arguments] : cases) {
    // The cover is put up beforehand, so that the check below proves that the failure took it
    // away.
    gui().ShowLoading();
    ProcPopup::Insert(name, arguments);
    game.run(1);
    game.expectLog(fmt::format("popup \"{}\"", name));
    EXPECT_FALSE(gui().goPopup->active()) << name;
    EXPECT_FALSE(gui().uiLoading->goDataLoading->active()) << name;
  }
}

TEST_F(PopupTest, ADialogClosedAtOnceLeavesABrightScreenThatTakesTaps) {
  const auto dialog = gui().ShowDialog("DCLogin");
  ASSERT_TRUE(dialog);
  dialog->SetPreContent("DCNone");  // there is no way back to it
  game.frame(0.02f);
  // The dialog is closed one frame after it was opened. A fade-in still under way must not bring
  // the backdrop back, as it would swallow the tap on the gift box.
  press("CloseBtn(Bg)");
  game.run(1);
  EXPECT_FALSE(gui().goPopup->active());
  press("Btn_Giftbox", *info_obj::pn_lobby);
  game.expectLog("Popup Insert - Inbox");
}

TEST_F(PopupTest, ADialogIsRemovedOnceHoweverItGoes) {
  // Counts through a pointer to a variable of the test, so the number can still be read when the
  // dialog is gone.
  struct Counted : DialogContent {
    void OnRemove() override { ++*removals; }
    int* removals = nullptr;
  };
  int removals = 0;
  const auto open = [&] {
    const auto dialog = engine::Object::create("Counted")->add<Counted>();
    dialog->removals = &removals;
    gui().goPopup->setActive(true);
    gui().uiDialog->AddDialogContent(dialog);
    game.frame();
  };
  open();
  press("CloseBtn(Bg)");
  game.run(1);
  EXPECT_EQ(removals, 1) << "closed";
  open();
  // Opening over an open dialog removes the first one only, which makes 2. The second stays until
  // HideDialogNow() makes it 3, and the second of running time would reveal a late extra removal.
  open();
  EXPECT_EQ(removals, 2) << "replaced";
  gui().HideDialogNow();
  game.run(1);
  EXPECT_EQ(removals, 3) << "closed at once";
}

TEST_F(PopupTest, ADialogLiesInTheSamePlaceAfterAnyOther) {
  const auto place = [&] {
    const auto dialog = gui().ShowDialog("DCLogin");
    game.run(1);
    return dialog->object().worldPosition().y;
  };
  const float first = place();
  EXPECT_NEAR(place(), first, 0.01f);
  // Leaves a tall, scrolled content area behind. ShowDialog must reset both the size and the
  // scroll position, or the next dialog would lie elsewhere.
  gui().uiDialog->SetSize(680, 3000);  // as a long one does, read to its end
  gui().uiDialog->find("ScrollRect")->get<engine::ScrollView>()->setPosition({0, 0});
  EXPECT_NEAR(place(), first, 0.01f);
}

TEST_F(PopupTest, APopupThatWaitedForADialogStays) {
  ASSERT_TRUE(gui().ShowDialog("DCLogin"));
  // The request waits while the dialog is open and is shown when it closes. The end of the
  // dialog's closing must not take the new popup with it.
  ProcPopup::Insert("Exit_Game");
  game.run(1);
  press("CloseBtn(Bg)");
  game.run(2);
  EXPECT_TRUE(ProcReward::IsPopup());
}

TEST_F(PopupTest, WithoutTheEventSystemNoTouchArrives) {
  gui().EventSystem(false);
  press("Btn_Giftbox", *info_obj::pn_lobby);
  game.expectNoLog("Popup Insert - Inbox");
  gui().EventSystem(true);
  // The same tap now works, which shows that the first one was stopped by the switch and did not
  // simply miss.
  press("Btn_Giftbox", *info_obj::pn_lobby);
  game.expectLog("Popup Insert - Inbox");
}

TEST_F(PopupTest, TheUnseenCornerOffersTheBetaServerOnlyInTheOffice) {
  Config::a().urlType = UrlType::AWS_LIVE;
  // Answered in this order: a failed request, one with OF 0 and one with OF 1. Only the third may
  // open the notice, and a failure counts like a no.
  game.answer("client_ip.php", {"", 0, "500 Internal Server Error"});
  game.answer("client_ip.php", {R"({"EC":0,"OF":0})"});
  game.answer("client_ip.php", {R"({"EC":0,"OF":1})"});
  for (const bool office : {false, false, true}) {
    press("btn_developper", *info_obj::pn_lobby);
    // Checked right after the tap, before the second that follows: the question to the server must
    // not show the loading cover.
    EXPECT_FALSE(gui().uiLoading->goDataLoading->active());
    game.run(1);
    EXPECT_EQ(gui().goModal->active(), office);
  }
  EXPECT_EQ(game.countRequests("client_ip.php"), 3);
  EXPECT_THAT(gui().uiPopup->textDesc->text, testing::HasSubstr("Beta server"));
}

TEST_F(PopupTest, BackAsksWhetherToLeaveTheGame) {
  // With this flag off the key is ignored, so the first back() opens nothing.
  ApplicationManager::Instance().IsEscapePush = false;
  back();
  game.run(1);
  EXPECT_FALSE(ProcReward::IsPopup());
  ApplicationManager::Instance().IsEscapePush = true;
  back();
  game.run(1);
  EXPECT_TRUE(ProcReward::IsPopup());
  back();
  game.run(1);
  EXPECT_FALSE(ProcReward::IsPopup()) << "and once more closes the question";
  ProcPopup::Insert("ConnectionLost");
  back();
  game.run(1);
  press("btn_ConnectionLost");
  game.run(2);
  EXPECT_FALSE(ProcReward::IsPopup()) << "it would come behind the one that is about to open";
}

TEST_F(PopupTest, WinAmountsOfJackpotsAreTheServersOwn) {
  // An ordinary win is bet times multiplier, 100 * 250 = 25,000. For the grand jackpot the third
  // argument is the amount itself, so 500 stays 500 whatever the bet is.
  gui().ShowWinPopup(WinType::BigWin, 100, 250, {}, false);
  EXPECT_EQ(gui().win_chip, 25'000u);
  gui().ShowWinPopup(WinType::GrandJackpot, 100, 500, {}, false);
  EXPECT_EQ(gui().win_chip, 500u);
}

TEST_F(PopupTest, ANoticeRunsTheCallbackOfItsFirstPress) {
  const auto panel = *info_obj::pn_modal;
  ProcCmmPopup::PopupChoose("", "Join?", "YES", "NO", tell(), {});
  EXPECT_TRUE(panel->find("PopupChoose/BG/txt_notice")->active());
  press("btn_positive", panel);
  press("btn_negative", panel);
  // The callback waits for the end of the closing, so nothing has been counted yet. The next
  // notice finishes that closing at once, which is why told is 1 before another frame runs.
  EXPECT_EQ(told, 0);
  // The next one ends the old close first, and stays.
  ProcCmmPopup::Popupconfirm("A title", "And a text", "OK", tell());
  EXPECT_EQ(told, 1);
  // Gives a leftover of the old closing time to switch off the shared panel; the new notice must
  // still be there.
  game.run(1);
  EXPECT_TRUE(panel->active());
  press("btn_close", panel);
  game.run(1);
  EXPECT_EQ(told, 2);
  ProcCmmPopup::PopupChoose("", "Leave?", "YES", "NO", {}, tell());
  press("btn_negative", panel);
  game.run(1);
  EXPECT_EQ(told, 3);
  EXPECT_FALSE(panel->active());
}

// Both kinds of notice share one panel.
TEST_F(PopupTest, ANoticeStandsAloneAndStays) {
  gui().SimplePopup("The round is over.", PopupType::POPUP_OK);
  game.run(0.25f);
  press("OK", *info_obj::pn_modal);
  // A second press during the closing must not start another one that would later hide the next
  // notice.
  press("OK", *info_obj::pn_modal);
  game.run(1);
  ProcCmmPopup::Popupconfirm("", "Welcome", "OK", {});
  game.run(1);
  EXPECT_TRUE(info_obj::pn_modal->active());
  press("btn_close", *info_obj::pn_modal);
  game.run(1);

  gui().SimplePopup("The round is over.", PopupType::POPUP_OK);
  game.run(0.25f);
  press("OK", *info_obj::pn_modal);
  // Only 0.1 seconds into the closing the next notice takes over the panel. Its background must
  // return to full darkness instead of finishing the old fade.
  game.frame(0.1f);
  ProcCmmPopup::Popupconfirm("", "Welcome", "OK", {});  // while the other one closes
  game.run(1);
  EXPECT_GT(info_obj::pn_modal->get<engine::Image>()->alpha(), 0.7f);
  press("btn_close", *info_obj::pn_modal);
  game.run(1);
  EXPECT_FALSE(info_obj::pn_modal->active());

  gui().SimplePopup("The round is over.", PopupType::POPUP_OK);
  ProcPopup::ClearPopup();
  // No frame runs from here to the check, so each newer notice has to remove the older ones at
  // once.
  ProcCmmPopup::PopupChoose("", "Join?", "YES", "NO", {}, {});
  ProcCmmPopup::Popupconfirm("", "Welcome", "OK", {});
  for (const char* gone : {"UIPopup", "PopupChoose"}) EXPECT_FALSE(seen(**info_obj::pn_modal, gone)) << gone;
}

TEST_F(PopupTest, WhatAFailedRequestAsksIsNotClearedAway) {
  // This question outranks the others: a later notice does not appear over it, and ClearPopup(),
  // which removes a simple notice, leaves it in place.
  NetManager::Instance().ShowErrorPopup(PopupType::SystemMessage, {}, "Failed", "", "Retry", "Close");
  ProcCmmPopup::Popupconfirm("", "Welcome", "OK", {});
  ProcPopup::ClearPopup();
  EXPECT_TRUE(seen(**info_obj::pn_modal, "UIPopup"));
  EXPECT_FALSE(seen(**info_obj::pn_modal, "PopupOk"));
}

TEST_F(PopupTest, TheSystemPopupActsByItsKindOrAsItsCallerSays) {
  gui().SimplePopup("Sure?", PopupType::POPUP_OKCANCEL, tell());
  EXPECT_TRUE(gui().uiPopup->arrButton.at(0)->active());
  // With an action given, the button runs it and leaves the popup open. Without one, as with the
  // OK popup below, the button closes the popup itself.
  gui().uiPopup->OnClickButton1();
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(gui().goModal->active()) << "closing is the action's own choice";
  gui().uiPopup->OnClickButton1();
  gui().SimplePopup("And now?", PopupType::POPUP_OK);  // while the first one fades out
  game.run(1);
  EXPECT_TRUE(gui().goModal->active());
  // The first button belongs to the kind with two choices, so it has to be hidden again when the
  // same popup is reused with OK alone.
  EXPECT_FALSE(gui().uiPopup->arrButton.at(0)->active());
  gui().uiPopup->OnClickButton1();
  game.run(1);
  EXPECT_FALSE(gui().goModal->active());
}

TEST_F(PopupTest, TheLoadingPercentageWaitsAtItsTarget) {
  UILoading& loading = *gui().uiLoading;
  loading.maxpercent(70);
  gui().ShowLoadingpercent();
  const auto wait = [&](int frames) {
    for (int i = 0; i < frames; ++i) game.frame(0.03f);
  };
  // 100 frames of 0.03 seconds are three seconds, more than enough to run past 70 if the target
  // did not hold the count.
  wait(100);
  EXPECT_EQ(loading.percent(), 70);
  loading.maxpercent(100);
  // The remaining 30 points must be covered in 32 frames, about one a frame, and the label must
  // hide itself at 100.
  wait(32);
  EXPECT_EQ(loading.percent(), 100);
  EXPECT_FALSE(loading.LodingPercent->object().active());
}

TEST_F(PopupTest, TheFadeRunsItsActionAtItsDarkest) {
  gui().FadeInOut(tell());
  // The action must not have run at 0.375 seconds but must have by 0.625; by 1.125 the cover has
  // switched itself off.
  game.run(0.375f);
  EXPECT_EQ(told, 0);
  game.run(0.25f);
  EXPECT_EQ(told, 1);
  game.run(0.5f);
  EXPECT_FALSE(gui().uiFadeInOut->object().active());
}

TEST(Plays, AreCountedByMachineAndSurviveADamagedEntry) {
  Game game;
  auto& app = ApplicationManager::Instance();
  app.SaveSlotLike(905);
  app.SaveSlotLike(901);
  // The plays of 905 and 901 are counted together under 900, which makes 2.
  EXPECT_EQ(engine::Settings::text("slotlike"), "900=2,");
  // Here x has no count, 12 an empty one and 7 one that does not fit into 32 bits, so these three
  // are left out. The rest comes with the highest count first: 2 with its 5 plays, then 3 and 8
  // with one each.
  engine::Settings::set("slotlike", "3=1,x,7=99999999999999,12=,8=1,2=5,");
  std::vector<std::string> order;
  for (const auto& [machine, count] : app.GetSlotLike()) order.push_back(machine);
  EXPECT_THAT(order, testing::ElementsAre("2", "3", "8"));
}

}  // namespace
}  // namespace tessarine

// The lobby: tiles, top bar, player panel, messages, entry popups.
#include "shell/Lobby.h"

#include <gmock/gmock.h>

#include "engine/Input.h"

#include "foundation/ProcInterrupt.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "lobby/ConnectWindow.h"
#include "lobby/ProcLobbyTop.h"
#include "lobby/ProcSlideMsg.h"
#include "lobby/UILobby.h"
#include "lobby/UIMyInfo.h"
#include "lobby/UISlot.h"
#include "shell/ApplicationManager.h"
#include "shell/ModeLobby.h"

namespace tessarine {
namespace {

// Fixture for the lobby screen. Tests prepare the catalogue and the player first, because the
// lobby is built from them on entry; those that look at the popup queue call SetMode() themselves
// and read it before a frame has run.
class LobbyScreen : public LobbyTest {
 protected:
  // Counts the tiles that were built, not the catalogue's entries, and throws when there is no
  // such tile.
  static UISlot& tile(int index = 0) { return *UILobby::Instance()->uiSlotList.at(index); }
  static std::string chips() { return UIMyInfo::Instance().textChips->text; }
  static std::vector<std::string> queue() {
    std::vector<std::string> names;
    for (const auto& request : *ProcPopup::lst) names.push_back(request.type);
    return names;
  }
};

TEST_F(LobbyScreen, SmallTilesShareColumnsBetweenTallOnes) {
  const auto entry = [](int machine, int row, int icon, int open = 1) {
    return SlotListInfo{.disPlayX = 1, .disPlayY = row, .opens = open, .indexes = machine, .icons = icon};
  };
  // Seven entries give five tiles: 2 above 22, the tall 1 alone, and 37 above 4. Machine 901 and
  // the entry with opens -2 get none, so tile(4) is machine 4, whose opens of 0 means coming soon.
  catalogue({entry(2, 1, 1), entry(22, 2, 1), entry(901, 1, 1), entry(1, 1, 2), entry(37, 1, 3),
             entry(4, 2, 1, 0), entry(5, 1, 1, -2)});
  enter();
  const auto& columns = UILobby::Instance()->tfContent->children();
  std::vector<int> tiles;
  for (const auto& column : columns) {
    // A doomed column may still stand among the children, so it must not be counted.
    if (!column->doomed()) tiles.push_back(static_cast<int>(column->all<UISlot>().size()));
  }
  EXPECT_THAT(tiles, testing::ElementsAre(2, 1, 2));
  EXPECT_TRUE(tile(4).goComingSoon->active());
}

TEST_F(LobbyScreen, TheFirstPictureIsInOrder) {
  const auto small = [](int machine, int row) {
    return SlotListInfo{.disPlayX = 1, .disPlayY = row, .opens = 1, .indexes = machine, .icons = 1};
  };
  catalogue({small(2, 1), small(22, 2), small(37, 1), small(4, 2)});
  myInfo().SpecialOffer = 0;
  myInfo().StartPackage();
  // Sets the mode directly, so that the very first frame can be compared with the picture half a
  // second later.
  ProcMode::SetMode(Def::MODE_LOBBY);
  const auto places = [] {
    std::vector<std::pair<long, long>> places;  // in canvas units
    for (const auto& tile : UILobby::Instance()->uiSlotList) {
      const engine::Vec3 place = tile->object().worldPosition();
      // Rounded to whole units, so that tiny differences between floats do not count as movement.
      places.emplace_back(std::lround(place.x * 100), std::lround(place.y * 100));
    }
    return places;
  };
  game.frame();
  const auto first = places();
  EXPECT_TRUE(UILobby::Instance()->Bottom_Offer->active());
  EXPECT_FALSE(UILobby::Instance()->Bottom_Shop->active());
  game.run(0.5f);
  EXPECT_EQ(first, places());
}

TEST_F(LobbyScreen, AnUnknownAdvertisementKeepsItsPlaceAndLeadsNowhere) {
  for (const int icon : {1, 2, 3}) {
    catalogue({{.disPlayX = 1, .disPlayY = 1, .opens = 1, .indexes = 1000, .icons = icon},
               {.disPlayX = 1, .disPlayY = 2, .opens = 1, .indexes = 2, .icons = 1}});
    enter();
    // The unknown entry must still have its tile, or the machine after it would move up.
    ASSERT_EQ(UILobby::Instance()->uiSlotList.size(), 2u);
    // The tile may have no button at all, in which case there is nothing to press.
    if (const auto button = tile().get<engine::Button>()) button->click();
    game.run(0.5f);
    EXPECT_NE(tile().m_iSlotBannerState, UISlot::MODE_DOWNLOADING);
    game.expectNoLog("Exception");
  }
}

TEST_F(LobbyScreen, ATileCanStandAloneWithItsBadgeAndItsLock) {
  catalogue({{.disPlayX = 1, .disPlayY = 1, .opens = 3, .indexes = 2, .icons = 1}});
  enter();
  UISlot& alone = tile();
  // The entry changes after the tile was built; Init() has to take back the hot badge as well as
  // show the new state.
  DataManager::Instance().slotList->m_listSlotInfo[0].opens = 0;
  alone.Init(0, true, RunPath::Lobby, false);
  EXPECT_FALSE(alone.goHotSlot->active());
  EXPECT_TRUE(alone.goComingSoon->active());
  EXPECT_TRUE(alone.isWaiting("LightOn"));
  alone.SetLock(12'000);
  EXPECT_EQ(alone.textOpenChip->text, "12,000");
  // Without an amount the lock says CLOSE instead of a number.
  alone.SetLock();
  EXPECT_EQ(alone.textOpenChip->text, "CLOSE");
  alone.BigSlotLockCheck();
  EXPECT_FALSE(alone.goLock->active());
}

TEST_F(LobbyScreen, ATileActsOnlyInACalmLobby) {
  // Enters for half a second only, since a tap this early must still be ignored.
  enter(0.5f);
  tile().OnClickButton();
  EXPECT_EQ(tile().m_iSlotBannerState, UISlot::MODE_DOWNLOAD) << "the lobby has only just opened";
  game.run(1);
  ApplicationManager::Instance().IsEscapePush = false;
  tile().OnClickButton();
  EXPECT_EQ(tile().m_iSlotBannerState, UISlot::MODE_DOWNLOAD);
  ApplicationManager::Instance().IsEscapePush = true;
  tile().OnClickButton();
  EXPECT_EQ(tile().m_iSlotBannerState, UISlot::MODE_DOWNLOADING);
  EXPECT_EQ(*info_game::select_slot, 2);
  EXPECT_FALSE(tile().goDownloading->active()) << "it may be over in a moment";
  // The progress display is held back for a moment, so a quick download does not make it flash up.
  game.run(0.25f);
  EXPECT_TRUE(tile().goDownloading->active());
  tile().OnClickCancel();
  EXPECT_FALSE(tile().goDownloading->active());
  EXPECT_EQ(tile().m_iSlotBannerState, UISlot::MODE_DOWNLOAD);
}

TEST_F(LobbyScreen, AHeldTileOffersToDeleteItsMachineAndIsNotTapped) {
  enter();
  tile().SetSlotBannerState(UISlot::MODE_NORMAL);
  const auto corners = tile().object().worldCorners();
  // Half the sum of two opposite corners is the middle, and a hundred canvas units make one world
  // unit, hence the factor 50.
  const engine::Vec2 middle = (corners[0] + corners[2]) * 50;
  engine::Input::feedPointer(middle, true);
  game.run(1.25f);
  EXPECT_EQ(tile().m_iSlotBannerState, UISlot::MODE_DELETE);
  // The release comes after the offer to delete has appeared and must not be taken for a tap that
  // changes the state again.
  engine::Input::feedPointer(middle, false);
  game.run(0.5f);
  EXPECT_EQ(tile().m_iSlotBannerState, UISlot::MODE_DELETE) << "the release is no tap";
}

TEST_F(LobbyScreen, ARefusedSelectionLeavesAUsableLobby) {
  enter();
  game.answer("slot_select.php", {"", 0, "500 Internal Server Error"});
  tile().SetSlotBannerState(UISlot::MODE_NORMAL);
  tile().OnClickButton();
  EXPECT_EQ(*ModeLobby::mode, ModeLobby::MODE_READY_RESPONSE);
  // The mode is no longer idle while the answer is awaited, so this tap must not start a second
  // selection.
  tile().OnClickButton();  // in vain
  game.run(60);
  EXPECT_EQ(*ModeLobby::mode, ModeLobby::MODE_IDLE);
  // Tiles ignore taps while this is false, so a failed selection has to set it again.
  EXPECT_TRUE(ApplicationManager::Instance().IsEscapePush);
  EXPECT_EQ(popup(), "ConnectionLost");
  EXPECT_TRUE(info_obj::pn_lobby->active());
}

TEST_F(LobbyScreen, CoinsOfWaitingPopupsAreHeldBackAndPaidOnce) {
  info_game::first_contact = true;
  myInfo().Welcome = 10'000;
  myInfo().return_chip = 500;
  ProcMode::SetMode(Def::MODE_LOBBY);
  EXPECT_THAT(queue(), testing::ElementsAre("WelcomeBonus", "WelcomeBack"));
  // The balance of 50,000 less the 10,000 and the 500 that the two waiting popups will pay out.
  EXPECT_EQ(chips(), "39,500");
  // Cleared on entry, so the welcome is not queued a second time.
  EXPECT_FALSE(info_game::first_contact);
}

TEST_F(LobbyScreen, TheTopBarCountsToWhatComesMeanwhileToo) {
  enter();
  myInfo().Chip(60'000);
  game.run(1);
  // A new amount may arrive while the bar is still counting to the last one; it must end at the
  // newer.
  myInfo().Chip(70'000);
  game.run(1);
  EXPECT_EQ(chips(), "70,000");
}

TEST_F(LobbyScreen, StoredInterruptsOfOneKindShareAPopup) {
  ProcInterrupt::Insert("purchase", 300);
  ProcInterrupt::Insert("purchase", 200);
  ProcMode::SetMode(Def::MODE_LOBBY);
  EXPECT_THAT(queue(), testing::ElementsAre("InterruptPurchase"));
  // One popup for both: 300 + 200 = 500, and the same sum is held back from the balance.
  EXPECT_EQ(ProcPopup::lst->front().args.at(0).as<std::uint64_t>(), 500u);
  EXPECT_EQ(myInfo().Chip(), 49'500u);

  // More than the balance can hold waits for another time.
  ProcPopup::ClearPopup();
  info_game::first_contact = true;
  // Holding back 49,600 leaves 400, less than the 500 of the stored purchases, so these are not
  // queued this time.
  myInfo().Welcome = 49'600;
  ProcMode::SetMode(Def::MODE_LOBBY);
  EXPECT_THAT(queue(), testing::ElementsAre("WelcomeBonus"));
  EXPECT_EQ(myInfo().Chip(), 400u);
}

TEST_F(LobbyScreen, AnOfferComesAfterEnoughSpinsInAMachine) {
  myInfo().SetRebuy(1, 50, 1000);
  info_game::num_spin_product_popup = 20;
  info_game::is_slot_enter = true;
  info_game::num_slot_spin = 19;
  ProcMode::SetMode(Def::MODE_LOBBY);
  EXPECT_THAT(queue(), testing::ElementsAre());
  // Both values are set anew, so the two entries differ in the spins alone: 19 stays below the
  // limit of 20, and 20 reaches it.
  info_game::is_slot_enter = true;
  info_game::num_slot_spin = 20;
  ProcMode::SetMode(Def::MODE_LOBBY);
  EXPECT_THAT(queue(), testing::ElementsAre("ReBuyBonus"));
}

TEST_F(LobbyScreen, ABalanceCountsUpToItsExactValueAlsoAfterABrokenCount) {
  enter();
  const auto sounds = [] { return SoundManager::Instance().IsFxSoundPlay("se_chipcount"); };
  myInfo().Chip(2'000'000);
  // The display still shows the old amount here; by the next check the counting has begun and can
  // be heard.
  game.run(0.375f);
  EXPECT_EQ(chips(), "50,000");
  game.run(0.375f);
  EXPECT_TRUE(sounds());
  // The sound must stop with the panel, and the broken count must not spoil the next one.
  ProcLobbyTop::Close();  // hides the panel half-way
  game.run(0.5f);
  EXPECT_FALSE(sounds());
  ProcLobbyTop::Init();
  myInfo().Chip(1'234'567);
  game.run(2);
  EXPECT_EQ(chips(), "1,234,567");
}

TEST_F(LobbyScreen, ExperienceIsCutNotRounded) {
  enter();
  auto& panel = UIMyInfo::Instance();
  // 12.3456 is cut to 12.34 where rounding would give 12.35, and a full bar stops at 99.99. When
  // nothing more is needed the text replaces the number, so there is no division by zero.
  const std::tuple<std::uint64_t, std::uint64_t, const char*> cases[] = {{123456, 1000000, "12.34%"},
                                                                         {500, 500, "99.99%"},
                                                                         {1, 3, "33.33%"},
                                                                         {0, 500, "0.00%"},
                                                                         {5, 0, "( M A X )"}};
  for (const auto& [has, needs, shown] : cases) {
    myInfo().Exp = has;
    myInfo().MaxExp = needs;
    panel.SetMyInfo(false);
    EXPECT_EQ(panel.textPercent->text, shown);
  }
}

TEST_F(LobbyScreen, TheShopBadgeComesAfterFifteenGoodChecksForEveryGift) {
  // Lies in the future, so no badge is due on entry and the checks start from nothing.
  myInfo().time_bonus_shop = ProcUtil::GetUnixTimeUtc() + 1000;
  enter();
  const auto badge = info_obj::pn_lobbytop->find("btn_ShopBonus");
  for (const char* gift : {"first", "second"}) {
    myInfo().time_bonus_shop = 0;
    // The fifteenth good check must fall between 2.75 s and 3.25 s. The second gift needs the full
    // count again, not just the next check.
    game.run(2.75f);
    EXPECT_FALSE(badge->active()) << gift;
    game.run(0.5f);
    EXPECT_TRUE(badge->active()) << gift;
    myInfo().time_bonus_shop = ProcUtil::GetUnixTimeUtc() + 1000;  // taken
    game.run(0.5f);
    EXPECT_FALSE(badge->active()) << gift;
  }
}

TEST_F(LobbyScreen, AnAvatarsTextureHoldsNothingElse) {
  const engine::Picture shown = ProcUtil::GetThumbnailSprite(7);
  const auto alone = ProcUtil::GetThumbnailTexture(7);
  const int x = alone->width() / 2, y = alone->height() / 2;
  EXPECT_EQ(static_cast<float>(alone->width()), shown->area.width);
  // The avatar is one area of a larger texture, so its middle is found there by adding the area's
  // corner.
  EXPECT_EQ(alone->at(x, y),
            shown->texture->at(static_cast<int>(shown->area.x) + x, static_cast<int>(shown->area.y) + y));
  // Two fully transparent pixels would be equal as well; this makes sure the compared one shows
  // something.
  EXPECT_EQ(alone->at(x, y).a, 255);
}

TEST_F(LobbyScreen, MessagesCrossTheScreenOneAfterAnother) {
  enter();
  const auto panel = info_obj::pn_infos->find("SlideMessage");
  const auto line = panel->find("txt");
  ProcSlideMsg::Insert("once", ProcSlideMsg::TYPE_ONCE);
  ProcSlideMsg::Insert("twice", ProcSlideMsg::TYPE_TWICE);
  // The line is in the middle after half of its way, so a whole crossing takes about 13 s.
  game.run(6.625f);
  EXPECT_EQ(text(line), "once");
  EXPECT_NEAR(line->position().x, 0, 1);
  ProcSlideMsg::Hide();
  game.run(0.25f);
  EXPECT_GT(line->position().x, 650) << "hidden, it starts again";
  // Hiding has started the first message over, so it needs a full crossing again before the second
  // one appears.
  game.run(13);
  EXPECT_EQ(text(line), "twice");
  // Time for both crossings of the second message, after which the panel is put away.
  game.run(26.25f);
  EXPECT_FALSE(panel->active());

  const std::string wide(100, 'w');
  ProcSlideMsg::Insert(wide, ProcSlideMsg::TYPE_ONCE);
  game.frame();
  // The position is the middle of the line, so half the width is taken off for its left edge and
  // added for its right one.
  const float half = line->get<engine::Text>()->measure().x / 2;
  // Makes sure that the text is wider than 720 units, since a short one would not test where a
  // long line starts and ends.
  ASSERT_GT(half, 360);
  EXPECT_GE(line->position().x - half, 359) << "begins beside the screen";
  game.run(12.875f);
  EXPECT_LT(line->position().x + half, -320) << "and leaves it";
}

TEST_F(LobbyScreen, ChoosingHowToSignInForgetsTheOldAccount) {
  ProcMode::mode = Def::MODE_LOAD_LOBBY;
  myInfo().Id(7);
  myInfo().CertKey("old");
  // Remembered because the window may change this background, and closing it must bring the old
  // colour back.
  const engine::Color before = gui().goPopup->get<engine::Image>()->color;
  ProcPopup::Insert("ConnectWindow");
  game.run(1);
  const auto window = gui().goPopup->getInChildren<ConnectWindow>();
  ASSERT_TRUE(window);
  // Opening the window is enough to clear the id and the key; no way of signing in has been chosen
  // yet.
  EXPECT_EQ(myInfo().Id(), 0u);
  EXPECT_EQ(myInfo().CertKey(), "");
  gui().CloseCustomPopup();
  game.frame();
  EXPECT_EQ(gui().goPopup->get<engine::Image>()->color, before);
}

}  // namespace
}  // namespace tessarine

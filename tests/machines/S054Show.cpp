/*
 * Plays machine S054 and checks what the player sees around the reels: pay table, genies, free
 * game totals, bet list and notices. Each test begins with open(), which takes the spins' answers
 * in playing order, builds the table, waits for the intro to end and fills root and set. The tests
 * then press buttons or call the machine's parts directly, run some game time and look at the
 * scene.
 */
#include <gtest/gtest.h>

#include "engine/Animation.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S054/S054.h"
#include "machines/S054/S054Animator.h"
#include "machines/S054/S054HoldWild.h"
#include "machines/S054/S054ReelLineEffect.h"
#include "machines/S054/S054ReelMachine.h"
#include "machines/S054/S054UIInformation.h"
#include "machines/S054/S054UIPaytable.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/UIPopup.h"
#include "slot/SlotInfo.h"
#include "slot/UIBetPopup.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

const std::string loss = spin({{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9}});
// Cells 5 to 7 hold the three 7s that win. The 7 that loss has in cell 17 is a 4 here, so there is
// no fourth one. The 8 after the window is what the spin pays.
const std::string win = spin({{0, 1, 2, 3, 4, 7, 7, 7, 8, 9, 0, 1, 2, 3, 4, 5, 6, 4, 8, 9}, 8});

struct S054Show : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S054", answers);
    root = dynamic_cast<S054*>(table->slot.get());
    set = dynamic_cast<S054ReelMachine*>(root->reelMachine.get());
    ASSERT_TRUE(table->until([] { return slotInfo().IsStartSpin; }));  // the intro is over
  }
  // Gives the index of the visible page, or -1 when the pay table is closed. A second visible page
  // fails the test but does not end the search.
  int shownPage() const {
    const auto& pages = root->uiPaytable->arrPage;
    int shown = -1;
    for (int i = 0; i < static_cast<int>(pages.size()); ++i) {
      if (!pages[i]->activeInScene()) continue;
      EXPECT_EQ(shown, -1) << "two pages at a time";
      shown = i;
    }
    return shown;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S054> root;
  engine::Ref<S054ReelMachine> set;
};

TEST_F(S054Show, PayTableTurnsRoundAndGivesTheWinBack) {
  open({loss, win});
  // The order of the rounds must match the answers given to open(): the loss comes first, then the
  // win.
  for (const bool won : {false, true}) {
    SCOPED_TRACE(won ? "after a win" : "after a loss");
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
    table->press("PayTable");
    const int last = static_cast<int>(root->uiPaytable->arrPage.size()) - 1;
    EXPECT_EQ(shownPage(), 0);
    EXPECT_FALSE(root->uiButton->InteractableSpinButton());
    // The pages form a ring: Prev on page 0 leads to the last one, and Next from there leads back
    // to 0.
    table->press("Prev");
    EXPECT_EQ(shownPage(), last);
    table->press("Next");
    EXPECT_EQ(shownPage(), 0);
    if (won) {
      table->screen.ExitPopup();  // as the back key does
      EXPECT_FALSE(ProcPopup::IsHavePopup()) << "nobody is leaving";
    } else {
      table->press("Back");
    }
    EXPECT_EQ(shownPage(), -1);
    EXPECT_TRUE(root->uiButton->InteractableSpinButton());
    table->game.run(0.1f);
    // Closing the pay table must bring back the win display after the win, and must not start one
    // after the loss.
    EXPECT_EQ(set->EqualsState(S054ReelMachine::States::WinLineEnd), won);
  }
}

TEST_F(S054Show, GeniesWhoHaveDroppedAwayDontShowAgain) {
  open({loss});
  const engine::Object& layer = set->holdWild->object();
  const auto genie = set->holdWild->holdWildList[3]->object().find("Genie4");
  EXPECT_TRUE(genie->activeInScene());
  table->press();
  float deepest = 0;
  for (int frame = 0; frame < 60; ++frame) {
    table->game.frame(1 / 60.0f);
    const float height = layer.position().y;
    // Once the layer has been below -300 and stands at 0 again, the genie has to be hidden, or he
    // would pop up in his old place.
    if (deepest < -300 && height == 0) EXPECT_FALSE(genie->activeInScene()) << frame;
    deepest = std::min(deepest, height);
  }
  // Without a real drop the check inside the loop would not have run at all.
  EXPECT_LT(deepest, -300);
}

TEST_F(S054Show, TotalOfFreeGamesCountsToWhatIsPaid) {
  open({});
  slotInfo().FreeGamesTotalPayout = 1'234'500;
  const engine::Text& total = *set->uiAnimator->textCredit;
  for (const bool doubles : {false, true}) {
    // The count is set twice so that it falls from 5 to 4 in the doubling round, as when a booster
    // is used up. In the other round it stays at 0.
    myInfo().item_2xbooster_count(doubles ? 5 : 0);
    myInfo().item_2xbooster_count(doubles ? 4 : 0);
    set->uiAnimator->FreeGameEndPopup();
    ASSERT_TRUE(table->until([&] { return total.object().activeInScene(); }));
    // After 0.5 s the number is still climbing, after 1.1 s it has reached the payout, and after
    // 2.9 s a booster has made it 2 x 1,234,500 = 2,469,000.
    table->game.run(0.5f);
    EXPECT_NE(total.text, "1,234,500");
    table->game.run(0.6f);
    EXPECT_EQ(total.text, "1,234,500");
    table->game.run(1.8f);
    EXPECT_EQ(total.text, doubles ? "2,469,000" : "1,234,500");
    // The text has to vanish first, or the next round's wait would be met by this round's popup.
    ASSERT_TRUE(table->until([&] { return !total.object().activeInScene(); }));
  }
}

TEST_F(S054Show, LastFreeGameIsMarked) {
  open({});
  S054UIInformation& bar = *set->uiInformation;
  EXPECT_FALSE(bar.btnFreeGame->object().active());
  bar.InitFreeGames();
  EXPECT_TRUE(bar.btnFreeGame->object().active());
  for (const int left : {8, 2, 1}) {
    bar.SetFreeGameCount(left);
    EXPECT_EQ(bar.textFreeCount->text, std::to_string(left));
    // The button stays usable at 8 and 2 games left and is disabled at 1, which is the mark of the
    // last game.
    EXPECT_EQ(bar.btnFreeGame->interactable, left != 1);
  }
}

TEST_F(S054Show, GeniesEntranceBringsHisMusicAndAwaitsTheSecondReel) {
  open({});
  set->uiAnimator->RespinEvent(true);
  table->game.run(0.5f);
  EXPECT_TRUE(SoundManager::Instance().IsPlayingBGM("23_BGM_NORMAL_RESPIN_VURADOZUR.ogg"));
  EXPECT_FALSE(set->glows[1]->object().active());
  EXPECT_TRUE(table->until([&] { return set->glows[1]->object().active(); }, 6));
}

// Its reader has turned the phone: the whole list must fit on the screen that way, and hear his finger.
TEST_F(S054Show, BetsLieAsTheMachineDoes) {
  open({});
  table->press("BetButton");
  table->game.run(0.5f);
  UIBetPopup& list = *GUIManager::Instance().uiBetPopup;
  ASSERT_TRUE(list.object().activeInScene());
  EXPECT_FLOAT_EQ(list.object().worldAngle(), table->root->worldAngle());

  for (const char* part : {"Buttons", "Title", "Back"}) {
    for (const engine::Vec2 corner : list.find(part)->worldCorners()) {
      // The corners are in world space. Taken into the popup layer's own space, they can be held
      // against half the canvas size on either side of its centre, whichever way the list is
      // turned.
      const engine::Vec3 place = GUIManager::Instance().goPopup->toLocal({corner.x, corner.y, 0});
      EXPECT_LE(std::abs(place.x), engine::Canvas::size.x / 2) << part;
      EXPECT_LE(std::abs(place.y), engine::Canvas::size.y / 2) << part;
    }
  }
  table->press(list.ButtonList.front()->object());  // the highest
  table->game.run(0.5f);
  // The first button sets index 2, so the buttons do not follow the order of the bet indices.
  EXPECT_EQ(slotInfo().BetIndex, 2);
  EXPECT_FALSE(list.object().activeInScene());
}

TEST_F(S054Show, NoticesTurnToTheirReader) {
  open({});
  GUIManager& gui = GUIManager::Instance();
  gui.ShowRoundError();
  EXPECT_FLOAT_EQ(gui.uiPopup->object().worldAngle(), table->root->worldAngle());
  // The second notice must drop the angle that the first one was given, since a slot that is not
  // wide is read upright.
  table->slot->IsWideSlot = false;
  gui.ShowRoundError();
  EXPECT_FLOAT_EQ(gui.uiPopup->object().worldAngle(), 0);
}

}  // namespace
}  // namespace tessarine

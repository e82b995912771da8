/*
 * Checks the amount and badge WinPanel shows for each kind of win, and when it reports that it is
 * done.
 */
#include "slot/kit/WinPanel.h"

#include <gtest/gtest.h>

#include "slot/Machine.h"

namespace tessarine {
namespace {

TEST(WinPanel, JackpotsAreInCoinsAndBonusesBearABadge) {
  Game game;
  const auto panel = make<WinPanel>("panel");
  panel->textWinChip = make<engine::Text>("amount");
  panel->imageBonus = make<engine::Image>("badge");
  panel->goWin = &panel->textWinChip->object();
  struct Win {
    WinType type;
    std::string shown;
    bool isBonus;
  };
  int done = 0;
  for (const Win& win : {Win{WinType::BonusWin, "1,500", true}, Win{WinType::Win, "1,500", false},
                         Win{WinType::Jackpot, "15", false}}) {
    // A win counts in bets, 100 x 15 = 1,500, while a jackpot's 15 is already the amount.
    panel->ShowWin(
        win.type, 100, 15, {}, [&] { ++done; }, 9);
    game.run(1.5f);
    EXPECT_EQ(panel->textWinChip->text, win.shown);
    EXPECT_EQ(panel->imageBonus->object().active(), win.isBonus);
  }
  EXPECT_EQ(done, 3);

  panel->ShowRelayWin(
      WinType::Win, 100, 7, 1, {}, [&] { ++done; }, true, 9);
  // The skip jumps to the full 100 x 7 = 700, and the callback still hasn't run 1.5 s later.
  panel->WinCountSkip();
  game.run(1.5f);
  EXPECT_EQ(panel->textWinChip->text, "700");
  EXPECT_EQ(done, 3);
  panel->HideWinPopup();
  EXPECT_FALSE(panel->goWin->active());
}

}  // namespace
}  // namespace tessarine

/*
 * Checks three parts of machine S003 by themselves: the panel on which free games are chosen, the
 * multiplier badge and the ticker. The MachineGame gets no answers; the tests call the parts
 * directly and let time pass with game.run(). For the panel, Choice stores the number of games won
 * before it calls Init and shows the panel, then counts how often the panel reports a choice.
 */
#include "machines/S003/S003FreeGames.h"

#include "engine/Draw.h"
#include "engine/Sound.h"

#include "foundation/DataManager.h"
#include "machines/MachineGame.h"
#include "machines/S003/S003Effects.h"
#include "machines/S003/S003UIInformation.h"

namespace tessarine {
namespace {

// The panel of a machine that stands still.
struct Choice {
  explicit Choice(int games) {
    DataManager::Instance().GetFirstSpinInfo().FreeGameCount = games;
    panel->Init([this] { ++chosen; });
    panel->setActive(true);
  }
  // The pictures that the three show, as places in `arrSprites`.
  std::string granted() const {
    // Gives each picture as the digit of its place in the list. One that isn't in the list gets
    // the list's length, '3' for three sprites, and so fails the comparison with "012".
    std::string all;
    for (const auto& image : panel->arrSpriteRenderer) {
      const auto found = std::find(panel->arrSprites.begin(), panel->arrSprites.end(), image->picture);
      all += static_cast<char>('0' + (found - panel->arrSprites.begin()));
    }
    return all;
  }

  // Has to stand before `panel`, whose initialiser looks up a part in it; members are built in the
  // order of their declaration.
  MachineGame table{"S003", {}};
  engine::Ref<S003FreeGames> panel = table.part("Choice")->get<S003FreeGames>();
  int chosen = 0;
};

// Numbers outside the three steps take the nearest end: 12 games show picture 2 as 9 do, and 1
// game shows picture 0 as 3 do.
TEST(S003FreeGames, TheChosenOneGrantsWhatWasWonAndTheOthersTheRest) {
  const struct {
    int games;
    const char* button;
    std::size_t place;
    char picture;
  } cases[] = {{3, "DevilButtonLeft", 0, '0'},
               {6, "DevilButtonRight", 2, '1'},
               {9, "DevilButtonCenter", 1, '2'},
               {12, "DevilButtonLeft", 0, '2'},
               {1, "DevilButtonRight", 2, '0'}};
  for (const auto& [games, button, place, picture] : cases) {
    SCOPED_TRACE(games);
    Choice choice(games);
    choice.table.game.run(2);
    choice.table.press(button);
    std::string granted = choice.granted();
    EXPECT_EQ(granted.at(place), picture);
    // Sorting loses the places, so the chosen one is checked first. What remains to be shown is
    // that each picture appears once, wherever the other two went.
    std::sort(granted.begin(), granted.end());
    EXPECT_EQ(granted, "012");
  }
}

TEST(S003FreeGames, OneIsChosenOnceASeries) {
  Choice choice(3);
  choice.table.game.run(2);
  choice.table.press("DevilButtonCenter");
  choice.table.press("DevilButtonLeft");
  choice.table.game.run(10);
  EXPECT_EQ(choice.chosen, 1);
  // None opens a new series, in which a choice counts again.
  choice.panel->Show(S003FreeGames::State::None);
  choice.table.game.run(6);  // nobody is chosen: the left one comes
  EXPECT_EQ(choice.chosen, 2);
  EXPECT_TRUE(choice.panel->animator1->getBool("IsChooseLeft"));
}

// Time under the wheel doesn't count towards the automatic choice, and a press is ignored. Once
// the wheel is gone, 4 seconds are too few and 4 + 2 = 6 are enough.
TEST(S003FreeGames, WaitsWhileAJackpotWheelCoversIt) {
  Choice choice(3);
  choice.table.slot->JackpotWheel = true;
  choice.table.game.run(10);
  choice.table.press("DevilButtonCenter");
  EXPECT_EQ(choice.chosen, 0);
  choice.table.slot->JackpotWheel = false;
  choice.table.game.run(4);
  EXPECT_EQ(choice.chosen, 0);
  choice.table.game.run(2);
  EXPECT_EQ(choice.chosen, 1);
}

TEST(S003MultiplierEffect, ThreeBadgesOfASpinAreHeardOnce) {
  MachineGame table("S003", {});
  int heard = 0;
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    heard += entry.operation == "play" && entry.name.find("se_multi_in") != std::string::npos;
  });
  // The three badges are shown with no frame between them and must share one sound, so the count
  // equals the number of spins: 1, then 2.
  for (int spin = 1; spin <= 2; ++spin) {
    for (const char* cast : {"Cast0", "Cast1", "Cast2"}) {
      const auto badge = table.part(cast)->find("Multiplier")->get<S003MultiplierEffect>();
      badge->setActive(false);
      badge->Init();
      badge->Show(S003MultiplierEffect::State::Nine);
    }
    table.game.run(2);
    EXPECT_EQ(heard, spin);
  }
}

TEST(S003UIInformation, TellsOfFreeGamesBetweenTwoWishes) {
  MachineGame table("S003", {});
  const auto bar = table.part("Ticker")->get<S003UIInformation>();
  const auto tells = [&] { return bar->goFreeGamesBonusText->active(); };
  bar->MultiText();
  table.game.run(0.75f);
  // By the next check 1.5 seconds have passed since the first call but only 0.75 since this one.
  // The text comes by 1.25 seconds after this call, so a wait that had not begun anew would show
  // it too early.
  bar->MultiText();  // from the start
  table.game.run(0.75f);
  EXPECT_FALSE(tells());
  table.game.run(0.5f);
  EXPECT_TRUE(tells());
  bar->MultiTextCheck();
  EXPECT_FALSE(tells());
  table.game.run(3);
  EXPECT_FALSE(tells());
}

}  // namespace
}  // namespace tessarine

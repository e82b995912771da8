/*
 * Plays the machine S031 on recorded answers: the choice of a free game package, the free games
 * that follow, the reels that slow down, and the labels on eggs. open() must come first, since it
 * builds the table, sets the jackpot bases and fetches root. Windows hold 15 cells row by row,
 * five to a row, and negative codes are eggs whose size is their worth. The pick answer is set
 * apart from the spin answers, and decides how many free games are asked for.
 */
#include "machines/S031/S031.h"

#include <gtest/gtest.h>

#include "engine/Animation.h"

#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S031/S031EggLabel.h"
#include "machines/S031/S031ReelMachine.h"
#include "machines/S031/S031Symbol.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UINormalWin.h"

namespace tessarine {
namespace {

// The three 21 lie on the first, middle and last reel, which are the reels that the waiting test
// below is about.
const Ints freeWindow{21, -10, 2, 3, -10, 5, -10, 21, -10, 1, 2, -10, 4, 5, 21};  // and five eggs

struct S031Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S031", answers);
    // An egg can carry one of these bases as its code: -2505 is labelled Maxi and -255 Mini.
    slotInfo().baseJackpotList = {50'000, 10'000, 2505, 755, 255};
    root = dynamic_cast<S031*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  // Presses the package even when the wait for it ran out, so the caller has to assert the result.
  bool choose(const std::string& package) {
    const bool isOffered = table->until([&] { return table->part(package)->activeInScene(); });
    table->game.run(1);
    table->press(package);
    return isOffered;
  }
  // Visible rows count from 3, so place p of a window is row 3 + p / 5 on reel p % 5: place 7 is
  // row 4, reel 2. Of the four parts the first active one gives the text; a symbol with none gives
  // an empty string.
  std::string label(int row, int reel) const {  // of an egg
    for (const char* name : {"SB_EggCount", "Maxi", "Minor", "Mini"}) {
      const auto part = root->reels().Get031Symbol(row, reel)->label->object().find(name);
      if (part->active()) return part->get<engine::Text>()->text;
    }
    return "";
  }
  std::unique_ptr<MachineGame> table;
  engine::Ref<S031> root;
};

TEST_F(S031Test, ThePlayerChoosesHowOftenFreeGamesCount) {
  Ints oneEgg = lossWindow;
  oneEgg[7] = -10;
  open({spin({freeWindow}), freeSpin({lossWindow, 7}), freeSpin({freeWindow, 1}), freeSpin({oneEgg, 4}),
        spin({lossWindow})});
  // Here pays is the number of free games and multiplier how often their wins count: two games,
  // five times.
  table->pickBrings({.spins = {{.pays = 2, .multiplier = 5}}});
  table->press();
  ASSERT_TRUE(table->rests());
  table->game.run(4);
  EXPECT_EQ(table->text("Ticker/SingleLineText/Text"), "TAKE YOUR PICK!");
  table->press();
  EXPECT_EQ(table->game.countRequests("spin.php"), 1) << "a spin before the choice";

  ASSERT_TRUE(choose("Package1"));
  // A second package pressed after the choice must not send another pick; the count below stays at
  // 1.
  table->press("Package0");
  table->game.run(1);
  EXPECT_EQ(table->game.countRequests("slot_pick.php"), 1);
  // The body is URL-encoded; the text sought reads BG":2} once decoded.
  EXPECT_NE(table->game.lastBody("slot_pick.php").find("BG%22%3A2%7D"), std::string::npos)
      << table->game.lastBody("slot_pick.php");
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 60));
  EXPECT_EQ(table->game.countRequests("slot_free_spin.php"), 3) << "two games, and one that they have won";
  // The wins of 7 and 4 at 100 coins, counted five times, make 5,500. The egg of 10 is labelled 50
  // for the same reason.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, (7 + 4) * 100 * 5u);
  EXPECT_EQ(label(4, 2), "50") << "an egg shows what it pays";
  EXPECT_FALSE(root->reels().normalWin->isStartNumberEffect) << "the last game's own win lies on the total";
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->GamePlayMode->state(), "sleep");
  EXPECT_EQ(root->Multi(), 1);
  EXPECT_TRUE(root->reels().Get031Symbol(3, 0)->Equals(Symbol::States::Base));
  table->game.expectNoErrors();
}

TEST_F(S031Test, AChoiceThatBringsNoGamesIsOver) {
  open({spin({freeWindow}), spin({freeWindow}), spin({lossWindow})});
  // One choice has a spin without games, the other has kinds and no spins; after both the turn
  // must come back to the player.
  for (const Prizes& choice : {Prizes{.spins = {{}}}, Prizes{.kinds = {7}}}) {
    table->pickBrings(choice);
    table->press();
    ASSERT_TRUE(choose("Package0"));
    ASSERT_TRUE(table->isPlayersTurn());
  }
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S031Test, ReelsWaitWhileSomethingMayCome) {
  struct Case {
    const char* name;
    std::map<int, int> symbols;  // by their places in the window
    int reels;                   // that wait
  };
  const std::vector<Case> cases{
      {"nothing", {}, 0},
      {"a free symbol on the first reel", {{0, 21}}, 1},
      {"on the first and the middle one", {{0, 21}, {2, 21}}, 2},
      {"on the middle one alone", {{2, 21}}, 0},
      {"two eggs", {{1, -10}, {6, -10}}, 3},
      {"two eggs, late", {{3, -10}, {8, -10}}, 1},
  };
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    for (const auto& [place, symbol] : one.symbols) window[place] = symbol;
    answers.push_back(spin({window}));
  }
  // One more answer for the stopped spin at the end; it repeats the last case, in which a reel
  // would wait.
  answers.push_back(answers.back());
  open(answers);
  // Hides the spin() that builds answers, so the answers have to be ready before this. The half
  // second before the count starts is left out of each measurement alike, and 30 seconds end a
  // spin that never stops.
  const auto spin = [this](bool stops) {
    float time = 0;
    table->press();
    table->game.run(0.5f);  // the answer is in
    if (stops) table->press("StopButton");
    for (; !slotInfo().IsStartSpin && time < 30; time += 0.02f) table->game.frame(0.02f);
    EXPECT_TRUE(table->isPlayersTurn());
    return time;
  };
  float usual = 0;
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    const float time = spin(false);
    // The first case waits for nothing and so sets the measure for the rest: two eggs on the
    // second reel add three times spinDelay.
    if (usual == 0) usual = time;
    EXPECT_NEAR(time, usual + static_cast<float>(one.reels) * root->reels().spinDelay, 0.3f);
  }
  EXPECT_LT(spin(true), usual) << "after a stop none waits";
}

TEST_F(S031Test, EggsShowWhatTheyHold) {
  Ints window = lossWindow;
  window[0] = -50, window[6] = -2505, window[12] = -255;
  open({spin({window})});
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_EQ(label(3, 0), "50");
  EXPECT_EQ(label(4, 1), "Maxi");
  EXPECT_EQ(label(5, 2), "Mini");
  EXPECT_EQ(label(3, 1), "");
}

}  // namespace
}  // namespace tessarine

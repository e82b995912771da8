/*
 * Plays the poker table as a player would, through buttons and card taps, and compares what the
 * scene shows with the server answers prepared for it. The helpers at the top turn hands into deal
 * and draw answers. The fixture hands these to a new MachineGame in the order in which the game
 * will ask for them. A round is then open(), play() if the number of hands matters, deals(), taps
 * on cards and draws(). Later steps use the table that find() fetched, so it must be fetched again
 * after the scene has been left.
 */
#include <gtest/gtest.h>

#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "poker/PokerPayTable.h"
#include "poker/PokerTotal.h"
#include "poker/S900.h"
#include "poker/S900TableGame.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Cards = std::array<int, 5>;

// One entry of the "HL" list in an answer. A card code is a hundred for the suit plus 1 to 13, so
// 202 is the two of the second suit. The defaults are a hand that wins nothing and has multipliers
// of 1, so a test names just the fields it is about.
struct Hand {
  Cards cards{101, 202, 303, 404, 105};
  int ranking = 0, wins = 0, next = 1, current = 1;
};

std::string write(const std::vector<Hand>& hands) {
  std::string list;
  for (const Hand& hand : hands) {
    if (!list.empty()) list += ",";
    list += fmt::format(R"({{"HD":[{}],"WP":[1,0,0,0,0],"WK":{},"WC":{},"NM":{},"CM":{}}})",
                        fmt::join(hand.cards, ","), hand.ranking, hand.wins, hand.next, hand.current);
  }
  return list;
}
// A deal carries a single hand, the player's own, while a draw carries one for each hand in play.
std::string deal(const Hand& hand = {}) {
  return fmt::format(
      R"({{"EC":0,"HL":[{}],"CH":0,"LV":1,"XP":[0,500],"LC":[],"VLV":0,"VXP":[0,100],"VLC":[],"JC":0,"IBWC":0}})",
      write({hand}));
}
std::string draw(const std::vector<Hand>& hands) {
  return fmt::format(R"({{"EC":0,"HL":[{}],"CH":0}})", write(hands));
}

// Another card in every place, and no two neighbours alike.
std::vector<Hand> manyHands(int count) {
  std::vector<Hand> hands(count);
  // Hand 0 becomes 101, 204, 307, 410, 113 and hand 1 starts with 202. The suit repeats after 4
  // hands and the rank after 13, so hand 52 is the same as hand 0 again.
  for (int i = 0; i < count; ++i) {
    for (int card = 0; card < 5; ++card)
      hands[i].cards[card] = 100 * (1 + (i + card) % 4) + 1 + (i + 3 * card) % 13;
  }
  return hands;
}

struct TableTest : testing::Test {
  // The answers are used up in order, so they must follow the deals and draws of the test. Without
  // the reset, make_unique would build the new game while the old one still lived, since the
  // assignment lets go of the old one last.
  void open(const std::vector<std::string>& answers, const std::string& code = "S901") {
    machine.reset();  // one game at a time
    machine = std::make_unique<MachineGame>(code, answers);
    find();
  }
  void find() {
    table = machine->root->get<S900>()->m_oTableGame;
    machine->slot->ChangeBetting(0);  // 100 coins
  }
  // Gives up after five presses, as many as there are hand counts in the first test. The ASSERT
  // leaves this helper alone; the test that called it runs on.
  void play(int hands) {
    for (int i = 0; i < 5 && slotInfo().Hands != hands; ++i) machine->press("HandsUp");
    ASSERT_EQ(slotInfo().Hands, hands);
  }
  // The press without a name starts the round. The deal counts as finished when the draw button is
  // in view, and the result is false if that does not happen in time.
  bool deals() {
    machine->press();
    return machine->until([&] { return machine->part("DrawButton")->activeInScene(); });
  }
  // Whole lets the draw run to its end, Skipped presses the skip button on the way, and AtOnce
  // calls the table's own skip method without a button.
  enum class Draw { Whole, Skipped, AtOnce };
  // The draw gets a moment to start before it is cut short. It is over when IsStartSpin is set,
  // and the wait has a limit of 300 because a whole draw of many hands is included.
  bool draws(Draw way = Draw::Skipped) {
    machine->press("DrawButton");
    machine->game.run(1);
    if (way == Draw::Skipped) machine->press("SkipButton");
    if (way == Draw::AtOnce) table->SkipFinishPageSet();
    return machine->until([] { return slotInfo().IsStartSpin; }, 300);
  }
  // Cards are numbered from 1 in the scene but from 0 in arrays, so tap(3) changes
  // m_arrHeldCheck[2].
  void tap(int card) { machine->press(*hand(0)->find(fmt::format("Card{}", card))); }

  // Hand 0 is the player's own and has its own group. With five hands the other four lie in one
  // group as Hands_1 to Hands_4. Otherwise they lie in rows of three: hand 5 is in row (5 - 1) / 3
  // = 1 as Hands_2, and hand 99 is in row 32 as Hands_3.
  engine::Ref<engine::Object> hand(int i) const {
    if (i == 0) return table->m_oHands0Group->child(0);
    if (slotInfo().Hands == 5) return table->m_oHands5Group->child(0)->find(fmt::format("Hands_{}", i));
    return table->m_oHands10->child((i - 1) / 3)->find(fmt::format("Hands_{}", (i - 1) % 3 + 1));
  }
  // Gives the bare picture pointer, because the tests ask whether it is the very same picture and
  // not one that looks alike.
  const engine::PictureData* face(int i, int card) const {
    return hand(i)->find(fmt::format("Card{}", card))->get<engine::Image>()->picture.get();
  }
  const engine::PictureData* picture(int code) const { return table->GetCardIndexToSprite(code).get(); }
  // Five zeros, as in shows(3, {}), ask for picture 0 in each place, which is a hand lying face
  // down.
  bool shows(int i, const Cards& cards) const {
    for (int card = 0; card < 5; ++card) {
      if (face(i, card + 1) != picture(cards[card])) return false;
    }
    return true;
  }
  // What stands on a part of a hand; nothing while it is hidden.
  std::string text(int i, const std::string& path) const {
    const auto part = hand(i)->find(path);
    return part->activeInScene() ? part->get<engine::Text>()->text : "";
  }

  std::unique_ptr<MachineGame> machine;
  engine::Ref<S900TableGame> table;
};

TEST_F(TableTest, EveryHandShowsItsCards) {
  for (const int hands : {5, 10, 20, 50, 100}) {
    for (const Draw way : {Draw::Whole, Draw::Skipped, Draw::AtOnce}) {
      SCOPED_TRACE(fmt::format("{} hands, way {}", hands, static_cast<int>(way)));
      const std::vector<Hand> drawn = manyHands(hands);
      open({deal(), draw(drawn)});
      play(hands);
      ASSERT_TRUE(deals());
      EXPECT_TRUE(shows(0, Hand().cards));
      // Two cards are held before the draw. The dealt fifth card is 105 but the first drawn hand
      // has 113 there, so what counts in the end is the server's draw and not the card that was
      // held.
      tap(1), tap(5);
      ASSERT_TRUE(draws(way));
      for (int i = 0; i < hands; ++i) EXPECT_TRUE(shows(i, drawn[i].cards)) << "hand " << i;
      machine->game.run(2);
      // Up to ten hands the list must stay at position 0; with more it must have moved on to its
      // end at 1.
      EXPECT_NEAR(table->m_oScrollRect->position().y, hands > 10 ? 1 : 0, 0.01f) << "not the last page";
      machine->game.expectNoErrors();
    }
  }
}

TEST_F(TableTest, TheDealIsInViewThoughTheHandsStillRolled) {
  open({deal()});
  play(100);
  // The push comes right before the deal. Setting the position without stopping the movement would
  // let the list roll away from 0 again.
  table->m_oScrollRect->setVelocity({0, -3000});
  ASSERT_TRUE(deals());
  EXPECT_NEAR(table->m_oScrollRect->position().y, 0, 0.001f);
}

TEST_F(TableTest, AllHandsTakeOverWhatThePlayerHolds) {
  open({deal({.ranking = 2, .wins = 100})}, "S903");
  play(20);
  ASSERT_TRUE(deals());
  EXPECT_EQ(text(0, "BG_Win_UI/Value_Pay"), "100");
  // The second dealt card is 202. Holding it hides the pay of the dealt hand and puts the card
  // into the other hands, of which the first and the last of the twenty are looked at.
  tap(2);
  EXPECT_EQ(text(0, "BG_Win_UI/Value_Pay"), "");
  for (const int i : {1, 19}) EXPECT_EQ(face(i, 2), table->m_arrWildCard[1].get()) << "the deuce of hearts";
  tap(2);
  for (const int i : {1, 19}) EXPECT_EQ(face(i, 2), picture(0));
  EXPECT_EQ(slotInfo().m_arrHeldCheck, (std::array<bool, 5>{}));
}

TEST_F(TableTest, WinsAreCountedAndAddedUp) {
  std::vector<Hand> drawn = manyHands(10);
  // Assigning a new Hand also puts the default cards back, which does no harm here as this test is
  // about wins.
  drawn[0] = {.ranking = 1, .wins = 80'000};
  // Two hands share ranking 4, which has row 2 of the pay table, so that row must count to 2.
  // Ranking 1 is counted in the separate jackpot row.
  drawn[3] = drawn[4] = {.ranking = 4, .wins = 800};
  drawn[5] = {.ranking = 77, .wins = 50};
  open({deal(), draw(drawn), deal()});
  ASSERT_TRUE(deals());
  ASSERT_TRUE(draws());
  const PokerPayTable& pays = *table->payTable;
  EXPECT_EQ(pays.m_oJakckptUI.oWinCountText->text, "1");
  const auto celebration = machine->part("Royal");
  EXPECT_TRUE(celebration->activeInScene());
  EXPECT_EQ(pays.m_ListGameJokboUI[2].oWinCountText->text, "2");
  // 80,000 + 2 x 800 + 50 = 81,650. The win with the unknown ranking 77 is part of the sum
  // although it has no title.
  EXPECT_EQ(table->total->m_oTotalWinText->text, "Total Win : 81,650");
  EXPECT_EQ(text(3, "BG_Win_UI/Value_Hand"), pays.m_ListGameJokboUI[2].oTitleText->text);
  EXPECT_EQ(text(5, "BG_Win_UI/Value_Hand"), "") << "nobody knows this ranking";
  EXPECT_EQ(text(5, "BG_Win_UI/Value_Pay"), "50");
  // The next deal must clear the counts, the celebration and the faces of the last draw.
  ASSERT_TRUE(deals());
  EXPECT_FALSE(pays.m_oJakckptUI.oNumParent->active());
  EXPECT_FALSE(celebration->active());
  EXPECT_EQ(pays.m_ListGameJokboUI[2].oWinCountText->text, "");
  EXPECT_TRUE(shows(3, {})) << "face down for the next draw";
}

// A multiplier takes two rounds. The first draw announces it as the next one, the second deal
// moves it to the current place, and the second draw pays with it.
TEST_F(TableTest, MultipliersWaitThenCount) {
  std::vector<Hand> first = manyHands(10), second = manyHands(10);
  first[1].next = 4, first[2].next = 5;
  // The answer holds the win after multiplying: 2000 with a multiplier of 4 is shown as 500 X 4.
  // Hand 2 was promised 5 but gets a current multiplier of 1 here, so its sign must be gone after
  // the draw.
  second[1] = {.ranking = 5, .wins = 2000, .current = 4};
  open({deal(), draw(first), deal(), draw(second)}, "S905");
  // A reference, so that each check below reads the value of that moment.
  bool& isLocked = ApplicationManager::Instance().IsMultiplyLock;
  ASSERT_TRUE(deals());
  ASSERT_TRUE(draws());
  EXPECT_EQ(text(1, "Multi/NextCount/Multi_Now_Low"), "4X");
  EXPECT_EQ(text(2, "Multi/NextCount/Multi_Now_High"), "5X");
  EXPECT_TRUE(isLocked);
  ASSERT_TRUE(deals());
  EXPECT_EQ(text(1, "Multi/NextCount/Multi_Now_Low"), "");
  EXPECT_EQ(text(1, "Multi/CurrentCont/Multi_Now_Low"), "4X");
  ASSERT_TRUE(draws());
  EXPECT_EQ(text(1, "Multi/CurrentCont/Multi_Now_Low"), "4X") << "it has multiplied";
  EXPECT_EQ(text(1, "BG_Win_UI/Value_Pay"), "500 X 4 = 2K");
  EXPECT_EQ(text(2, "Multi/CurrentCont/Multi_Now_High"), "");
  EXPECT_FALSE(isLocked);
}

TEST_F(TableTest, ATableLeftInTheMiddleOfAHandIsForgotten) {
  // The draw announces a multiplier of 3, which sets the lock that must be gone later. The fourth
  // answer is for the deal after the return.
  open({deal(), draw({{.next = 3}}), deal(), deal()}, "S905");
  ASSERT_TRUE(deals());
  ASSERT_TRUE(draws());
  ASSERT_TRUE(deals());
  tap(3);
  ASSERT_TRUE(slotInfo().m_arrHeldCheck[2]);
  machine->visitAgain();
  // Fetches the table again, as the one held so far is from before the visit.
  find();
  EXPECT_FALSE(ApplicationManager::Instance().IsMultiplyLock);
  ASSERT_TRUE(deals());
  EXPECT_EQ(slotInfo().m_arrHeldCheck, (std::array<bool, 5>{}));
}

// The round goes on whatever the server says.
TEST_F(TableTest, StrangeHandsAreSurvived) {
  // None of these codes is a rank from 1 to 13 in one of the four suits, and neither the ranking
  // nor the next multiplier is one that a real hand has.
  const Hand strange{.cards = {100, 114, 555, -3, 999}, .ranking = -9, .wins = 10, .next = -1};
  // The length of the list is wrong as well: 10 hands where 5 are played, then 3 and 200 where 10
  // are played.
  const struct {
    int hands;
    std::vector<Hand> drawn;
  } cases[] = {
      {5, std::vector<Hand>(10, strange)}, {10, std::vector<Hand>(3, strange)}, {10, std::vector<Hand>(200)}};
  for (const auto& [hands, drawn] : cases) {
    for (const char* code : {"S902", "S906"}) {
      SCOPED_TRACE(fmt::format("{}: {} in place of {}", code, drawn.size(), hands));
      open({deal(strange), draw(drawn), deal()}, code);
      play(hands);
      ASSERT_TRUE(deals());
      ASSERT_TRUE(draws(Draw::Whole));
      EXPECT_FALSE(table->payTable->m_oJakckptUI.oNumParent->active());
      // A third answer is ready for this deal. It shows that the strange draw left the table able
      // to start another round.
      EXPECT_TRUE(deals());
      machine->game.expectNoErrors();
    }
  }
}

}  // namespace
}  // namespace tessarine

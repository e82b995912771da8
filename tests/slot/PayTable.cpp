/*
 * Tests how pay lines are paid, counted and drawn. The pay table is read from a package text and
 * applied to grids whose middle row holds the symbols under test, so that the expected pay can be
 * read off the table. The drawing tests run pooled ribbons over the cells of a Machine and check
 * their mesh, their colours and which of them are visible. PayTable keeps its lines and table in
 * static state, and a Game at the start of a test comes before any use of it.
 */
#include "slot/PayTable.h"

#include <gmock/gmock.h>

#include "slot/DrawMeshLine.h"
#include "slot/Machine.h"
#include "slot/MeshUVAnimation.h"
#include "slot/PayLinesPool.h"
#include "slot/Reel.h"
#include "slot/ReelSetInfo.h"

namespace tessarine {
namespace {

using testing::ElementsAre;

Grid row(const std::vector<int>& symbols) {
  Grid grid(3, static_cast<int>(symbols.size()), -1);
  for (std::size_t reel = 0; reel < symbols.size(); ++reel) grid(1, static_cast<int>(reel)) = symbols[reel];
  return grid;
}

TEST(PayTable, CreditsARunToItsFirstSymbolThatIsNoWild) {
  Game game;
  openPackage({{"Slot2_SymbolWin_Info",
                R"({"a":{"SI":4,"WL":3,"WP":5},"b":{"SI":4,"WL":4,"WP":20},"c":{"SI":5,"WL":4,"WP":7},
                    "d":{"SI":20,"WL":5,"WP":500},"e":{"SI":11,"WL":2,"WP":2},"f":{"SI":11,"WL":3,"WP":9}})"}});
  PayTable::SetPayTable(2, 3, 5, 9);
  PayTable::SetPayTable(2, 4, 5, 50);  // the machine is loaded: nothing changes
  EXPECT_EQ(PayTable::payLines->rows(), 9);

  struct Case {
    std::vector<int> symbols;
    int length, pay;
  };
  // A wild takes the symbol of its run: 20 20 4 4 5 counts as four 4s and pays the 7 of SI 5, WL
  // 4. Symbol 3 is paid by the rows with SI 4, one above its number, but five wilds by SI 20
  // itself. Other special symbols and -1 end a run, so 3 3 3 21 3 is worth three, and one that
  // starts with 21 nothing.
  for (const Case& c : std::vector<Case>{
           {{3, 20, 3, 7, 3}, 3, 5},
           {{20, 20, 4, 4, 5}, 4, 7},
           {{20, 20, 20, 20, 20}, 5, 500},
           {{3, 3, 3, 21, 3}, 3, 5},
           {{3, 3, 3, 3, 0}, 4, 20},
           {{21, 3, 3, 3, 3}, 0, 0},
           {{3, 3, -1, 3, 3}, 0, 0},
           {{6, 6, 6, 0, 0}, 0, 0},  // not in the table
       }) {
    std::vector<WinLine> wins;
    EXPECT_EQ(PayTable::CheckPayout(wins, row(c.symbols)), c.pay) << testing::PrintToString(c.symbols);
    if (c.pay) {
      EXPECT_THAT(wins, ElementsAre(WinLine{0, c.length, c.pay}));
    }
  }
  std::vector<WinLine> wins;
  // The row for the exact count pays: two 10s give 2, three give 9 and not 11, and a single one
  // has no row.
  EXPECT_EQ(PayTable::CheckEtcPayout(wins, row({10, 10, 4, 4, 4}), 10, 2), 2);
  EXPECT_EQ(PayTable::CheckEtcPayout(wins, row({10, 4, 4, 4, 4}), 10, 2), 0);
  EXPECT_EQ(PayTable::CheckEtcPayout(wins, row({10, 10, 10, 4, 4}), 10, 2), 9);

  Grid cells(3, 5);
  for (int reel = 0; reel < 4; ++reel) cells(1, reel) = 1;
  // Lines are numbered from 1 here, so of 0, 1 and 10 only the middle row is among the nine. Its
  // run 20 3 3 20 marks four cells, and the 4 behind it stays unmarked.
  EXPECT_EQ(PayTable::WinningCells(row({20, 3, 3, 20, 4}), {0, 1, 10}), cells);  // two lines don't exist
}

TEST(PayTable, KnowsTheLinesOfEachShape) {
  Game game;
  const auto line = [](const Grid& lines, int index) {
    std::string rows;
    for (int reel = 0; reel < lines.cols(); ++reel) rows += std::to_string(lines(index, reel));
    return rows;
  };
  // One digit per reel names the row, counted from the top. Asking mostly for the last line of a
  // set also shows that the set is complete.
  EXPECT_EQ(line(PayTable::GetPayLines(3, 5, 25), 24), "20202");
  EXPECT_EQ(line(PayTable::GetPayLines(3, 5, 50), 49), "21201");
  EXPECT_EQ(line(PayTable::GetPayLines(4, 5, 50), 49), "32100");
  EXPECT_EQ(line(PayTable::GetPayLines(3, 3, 9), 5), "010");
  EXPECT_EQ(line(PayTable::GetPayLines(3, 3, 25), 24), "120");
  EXPECT_TRUE(PayTable::GetPayLines(3, 3, 1).empty());
  // The lines depend on the current machine too: the same shape and count end in 32100 before this
  // call and in 30303 after it.
  PayTable::SetCurrentSlotIndex(54);
  EXPECT_EQ(line(PayTable::GetPayLines(4, 5, 50), 49), "30303");
}

TEST(PayTable, CountsSpecialSymbolsOfAllKindsTogether) {
  Game game;
  ReelSetInfo info;
  info.Init(3, 5, {0, 200}, {100, 100}, {});
  Grid grid(3, 5, 1);
  grid(0, 1) = grid(2, 1) = 21;
  grid(1, 4) = 23;
  // Two 21s on reel 1 and one 23 on reel 4 make three, yet a reel is flagged only once. The -1
  // stands in the place of the bonus symbol, which this grid lacks.
  EXPECT_EQ(PayTable::CheckAllSpecialSymbol(grid, info, 21, -1, 23), 3);
  EXPECT_THAT(info.arrSpecialSymbol, ElementsAre(false, true, false, false, true));
  EXPECT_TRUE(info.HasFreeGameSymbol && info.HasJackpotSymbol && !info.HasBonusGameSymbol);
}

engine::Ref<PayLinesPool> linesFor(Machine& machine, int lines) {
  const auto ribbon = make<DrawMeshLine>("ribbon");
  ribbon->object().add<engine::MeshShape>();
  const auto pool = make<PayLinesPool>("pool");
  pool->cloneDrawMeshLine = ribbon;
  pool->arrColor = {{1, 0, 0, 1}, {0, 1, 0, 1}};
  pool->Init(lines, 2);
  pool->DrawPayLines(machine.set->reels, PayTable::GetPayLines(3, 5, 25), 60);
  return pool;
}

TEST(PayLinesPool, DrawsARibbonThroughTheCellsWithShapedJoints) {
  Game game;
  Machine machine;
  const auto pool = linesFor(machine, 25);
  const auto& straight = *pool->GetPayLine(0)->get<engine::MeshShape>();
  // Seven points, the five reels and one at each end, with two vertices apiece make 14. The six
  // sections between them take two triangles of three indices, which makes 36.
  EXPECT_EQ(straight.vertices.size(), 14u);
  EXPECT_EQ(straight.triangles.size(), 36u);
  EXPECT_EQ(pool->GetPayLine(2)->get<engine::MeshShape>()->color,
            (engine::Color{1, 0, 0, 1}));  // starts again

  // Line 4 runs 0 1 2 1 0: a valley on the middle reel.
  const engine::Object& cell = machine.set->reels[2]->GetStopSymbol(2)->object();
  const engine::Vec2 centre = cell.toWorld(cell.worldPosition());
  const auto& valley = pool->GetPayLine(3)->get<engine::MeshShape>()->vertices;
  // The end point comes first, so reel 2 is the fourth point and owns vertices 6 and 7.
  EXPECT_EQ(valley[6].position, (centre + engine::Vec2{1, -2}));
  EXPECT_EQ(valley[7].position, (centre + engine::Vec2{1, 4}));
}

TEST(PayLinesPool, ShowsOneLineAtATime) {
  Game game;
  Machine machine;
  const auto pool = linesFor(machine, 9);
  const auto shown = [&] {
    std::string lines;
    for (int i = 0; i < 9; ++i) {
      if (pool->GetPayLine(i)->object().active()) lines += std::to_string(i);
    }
    return lines;
  };
  EXPECT_EQ(shown(), "");
  pool->ShowOneLine(3);
  pool->ShowOneLine(7);
  EXPECT_EQ(shown(), "7");
  pool->HideAll();
  pool->Show(2);
  pool->ShowOneLine(7);
  EXPECT_EQ(shown(), "27");
}

TEST(MeshUVAnimation, MovesOnceAndSwitchesItselfOffOrGoesToAndFro) {
  Game game;
  const auto moving = [](MeshUVAnimation::Style style) {
    const auto mesh = make<engine::MeshShape>("light");
    const auto light = mesh->object().add<MeshUVAnimation>();
    light->style = style;
    light->EndOffset = {4, 0};
    light->duration = 1;
    light->animationCurve = engine::Curve::line(0, 1);
    return light;
  };
  const auto once = moving(MeshUVAnimation::Style::Once), toAndFro = moving(MeshUVAnimation::Style::PingPong);
  game.run(0.5f);
  EXPECT_NEAR(once->mesh->uvOffset.x, 2, 0.01f);
  game.run(0.75f);
  // After 1.25 s of a 1 s run the single pass rests at its end offset of 4, while the other is on
  // its way back at 0.75 * 4 = 3.
  EXPECT_NEAR(once->mesh->uvOffset.x, 4, 0.01f);
  EXPECT_FALSE(once->enabled());
  EXPECT_NEAR(toAndFro->mesh->uvOffset.x, 3, 0.01f);
}

}  // namespace
}  // namespace tessarine

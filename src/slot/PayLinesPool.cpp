/*
 * Spawns a pool of hidden line objects from a template and shapes each after one row of the
 * pay-line table. One of the Init functions has to fill lineList first; then DrawPayLines() lays
 * ribbons, or DrawPayLines2() thin lines, through the centres of the reels' cells. Show(), Hide()
 * and ShowOneLine() switch them by index. The pool destroys its lines when it is destroyed itself.
 */
#include "slot/PayLinesPool.h"

#include <algorithm>

#include "engine/Class.h"

#include "slot/DrawMeshLine.h"
#include "slot/Pieces.h"
#include "slot/Reel.h"

namespace tessarine {
namespace {

// Where a line crosses a reel.
engine::Vec3 centre(const Reel& reel, int row) {
  const engine::Object& cell = reel.GetStopSymbol(row)->object();
  return cell.toWorld(cell.worldPosition());
}

}  // namespace

void PayLinesPool::destroyed() {
  for (const auto& line : lineList) {
    if (line) line->object().destroy();
  }
  lineList.clear();
}

template <class F>
void PayLinesPool::make(int payLinesNum, const engine::Ref<DrawMeshLine>& clone, F&& prepare) {
  lineList.clear();
  for (int i = 0; i < payLinesNum; ++i) {
    const auto line =
        spawn(clone->object(), &object(), fmt::format("DrawMeshLine{:02}", i + 1))->get<DrawMeshLine>();
    prepare(*line, i);
    lineList.push_back(line);
    line->setActive(false);
  }
}

void PayLinesPool::Init(int payLinesNum, float lineHeight) {
  make(payLinesNum, cloneDrawMeshLine, [&](DrawMeshLine& line, int i) {
    const auto color =
        arrColor.empty() ? engine::Color{} : arrColor[static_cast<std::size_t>(i) % arrColor.size()];
    line.Init(color, lineHeight);
  });
}

void PayLinesPool::OneColorInit(int payLinesNum, engine::Color color, float lineHeight) {
  make(payLinesNum, cloneDrawMeshLine, [&](DrawMeshLine& line, int) { line.Init(color, lineHeight); });
}

void PayLinesPool::Init(int payLinesNum, engine::Color color, float lineHeight) {
  make(payLinesNum, cloneDrawMeshLine2, [&](DrawMeshLine& line, int) { line.LineInit(color, lineHeight); });
}

void PayLinesPool::DrawPayLines(const std::vector<engine::Ref<Reel>>& arrReel, const Grid& arrPayLines,
                                float margin) {
  // centre() asks the reels for their stop symbols, so all are put at stop index 0 before a point
  // is taken.
  for (const auto& reel : arrReel) reel->SetStopSymbolIndex(0);
  const int last = static_cast<int>(arrReel.size()) - 1;
  // The shorter of table and pool sets the end, so neither is overrun.
  for (int line = 0; line < std::min(arrPayLines.rows(), static_cast<int>(lineList.size())); ++line) {
    DrawMeshLine& ribbon = *lineList[line];
    for (int i = 0; i <= last; ++i) {
      const Reel& reel = *arrReel[i];
      // The last reel has no next row; -1 stands in, because asking the table for a column past
      // its end would throw.
      const int row = arrPayLines(line, i), nextRow = i < last ? arrPayLines(line, i + 1) : -1;
      engine::Vec3 point = centre(reel, row), next = i < last ? centre(reel, nextRow) : engine::Vec3();
      point.z = 0;
      if (i == 0) {
        ribbon.AddFirstMesh({point.x - margin, point.y}, point, next, row);
      } else if (i == 1) {
        ribbon.AddSecondMesh(point, next, row, nextRow);
      } else if (i < last) {
        ribbon.AddMesh(point, next, row, nextRow);
      } else {
        // The ribbon runs on by the margin, and endMark as the next x then closes it. This branch
        // is reached only with three reels or more.
        const engine::Vec3 end{point.x + margin, point.y};
        ribbon.AddMesh(point, end, row, -1);
        ribbon.AddMesh(end, {DrawMeshLine::endMark, point.y}, row, -1);
      }
    }
    ribbon.DrawMesh();
  }
}

void PayLinesPool::DrawPayLines2(float z, const std::vector<engine::Ref<Reel>>& arrReel,
                                 const Grid& arrPayLines, float margin) {
  for (const auto& reel : arrReel) reel->SetStopSymbolIndex(0);
  const int last = static_cast<int>(arrReel.size()) - 1;
  // Start values outside the expected heights, so that the first straight line replaces both.
  float top = -1000, bottom = 1000;
  for (int line = 0; line < std::min(arrPayLines.rows(), static_cast<int>(lineList.size())); ++line) {
    // The first lines are the straight ones. Later ones that touch the top or bottom row at a single
    // reel are drawn a little further in, so that they don't lie on those.
    const bool straight = line < static_cast<int>(arrReel.front()->stopSymbolIndexes.size());
    std::vector<engine::Vec3> points;
    for (int i = 0; i <= last; ++i) {
      const Reel& reel = *arrReel[i];
      engine::Vec3 point = centre(reel, arrPayLines(line, i));
      point.z = z;
      if (i == 0) points.push_back({point.x - margin, point.y, z});
      if (i > 0 && i < last && !straight) {
        const float before = points.back().y, after = centre(reel, arrPayLines(line, i + 1)).y;
        // Heights 0, 1.5, 0 under a top of 1.5 give 1.48 in the middle, while two neighbours at
        // 1.5 both stay. The first and last reels are not moved.
        if (point.y == top && before != top && after != top) {
          point.y -= 0.02f;
        } else if (point.y == bottom && before != bottom && after != bottom) {
          point.y += 0.02f;
        }
      }
      points.push_back(point);
      if (i == last) points.push_back({point.x + margin, point.y, z});
    }
    if (straight) {
      top = std::max(top, points.front().y);
      bottom = std::min(bottom, points.front().y);
    }
    lineList[line]->AddLinePositions(points);
  }
}

void PayLinesPool::Show(int index) {
  if (index < static_cast<int>(lineList.size())) GetPayLine(index)->setActive(true);
}

void PayLinesPool::Hide(int index) {
  if (index < static_cast<int>(lineList.size())) GetPayLine(index)->setActive(false);
}

void PayLinesPool::HideAll() {
  // Forgets the shown line too, so the next ShowOneLine() has nothing to hide.
  oldIndex = -1;
  for (const auto& line : lineList) line->setActive(false);
}

void PayLinesPool::ShowOneLine(int index) {
  // -1 means that no line is remembered, and it has to be caught here because Hide() tests only
  // the upper end. Lines switched on by Show() alone are not remembered and stay visible.
  if (oldIndex != -1) Hide(oldIndex);
  Show(index);
  oldIndex = index;
}

static const engine::Class<PayLinesPool> declared("PayLinesPool", [](auto& c) {
  c.field("cloneDrawMeshLine", &PayLinesPool::cloneDrawMeshLine);
  c.field("cloneDrawMeshLine2", &PayLinesPool::cloneDrawMeshLine2);
  c.field("arrColor", &PayLinesPool::arrColor);
});

}  // namespace tessarine

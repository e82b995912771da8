/*
 * Packs pictures into shared textures and paints them. arrange cuts the list into groups that each
 * fill about one sheet, sorts every group by height and lays it out in rows; render then draws the
 * pictures of one sheet at the places found. Both need the same list of pictures, since a place
 * holds just an index into it.
 */
#include "Sheet.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

#include "Parallel.h"

namespace tessarine {
namespace {

constexpr int largestSide = 2048;  // what every graphics card can hold
constexpr int largeSide = 1000, largeArea = 120'000;
constexpr int gap = 2;  // smooth scaling looks at the neighbours
// Rows leave holes, so a group counts as full at 80% of a sheet's area.
constexpr int fullArea = largestSide * largestSide / 10 * 8;

bool isLarge(const Sheet::Place& place) {
  return place.width > largeSide || place.height > largeSide || place.width * place.height > largeArea;
}

}  // namespace

std::vector<Sheet> arrange(const std::vector<Drawing>& pictures) {
  const auto place = [&](int i) {
    const Drawing& drawing = pictures[i];
    return Sheet::Place{i, 0, 0, static_cast<int>(std::lround(drawing.width * drawing.pixelsPerUnit)),
                        static_cast<int>(std::lround(drawing.height * drawing.pixelsPerUnit))};
  };
  // What is named one after the other is seen together: later parts of a machine get sheets of their own.
  std::vector<int> order, group;
  // What the current group has left. It starts at 0, so the first small picture opens a group;
  // large ones take nothing from it.
  int room = 0;
  for (int i = 0; i < static_cast<int>(pictures.size()); ++i) {
    const Sheet::Place next = place(i);
    const int area = isLarge(next) ? 0 : (next.width + gap) * (next.height + gap);
    const bool fits = area <= room;
    room = (fits ? room : fullArea) - area;
    group.push_back((group.empty() ? 0 : group.back()) + !fits);
    order.push_back(i);
  }
  // Similar heights side by side waste little of a row. The sort is stable, so equal heights keep
  // their order.
  std::stable_sort(order.begin(), order.end(), [&](int a, int b) {
    return group[a] != group[b] ? group[a] < group[b] : place(a).height > place(b).height;
  });

  std::vector<Sheet> sheets;
  Sheet open;
  int x = 0, y = 0, row = 0;
  const auto close = [&] {
    if (!open.places.empty()) sheets.push_back(std::move(open));
    open = {};
    x = y = row = 0;
  };
  int opened = 0;
  for (const int i : order) {
    if (std::exchange(opened, group[i]) != group[i]) close();
    Sheet::Place next = place(i);
    if (isLarge(next)) {
      // The open sheet stays open, and later pictures go on filling it.
      sheets.push_back({next.width, next.height, {next}});
      continue;
    }
    if (x + next.width > largestSide) {  // rows of falling height
      x = 0;
      y += row + gap;
      row = 0;
    }
    // close also sets x and y back to 0, so it has to come before they are used.
    if (y + next.height > largestSide) close();
    next.x = x;
    next.y = y;
    x += next.width + gap;
    row = std::max(row, next.height);
    open.width = std::max(open.width, next.x + next.width);
    open.height = std::max(open.height, next.y + next.height);
    open.places.push_back(next);
  }
  close();
  return sheets;
}

Bitmap render(const Sheet& sheet, const std::vector<Drawing>& pictures) {
  Bitmap all{sheet.width, sheet.height, {}};
  all.rgba.resize(static_cast<std::size_t>(all.width) * static_cast<std::size_t>(all.height) * 4);
  // Places don't overlap, so the threads write without a lock. A bitmap must be no larger than its
  // place.
  parallel(sheet.places.size(), [&](std::size_t i) {
    const Sheet::Place& place = sheet.places[i];
    const Bitmap one = pictures[place.picture].render();
    for (int row = 0; row < one.height; ++row) {
      std::memcpy(&all.rgba[(static_cast<std::size_t>(place.y + row) * static_cast<std::size_t>(all.width) +
                             static_cast<std::size_t>(place.x)) *
                            4],
                  &one.rgba[static_cast<std::size_t>(row) * static_cast<std::size_t>(one.width) * 4],
                  static_cast<std::size_t>(one.width) * 4);
    }
  });
  return all;
}

}  // namespace tessarine

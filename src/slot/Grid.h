#pragma once
#include <stdexcept>
#include <vector>

namespace tessarine {

// Whole numbers in rows and columns: symbol windows, strips, pay-line tables. Windows have row 0 on
// top. A place outside throws, because what lies there comes from servers and data files.
class Grid {
 public:
  Grid() = default;
  Grid(int rows, int cols, int fill = 0)
      : rows_(rows),
        cols_(cols),
        cells_(static_cast<std::size_t>(rows) * static_cast<std::size_t>(cols), fill) {}
  int rows() const { return rows_; }
  int cols() const { return cols_; }
  bool empty() const { return cells_.empty(); }
  int& operator()(int row, int col) { return cells_[place(row, col)]; }
  int operator()(int row, int col) const { return cells_[place(row, col)]; }
  friend bool operator==(const Grid&, const Grid&) = default;

 private:
  std::size_t place(int row, int col) const {
    if (row < 0 || row >= rows_ || col < 0 || col >= cols_)
      throw std::out_of_range("a place outside the grid");
    return static_cast<std::size_t>(row) * static_cast<std::size_t>(cols_) + static_cast<std::size_t>(col);
  }
  int rows_ = 0, cols_ = 0;
  std::vector<int> cells_;
};

}  // namespace tessarine

/*
 * Works the panel that shows either the jackpot lines or the board of the free games. The jackpot
 * side is redrawn from the number of symbols it is given. The board keeps two counts, paddles
 * placed and rows stamped, and the difference between full and stamped rows tells the reels how
 * many stamps are due. Both counts last from one free game to the next until ClearBoard().
 */
#include "machines/S008/S008Interface.h"

#include <algorithm>

#include "engine/Class.h"

#include "machines/S008/S008UIPaddle.h"
#include "slot/SlotInfo.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {

void S008Interface::ShowPrizes() {
  RollingMeter::showJackpots(arrUIJackpot);
  for (std::size_t row = 0; row < arrUIPaddle.size(); ++row)
    arrUIPaddle[row]->SetNumber(slotInfo().GetTotalPaddle(static_cast<int>(row)));
}

void S008Interface::Show(GameType type) {
  // Asking for the side already shown plays no clip, so free games won again leave the board in
  // place.
  if (type == CurrentGameType) return;
  CurrentGameType = type;
  JackpotBonus->play(type == GameType::BonusGame ? "JPOutBGIn" : "BGOutJPIn");
}

// ---- jackpot lines ----

void S008Interface::showJackpot(int line, const char* clip) {
  const auto& frame = arrBorderJackpot.at(line);
  frame->setActive(true);
  frame->play(clip);
}

void S008Interface::coverJackpots(int open) {
  for (int line = 0; line < static_cast<int>(arrJackBlack.size()); ++line)
    arrJackBlack[line]->setActive(line != open);
}

void S008Interface::StampJackpot(int symbols) {
  const int lines = static_cast<int>(arrBorderJackpot.size());
  if (symbols > lines) return;
  for (int line = 0; line < symbols - 1; ++line) showJackpot(line, "JackpotLineStampNone1");
  showJackpot(symbols - 1, "JackpotLineStamp1");
  if (symbols < lines) showJackpot(symbols, "JackpotLine1");
  // On the last line nothing is left to wait for, so the line just stamped stays open.
  coverJackpots(std::min(symbols, lines - 1));
  Auctioneer->setTrigger("IsStamp");
}

void S008Interface::EndJackpots(int symbols) {
  const int lines = static_cast<int>(arrBorderJackpot.size());
  if (symbols < lines) arrBorderJackpot[symbols]->setActive(false);
  coverJackpots(std::min(symbols, lines) - 1);
}

void S008Interface::ClearJackpots() {
  for (const auto& frame : arrBorderJackpot) frame->setActive(false);
  for (const auto& cover : arrJackBlack) cover->setActive(false);
}

// ---- the board ----

int S008Interface::fullRows() const {
  // Counts the table entries not above the number of paddles: 5 paddles fill two rows (1 and 3),
  // and the sixth fills the third.
  return static_cast<int>(std::upper_bound(arrBonusTable.begin(), arrBonusTable.end(), paddles_) -
                          arrBonusTable.begin());
}

bool S008Interface::TakePaddle() {
  // At 28 paddles all seven rows are full, and the lines below would reach past the end.
  if (paddles_ == arrBonusTable.back()) return false;
  // Uncovers the row that the new paddle goes to, so it must be worked out before paddles_ grows.
  arrPaddleBlack.at(fullRows())->setActive(false);
  engine::Animator& paddle = *arrPaddle.at(paddles_++);
  paddle.setActive(true);
  paddle.setBool("PaddleTake", true);
  return true;
}

std::uint64_t S008Interface::StampRow() {
  // Counting up here is what lowers stampsDue(). Call it only while a stamp is due, as there is no
  // row after the seventh.
  const auto row = static_cast<std::size_t>(stamped_++);
  // The table holds running totals, so this also goes over the paddles of the rows above.
  for (int place = 0; place < arrBonusTable[row]; ++place) {
    engine::Animator& paddle = *arrPaddle[place];
    paddle.setBool("PaddleTake", false);
    paddle.setBool("PaddleAlpha", true);
  }
  arrStamp.at(row)->setActive(true);
  Auctioneer->setTrigger("IsStamp");
  arrPaddleBlack.at(row)->setActive(true);
  arrUIPaddle.at(row)->SwabGray();
  return slotInfo().GetTotalPaddle(static_cast<int>(row));
}

void S008Interface::CoverRows() {
  for (const auto& cover : arrPaddleBlack) cover->setActive(true);
}

void S008Interface::ClearBoard() {
  // Both counts must fall together, or stampsDue() would be wrong for the next free games.
  paddles_ = stamped_ = 0;
  for (const auto& paddle : arrPaddle) {
    paddle->clearBools();
    paddle->setActive(false);
  }
  for (const auto& stamp : arrStamp) stamp->setActive(false);
  for (const auto& prize : arrUIPaddle) prize->SwabOriginColor();
}

// The scene's objects are bound to the members by these names.
static const engine::Class<S008Interface> declared("S008Interface", [](auto& c) {
  c.field("JackpotBonus", &S008Interface::JackpotBonus);
  c.field("Auctioneer", &S008Interface::Auctioneer);
  c.field("arrUIJackpot", &S008Interface::arrUIJackpot);
  c.field("arrBorderJackpot", &S008Interface::arrBorderJackpot);
  c.field("arrJackBlack", &S008Interface::arrJackBlack);
  c.field("arrUIPaddle", &S008Interface::arrUIPaddle);
  c.field("arrPaddle", &S008Interface::arrPaddle);
  c.field("arrStamp", &S008Interface::arrStamp);
  c.field("arrPaddleBlack", &S008Interface::arrPaddleBlack);
});

}  // namespace tessarine

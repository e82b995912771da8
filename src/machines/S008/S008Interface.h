#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/Animation.h"

namespace tessarine {

class RollingMeter;
class S008UIPaddle;

// The panel above the reels: a line for each number of jackpot symbols, or in free games the board, whose
// seven rows take one paddle to seven.
class S008Interface : public engine::Component {
 public:
  enum class GameType { NomalGame, BonusGame };

  void ShowPrizes();  // of the bet in force
  void Show(GameType type);
  bool moves() const { return JackpotBonus->playing(); }

  // ---- jackpot lines ----
  void StampJackpot(int symbols);  // the line of so many; the next one waits
  void EndJackpots(int symbols);   // for good: none is awaited any more
  void ClearJackpots();

  // ---- the board ----
  static constexpr std::array<int, 7> arrBonusTable{1, 3, 6, 10, 15, 21, 28};  // paddles that fill each row
  bool TakePaddle();  // false when there is no place left
  int paddles() const { return paddles_; }
  int stampsDue() const { return fullRows() - stamped_; }
  int nextStamp() const { return arrBonusTable.at(stamped_); }  // in paddles
  std::uint64_t StampRow();                                     // what it pays
  void CoverRows();
  void ClearBoard();

  engine::Ref<engine::ClipPlayer> JackpotBonus;
  engine::Ref<engine::Animator> Auctioneer;                       // strikes with every stamp
  std::vector<engine::Ref<RollingMeter>> arrUIJackpot;            // the first for five symbols
  std::vector<engine::Ref<engine::ClipPlayer>> arrBorderJackpot;  // the first for one
  std::vector<engine::Ref<engine::Object>> arrJackBlack;
  std::vector<engine::Ref<S008UIPaddle>> arrUIPaddle;
  std::vector<engine::Ref<engine::Animator>> arrPaddle;
  std::vector<engine::Ref<engine::Object>> arrStamp, arrPaddleBlack;

 private:
  int fullRows() const;
  void showJackpot(int line, const char* clip);
  void coverJackpots(int open);  // all but one

  GameType CurrentGameType = GameType::NomalGame;
  int paddles_ = 0, stamped_ = 0;
};

}  // namespace tessarine

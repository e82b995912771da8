#pragma once
#include <cstdint>
#include <vector>

#include "engine/Static.h"

#include "slot/RecvHandInfo.h"
#include "slot/WinType.h"

namespace tessarine {

// One result as the server sent it: of a reel set, a free spin or a pick step. The data store keeps
// a list that only grows; index 0 is the base result. An answer overwrites only what it carries.
class SpinInfo {
 public:
  // Multiple of the line bet. With enough special symbols in the window machines read it as the
  // number of free games or as the jackpot's coins.
  std::uint64_t Dividend = 0;
  int Dividend2 = 0;
  double Dividend3 = 0;  // the multiple when it isn't whole; 0 when Dividend holds it
  std::vector<int> arrDividend2;
  std::vector<int> symbolList;   // the window, row by row from the top
  std::vector<int> winLineList;  // from 1; 100 and above are codes of the machine
  std::vector<int> itemList;
  std::vector<std::vector<int>> itemList2;
  std::vector<RecvHandInfo> m_listRecvHandsInfo;
  int Multiplier = 0;
  int WinFreeGame = 0;
  int FreeGameCount = 0;
  int BonusGameNo = 0;
  int LineEffect = 0;

  // Of the last spin, free-spin or pick answer.
  static inline engine::Static<int> BigWinType{0};      // -1 none, 0 win, 1 big, 2 super big, 3 mega big
  static inline engine::Static<int> WinBoosterType{0};  // 0 or less: no offer
  static WinType GetSpinWinType();
};

}  // namespace tessarine

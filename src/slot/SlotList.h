#pragma once
#include <cstdint>
#include <vector>

#include "engine/Static.h"

namespace tessarine {

// A place in the lobby and the machine that stands there.
struct SlotListInfo {
  int displays = 0;
  int disPlayX = 0, disPlayY = 0;
  int opens = 0;  // 0 coming soon, 2 new, 3 hot, 4 featured, 5 liked, -2 not in the lobby
  int indexes = 0;
  int icons = 0;
  int paylines = 0;
  std::uint64_t minBets = 0;
  std::uint64_t maxJackpots = 0;
  std::uint64_t openLevel = 0;
  int jackpotexist = 0;
};

// The machines that the lobby shows, built by the first catalogue answer of a run.
class SlotList {
 public:
  static constexpr int SpecialSlot = 1;
  static constexpr int ButtonType = 1, HighRollerType = 2;
  static constexpr int icon1x1 = 1, icon1x2 = 2, icon2x1 = 3;

  void Set(const std::vector<int>& displays, const std::vector<int>& disPlayX,
           const std::vector<int>& disPlayY, const std::vector<int>& opens, const std::vector<int>& indexes,
           const std::vector<int>& icons, const std::vector<int>& paylines,
           const std::vector<std::uint64_t>& minBets, const std::vector<std::uint64_t>& maxJackpots,
           const std::vector<std::uint64_t>& openLevel, std::uint64_t freeChip,
           const std::vector<int>& jackpotexist);

  // By position; 0 beyond the end.
  int GetBannerDisplayIndex(int index) const { return at(index).displays; }
  int GetDisPlayX(int index) const { return at(index).disPlayX; }
  int GetDisPlayY(int index) const { return at(index).disPlayY; }
  int GetOpens(int index) const { return at(index).opens; }
  int GetLobbySlotIndex(int index) const { return at(index).indexes; }
  int GetIcons(int index) const { return at(index).icons; }
  int GetPayLines(int index) const { return at(index).paylines; }
  std::uint64_t GetMinBet(int index) const { return at(index).minBets; }
  std::uint64_t GetMaxJackpot(int index) const { return at(index).maxJackpots; }
  std::uint64_t GetOpenLevel(int index) const { return at(index).openLevel; }
  int GetJackpotExist(int index) const { return at(index).jackpotexist; }
  bool GetOpen(int index) const;

  std::uint64_t FreeChip = 0;
  int m_iNextLoadIndex = 0;  // from here on the banners are still to be fetched
  int m_iHideSlotIndex = -1;
  int m_iDeleteSlotIndex = -1;
  std::vector<SlotListInfo> m_listSlotInfo;

 private:
  void likedFirst();
  SlotListInfo at(int index) const;
  static inline engine::Static<bool> m_bOnce{true};
};

}  // namespace tessarine

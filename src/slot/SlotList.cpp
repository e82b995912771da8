/*
 * Builds the lobby's list of machines from parallel columns, takes out those that the balance
 * settings name, and moves the player's liked machines forward. Set() does this once a run, and
 * later calls renew only FreeChip. Removal comes before likedFirst(), and the banner fetch comes
 * last, since it goes by final position. The getters all read through at(), which gives an empty
 * entry for a position outside the list.
 */
#include "slot/SlotList.h"

#include <algorithm>
#include <charconv>

#include "engine/Clock.h"

#include "foundation/Config.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/info_balance.h"
#include "protocol/AnswerParts.h"
#include "shell/ApplicationManager.h"

namespace tessarine {
namespace {

constexpr int oftenPlayed = 5;   // entries that make a machine a liked one
constexpr int firstBanners = 5;  // fetched at once, the others when the lobby opens
enum Open { New = 2, Hot = 3, Liked = 5 };

// These two keep their places at the front.
bool standsInFront(int machine) {
  return machine == 57 || machine == 900;
}

// Reads the leading digits, so "12a" gives 12; text that doesn't start with a number leaves -1.
int numberIn(const std::string& text) {
  int number = -1;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

// Commas around both sides make whole days match: "5,15" becomes ",5,15,", which holds ",5," on
// the 5th but not ",1," on the 1st. A space after a comma would prevent the match.
bool namesToday(const std::string& days) {
  const auto now = static_cast<std::int64_t>(engine::Clock::utcNow());
  const std::string today = std::to_string(engine::Clock::local(now).tm_mday);
  return ("," + days + ",").find("," + today + ",") != std::string::npos;
}

int positionOf(const std::vector<SlotListInfo>& machines, int number) {
  const auto found = std::find_if(machines.begin(), machines.end(),
                                  [&](const auto& machine) { return machine.indexes == number; });
  return found == machines.end() ? -1 : static_cast<int>(found - machines.begin());
}

std::vector<int> likedMachines() {
  std::vector<int> liked;
  for (const auto& [machine, entries] : ApplicationManager::Instance().GetSlotLike()) {
    if (entries >= oftenPlayed) liked.push_back(numberIn(machine));
  }
  return liked;
}

}  // namespace

void SlotList::Set(const std::vector<int>& displays, const std::vector<int>& disPlayX,
                   const std::vector<int>& disPlayY, const std::vector<int>& opens,
                   const std::vector<int>& indexes, const std::vector<int>& icons,
                   const std::vector<int>& paylines, const std::vector<std::uint64_t>& minBets,
                   const std::vector<std::uint64_t>& maxJackpots, const std::vector<std::uint64_t>& openLevel,
                   std::uint64_t freeChip, const std::vector<int>& jackpotexist) {
  FreeChip = freeChip;
  if (!m_bOnce) return;
  m_bOnce = false;

  auto& machines = m_listSlotInfo;
  machines.clear();
  // The displays column sets the number of machines; the other columns are read by the same index.
  for (std::size_t i = 0; i < displays.size(); ++i) {
    machines.push_back({displays[i], entry(disPlayX, i), entry(disPlayY, i), entry(opens, i),
                        entry(indexes, i), entry(icons, i), entry(paylines, i), entry(minBets, i),
                        entry(maxJackpots, i), entry(openLevel, i), entry(jackpotexist, i)});
    if (machines.back().opens == New) machines.back().opens = Hot;
  }
  // Skips -1, which positionOf() gives for a machine that isn't listed, and also 0, so the first
  // place is never removed.
  const auto remove = [&](int position) {
    if (position > 0) machines.erase(machines.begin() + position);
  };
  if (namesToday(info_balance::s_strHideSlotDay)) {
    m_iHideSlotIndex = positionOf(machines, numberIn(info_balance::s_strHideSlotIndex));
    remove(m_iHideSlotIndex);
  }
  // Looked up after the first removal, so the position counts in the shortened list: with place 4
  // hidden, a machine from place 7 is found at 6.
  m_iDeleteSlotIndex = positionOf(machines, numberIn(info_balance::s_strDeleteSlotIndex));
  remove(m_iDeleteSlotIndex);

  likedFirst();

  m_iNextLoadIndex = std::min(static_cast<int>(machines.size()), firstBanners);
  // Icon kinds count from 1 in the list, while the fetch is given them from 0.
  for (int i = 0; i < m_iNextLoadIndex; ++i)
    ProcCacheImg::DownSlotBannerImg(GetLobbySlotIndex(i), GetIcons(i) - 1);
}

// From the third place on the machines stand anew: those the player likes, then the others. Layout
// and opening level belong to the place.
void SlotList::likedFirst() {
  const std::vector<int> liked = likedMachines();
  // Holds copies, so that places can be overwritten below without losing a machine still to be
  // moved.
  std::vector<SlotListInfo> order;
  for (const int machine : liked) {
    const int position = positionOf(m_listSlotInfo, machine);
    if (position < 0 || standsInFront(machine)) continue;
    order.push_back(m_listSlotInfo[position]);
    order.back().opens = Liked;
  }
  for (const SlotListInfo& machine : m_listSlotInfo) {
    const bool isLiked = std::find(liked.begin(), liked.end(), machine.indexes) != liked.end();
    if (!isLiked && !standsInFront(machine.indexes)) order.push_back(machine);
  }
  // Expects 57 and 900 in the first two places, which are not rewritten. If 10, 11, 12 and 13
  // follow them and 12 is liked, the order becomes 12, 10, 11, 13. The second test keeps writes
  // inside the list.
  for (std::size_t i = 0; i < order.size() && i + 2 < m_listSlotInfo.size(); ++i) {
    SlotListInfo& place = m_listSlotInfo[i + 2];
    place.opens = order[i].opens;
    place.indexes = order[i].indexes;
    place.minBets = order[i].minBets;
    place.maxJackpots = order[i].maxJackpots;
    place.jackpotexist = order[i].jackpotexist;
  }
}

SlotListInfo SlotList::at(int index) const {
  return index >= 0 ? entry(m_listSlotInfo, static_cast<std::size_t>(index)) : SlotListInfo{};
}

bool SlotList::GetOpen(int index) const {
  // Checked first, because local development opens every listed place, even one marked 0 or -2.
  if (index < 0 || index >= static_cast<int>(m_listSlotInfo.size())) return false;
  return Config::a().urlType == UrlType::LOCAL_DEV || GetOpens(index) > 0;
}

}  // namespace tessarine

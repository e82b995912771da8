#pragma once
#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>
#include <vector>

#include "engine/Json.h"

#include "protocol/IWebResponse.h"

// What the answers of spins, picks and hands have in common.
namespace tessarine {

class SpinInfo;

template <class T>
const std::vector<T>& need(const MaybeList<T>& list, std::size_t entries = 0) {
  if (!list || list->size() < entries) throw engine::JsonError("json: the answer lacks a list");
  return *list;
}

// Entry i of parallel lists; what the server left out is 0 or empty.
template <class T>
T entry(const std::vector<T>& list, std::size_t index) {
  return index < list.size() ? list[index] : T();
}

template <class T>
T capped(double number) {
  if (!(number > static_cast<double>(std::numeric_limits<T>::min()))) return std::numeric_limits<T>::min();
  if (number >= static_cast<double>(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
  return static_cast<T>(number);
}
template <class T>
T rounded(double number) {  // halves go to the even neighbour
  return capped<T>(std::nearbyint(number));
}

std::optional<std::vector<int>> wholeNumbers(const engine::Json& list);  // none unless all of them are

bool isOnLine();  // else the game replays recorded answers
void setMultiple(SpinInfo& result, double multiple);
void takeBalance(std::uint64_t balance);  // a recorded one is somebody else's: the machine adds what it won
void setBaseJackpots(const MaybeList<double>& jackpots);
void setWinKinds(int bigWin, int winBooster);

// What a paid round tells of the player's level. Level-ups come first: their coins wait for their popups,
// and the balance leaves them out.
void setLevelUps(int vipLevel, const std::vector<std::uint64_t>& vipExp,
                 const MaybeList<std::uint64_t>& vipCoins, const std::vector<std::uint64_t>& coins,
                 int boosters);
void setLevel(std::uint64_t balance, int level, const std::vector<std::uint64_t>& exp);
void setOfflineLevel();

}  // namespace tessarine

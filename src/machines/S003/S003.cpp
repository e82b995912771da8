/*
 * Defines the S003 slot and its reel sets, which add to the trio base a price for each set and
 * their own symbols in free games. When an answer lands, the slot counts the symbols of all sets
 * and keeps the commonest in manySymbolIndex; in free spins the reel sets turn strip codes into
 * that symbol or a random one. The count has to run before the strips are read, or code 1 still
 * gives the symbol of the answer before.
 */
#include <algorithm>
#include <array>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S003/S003UIInformation.h"
#include "machines/trio/TrioReelMachine.h"
#include "machines/trio/TrioSlot.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/AskAhead.h"
#include "slot/kit/DataReel.h"

namespace tessarine {

using engine::Random;

// ---- the machine ----

// Three Wishes. Its free games show mostly one symbol each, also while the reels turn.
class S003 : public TrioSlot {
 public:
  S003() : TrioSlot(data()) {}
  static const TrioData& data();
  void Init() override;
  int GetLimitBet() override;

  // Stays -1 until the first answer has landed.
  int manySymbolIndex = -1;  // that symbol

 protected:
  void spinStarts() override;
  void landAnswer() override;

 private:
  AskAhead nextSpin_{*this};
};

const TrioData& S003::data() {
  static const TrioData data = trioData("S003");
  return data;
}

void S003::Init() {
  TrioSlot::Init();
  object().setScale(1.04f);
  IsPlayReady = true;
}

// A bet is paid for each set.
int S003::GetLimitBet() {
  const auto cost = [&](int index) {
    return slotInfo().betList[index] * static_cast<std::uint64_t>(payLines * reelSets);
  };
  // Starts from the base's limit and steps down until the chips cover it: a bet of 100 on 25 lines
  // and 3 sets costs 7500. Index 0 is returned even when the chips do not cover it.
  int limit = TrioSlot::GetLimitBet();
  while (limit > 0 && myInfo().Chip() < cost(limit)) --limit;
  return limit;
}

void S003::spinStarts() {
  TrioSlot::spinStarts();
  if (!played().isFreeGame) ticker().MultiText();
}

void S003::landAnswer() {
  TrioSlot::landAnswer();
  // One counter for each symbol from 0 to Wild; other values are left out.
  std::array<int, SymbolType::Wild + 1> counts{};
  for (const auto& set : arrReelMachines) {
    for (const int symbol : set->spinInfo.symbolList) {
      if (symbol >= 0 && symbol <= SymbolType::Wild) ++counts[symbol];
    }
  }
  // Searching from the back lets the highest index win a tie: counts of 3, 5, 5 stop at index 2,
  // and the distance to rend, 3, less one is 2 again.
  const auto last = std::max_element(counts.rbegin(), counts.rend());  // of those that are as many
  manySymbolIndex = static_cast<int>(counts.rend() - last) - 1;
}

// ---- its sets ----

class S003ReelMachine : public ReelsOf<S003, TrioReelMachine> {
 public:
  S003ReelMachine() : ReelsOf(S003::data()) {}
  void Init(Slot& slot, int index, int payLines) override;
  void reelFalls(KitReel& reel) override;
  int GetJsonReelStripsSymbolIndex(int code) const override;
  int GetJsonFreeReelStripsSymbolIndex(int code) const override;
};

void S003ReelMachine::Init(Slot& slot, int index, int payLines) {
  // One opening for each of three sets; at() throws for a higher index.
  static const std::array<std::vector<int>, 3> opens{{
      {20, 3, 3, 3, 20, 5, 20, 3, 20, 5, 5, 5, 20, 5, 5},
      {0, 7, 7, 7, 0, 0, 7, 7, 7, 0, 0, 7, 7, 7, 0},
      {2, 2, 23, 2, 2, 2, 23, 1, 23, 2, 23, 1, 1, 1, 23},
  }};
  TrioReelMachine::Init(slot, index, payLines);
  SetReelStripsJson(4, 4);
  SetFreeReelStripsJson();
  openWith(opens.at(index));
  if (index != 0 || jsonReelStrips.empty()) return;
  for (const auto& reel : reels) reel->stopIndexCount = Random::below(jsonReelStrips.cols());
}

void S003ReelMachine::reelFalls(KitReel& reel) {
  if (isLast(reel) && !wasStopped()) playSound("se_reelstop2");
}

int S003ReelMachine::GetJsonReelStripsSymbolIndex(int code) const {
  return isFreeSpin() ? GetJsonFreeReelStripsSymbolIndex(code)
                      : TrioReelMachine::GetJsonReelStripsSymbolIndex(code);
}

int S003ReelMachine::GetJsonFreeReelStripsSymbolIndex(int code) const {
  if (code == 1) return machine().manySymbolIndex;
  // Thirty draws in a hundred give a wild; the rest fall evenly on symbols 0 to 7.
  return Random::below(100) < 30 ? SymbolType::Wild : Random::below(8);
}

static const engine::Class<S003, TrioSlot> machine("S003");
static const engine::Class<S003ReelMachine, TrioReelMachine> reelMachine("S003ReelMachine");

}  // namespace tessarine

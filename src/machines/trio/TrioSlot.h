#pragma once
#include "machines/trio/TrioData.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S003FreeGames;
class S003LastFreeGameEffect;
class S003UIInformation;
class TrioReelMachine;

// Three reel sets on one bet, each with a multiplier of its own. When all three bring the sign of free games
// in one spin, the player chooses one of three characters, who grants them.
class TrioSlot : public SlotWith<TrioReelMachine, S003UIInformation> {
 public:
  enum class States {
    None,
    Init,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    Jackpot,
    FreeGames,  // won
    FreeGamesEffect,
    FreeGamesShow,    // the player chooses
    FreeGamesSelect,  // he has chosen
    FreeGamesEndReady,
    FreeGamesEnd,  // their total
    FreeGameBigWin,
    ReadyPopup = 1000
  };
  explicit TrioSlot(const TrioData& data) : SlotWith(data.round), data(data) {}

  void Init() override;
  std::vector<KitReelMachine*> sets() const override;
  void OnFreeGamesSelect();  // a character has been chosen

  // ---- for the sets ----
  TrioReelMachine* lastSign() const;  // the last set with a sign of free games
  TrioReelMachine* nextLines(const TrioReelMachine* shown = nullptr) const;  // the next set that has any

  const TrioData& data;
  std::vector<engine::Ref<TrioReelMachine>> arrReelMachines;  // the lowest one first
  engine::Ref<S003FreeGames> freeGames;
  engine::Ref<S003LastFreeGameEffect> lastFreeGamesEffect;
  std::vector<engine::Ref<engine::Object>> arr_JackpotObj,
      arr_InforObj;             // the latter take over in free games
  int nineMultiplierCount = 0;  // sets that pay nine times as much in this spin

 protected:
  void play() override;
  void spinStarts() override;
  void landAnswer() override;
  void allSetsRest() override;
  void allSetsDone() override;
  void roundGoesOn() override;
  void showTotal() override;
  void totalShown() override;

 private:
  bool winsFreeGames() const;
  void slidePanels(float height);

  bool isLastFreeGame_ = true;  // the next last one is the first of its series
};

}  // namespace tessarine

#pragma once
#include "engine/Animation.h"

#include "slot/kit/KitSlot.h"

namespace tessarine {

class S009BonusGame;
class S009ReelMachine;
class S009UIInformation;

// A duel at noon. Its lines are plain; three guns open a shooting bonus, and only there free games are won.
class S009 : public SlotWith<S009ReelMachine, S009UIInformation> {
 public:
  enum class States {
    None,
    Init,
    AutoPlay,
    Spin,
    BigWin,
    Bonus,
    Jackpot,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };
  S009() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void showReward();         // of the bonus and its free games, on the backdrop
  float rewardTime() const;  // seconds

  engine::Ref<engine::Animator> GamePlayEffect;  // the backdrop
  engine::Ref<engine::ClipPlayer> Girl;
  engine::Ref<S009BonusGame> BonusGame;

 protected:
  void play() override;
  void showTotal() override;
};

}  // namespace tessarine

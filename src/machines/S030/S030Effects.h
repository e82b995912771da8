#pragma once
#include <vector>

#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the desert. The cat takes its mood from it.
class S030NeonsignEffect : public Look {
 public:
  enum class States { None, Win, Bonus, BonusWin, JackpotSymbol, BigWin };
  S030NeonsignEffect();
  void Show(StateValue state) override;

  engine::Ref<engine::Animator> cat;
};

// The gate round a reel.
class S030ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Spin, SpecialSpin, Darken, NormalWin, JakcpotWin, BonusWin };
  S030ReelLineEffect();
};

// Four braziers, one on each side of every reel, with flames of three kinds.
class S030SideReelLineEffect : public engine::Component {
 public:
  enum class NormalEffectType { None, Idel, Spin, Win };
  enum class JackpotEffectType { None, Idle, Rainbow, Jackpot };
  enum class BonusEffectType { None, Idle, On };
  using Lamps = std::vector<engine::Ref<engine::Animator>>;
  static constexpr int all = -1;

  void Show(NormalEffectType type, int lamp = all);
  void Show(JackpotEffectType type, int lamp = all);
  void Show(BonusEffectType type, int lamp = all);
  void HideAll();

  Lamps normalSideReelLineEffect, BonusSideReelLineEffect, JackpotSideReelLineEffect;
};

}  // namespace tessarine

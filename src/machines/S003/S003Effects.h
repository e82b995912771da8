#pragma once
#include <cstdint>
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

#include "slot/kit/NeonSign.h"

namespace tessarine {

class UISpriteNumber;

// The sign above the reels.
class S003NeonsignEffect : public Look {
 public:
  using State = NeonSign::State;
  S003NeonsignEffect();
};

// The banner of the last free game. Shown again when more were won in it.
class S003LastFreeGameEffect : public Look {
 public:
  enum class State { Last, LastAgain };
  S003LastFreeGameEffect();
  void Show(StateValue state) override;
  void OnLastFreeGameSound();  // for its clips
};

// ---- beside and on each reel set ----

// The character who serves it, and his fire.
class S003FreeGameEffect : public Look {
 public:
  enum class State { Idle, Fire, SuperFire, Spin, Win };
  S003FreeGameEffect();
};

// Fire round the reels, in the colour of their multiplier.
class S003ReelFireEffect : public Look {
 public:
  enum class State { None, Three, Six, Nine };
  S003ReelFireEffect();
  void started() override;
  void Show(StateValue state) override;

  engine::Ref<engine::Particles> ps;  // until the first spin
  std::vector<engine::Color> arrColor;
};

// The badge that brings the multiplier. Of several in one spin only the first is heard.
class S003MultiplierEffect : public engine::Component {
 public:
  using State = S003ReelFireEffect::State;
  void Init();  // for the next spin
  void Show(State state);
  void OnInSound();  // for its clips
  void OnOutSound();

  engine::Ref<engine::Image> spriteRenderer;
  std::vector<engine::Picture> arrSprites;  // x3, x6, x9

 private:
  static inline engine::Static<bool> isMultiIn{false}, isMultiOut{false};
};

// The light round a reel of the set that has won the jackpot.
class S003ReelLineEffect : public Look {
 public:
  enum class EffectType { Jackpot };
  S003ReelLineEffect();
};

// What a reel set has won.
class S003UIWin : public engine::Component {
 public:
  void SetWin(std::uint64_t lineBet, std::uint64_t dividend, int multiplier);

  engine::Ref<UISpriteNumber> uiSpriteNumber;
};

}  // namespace tessarine

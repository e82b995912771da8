#pragma once
#include <optional>
#include <vector>

#include "shell/Tween.h"
#include "slot/Reel.h"

namespace tessarine {

class KitReelMachine;

// How a reel comes to rest: it falls below its place by the set's `bounce` and climbs back.
struct Bounce {
  struct Climb {
    float beyond;  // the first climb leads to the place itself; so much further
    float seconds;
  };
  float fall = 0.1f;  // seconds
  std::vector<Climb> climbs{{0, 0.15f}};
  Tween::EasingFunction falling = Tween::linear, climbing = Tween::linear;
  bool dropsLift = false;      // as the cells begin to scroll; else the reel falls from up there
  std::optional<int> depth{};  // in place of the set's `bounce`

  static Bounce video() { return {}; }
  static Bounce soft() { return {0.15f, {{0, 0.1f}}}; }
  static Bounce slow() { return {0.15f, {{0, 0.5f}}, Tween::linear, Tween::easeOutQuint}; }
  static Bounce classic() { return {0.06f, {{4, 0.06f}, {-5, 0.04f}, {1, 0.02f}}}; }
  static Bounce brief() { return {0.06f, {{2, 0.06f}, {-3, 0.04f}, {1, 0.02f}}}; }
};

// A reel's way through a spin: lifted, spinning until it is released, stopping on the result, falling,
// back in its place. It moves; what it means that a reel starts, is released, lands or rests is known to
// its set (KitReelMachine), which it tells.
class KitReel : public Reel {
 public:
  explicit KitReel(Bounce bounce = Bounce::video()) : bounce(std::move(bounce)) {}

  void StartSpin() override;
  void Spinning() override;
  engine::Routine Spin() override;
  engine::Routine Stop() override;
  void BounceDown() override;
  void BounceUp() override;
  void EndSpin() override;
  virtual void standStill();  // wherever it is on its way, on the last result
  bool isResting() const { return isResting_; }

 protected:
  KitReelMachine& set() const;
  virtual void lift();                           // then it spins
  virtual bool mayStop() const { return true; }  // apart from time

  Bounce bounce;

 private:
  bool isDue() const;
  float depth() const;  // of its fall
  bool isResting_ = true;
};

}  // namespace tessarine

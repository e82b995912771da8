#pragma once
#include "engine/Draw.h"

#include "slot/kit/Look.h"

namespace tessarine {

class CoastReelMachine;

// The frame round the rows that pay. Once the reels have landed it runs up and down over them and comes to
// rest on its place; then the result shows.
class CoastWinSection : public Look {
 public:
  enum class States { None, Tension, Rainbow, Free, FreeWin };
  CoastWinSection();

  void Init(CoastReelMachine& reelMachine);
  void StartSpin(bool isFreeGames);
  void StopSpin();  // of the reels: the last one falls
  void SetTargetSection(int section);
  void EndTension() { Hide(States::Tension); }  // called by its clip
  void fade(float alpha, float seconds, float delay = 0);

  engine::Ref<engine::Object> frame;         // all that fades
  engine::Ref<engine::Image> light;          // of it: the last to come
  engine::Ref<engine::ClipPlayer> jolt;      // "Bounce" at an end of its way, "Lock" on its place
  engine::Ref<engine::Object> above, below;  // shades over the rows that don't pay

 private:
  engine::Routine Move();
  void place(float height);
  void go(float way, float nominal);

  engine::Ref<CoastReelMachine> reelMachine_;
  float baseMove_ = 0, speed_ = 0;  // the least way to go; units a frame
  float target_ = 0;
};

}  // namespace tessarine

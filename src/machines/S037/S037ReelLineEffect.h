#pragma once
#include <vector>

#include "slot/kit/Look.h"

namespace tessarine {

class MeshUVAnimation;
class S037ReelMachine;

// A reel's neon frame, with lights that run while the reel turns.
class S037ReelLineEffect : public Look {
 public:
  enum class EffectType { None, HoldEffect, NormalWin, BigWin, Spin, Rainbow };
  S037ReelLineEffect();
  void created() override;
  void Show(StateValue effect) override;
  void MeshSpinStart();  // lifts the lights with the reel, then lets them run
  void MeshOn();
  void MeshOff();

  std::vector<engine::Ref<MeshUVAnimation>> arr_Mesh;
  engine::Ref<S037ReelMachine> reelMachine;
};

}  // namespace tessarine

#pragma once
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

// In free games another light lies on the reel, whatever its frame shows.
class EndlessLineEffect : public ReelLineEffect {
 public:
  enum class Change { FreeOpen };
  EndlessLineEffect() : ReelLineEffect({{Change::FreeOpen, on("IsReelChange")}}) {}
  void Show(StateValue effect) override;
};

}  // namespace tessarine

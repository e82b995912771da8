#pragma once
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

class S055DisplayBoard;
class S055OutLine;
class S055Wheel;

// What scatters do to the displays round the reels.
class S055ScatterEvent : public engine::Component {
 public:
  enum class SCATTER_STATE { NORMAL, HIT, JACKPOT, FREESPINE, MAX };
  void SetScatterState(SCATTER_STATE state, int amount);
  void SetNormal();
  void SetHit();
  void SetJackpot();
  void SetFreeSpine();

  engine::Ref<S055Wheel> wheel;
  engine::Ref<S055DisplayBoard> displayBoard;
  engine::Ref<S055OutLine> outLine;
  engine::Ref<engine::Object> freeSpineBG;
  int multi = 0;  // of the wheel, 1 to 6

 private:
  void frame(SCATTER_STATE state);
};

// The frame round the reels, another one for each state.
class S055OutLine : public engine::Component {
 public:
  void SetOutLine(S055ScatterEvent::SCATTER_STATE state);

  std::vector<engine::Ref<engine::Object>> outLines;
};

}  // namespace tessarine

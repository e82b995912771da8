#pragma once
#include <array>

#include "engine/Scene.h"

namespace tessarine {

// One lamp of the board.
class S055ScatterCounter : public engine::Component {
 public:
  enum class SCATTERCOUNTER_STATE { DIM, NORMAL, HIT, HITANI, MAX };
  void created() override;
  void SetState(SCATTERCOUNTER_STATE state);

  std::array<engine::Ref<engine::Object>, 4> obj;  // by state
};

// Two rows of ten lamps, of which one is to be seen: scatters count up on it.
class S055DisplayBoard : public engine::Component {
 public:
  enum class DISPLAY_BOARD_MODE { NORMAL, FREESPIN };
  using Row = std::array<engine::Ref<engine::Object>, 10>;
  void created() override;
  void SetBoardState(DISPLAY_BOARD_MODE mode, int amount);

  engine::Ref<engine::Object> scatterCounter, scatterCount_FreeSpin;
  Row counters, freeSpin_Counter;
};

}  // namespace tessarine

/*
 * Lights one of two rows of lamps, one kept for free spins. Each lamp has an object for each state
 * and shows one of them, and the board finds its lamps by name when created.
 */
#include "machines/S055/S055DisplayBoard.h"

#include <fmt/format.h>

#include "engine/Class.h"

#include "slot/Pieces.h"

namespace tessarine {

void S055ScatterCounter::created() {
  // The order must match SCATTERCOUNTER_STATE, whose values SetState() compares with these
  // positions.
  obj = {find("dim"), find("normal"), find("hit"), find("hit_ani")};
}

void S055ScatterCounter::SetState(SCATTERCOUNTER_STATE state) {
  for (std::size_t i = 0; i < obj.size(); ++i) setShown(obj[i], i == static_cast<std::size_t>(state));
}

void S055DisplayBoard::created() {
  const auto fill = [](Row& row, const engine::Object& lamps) {
    for (std::size_t i = 0; i < row.size(); ++i) row[i] = lamps.find(fmt::format("Count_{}", i + 1));
  };
  fill(counters, *scatterCounter);
  fill(freeSpin_Counter, *scatterCount_FreeSpin);
}

void S055DisplayBoard::SetBoardState(DISPLAY_BOARD_MODE mode, int amount) {
  const bool isFree = mode == DISPLAY_BOARD_MODE::FREESPIN;
  scatterCounter->setActive(!isFree);
  scatterCount_FreeSpin->setActive(isFree);
  using State = S055ScatterCounter::SCATTERCOUNTER_STATE;
  // The amount falls with each lamp: 2 is tested as 2, 1, 0, so the first two get HITANI and the
  // rest NORMAL. Zero or less lights none.
  for (const auto& lamp : isFree ? freeSpin_Counter : counters)
    lamp->get<S055ScatterCounter>()->SetState(amount-- > 0 ? State::HITANI : State::NORMAL);
}

static const engine::Class<S055ScatterCounter> declaredCounter("S055ScatterCounter");
static const engine::Class<S055DisplayBoard> declared("S055DisplayBoard", [](auto& c) {
  c.field("scatterCounter", &S055DisplayBoard::scatterCounter);
  c.field("scatterCount_FreeSpin", &S055DisplayBoard::scatterCount_FreeSpin);
});

}  // namespace tessarine

/*
 * Keeps one shuffled prize per text and, when a place is taken, moves the decided prize there. The
 * order is lay, invite, take; the time limit runs only between the last two.
 */
#include "machines/S011/PickBoard.h"

#include <numeric>
#include <utility>

#include "engine/Class.h"
#include "engine/Random.h"

namespace tessarine {

void PickBoard::lay(std::vector<std::uint64_t> prizes) {
  prizes.resize(texts.size(), 1);
  std::vector<std::size_t> places(texts.size());
  std::iota(places.begin(), places.end(), 0);
  engine::Random::shuffle(places);
  prizes_.resize(texts.size());
  for (std::size_t i = 0; i < places.size(); ++i) prizes_[places[i]] = prizes[i];
  won_ = places.front();
  isOpen = true;
  write();
}

void PickBoard::invite() {
  isInvited_ = true;
  wait_.reset();
}

bool PickBoard::isTimeOver(float seconds) {
  return isOpen && isInvited_ && wait_.over(seconds);
}

std::uint64_t PickBoard::take(int place) {
  isOpen = isInvited_ = false;
  const auto taken = static_cast<std::size_t>(place);
  // With 10 decided and lying at place 2, taking place 0 swaps the two prizes, so 10 shows at 0
  // and nothing is lost from the board.
  std::swap(prizes_.at(taken), prizes_[won_]);
  write();
  return prizes_[taken];
}

void PickBoard::write() const {
  for (std::size_t i = 0; i < texts.size(); ++i) texts[i]->set(std::to_string(prizes_[i]));
}

static const engine::Class<PickBoard> declared("PickBoard",
                                               [](auto& c) { c.field("texts", &PickBoard::texts); });

}  // namespace tessarine

/*
 * Matches ice creams against a guest's order, which has one slot for each one wanted. The
 * constructor reads the order; each serve() adds a cup and fills at most one open slot, then
 * failHopeless() gives up slots that can no longer be filled, and OrderCheck() grades the outcome.
 * serve() expects fewer cups than slots.
 */
#include "machines/S012/S012Order.h"

#include <algorithm>

namespace tessarine {
namespace {

using State = S012Order::Slot::State;
constexpr std::size_t most = 5;  // that the counter and a bubble have room for

bool isIceCream(int symbol) {
  return symbol >= S012Order::White && symbol <= S012Order::Wild;
}

}  // namespace

S012Order::S012Order(const std::vector<int>& list) {
  if (list.empty()) return;
  if (list.front() >= 1 && list.front() <= 5) guest = static_cast<Guest>(list.front());
  for (std::size_t i = 1; i < list.size() && slots.size() < most; ++i) {
    if (isIceCream(list[i])) slots.push_back({list[i]});
  }
}

S012Order::Cup S012Order::serve(int flavour) {
  Cup cup{flavour};
  const auto wanted = std::find_if(slots.begin(), slots.end(), [&](const Slot& slot) {
    return slot.state == State::Open && (flavour == Wild || slot.flavour == flavour);
  });
  if (wanted != slots.end()) {
    wanted->state = State::Served;
    cup = {wanted->flavour, true};
  }
  cups.push_back(cup);
  failHopeless();
  return cup;
}

// Of a flavour that more slots want than ice creams are still to come, the last one goes without.
void S012Order::failHopeless() {
  // One failure per flavour is enough, since `left` drops by one with each cup. If White, White,
  // Red is served Choco, 2 are left and nothing fails; Red then leaves 1, and the second White
  // fails.
  const auto left = static_cast<std::ptrdiff_t>(slots.size() - cups.size());
  for (int flavour = White; flavour <= Wild; ++flavour) {
    const auto wants = [&](const Slot& slot) { return slot.state == State::Open && slot.flavour == flavour; };
    if (std::count_if(slots.begin(), slots.end(), wants) > left)
      std::find_if(slots.rbegin(), slots.rend(), wants)->state = State::Failed;
  }
}

S012Order::GuestMood S012Order::OrderCheck() const {
  const auto served = static_cast<std::size_t>(std::count_if(
      slots.begin(), slots.end(), [](const Slot& slot) { return slot.state == State::Served; }));
  // An order without slots counts as Perfect. Of five slots, one or two served is NotBad, three or
  // four is Good.
  if (served == slots.size()) return GuestMood::Perfect;
  if (served == 0) return GuestMood::Bad;
  return served < (slots.size() + 1) / 2 ? GuestMood::NotBad : GuestMood::Good;
}

}  // namespace tessarine

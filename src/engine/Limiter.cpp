#include "engine/Limiter.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Limiter::run(std::span<float> samples) {
  constexpr float recovery = 0.01f;  // a block: full level after 0.3 s
  for (; samples.size() >= block; samples = samples.subspan(block)) {
    float peak = 1;
    for (std::size_t i = 0; i < block; ++i) peak = std::max(peak, std::abs(samples[i] *= headroom));
    // From here to the next block neither of the two may be too loud.
    const float next = std::min({allowed_, 1 / peak, gain_ + recovery});
    for (std::size_t i = 0; i < block; ++i) {
      std::swap(samples[i], waiting_[i]);
      samples[i] *= std::lerp(gain_, next, static_cast<float>(i) / block);
    }
    allowed_ = 1 / peak;
    gain_ = next;
  }
}

}  // namespace engine

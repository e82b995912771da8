/*
 * Writes one line per benefit onto a board, reading each number from the level through the
 * benefit's member pointer.
 */
#include "store/popups/VipBenefits.h"

#include "engine/Draw.h"

#include "foundation/Util.h"

namespace tessarine {

void showBenefits(const engine::Object& board, const data_info_vip& level,
                  std::span<const VipBenefit> benefits) {
  for (const auto& [text, words, percent] : benefits) {
    write(board, text, words + Util::AddComma(level.*percent) + "%");
  }
}

}  // namespace tessarine

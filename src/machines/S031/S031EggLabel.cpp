/*
 * Writes on an egg what it holds. created looks up the four labels, and Show hides them before it
 * activates the one that GetBonusType selects, for which it needs an S031 among its parents.
 */
#include "machines/S031/S031EggLabel.h"

#include <cstdlib>

#include "engine/Class.h"

#include "foundation/Util.h"
#include "machines/S031/S031.h"

namespace tessarine {

void S031EggLabel::created() {
  const auto number = object().find("SB_EggCount");
  number_ = number->get<engine::Text>();
  // Must keep the order of S031::Egg, as Show uses that as index.
  labels_ = {number, object().find("Maxi"), object().find("Minor"), object().find("Mini")};
}

void S031EggLabel::Show(int value) {
  Hide();
  const auto egg = object().getInParents<S031>()->GetBonusType(value);
  labels_[egg]->setActive(true);
  number_->set(Util::ShortFormatNumber(static_cast<std::uint64_t>(std::abs(value)), 5));
}

void S031EggLabel::Hide() {
  for (const auto& label : labels_) label->setActive(false);
}

void S031EggLabel::TextColor(bool dim) {
  const float light = dim ? 0.47f : 1;
  number_->color = {light, light, light, 1};
}

static const engine::Class<S031EggLabel> declared("S031EggLabel");

}  // namespace tessarine

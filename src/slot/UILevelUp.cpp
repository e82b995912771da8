/*
 * Fills the level-up banner: created() fetches its animator, and Set() writes the bonus with a
 * plus sign and thousands separators.
 */
#include "slot/UILevelUp.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void UILevelUp::created() {
  animator = get<engine::Animator>();
}

void UILevelUp::Set(std::uint64_t bonusChip) {
  textBonusChip->set("+" + Util::AddComma(bonusChip));
}

static const engine::Class<UILevelUp> declared("UILevelUp", [](auto& c) {
  c.field("textBonusChip", &UILevelUp::textBonusChip);
});

}  // namespace tessarine

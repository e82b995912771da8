/*
 * Puts a prize picture with its label behind a target and uncovers it when the target is hit.
 * SetKind must come before Reveal, which plays a clip on the picture chosen there.
 */
#include "machines/S009/S009BonusItem.h"

#include "engine/Class.h"
#include "engine/Draw.h"
#include "engine/Random.h"

#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Prize = S009BonusItem::ItemType;

// The result is an index into arrPrizes, which needs six entries in this order; with fewer, at()
// in SetKind throws.
std::size_t pictureOf(Prize prize) {
  switch (prize) {
    case Prize::Big:  // which poster shows is chance, whatever it is worth
      return static_cast<std::size_t>(engine::Random::below(3));
    case Prize::small:
      return 3;
    case Prize::FreeSpin:
      return 4;
    default:
      return 5;
  }
}

}  // namespace

void S009BonusItem::SetKind(ItemType type, std::uint64_t value) {
  this->type = type;
  this->value = value;
  goHit->setActive(false);
  for (const auto& prize : arrPrizes) prize->setActive(false);

  prize_ = arrPrizes.at(pictureOf(type));
  prize_->setActive(true);
  // A picture without such a text is left as it is. Free games show the plain number, other prizes
  // the value times the bet.
  if (const auto text = partOf<engine::Text>(prize_->object(), "Prize/Text")) {
    text->set(type == ItemType::FreeSpin ? std::to_string(value)
                                         : Util::ShortFormatNumber(value * slotInfo().Bet, 4));
  }
}

void S009BonusItem::Reveal() {
  goHit->setActive(true);
  prize_->play("02_Reveal");
}

static const engine::Class<S009BonusItem> declared("S009BonusItem", [](auto& c) {
  c.field("arrPrizes", &S009BonusItem::arrPrizes);
  c.field("goHit", &S009BonusItem::goHit);
});

}  // namespace tessarine

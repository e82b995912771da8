/*
 * Adds two free-game messages to the ticker and a timed sequence that puts one of them between two
 * good luck texts. Both messages clear the ticker through HideAll() first, so that they don't
 * overlap. The sequence is a routine whose handle lets it be restarted or stopped.
 */
#include "machines/S003/S003UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S003UIInformation::HideAll() {
  UIInformation::HideAll();
  goFreeGamesBonusText->setActive(false);
  goFreeGamesAwardText->setActive(false);
}

void S003UIInformation::FreeBonus() {
  HideAll();
  goFreeGamesBonusText->setActive(true);
  textBonus->color = color(1);
}

void S003UIInformation::FreeAward() {
  HideAll();
  goFreeGamesAwardText->setActive(true);
  textAward1->color = textAward2->color = color(4);
}

void S003UIInformation::MultiText() {
  // A sequence that is still running has to stop first, or two of them would change the ticker in
  // turn.
  stop(multiText);
  multiText = run(MultiTextEvent());
}

// The bonus text is up from second 1 to second 2.7. The last text stays when the routine has ended
// and isMultiText() is false again.
engine::Routine S003UIInformation::MultiTextEvent() {
  GoodLuck();
  co_await engine::seconds(1);
  FreeBonus();
  co_await engine::seconds(1.7f);
  GoodLuck();
}

void S003UIInformation::MultiTextCheck() {
  stop(multiText);
  HideAll();
}

void S003UIInformation::ShowWinPayLine(const std::string& format, int line, std::uint64_t coins, int length,
                                       bool hasCurrency) {
  singleLine(fmt::format(fmt::runtime(format), line, Util::ShortFormatNumber(coins, length, hasCurrency)));
}

static const engine::Class<S003UIInformation, UIInformation> declared("S003UIInformation", [](auto& c) {
  c.field("goFreeGamesBonusText", &S003UIInformation::goFreeGamesBonusText);
  c.field("goFreeGamesAwardText", &S003UIInformation::goFreeGamesAwardText);
  c.field("textBonus", &S003UIInformation::textBonus);
  c.field("textAward1", &S003UIInformation::textAward1);
  c.field("textAward2", &S003UIInformation::textAward2);
});

}  // namespace tessarine

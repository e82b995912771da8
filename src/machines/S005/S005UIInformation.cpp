/*
 * Writes this machine's own lines on the ticker: the hint to stop, the news from the cases, and
 * the bonus totals as they count up. The hint comes late by a timer and the totals run in two
 * counters, so HideAll has to end all three before the base clears the rest.
 */
#include "machines/S005/S005UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S005UIInformation::HideAll() {
  // A hint still waiting would otherwise appear over whatever line comes next.
  cancelLater("PressToStop");
  win_.stop();
  games_.stop();
  UIInformation::HideAll();
}

void S005UIInformation::SpinStarts() {
  GoodLuck();
  // Three seconds into a spin by hand; in auto-play nobody is asked to press.
  if (!slotInfo().IsAutoPlay) callLater("PressToStop", 3);
}

void S005UIInformation::PressToStop() {
  line(aniBlinkText, textBlink, 2, "Press to Stop");
}

void S005UIInformation::PickACase() {
  line(aniBlinkText, textBlink, 1, "PICK A CASE");
}

void S005UIInformation::SoldOut() {
  line(aniBlinkText, textBlink, 4, "SOLD OUT");
}

void S005UIInformation::AwardFreeGames(int freeCount) {
  singleLine(fmt::format("Free Game Awarded: +{}", freeCount), 3);
}

void S005UIInformation::ShowBonusCredits(std::uint64_t coins) {
  singleLine("CREDITS: " + Util::ShortFormatNumber(coins, 9), 1);
}

void S005UIInformation::ShowBonusFreeGames(int games) {
  singleLine(fmt::format("FREE GAMES: +{}", games), 3);
}

void S005UIInformation::ShowBonusWinOrFreeCount(std::uint64_t win, int freeCount) {
  // This also stops both counters, so it must come before they are started again.
  HideAll();
  setShown(goMultiLineText, true);
  // Each number runs from the total last told to the new one, and exchange keeps the new one for
  // next time. Going from 3,000 to 8,000 with the free games still at 5, the win counts with its
  // sound and the games stay silent. A fall, as after a reset, is silent too.
  const auto count = [&](CountUp& number, const engine::Ref<engine::Text>& text, std::uint64_t from,
                         std::uint64_t to, const char* sound) {
    number.start(text, {.from = from, .to = to, .digits = totalLength, .sound = from < to ? sound : ""});
  };
  count(win_, textWin, std::exchange(oldWinChip, win), win, "se_wincount");
  count(games_, textCount, static_cast<std::uint64_t>(std::exchange(oldFreeCount, freeCount)),
        static_cast<std::uint64_t>(freeCount), "se_freecount");
}

void S005UIInformation::SkipBonusCount() {
  win_.skip();
  games_.skip();
}

// The number on the board is a second text, kept in step with the one the base writes.
void S005UIInformation::showFreeCount(int count) {
  UIInformation::showFreeCount(count);
  FreeGameNumber->set(std::to_string(count));
}

static const engine::Class<S005UIInformation, UIInformation> declared("S005UIInformation", [](auto& c) {
  c.field("FreeGameNumber", &S005UIInformation::FreeGameNumber);
  c.method("PressToStop", &S005UIInformation::PressToStop);
});

}  // namespace tessarine

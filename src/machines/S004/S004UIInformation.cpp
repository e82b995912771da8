/*
 * Writes the words and numbers of the bonus games and free games on the ticker. Fixed words go
 * straight to singleLine, while wins that rise go through count, where total_ writes them into
 * textSingle. Free games also put their number on a large counter, which showFreeCount keeps in
 * step with the ticker's. oldCandyCount lasts from call to call and decides what is said about
 * candies.
 */
#include "machines/S004/S004UIInformation.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"

#include "foundation/Util.h"
#include "slot/UISpriteNumber.h"

namespace tessarine {

void S004UIInformation::HideAll() {
  // The count stops before the lines are cleared, so that it doesn't write on textSingle
  // afterwards.
  total_.stop();
  UIInformation::HideAll();
}

void S004UIInformation::count(std::uint64_t win, const char* text, float seconds, const std::string& sound) {
  singleLine({});
  total_.start(textSingle, {.to = win, .seconds = seconds, .digits = 9, .text = text, .sound = sound});
}

void S004UIInformation::BonusSpinWin(std::uint64_t win, const std::string& countingSound) {
  count(win, "YOU WON! {}", 1.5f, countingSound);
}

void S004UIInformation::BonusSpinTotalWin(std::uint64_t win, bool isNumberCount) {
  if (isNumberCount) {
    count(win, "TOTAL WIN: {}", 1, {});
  } else {
    // The whole sum at once and without a sound, with the same limit of 9 that count uses.
    singleLine("TOTAL WIN: " + Util::ShortFormatNumber(win, 9));
  }
}

// It rises on the large counter, below words that stay until it has.
void S004UIInformation::CountFreeGames(int freeCount, const std::string& countingSound, bool isLooping,
                                       float duration, float startTime, bool isOnlyCountSound) {
  UIInformation::CountFreeGames(freeCount, countingSound, isLooping, duration, startTime, isOnlyCountSound);
  if (isFreeCount) singleLine(textSingle->text);
}

void S004UIInformation::showFreeCount(int count) {
  // Other lines are cleared only while isFreeCount is not yet set; after that just the numbers
  // change.
  if (!isFreeCount) {
    HideAll();
    goMultiLineText->setActive(true);
  }
  UIInformation::showFreeCount(count);
  SetFreeGameCount(count);
}

void S004UIInformation::SetFreeGameCount(int count) {
  uiFreeGameCountSpriteBig->setActive(true);
  uiFreeGameCountSpriteBig->Show(Util::AddComma(count));
}

// The ticker's goes with its next words.
void S004UIInformation::HideCountSprite(CountType which) {
  // Both bottom and All put out the large counter.
  if (which != CountType::Top) uiFreeGameCountSpriteBig->setActive(false);
}

// The third one wins, which is told elsewhere: the line keeps its words.
void S004UIInformation::ShowAddCandy() {
  ++oldCandyCount;
  singleLine(oldCandyCount == 1   ? "1 Candy collected"
             : oldCandyCount == 2 ? "2 Candies collected"
                                  : textSingle->text,
             1);
}

void S004UIInformation::EndCandy() {
  // Three are taken off instead of starting again at 0, so further candies count towards the next
  // feature: 4 leaves 1, while 2 stays 2.
  if (oldCandyCount > 2) oldCandyCount -= 3;
}

void S004UIInformation::ShowFreeSpin() {
  line(aniBlinkText, textBlink, 1, "collect 3 for another feature.");
}

void S004UIInformation::SelectGameInfomation(int num) {
  // num starts at 1, so 3 gives BOY. With 0 or 9, at() throws.
  static constexpr std::array names{"WHEEL", "GIRL", "BOY", "STEPMOTHER", "DAD", "WITCH", "BIRD", "FREE"};
  singleLine(names.at(num - 1) + std::string("  BONUS!"));
}

void S004UIInformation::ShowDadGameInfomation(int spinCount) {
  singleLine(fmt::format("Dad spin {} of 4", spinCount), 2);
}

void S004UIInformation::ShowPigeonGameInformation(int spinCount) {
  singleLine(fmt::format("{} Free spins remaining", spinCount), 2);
}

static const engine::Class<S004UIInformation, UIInformation> declared("S004UIInformation", [](auto& c) {
  c.field("uiFreeGameCountSpriteBig", &S004UIInformation::uiFreeGameCountSpriteBig);
  c.method("SetFreeGameCount", &S004UIInformation::SetFreeGameCount);
  c.method("ShowFreeSpin", &S004UIInformation::ShowFreeSpin);
  c.method("ShowBonusGameInformation", &S004UIInformation::ShowBonusGameInformation);
});

}  // namespace tessarine

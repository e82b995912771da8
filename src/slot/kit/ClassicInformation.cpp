/*
 * Shows a classic machine's wins and words, counts amounts up and calls back when a counted win is
 * done. Most methods extend those of UIInformation, and the amounts of single wins also go to the
 * optional winChipText. The total of free spins runs through total_, which HideAll() stops.
 * SpinWin() keeps one callback, which runs when the count is over or is dropped by
 * SkipInformation().
 */
#include "slot/kit/ClassicInformation.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void ClassicInformation::created() {
  UIInformation::created();
  goSingleLineText = find("SingleLineText_");
  textSingle = partOf<engine::Text>(object(), "SingleLineText_/Text");
  // Without a text of its own the win shares the single line. writeFreeWin() later compares the
  // two pointers to tell which case it has.
  if (!textWin) {
    goMultiLineText = goSingleLineText;
    textWin = textSingle;
  }
  setShown(SkipPopup, false);
}

void ClassicInformation::HideAll() {
  total_.stop();
  if (ani_multiply) ani_multiply->setActive(false);
  UIInformation::HideAll();
}

void ClassicInformation::SpinStarts() {
  UIInformation::SpinStarts();
  // While free games remain, the amount beside the bar isn't reset between their spins.
  if (!slotInfo().IsRemainFreeGames()) SetWinChip(0);
}

template <class F>
void ClassicInformation::say(Message message, F&& words) {
  const bool others = isStill;
  // Only the message named in `apart` gets the opposite of isStill, and the old value returns
  // afterwards. With isStill true and Jackpot apart, Jackpot() runs with false and
  // Congratulations() with true.
  if (message == apart) isStill = !others;
  words();
  isStill = others;
}

void ClassicInformation::Congratulations(float delay) {
  say(Message::Congratulations, [&] { UIInformation::Congratulations(delay); });
}

void ClassicInformation::Jackpot() {
  say(Message::Jackpot, [&] { UIInformation::Jackpot(); });
}

void ClassicInformation::SetWinChip(std::uint64_t win) {
  if (winChipText) winChipText->set(Util::ShortFormatNumber(win, 11));
}

// ---- a counted win ----

void ClassicInformation::SpinWin(std::uint64_t win, float duration, bool isNumberCount,
                                 const std::string& countingSound, engine::Callback<> callback) {
  if (!isNumberCount) {
    SpinWin(win, false, countingSound);
    return;
  }
  this->callback = std::move(callback);
  countSpinWin(win, duration, countingSound);
}

void ClassicInformation::spinWinCounted() {
  engine::runOnce(callback);
}

void ClassicInformation::SkipInformation() {
  // The counting stops before the final amount is written, or a later step could write over it.
  stop("UpdateSpinWin");
  isSpinWin = false;
  callback = {};
  writeSpinWin(winChip, false);
  stopSound(countingSound);
}

void ClassicInformation::writeSpinWin(std::uint64_t coins, bool counts) {
  UIInformation::writeSpinWin(coins, counts);
  if (winChipText) winChipText->set(Util::CountedNumber(coins, 11, counts));
}

// The line that all share has better things to say than that nothing has been won yet.
void ClassicInformation::writeFreeWin(std::uint64_t coins, bool counts) {
  if (textWin != textSingle) {
    UIInformation::writeFreeWin(coins, counts);
  } else if (coins > 0) {
    writeSpinWin(coins, counts);
  }
}

void ClassicInformation::FreeWin(std::uint64_t win, const std::string& countingSound) {
  singleLine({});
  UIInformation::FreeWin(win, countingSound);
}

void ClassicInformation::SkipFreeWin() {
  if (!isFreeWin) return;
  // With winChip at 500 and oldWinChip at 300 the line tells 200. The base class's writeSpinWin()
  // is named outright below, so that winChipText isn't set to this part of the total.
  const std::uint64_t added = winChip - oldWinChip;
  UIInformation::SkipFreeWin();
  UIInformation::writeSpinWin(added, false);
}

void ClassicInformation::TotalWin(CountUp::Data data) {
  singleLine({});
  // The caller chooses amount, time, words and sound. These four fields belong to the bar, and
  // whatever the caller put in them is replaced.
  data.digits = 9;
  data.plain = winChipText;
  data.doubles = myInfo().UseItemBooster();
  data.badge = ani_multiply;
  total_.start(textSingle, std::move(data));
}

// ---- hints ----

void ClassicInformation::ShowSkipPopup(bool isAuto) {
  skipText->set(isAuto ? "Tap 'AUTO' to skip" : "Tap 'SPIN' to skip");
  setShown(SkipPopup, true);
}

void ClassicInformation::HideSkipPopup() {
  setShown(SkipPopup, false);
}

static const engine::Class<ClassicInformation, UIInformation> declared("ClassicInformation", [](auto& c) {
  c.field("apart", &ClassicInformation::apart);
  c.field("SkipPopup", &ClassicInformation::SkipPopup);
  c.field("skipText", &ClassicInformation::skipText);
  c.field("winChipText", &ClassicInformation::winChipText);
  c.field("ani_multiply", &ClassicInformation::ani_multiply);
});

}  // namespace tessarine

/*
 * Puts messages and win amounts on a ticker and counts its numbers frame by frame in coroutines.
 * Messages go through line() or singleLine(), which hide the four parts before one is shown. Flags
 * such as isCheckPressSpin, isSpinWin and isFreeCount keep the loops alive, so clearing one ends
 * its loop at the next step. The free games' numbers come in pairs: a count eases from the old
 * value to the new one, and its end makes the two equal. created() looks up the parts, so it has
 * to run before anything can show.
 */
#include "slot/UIInformation.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

enum Colors { WelcomeColor, NewsColor, PressSpinColor };

void play(const std::string& sound, bool loops) {
  if (!sound.empty()) SoundManager::Instance().Play(sound, loops);
}

// Counts arrive after a second, however long they last.
void advance(float& timer, float duration) {
  // The cap makes the last step land exactly on the duration: 1.45 + 0.1 with a duration of 1.5
  // gives 1.5, and the loops' test `timer < duration` then fails.
  timer = std::min(timer + engine::Clock::delta(), duration);
}

}  // namespace

void UIInformation::created() {
  aniMoveText = partOf<engine::ClipPlayer>(object(), "MoveText");
  textMove = partOf<engine::Text>(object(), "MoveText/Text");
  aniBlinkText = partOf<engine::ClipPlayer>(object(), "BlinkText");
  textBlink = partOf<engine::Text>(object(), "BlinkText/Text");
  goMultiLineText = find("MultiLineText");
  textWin = partOf<engine::Text>(object(), "MultiLineText/Text(win)");
  textCount = partOf<engine::Text>(object(), "MultiLineText/Text(count)");
  aniTextCount = partOf<engine::ClipPlayer>(object(), "MultiLineText/Text(count)");
  goSingleLineText = find("SingleLineText");
  textSingle = partOf<engine::Text>(object(), "SingleLineText/Text");
}

// Flags and routines are left as they are, so a running count goes on writing to its label while
// that is hidden.
void UIInformation::HideAll() {
  if (aniMoveText) aniMoveText->setActive(false);
  if (aniBlinkText) aniBlinkText->setActive(false);
  setShown(goMultiLineText, false);
  setShown(goSingleLineText, false);
}

// An index past the end of arrColor gives a default colour, so a ticker with a short list still
// shows its lines.
engine::Color UIInformation::color(int index) const {
  return index < static_cast<int>(arrColor.size()) ? arrColor[index] : engine::Color{};
}

// ---- lines ----

void UIInformation::line(const engine::Ref<engine::ClipPlayer>& part, const engine::Ref<engine::Text>& label,
                         int colorIndex, const std::string& text) {
  // A still ticker uses neither the part nor its label, and the message takes the place of
  // whatever the single line showed.
  if (isStill) {
    singleLine(text, colorIndex);
    return;
  }
  // Without a label the ticker keeps showing what it has, because HideAll() comes after this test.
  if (!label) return;
  HideAll();
  label->color = color(colorIndex);
  label->set(text);
  part->setActive(true);
  part->play();
}

void UIInformation::Welcome() {
  line(aniMoveText, textMove, WelcomeColor, welcomeText);
  CheckPressSpinToPlay(true, 5);
}

void UIInformation::Congratulations(float delay) {
  line(aniMoveText, textMove, NewsColor, "Congratulations!!!");
  if (delay > 0) CheckPressSpinToPlay(true, delay);
}

void UIInformation::PressSpin() {
  line(aniBlinkText, textBlink, PressSpinColor, "Press Spin to Play");
}

void UIInformation::GoodLuck() {
  line(aniBlinkText, textBlink, NewsColor, "GOOD LUCK!");
}

void UIInformation::Jackpot() {
  line(aniBlinkText, textBlink, NewsColor, "UNBELIEVABLE!");
}

void UIInformation::CheckPressSpinToPlay(bool isCheck, float delay) {
  // The same request made again leaves the running wait alone. Asked for 5 seconds twice, two
  // seconds apart, the prompt still comes 5 seconds after the first call. Another delay, or a wait
  // that was called off, starts afresh.
  const bool waits = isCheckPressSpin && pressSpin_.running() && delay == promptDelay_;
  isCheckPressSpin = isCheck;
  if (!isCheck || waits) return;
  stop(pressSpin_);  // another wait ends the one before it
  promptDelay_ = delay;
  pressSpin_ = run(UpdatePressSpin(delay));
}

engine::Routine UIInformation::UpdatePressSpin(float duration) {
  waitingTimer = 0;
  while (isCheckPressSpin && waitingTimer < duration) {
    waitingTimer += engine::Clock::delta();
    co_await engine::nextFrame();
  }
  // The loop also ends when the flag was cleared, and then no prompt may follow.
  if (isCheckPressSpin) PressSpin();
  isCheckPressSpin = false;
  waitingTimer = 0;
}

// ---- wins ----

void UIInformation::singleLine(const std::string& text, int colorIndex) {
  if (!textSingle) return;
  HideAll();
  setShown(goSingleLineText, true);
  textSingle->color = color(colorIndex);
  textSingle->set(text);
}

void UIInformation::SpinWin(std::uint64_t win, bool isNumberCount, const std::string& countingSound) {
  if (isNumberCount) {
    countSpinWin(win, 1, countingSound);
    return;
  }
  winChip = win;
  // The line is shown empty and writeSpinWin() fills it, so an override of that one method decides
  // the wording both at rest and while counting.
  singleLine({});
  writeSpinWin(win, false);
}

void UIInformation::writeSpinWin(std::uint64_t coins, bool counts) {
  if (textSingle) textSingle->set("YOU WON! " + Util::CountedNumber(coins, 9, counts));
}

void UIInformation::writeFreeWin(std::uint64_t coins, bool counts) {
  if (textWin) textWin->set(Util::CountedNumber(coins, totalLength, counts));
}

void UIInformation::countSpinWin(std::uint64_t win, float seconds, const std::string& sound) {
  // Set before the test below, so the amount is kept even if the count is left out.
  winChip = win;
  if (!object().activeInScene() || !textSingle) {  // nobody sees it count
    spinWinCounted();
    return;
  }
  singleLine({});
  isSpinWin = true;
  timer = 0;
  duration = seconds;
  countingSound = sound;
  // A count still running is stopped first, since two would both advance `timer`.
  stop("UpdateSpinWin");
  run("UpdateSpinWin");
}

engine::Routine UIInformation::UpdateSpinWin() {
  timer = 0;
  play(countingSound, true);
  while (isSpinWin && timer < duration) {
    advance(timer, duration);
    writeSpinWin(Util::EaseLinear(std::uint64_t{0}, winChip, timer), true);
    co_await engine::nextFrame();
  }
  // Reached at the full time and also when isSpinWin was cleared early. Either way the exact
  // amount is written, the sound ends and spinWinCounted() is told.
  isSpinWin = false;
  timer = 0;
  writeSpinWin(winChip, false);
  stopSound(countingSound);
  spinWinCounted();
}

void UIInformation::ShowWinPayLine(const std::string& strInfo, int iWinLine, std::uint64_t uWinMoney,
                                   int length, bool) {
  // strInfo is a format for two values, the line and the shortened amount, as in "Line {} pays
  // {}". It is parsed at run time, so a malformed one throws here.
  singleLine(fmt::format(fmt::runtime(strInfo), iWinLine, Util::ShortFormatNumber(uWinMoney, length)));
}

// ---- free games ----

void UIInformation::InitFreeGames(std::uint64_t won) {
  // Both halves of each pair are set alike, so a first FreeWin() counts up from `won` and not from
  // an earlier round.
  oldFreeCount = freeCount = 0;
  oldWinChip = winChip = won;
  writeFreeWin(winChip, false);
}

void UIInformation::showFreeCount(int count) {
  textCount->set(Util::AddComma(count));
}

void UIInformation::CountFreeGame(int count) {
  if (!object().activeInScene() || !textCount) return;
  HideAll();
  setShown(goMultiLineText, true);
  showFreeCount(count);
  // Both are set before the flag is cleared: a routine that still runs calls endFreeCount() as it
  // leaves, which then writes this same count.
  oldFreeCount = freeCount = count;
  isFreeCount = false;  // one that still runs ends here
  if (aniTextCount) aniTextCount->play();
}

void UIInformation::CountFreeGames(int freeCount, const std::string& countingSound, bool isLooping,
                                   float duration, float startTime, bool isOnlyCountSound) {
  if (!textCount) return;
  HideAll();
  setShown(goMultiLineText, true);
  // oldCount is the number last seen. Starting it at the old count keeps the clip and the sound
  // quiet until the number really changes.
  oldCount = oldFreeCount;
  this->freeCount = freeCount;
  isFreeCount = true;
  stop(freeCounting_);
  freeCounting_ = run(UpdateFreeCount(countingSound, isLooping, duration, startTime, isOnlyCountSound));
  if (!freeCounting_.running()) endFreeCount();  // nobody sees it count
}

// The sound's name is taken by value, because the routine outlives the call and a reference could
// dangle after the first co_await.
engine::Routine UIInformation::UpdateFreeCount(std::string countingSound, bool isLooping, float duration,
                                               float startTime, bool isOnlyCountSound) {
  float passed = 0;  // a win may be counted meanwhile
  isOneTimeSoundPlay = true;
  while (isFreeCount && passed < duration) {
    advance(passed, duration);
    // One sound for the whole count, begun once at startTime and only if the number rises. With
    // isOnlyCountSound a sound is played at the changes of the number instead.
    if (isOneTimeSoundPlay && !isOnlyCountSound && passed >= startTime) {
      isOneTimeSoundPlay = false;
      if (oldFreeCount < freeCount) play(countingSound, isLooping);
    }
    const int count = Util::EaseLinear(oldFreeCount, freeCount, passed);
    showFreeCount(count);
    // From 5 to 8 the clip plays at most three times, however many frames the count takes.
    if (count != oldCount) {
      if (aniTextCount) aniTextCount->play();
      oldCount = count;
      if (isOnlyCountSound) play(countingSound, false);
    }
    co_await engine::nextFrame();
  }
  endFreeCount();
  if (!isOnlyCountSound) stopSound(countingSound);
}

void UIInformation::endFreeCount() {
  isFreeCount = false;
  oldFreeCount = freeCount;
  showFreeCount(freeCount);
}

void UIInformation::FreeWin(std::uint64_t win, const std::string& countingSound) {
  if (!textWin) return;
  HideAll();
  setShown(goMultiLineText, true);
  // The stay is twice as long when a booster is in use and no free games are left.
  duration = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames() ? 3.0f : 1.5f;
  this->countingSound = countingSound;
  // Nothing won: the panel is shown with the total it had, and a count that runs goes on.
  if (win == 0) return;
  // `win` is the new total, not an addition. If a count from 100 to 300 is cut short by a total of
  // 500, the next one starts at 300.
  if (isFreeWin) oldWinChip = winChip;  // it never falls
  winChip = win;
  if (!object().activeInScene()) {
    endFreeWin();
    return;
  }
  isFreeWin = true;
  stop("UpdateFreeWin");
  run("UpdateFreeWin");
}

engine::Routine UIInformation::UpdateFreeWin() {
  timer = 0;
  while (isFreeWin && timer < duration) {
    advance(timer, duration);
    writeFreeWin(Util::EaseLinear(oldWinChip, winChip, timer), true);
    co_await engine::nextFrame();
  }
  endFreeWin();
}

void UIInformation::SkipFreeWin() {
  // Stopped before the total is written, so that no later step can put a smaller amount over it.
  stop("UpdateFreeWin");
  endFreeWin();
  stopSound(countingSound);
}

void UIInformation::endFreeWin() {
  isFreeWin = false;
  timer = 0;
  // The next count starts where this one ended.
  oldWinChip = winChip;
  writeFreeWin(winChip, false);
}

// run() and stop() are given the routines' names as text, so the names here must match those in
// countSpinWin(), FreeWin() and SkipFreeWin().
static const engine::Class<UIInformation> declared("UIInformation", [](auto& c) {
  c.field("welcomeText", &UIInformation::welcomeText);
  c.field("isStill", &UIInformation::isStill);
  c.field("arrColor", &UIInformation::arrColor);
  c.routine("UpdateSpinWin", &UIInformation::UpdateSpinWin);
  c.routine("UpdateFreeWin", &UIInformation::UpdateFreeWin);
});

}  // namespace tessarine

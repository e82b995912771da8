/*
 * Writes the bottom bar and counts the credits from OldChip, the balance shown, to Chip(), the
 * true one. The Update methods for credits decide where a count begins, and start() replaces a
 * running count with the new routine. countTo() does the steps for the routines here, and finish()
 * makes the two balances equal again. isShowWinCredits is true while a count runs and is tested at
 * each step.
 */
#include "slot/UINumber.h"

#include <algorithm>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

void write(const engine::Ref<engine::Text>& label, std::string text) {
  if (label) label->set(std::move(text));
}

bool boosterCounts() {
  return myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames();
}

}  // namespace

void UINumber::created() {
  // Texts already assigned are kept, and the rest are searched for by name.
  if (!textLine) textLine = partOf<engine::Text>(object(), "Line");
  if (!textBet) textBet = partOf<engine::Text>(object(), "Bet");
  if (!textTotalBet) textTotalBet = partOf<engine::Text>(object(), "TotalBet");
  if (!textCredits) textCredits = partOf<engine::Text>(object(), "Credits");
  if (!textAddCredits) textAddCredits = partOf<engine::Text>(object(), "Credits/Text(AddChip)");
}

// A count ends with its routine: nobody else would clear what it has set.
void UINumber::hidden() {
  endCount();
  finish();
}

void UINumber::Set() {
  // 20 lines on 2 reel sets are shown as 40.
  write(textLine, std::to_string(slotInfo().PayLines * slotInfo().ReelSets));
  ClassicSet();
}

void UINumber::ClassicSet() {
  UpdateBet();
  myInfo().OldChip = myInfo().Chip();
  SetCredits(myInfo().Chip(), chipLenght);
}

void UINumber::SetLenght(int bet, int total, int chip) {
  // New lengths take effect when a number is next written, as nothing is redrawn here.
  betLenght = bet;
  totalBetLenght = total;
  chipLenght = chip;
}

void UINumber::UpdateBet() {
  SlotInfo& info = slotInfo();
  info.Bet = info.GetBet();
  SetBet(info.Bet, betLenght);
  info.TotalBet = info.GetTotalBet();
  SetTotalBet(info.TotalBet, totalBetLenght);
}

void UINumber::SetBet(std::uint64_t bet, int) {
  write(textBet, Util::ShortFormatNumber(bet, betLenght));
}

void UINumber::SetTotalBet(std::uint64_t totalBet, int) {
  write(textTotalBet, Util::ShortFormatNumber(totalBet, totalBetLenght));
}

void UINumber::SetCredits(std::uint64_t chip, int) {
  write(textCredits, Util::Long_ShortFormatNumber(chip, chipLenght));
}

// ---- credits ----

void UINumber::UpdateBettingCredits() {
  // Ends a running count at its next step. Its finish() then does nothing, so the lowered credits
  // stay.
  isShowWinCredits = false;
  MyInfo& player = myInfo();
  // The amounts are unsigned, and the minimum keeps them from wrapping: 1000 with a bet of 50
  // shows 950, and 300 with a bet of 500 shows 0.
  player.OldChip = player.Chip() - std::min(player.Chip(), slotInfo().TotalBet);
  SetCredits(player.OldChip, chipLenght);
}

void UINumber::UpdateWinCredits(const std::string& countingSound) {
  // No second start while a count runs, nothing to do if the balance hasn't grown, and no count
  // until the free games are over.
  if (isShowWinCredits || myInfo().OldChip >= myInfo().Chip() || slotInfo().IsRemainFreeGames()) return;
  start(countingSound, [this] { return myInfo().UseItemBooster() ? countBooster(false) : countWin(); });
}

void UINumber::UpdateReviewCredits() {
  // Cleared so that UpdateWinCredits() doesn't turn back at its first test. A routine still
  // running is stopped by start().
  isShowWinCredits = false;
  UpdateWinCredits({});
}

void UINumber::UpdateBuyCredits(const std::string& countingSound) {
  const MyInfo& player = myInfo();
  if (player.OldChip >= player.Chip()) return;
  write(textAddCredits, "+" + Util::ShortFormatNumber(player.Chip() - player.OldChip, 15));
  if (textCredits) {
    if (const auto clips = textCredits->get<engine::ClipPlayer>()) clips->play("ChipText");
  }
  start(countingSound, [this] { return countWin(); });
}

void UINumber::UpdatePopupGetChip(std::uint64_t getchip) {
  if (isShowWinCredits) return;
  // The coins are already in the balance, so the shown one is set back by them: with 1200 and 200
  // just received, the count runs from 1000.
  myInfo().OldChip = myInfo().Chip() - std::min(myInfo().Chip(), getchip);
  start({}, [this] { return countPopup(); });
}

void UINumber::LowerCredits() {
  // Only lowers the display. A smaller shown balance is left for a count to raise.
  if (myInfo().OldChip <= myInfo().Chip()) return;
  myInfo().OldChip = myInfo().Chip();
  SetCredits(myInfo().Chip(), chipLenght);
}

void UINumber::UpdateWinCreditsSkip() {
  if (!isShowWinCredits) return;
  // With a booster the skip passes over the first half only, and what the booster adds is still
  // counted.
  if (boosterCounts()) {
    start(countingSound, [this] { return countBooster(true); });
  } else {
    endCount();
    finish();
  }
}

// One count at a time: two would share the timer and run twice as fast.
void UINumber::start(const std::string& sound, const std::function<engine::Routine()>& count) {
  // Must come before countingSound changes, because it stops the old sound by that name.
  endCount();
  countingSound = sound;
  // Raised before the routine is run, whose loop would otherwise end at once.
  isShowWinCredits = true;
  count_ = run(count());
  // Where the routine can't run, as on a hidden bar, the true balance is written straight away.
  if (!count_.running()) finish();
}

void UINumber::endCount() {
  if (!count_.running()) return;
  stop(count_);
  stopSound(countingSound);
  chipCount_.release();
}

void UINumber::finish() {
  // A count called off by clearing the flag ends here without effect, which keeps the balance that
  // UpdateBettingCredits() has set.
  if (!isShowWinCredits) return;
  isShowWinCredits = false;
  timer = 0;
  myInfo().OldChip = myInfo().Chip();
  SetCredits(myInfo().Chip(), chipLenght);
}

engine::Routine UINumber::countTo(std::uint64_t end, float seconds) {
  timer = 0;
  while (isShowWinCredits && timer < seconds) {
    timer = std::min(timer + engine::Clock::delta(), seconds);
    // OldChip stays at the start of the count throughout. The timer itself is the progress, so
    // from 1000 to 1200 the credits show 1100 after half a second, whatever `seconds` is.
    SetCredits(Util::EaseLinear(myInfo().OldChip, end, timer), chipLenght);
    co_await engine::nextFrame();
  }
}

engine::Routine UINumber::countWin() {
  if (!countingSound.empty()) SoundManager::Instance().Play(countingSound, true);
  co_await countTo(myInfo().Chip(), 1.5f);
  stopSound(countingSound);
  finish();
}

engine::Routine UINumber::countPopup() {
  PlayCouningSound();
  SoundManager::Instance().PlayLocal("se_credits", false);
  co_await countTo(myInfo().Chip(), 1);
  StopCouningSound();
  finish();
}

// The player sees the win itself arrive, and after a pause what the booster adds to it.
engine::Routine UINumber::countBooster(bool skipFirstHalf) {
  // Half of the rise is the win itself and half the booster's share: from 1000 to 1400 the middle
  // is 1200.
  const std::uint64_t middle = myInfo().OldChip + (myInfo().Chip() - myInfo().OldChip) / 2;
  m_fDurationTime = skipFirstHalf ? 2.5f : 1.3f;
  m_fDelayTime = skipFirstHalf ? 0.7f : 1.0f;
  if (skipFirstHalf) {
    SetCredits(middle, chipLenght);
  } else {
    PlayCouningSound();
    SoundManager::Instance().PlayLocal("se_credits", false);
    co_await countTo(middle, m_fDurationTime);
  }
  StopCouningSound();
  // The flag was cleared during the first half, so OldChip may have been set anew and must not be
  // overwritten with the middle.
  if (!isShowWinCredits) co_return;
  // The second countTo() starts from OldChip, so it has to be the middle by then.
  myInfo().OldChip = middle;
  co_await engine::seconds(m_fDelayTime);
  PlayCouningSound();
  co_await countTo(myInfo().Chip(), m_fDurationTime);
  StopCouningSound();
  finish();
}

static const engine::Class<UINumber> declared("UINumber", [](auto& c) {
  c.field("textLine", &UINumber::textLine);
  c.field("textBet", &UINumber::textBet);
  c.field("textTotalBet", &UINumber::textTotalBet);
  c.field("textCredits", &UINumber::textCredits);
  c.field("textAddCredits", &UINumber::textAddCredits);
});

}  // namespace tessarine

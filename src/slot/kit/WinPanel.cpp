/*
 * Shows a win in a panel and counts its text up to the amount. The ways to show one differ in the
 * badge, the sound and how the amount is found, but they all end in count(), which opens the panel
 * and starts the counter. It also keeps the amount and its digits, from which WinCountSkip writes
 * the final text at once.
 */
#include "slot/kit/WinPanel.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"

namespace tessarine {
namespace {

std::uint64_t coins(WinType winType, std::uint64_t lineBet, std::uint64_t dividend) {
  // Below Jackpot the dividend multiplies the line bet: 200 and 15 give 3000. From Jackpot on it
  // is the amount itself, and the line bet isn't used.
  return winType < WinType::Jackpot ? lineBet * dividend : dividend;
}

}  // namespace

void WinPanel::ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                       const std::string& countingSound, engine::Callback<> callback, int length) {
  // The added 1 is the duration in seconds, and selects the overload that takes one.
  ShowWin(winType, lineBet, dividend, 1, countingSound, std::move(callback), length);
}

void WinPanel::ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, float duration,
                       const std::string& countingSound, engine::Callback<> callback, int length) {
  // Kinds other than these two leave the badge as it was.
  if (winType == WinType::Win || winType == WinType::BonusWin) showBadge(winType == WinType::BonusWin);
  count({.to = coins(winType, lineBet, dividend),
         .seconds = duration,
         .digits = length,
         .sound = countingSound,
         .done = std::move(callback)});
}

void WinPanel::ShowWin(std::uint64_t winChip, const std::string& countingSound, float duration, int length) {
  showBadge(true);
  count({.to = winChip, .seconds = duration, .digits = length, .sound = countingSound});
}

void WinPanel::ShowRelayWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, float duration,
                            const std::string& countingSound, engine::Callback<> callback, bool isBonus,
                            int length) {
  showBadge(isBonus);
  const std::uint64_t amount = coins(winType, lineBet, dividend);
  // Played here instead of by the count, and not at all for an amount of 0.
  if (amount > 0 && !countingSound.empty()) playSound(countingSound);
  count({.to = amount, .seconds = duration, .digits = length, .sound = {}, .done = std::move(callback)});
}

void WinPanel::count(CountUp::Data data) {
  // Both values are read before data is moved into the counter.
  winChip_ = data.to;
  length_ = data.digits;
  goWin->setActive(true);
  count_.start(textWinChip, std::move(data));
}

void WinPanel::showBadge(bool show) {
  if (imageBonus) imageBonus->setActive(show);
}

void WinPanel::WinCountSkip() {
  // Stopped first, since a count still running would write over the final text.
  count_.stop();
  textWinChip->set(Util::ShortFormatNumber(winChip_, length_));
}

void WinPanel::HideWinPopup() {
  goWin->setActive(false);
}

static const engine::Class<WinPanel> declared("WinPanel", [](auto& c) {
  c.field("goWin", &WinPanel::goWin);
  c.field("imageBonus", &WinPanel::imageBonus);
  c.field("textWinChip", &WinPanel::textWinChip);
});

}  // namespace tessarine

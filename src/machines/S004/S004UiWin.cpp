/*
 * Puts up the title that fits the kind of win and then counts the total, through the base class in
 * ShowWin() and with its own count_ in ShowFreeGamesResult().
 */
#include "machines/S004/S004UiWin.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "slot/Pieces.h"

namespace tessarine {

void S004UiWin::showTitle(WinType winType) {
  // Other kinds of win leave both titles as they are.
  if (winType != WinType::Win && winType != WinType::BonusWin) return;
  setShown(Win, winType == WinType::Win);
  if (imageBonus) imageBonus->setActive(winType == WinType::BonusWin);
}

void S004UiWin::ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                        const std::string& countingSound, engine::Callback<> callback, int length) {
  showTitle(winType);
  UIWin::ShowWin(winType, lineBet, dividend, countingSound, std::move(callback), length);
}

void S004UiWin::ShowFreeGamesResult(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                                    engine::Callback<> callback, int length) {
  showTitle(winType);
  goWin->setActive(true);
  const bool doubles = myInfo().UseItemBooster();
  // Without a callback a doubled total hides itself two seconds after the count; a callback from
  // the caller takes that place, and hiding is then up to the caller.
  if (doubles && !callback) callback = {this, [this] { callLater("HideWinPopup", 2); }};
  // Below Jackpot the dividend is a multiple of the line bet, so 30 at 500 counts to 15000; from
  // Jackpot on it is the amount itself.
  count_.start(textWinChip, {.to = winType < WinType::Jackpot ? lineBet * dividend : dividend,
                             .seconds = 0.7f,
                             .digits = length,
                             .doubles = doubles,
                             .badge = ani_multiply,
                             .done = std::move(callback)});
}

static const engine::Class<S004UiWin, UIWin> declared("S004UiWin", [](auto& c) {
  c.field("Win", &S004UiWin::Win);
  c.method("HideWinPopup", &S004UiWin::HideWinPopup);
});

}  // namespace tessarine

/*
 * Keeps the sum won in a draw and shows it as a text that counts up. The sum is exact at once,
 * while the text may lag behind it; they meet again when a later win starts a new count or
 * finish() writes the sum. A draw begins with clear(), adds its wins one by one and ends with
 * UpdateWinResult().
 */
#include "poker/PokerTotal.h"

#include <fmt/format.h>

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"

namespace tessarine {
namespace {

constexpr const char* words = "Total Win : {}";

}  // namespace

void PokerTotal::write(std::uint64_t coins) {
  m_ulWinAccMoneyOld = coins;
  m_oTotalWinText->set(fmt::format(fmt::runtime(words), Util::ShortFormatNumber(coins, 15)));
}

void PokerTotal::hide() {
  count_.stop();
  m_oTotalWinText->setActive(false);
}

void PokerTotal::clear() {
  if (m_aniNormal2xBoosterMultiply) m_aniNormal2xBoosterMultiply->setActive(false);
  m_ulWinAccMoney = 0;
  finish();
}

// A win that comes during a count is counted with the next one.
void PokerTotal::add(std::uint64_t coins) {
  m_ulWinAccMoney += coins;
  // If 30 comes while 50 is being counted, the sum is 80 but the text stops at 50; a further 20
  // after that count runs from 50 to 100.
  if (count_.runs()) return;
  count_.start(m_oTotalWinText,
               {.from = m_ulWinAccMoneyOld, .to = m_ulWinAccMoney, .seconds = 0.1f, .text = words});
  m_ulWinAccMoneyOld = m_ulWinAccMoney;
}

void PokerTotal::finish() {
  count_.stop();
  m_oTotalWinText->setActive(true);
  write(m_ulWinAccMoney);
}

void PokerTotal::UpdateWinResult() {
  finish();
  if (!myInfo().UseItemBooster()) return;
  if (m_aniNormal2xBoosterMultiply) {  // beside the doubled total, as wide as it will be
    const std::string doubled =
        fmt::format(fmt::runtime(words), Util::ShortFormatNumber(2 * m_ulWinAccMoney, 15));
    // A text of 20 characters puts the badge at 20 * 12 - 115 = 125.
    m_aniNormal2xBoosterMultiply->object().setX(static_cast<float>(doubled.size()) * 12 - 115);
  }
  count_.start(m_oTotalWinText, {.from = m_ulWinAccMoney,
                                 .to = m_ulWinAccMoney,
                                 .seconds = 1.6f,
                                 .text = words,
                                 .sound = {},
                                 .doubles = true,
                                 .badge = m_aniNormal2xBoosterMultiply});
}

static const engine::Class<PokerTotal> declared("PokerTotal", [](auto& c) {
  c.field("m_oTotalWinText", &PokerTotal::m_oTotalWinText);
  c.field("m_aniNormal2xBoosterMultiply", &PokerTotal::m_aniNormal2xBoosterMultiply);
});

}  // namespace tessarine

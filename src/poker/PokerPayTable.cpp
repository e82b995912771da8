/*
 * Fills the pay table for the current machine and bet, and counts how often each hand has won.
 * Init reads titles and dividends by ranking, and the rows and the words for a winning hand are
 * looked up from these. Ranking 1 is the jackpot, which has a board of its own, while ranking 2
 * belongs to row 0, ranking 3 to row 1 and so on. SetJokboUI raises the counts until JokboUIClear
 * starts them again. Meanwhile step alternates two jackpot titles.
 */
#include "poker/PokerPayTable.h"

#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "shell/Tween.h"
#include "slot/MachineData.h"
#include "slot/Pieces.h"
#include "slot/RecvHandInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

constexpr int jackpot = 1;           // its ranking
constexpr int firstRow = 2;          // the ranking on the first row
constexpr float titleSeconds = 10;   // of each title of the jackpot
constexpr float fadeSeconds = 0.2f;  // of its celebration, when the next deal comes

std::string money(double coins) {
  return Util::ShortFormatNumber(coins, 4);
}

// A new text swells for a moment. At rest these texts have their full size.
void pop(const engine::Text& text, float up, float down) {
  // The tween before is stopped, and the new one ends at a scale of 1, so quick repeats don't add
  // up.
  KillTween(text.object());
  AddTween(text.object(), TweenScale(1.05f, 1.15f, 1, up).Next(TweenScale(1, 1, 1, down)));
}

}  // namespace

void PokerPayTable::Init(int game) {
  const auto& titles = m_oJakckptUI.arrJackpotTitle;
  for (std::size_t i = 1; i < titles.size(); ++i) titles[i]->setActive(false);
  shownTitle_ = titles.at(0);
  // Title 0 is the common one, so game 0 takes title 1. An index past the end throws.
  otherTitle_ = titles.at(static_cast<std::size_t>(game) + 1);
  timer_ = -titleSeconds;  // the common one stays twice as long at first
  // The rows have to be read first, since clearing writes the titles and pays from them.
  ReadGameJokboJson();
  JokboUIClear();
}

void PokerPayTable::ReadGameJokboJson() {
  m_dicJokboInfo.clear();
  readMachineData("gamejokbo", "PokerPayTable:: ", "PokerPayTable:: ", [this](const engine::Json& tables) {
    // A row holds the ranking, the title and the dividend. If a ranking comes twice, the later row
    // stays.
    for (const engine::Json& row : tables.at(std::to_string(myInfo().SlotIndex)).entries())
      m_dicJokboInfo[ProcUtil::GetJson_int(row.at(0))] = {row.at(1).asText(),
                                                          ProcUtil::GetJson_double(row.at(2))};
  });
}

void PokerPayTable::step() {
  timer_ += engine::Clock::delta();
  // Starting from -10, the first swap comes after 20 seconds and the later ones after 10.
  if (timer_ <= titleSeconds) return;
  timer_ = 0;
  std::swap(shownTitle_, otherTitle_);
  setShown(otherTitle_, false);
  setShown(shownTitle_, true);
}

// ---- rows ----

const PokerPayTable::info_gamejokbo* PokerPayTable::find(int id) const {
  const auto found = m_dicJokboInfo.find(id);
  return found == m_dicJokboInfo.end() ? nullptr : &found->second;
}

void PokerPayTable::writePay(std::size_t row) {
  // Row 0 asks for ranking 2. A bet of 100 with a dividend of 9 gives 900 before it is shortened,
  // and a ranking without an entry leaves the text blank.
  const info_gamejokbo* hand = find(static_cast<int>(row) + firstRow);
  m_ListGameJokboUI[row].oMoneyText->set(hand ? money(static_cast<double>(slotInfo().Bet) * hand->dDividend)
                                              : "");
}

void PokerPayTable::JokboUIClear() {
  for (std::size_t i = 0; i < m_ListGameJokboUI.size(); ++i) {
    gamejokboui& row = m_ListGameJokboUI[i];
    const info_gamejokbo* hand = find(static_cast<int>(i) + firstRow);
    row.count = 0;
    row.oNumBack->setActive(false);
    row.oTitleBack->setActive(false);
    row.oWinCountText->set({});
    row.oTitleText->set(hand ? hand->strTitle : "");
    writePay(i);
  }
  // The board is drawn from its count alone, so the count is reset before the call.
  m_oJakckptUI.count = 0;
  SetJackpotUI();
}

void PokerPayTable::ChangeJokboInfoMoney() {
  for (std::size_t i = 0; i < m_ListGameJokboUI.size(); ++i) {
    writePay(i);
    // Blank rows don't swell.
    if (find(static_cast<int>(i) + firstRow)) pop(*m_ListGameJokboUI[i].oMoneyText, 0.2f, 0.1f);
  }
}

void PokerPayTable::SetJokboUI(int iJokboIndex) {
  // The index counts from the first row, so the jackpot comes as 1 - 2 = -1. Other values outside
  // the rows are ignored.
  if (iJokboIndex == jackpot - firstRow) {
    ++m_oJakckptUI.count;
    SetJackpotUI();
  } else if (iJokboIndex >= 0 && iJokboIndex < static_cast<int>(m_ListGameJokboUI.size())) {
    gamejokboui& row = m_ListGameJokboUI[iJokboIndex];
    row.oWinCountText->set(std::to_string(++row.count));
    row.oNumBack->setActive(true);
    row.oTitleBack->setActive(true);
    pop(*row.oWinCountText, 0.1f, 0.1f);
  }
}

// ---- jackpot ----

void PokerPayTable::SetJackpotUI() {
  const gamejackpotui& board = m_oJakckptUI;
  const bool isWon = board.count > 0;
  board.oNumParent->setActive(isWon);
  board.oJackpotTitleParent->setPosition({isWon ? 50.0f : 0.0f, 0, 0});
  if (isWon) {
    board.oWinCountText->set(std::to_string(board.count));
    pop(*board.oWinCountText, 0.1f, 0.1f);
  }
  const engine::Ref<engine::Animator> show = board.oAnimation;
  // The active object tells that the celebration is on. A second jackpot then raises the count
  // without starting it again, and a clear without a jackpot has nothing to end.
  if (isWon == show->object().active()) return;
  show->setBool("IsOver", !isWon);
  if (isWon) {
    show->setActive(true);
    show->play("Jackpot_Mask2");
  } else {
    // The object stays on for the fade and is switched off afterwards. The callback holds its own
    // reference to the animator.
    after(show->object(), fadeSeconds, {show.get(), [show] { show->setActive(false); }});
  }
}

// ---- words for a hand that wins ----

std::string PokerPayTable::title(const RecvHandInfo& hand) const {
  const info_gamejokbo* known = find(hand.WK);
  return known ? known->strTitle : "";
}

std::string PokerPayTable::pay(const RecvHandInfo& hand, bool hasMultipliers) const {
  const info_gamejokbo* known = find(hand.WK);
  const std::string coins = Util::ShortFormatNumber(hand.WC, 4);
  // A bet of 100, a dividend of 9 and a CM of 3 read as 900 X 3 = 2700, before shortening. With a
  // CM of 1 or less, or an unknown ranking, only the coins are shown.
  if (!known || !hasMultipliers || hand.CM <= 1) return coins;
  return fmt::format("{} X {} = {}", money(static_cast<double>(slotInfo().Bet) * known->dDividend), hand.CM,
                     coins);
}

static const engine::Class<PokerPayTable> declared("PokerPayTable", [](auto& c) {
  c.field("m_ListGameJokboUI", &PokerPayTable::m_ListGameJokboUI);
  c.field("m_oJakckptUI", &PokerPayTable::m_oJakckptUI);
});

}  // namespace tessarine

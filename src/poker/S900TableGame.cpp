/*
 * Shows a round of video poker with up to 100 hands. The deal turns the player's five cards and
 * opens them for holding; the draw then turns hand after hand, adds the wins to the pay table and
 * the total, and scrolls on page by page. These steps are routines that wait between cards, and a
 * skip sets m_bDrawAniPass, which makes pause() return early so that the same code runs through to
 * the end. hands_ holds the latest answer, and m_iNM carries multipliers from one draw into the
 * next deal. Init() has to come first, since it spawns the hands used by the rest.
 */
#include "poker/S900TableGame.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "poker/PokerPayTable.h"
#include "poker/PokerTotal.h"
#include "poker/S900UIButton.h"
#include "shell/ApplicationManager.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/PayTable.h"
#include "slot/Pieces.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UINumber.h"
#include "slot/UIUserInfo.h"
#include "slot/UIWin.h"

namespace tessarine {
namespace {

constexpr int firstTable = 901, games = 4;  // each game has a plain table and one with multipliers
// The large layout has 33 * 3 = 99 hands, which with the player's own make 100.
constexpr int smallHands = 5, largeRows = 33, handsInRow = 3;
constexpr float rowHeight = 125, contentWidth = 688;
// The first page holds the player's hand and three rows of three, 1 + 9 = 10; a later one holds
// four rows, 12 hands.
constexpr int firstPage = 10, laterPages = 12;  // hands

constexpr int rowsOnPage = 4;
constexpr float firstPageHeight = 561;

// How far up the hands are moved when the last ones are in view. A skip begins its way there at `near`.
struct LastPage {
  int hands;
  float near, end;
};
constexpr LastPage lastPages[] = {{20, 0, -500}, {50, -1061, -1750}, {100, -3061, -3755}};
constexpr LastPage onlyPage{10, 0, 0};

// Numbers of hands without an entry, such as 5, get the page that doesn't move.
const LastPage& lastPage() {
  const auto page = std::find_if(std::begin(lastPages), std::end(lastPages),
                                 [](const LastPage& page) { return page.hands == slotInfo().Hands; });
  return page == std::end(lastPages) ? onlyPage : *page;
}

bool hasPages() {
  return slotInfo().Hands > firstPage;
}

// Of a list of pictures for different tables.
void showOnly(const std::vector<engine::Ref<engine::Object>>& pictures, int index) {
  // An index outside the list, such as -1, hides all of them.
  for (std::size_t i = 0; i < pictures.size(); ++i) setShown(pictures[i], static_cast<int>(i) == index);
}

}  // namespace

// ---- the table ----

void S900TableGame::Init(Slot& slot, int index, int payLines) {
  const int table = myInfo().SlotIndex - firstTable;
  const bool isKnown = table >= 0 && table < 2 * games;
  // Table 906 gives 5, which is game 1 with multipliers. An index outside the eight tables falls
  // back to game 0 without a background or title.
  const int game = isKnown ? table % games : 0;
  m_ePokerType = static_cast<ePokerType>(game);
  m_bMultiPlay = table < 0 || table >= games;
  showOnly(m_arrBackImg, isKnown ? game : -1);
  showOnly(m_arrTitleImg, table);
  ReelMachine::Init(slot, index, payLines);
  PayTable::SetCurrentSlotIndex(myInfo().SlotIndex);
  payTable->Init(game);
  slotInfo().IsClassicSlot = true;
  ApplicationManager::Instance().IsMultiplyLock = false;  // the player may have left in the middle of a hand
  // Needs m_bMultiPlay, which picks the templates. The clearing after it needs the spawned hands,
  // the game for the card backs, and the pay table that has been set up above.
  InitHandGroupLink();
  DealHandClearCheck();
  ChangeHandGroup();
  ChangeState(States::Ready);
}

void S900TableGame::InitHandGroupLink() {
  const auto lay = [this](const engine::Ref<engine::Object>& plain, const engine::Ref<engine::Object>& multi,
                          const engine::Ref<engine::Object>& parent) {
    return spawn(m_bMultiPlay ? *multi : *plain, parent.get());
  };
  const auto own = lay(m_o0CardGroup, m_o0CardGroupMulti, m_oHands0Group);
  own->setPosition({m_bMultiPlay ? -20.0f : 2.0f, 140, 0});
  player_ = PokerHand(own);
  for (int i = 0; i < PokerHand::cards; ++i) {
    // A card without a button is passed over. The index is captured by value, because the press
    // comes long after this loop has ended.
    if (const auto button = player_.card(i)->get<engine::Button>())
      button->add({this, [this, i] { SetHeldHand(i); }});
  }
  const auto group = lay(m_o5CardGroup, m_o5CardGroupMulti, m_oHands5Group);
  for (int i = 1; i < smallHands; ++i) small_.emplace_back(group->find(fmt::format("Hands_{}", i)));
  // Rows are filled in order, so that large_[0] to large_[2] are hands 1 to 3 in the
  // lowest-numbered row, and hand() can find each by its index alone.
  for (int row = 0; row < largeRows; ++row) {
    const auto three = lay(m_o10CardGroup, m_o10CardGroupMulti, m_oHands10);
    three->setY(rowHeight * static_cast<float>(row));
    for (int i = 1; i <= handsInRow; ++i) large_.emplace_back(three->find(fmt::format("Hands_{}", i)));
  }
}

PokerHand& S900TableGame::hand(int index) {
  if (index == 0) return player_;
  // The player's hand is in neither list, hence the - 1: hand 4 of five is small_[3]. An index
  // beyond the layout makes at() throw.
  return (slotInfo().Hands < firstPage ? small_ : large_).at(index - 1);
}

void S900TableGame::ChangeHandGroup() {
  const int hands = slotInfo().Hands;
  const bool isSmall = hands < firstPage;
  m_oHands5->setActive(isSmall);
  m_oHands10->setActive(!isSmall);
  // large_[i] is hand i + 1, so 20 hands show the first 19 entries.
  for (std::size_t i = 0; i < large_.size(); ++i) large_[i].setActive(static_cast<int>(i) + 1 < hands);
  for (const HandsCreatInfo& info : m_arrHandsCreateInfo) {
    // Five hands use the height given for ten. Without a matching entry the size stays as it was.
    if (info.iHandsCount == std::max(hands, firstPage))
      m_oCardContens->setSize({contentWidth, static_cast<float>(info.iHeight)});
  }
}

// Clears without any check of its own; the callers look at m_bNextDealHandsClear first where it
// matters. Both layouts are cleared, since the number of hands may have changed since the last
// draw.
void S900TableGame::DealHandClearCheck() {
  slotInfo().m_arrHeldCheck = {};
  ShowHeldInfo(false);
  m_bNextDealHandsClear = false;
  payTable->JokboUIClear();
  const engine::Picture back = GetCardIndexToSprite(0);
  player_.clear(back);
  for (PokerHand& hand : small_) hand.clear(back);
  for (PokerHand& hand : large_) hand.clear(back);
}

void S900TableGame::ShowHeldInfo(bool shows) {
  m_oCardToHoldInfo->setActive(shows);
  // The total goes whether the hint is shown or hidden; PokerTotal::clear() brings it back at the
  // start of a draw.
  total->hide();
}

void S900TableGame::SetHandsText(int hand) {
  m_oHandsText->set(
      fmt::format("<color=#004CFF>{} </color><color=#FF0000> / {} HANDS</color>", hand, slotInfo().Hands));
}

void S900TableGame::ChangeJokboInfoMoney() {
  payTable->ChangeJokboInfoMoney();
}

void S900TableGame::SetDirectScrollYPos(float y, float seconds) {
  // A tween still running would go on moving the hands away from the new place.
  KillTween(m_oCardContens);
  m_oScrollRect->setVelocity({});  // a flick may still move them
  if (seconds > 0) {
    AddTween(m_oCardContens, TweenMoveLocal(0, y, 0, seconds));
  } else {
    m_oCardContens->setPosition({0, y, 0});
  }
}

engine::Picture S900TableGame::GetCardIndexToSprite(int iCardNum) const {
  constexpr int back = 0, joker = 999, deuce = 2;
  if (iCardNum == back) return m_arrBackCard.at(static_cast<std::size_t>(m_ePokerType));
  if (iCardNum == joker) return m_oJokerCard;
  const std::vector<engine::Picture>* const suits[] = {&m_arrSpadesCard, &m_arrHeartsCard, &m_arrDiamondsCard,
                                                       &m_arrClubsCard};
  // The hundreds give the suit and the rest the rank: 312 is suit 2, diamonds, and rank 12, found
  // at index 11. The joker's 999 would fail the range check, so it is handled above.
  const int suit = iCardNum / 100 - 1, rank = iCardNum % 100;
  if (suit < 0 || suit > 3 || rank < 1 || rank > 13) return nullptr;
  // Relies on the order of ePokerType, in which both games with wild deuces come last.
  if (rank == deuce && m_ePokerType >= ePokerType::DEUCESWILD) return m_arrWildCard.at(suit);
  return suits[suit]->at(static_cast<std::size_t>(rank) - 1);
}

// ---- a round: the deal ----

void S900TableGame::step() {
  ReelMachine::step();
  if (EqualsState(States::Start)) ChangeState(States::Spin);
}

void S900TableGame::Spin() {
  isForcedStopReels = false;
  stopSound("se_reelwin");
  ChangeState(States::Start);
}

void S900TableGame::takeHands() {
  hands_ = DataManager::Instance().GetFirstSpinInfo().m_listRecvHandsInfo;
  // Keeps later indexes within the hands on the table and within m_iNM.
  if (hands_.size() > static_cast<std::size_t>(slotInfo().Hands))
    hands_.resize(static_cast<std::size_t>(slotInfo().Hands));
}

void S900TableGame::OnDealResponseSuccess() {
  takeHands();
  m_bDealCardClickEnable = false;
  SetHandsText(std::min(slotInfo().Hands, firstPage));
  if (m_bMultiPlay) MoveMultiNextHands();
  run(showDeal());
}

engine::Routine S900TableGame::showDeal() {
  if (m_bNextDealHandsClear) {
    DealHandClearCheck();
    co_await engine::seconds(0.3f);
  }
  ChangeState(States::Deal);
  // A copy, because the routine waits between cards and hands_ is replaced by the next answer.
  const RecvHandInfo dealt = hands_.at(0);
  for (int i = 0; i < PokerHand::cards; ++i) {
    if (i > 0) co_await engine::seconds(0.1f);
    player_.turn(i, GetCardIndexToSprite(dealt.HD[i]));
    playSound("03_S1_CARDDRAW1_POKER.ogg");
  }
  if (dealt.WC != 0) showWin(0, dealt);
  if (!slotInfo().IsAutoPlay && !slotInfo().IsRemainFreeGames()) uiButton->ChangeState(UIButton::State::Spin);
  ChangeState(States::DealWait);
  // Cards react to a press only from here until the draw's answer or a failed request.
  m_bDealCardClickEnable = true;
  ShowHeldInfo(true);
}

// The other hands take over what the player holds.
void S900TableGame::SetHeldHand(int iIndex) {
  if (!m_bDealCardClickEnable) return;
  player_.hideWin();
  bool& isHeld = slotInfo().m_arrHeldCheck.at(iIndex);
  isHeld = !isHeld;
  player_.hold(iIndex, isHeld);
  playSound("03_S2_CARD HELD_POKER.ogg");
  // A held card shows its dealt face in all other hands, and a released one shows its back there
  // again. Without a picture for the code the hold still counts, but the other hands stay as they
  // are.
  const engine::Picture face = GetCardIndexToSprite(isHeld ? hands_.at(0).HD[iIndex] : 0);
  if (!face) return;
  for (int i = 1; i < slotInfo().Hands; ++i) hand(i).turn(iIndex, face);
}

// ---- the draw ----

void S900TableGame::OnDrawResponseSuccess() {
  takeHands();
  ShowHeldInfo(false);
  m_bDealCardClickEnable = false;
  // Must be reset before showDraw() starts, or a skip from the last round would remove its waits
  // too.
  m_bDrawAniPass = false;
  m_bNextDealHandsClear = true;
  if (m_bMultiPlay) keepMultipliers();
  uiButton->ChangeState(UIButton::State::HandsSkip);
  // The player can't scroll until endRound() allows it, as PageScroll() reckons from the current
  // position.
  m_oScrollRect->setEnabled(false);
  draw_ = run(showDraw());
}

engine::Routine S900TableGame::showDraw() {
  payTable->JokboUIClear();
  total->clear();
  SetDirectScrollYPos(0, 0);
  if (turnLooseCards()) co_await pause(0.3f);
  int onPage = 0;
  for (int i = 0; i < static_cast<int>(hands_.size()); ++i) {
    const RecvHandInfo result = hands_[i];
    PokerHand& shown = hand(i);
    SetHandsText(i + 1);
    for (int card = 0; card < PokerHand::cards; ++card) {
      shown.turn(card, GetCardIndexToSprite(result.HD[card]));
      shown.judge(card, result.WP[card] == 1);
      if (!m_bDrawAniPass) playSound("03_S1_CARDDRAW2_POKER.ogg");
      co_await pause(0.02f);
    }
    if (m_bMultiPlay) shown.showNext(result.NM, result.CM > 1);
    if (result.WC == 0) {
      shown.hideWin();
    } else {
      showWin(i, result);
      // Rankings start at 1 with the jackpot and rows at 0: ranking 1 gives -1, the jackpot, and
      // ranking 2 gives row 0.
      payTable->SetJokboUI(result.WK - 2);
      total->add(result.WC);
      if (!m_bDrawAniPass) playSound("04_S1_HANDWIN_POKER.ogg");
      co_await pause(0.1f);
    }
    co_await pause(0.1f);
    // With 50 hands the page turns after indexes 9, 21, 33 and 45. The counter starts again at 0
    // each time.
    if (hasPages() && ++onPage == (i < firstPage ? firstPage : laterPages)) {
      onPage = 0;
      co_await PageScroll(i);
    }
  }
  if (m_bDrawAniPass) {
    // Wins that came during a quick count may not be in the text yet, so the whole sum is written
    // now. The wait is a real one, not pause(), and gives the last scroll time to end.
    total->finish();
    co_await engine::seconds(1.5f);
  }
  // Started on its own and not awaited, so that draw_ ends here and a late skip finds nothing
  // running.
  run(endRound());
}

engine::Routine S900TableGame::pause(float seconds) {
  // Without the small margin a wait could last one frame longer. The skip is checked every frame,
  // so it also cuts short a wait that has begun.
  const double end = engine::Clock::now() + seconds - 1e-5;  // frames don't add up exactly
  while (!m_bDrawAniPass && engine::Clock::now() < end) co_await engine::nextFrame();
}

// Held cards go back to their places, the others face down. False when all are held.
bool S900TableGame::turnLooseCards() {
  bool hasTurned = false;
  for (int card = 0; card < PokerHand::cards; ++card) {
    if (player_.isHeld(card)) {
      player_.putBack(card);
    } else {
      player_.turn(card, GetCardIndexToSprite(0));
      hasTurned = true;
    }
  }
  return hasTurned;
}

void S900TableGame::showWin(int index, const RecvHandInfo& result) {
  constexpr std::size_t room = 16;  // letters on the small hands of the large layout
  std::string title = payTable->title(result);
  // Cuts a title of 20 characters to 16 and three dots; one of exactly 16 stays whole.
  if (index > 0 && slotInfo().Hands >= firstPage && title.size() > room)
    title = title.substr(0, room) + "...";
  hand(index).showWin(std::move(title), payTable->pay(result, m_bMultiPlay));
}

// The hands after `i` come into view.
engine::Routine S900TableGame::PageScroll(int i) {
  co_await pause(0.2f);
  if (m_bDrawAniPass) co_return;  // the last page is on its way already
  if (i < firstPage) {
    SetDirectScrollYPos(-firstPageHeight, 0.3f);
  } else {
    // Rounds up to whole rows, four at the most. After index 45 of 50 hands it gives (50 - 45 + 2)
    // / 3 = 2 rows, so from -1561 the target would be -1811, and the end of the last page limits
    // it to -1750.
    const int rows =
        std::min((static_cast<int>(hands_.size()) - i + handsInRow - 1) / handsInRow, rowsOnPage);
    const float y = m_oCardContens->position().y - rowHeight * static_cast<float>(rows);
    SetDirectScrollYPos(std::max(y, lastPage().end), 0.3f);
  }
  // Outlasts the scroll of 0.3 seconds, so that the next page starts from a settled position.
  co_await pause(0.5f);
}

void S900TableGame::onClickSkipDraw() {
  if (!draw_.running()) return;
  m_bDrawAniPass = true;
  const LastPage& page = lastPage();
  // With 50 hands at -561 the view jumps to -1061 and glides from there to -1750. If it is already
  // past that point, it glides on from where it is.
  if (m_oCardContens->position().y > page.near) SetDirectScrollYPos(page.near, 0);
  SetDirectScrollYPos(page.end, 0.3f);
}

void S900TableGame::SkipFinishPageSet() {
  if (!draw_.running()) return;
  stop(draw_);
  m_bDrawAniPass = true;
  // Starting again counts no win twice, since showDraw() first clears the pay table and the total.
  // The flag is set before it, so the new run has no pauses.
  draw_ = run(showDraw());
  onClickSkipDraw();
}

engine::Routine S900TableGame::endRound() {
  ChangeState(States::Result);
  m_oScrollRect->setEnabled(true);
  co_await engine::nextFrame();
  if (total->coins() > 0) {
    if (hasPages()) m_oWinPopup->ShowWin(total->coins(), "se_wincount", 1, 10, true);
    total->UpdateWinResult();
  }
  uiButton->ChangeState(UIButton::State::AutoPlay);
  ChangeState(States::ResultWait);
  // The wait depends on the layout and the booster, not on a win: none up to 10 hands, otherwise 7
  // seconds with a booster and 3 without.
  co_await engine::seconds(!hasPages() ? 0 : myInfo().UseItemBooster() ? 7 : 3);
  slot->uiNumber->UpdateWinCredits("04_S2_TOTALWIN_POKER.ogg");
  m_oUserInfo->UpdateUserInfo(false);
  uiButton->ChangeState(UIButton::State::Stop);
  uiButton->InteractableSpinBtn(true);
  // Opens the way for the next deal and for bet changes, so it comes after the credits have been
  // updated.
  slotInfo().IsStartSpin = true;
  ModeSlot::ProcReadyPopup();  // a level gained is celebrated now
  ChangeState(States::Ready);
}

void S900TableGame::requestFailed() {
  // In this state it was the draw that failed. After a failed deal the waiting multipliers and the
  // bet lock are kept for the next try. The state must be read before it becomes Ready below.
  if (EqualsState(States::DealWait)) {  // the hand is over, and with it the multipliers in force
    m_bNextDealHandsClear = true;
    m_iNM = {};
    ApplicationManager::Instance().IsMultiplyLock = false;
  }
  m_bDealCardClickEnable = false;
  ShowHeldInfo(false);
  ChangeState(States::Ready);
}

// ---- multipliers: won by a hand, they count for the one that lies there in the next round ----

void S900TableGame::keepMultipliers() {
  // Zeroes the places of hands that aren't played, as the copy below fills only as many as the
  // answer has.
  m_iNM = {};
  std::transform(hands_.begin(), hands_.end(), m_iNM.begin(),
                 [](const RecvHandInfo& hand) { return hand.NM; });
  ApplicationManager::Instance().IsMultiplyLock =
      std::any_of(m_iNM.begin(), m_iNM.end(), [](int multiplier) { return multiplier > 1; });
}

void S900TableGame::MoveMultiNextHands() {
  for (int i = 0; i < slotInfo().Hands; ++i) {
    // The value stays in m_iNM until the next draw or a failed one replaces it.
    const int multiplier = m_iNM.at(i);
    if (multiplier > 1) {
      hand(i).showCurrent(multiplier);
    } else {
      hand(i).showNext(0);
    }
  }
}

// Despite its name it clears nothing in m_iNM: it shows the played hands their waiting multipliers
// again after a change of bet or hands.
void S900TableGame::ClearMultiNextHands() {
  for (int i = 0; i < slotInfo().Hands; ++i) hand(i).showNext(m_iNM.at(i));
}

// Both templates of each pair are bound here, plain and multi, though a table spawns from only one
// of them.
static const engine::Class<S900TableGame, ReelMachine> declared("S900TableGame", [](auto& c) {
  c.field("m_arrBackCard", &S900TableGame::m_arrBackCard);
  c.field("m_oJokerCard", &S900TableGame::m_oJokerCard);
  c.field("m_arrWildCard", &S900TableGame::m_arrWildCard);
  c.field("m_arrSpadesCard", &S900TableGame::m_arrSpadesCard);
  c.field("m_arrHeartsCard", &S900TableGame::m_arrHeartsCard);
  c.field("m_arrDiamondsCard", &S900TableGame::m_arrDiamondsCard);
  c.field("m_arrClubsCard", &S900TableGame::m_arrClubsCard);
  c.field("m_oCardToHoldInfo", &S900TableGame::m_oCardToHoldInfo);
  c.field("m_arrTitleImg", &S900TableGame::m_arrTitleImg);
  c.field("m_arrBackImg", &S900TableGame::m_arrBackImg);
  c.field("m_oScrollRect", &S900TableGame::m_oScrollRect);
  c.field("uiButton", &S900TableGame::uiButton);
  c.field("m_oWinPopup", &S900TableGame::m_oWinPopup);
  c.field("m_oUserInfo", &S900TableGame::m_oUserInfo);
  c.field("payTable", &S900TableGame::payTable);
  c.field("total", &S900TableGame::total);
  c.field("m_o0CardGroup", &S900TableGame::m_o0CardGroup);
  c.field("m_o0CardGroupMulti", &S900TableGame::m_o0CardGroupMulti);
  c.field("m_o5CardGroup", &S900TableGame::m_o5CardGroup);
  c.field("m_o5CardGroupMulti", &S900TableGame::m_o5CardGroupMulti);
  c.field("m_o10CardGroup", &S900TableGame::m_o10CardGroup);
  c.field("m_o10CardGroupMulti", &S900TableGame::m_o10CardGroupMulti);
  c.field("m_oHands0Group", &S900TableGame::m_oHands0Group);
  c.field("m_oHands5Group", &S900TableGame::m_oHands5Group);
  c.field("m_oHands5", &S900TableGame::m_oHands5);
  c.field("m_oHands10", &S900TableGame::m_oHands10);
  c.field("m_oCardContens", &S900TableGame::m_oCardContens);
  c.field("m_arrHandsCreateInfo", &S900TableGame::m_arrHandsCreateInfo);
  c.field("m_oHandsText", &S900TableGame::m_oHandsText);
  c.method("OnClickSpinButton", &S900TableGame::OnClickSpinButton);
  c.method("SkipFinishPageSet", &S900TableGame::SkipFinishPageSet);
  c.method("OnClickHand0", &S900TableGame::OnClickHand0);
});

}  // namespace tessarine

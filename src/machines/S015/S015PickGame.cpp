/*
 * Runs the game of gifts, from sliding them in to turning over the rest. Prizes are taken in order
 * from the server's answer by next, both for picks and for the gifts left at the end, so pickCount
 * runs on through both. The totals gathered in win stay until the next Init, and the reel machine
 * reads them when it closes the game. The states and pauses between the steps are kept by the reel
 * machine.
 */
#include "machines/S015/S015PickGame.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S015/S015.h"
#include "machines/S015/S015Animator.h"
#include "machines/S015/S015NeonsignEffect.h"
#include "machines/S015/S015PickSymbol.h"
#include "machines/S015/S015ReelMachine.h"
#include "machines/S015/S015UIInformation.h"
#include "shell/Tween.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Monster = S015Animator::MonsterState;
using Sign = S015NeonsignEffect::State;

constexpr int candles = 3;

// Heights in the window, from which one slides out as the other comes in.
void slide(engine::Object& object, float y) {
  AddTween(object, TweenMoveLocal(0, y, object.position().z, 0.5f));
}

}  // namespace

// The counts and totals must be back at zero before the first pick, as next and isOver work from
// them. Buttons stay locked until ButtonUnlock.
void S015PickGame::Init() {
  pickCount = 0;
  failPickCount = 0;
  totalCredit = 0;
  freeGameCount = 0;
  for (const auto& gift : arrPickSymbol) gift->Close();
  setActive(true);
  object().setPosition({0, 525, object().position().z});
  slide(object(), 0);
  slide(reelMachine->object(), -722);
}

void S015PickGame::ButtonUnlock() {
  for (const auto& gift : arrPickSymbol) gift->unlock();
}

int S015PickGame::candlesLit() const {
  return candles - failPickCount;
}

bool S015PickGame::isOver() const {
  // With as many candles lit as gifts left, there can be nothing but candles in them: of 15 gifts,
  // after 12 prizes and no candle, 3 are left and 3 are lit.
  return candlesLit() <= 0 || candlesLit() >= static_cast<int>(arrPickSymbol.size() - pickCount);
}

// ---- a pick ----

// What the server hasn't named is a candle.
S015PickGame::Prize S015PickGame::next() {
  const PickInfo& pick = *DataManager::Instance().pickInfo;
  // Counted even when the answer is too short, because isOver takes this for the number of gifts
  // opened.
  const std::size_t i = pickCount++;
  if (i >= std::min(pick.winKindList.size(), pick.dividendList.size())) return {Prize::Candle, 0};
  const int kind = pick.winKindList[i];
  // Kinds above 2 are candles and 1 is credits; whatever else comes counts as free games.
  return {kind > Prize::FreeGames  ? Prize::Candle
          : kind == Prize::Credits ? Prize::Credits
                                   : Prize::FreeGames,
          pick.dividendList[i]};
}

void S015PickGame::OnClickPickSymbol(int index) {
  if (isOver()) return;
  stopSound("se_wincount");
  stopSound("se_freecount");
  playSound("se_giftpick.mp3");
  // This enters the state that brings the sign back after a pause. It must come before the check
  // at the end, whose BonusEnd replaces that state when the pick was the last.
  reelMachine->BonusNeonsignTimerStart();
  const Prize prize = next();
  reveal(*arrPickSymbol.at(index), prize, true);
  if (prize.kind == Prize::Candle) {
    blowOut();
  } else {
    win(prize);
  }
  if (isOver()) reelMachine->ChangeState(S015ReelMachine::States::BonusEnd);
}

void S015PickGame::reveal(S015PickSymbol& gift, const Prize& prize, bool open) {
  switch (prize.kind) {
    case Prize::Credits:
      // The dividend is in bets: 20 at a bet of 100 shows 2000, the same product that win adds to
      // the total.
      gift.SetCredit(prize.value * slotInfo().Bet, open);
      break;
    case Prize::FreeGames:
      gift.SetFreeGame(static_cast<int>(prize.value), open);
      break;
    case Prize::Candle:
      gift.SetCandle(open);
      break;
  }
}

void S015PickGame::blowOut() {
  reelMachine->machine().HideNeonsign();
  reelMachine->animator->CandleOff(++failPickCount);
  reelMachine->animator->AllPlay(Monster::IsBell);
}

void S015PickGame::win(const Prize& prize) {
  S015& machine = reelMachine->machine();
  machine.neonsignEffect->Show(Sign::PickWin);
  reelMachine->animator->AllPlay(Monster::IsCheer);
  if (prize.kind == Prize::Credits) {
    const std::uint64_t credits = prize.value * slotInfo().Bet;
    totalCredit += credits;
    machine.ticker().PickCredits(credits);
  } else {
    freeGameCount += static_cast<int>(prize.value);
    machine.ticker().PickFreeGame(static_cast<int>(prize.value));
  }
}

// ---- the end ----

S015PickGame::Prize S015PickGame::madeUp() const {
  static constexpr std::array credits{3,   5,   10,  20,  30,  50,  80,  100,
                                      120, 150, 200, 300, 400, 500, 700, 1000};  // in line bets
  static constexpr std::array games{3, 5, 10};
  const auto anyOf = [](const auto& values) {
    return static_cast<std::uint64_t>(values[engine::Random::below(static_cast<int>(values.size()))]);
  };
  // Draws of 51 to 99 give credits, 0 to 50 free games.
  if (engine::Random::below(100) > 50) return {Prize::Credits, anyOf(credits)};
  return {Prize::FreeGames, anyOf(games)};
}

// Candles that are left burn down together. Once all three are out, nobody is to see that more were waiting.
void S015PickGame::NotPickSymbolActive() {
  playSound("se_giftend");
  if (candlesLit() > 0) reelMachine->animator->AllCandleOff();
  for (const auto& gift : arrPickSymbol) {
    // Gifts the player opened have left the closed state and keep what they show.
    if (!gift->isClosed) continue;
    const Prize prize = next();
    // Turning gifts over doesn't change failPickCount, so candlesLit gives the same answer for the
    // whole loop.
    reveal(*gift, prize.kind == Prize::Candle && candlesLit() <= 0 ? madeUp() : prize, false);
  }
}

void S015PickGame::ReelBoxRestore() {
  engine::Object& reels = reelMachine->object();
  // The reels were sent off downwards but come back from above, so they are moved there first
  // while the gifts leave below.
  reels.setPosition({0, 355, reels.position().z});
  slide(reels, -183);
  slide(object(), -525);
}

void S015PickGame::MaskOff() {
  setActive(false);
}

static const engine::Class<S015PickGame> declared("S015PickGame", [](auto& c) {
  c.field("reelMachine", &S015PickGame::reelMachine);
  c.field("arrPickSymbol", &S015PickGame::arrPickSymbol);
  c.method("OnClickPickSymbol", &S015PickGame::OnClickPickSymbol);
});

}  // namespace tessarine

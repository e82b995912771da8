/*
 * Plays the prize round, from the run of lights to the last blink. BonusGameStart() starts
 * StartBonusEvent(), which chases over the tiles, waits until the reel machine's
 * BonusOnResponseSuccess is set and then moves that machine to Bonus. The reel machine in turn
 * runs BonusGame(), which pays the prizes one by one and hands back through BonusEnd. The running
 * total lives in SlotInfo's FreeGamesTotalPayout, which must be zero when the round begins.
 */
#include "machines/S030/S030BonusGame.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S030/S030.h"
#include "machines/S030/S030ReelMachine.h"
#include "machines/S030/S030UIInformation.h"
#include "shell/Tween.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {

using engine::Random;

namespace {

constexpr std::size_t places = S030BonusGame::MoneyIndex.size();

// Where the beam runs before a prize is known: three times round, by place or by prize, forwards or back; or
// here and there, but never twice in a row on one tile.
std::vector<std::size_t> chase() {
  // 0 and 1 run by place, 2 and 3 by prize, odd ones backwards; 4 and 5 jump about. Pattern 3
  // starts at next = 7 and so at tile MoneyIndex[7] = 0, then goes to MoneyIndex[6] = 4.
  const int pattern = Random::below(6);
  std::vector<std::size_t> way;
  for (std::size_t step = 0; step < 3 * places; ++step) {
    const std::size_t next = pattern % 2 ? places - 1 - step % places : step % places;
    if (pattern < 4) {
      way.push_back(pattern < 2 ? next : S030BonusGame::MoneyIndex[next]);
    } else {
      const auto tile = static_cast<std::size_t>(Random::below(places));
      // A repeat is swapped for the tile mirrored across the board, 3 for 4. That differs from the
      // tile itself only because the number of places is even.
      way.push_back(!way.empty() && tile == way.back() ? places - 1 - tile : tile);
    }
  }
  return way;
}

}  // namespace

void S030BonusGame::ActiveBonus(bool on) {
  uiAnimator->setBool("IsActive", on);
}

void S030BonusGame::ActiveBackgroundBonus(bool on) {
  uiAnimator2->setBool("IsActive", on);
}

void S030BonusGame::SetActiveTile(std::size_t tile, bool on) {
  tiles.at(tile)->setActive(on);
}

void S030BonusGame::TileAlphaEvent(std::size_t tile) {
  AddTween(*tiles.at(tile), TweenAlpha(0.1f, 1, 0.3f));
}

void S030BonusGame::AllTileOff() {
  for (const auto& tile : tiles) tile->setActive(false);
}

void S030BonusGame::BonusGameStart() {
  // presentBonus() sets this flag and BonusGame() clears it, so a clip that calls outside a round
  // starts nothing.
  if (slotInfo().IsRemainBonusGames()) run(StartBonusEvent());
}

engine::Routine S030BonusGame::StartBonusEvent() {
  playSound("me_bonuswin.mp3");
  // 24 steps of 0.16 seconds, a little under four seconds, however early the prizes come in.
  for (const std::size_t tile : chase()) {
    SetActiveTile(tile, true);
    co_await engine::seconds(0.16f);
    SetActiveTile(tile, false);
  }
  ActiveBackgroundBonus(true);
  // The answer may come before or after this point. If the flag is already set, the loop below
  // passes at once; otherwise it looks again in each frame.
  co_await engine::seconds(0.4f);
  while (!reelMachine->BonusOnResponseSuccess) co_await engine::nextFrame();
  reelMachine->machine().ticker().HideAll();
  // From here play() of the reel machine takes over: it waits a second and runs BonusGame().
  reelMachine->ChangeState(S030ReelMachine::States::Bonus);
}

// From 1; of equal ones the first. -1 for one that the board doesn't have.
int S030BonusGame::GetDividendIndex(std::uint64_t prize) {
  // Looks no further than the board's places, and no further than the list if that is shorter.
  // With 50, 20, 20 a prize of 20 gives 2, which BonusGame() turns into MoneyIndex.at(1), tile 3.
  const auto& told = slotInfo().paddleList;
  const auto end = told.begin() + static_cast<std::ptrdiff_t>(std::min(places, told.size()));
  const auto found = std::find(told.begin(), end, prize);
  return found == end ? -1 : static_cast<int>(found - told.begin()) + 1;
}

engine::Routine S030BonusGame::BonusGame() {
  S030& machine = reelMachine->machine();
  SlotInfo& info = slotInfo();
  playSound("se_bonus");
  co_await engine::seconds(2);
  // A copy, because the loop sleeps between prizes and must not depend on what happens to pickInfo
  // meanwhile.
  const std::vector<std::uint64_t> prizes = DataManager::Instance().pickInfo->dividendList;
  std::vector<std::size_t> lit;
  std::uint64_t multiple = 0;
  // With a bet of 100, prizes of 5 and 20 pay 500 and 2000; the ticker goes from x5 to x25, and
  // the total ends at 2500.
  for (const std::uint64_t prize : prizes) {
    const std::uint64_t coins = prize * info.Bet;
    info.FreeGamesTotalPayout += coins;
    machine.winOffLine(coins);
    machine.ticker().Multiple(multiple += prize);
    // A prize that the board doesn't have is still paid and counted above; it only lights no tile
    // and makes no sound.
    if (const int index = GetDividendIndex(prize); index > 0) {
      lit.push_back(MoneyIndex.at(index - 1));
      SetActiveTile(lit.back(), true);
      TileAlphaEvent(lit.back());
      scarabs.at(lit.back())->play("carry");
      playSound(fmt::format("se_credits{}", index));
    }
    // Between 1.1 and 2.1 seconds, in steps of 0.2, so that the prizes don't fall in an even beat.
    co_await engine::seconds(1.1f + 0.2f * static_cast<float>(Random::below(6)));
  }
  playSound("se_bonuslast1");
  machine.ticker().TotalWin(info.FreeGamesTotalPayout);
  info.IsRemainBonusGames(false);
  info.IsStartSpin = true;
  co_await engine::seconds(1);
  playSound("se_bonuslast2.mp3");
  // The state changes before the blinking, so the reel machine's one second wait for the total
  // runs alongside it.
  reelMachine->ChangeState(S030ReelMachine::States::BonusEnd);
  for (int blink = 0; blink < 6; ++blink) {
    // Even rounds put the tiles out and odd ones light them. The last round is 5, so they end lit
    // and stay so until Spin() calls AllTileOff().
    for (const std::size_t tile : lit) SetActiveTile(tile, blink % 2 == 1);
    co_await engine::seconds(0.25f);
  }
}

static const engine::Class<S030BonusGame, ClipSounds> declared("S030BonusGame", [](auto& c) {
  c.field("uiAnimator", &S030BonusGame::uiAnimator);
  c.field("uiAnimator2", &S030BonusGame::uiAnimator2);
  c.field("reelMachine", &S030BonusGame::reelMachine);
  c.field("tiles", &S030BonusGame::tiles);
  c.field("scarabs", &S030BonusGame::scarabs);
  c.method("BonusGameStart", &S030BonusGame::BonusGameStart);
});

}  // namespace tessarine

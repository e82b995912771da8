/*
 * Makes one coin for each cell and uses the same set for two effects. For a flight, SetActive()
 * collects cells and MoveCoinEvent() sends them off together along curved paths; landing hides
 * them, starts the pig's clip and runs the callback. For the show, coins pop up at random and are
 * taken away oldest first as their clips report. CreateBonusSymbol() has to run before either,
 * because both use its list by index.
 */
#include "machines/S052/S052BonusSymbolManager.h"

#include <utility>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S052/S052Popup.h"
#include "machines/S052/S052ReelMachine.h"

namespace tessarine {

namespace {

constexpr int rows = 3;
constexpr float flightTime = 0.5f, showTime = 3;
constexpr int showChance = 3;  // percent, for each coin and frame
const engine::Vec3 pig{0, 400, 0};
// The number of bends also sets the number of reels: five, with three rows, make 15 coins.
constexpr float bends[] = {0.7f, 0.35f, 0, -0.35f, -0.7f};  // of the paths, by reel

}  // namespace

void S052BonusSymbolManager::CreateBonusSymbol() {
  // The index is reel x 3 + row, as SetActive() expects. Coin 7 is reel 2, row 1, and lies at 0,
  // 0. A second call would append another set.
  for (int i = 0; i < rows * static_cast<int>(std::size(bends)); ++i) {
    const engine::Vec3 from{142.0f * static_cast<float>(i / rows) - 284,
                            135 - 135.0f * static_cast<float>(i % rows), 0};
    const engine::Vec3 way = pig - from;
    const float bend = bends[i / rows] / 2;
    // This is the way to the pig turned by a quarter and scaled by the bend. Paths from the left
    // reels bow out to the left, those from the right reels to the right, and the middle reel's
    // are straight.
    const engine::Vec3 aside{-way.y * bend, way.x * bend, 0};
    const auto coin = bonusSymbol->copy(&object());
    coin->setName("BonusSymbol" + std::to_string(i));
    coin->setPosition(from);
    coin->setScale(1);
    coin->setActive(false);
    coins_.push_back({coin->get<engine::Animator>(),
                      {from, from + way * (1 / 3.0f) + aside, from + way * (2 / 3.0f) + aside, pig}});
  }
}

void S052BonusSymbolManager::SetActive(int index) {
  Debug::LogFormat("S052BonusSymbolManager -- SetActive Index {}", index);
  // Only noted here; nothing is seen before MoveCoinEvent().
  marked_.push_back(index);
}

// ---- the flight ----

void S052BonusSymbolManager::MoveCoinEvent(engine::Callback<> callBack) {
  Debug::Log("S052BonusSymbolManager -- MoveCoinEvent");
  // A new flight replaces one under way. The old coins are hidden before the list is overwritten,
  // or they would stay on screen, and the old callback is not run.
  stop(flight_);
  for (const int coin : flying_) coins_[coin].picture->setActive(false);
  flying_ = std::exchange(marked_, {});
  callBack_ = std::move(callBack);
  flight_ = run(fly());
}

engine::Routine S052BonusSymbolManager::fly() {
  // Placed before they are switched on, as the last flight left them near the pig. They rest for 1
  // s, blow up for 0.5 s and fly for 0.5 s, so the callback comes after about 2 s, even with no
  // coin marked.
  place(0);
  playSound("se_specialstop1");
  for (const int coin : flying_) coins_[coin].picture->setActive(true);
  co_await engine::seconds(1);
  Debug::Log("S052BonusSymbolManager -- Move");
  play("Move_BlowUp");
  co_await engine::seconds(0.5f);
  playSound("se_coinmove");
  bool ends = false;
  for (float time = 0; time < flightTime; time += engine::Clock::delta()) {
    const float part = time / flightTime;
    // Starts the closing clip once, 0.4 s into the flight. A long frame may jump past this point;
    // land() hides the coins all the same.
    if (part > 0.8f && !std::exchange(ends, true)) {
      Debug::Log("S052BonusSymbolManager -- End ");
      play("Move_Off");
    }
    place(part);
    co_await engine::nextFrame();
  }
  land();
}

void S052BonusSymbolManager::land() {
  if (!flying_.empty()) Debug::Log("S052BonusSymbolManager -- Clear");
  for (const int coin : std::exchange(flying_, {})) {
    coins_[coin].picture->setActive(false);
  }
  playSound("se_coinsave");
  reelMachine->uiPopup->BoxAnimator("CoinShot");
  engine::runOnce(callBack_);
}

void S052BonusSymbolManager::play(const char* state) const {
  for (const int coin : flying_) coins_[coin].picture->play(state);
}

void S052BonusSymbolManager::place(float part) const {
  // A cubic Bézier curve through the four path points' weights. The animation curve turns elapsed
  // time into t; at t = 0.5 the weights are 1/8, 3/8, 3/8 and 1/8.
  const float scale = scaleAniCurve.at(part), t = moveAniCurve.at(part), u = 1 - t;
  for (const int index : flying_) {
    const auto& [picture, path, isShown] = coins_[index];
    picture->object().setPosition(path[0] * (u * u * u) + path[1] * (3 * u * u * t) +
                                  path[2] * (3 * u * t * t) + path[3] * (t * t * t));
    picture->object().setScale(scale);
  }
}

// ---- the show ----

void S052BonusSymbolManager::StartCoinShow() {
  Debug::Log("S052BonusSymbolManager -- StartCoinShow");
  for (const Coin& coin : coins_) {
    // Flights move and scale these same coins, so each goes back to its cell first.
    coin.picture->object().setScale(1);
    coin.picture->object().setPosition(coin.path[0]);
  }
  run(CoinShow());
}

engine::Routine S052BonusSymbolManager::CoinShow() {
  for (float time = 0; time < showTime; time += engine::Clock::delta()) {
    for (std::size_t i = 0; i < coins_.size(); ++i) {
      // A coin already out is passed over without a draw. The chance is taken every frame, so a
      // higher frame rate brings more coins; with all 15 hidden, about 0.45 appear in a frame.
      if (coins_[i].isShown || engine::Random::below(100) >= showChance) continue;
      coins_[i].isShown = true;
      coins_[i].picture->setActive(true);
      coins_[i].picture->play("Appear_Bang");
      shown_.push_back(static_cast<int>(i));
    }
    co_await engine::nextFrame();
  }
  // Of two that end together one may have taken the other away, and stays.
  co_await engine::seconds(1);
  while (!shown_.empty()) RemoveCoinShowList();
}

void S052BonusSymbolManager::RemoveCoinShowList() {
  Debug::Log("S052BonusSymbolManager -- RemoveCoinShowList");
  // The clip does not say which coin has ended, so the oldest goes. A report that comes after the
  // final sweep finds the list empty and does nothing.
  if (shown_.empty()) return;
  Coin& coin = coins_[shown_.front()];
  shown_.erase(shown_.begin());
  coin.isShown = false;
  coin.picture->setActive(false);
}

static const engine::Class<S052BonusSymbolManager> declared("S052BonusSymbolManager", [](auto& c) {
  c.field("reelMachine", &S052BonusSymbolManager::reelMachine);
  c.field("bonusSymbol", &S052BonusSymbolManager::bonusSymbol);
  c.field("moveAniCurve", &S052BonusSymbolManager::moveAniCurve);
  c.field("scaleAniCurve", &S052BonusSymbolManager::scaleAniCurve);
});

}  // namespace tessarine

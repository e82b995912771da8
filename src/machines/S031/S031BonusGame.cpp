/*
 * Runs the egg bonus from its opening to its payout. Enter copies the eggs of the paying window
 * into a nest of six rows and requests the spins; open waits for the answer and starts the first.
 * In each spin StartSpin places eggs, the reel machine calls CheckReelLine as reels fall and sets
 * Result once they rest, and judge chooses another spin, a jackpot or the hatching. collect, hatch
 * and fly pay reel by reel, showTotal presents the sum, and GameEnd returns control to the root.
 * In Ready, GameUpdate does nothing while popups or delays are at work.
 */
#include "machines/S031/S031BonusGame.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S031/LineLock.h"
#include "machines/S031/S031.h"
#include "machines/S031/S031EggItem.h"
#include "machines/S031/S031ReelMachine.h"
#include "machines/S031/S031Symbol.h"
#include "machines/S031/S031UIInformation.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/UIWin.h"

namespace tessarine {
namespace {

using Moment = KitSlot::Moment;
using Jackpot = SlotInfo::eJackpotState;

constexpr int rows = 6, cols = 5, firstOpenRow = 3, spins = 3;

// Where an egg may land, by the code that the answer gives it, from 1 on.
struct Rows {
  int first, last;
};
// Code 3 gives {3, 5}, the rows that are open from the start, so its egg may land in any of them;
// code 6 gives row 0 alone.
constexpr std::array<Rows, 6> rowsOfCode{{{5, 5}, {4, 4}, {3, 5}, {2, 2}, {1, 1}, {0, 0}}};

}  // namespace

// Clones one egg per cell, row by row, the order on which item relies. Each row also adds one
// dragon and one arrival, because the eggs of one reel fly together and a reel holds at most six.
void S031BonusGame::Init(S031& machine) {
  machine_ = &machine;
  for (int row = 0; row < rows; ++row) {
    for (int reel = 0; reel < cols; ++reel) {
      const auto egg = EggClone->copy(EggPos.get());
      // Reel 0 lies at x = -256 and reel 4 at 256; row 0 lies at y = 300 and row 5 at -300.
      egg->setPosition({static_cast<float>(128 * reel - 256), static_cast<float>(300 - 120 * row), 0});
      items_.push_back(egg->get<S031EggItem>());
    }
    dragons_.push_back(MoveVfx->copy(Board.get())->get<engine::Image>());
    arrivals_.push_back(MoveVfxExplosion->copy(Board.get()));
  }
  ChangeState(States::Ready);
}

S031ReelMachine& S031BonusGame::reels() const {
  return machine_->reels();
}

S031EggItem& S031BonusGame::item(const Egg& egg) const {
  return *items_.at(egg.row * cols + egg.reel);
}

// Starts at row 3 and climbs while the count reaches the OpenCount of the lock above. It stops at
// the first lock that holds, so rows open from the bottom up without gaps. The result depends on
// ShowBonusSymbol alone and can change in the middle of a spin.
int S031BonusGame::GetOpenLine() const {
  int row = firstOpenRow;
  while (row > 0 && ShowBonusSymbol >= LineLockList.at(row - 1)->OpenCount) --row;
  return row;
}

bool S031BonusGame::isFull() const {
  return ShowBonusSymbol == rows * cols;
}

// In the colour in which it has landed.
void S031BonusGame::lay(const Egg& egg) {
  // The grid keeps the negative value from which worth pays; only the label gets the one from
  // shownValue.
  BonusData(egg.row, egg.reel) = egg.value;
  S031EggItem& item = this->item(egg);
  item.setActive(true);
  item.SetBonusVlaue(machine_->shownValue(egg.value), reels().Get031Symbol(egg.row, egg.reel)->bonusIndex);
  item.ChangeState(Symbol::States::Win);
}

// ---- the nest opens ----

void S031BonusGame::Enter() {
  playSound("se_chicken.mp3");
  Window->setActive(false);
  Board->setActive(true);
  BonusData = Grid(rows, cols);
  ShowBonusSymbol = 0;
  for (int row = firstOpenRow; row < rows; ++row) {
    for (int reel = 0; reel < cols; ++reel) {
      // The window counts its own rows, so its row 0 is row 3 of the nest. Eggs are negative; any
      // other symbol leaves its cell at 0, which place reads as free.
      const int value = reels().window(row - firstOpenRow, reel);
      if (value >= 0) continue;
      lay({value, row, reel});
      ++ShowBonusSymbol;
    }
  }
  oldSymbolCount = ShowBonusSymbol;
  BonusSpins = spins;
  bonusGamesTotalPayout = 0;
  // Set before the request goes out, so that its callbacks have the last word.
  answer_ = Answer::Due;
  machine_->RequestPickAPI(0, {this, [this](IWebResponse&) { take(); }},
                           {this, [this] { answer_ = Answer::Missing; }});
  for (const auto& lock : LineLockList) {
    lock->Init();
    lock->SetText(ShowBonusSymbol);
  }
  machine_->ticker().BonusTotalWin(0);
  machine_->showMeters(machine_->Multi());
  reels().SetSymbolMode(true);
  ChangeState(States::Ready);
  run(open());
}

// answer_ changes last, when the list and its index are ready, because open starts to spin as soon
// as it sees Taken.
void S031BonusGame::take() {
  DataManager& data = DataManager::Instance();
  if (data.pickCount == 0) throw std::runtime_error("no egg spins");
  answers_.clear();
  for (int i = 0; i < data.pickCount; ++i) answers_.push_back(data.GetSpinInfo(i));
  spin_ = 0;
  answer_ = Answer::Taken;
}

// The fixed pauses add up to 5 s, longer than the 2 s after which the reel machine sets
// IsRemainBonusGames, so the first spin already follows the bonus rules of the reels. A late
// answer prolongs the wait; a missing one closes the nest with nothing won.
engine::Routine S031BonusGame::open() {
  co_await engine::seconds(1.2f);
  reels().showAllRows(true);
  co_await engine::seconds(2.8f);
  machine_->ticker().ShowEggSpin(BonusSpins);
  co_await engine::seconds(1);
  while (answer_ == Answer::Due) co_await engine::nextFrame();
  if (answer_ == Answer::Missing) {
    showPickError();
    GameEnd();
    co_return;
  }
  ReelBG->setActive(true);
  StartSpin();
}

// ---- a spin ----

void S031BonusGame::StartSpin() {
  reels().BaseSpin();
  isNewBonusSymbolReel = {};
  eggs_.clear();
  // When the answers are used up, a spin still runs but brings no eggs.
  if (spin_ < answers_.size()) {
    const SpinInfo& answer = answers_[spin_++];
    for (std::size_t i = 0; i < answer.symbolList.size(); ++i) {
      // The sign is forced, so 50 and -50 both become -50, and 0 is skipped. Without an entry in
      // winLineList the code is 0, for which place finds no row.
      const int value = -std::abs(answer.symbolList[i]);
      if (value != 0) place(value, i < answer.winLineList.size() ? answer.winLineList[i] : 0);
    }
  }
  landEggs();
  machine_->ticker().ShowEggSpin(--BonusSpins);
  ChangeState(States::Start);
}

// The answer names the row; on which reel of it an egg lands is chance.
void S031BonusGame::place(int value, int code) {
  // A cell is taken as soon as an egg is placed, not only when it is laid, so two eggs of one
  // answer can't share it. With code 5 and eggs on reels 0 and 3 of row 1, the choice is among
  // reels 1, 2 and 4.
  std::vector<Egg> free;
  if (code >= 1 && code <= static_cast<int>(rowsOfCode.size())) {
    const Rows& allowed = rowsOfCode[code - 1];
    for (int row = allowed.first; row <= allowed.last; ++row) {
      for (int reel = 0; reel < cols; ++reel) {
        if (BonusData(row, reel) == 0) free.push_back({value, row, reel});
      }
    }
  }
  if (free.empty()) {
    // A code outside the table ends here just as a full row does: the egg is dropped and the spin
    // goes on.
    Debug::LogError(fmt::format("S031BonusGame:: no room for the egg {} with the row code {}", value, code));
    return;
  }
  const Egg& egg = free[engine::Random::below(static_cast<int>(free.size()))];
  BonusData(egg.row, egg.reel) = value;
  isNewBonusSymbolReel[egg.reel] = true;
  eggs_.push_back(egg);
}

// The reels show the new eggs alone: those that lie there already cover what turns below them.
void S031BonusGame::landEggs() {
  // Every cell first gets a random normal symbol, then the new eggs overwrite theirs. The reels
  // are told that they may stop only after the grid is complete.
  Grid& landing = reels().serverReelStrips;
  for (int row = 0; row < rows; ++row) {
    for (int reel = 0; reel < cols; ++reel) {
      landing(row, reel) = Slot::GetServerSymbolIndex(engine::Random::below(machine_->round.normalSymbols));
    }
  }
  for (const Egg& egg : eggs_) landing(egg.row, egg.reel) = machine_->shownValue(egg.value);
  reels().SetReadyToStopReels();
}

void S031BonusGame::CheckReelLine(int reel) {
  // Taken before this reel adds to the count, so an egg in a row that is still locked goes to that
  // row's SaveSymbol and not into ShowBonusSymbol.
  const int open = GetOpenLine();
  for (const Egg& egg : eggs_) {
    if (egg.reel != reel) continue;
    lay(egg);
    ++(egg.row >= open ? ShowBonusSymbol : LineLockList.at(egg.row)->SaveSymbol);
  }
  // Runs from row 2 up to row 0. What SetText returns joins the count before the next lock is
  // asked.
  for (auto lock = LineLockList.rbegin(); lock != LineLockList.rend(); ++lock)  // one may open the next
    ShowBonusSymbol += (*lock)->SetText(ShowBonusSymbol);
  if (oldSymbolCount < ShowBonusSymbol) machine_->ticker().EggCollected(ShowBonusSymbol);
  if (isNewBonusSymbolReel.at(reel)) playSound("se_specialstop2.mp3");
}

// ---- what follows a spin ----

void S031BonusGame::GameUpdate() {
  // Each timed case asks WaitForSeconds every frame and goes on once it is true. The step then
  // changes the state, or it would run again in the next frame.
  switch (GetState().as<States>()) {
    case States::Ready:
    case States::Start:
      break;
    case States::Result:
      judge();
      break;
    case States::Win:
      if (WaitForSeconds(1)) ChangeState(States::SpinAgain);
      break;
    case States::SpinAgain:
      if (!WaitForSeconds(0.3f)) break;
      // The new baseline, above which judge sees a gain.
      oldSymbolCount = ShowBonusSymbol;
      StartSpin();
      break;
    case States::WinSound:
      if (!WaitForSeconds(2)) break;
      machine_->SetGameMode("result", true);
      effectReelIndex = 0;
      ChangeState(States::WinEffect);
      break;
    case States::WinEffect:
      hatch();
      break;
    case States::EggMoveReady:
      if (WaitForSeconds(0.2f)) ChangeState(States::EggMove);
      break;
    case States::EggMove:
      fly();
      break;
    case States::Popup:
      if (WaitForSeconds(0.5f)) showTotal();
      break;
    case States::End:
      if (WaitForSeconds(1.5f)) GameEnd();
      break;
  }
}

// A higher count than before the spin restores three spins; an egg that stays behind a lock does
// not. If the count goes from 7 to 8 on the last spin, BonusSpins returns from 0 to 3. A full nest
// ends the bonus at once, whatever is left.
void S031BonusGame::judge() {
  if (oldSymbolCount < ShowBonusSymbol && !isFull()) {
    BonusSpins = spins;
    machine_->ticker().TextChange();
    machine_->ticker().ShowEggSpin(BonusSpins);
    machine_->showSign(Moment::Win);
    playSound("se_bonusfree.mp3");
    ChangeState(States::Win);
    return;
  }
  if (BonusSpins > 0 && !isFull()) {
    ChangeState(States::SpinAgain);
    return;
  }
  SoundManager::Instance().PauseBGM();
  playSound("me_congratulation.mp3");
  const auto lying =
      std::count_if(items_.begin(), items_.end(), [](const auto& egg) { return egg->object().active(); });
  if (lying >= 25) {
    // GameUpdate has nothing to do from here until collect sets WinSound; the root's state Jackpot
    // drives celebrateJackpot meanwhile.
    ChangeState(States::Ready);
    machine_->ChangeState(S031::States::Jackpot);
  } else {
    collect();
  }
}

void S031BonusGame::celebrateJackpot() {
  if (!WaitForSeconds(2)) return;
  const Jackpot level = isFull() ? Jackpot::GRAND : Jackpot::MAJOR;
  // Read before restartMeter touches the meter, so that the win is the amount it had reached.
  const std::uint64_t coins = slotInfo().GetTotalJackpot(level);
  machine_->restartMeter(static_cast<int>(level));
  win(coins);
  // Ends the frame calls of this method, so the win is booked once. The popup's callback puts the
  // root back into BonusGame and starts the hatching.
  machine_->ChangeState(S031::States::None);
  const auto seen = [this] {
    machine_->ticker().Jackpot();
    machine_->ChangeState(S031::States::BonusGame);
    collect();
  };
  GUIManager::Instance().ShowWinPopup(isFull()                ? WinType::GrandJackpot
                                      : ShowBonusSymbol >= 25 ? WinType::MajorJackpot
                                                              : WinType::Jackpot,
                                      coins, {this, seen}, true);
}

// ---- the eggs hatch, reel by reel ----

void S031BonusGame::collect() {
  // From here on eggs_ holds the eggs to be paid. Reel is the outer loop so that those of one reel
  // stand together, as hatch needs them; rows above the open line are left out and earn nothing.
  eggs_.clear();
  for (int reel = 0; reel < cols; ++reel) {
    for (int row = GetOpenLine(); row < rows; ++row) {
      if (BonusData(row, reel) != 0) eggs_.push_back({BonusData(row, reel), row, reel});
    }
  }
  for (const auto& egg : items_) egg->ChangeState(Symbol::States::Off);  // those behind a lock stay so
  for (const Egg& egg : eggs_) item(egg).ChangeState(Symbol::States::On);
  ChangeState(States::WinSound);
}

// Moves the leading eggs of reel effectReelIndex from eggs_ to hatched_. With eggs on reels 0, 0
// and 2, the first round takes two, the second none and the third the last. An empty round still
// passes through fly, which steps the index on. Once eggs_ is empty, the total follows.
void S031BonusGame::hatch() {
  if (eggs_.empty()) {
    ChangeState(States::Ready);
    after(object(), 0.3f, {this, [this] {
                             for (const auto& arrival : arrivals_) arrival->setActive(false);
                             ChangeState(States::Popup);
                           }});
    return;
  }
  const auto later =
      std::find_if(eggs_.begin(), eggs_.end(), [&](const Egg& egg) { return egg.reel != effectReelIndex; });
  hatched_.assign(eggs_.begin(), later);
  eggs_.erase(eggs_.begin(), later);
  for (std::size_t i = 0; i < hatched_.size(); ++i) {
    S031EggItem& egg = item(hatched_[i]);
    egg.ChangeState(Symbol::States::PreWin);
    dragons_[i]->picture = Dragons.at(egg.bonusIndex);
  }
  playSound("se_bonuscount1.mp3");
  eggMoveTime = 0;
  ChangeState(States::EggMoveReady);
}

// Side by side over the nest, to where the total stands.
void S031BonusGame::fly() {
  // The path is a quadratic curve from the egg to the arrival, bent by a control point and covered
  // in one second. At t = 0.5 the three points weigh 0.25, 0.5 and 0.25.
  eggMoveTime += engine::Clock::delta();
  const float t = std::min(eggMoveTime, 1.0f);
  const engine::Vec3 to = MoveVfxExplosion->position();
  for (std::size_t i = 0; i < hatched_.size(); ++i) {
    // Spreads the control points about the middle: three dragons get x = -110, 0 and 110, two get
    // -55 and 55.
    const float place = static_cast<float>(i) - static_cast<float>(hatched_.size() - 1) / 2;
    const engine::Vec3 by{place * 110, 200, MoveVfx->position().z};
    const engine::Vec3 from = item(hatched_[i]).object().position();
    dragons_[i]->setActive(true);
    dragons_[i]->object().setPosition(from * ((1 - t) * (1 - t)) + by * (2 * (1 - t) * t) + to * (t * t));
  }
  if (t < 1) return;

  std::uint64_t coins = 0;
  for (std::size_t i = 0; i < hatched_.size(); ++i) {
    dragons_[i]->setActive(false);
    arrivals_[i]->setActive(false);  // it may still show the last one
    arrivals_[i]->setActive(true);
    // Asked once per egg, since worth also restarts the meter of a Maxi egg.
    coins += worth(hatched_[i]);
  }
  win(coins);
  machine_->ticker().EggMoveWin(coins);
  playSound("se_bonuscount2.mp3");
  ++effectReelIndex;
  ChangeState(States::WinEffect);
}

// Minor and Mini eggs are paid by value like plain ones; only Maxi takes its meter. A value of -50
// at a bet of 100 and a multiplier of 2 pays 50 * 100 * 2 = 10000. Of two Maxi eggs, the second
// reads the meter after the first has restarted it.
std::uint64_t S031BonusGame::worth(const Egg& egg) {
  const auto multiplier = static_cast<std::uint64_t>(machine_->Multi());
  if (machine_->GetBonusType(egg.value) != S031::Egg::Maxi)
    return static_cast<std::uint64_t>(-egg.value) * slotInfo().Bet * multiplier;
  const std::uint64_t jackpot = slotInfo().GetTotalJackpot(Jackpot::MAXI);
  machine_->restartMeter(static_cast<int>(Jackpot::MAXI));
  machine_->showMeters(machine_->Multi());
  return jackpot * multiplier;
}

// Jackpots and eggs are both booked here, which keeps the bonus sum, the total payout and the
// ticker in step.
void S031BonusGame::win(std::uint64_t coins) {
  bonusGamesTotalPayout += coins;
  slotInfo().WinTotalPayout += coins;
  machine_->ticker().BonusTotalWin(bonusGamesTotalPayout);
}

// ---- the nest closes ----

void S031BonusGame::showTotal() {
  if (machine_->free.runs()) {  // it is part of theirs
    ChangeState(States::End);
    return;
  }
  // Leaves Popup, in which GameUpdate would call this again.
  ChangeState(States::Ready);
  machine_->ticker().Congratulations(0);
  slotInfo().FreeGamesTotalPayout = bonusGamesTotalPayout;  // celebrated like theirs
  if (machine_->isBigTotal()) {
    machine_->ChangeState(S031::States::BonusBigWin);
    return;
  }
  machine_->uiWinPopup->ShowWin(bonusGamesTotalPayout, "se_wincount", 1, 10, false);
  after(object(), myInfo().UseItemBooster() ? 4 : 2, {this, [this] { ChangeState(States::End); }});
}

void S031BonusGame::celebrateBigWin() {
  machine_->showSign(Moment::BigWin);
  machine_->autoPlayTime = 1.3f;
  // Keeps this from running in the next frame; GameEnd follows from the popup's callback.
  machine_->ChangeState(S031::States::None);
  GUIManager::Instance().ShowWinPopup(machine_->totalType(), bonusGamesTotalPayout,
                                      {this, &S031BonusGame::GameEnd}, true);
}

// Reached from End, from the big win popup and after a missing answer. Ready comes first so that
// End can't call it twice.
void S031BonusGame::GameEnd() {
  ChangeState(States::Ready);
  reels().SetSymbolMode(false);
  reels().ChangeAllSymbolStates(Symbol::States::Base);
  reels().showAllRows(false);
  // Returns the reels to their normal rules, which has to happen before the root spins again.
  slotInfo().IsRemainBonusGames(false);
  machine_->ticker().WinTextClear();
  machine_->SetGameMode("result", false);
  machine_->SetGameMode("bonus game", false);
  machine_->showMeters();
  for (const auto& egg : items_) egg->setActive(false);
  ReelBG->setActive(false);
  Board->get<engine::ClipPlayer>()->play("shrink");
  // The board stays active for 0.7 s so that its shrinking can be seen.
  after(object(), 0.7f, {this, [this] {
                           Board->setActive(false);
                           Window->setActive(true);
                         }});
  playSound("me_bonusend.mp3");
  stopMusic();
  if (!machine_->free.runs()) {
    machine_->HideNeonsign();
    machine_->startMusic();
    machine_->uiNumber->UpdateWinCredits("se_wincount");
  }
  // The root gets control back only after this pause. Within free games the sum joins their total
  // here; outside them showTotal has stored it.
  after(object(), 2.5f, {this, [this] {
                           SlotInfo& info = slotInfo();
                           if (machine_->free.runs()) {
                             info.IsFreeGamesPlayBgm = true;
                             info.FreeGamesTotalPayout += bonusGamesTotalPayout;
                             machine_->ticker().SetFreeWin(info.FreeGamesTotalPayout);
                           } else {
                             machine_->uiButton->ChangeState(info.IsAutoPlay ? UIButton::State::EnableAuto
                                                                             : UIButton::State::EnableSpin);
                           }
                           machine_->ChangeState(S031::States::Spin);
                           reels().OnEndBonusOrFreeGame();
                         }});
}

static const engine::Class<S031BonusGame> declared("S031BonusGame", [](auto& c) {
  c.field("Board", &S031BonusGame::Board);
  c.field("Window", &S031BonusGame::Window);
  c.field("EggPos", &S031BonusGame::EggPos);
  c.field("EggClone", &S031BonusGame::EggClone);
  c.field("MoveVfx", &S031BonusGame::MoveVfx);
  c.field("MoveVfxExplosion", &S031BonusGame::MoveVfxExplosion);
  c.field("ReelBG", &S031BonusGame::ReelBG);
  c.field("Dragons", &S031BonusGame::Dragons);
  c.field("LineLockList", &S031BonusGame::LineLockList);
});

}  // namespace tessarine

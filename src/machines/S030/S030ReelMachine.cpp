/*
 * Takes the three reels from the spin to the result and on to the prize board. decide() gathers
 * promising rows in hopeful_, and nextWait() and CheckReelLineEffect() read them while the reels
 * stop, to hold the last one and light the teaser. present() takes the teaser back before anything
 * is shown. A sun leads through presentBonus() to WinBonus, where play() opens the board; the
 * board then sets Bonus and BonusEnd itself, and play() answers both. Spin() clears the rows,
 * flames and tiles of the round before.
 */
#include "machines/S030/S030ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S030/S030.h"
#include "machines/S030/S030BonusGame.h"
#include "machines/S030/S030Effects.h"
#include "machines/S030/S030UIInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"

namespace tessarine {
namespace {

using Frame = S030ReelLineEffect::EffectType;
using Sign = S030NeonsignEffect::States;
using Flame = S030SideReelLineEffect::NormalEffectType;
using JackpotFlame = S030SideReelLineEffect::JackpotEffectType;
using BonusFlame = S030SideReelLineEffect::BonusEffectType;

constexpr int best = 5, lastLow = 2;  // of the normal symbols

}  // namespace

const ReelSetData& S030ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    set.fillers = {.plants = {{.symbol = SymbolType::Wild, .percent = 30}},
                   .hasBlanks = true,
                   .opens = {-1, 5, -1, 22, -1, 22, -1, 20, -1}};
    set.teaser.boost = 30;
    set.landSound = {};  // see reelFalls()
    set.free = {};
    set.bonus = {.symbol = SymbolType::Bonus, .least = 1};
    set.jackpot.least = 3;
    set.jackpotRests = true;
    set.counter.place = {0, -310, 0};
    set.bigWin = set.allLines = 1.5f;
    set.oneLine = 2;
    set.lineSound = ReelSetData::LineSound::FirstPass;
    return set;
  }();
  return data;
}

void S030ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::WinBonus:
      if (WaitForSeconds(2)) openBoard();
      break;
    case States::Bonus:
      if (!WaitForSeconds(1)) break;
      // Leaves Bonus before the routine starts; otherwise the next call of play() could start a
      // second one. BonusGame() sets BonusEnd itself when it has paid the prizes.
      ChangeState(States::Ready);
      bonusgame->run(bonusgame->BonusGame());
      break;
    case States::BonusEnd:
      if (!WaitForSeconds(1)) break;
      ChangeState(States::Ready);
      ChangeAllSymbolState(Symbol::States::Base);
      machine().HideNeonsign();
      machine().showTotal();
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S030ReelMachine::Spin() {
  KitReelMachine::Spin();
  stopSound("se_reelwin");
  // CheckLineEffect() only appends, so rows of the last spin would hold the reels again if they
  // weren't dropped here.
  hopeful_.clear();
  AllChangeReelLineEffect(Frame::Spin);
  // Show() touches one kind of flame only. Without this, jackpot or bonus flames of the last round
  // would burn on beside the spinning ones.
  SideReelLineEffect->HideAll();
  SideReelLineEffect->Show(Flame::Spin);
  bonusgame->AllTileOff();
  bonusgame->ActiveBackgroundBonus(false);
  bonusgame->ActiveBonus(false);
}

void S030ReelMachine::fail() {
  KitReelMachine::fail();
  endRainbow();
  darken();
}

void S030ReelMachine::darken() {
  AllChangeReelLineEffect(Frame::None);
  SideReelLineEffect->HideAll();
  jackpot_FX->setActive(false);
}

// ---- while something may come ----

// Every reel so far has brought one of three.
bool S030ReelMachine::mayWinJackpot(int reel) const {
  // Counts reel itself: with {true, true, false} it holds for reels 0 and 1 but not for 2. The
  // list must have more than reel entries, as the range isn't checked.
  const auto& special = reelSetInfo->arrSpecialSymbol;
  return reelSetInfo->HasJackpotSymbol &&
         std::all_of(special.begin(), special.begin() + reel + 1, [](bool isSpecial) { return isSpecial; });
}

void S030ReelMachine::CheckLineEffect() {
  // Only straight rows count here, not the pay lines. A row that begins with a wild and a 5 is
  // kept, as is one with two wilds.
  const auto raisesHope = [](int symbol) { return symbol == SymbolType::Wild || symbol == best; };
  for (int row = 0; row < payRows; ++row)
    if (raisesHope(window(row, 0)) && raisesHope(window(row, 1))) hopeful_.push_back(row);
}

float S030ReelMachine::nextWait(int reel) {
  // Reel 1 is the last but one, so this holds the last reel. A promising row sets the wait even
  // when a jackpot is possible too, while CheckReelLineEffect() lets the jackpot choose the
  // lights.
  if (reel == 1 && !hopeful_.empty()) return 6;
  return mayWinJackpot(reel) ? spinDelay : stopDuration;
}

void S030ReelMachine::reelFalls(KitReel& reel) {
  if (reelSpecialSymbolSound && PayTable::CheckReelSpecialSymbol(window, SymbolType::Jackpot, reel.index)) {
    playSound("se_specialstop");
  } else if (!wasStopped() || isLast(reel)) {
    // Once wasStopped() holds, only the last reel makes this sound, so the stops don't pile up.
    playSound("se_reelstop1");
  }
}

void S030ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  if (reel < lastReelIndex && mayWinJackpot(reel)) {
    awaitJackpot(reel);
  } else {
    // The first reel may have raised hopes of a jackpot that the second has ended. Its lights are
    // taken back before those for a line go on, since both use the same rainbow.
    endTeaser();
    if (reel == 1 && !hopeful_.empty()) awaitLine();
  }
}

void S030ReelMachine::awaitJackpot(int reel) {
  startRainbow();
  reelSpecialSymbolSound = true;
  machine().neonsignEffect->Show(Sign::JackpotSymbol);
  ShowWinSymbol(reel, SymbolType::Jackpot, Symbol::States::On, Symbol::States::Off);
  showFrame(reel, Frame::Darken);
  showFrame(reel + 1, Frame::SpecialSpin);
  // Lamps reel and reel + 1 stand on either side of this reel. For reel 0 lamps 0 and 1 go idle
  // now, and 1 and 2 turn to rainbow half a second later; for reel 1 the rainbow reaches lamp 3,
  // the last.
  for (const int lamp : {reel, reel + 1}) {
    SideReelLineEffect->Show(Flame::None, lamp);
    SideReelLineEffect->Show(JackpotFlame::Idle, lamp);
  }
  // The teaser may be over within that half second. The check on isPlayRainbowSound keeps the
  // rainbow from being lit after endTeaser() has put it out.
  after(object(), 0.5f, {this, [this, reel] {
                           if (!isPlayRainbowSound) return;
                           for (const int lamp : {reel + 1, reel + 2}) {
                             SideReelLineEffect->Show(Flame::None, lamp);
                             SideReelLineEffect->Show(JackpotFlame::Rainbow, lamp);
                           }
                         }});
}

// Of one row only its symbols stay lit; of two or three all do.
void S030ReelMachine::awaitLine() {
  startRainbow();
  machine().neonsignEffect->Show(Sign::Bonus);
  for (int reel = 0; reel < lastReelIndex; ++reel) {
    if (hopeful_.size() == 1) {
      // The whole reel goes dark first and then the one cell is lit; the other way round the cell
      // would go dark as well.
      reels[reel]->ChangeAllSymbolState(Symbol::States::Off);
      cellAt(hopeful_.front(), reel)->ChangeState(Symbol::States::On);
    }
    showFrame(reel, Frame::Darken);
  }
  showFrame(lastReelIndex, Frame::SpecialSpin);
  SideReelLineEffect->Show(Flame::Idel);
  // With three reels these are lamps 2 and 3, beside the last one. Their normal flame, just lit
  // with the others, has to go, or two kinds would burn in one place.
  for (const int lamp : {lastReelIndex, lastReelIndex + 1}) {
    SideReelLineEffect->Show(Flame::None, lamp);
    SideReelLineEffect->Show(JackpotFlame::Rainbow, lamp);
  }
  // Read by S030Reel::comesIn(), which plays the racing clip while it is above zero.
  reels.back()->boost = data.teaser.boost;
}

void S030ReelMachine::endTeaser() {
  // Without a rainbow to end nothing is touched, so this may be called at any stop, and again from
  // present().
  if (!endRainbow()) return;
  machine().HideNeonsign();
  for (const auto& reel : reels) {
    // Reels that still turn are left alone, since their symbols must stay in the Spin state.
    if (!reel->isSpinning) reel->ChangeAllSymbolState(Symbol::States::Base);
  }
  AllChangeReelLineEffect(Frame::Spin);
  SideReelLineEffect->HideAll();
  SideReelLineEffect->Show(Flame::Spin);
}

void S030ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  endTeaser();
}

// ---- the answer ----

void S030ReelMachine::decide() {
  KitReelMachine::decide();
  CheckLineEffect();
}

void S030ReelMachine::findLines() {
  takeLines([this](int line) { return GetPayLinesDividend(line); });
}

// Unlike symbols pay, too.
int S030ReelMachine::GetPayLinesDividend(int line) const {
  // The first symbol that isn't wild names the line: wild, 5, wild counts as three 5s, and three
  // wilds stay wild. With 1, 2, wild the line is mixed and keeps symbol 1, which picks row 7; 4,
  // 3, 5 picks row 8. The rows for unlike symbols follow those of the single ones, so
  // Paytable_Dividend needs nine entries, or at() throws.
  int symbol = window((*PayTable::payLines)(line, 0), 0);
  bool isMixed = false;
  for (int reel = 1; reel < reelCols; ++reel) {
    const int next = window((*PayTable::payLines)(line, reel), reel);
    if (next == symbol || next == SymbolType::Wild) continue;
    if (symbol == SymbolType::Wild) {
      symbol = next;
    } else {
      isMixed = true;
    }
  }
  const int row = !isMixed ? Slot::GetClientSymbolIndex(symbol) : symbol <= lastLow ? 7 : 8;
  return static_cast<int>(Paytable_Dividend.at(row));
}

// ---- the result ----

void S030ReelMachine::present() {
  // Teaser and flames go out before the base class presents, so that a win is lit on dark gates.
  endTeaser();
  darken();
  KitReelMachine::present();
}

void S030ReelMachine::presentNothing() {
  machine().HideNeonsign();
  KitReelMachine::presentNothing();
}

// The size of the win plays no part here; only a jackpot changes the lights.
void S030ReelMachine::lightWin(bool) {
  if (slotInfo().IsWinJackpot) {
    AllChangeReelLineEffect(Frame::JakcpotWin);
    SideReelLineEffect->Show(JackpotFlame::Jackpot);
    jackpot_FX->setActive(true);
  } else {
    AllChangeReelLineEffect(Frame::NormalWin);
    SideReelLineEffect->Show(Flame::Win);
  }
}

void S030ReelMachine::SetParticle(bool visible) {
  uiWin_Part.front()->setActive(visible);
}

// ---- the board ----

void S030ReelMachine::presentBonus() {
  SlotInfo& info = slotInfo();
  playSound("me_congratulation.mp3");
  machine().neonsignEffect->Show(Sign::BonusWin);
  AllChangeReelLineEffect(Frame::BonusWin);
  SideReelLineEffect->Show(BonusFlame::On);
  for (int reel = 0; reel < reelCols; ++reel)
    ShowWinSymbol(reel, SymbolType::Bonus, Symbol::States::Win, Symbol::States::Off);
  // This must be ready before the board rises. BonusGame() adds to the payout, so it starts at
  // zero; BonusGameStart() does nothing unless games remain; and a flag left true from an earlier
  // round would let StartBonusEvent() go on before this round's prizes are in.
  info.FreeGamesTotalPayout = 0;
  info.IsWinBonusGames = false;
  info.IsRemainBonusGames(true);
  BonusOnResponseSuccess = false;
  enter(States::WinBonus);
}

void S030ReelMachine::openBoard() {
  // Leaves WinBonus first, so that play() doesn't open the board twice.
  ChangeState(States::Ready);
  darken();
  ShowWinSymbol(SymbolType::Bonus);
  machine().ticker().BonusTime();
  // The clip that raises the board calls BonusGameStart(), which carries the round on.
  bonusgame->ActiveBonus(true);
  machine().ChangeState(RootStates::AutoPlay);
}

static const engine::Class<S030ReelMachine, KitReelMachine> declared("S030ReelMachine", [](auto& c) {
  c.field("SideReelLineEffect", &S030ReelMachine::SideReelLineEffect);
  c.field("bonusgame", &S030ReelMachine::bonusgame);
  c.field("jackpot_FX", &S030ReelMachine::jackpot_FX);
  c.field("uiWin_Part", &S030ReelMachine::uiWin_Part);
  c.field("Paytable_Dividend", &S030ReelMachine::Paytable_Dividend);
});

}  // namespace tessarine

/*
 * Judges what the reels show, and leads from them to the prize board, the free games and the
 * wheel. play() handles the states of these features and leaves the others to KitReelMachine. The
 * board and the wheel put the machine in Ready while the stall's clips run, until a clip sets the
 * next state through S018Animator. BonusGameResponseSuccess tells whether the server's picks have
 * come, and is cleared before each of the two features. What free symbols and the wheel bring goes
 * into one total, FreeGamesTotalPayout.
 */
#include "machines/S018/S018ReelMachine.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S018/S018.h"
#include "machines/S018/S018Animator.h"
#include "machines/S018/S018Effects.h"
#include "machines/S018/S018FreeGame.h"
#include "machines/S018/S018NeonsignEffect.h"
#include "machines/S018/S018Symbol.h"
#include "machines/S018/S018UIInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/BlankReel.h"

namespace tessarine {
namespace {

using Frame = S018ReelLineEffect::EffectType;
using Sign = S018NeonsignEffect::States;

constexpr int leastSymbols = 5;  // for free games

// What comes in is dim; only the free symbols shine.
class S018Reel : public BlankReel {
 public:
  S018Reel() : BlankReel(Bounce::video()) {}

 protected:
  Symbol::States stateOf(int symbol) const override {
    return symbol == SymbolType::Free ? Symbol::States::On : Symbol::States::Off;
  }
};

}  // namespace

const ReelSetData& S018ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    set.fillers = {.paid = {0, 1, 2, 3, 4, SymbolType::Wild, SymbolType::Free},
                   .plants = {{SymbolType::Free}, {SymbolType::Free}},
                   .hasBlanks = true,
                   .opens = {0, -1, 21, -1, 1, -1, 3, -1, 4, -1, 2, -1, 20, -1, 0}};
    set.landSound = {};  // see reelFalls()
    set.free = {.symbol = SymbolType::Free, .least = leastSymbols};
    set.jackpot = {};
    set.order = {Outcome::Bonus, Outcome::Win, Outcome::FreeGames};
    set.counter.place = {0, -310, 0};
    set.counterWait = 0.7f;
    set.buttonBack = 0;
    set.bigWin = 2.7f;
    set.freeRest = 1;
    set.oneLine = set.allLines = 2;
    set.allSound = true;
    set.allLit = Symbol::States::Win;
    set.nothingWon.prompt = 3;
    return set;
  }();
  return data;
}

void S018ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::Bonus:
      // The board needs both: time for the symbols to be seen, and the answer, since it lays out
      // the prizes as it opens.
      if (WaitForSeconds(2) && BonusGameResponseSuccess) openBoard();
      break;
    case States::FreeStart:
      openFreeGames();
      break;
    case States::FreePlay:
      if (!WaitForSeconds(1)) break;
      // S018::turn() takes a remaining bonus for a turn without reels, so the flag must be down
      // before the next free game begins.
      slotInfo().IsRemainBonusGames(false);
      slotInfo().IsStartSpin = true;
      nextFreeGame();
      break;
    case States::JackpotBonus:
      // Unlike the board, the wheel opens without waiting for the answer. Its button waits
      // instead.
      if (WaitForSeconds(1)) showWheel();
      break;
    case States::JackpotBonusResult:
      if (WaitForSeconds(1)) takePrize();
      break;
    case States::JackpotBonusEnd:
      // A jackpot is paid as it stands, without the bet that takePrize() applies to the other
      // prizes.
      if (WaitForSeconds(1)) winPrize(prize());
      break;
    case States::FreeFinish:
      if (!WaitForSeconds(0.5f)) break;
      slotInfo().IsRemainBonusGames(false);
      slotInfo().IsStartSpin = true;
      machine().free.goOn();
      break;
    default:
      KitReelMachine::play();
  }
}

void S018ReelMachine::Spin() {
  KitReelMachine::Spin();
  stopSound("se_reelwin");
  AllChangeReelLineEffect(Frame::Spin);
}

void S018ReelMachine::fail() {
  KitReelMachine::fail();
  ReelLineEffectAllHide();
  endTeaser();
}

void S018ReelMachine::ReelLineEffectAllHide() {
  AllChangeReelLineEffect(Frame::None);
}

// ---- while the fifth free symbol may come ----

int S018ReelMachine::CheckReelSpecialSymbolCount(int reel) const {
  int count = 0;
  // A wild doesn't stand in for a free symbol here, and what lies outside the paying rows doesn't
  // count.
  for (int row = 0; row < payRows; ++row) count += window(row, reel) == SymbolType::Free;
  return count;
}

int S018ReelMachine::countUpTo(int reel) const {
  int count = 0;
  for (int i = 0; i <= reel; ++i) count += CheckReelSpecialSymbolCount(i);
  return count;
}

// In free games every one of them counts.
bool S018ReelMachine::mayMatter(int reel) const {
  // On the first three reels a free symbol is always worth showing. By the fourth there must be
  // three, and by the fifth all five: with two after the fourth reel the last one can't start the
  // free games as a rule, so it stays quiet.
  return isFreeSpin() || reel < 3 || countUpTo(reel) >= (reel == 3 ? 3 : leastSymbols);
}

float S018ReelMachine::nextWait(int reel) {
  // Below three symbols the next reel stops at the usual pace. Three or four make it keep the
  // player waiting, and from five on nothing is left to wait for.
  const int count = countUpTo(reel);
  return count < 3 ? stopDuration : count < leastSymbols ? 5 : spinDelay;
}

void S018ReelMachine::reelFalls(KitReel& reel) {
  // After a forced stop SetForcedStopReels() makes one sound for all reels together.
  if (wasStopped()) return;
  const bool isSpecial = CheckReelSpecialSymbolCount(reel.index) > 0 && mayMatter(reel.index);
  playSound(isSpecial ? "se_specialstop.mp3" : "se_reelstop.mp3");
}

// Free symbols tremble as long as they may bring something, and all others step back.
void S018ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  showFrame(reel, Frame::None);
  // This is the count so far, which grows with each reel; present() puts the final one in its
  // place.
  const int count = reelSetInfo->SpecialSymbolCount = countUpTo(reel);
  // The reels that landed earlier are gone over again, because a later one can end their hope. Two
  // free symbols tremble after the third reel, but if the fourth brings none, they go back to
  // Base.
  for (int i = 0; i <= reel; ++i) {
    if (count > 0 && mayMatter(reel)) {
      ShowWinSymbol(i, SymbolType::Free, Symbol::States::PreWin, Symbol::States::Off);
    } else {
      reels[i]->ChangeAllSymbolState(Symbol::States::Base);
    }
  }
  // The last reel has no neighbour to light, so there the teaser ends whatever the count.
  if (reel < lastReelIndex && count >= 3) {
    awaitNext(reel);
  } else {
    endTeaser();
  }
}

void S018ReelMachine::awaitNext(int reel) {
  endRainbow();  // it begins anew
  startRainbow();
  showFrame(reel + 1, Frame::Rainbow);
  sideReelLineEffect->Hide(reel);
  sideReelLineEffect->Show(reel + 1);
  machine().neonsignEffect->Show(Sign::FreeSymbol);
}

void S018ReelMachine::endTeaser() {
  // Without a rainbow no teaser is running, and the sign keeps what it says. Callers therefore
  // needn't check first.
  if (!endRainbow()) return;
  sideReelLineEffect->HideAll();
  machine().HideNeonsign();
}

void S018ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  ReelLineEffectAllHide();
  endTeaser();
  playSound(slotInfo().IsWinFreeGames ? "se_specialstop.mp3" : "se_reelstop.mp3");
}

// ---- the answer ----

void S018ReelMachine::decide() {
  KitReelMachine::decide();
  // In free games a single free symbol pays already, so this is added to whatever else the spin
  // has won.
  if (isFreeSpin() && specialSymbolCount > 0) won(Outcome::Bonus);
}

void S018ReelMachine::findLines() {
  takeLines([](int) { return 0; });
  // follow() writes the length and the dividend into the line itself, hence the reference.
  for (WinLine& line : reelSetInfo->winLineList) follow(line);
}

// A run belongs to its first symbol that is no wild, and goes on with others of the same kind: what grows in
// the wood, or what lives there. A mixed one pays less. So do wilds alone.
void S018ReelMachine::follow(WinLine& line) const {
  // Symbols 0 to 2 are plants, 3 and 4 animals. 5 also means that no symbol but wilds has come
  // yet.
  constexpr int animals = 3, wilds = 5;  // where they begin
  // The loop counts in the line's own field, so wherever it breaks off, the length of the run is
  // already in place.
  int& run = line.SameCount;
  int first = wilds;
  bool isMixed = false;
  for (run = 0; run < reelCols; ++run) {
    const int symbol = window((*PayTable::payLines)(line.Line, run), run);
    // Wilds are let through before the range check, which ends the run at a free symbol or a
    // blank.
    if (symbol == SymbolType::Wild || symbol == first) continue;
    if (symbol < 0 || symbol >= wilds) break;
    if (first == wilds) {
      first = symbol;
    } else if ((first < animals) == (symbol < animals)) {
      isMixed = true;
    } else {
      break;
    }
  }
  const int row = !isMixed ? first : first < animals ? 5 : 6;
  // The table needs seven rows of three, for runs of 3, 4 and 5. Wild, 0, 2, Wild, 4 is a mixed
  // run of four plants that the animal ends: row 5, entry 3 * 5 + 4 - 3 = 16. Wilds alone leave
  // first at 5 and use the same row. A shorter run must not reach the table, as its index could
  // belong to another row or to none.
  line.Dividend = run < 3 ? 0 : static_cast<int>(Paytable_Dividend.at(3 * row + run - 3));
}

// ---- the result ----

void S018ReelMachine::present() {
  endTeaser();
  ChangeAllSymbolState(Symbol::States::Base);
  // FreeGameBonusAppear() multiplies by this count, so it must be final before the kit begins to
  // present.
  reelSetInfo->SpecialSymbolCount = specialSymbolCount;
  KitReelMachine::present();
}

void S018ReelMachine::goOn(Ready next) {
  KitReelMachine::goOn(next);
  if (next == Ready::NothingWon && !slotInfo().IsAutoPlay) machine().ticker().BonusGameInfo();
}

void S018ReelMachine::ShowWinSymbol(int symbolNum) {
  for (int reel = 0; reel < reelCols; ++reel)
    ShowWinSymbol(reel, symbolNum, Symbol::States::Win, Symbol::States::Off);
}

// Each free symbol pays what the board has promised.
void S018ReelMachine::presentBonus() {
  // Ready holds the machine still while the prize is shown; seen() lets it go on after 3.5
  // seconds.
  ChangeState(States::Ready);
  // The total grows before the clip starts, since InformationFreeWin(), which a clip calls, reads
  // it.
  addPrize(freeGame->total_divided * static_cast<std::uint64_t>(specialSymbolCount));
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  ShowWinSymbol(SymbolType::Free);
  uiAnimator->FreeGameBonusAppear();
  after(object(), 3.5f, {this, [this] { seen(Ready::FeatureOver); }});
}

void S018ReelMachine::InformationFreeWin() {
  machine().ticker().FreeWin(slotInfo().FreeGamesTotalPayout - slotInfo().WinTotalPayout, "se_wincount.mp3");
}

// The prizes of free symbols and of the wheel both come through here, which keeps the free games'
// total and the machine's win in step. Zero is allowed.
void S018ReelMachine::addPrize(std::uint64_t coins) {
  slotInfo().FreeGamesTotalPayout += coins;
  machine().winOffLine(coins);
}

// ---- the board, before free games ----

void S018ReelMachine::presentFreeGames() {
  SlotInfo& info = slotInfo();
  if (!isFreeSpin()) info.FreeGamesCount = gamesWon();  // the board tells it already
  playSound("se_bonuswin");
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  ShowWinSymbol(SymbolType::Free);
  // The old answer must be forgotten before new picks are asked for. The remaining bonus then
  // makes S018::turn() give a turn without reels, and S018::spinStarts() asks for the picks and
  // raises this flag when they are there. The bonus flag also keeps spinStarts() from opening the
  // wheel instead of the board.
  BonusGameResponseSuccess = false;
  info.IsRemainBonusGames(true);
  enter(States::Bonus);
  machine().ChangeState(machine().round.states.autoPlay);
}

void S018ReelMachine::openBoard() {
  ChangeState(States::Ready);
  AllChangeReelLineEffect(Frame::On);
  ChangeAllSymbolState(Symbol::States::Off);
  playMusic({"bgm_Bonusbasic.mp3"});
  machine().neonsignEffect->Show(Sign::BonusGame);
  // Within free games the board adds to what it pays already; before them it starts from nothing.
  if (isFreeSpin()) {
    uiAnimator->Retrigger();
  } else {
    machine().ticker().SelectionGame();
    uiAnimator->BounsStart();
  }
}

void S018ReelMachine::openFreeGames() {
  SlotInfo& info = slotInfo();
  // A retrigger comes this way too, but its games are running already and must not be started
  // anew.
  if (!isFreeSpin()) {
    machine().free.start(gamesWon());
    info.IsFreeGamesPlayBgm = false;  // their music plays already
    machine().ticker().CountFreeGames(info.FreeGamesCount, "se_freecount", true, 1, 0, false);
  }
  machine().autoPlayTime = 0.6f;
  ReelLineEffectAllHide();
  ChangeAllSymbolState(Symbol::States::Base);
  SwapBonusSymbol(true);
  enter(States::FreePlay);
}

void S018ReelMachine::SwapBonusSymbol(bool freeGame) {
  for (const auto& reel : reels) {
    // The cast isn't checked, so every cell of these reels has to be an S018Symbol.
    for (const auto& cell : reel->symbolList) static_cast<S018Symbol&>(*cell).SwapBonusSymbol(freeGame);
  }
}

// ---- the wheel, after them ----

void S018ReelMachine::openWheel() {
  // S018::spinStarts() calls this just before it asks for the pick, so clearing the flag can't
  // wipe out the new answer. With the bonus marked as remaining, a further turn won't open the
  // wheel a second time.
  BonusGameResponseSuccess = false;
  slotInfo().IsRemainBonusGames(true);
  machine().HideNeonsign();
  playMusic({"bgm_jackpot.mp3"});
  enter(States::JackpotBonus);
}

void S018ReelMachine::showWheel() {
  ChangeState(States::Ready);
  ChangeAllSymbolState(Symbol::States::Off);
  AllChangeReelLineEffect(Frame::On);
  machine().ticker().JackpotBonus();
  freeGame->JackpotBonusInit();
  uiAnimator->JackpotGameStart();
}

std::uint64_t S018ReelMachine::prize() const {
  const auto& prizes = DataManager::Instance().pickInfo->dividendList;
  // An empty list counts as no prize. Whether the number is in coins or in line bets depends on
  // Jackpot, as takePrize() shows.
  return prizes.empty() ? 0 : prizes.front();
}

void S018ReelMachine::takePrize() {
  SlotInfo& info = slotInfo();
  // From 2 on the prize is a jackpot in coins. It isn't paid here: the button of its popup sets
  // JackpotBonusEnd, which pays it. Below that the prize is in line bets, so 50 at a bet of 20
  // pays 1000.
  if (DataManager::Instance().pickInfo->Jackpot >= 2) {
    info.WinTotalPayout = prize();
    ChangeState(States::Ready);
    machine().ChangeState(machine().round.states.jackpot);
    return;
  }
  if (prize() > 0) {
    machine().neonsignEffect->Show(Sign::Win);
  } else {
    stopMusic();
  }
  playSound("se_wolf");
  winPrize(prize() * info.Bet);
}

void S018ReelMachine::winPrize(std::uint64_t coins) {
  // The prize goes in first, so that the ticker tells a total which includes it.
  addPrize(coins);
  if (coins > 0) machine().ticker().FreeWin(slotInfo().FreeGamesTotalPayout, "se_wincount.mp3");
  // This follows a prize of zero as well, because S018::isRunOver() looks for this state.
  ChangeState(States::FreeFinish);
}

// S018::showTotal() calls this before the kit shows the total. It takes back what the free games
// and the wheel have changed on the reels: dimmed symbols, swapped ones and frames.
void S018ReelMachine::closeStall() {
  ChangeState(States::Ready);
  uiAnimator->AllBonusGameEnd();
  ChangeAllSymbolState(Symbol::States::Base);
  SwapBonusSymbol(false);
  ReelLineEffectAllHide();
  machine().ticker().HideAll();
}

static const engine::Class<S018Reel, BlankReel> declaredReel("S018Reel");
static const engine::Class<S018ReelMachine, KitReelMachine> declared("S018ReelMachine", [](auto& c) {
  c.field("sideReelLineEffect", &S018ReelMachine::sideReelLineEffect);
  c.field("uiAnimator", &S018ReelMachine::uiAnimator);
  c.field("freeGame", &S018ReelMachine::freeGame);
  c.field("Paytable_Dividend", &S018ReelMachine::Paytable_Dividend);
  c.method("ReelMachineShowWinSymbol", &S018ReelMachine::ReelMachineShowWinSymbol);
  c.method("ReelMachineChangeAllSymbolState", &S018ReelMachine::ReelMachineChangeAllSymbolState);
  c.method("ReelLineEffectAllHide", &S018ReelMachine::ReelLineEffectAllHide);
});

}  // namespace tessarine

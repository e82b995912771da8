/*
 * Fills the reels, reads the wins out of the window and presents them step by step. decide() lists
 * each win as a symbol and the number of reels it runs over, as a symbol counts in any row. The
 * presentation is a routine kept in presentation_, which shows gold buffaloes, then wilds, then
 * the wins. In free games, or when some are won, it ends by setting the state from which play()
 * goes on; in the base game the win counter leads on instead. longestRun_ and
 * freeGameGoldBuffaloCount carry results between these steps, so their order matters.
 */
#include "machines/S057/S057ReelMachine.h"

#include <algorithm>
#include <map>

#include "engine/Class.h"
#include "engine/Draw.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S057/S057.h"
#include "machines/S057/S057UiAnimator_FreeGame.h"
#include "machines/S057/S057UiAnimator_Intro.h"
#include "machines/S057/S057UiInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/kit/DataReel.h"

namespace tessarine {

using Cell = Symbol::States;

namespace {

constexpr int filledRows = 78;  // of the data file; after them a shorter strip may end
constexpr const char* hopeSound = "07_S1_BURN_BUFFALO.ogg";

bool isWild(int symbol) {
  // The multiplied wilds are tested as a range, so their numbers must stay next to each other.
  return symbol == SymbolType::Wild ||
         (symbol >= S057ReelMachine::SYMBOL_WILD_X1 && symbol <= S057ReelMachine::SYMBOL_WILD_X3);
}

// Gold or not, they run together.
int kindOf(int symbol) {
  return symbol == S057ReelMachine::SYMBOL_GOLD_BUFFALO ? S057ReelMachine::SYMBOL_BUFFALO : symbol;
}

}  // namespace

const ReelSetData& S057ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.states = ReelSetData::States::of<States>();
    set.fillers.opens = {20, 20, 20, 20, 20, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10};
    set.stop.snap = ReelSetData::Stop::Snap::Never;
    set.spinSound = {};
    set.landSound = "03_REEL_STOP_BUFFALO.ogg";
    set.countsGamesApart = true;
    // No line is drawn for a win here; CheckAnyLine() finds the wins by reel.
    set.payLines.form = ReelSetData::PayLines::Form::None;
    set.counter = {.place = {0, -350, 0}, .scale = {0.65f, 0.65f, 0}};
    set.buttonBack = 0.0f;
    set.bigWin = 4;
    set.freeRest = 0.5f;
    set.allLines = 1;
    set.nothingWon = set.winCounted = {};
    return set;
  }();
  return data;
}

void S057ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  const auto canvas = normalWin->object().add<engine::Canvas>();
  canvas->ownOrder = true;
  canvas->order = 2;
  jsonReelStrips = readStrips("Slot{}_Reel_Info", "N", 1);
  jsonFreeReelStrips = readStrips("Slot{}_Reel_Info", "F", 1);
  uiInformation->HideAll();
}

// ---- what scrolls past ----

void S057ReelMachine::RandomReelSymbols(int) {
  fillStrips();
}

void S057ReelMachine::fillStrips() {
  const int all = static_cast<int>(Slot::dicSymbolMapping->size());
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      int symbol = Slot::GetServerSymbolIndex(engine::Random::below(all));
      // Gold buffaloes scroll past in free games alone. In the base game one is drawn again from
      // the symbols below SYMBOL_BUFFALO, so it can't become a buffalo of either kind.
      if (symbol == SYMBOL_GOLD_BUFFALO && !isFreeSpin()) symbol = engine::Random::below(SYMBOL_BUFFALO);
      reelStrips(reel, position) = symbol;
    }
  }
}

int S057ReelMachine::GetJsonReelStripsSymbolIndex(int jsonData) const {
  // The ordinary symbols count from 1 in the data and from 0 here. 30 is the scatter, and higher
  // numbers such as those of the wilds pass as they are.
  if (jsonData <= SYMBOL_GOLD_BUFFALO) return jsonData - 1;
  return jsonData == 30 ? static_cast<int>(SymbolType::Free) : jsonData;
}

class S057Reel : public DataReel {
 public:
  S057Reel() : DataReel({.climbs = {{0, 0.2f}}}) {}
  int nextFiller() override {
    // Each filler comes from a new random row, below filledRows so that every strip still has data
    // there.
    stopIndexCount = engine::Random::below(filledRows);
    return DataReel::nextFiller();
  }
  // Goes past DataReel to the plain reel's choice.
  int symbolAbove(int landed) override { return Reel::symbolAbove(landed); }
};

// ---- a spin ----

void S057ReelMachine::Spin() {
  stop(presentation_);  // wilds of the last result may still be being shown
  // The callback that clears this may have been cut off. Left set, it would keep the next
  // ProcessShowSymbol() waiting for a change that isn't running.
  isChanging_ = false;
  KitReelMachine::Spin();
  // The first scatter to land plays APPEAR1, the next reel with one APPEAR2.
  scatterSound_ = 1;
  if (isFreeSpin()) uiInformation->CountFreeGame(slotInfo().FreeGamesCount - 1);
}

bool S057ReelMachine::GetSymbolExistence(int symbol, int reel) const {
  return PayTable::CheckReelSpecialSymbol(window, symbol, reel);
}

int S057ReelMachine::reelsWithScatter(int last) const {
  int count = 0;
  // Adds one for each reel that has a scatter, so two on the same reel count once.
  for (int reel = 0; reel <= last; ++reel) count += GetSymbolExistence(SymbolType::Free, reel);
  return count;
}

float S057ReelMachine::nextWait(int reel) {
  // With scatters on two reels so far, the next reel takes longer to stop, which leaves time for
  // the effect that CheckReelLineEffect() shows.
  return reelsWithScatter(reel) >= 2 ? spinDelay + 1 : stopDuration;
}

void S057ReelMachine::CheckReelLineEffect(int reel) {
  const bool last = IsLastReel(reel);
  // This comes before the test for a stopped spin, so that sound and effect end in either case.
  if (last) {
    stopSound(hopeSound);
    ReelLineEffect(-1);
  }
  if (wasStopped()) return;
  Reel& landed = *reels[reel];
  landed.ChangeSymbolState(Cell::Hold, SYMBOL_GOLD_BUFFALO);
  const int count = reelsWithScatter(reel);
  // From the fourth reel on, a scatter needs company: with a count of 1 it gets Etc and no sound,
  // with 2 it holds and sounds like the earlier ones.
  if (reel >= 3 && count < 2) {
    landed.ChangeSymbolState(Cell::Etc, SymbolType::Free);
  } else if (GetSymbolExistence(SymbolType::Free, reel)) {
    landed.ChangeSymbolState(Cell::Hold, SymbolType::Free);
    playSound(fmt::format("06_S1_APPEAR{}_BUFFALO.ogg", scatterSound_++));
  }
  if (count < 2 || last) return;
  // Stopped first, so the sound starts anew with each reel instead of playing over itself.
  stopSound(hopeSound);
  playSound(hopeSound);
  // A count of two takes at least reels 0 and 1, so the first entry shown is 0, the effect for
  // reel 2.
  ReelLineEffect(reel - 1);
}

// -1 matches no entry and hides them all.
void S057ReelMachine::ReelLineEffect(int shown) {
  for (int i = 0; i < static_cast<int>(ReelEffectList.size()); ++i) {
    setShown(ReelEffectList[i], i == shown);
  }
}

void S057ReelMachine::allReelsRest() {
  after(object(), 0.3f, {this, [this] { KitReelMachine::allReelsRest(); }});
}

// ---- the answer ----

// The window, for developers.
void S057ReelMachine::ServerSymbolLog() const {
  static const std::map<int, const char*> names{
      {0, "9"},  {1, "10"},  {2, "J"},   {3, "Q"},   {4, "K"},   {5, "A"},   {6, "De"},  {7, "Wo"}, {8, "Co"},
      {9, "Ea"}, {10, "Bu"}, {11, "Go"}, {20, "Wi"}, {41, "x1"}, {42, "x2"}, {43, "x3"}, {21, "Sc"}};
  constexpr const char* edge = "--------------";
  Debug::Log(edge);
  for (int row = 0; row < payRows; ++row) {
    std::string line;
    for (int reel = 0; reel < reelCols; ++reel) {
      // A symbol without a name is logged as a question mark, padded like the others to keep the
      // columns straight.
      const auto name = names.find(window(row, reel));
      line += fmt::format("{:<3}", name == names.end() ? "?" : name->second);
    }
    Debug::Log(line);
  }
  Debug::Log(edge);
}

void S057ReelMachine::decide() {
  ServerSymbolLog();
  const bool free = isFreeSpin();
  PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, SymbolType::Free, ReelSetData::Special::none,
                                  ReelSetData::Special::none);
  // The list of wins says which cells to light. The amount isn't added up from it but comes from
  // coinsWon().
  CheckAnyLine();
  if (IsWin()) pay(coinsWon());
  const int scatters = countOf(SymbolType::Free);
  // Three scatters are needed in the base game and two in free games, and the answer must have
  // granted games as well.
  if (scatters >= (free ? 2 : 3) && gamesWon() > 0) {
    winFreeGames();
  } else if (IsWin() || free) {
    won(Outcome::Win);
  }
  // presentLines() reads this and enters States::Win at once instead of counting the win up.
  if (!free && scatters == 0 && winType() > WinType::Win) slotInfo().IsGreaterThanWin = true;
}

void S057ReelMachine::winFreeGames() {
  KitReelMachine::winFreeGames();
  // Games won during free games keep the gold buffaloes collected so far. The reset has to happen
  // here, before the presentation adds those of the window that won the games.
  if (isFreeSpin()) return;
  freeGameGoldBuffaloCount = 0;
  uiInformation->InitFreeGames();
  if (ani_mode_freegame) ani_mode_freegame->InitFreeGameSymbol();
}

double S057ReelMachine::coinsWon() const {
  // Dividend3 is used when Dividend is 0.
  return spinInfo.Dividend != 0 ? static_cast<double>(spinInfo.Dividend) : spinInfo.Dividend3;
}

bool S057ReelMachine::HaveSymbol(int reel, int symbol) const {
  for (int row = 0; row < payRows; ++row) {
    const int shown = window(row, reel);
    // A wild on the reel stands for any symbol, and gold matches plain. Asked about a wild, this
    // finds nothing but other wilds.
    if (isWild(shown) || kindOf(shown) == kindOf(symbol)) return true;
  }
  return false;
}

// A run of wilds alone belongs to what ends it.
void S057ReelMachine::CheckAnyLine() {
  reelSetInfo->winReelList.clear();
  longestRun_ = 0;
  for (int row = 0; row < payRows; ++row) {
    // Each row of the first reel starts a run. With a buffalo there, a gold one somewhere on reel
    // 1, a wild on reel 2 and none of these on reel 3, the length is 3.
    int symbol = window(row, 0), length = 1;
    while (length < reelCols && HaveSymbol(length, symbol)) ++length;
    if (isWild(symbol) && length < reelCols) symbol = window(row, length);
    CheckPayTable(kindOf(symbol), length);
  }
}

void S057ReelMachine::CheckPayTable(int symbol, int length) {
  const int pays = PayTable::Pay(symbol, length);
  // Runs too short to pay end here and don't lengthen longestRun_, so their wilds aren't shown
  // either.
  if (pays == 0) return;
  longestRun_ = std::max(longestRun_, length);
  auto& wins = reelSetInfo->winReelList;
  const bool isKnown =
      std::any_of(wins.begin(), wins.end(), [&](const WinReel& win) { return win.Symbol == symbol; });
  // The same symbol in two rows of the first reel finds the same run. One entry is enough, as
  // lightWins() lights the symbol by whole reels.
  if (!isKnown) wins.emplace_back(symbol, length, pays);
}

// ---- the result: gold buffaloes first, then wilds, then all that has won ----

void S057ReelMachine::presentFreeGames() {
  ChangeState(States::Ready);
  presentation_ = run(ShowAllWinSymbol());
}

void S057ReelMachine::presentLines() {
  ChangeState(States::Ready);
  if (IsWin()) uiInformation->HideAll();
  // Started without waiting for it: in the base game the lights and the counter run side by side.
  // The counter may finish first, which is why Spin() stops this routine.
  presentation_ = run(ShowAllWinSymbol());
  if (isFreeSpin()) return;  // what is shown leads on
  if (slotInfo().IsGreaterThanWin) {
    enter(States::Win);
    return;
  }
  const auto& numbers = machine().uiNumber;
  numbers->UpdateWinCredits(machine().round.creditsSound);
  normalWin->ShowWin(counted(), {this, [this] { winCounted(); }},
                     {numbers.get(), &UINumber::UpdateWinCreditsSkip}, {}, 1.5f, 13);
}

engine::Routine S057ReelMachine::ShowAllWinSymbol() {
  const bool winsGames = slotInfo().IsWinFreeGames;
  if (winsGames) co_await engine::seconds(1);
  if (winsGames && isFreeSpin()) {
    // The panel has a timer of its own and opens while the routine is already busy with the gold
    // buffaloes.
    after(object(), 2.5f, {this, [this] {
                             uiInformation->ShowFreeGameBorad(gamesWon());
                             playSound("08_S1_HIT_BUFFALO.ogg");
                           }});
    co_await engine::seconds(0.5f);
  }
  // The window that wins the games counts too, although isFreeSpin() is still false then.
  if (winsGames || isFreeSpin()) co_await ProcessShowGoldBuffalo();
  co_await ProcessShowWild();
  co_await ProcessShowSymbol();
}

engine::Routine S057ReelMachine::ProcessShowGoldBuffalo() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      const auto cell = cellAt(row, reel);
      if (!cell->Equals(SYMBOL_GOLD_BUFFALO)) continue;
      cell->ChangeState(Cell::Etc);
      playSound("11_GOLDEN_COUNT_BUFFALO.ogg");
      // Raised even if there is no display for it, since SetFreeGameBuffaloSymbol() compares this
      // count later. Each gold buffalo takes two seconds, so three of them take six.
      ++freeGameGoldBuffaloCount;
      co_await engine::seconds(1);
      if (ani_mode_freegame) ani_mode_freegame->AddGoldBuffaloCount();
      co_await engine::seconds(1);
    }
  }
}

// Only where they are part of a win.
engine::Routine S057ReelMachine::ProcessShowWild() {
  // longestRun_ is that of the longest paying run: with 3, wilds on reels 0 to 2 are shown, and
  // with 0 none.
  for (int reel = 0; reel < longestRun_; ++reel) {
    for (const int wild :
         {static_cast<int>(SymbolType::Wild), SYMBOL_WILD_X1, SYMBOL_WILD_X2, SYMBOL_WILD_X3}) {
      if (!GetSymbolExistence(wild, reel)) continue;
      reels[reel]->ChangeSymbolState(Cell::Win, wild);
      // A doubled or tripled wild has its own sound first and takes two seconds, the others one.
      if (wild == SYMBOL_WILD_X2 || wild == SYMBOL_WILD_X3) {
        playSound("09_WILD_MULTI_BUFFALO.ogg");
        co_await engine::seconds(1);
      }
      playSound("09_WILD_EAGLE_BUFFALO.ogg");
      co_await engine::seconds(1);
    }
  }
}

void S057ReelMachine::lightWins() {
  for (const WinReel& win : reelSetInfo->winReelList) {
    for (int i = 0; i < win.SameCount; ++i) {
      Reel& reel = *reels[i];
      reel.SetChangeSymbol(win.Symbol, Cell::Win);
      // Wins are listed by kindOf(), so gold buffaloes are never listed themselves and have to be
      // lit along with the plain ones.
      if (win.Symbol == SYMBOL_BUFFALO) reel.SetChangeSymbol(SYMBOL_GOLD_BUFFALO, Cell::Win);
    }
    if (win.Symbol == SYMBOL_BUFFALO)
      playSound(win.SameCount <= 3 ? "04_P1_HIT_BUFFALO.ogg" : "04_P1_BIGHIT_BUFFALO.ogg");
  }
}

// In the base game the win is counted meanwhile. Free games go on from here.
engine::Routine S057ReelMachine::ProcessShowSymbol() {
  const bool winsGames = slotInfo().IsWinFreeGames, free = isFreeSpin();
  if (!winsGames && !free) {
    lightWins();
    co_return;
  }
  if (IsWin()) {
    normalWin->ShowWin(counted(), {}, {}, {}, 1.6f, 15);
    uiInformation->SetWinValue(counted());
  }
  if (winsGames) {
    for (const auto& reel : reels) reel->SetChangeSymbol(SymbolType::Free, Cell::Win);
    co_await engine::seconds(1);
  }
  lightWins();
  while (machine().isWin) co_await engine::nextFrame();
  if (winsGames) {
    // The opening sound is played and waited for when free games are about to begin, not when more
    // are won during them.
    if (!machine().ani_mode_intro->IsFreeGame()) {
      playSound("12_FREE_START_BUFFALO.ogg");
      while (SoundManager::Instance().IsFxSoundPlay("12_FREE_START_BUFFALO")) co_await engine::nextFrame();
    }
    co_await engine::seconds(1);
    if (free) {
      ChangeWinSymbol(Cell::Base);
      co_await engine::seconds(2);
    }
  }
  // Animals can change after a window with a gold buffalo in it, not after others.
  if (countOf(SYMBOL_GOLD_BUFFALO) > 0) {
    ChangeWinSymbol(Cell::Base);
    co_await engine::seconds(1);
    // This may find nothing to change. isChanging_ is then still false and the wait is over at
    // once.
    SetFreeGameBuffaloSymbol();
    while (isChanging_) co_await engine::nextFrame();
  }
  // WinFree and FreeEnd are picked up by play().
  ChangeState(winsGames ? States::WinFree : States::FreeEnd);
}

// ---- animals become buffaloes ----

// One at a time; a count that has passed two of them leaves the other to the next gold buffalo.
void S057ReelMachine::SetFreeGameBuffaloSymbol() {
  using Last = S057UiAnimator_FreeGame::FreeAniType;
  if (!ani_mode_freegame) return;
  S057UiAnimator_FreeGame& show = *ani_mode_freegame;
  const Last last = show.AniType();
  // The deer is the last to change. Before it, the count must have reached what the display asks
  // for after the animal that changed last.
  if (last == Last::Deer || freeGameGoldBuffaloCount < show.needed(last)) return;
  // Set before the show starts, so that an end reported at once isn't overwritten.
  isChanging_ = true;
  const auto change = [this](int animal) {
    return engine::Callback<>{this, [this, animal] { ChangeSymbolToBuffalo(animal); }};
  };
  const engine::Callback<> end{this, [this] { isChanging_ = false; }};
  // The order is 9, 8, 7, 6. All four tests use the value saved above, so one call starts one show
  // even if that show moves AniType() on.
  if (last == Last::None) show.FreeSymbolEgale(change(9), end);
  if (last == Last::Egale) show.FreeSymbolCougar(change(8), end);
  if (last == Last::Cougar) show.FreeSymbolWolf(change(7), end);
  if (last == Last::Wolf) show.FreeSymbolDeer(change(6), end);
}

void S057ReelMachine::ChangeSymbolToBuffalo(int animal) {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      if (window(row, reel) != animal) continue;
      cellAt(row, reel)->ChangeState(Cell::Etc);
      // The win has been worked out and paid in decide() by now, so these buffaloes don't add to
      // it.
      window(row, reel) = serverReelStrips(row, reel) = SYMBOL_BUFFALO;  // they stay if the next spin fails
    }
  }
}

// ---- free games ----

void S057ReelMachine::startFreeGames() {
  machine().free.start(gamesWon(), slotInfo().WinTotalPayout);
  slotInfo().IsFreeGamesPlayBgm = false;  // the curtain brings it
  uiInformation->SetFreeGameBorad(
      gamesWon(), {this, [this] {
                     machine().ani_mode_intro->StartFreeGame();
                     playSound("12_FREE_START2_BUFFALO.ogg");
                     after(object(), 4.5f, {this, [this] { ChangeState(States::FreeStart); }});
                   }});
}

void S057ReelMachine::freeGameRested() {
  if (machine().isRunOver()) ChangeAllSymbolState(Cell::Base);
}

void S057ReelMachine::play() {
  // States that wait come through here again with each call until their time is up; those without
  // a case belong to the base class.
  switch (GetState().as<States>()) {
    case States::WinFree:
      ChangeWinSymbol(Cell::Base);
      if (isFreeSpin()) {
        // More games won during free games need no curtain: this state puts the symbols to rest
        // and goes on to FreeEnd.
        ChangeState(States::FreeGameWinFree);
      } else {
        // Leaves WinFree before the panel opens, so that the games aren't started a second time
        // while it is up.
        ChangeState(States::Ready);
        startFreeGames();
      }
      break;
    case States::FreeGameWinFree:
      ChangeAllSymbolState(Cell::Base);
      ChangeState(States::FreeEnd);
      break;
    case States::FreeStart:
      ChangeAllSymbolState(Cell::Base);
      ChangeState(States::FreePlay);
      break;
    case States::FreePlay:
      machine().autoPlayTime = 0;
      nextFreeGame();
      break;
    case States::FreeFinish:
      if (!WaitForSeconds(2)) break;
      // Left at once for the same reason: the panel must open a single time, and its callback does
      // the rest.
      ChangeState(States::Ready);
      machine().startMusic();
      machine().autoPlayTime = 0.3f;
      uiInformation->ShowFreeGameResult(slotInfo().FreeGamesTotalPayout,
                                        {this, [this] {
                                           // One second after the panel is done the curtain
                                           // closes, and the slot itself takes over with
                                           // FreeGamesResult.
                                           after(machine().ani_mode_intro->object(), 1,
                                                 {this, [this] {
                                                    machine().ani_mode_intro->EndFreeGame();
                                                    machine().ChangeState(S057::States::FreeGamesResult);
                                                  }});
                                         }});
      break;
    case States::WinLine:  // once more, as auto-play ends
      if (!WaitForSeconds(2)) break;
      // The symbols rest for two seconds before WinLineEnd lights them again, so the win is seen
      // to start anew.
      ChangeWinSymbol(Cell::Base);
      ChangeState(States::WinLineEnd);
      break;
    case States::WinLineEnd:
      if (!WaitForSeconds(2)) break;
      lightWins();
      ChangeState(States::Win);
      break;
    default:
      KitReelMachine::play();
  }
}

static const engine::Class<S057ReelMachine, KitReelMachine> declared("S057ReelMachine", [](auto& c) {
  c.field("uiInformation", &S057ReelMachine::uiInformation);
  c.field("ani_mode_freegame", &S057ReelMachine::ani_mode_freegame);
  c.field("ReelEffectList", &S057ReelMachine::ReelEffectList);
});
static const engine::Class<S057Reel, DataReel> reel("S057Reel");

}  // namespace tessarine

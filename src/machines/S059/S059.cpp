/*
 * Runs a slot machine on which points count beside the lines, with jackpots and free games. S059
 * holds the rules of the round and what happens at its turning points, S059ReelMachine takes the
 * reels through their states, and S059BoardEffect, reached as ticker(), shows jackpot, free games
 * and total. The parts of a result are presented one after the other, and seen() leads from one to
 * the next. In free games it ends in FreeEnd, from where play() asks for the next game; showTotal
 * and celebrateTotal close the run.
 */
#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/CountUp.h"
#include "slot/kit/DataReel.h"
#include "slot/kit/PointsReelMachine.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

using Cell = Symbol::States;

constexpr int leastPaid = 3;  // points beside the lines

// ---- what lights up ----

// The stage over the reels. It hears of free games as another machine's bar does, and shows how many are left
// and what they have won; then their total. A jackpot is told by its points.
class S059BoardEffect : public UIInformation {
 public:
  void Show(int points);  // 0: no jackpot any more
  void InitFreeGames(std::uint64_t) override;
  void CountFreeGame(int count) override;
  void SetFreeGameTotalWinCoin(std::uint64_t winCoin);
  void FreeGameEndWinEvent(std::uint64_t winCoin);
  void FreeGameEnd();

  engine::Ref<engine::Animator> freeGame_Ani, ani_multiply;
  engine::Ref<engine::Text> freeWinCoin_Text, freeGameCount_Text, totalWinCoin_Text;
  engine::Ref<engine::Object> totalWin_Obj;

 private:
  CountUp won_{*this}, total_{*this};
  std::uint64_t m_uOldWinChip = 0;  // where the next count of the win begins
};

void S059BoardEffect::Show(int points) {
  get<engine::Animator>()->setInteger("Index", points);
  // The next count of the win starts from 0 again, also when a jackpot is taken off the stage
  // within free games.
  m_uOldWinChip = 0;
}

void S059BoardEffect::InitFreeGames(std::uint64_t) {
  // Stopped before the text is set, or a count from the last run could write over the "0". The
  // number of games comes from slotInfo(), not from the argument.
  won_.stop();
  m_uOldWinChip = 0;
  freeWinCoin_Text->set("0");
  CountFreeGame(slotInfo().FreeGamesCount);
  freeGame_Ani->play("FreeGameIn");
}

void S059BoardEffect::CountFreeGame(int count) {
  freeGameCount_Text->set(std::to_string(count));
}

void S059BoardEffect::SetFreeGameTotalWinCoin(std::uint64_t winCoin) {
  // winCoin is the whole total so far, not the latest win. The exchange hands out the old total
  // and keeps the new one: calls with 300 and then 500 count from 0 to 300 and from 300 to 500.
  won_.start(freeWinCoin_Text,
             {.from = std::exchange(m_uOldWinChip, winCoin), .to = winCoin, .digits = 16, .sound = {}});
}

void S059BoardEffect::FreeGameEndWinEvent(std::uint64_t winCoin) {
  totalWin_Obj->setActive(true);
  // winCoin goes in undoubled; whether the booster doubles it is told to the count by .doubles,
  // together with the badge to show.
  total_.start(totalWinCoin_Text, {.to = winCoin,
                                   .digits = 16,
                                   .sound = "se_wincount",
                                   .doubles = myInfo().UseItemBooster(),
                                   .pause = 1,
                                   .badge = ani_multiply});
}

void S059BoardEffect::FreeGameEnd() {
  // Ends the count before its panel is hidden, so that it does not run on unseen.
  total_.stop();
  totalWin_Obj->setActive(false);
  freeGame_Ani->play("FreeGameOut");
}

// ---- the machine ----

class S059ReelMachine;

// Emerald Party: points count wherever they lie, and from five on they win a jackpot. Three FREE win free
// games, which the stage tells of.
class S059 : public SlotWith<S059ReelMachine, S059BoardEffect, ClassicSlot> {
 public:
  S059() : SlotWith(data()) {}
  static const RoundData& data();
  void OnJackpotPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;

 protected:
  void showTotal() override;
  void celebrateTotal() override;
};

class S059ReelMachine : public ReelsOf<S059, PointsReelMachine> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinWait,
    Win,
    FreeStart,
    FreePlay,
    FreeEnd,
    WinLine,
    WinLineEnd,
    WinJackpot,
    ReadyPopup = 1000
  };
  S059ReelMachine() : ReelsOf(data()) {}
  static const ReelSetData& data();

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  int GetJsonReelStripsSymbolIndex(int jsonData) const override;
  std::string spinSound() const override;
  void reelFalls(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void ShowAllWinLineAndSymbol() override;
  void seen(Ready next) override;
  void showWinAgain(bool) override {}

 protected:
  void play() override;
  bool countsRow(int) const override { return true; }
  bool isPremium(int symbol) const override { return pointsOf(symbol) > 0; }
  bool fits(int, int) const override { return false; }
  bool soundsSpecial(int reel) const override { return pointsOf(middle(reel)) > 0; }
  void findLines() override { KitReelMachine::findLines(); }
  void presentJackpot() override;
  void presentFreeGames() override;
  void countWin() override;
  void winCounted() override { seen(Ready::WinCounted); }  // its lines stay

 private:
  void clearWindow();
  void startFreeGames();
};

// Built at the first call and shared from then on. It starts from the classic round, so a value
// not set here is the one classicRound gives.
const RoundData& S059::data() {
  static const RoundData data = [] {
    RoundData round = classicRound("S059");
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, 41, 42, 43};
    round.spin = Ask::SpinEx;
    round.meterDigits = {16, 16, 15, 15, 15};
    round.spinSounds = RoundData::Sounds::WithoutAutoPlay;  // free games too
    round.jackpot = {.byCount = true};
    round.freeGames.music = {"bgm_freespin.mp3", 1};
    round.afterBigWin = round.afterJackpot = round.afterFreeGames = round.afterNothing = {};
    return round;
  }();
  return data;
}

void S059::OnJackpotPopupButton() {
  // Takes the jackpot off the stage. Within free games presentJackpot has stopped their music, so
  // it is started again here before the classic handling goes on.
  ticker().Show(0);
  if (free.runs()) {
    slotInfo().IsFreeGamesPlayBgm = true;
    startFreeMusic();
  }
  ClassicSlot::OnJackpotPopupButton();
}

// A jackpot within free games is part of their total.
void S059::OnFinishFreeGames(bool isWin) {
  if (free.runs()) {
    // Goes on with what is left of this game's result instead of finishing the run, which the
    // classic way would do here.
    reels().seen(KitReelMachine::Ready::WinCounted);
  } else {
    ClassicSlot::OnFinishFreeGames(isWin);
  }
}

void S059::showTotal() {
  stopMusic();
  playSound("me_congratulation");
  // The booster's sign makes room for the total; celebrateTotal brings it back if the booster is
  // still in use.
  ProcInGame2xBooster::Hide2xBooster();
  ticker().FreeGameEndWinEvent(slotInfo().FreeGamesTotalPayout);
  ChangeState(round.states.freeTotal);
}

void S059::celebrateTotal() {
  if (myInfo().UseItemBooster()) ProcInGame2xBooster::Show2xBooster();
  // The stage puts the total away before the classic celebration begins.
  ticker().FreeGameEnd();
  ClassicSlot::celebrateTotal();
}

// ---- reels ----

const ReelSetData& S059ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>();
    set.fillers.hasBlanks = false;
    set.fillers.opens = {7, 41, 7, 42, 21, 43, 0, 20, 0};
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop"};
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    set.frames.hold = ReelLineEffect::EffectType::Hold;
    set.free = {.symbol = SymbolType::Free, .most = 3, .countsApart = true};
    set.countsGamesApart = true;
    set.payLines = {
        .form = ReelSetData::PayLines::Form::OneColor, .margin = 0.8f, .color = {1, 0.58f, 0.043f, 1}};
    set.counter.place = {0, -160, 0};
    return set;
  }();
  return data;
}

void S059ReelMachine::Init(Slot& slot, int index, int payLines) {
  PointsReelMachine::Init(slot, index, payLines);
  const char* file = "Slot{}_ReelSymbol_Info";
  // Two sets of strips are read by the same pattern, "W" for jsonReelStrips and "F" for
  // jsonFreeReelStrips.
  jsonReelStrips = readStrips(file, "W", 1);
  jsonFreeReelStrips = readStrips(file, "F", 1);
  arrDownSymbolIndex = {0, 1, 2};
  arrUpSymbolIndex = {3, 4, 5};
  // Without strips there is no column to draw from, so the reels keep the index they have.
  if (jsonReelStrips.empty()) return;
  for (const auto& reel : reels) reel->stopIndexCount = engine::Random::below(jsonReelStrips.cols());
}

int S059ReelMachine::GetJsonReelStripsSymbolIndex(int jsonData) const {
  // Codes of the strips that differ from the symbols used here: 21 becomes 6 and 30 becomes Wild.
  // A code that is not listed, such as 41, is left to the base class.
  static const std::map<int, int> codes{{21, 6}, {22, 7}, {30, SymbolType::Wild}, {50, SymbolType::Free}};
  const auto own = codes.find(jsonData);
  return own == codes.end() ? PointsReelMachine::GetJsonReelStripsSymbolIndex(jsonData) : own->second;
}

class S059Reel : public DataReel {
 public:
  S059Reel() : DataReel(Bounce::classic()) {}
  // A cell that comes round again starts plain, so that a Win or PreWin from the last result does
  // not travel along.
  void comesIn(Symbol& cell) override { cell.ChangeState(Cell::Base); }
};

void S059ReelMachine::Spin() {
  SetSpinRandomIndex();
  PointsReelMachine::Spin();
}

std::string S059ReelMachine::spinSound() const {
  return isFreeSpin() ? "se_rainbow.mp3" : PointsReelMachine::spinSound();
}

// ---- while the reels land ----

// After a press they are heard once, as they snap.
void S059ReelMachine::reelFalls(KitReel& reel) {
  if (!wasStopped()) PointsReelMachine::reelFalls(reel);
}

void S059ReelMachine::CheckReelLineEffect(int reel) {
  PointsReelMachine::CheckReelLineEffect(reel);
  // Acts as the second reel lands, index 1, when a line effect is there. The loop then takes reels
  // 0 and 1, the two that have landed. After a press the reels snap, so there is no wait to build
  // up.
  if (reel != 1 || !SymbolLineEffect || wasStopped()) return;
  for (int landed = 0; landed <= reel; ++landed) ReelChangeSymbolState(landed, Cell::PreWin, Cell::Base);
}

// ---- the result ----

void S059ReelMachine::ShowAllWinLineAndSymbol() {
  // The count is tested in the loop's condition: with 2 points the loop does not start, with 3 the
  // cells with points light up wherever they lie in the window. The lines are lit afterwards in
  // both cases.
  for (int row = 0; reelSetInfo->SpecialSymbolCount >= leastPaid && row < payRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      if (pointsOf(window(row, reel)) > 0) cellAt(row, reel)->ChangeState(Cell::Win);
    }
  }
  KitReelMachine::ShowAllWinLineAndSymbol();
}

void S059ReelMachine::presentJackpot() {
  // The music of the free games stays off until OnJackpotPopupButton starts it again.
  if (isFreeSpin()) stopMusic();
  machine().ticker().Show(reelSetInfo->SpecialSymbolCount);
  PointsReelMachine::presentJackpot();
}

// ---- free games ----

void S059ReelMachine::play() {
  // A state does its work once its wait is over; until then WaitForSeconds returns false and
  // play() leaves the state as it is.
  switch (GetState().as<States>()) {
    case States::FreeStart:
      // The sign of the win stays two seconds longer with the booster: 5 s instead of 3.
      if (WaitForSeconds(myInfo().UseItemBooster() ? 5 : 3)) startFreeGames();
      break;
    case States::FreePlay:
      if (!WaitForSeconds(3)) break;
      // The music waits for the same 3 s as the first game, so that the sound from startFreeGames
      // is heard alone.
      machine().startFreeMusic();
      nextFreeGame();
      break;
    case States::FreeEnd:
      if (!WaitForSeconds(1)) break;
      // Between two games the lit cells and lines are left as they are; they are cleared here
      // after the last one. nextFreeGame() is called in both cases, so it also has to deal with
      // the end of the run.
      if (machine().isRunOver()) clearWindow();
      nextFreeGame();
      break;
    default:
      PointsReelMachine::play();
  }
}

// Starts no game yet: it lights the symbol and shows the sign, then leaves it to play() to call
// startFreeGames when FreeStart has waited long enough.
void S059ReelMachine::presentFreeGames() {
  lightSymbol(data().free.symbol);
  playSound("se_freewin2.mp3");
  machine().showSign(RoundData::Moment::Win);
  ChangeState(States::FreeStart);
}

// Beside a small win they light up twice: while it is counted, and after it.
void S059ReelMachine::countWin() {
  PointsReelMachine::countWin();
  // This second showing is for games won outside free games; those won within them do not pass
  // here. The delay is read from the optional buttonBack without a test, so the data must keep a
  // value in it.
  if (slotInfo().IsWinFreeGames && !isFreeSpin())
    after(object(), *data().buttonBack, {this, [this] { presentFreeGames(); }});
}

void S059ReelMachine::clearWindow() {
  ChangeAllSymbolState(Cell::Base);
  PaylineReset();
}

void S059ReelMachine::startFreeGames() {
  // The run is started before the state changes, so that isFreeSpin() and the stage can go by it
  // when FreePlay begins. The window is cleared in between, or the lit FREE symbols would stay on
  // through the wait.
  machine().free.start(gamesWon());
  clearWindow();
  playSound("se_freewin.mp3");
  ChangeState(States::FreePlay);
}

// The step after a part of the result has been shown. Outside free games the base class decides by
// `next`. Within them `next` is not used: presentNext() shows what is still to come, and when it
// finds nothing, the stage gets the new total and FreeEnd leads on to the next game. winCounted()
// and a finished jackpot both come through here.
void S059ReelMachine::seen(Ready next) {
  if (!isFreeSpin()) {
    PointsReelMachine::seen(next);
  } else if (!presentNext()) {
    machine().ticker().SetFreeGameTotalWinCoin(slotInfo().FreeGamesTotalPayout);
    ChangeState(States::FreeEnd);
  }
}

static const engine::Class<S059, ClassicSlot> machine("S059");
static const engine::Class<S059ReelMachine, PointsReelMachine> reelMachine("S059ReelMachine");
static const engine::Class<S059Reel, DataReel> reel("S059Reel");
// The stage's methods use the animator, the texts and totalWin_Obj without asking whether they are
// set, so these have to be filled in before free games begin.
static const engine::Class<S059BoardEffect, UIInformation> board("S059BoardEffect", [](auto& c) {
  c.field("freeGame_Ani", &S059BoardEffect::freeGame_Ani);
  c.field("ani_multiply", &S059BoardEffect::ani_multiply);
  c.field("freeWinCoin_Text", &S059BoardEffect::freeWinCoin_Text);
  c.field("freeGameCount_Text", &S059BoardEffect::freeGameCount_Text);
  c.field("totalWinCoin_Text", &S059BoardEffect::totalWinCoin_Text);
  c.field("totalWin_Obj", &S059BoardEffect::totalWin_Obj);
});

}  // namespace tessarine

/*
 * Plays the girl's bonus game, in which a single answer fills all reel sets at once. The base
 * class puts record 0 into the main reels, and OnServerRespon() gives each box the record of its
 * own number. Clips call Spin() and ReelupFinish() as the boxes rise; then the boxes report to
 * Result(), and the resting main reels lead to States::Result. The boxes' wins gather in
 * gameMoney, and showAll() adds the main win and books everything with one ComputePay().
 */
#include "engine/Animation.h"
#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004Symbol.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "shell/Tween.h"
#include "slot/SymbolType.h"

namespace tessarine {

// The girl has four to six further reel sets in her oven. They rise like trays, spin, and stop from the top
// down, at last the machine's own. Each pays what lies in it times the multiplier in its middle.
class S004BonusGirl : public S004BonusGame {
 public:
  enum class States { Ready, Start, ReelUp, TopReelStop, Result, Win, End };
  // Five to seven spins are one for the main reels and four to six for the boxes.
  S004BonusGirl()
      : S004BonusGame({.type = GameType::GIRLGAME,
                       .music = "bgm_girlbasic",
                       .ready = States::Ready,
                       .result = States::Result,
                       .least = 5,
                       .most = 7}) {}
  void OnStart() override;
  void OnServerRespon() override;
  void GameUpdate() override;
  void OnGameEnd() override;
  void Result(S004ReelMachine& box, bool isText) override;

  // ---- for clips ----
  void Spin(int index);  // this box has risen
  void ReelupFinish();   // all have

  engine::Ref<engine::Animator> ReelboxAni, GirlAni;
  std::vector<engine::Ref<engine::Object>> arrGoPayLine;  // of boxes that have won

 private:
  void raise();
  void showMainWin(bool isHeard);
  void showAll();
  // The symbol in the centre of a set, which shows its multiplier; set 0 is the machine's own. The
  // cast relies on the cells being S004Symbols.
  S004Symbol& middle(int set) const {
    return static_cast<S004Symbol&>(*slot().GetReelMachine(set).cellAt(1, 1));
  }
  void playMiddle(const S004ReelMachine& set, const char* clip) const;

  int ReelBoxCount = 0;
  std::uint64_t gameMoney = 0;  // won by boxes
  float delayTime = 0;
};

void S004BonusGirl::OnStart() {
  gameMoney = 0;
  // Without an answer it stays 0, and OnGameEnd() then touches only the main set.
  ReelBoxCount = 0;
  for (const auto& line : arrGoPayLine) line->setActive(false);
}

void S004BonusGirl::OnServerRespon() {
  // One record belongs to the main reels: six spins make five boxes, numbered 1 to 5.
  ReelBoxCount = DataManager::Instance().pickCount - 1;
  for (int set = 1; set <= ReelBoxCount; ++set) slot().GetReelMachine(set).takeSpin(set);
  ChangeState(States::Start);
}

void S004BonusGirl::GameUpdate() {
  switch (GetState().as<States>()) {
    case States::Start:
      raise();
      ChangeState(States::ReelUp);
      break;
    case States::TopReelStop:
      if (!WaitForSeconds(2)) break;
      // Boxes are numbered from the bottom, so the count is also the number of the top one. The
      // game then waits in Ready until SetEndResult() brings it to Result.
      slot().GetReelMachine(ReelBoxCount).OnClickStopButton();
      ChangeState(States::Ready);
      break;
    case States::Result:
      if (!WaitForSeconds(1)) break;
      showMainWin(true);
      // A win of the main reels gets a second more before everything is shown together.
      delayTime = reels().IsWin() ? 1.5f : 0.5f;
      ChangeState(States::Win);
      break;
    case States::Win:
      if (!WaitForSeconds(delayTime)) break;
      showAll();
      ChangeState(States::End);
      break;
    case States::End:
      if (WaitForSeconds(1)) handBack();
      break;
    default:  // boxes rise or turn
      break;
  }
}

// ---- the boxes ----

void S004BonusGirl::raise() {
  playSound("se_fire");
  SoundManager::Instance().Play("se_machine", true);
  // There is a clip for each number of boxes, such as BG_01ReelBoxX4 for four.
  ReelboxAni->play(fmt::format("BG_01ReelBoxX{}", ReelBoxCount));
  GirlAni->play("BG_01Girl");
  slot().sign().Show(S004NeonsignEffect::State::BonusSpin);
  slot().ticker().ShowGirlGameInfomation();
}

// The clip counts from 0 and the sets from 1, so index 0 starts set 1. This hides the Spin() of
// the base class, and spinsLeft() doesn't count down in this game.
void S004BonusGirl::Spin(int index) {
  slot().GetReelMachine(index + 1).GirlSpin();
}

void S004BonusGirl::ReelupFinish() {
  GirlAni->play("BG_01Girl_Idle");
  // The main reels start two seconds after the boxes have risen. TopReelStop is entered only here,
  // so the top box can't be stopped before they turn.
  after(object(), 2, {this, [this] {
                        stopSound("se_machine");
                        reels().GirlSpin();
                        slot().GetReelMachine(ReelBoxCount).YellowLineEff->setActive(true);
                        ChangeState(States::TopReelStop);
                      }});
}

void S004BonusGirl::playMiddle(const S004ReelMachine& set, const char* clip) const {
  middle(set.reelSetIndex).GoMutl->object().parent()->get<engine::ClipPlayer>()->play(clip);
}

void S004BonusGirl::Result(S004ReelMachine& box, bool isText) {
  const bool wins = box.IsWin();
  box.ChangeAllSymbolState(wins ? Symbol::States::Win : Symbol::States::Off);
  playMiddle(box, wins ? "SymbolWin4" : "SymbolOff4");
  if (!wins) return;
  // Lines count from 0 and boxes from 1, so the main set, number 0, must not be passed in here.
  arrGoPayLine.at(box.reelSetIndex - 1)->setActive(true);
  // showAll() calls this a second time for each box, to light up its win again. Leaving here keeps
  // those coins from being added to gameMoney twice.
  if (!isText) return;
  GirlAni->play("BG_01Girl_Glad");
  playSound("se_reelwin.mp3");
  // A multiplier of 3 and a dividend of 20 at a bet of 500 give 30000.
  const std::uint64_t coins = MultiPayout(box.spinInfo);
  gameMoney += coins;
  slot().ticker().BonusSpinWin(coins, "se_wincount");
  // gameMoney is read when the words come, so a box that has won in the meantime is included.
  after(object(), 1.3f, {this, [this] { slot().ticker().BonusSpinTotalWin(gameMoney, false); }});
}

// ---- the end ----

void S004BonusGirl::showMainWin(bool isHeard) {
  if (!reels().IsWin()) return;
  reels().ShowWinLineAndSymbol(isHeard);
  playMiddle(reels(), "SymbolWin4");
  // Only tells the ticker; the coins are added in showAll().
  if (isHeard) slot().ticker().BonusSpinWin(MultiPayout(reels().spinInfo), "se_wincount");
}

void S004BonusGirl::showAll() {
  // If no box has won, a win of the main reels is on show already and needs no repeat.
  if (gameMoney > 0) {
    for (int set = 1; set <= ReelBoxCount; ++set) Result(slot().GetReelMachine(set), false);
    showMainWin(false);
    slot().OnBonusWinEffect();
  }
  // Until now the boxes' coins were only told, not booked: 30000 from them and 10000 from the main
  // reels are paid as 40000.
  ComputePay(gameMoney + MultiPayout(reels().spinInfo));
  if (GameTotalPay > 0) playSound("se_reelwin.mp3");
}

// Sweets and gaps take turns again.
void S004BonusGirl::OnGameEnd() {
  for (int set = 0; set <= ReelBoxCount; ++set) {
    // A set whose cell (2, 1) is blank passes false for its middle, otherwise true. The main set,
    // number 0, is included.
    middle(set).InitMultipleSymbol(!slot().GetReelMachine(set).cellAt(2, 1)->Equals(SymbolType::Blank));
  }
}

static const engine::Class<S004BonusGirl, S004BonusGame> declared("S004BonusGirl", [](auto& c) {
  c.field("ReelboxAni", &S004BonusGirl::ReelboxAni);
  c.field("GirlAni", &S004BonusGirl::GirlAni);
  c.field("arrGoPayLine", &S004BonusGirl::arrGoPayLine);
  c.method("Spin", &S004BonusGirl::Spin);
  c.method("ReelupFinish", &S004BonusGirl::ReelupFinish);
});

}  // namespace tessarine

/*
 * Plays one bonus spin while pebbles fly over the reels, and lays rocks where the result has
 * wilds. The server's answer sets Start, and GameUpdate moves on to Spin and sets the reels, the
 * pebbles and the stepmother going. Result is a state that the constructor names to the base
 * class; from there a win is paid first, while a loss goes straight to End, which hands back after
 * a second. ShowRock runs beside these states on its own clock and reads the same reels().spinInfo
 * as the payout.
 */
#include "engine/Animation.h"
#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "slot/Pieces.h"
#include "slot/SymbolType.h"

namespace tessarine {

// One slow spin, in which the stepmother throws pebbles on the reels. Where they find a wild a rock stays
// lying.
class S004BonusStepmother : public S004BonusGame {
 public:
  enum class States { Ready, Start, Spin, RockDown, Result, Win, End };
  S004BonusStepmother()
      : S004BonusGame({.type = GameType::STEPMOTHERGAME,
                       .music = "bgm_stepmotherbasic",
                       .ready = States::Ready,
                       .result = States::Result,
                       .plays = 1,
                       .spinDuration = 3,
                       .stopDuration = 3}) {}
  void Init(S004& machine) override;
  void OnStart() override;
  void OnServerRespon() override { ChangeState(States::Start); }
  void GameUpdate() override;
  bool SetEndResult() override;

  engine::Ref<engine::Object> RockWildClone;
  engine::Ref<engine::Object> ParticleGo;  // the pebbles in the air
  engine::Ref<engine::Animator> ani;       // the stepmother

 private:
  void startSpin();
  engine::Routine ShowRock();

  std::vector<engine::Ref<engine::Object>> RockList;  // row by row
};

void S004BonusStepmother::Init(S004& machine) {
  S004BonusGame::Init(machine);
  const auto group = find("RockGroup");
  // The index runs row by row: i % 3 is the column and i / 3 the row. Rock 5 is column 2 of row 1,
  // so it lies at x = 2 * 200 - 200 = 200 and y = -150 - 100 = -250.
  for (int i = 0; i < 9; ++i) {
    const auto rock = spawn(*RockWildClone, group.get(), fmt::format("RockClone_{}", i));
    rock->setPosition({static_cast<float>(i % 3 * 200 - 200), static_cast<float>(-150 - i / 3 * 100), 0});
    RockList.push_back(rock);
  }
}

void S004BonusStepmother::OnStart() {
  ParticleGo->setActive(false);
  for (const auto& rock : RockList) rock->setActive(false);
}

void S004BonusStepmother::startSpin() {
  Spin(S004ReelMachine::arr321, {&slot().ticker(), &S004UIInformation::ShowStepmotherGameInformation});
  ParticleGo->setActive(true);
  ani->setTrigger("IsThrow");
  SoundManager::Instance().Play("se_stone", true);
  run(ShowRock());
}

// With the pebbles, column by column from the right.
engine::Routine S004BonusStepmother::ShowRock() {
  co_await engine::seconds(1);
  for (int column = 2; column >= 0; --column) {
    co_await engine::seconds(2);
    // Steps of three go down one column, 2, 5, 8 for the right one, which is due after 3 seconds;
    // the others follow after 5 and 7. The symbol list must have the order of RockList and be no
    // shorter.
    for (std::size_t i = static_cast<std::size_t>(column); i < RockList.size(); i += 3) {
      if (reels().spinInfo.symbolList[i] == SymbolType::Wild) RockList[i]->setActive(true);
    }
  }
}

bool S004BonusStepmother::SetEndResult() {
  // Ends the sound that startSpin began, before the base class deals with the result.
  stopSound("se_stone");
  return S004BonusGame::SetEndResult();
}

void S004BonusStepmother::GameUpdate() {
  switch (GetState().as<States>()) {
    case States::Start:
      // The state moves on first, so that a later pass through here does not start a second spin.
      ChangeState(States::Spin);
      startSpin();
      break;
    case States::Result:
      ChangeState(reels().IsWin() ? States::Win : States::End);
      break;
    case States::Win:
      ani->setTrigger("IsWin");
      ComputePay(Payout(reels().spinInfo), true);
      reels().ShowWinLineAndSymbol(true);
      ChangeState(States::End);
      break;
    case States::End:
      if (WaitForSeconds(1)) handBack();
      break;
    default:  // the reels turn
      break;
  }
}

static const engine::Class<S004BonusStepmother, S004BonusGame> declared("S004BonusStepmother", [](auto& c) {
  c.field("RockWildClone", &S004BonusStepmother::RockWildClone);
  c.field("ParticleGo", &S004BonusStepmother::ParticleGo);
  c.field("ani", &S004BonusStepmother::ani);
});

}  // namespace tessarine

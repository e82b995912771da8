#include "machines/S031/S031BonusGame.h"

#include "engine/Class.h"

#include "machines/S031/S031.h"
#include "machines/S031/S031ReelMachine.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S031BonusGame::Init(S031& machine) {
  machine_ = &machine;
}

void S031BonusGame::Enter() {
  machine_->RequestPickAPI(0, {this, [](IWebResponse&) {}}, {});
}

void S031BonusGame::GameUpdate() {
  slotInfo().IsRemainBonusGames(false);
  machine_->SetGameMode("bonus game", false);
  machine_->ChangeState(S031::States::Spin);
  machine_->reels().OnEndBonusOrFreeGame();
}

void S031BonusGame::CheckReelLine(int) {}
void S031BonusGame::celebrateJackpot() {}
void S031BonusGame::celebrateBigWin() {}

static const engine::Class<S031BonusGame> declared("S031BonusGame");

}  // namespace tessarine

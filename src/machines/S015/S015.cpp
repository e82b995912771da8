/*
 * Runs a round at whose table monsters sit, and keeps them in step with the bet. crrentBet is the
 * bet of the last paid answer, and outChange tells whether the monsters have left because a higher
 * one is chosen. Choosing a bet only plays them out or in; landAnswer() drops them from the list.
 * At the end showTotal() gives the total to ticker and animator, and totalShown() clears the
 * table.
 */
#include "machines/S015/S015.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "foundation/Statistics.h"
#include "machines/S015/S015Animator.h"
#include "machines/S015/S015FreeWild.h"
#include "machines/S015/S015NeonsignEffect.h"
#include "machines/S015/S015PickGame.h"
#include "machines/S015/S015ReelMachine.h"
#include "machines/S015/S015UIInformation.h"
#include "protocol/NetManager.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"

namespace tessarine {

using Monster = S015Animator::MonsterState;

const RoundData& S015::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S015";
    round.pressLog = "S015 Slot";
    round.holdLog = "S015SlotMachines";
    round.specialSymbols = {SymbolType::Wild, SymbolType::Jackpot, 41, 42, 43, 44, 45, 46};
    round.freeSpin = Ask::FreeSpinEx2;
    round.soundAlike("se_button");
    round.start.clear();
    round.hold = round.autoPlay = 1.3f;
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music.name = "bgm_freebasic.mp3";
    round.freeGames.celebration = 1.5f;
    round.afterNothing.prompt = 0.5f;
    round.sign = RoundData::signOf<S015NeonsignEffect::State>();
    return round;
  }();
  return data;
}

void S015::OnClickChipUp() {
  if (!ApplicationManager::Instance().isOnLine) return;  // the server knows another balance
  DataManager::Instance().statistics->Kind = 2;
  NetManager::Instance().StatisticsREQ({});
}

// ---- who sits at the table ----

void S015::ChangeBetting(int index) {
  KitSlot::ChangeBetting(index);
  const bool leave = slotInfo().Bet > crrentBet;
  // With a last bet of 100, choosing 200 sends them off, 500 then changes nothing, and going back
  // to 100 brings them in again.
  if (std::exchange(outChange, leave) == leave) return;
  if (leave) {
    for (const int monster : reels().activeMoster) reels().animator->Play(monster, Monster::IsEnd);
  } else {
    run(MonsterReAction());
  }
}

engine::Routine S015::MonsterReAction() {
  uiButton->ChangeState(UIButton::State::FreeBonusStop);
  // The loop waits while it walks activeMoster, so the list must not change until all are in;
  // three monsters take 0.6 seconds.
  for (const int monster : reels().activeMoster) {
    reels().animator->Play(monster, Monster::IsIn);
    co_await engine::seconds(0.2f);
  }
  uiButton->ChangeState(UIButton::State::EnableSpin);
}

// A spin at a higher bet forfeits them. The server counts by what it has answered, and so does this.
void S015::landAnswer() {
  // A game that takes no bet leaves the monsters and both fields alone.
  if (played().takesBet) {
    const std::uint64_t bet = slotInfo().Bet;
    // A lower bet keeps the monsters but becomes the new measure: after 100 and then 50, a spin at
    // 100 clears them.
    if (bet > std::exchange(crrentBet, bet)) reels().activeMoster.clear();
    outChange = false;
  }
  KitSlot::landAnswer();
}

// ---- the total of gifts and free games ----

void S015::showTotal() {
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  HideNeonsign();
  reels().freeWild->Hide();
  // Without a win the bar is emptied instead of counting to zero; Ending() is called either way.
  if (total > 0) {
    ticker().FreeWin(total, "se_wincount");
  } else {
    ticker().HideAll();
  }
  reels().animator->Ending(total);
  playSound("se_congratulation");
  ChangeState(States::FreeGamesResult);
}

void S015::totalShown() {
  startMusic();
  ticker().HideAll();
  reels().pickGame->MaskOff();
  reels().animator->AllPlay(Monster::IsEnd);
  reels().PaylineReset();
  reels().ChangeAllSymbolState(Symbol::States::Base);
}

static const engine::Class<S015, KitSlot> declared("S015", [](auto& c) {
  c.method("OnClickChipUp", &S015::OnClickChipUp);
});

}  // namespace tessarine

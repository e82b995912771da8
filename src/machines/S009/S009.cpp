/*
 * Sets up the machine's round data and joins its three actors: the reels, the shooting bonus and
 * the animated backdrop. The bonus calls showReward itself when it ends without free games; after
 * free games showTotal calls it and then leads the backdrop back. Big totals of either kind pass
 * through the state FreeGamesResult, which play turns into the big win.
 */
#include "machines/S009/S009.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S009/S009BonusGame.h"
#include "machines/S009/S009NeonsignEffect.h"
#include "machines/S009/S009UIInformation.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

// Built once, on the first call; the reference stays valid for the rest of the program.
const RoundData& S009::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S009";
    round.states = RoundData::States::of<States>();
    round.specialSymbols = {SymbolType::Wild, SymbolType::Bonus, SymbolType::Jackpot};
    round.meterDigits = {18};
    round.start = "se_button01";
    for (const Press press : {Press::Spin, Press::Auto, Press::Bet}) round.sounds[press] = {"se_button02"};
    round.sounds[Press::Stop] = {};
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music.name = "bgm_freebasic.mp3";
    round.freeGames.celebration = 1;
    round.afterBigWin.allFirst = true;
    round.afterNothing.prompt = 2.0f;
    round.sign = RoundData::signOf<S009NeonsignEffect::State>();
    return round;
  }();
  return data;
}

// The bonus keeps a reference to this machine and hooks into GamePlayEffect, so that field must be
// set by now.
void S009::Init() {
  KitSlot::Init();
  BonusGame->Init(*this);
}

// showReward has stopped the music, so it starts again before the big win. Changing the state in
// the same call keeps the next call from starting it twice.
void S009::play() {
  if (GetState() == States::FreeGamesResult) {
    startMusic();
    ChangeState(States::FreeGamesBigWin);
  } else {
    KitSlot::play();
  }
}

// ---- the reward ----

void S009::showReward() {
  stopMusic();
  playSound("me_bonusend");
  ticker().SetBonusWinCredit(slotInfo().FreeGamesTotalPayout);
  GamePlayEffect->play("BonusGameWin");
}

float S009::rewardTime() const {
  return myInfo().UseItemBooster() ? 5 : 2;
}

// Free games are over: the sun comes up again over the street.
void S009::showTotal() {
  // Symbols may still be dimmed or lit from the last free game.
  reelMachine->ChangeAllSymbolState(Symbol::States::Base);
  showReward();
  after(object(), rewardTime(), {this, [this] {
                                   ticker().HideAll();
                                   GamePlayEffect->play("FreeGameEnd");
                                 }});
  // Both timers count from now, not one from the other: they fire after 2 and 3.5 seconds, or
  // after 5 and 6.5 with the booster.
  after(object(), rewardTime() + 1.5f, {this, [this] {
                                          GamePlayEffect->setTrigger("IsEndGame");
                                          Girl->play("Idle_Re");
                                          ChangeState(States::FreeGamesResult);
                                        }});
}

static const engine::Class<S009, KitSlot> declared("S009", [](auto& c) {
  c.field("GamePlayEffect", &S009::GamePlayEffect);
  c.field("Girl", &S009::Girl);
  c.field("BonusGame", &S009::BonusGame);
});

}  // namespace tessarine

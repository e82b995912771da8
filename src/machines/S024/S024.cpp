/*
 * Steers the rounds of a machine with coin jackpots and free games that the player picks. A click
 * goes from the animator to OnClickPickSelect(), which asks for the pick, and the answer starts
 * the free games on the reels. The reels supply the jackpot's meter and coins, and the animator's
 * character follows the state of the round. When the games are over, showTotal() clears the reels
 * and brings up the total.
 */
#include "machines/S024/S024.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S024/S024Animator.h"
#include "machines/S024/S024Effects.h"
#include "machines/S024/S024ReelMachine.h"
#include "protocol/IWebResponse.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/UIWin.h"

namespace tessarine {

using Character = S024Animator::CharacterState;
using Sign = S024NeonsignEffect::States;

const RoundData& S024::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S024";
    round.pressLog = "S024 Slot";
    round.holdLog = "S024SlotMachines";
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, 41, 42, 43};
    round.freeSpin = Ask::FreeSpinEx2;
    round.replaysPicks = true;
    round.meterDigits = {16, 15, 14, 12, 10};
    round.soundAlike("se_button");
    round.start = {};
    round.jackpot.byCount = true;
    round.music = {"bgm_basic.mp3"};
    round.freeGames.music = {"bgm_freebasic.mp3"};
    round.freeGames.total = 3.5f;
    round.freeGames.celebration = 1;
    round.sign = RoundData::signOf<Sign>();
    round.afterJackpot = round.afterNothing;
    return round;
  }();
  return data;
}

void S024::Init() {
  KitSlot::Init();
  object().setScale(1.04f);
}

void S024::spinStarts() {
  KitSlot::spinStarts();
  reels().uiAnimator->CharacterStateChange(played().isFreeGame ? Character::FreeGameIdle : Character::Idle);
}

void S024::OnFinishFreeGames(bool isWin) {
  // Decided before the base call, while free.runs() still has the value this finish began with.
  reels().uiAnimator->CharacterStateChange(free.runs() ? Character::FreeGameIdle : Character::Idle);
  KitSlot::OnFinishFreeGames(isWin);
}

// ---- jackpots ----

WinType S024::GetJackpotType(int coins) const {
  // Ten coins or more are a Jackpot here; nine or fewer are left to the kit's own rule.
  return coins > 9 ? WinType::Jackpot : KitSlot::GetJackpotType(coins);
}

// The first meter is for nine coins.
int S024::wonMeter() const {
  return reels().GetJackpotIndex();
}

// What the lines pay is counted after it.
std::uint64_t S024::jackpotCoins() const {
  return reels().coinPay();
}

// In free games the lines of the same spin are still to be counted.
void S024::OnJackpotPopupButton() {
  startMusic();
  // The total already holds this spin's lines, so they are taken off until they are counted: with
  // a total of 5000 and lines of 1200 the ticker shows 3800.
  if (free.runs()) ticker().FreeWin(slotInfo().FreeGamesTotalPayout - reels().GetWinChip(), {});
  KitSlot::OnJackpotPopupButton();
}

// ---- free games ----

void S024::OnClickPickSelect() {
  neonsignEffect->Show(Sign::SpecialSymbolWin);
  // The first callback starts the games from the answer; the second starts them with a dividend of
  // 0 and a multiplier of 1, reading no spin info.
  askPick(*this, Ask::PickEx2, {this, &S024::OnBonusResponseSuccess},
          {&reels(), [this] { reels().startFreeGames(0, 1); }});
}

void S024::OnBonusResponseSuccess(IWebResponse&) {
  // The result is read from spin info 0 and not from the response argument, so that entry must be
  // filled before this callback runs.
  const SpinInfo& won = DataManager::Instance().GetSpinInfo(0);
  reels().startFreeGames(static_cast<int>(won.Dividend), won.Multiplier);
}

// Their music goes on until the total has been seen.
void S024::showTotal() {
  reels().uiAnimator->FreeGameEnd();
  showSign(Moment::Over);
  reels().PaylineReset();
  reels().ChangeAllSymbolState(Symbol::States::Base);
  // The board waits 2 seconds after the lines are cleared and the symbols put back to Base. The
  // state changes after ShowWin(), so FreeGamesResult begins with the board already asked for.
  after(object(), 2, {this, [this] {
                        uiWinPopup->ShowWin(WinType::BonusWin, 1, slotInfo().FreeGamesTotalPayout,
                                            "se_wincount", {}, 10);
                        ChangeState(States::FreeGamesResult);
                      }});
}

void S024::totalShown() {
  uiWinPopup->HideWinPopup();
}

void S024::OnFreeWinPopupButton() {
  playSound("me_freeend.mp3");
  startMusic();
  KitSlot::OnFreeWinPopupButton();
}

static const engine::Class<S024, KitSlot> declared("S024");

}  // namespace tessarine

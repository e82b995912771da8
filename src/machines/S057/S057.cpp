/*
 * Runs the rounds of a game that opens with an intro and otherwise follows KitSlot. Init() enters
 * States::Intro, where the spin and bet buttons do nothing, and play() leaves it once
 * ani_mode_intro has ended. At the end of free games the reel machine takes over and later sets
 * this slot to FreeGamesResult.
 */
#include "machines/S057/S057.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S057/S057ReelMachine.h"
#include "machines/S057/S057UiAnimator_Intro.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"

namespace tessarine {

const RoundData& S057::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S057";
    round.states = RoundData::States::of<States>();
    round.normalSymbols = 12;
    round.specialSymbols = {SymbolType::Wild, S057ReelMachine::SYMBOL_WILD_X1,
                            S057ReelMachine::SYMBOL_WILD_X2, S057ReelMachine::SYMBOL_WILD_X3,
                            SymbolType::Free};
    round.spin = Ask::SpinEx;
    round.freeSpin = Ask::FreeSpinEx;
    round.sounds = {{Press::Spin, {"01_SPIN_BUTTON_BUFFALO.ogg"}},
                    {Press::Stop, {"se_button01"}},
                    {Press::Bet, {"01_ETC_BUTTON_BUFFALO.ogg"}},
                    {Press::Shop, {"se_button02", "01_ETC_BUTTON_BUFFALO.ogg"}},
                    {Press::Info, {"se_button02", "01_ETC_BUTTON_BUFFALO.ogg"}}};
    round.start = {};
    round.autoPlay = 0.5f;
    round.creditsDelay = 0.1f;
    round.creditsSound = "01_COIN_LOOP_BUFFALO.ogg";
    round.music = {"01_BGM_NORMAL_BUFFALO.ogg"};
    round.freeGames = {.total = 0, .boostedTotal = 0, .celebration = 1};  // the total has a panel of its own
    round.afterBigWin = round.afterFreeGames = round.afterNothing = {};
    return round;
  }();
  return data;
}

// ---- the intro, before the first spin ----

void S057::Init() {
  KitSlot::Init();
  // Stays false until play() has seen the end of the intro.
  slotInfo().IsStartSpin = false;
  uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  playSound("01_BGM_INTRO_BUFFALO.ogg");
  ChangeState(States::Intro);
}

void S057::play() {
  // KitSlot::play() isn't called during the intro, so none of its states move on, auto-play
  // included.
  if (!IsIntro()) {
    KitSlot::play();
  } else if (ani_mode_intro->IsEndIntro()) {
    // From here IsIntro() is false and both buttons reach KitSlot again.
    ChangeState(States::None);
    ProcInGame2xBooster::Show2xBooster();
    slotInfo().IsStartSpin = true;
    uiButton->ChangeState(UIButton::State::EnableSpin);
  }
}

void S057::OnSpinButtonDown() {
  if (!IsIntro()) KitSlot::OnSpinButtonDown();
}

void S057::OnClickBetButton() {
  if (!IsIntro()) KitSlot::OnClickBetButton();
}

// ---- the balance ----

void S057::UpdateCredits() {
  // Without a uiNumber there is nothing to count on, and the call is dropped.
  if (uiNumber) uiNumber->UpdateBuyCredits(round.creditsSound);
}

void S057::checkLevelUp() {
  uiButton->CheckLevelUp({}, "se_wincount");
}

// ---- the end of free games ----

void S057::showTotal() {
  // Shows nothing itself: the FreeFinish case of the reel machine's play() waits two seconds and
  // then opens the result panel.
  reelMachine->ChangeState(S057ReelMachine::States::FreeFinish);
}

static const engine::Class<S057, KitSlot> declared("S057", [](auto& c) {
  c.field("ani_mode_intro", &S057::ani_mode_intro);
});

}  // namespace tessarine

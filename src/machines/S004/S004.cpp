/*
 * Describes the machine to the kit by a table of data and adds what the kit lacks: further reel
 * sets, bonus games, and effects that keep the animator and the sign above the reels in step. The
 * reel sets report what happens to them through the On... methods, which choose the clip and the
 * state of the sign. A big win in a bonus game has a state of its own here, and its popup hands
 * control back to the main reel set.
 */
#include "machines/S004/S004.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/S004UIInterface.h"
#include "machines/S004/S004UiWin.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINumber.h"
#include "slot/WinRange.h"

namespace tessarine {

using Sign = S004NeonsignEffect::State;

// Built at the first call and shared from then on. The constructor hands it to the base class, so
// it can't depend on members of the machine.
const RoundData& S004::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S004";
    round.states = RoundData::States::of<States>();
    round.specialSymbols = {SymbolType::Jackpot, SymbolType::Blank};
    round.spin = Ask::SpinEx2;
    round.freeSpin = Ask::FreeSpinEx2;
    round.meterDigits = {18};
    round.soundAlike("se_button");
    round.spinSounds = RoundData::Sounds::Always;
    round.start = {};
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music = {"bgm_freebasic.mp3", 0.4f};
    round.freeGames.boostedTotal = 4.5f;
    round.sign = {{Moment::BigWin, Sign::BigWinOrJackpotWin}, {Moment::Over, Sign::None}};
    round.afterBigWin.allFirst = true;
    return round;
  }();
  return data;
}

// Index 2 is element 1 of arrReelMachines, because the main set isn't in that list. An index
// beyond it throws.
S004ReelMachine& S004::GetReelMachine(int index) const {
  return index == 0 ? reels() : *arrReelMachines.at(index - 1);
}

// The cast is unchecked: uiWinPopup has to be a S004UiWin.
S004UiWin& S004::total() const {
  return static_cast<S004UiWin&>(*uiWinPopup);
}

S004NeonsignEffect& S004::sign() const {
  return static_cast<S004NeonsignEffect&>(*neonsignEffect);
}

S004BonusGame* S004::BonusGame(int number) const {
  const bool exists = number >= 0 && number < static_cast<int>(arrBonusGames.size());
  return exists ? arrBonusGames[number].get() : nullptr;
}

// ---- the start ----

void S004::Init() {
  KitSlot::Init();
  // Stops at the first number without a game, so the list may have no gap. It starts at 1 and
  // leaves the dispatcher out.
  for (int number = 1; BonusGame(number); ++number) BonusGame(number)->Init(*this);
  uiInterface->Init(*this);
  ResolutionSet();
}

void S004::initReelSets() {
  KitSlot::initReelSets();
  int index = 0;
  for (const auto& box : arrReelMachines) {
    box->normalWin = reelMachine->normalWin;
    // The boxes are numbered from 1, which is the index by which GetReelMachine() finds them
    // again.
    box->Init(*this, ++index, payLines);
  }
}

// The lights round the reels reach further on long screens.
void S004::ResolutionSet() {
  // The paths below name children of this object and must change together with its tree.
  const engine::Object& lights = GamePlayEffect->object();
  const std::string sides = "ReelEff/Reel_EffectParticle/ReelEffSide_Center/";
  for (const char* line : {"ReelLineEff_1", "ReelLineEff_1 (1)"}) {
    for (const char* end : {"/BaseLineEff0_Up", "/BaseLineEff0_Up(1)"})
      fitToScreen(*lights.find(sides + line + end), 190, 190);
  }
  for (const char* middle :
       {"ReelEff/Reel_EffectParticle/MachineLineMiddle", "ReelWin/Reel_EffectParticle/MachineLineMiddle",
        "Rainbow/Reel_EffectParticle/ReelEffSide_Center/ReelLineEff_1/MachineLineMiddle"})
    fitToScreen(*lights.find(middle), 430, 420);
  fitToScreen(*lights.find("BonusGame/BG_05/shockSpark/lightOut"), 430, 430);
}

// ---- a round ----

void S004::spinStarts() {
  KitSlot::spinStarts();
  if (!slotInfo().IsAutoPlay && !played().isFreeGame) sound(Press::Spin);  // it clicks twice
}

void S004::landAnswer() {
  KitSlot::landAnswer();
  if (!played().isFreeGame) return;
  // Waits until 0.7 seconds after the answer has landed before the candy text replaces the count.
  after(object(), 0.7f, {this, [this] {
                           ticker().ShowCandyText();
                           ticker().HideCountSprite();
                         }});
}

// ---- celebrations ----

void S004::play() {
  if (EqualsState(States::BonusBigWin)) {
    celebrateBonus();
  } else {
    KitSlot::play();
  }
}

void S004::celebrateBonus() {
  OnBigWinOrMore();
  // The state is left before the popup opens, or the next call of play() would celebrate once
  // more.
  ChangeState(States::None);
  GUIManager::Instance().ShowWinPopup(WinRange::CheckWin(0), bonusWinChip,
                                      {this, &S004::OnBonusBigWinPopupButton}, true);
}

void S004::OnBonusBigWinPopupButton() {
  total().HideWinPopup();
  OnSlotSpinStop();
  uiNumber->UpdateWinCredits(round.creditsSound);
  // Puts the main set where a bonus game without a big win ends as well, at FeatureOver.
  reels().SetReadyPopup(KitReelMachine::Ready::FeatureOver);
}

void S004::OnFinishFreeGames(bool isWin) {
  OnSlotSpinStop();
  total().HideWinPopup();
  ticker().HideCountSprite();
  uiInterface->FreeEnd();
  uiInterface->HideCandy(0);
  uiInterface->BonusWinEnd();
  uiInterface->CharecterBaseAll();
  // The base class comes last, so that it goes on with the effects, the popup and the characters
  // already put back.
  KitSlot::OnFinishFreeGames(isWin);
}

void S004::showTotal() {
  const SlotInfo& info = slotInfo();
  startMusic();
  playSound("me_freeend");
  playSound("me_end.mp3");
  OnSlotSpinStop();
  sign().SetColor(0);
  uiInterface->FadeNormalGame();
  ticker().Congratulations(0);
  // The popup gets the total as a multiple of the bet: a payout of 5000 at a bet of 100 is passed
  // as 50.
  total().ShowFreeGamesResult(WinType::BonusWin, info.Bet, info.FreeGamesTotalPayout / info.Bet,
                              {this, [this] { ChangeState(States::FreeGamesResult); }}, 10);
}

void S004::totalShown() {
  total().HideWinPopup();
}

// ---- what plays over the machine ----

void S004::effect(const char* state, StateValue shown) {
  GamePlayEffect->play(state);
  sign().Show(shown);
}

// The bonus game is asked for first, because it can be won within free games and then has the sign
// to itself.
void S004::OnSpinEffect() {
  const SlotInfo& info = slotInfo();
  effect("GamePlayEff_Spin", info.IsRemainBonusGames()  ? Sign::BonusSpin
                             : info.IsRemainFreeGames() ? Sign::FreeSpin
                                                        : Sign::None);
}

void S004::OnSlotSpinStop() {
  effect("GamePlayEff_None", Sign::None);
}

void S004::OnWinEffect() {
  effect("GamePlayEff_Win", slotInfo().IsRemainBonusGames() ? Sign::BonusWin : Sign::Win);
  uiInterface->CharecterBaseAll();  // they are glad, too
}

// Unlike OnWinEffect() this leaves the characters alone. The roulette calls it right after it has
// shown the chosen one.
void S004::OnBonusWinEffect() {
  effect("GamePlayEff_Win", Sign::BonusWin);
}

void S004::OnAdventJackPotSymbol() {
  OnBonusGameEffect();
}

void S004::OnAdventCandy(int reelIndex) {
  // Lights the candy before the effect plays; whether the reel qualifies is decided by the reel
  // set.
  reels().ShowWinCandySymbol(reelIndex);
  OnBonusGameEffect();
}

void S004::OnBigWinOrMore() {
  effect("GamePlayEff_BonusGame", Sign::BigWinOrJackpotWin);
}

// Leaves the sign as it is, since the reel set chooses the sign for candies and jackpot symbols
// itself.
void S004::OnBonusGameEffect() {
  GamePlayEffect->play("GamePlayEff_BonusGame");
}

static const engine::Class<S004, KitSlot> declared("S004", [](auto& c) {
  c.field("arrReelMachines", &S004::arrReelMachines);
  c.field("arrBonusGames", &S004::arrBonusGames);
  c.field("uiInterface", &S004::uiInterface);
  c.field("GamePlayEffect", &S004::GamePlayEffect);
  c.field("GameSelectNumber", &S004::GameSelectNumber);
  c.method("OnBonusGameEffect", &S004::OnBonusGameEffect);
});

}  // namespace tessarine

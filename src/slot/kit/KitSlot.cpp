/*
 * Runs the rounds of a whole machine: spins, answers, popups, auto-play, free games and
 * celebrations. play() acts on the current state, and one step hands over to a later one by
 * changing it. A press of the spin button fixes the kind of spin in turn_, and the answer goes
 * through takeAnswer() to the reel sets. The popups for wins, jackpots and free-game totals come
 * back through OnFinishFreeGames() to roundGoesOn(), which picks what is next: further outcomes,
 * the next free game, auto-play, or rest until the player presses.
 */
#include "slot/kit/KitSlot.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Log.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UIWin.h"
#include "slot/WinRange.h"
#include "slot/kit/AskAhead.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/Look.h"

namespace tessarine {

void KitSlot::Init() {
  Debug::LogFormat("{}.Init():: Initialize slotmachine...", round.code);
  AddNormalSymbol(round.normalSymbols);
  for (const int symbol : round.specialSymbols) AddSpecialSymbol(symbol);
  slotInfo().Init(reelSets, payLines, false);
  startMusic();  // the machine before may have been left in free games
  initReelSets();
  initMeters();
  initNumbers();
  ticker().Welcome();
}

void KitSlot::initReelSets() {
  int index = 0;
  // The index a set gets is its place in sets().
  for (KitReelMachine* set : sets()) set->Init(*this, index++, payLines);
}

void KitSlot::startMusic() {
  playMusic(free.runs() ? round.freeGames.music : round.music);
}

void KitSlot::initNumbers() {
  uiNumber->Set();
}

// Holds one set here, so followSets() returns at once and celebrate() changes the state directly.
// The order of the list is also the order in which sets read and land an answer.
std::vector<KitReelMachine*> KitSlot::sets() const {
  return {reelMachine.get()};
}

// Searches from the back: if the first and third of three sets have won, it returns the third.
// Null means that none has.
KitReelMachine* KitSlot::lastWinner() const {
  const auto sets = this->sets();
  const auto last = std::find_if(sets.rbegin(), sets.rend(), [](const auto* set) { return set->IsWin(); });
  return last == sets.rend() ? nullptr : *last;
}

// A moment without an entry in round.sign leaves the sign as it is.
void KitSlot::showSign(Moment moment) {
  const auto shown = std::find_if(round.sign.begin(), round.sign.end(),
                                  [&](const auto& entry) { return entry.first == moment; });
  if (neonsignEffect && shown != round.sign.end()) neonsignEffect->Show(shown->second);
}

void KitSlot::HideNeonsign() {
  showSign(Moment::Over);
}

// ---- states ----

void KitSlot::step() {
  // An empty state never reaches play(), so states that a machine leaves empty in round can't
  // match there by accident.
  if (GetState()) play();
}

void KitSlot::play() {
  const StateValue state = GetState();
  const RoundData::States& states = round.states;
  if (state == states.none || state == states.spin) {
    CheckAutoPlay();
    // After a failed answer in a run the sets must not be followed, so the resuming of free games
    // is asked first.
    if (!resumesFreeGames()) followSets();
  } else if (state == states.init) {
    ChangeState(states.spin);  // once, also when it fails
    Init();
  } else if (state == states.autoPlay) {
    // The waiting isn't even asked about while a popup is open, because the popup is tested first.
    if (!GUIManager::Instance().IsShowPopup() && WaitForSeconds(autoPlayTime)) playOn();
  } else if (state == states.delayAuto) {
    // Leads into autoPlay, which has a wait of its own, so both times pass before the next spin.
    if (WaitForSeconds(round.delayAuto)) ChangeState(states.autoPlay);
  } else if (state == states.bigWin) {
    celebrateBigWin();
  } else if (state == states.jackpot) {
    celebrateJackpot();
  } else if (state == states.freeTotal) {
    const RoundData::FreeGames& run = round.freeGames;
    if (!WaitForSeconds(myInfo().UseItemBooster() ? run.boostedTotal : run.total)) return;
    // Changed before totalShown() is called, so that a state set in there would stand.
    ChangeState(states.freeBigWin);
    totalShown();
  } else if (state == states.freeBigWin) {
    if (WaitForSeconds(round.freeGames.celebration)) celebrateTotal();
  } else if (state == states.readyPopup) {
    if (ModeSlot::ProcReadyPopup()) roundGoesOn();
  }
}

// A machine without a readyPopup state doesn't wait and goes on in the same call.
void KitSlot::waitForPopups() {
  if (round.states.readyPopup) {
    ChangeState(round.states.readyPopup);
  } else {
    roundGoesOn();
  }
}

void KitSlot::playOn() {
  SlotInfo& info = slotInfo();
  if (JackpotWheel) {  // it covers the machine
    ChangeState(round.states.delayAuto);
    return;
  }
  const Turn next = turn();
  // With endsAutoPlayLate a spin that was already coming is still played after auto-play has been
  // switched off.
  const bool isDue = info.IsAutoPlay || round.endsAutoPlayLate;
  // A turn that needs no bet, such as a free game, passes here whatever the credits or the
  // auto-play switch say.
  if (next.needsBet && !(isDue && coversBet())) {
    // Missing credits end auto-play through its own button handler and the player is told; if he
    // had switched it off himself, nothing is said.
    if (info.IsAutoPlay) {
      OnClickAutoButton();
      GUIManager::Instance().ShowNoCredit();
    }
    ChangeState(round.states.none);
    if (info.IsStartSpin) restAfterAutoPlay();
    return;
  }
  ChangeState(round.states.spin);  // off line the answer may lead on from there at once
  // Raised before the click and lowered by OnClickSpinButton() once it accepts the spin. If it is
  // still up afterwards, the spin was refused.
  playsOn_ = true;
  OnClickSpinButton();
  // A spin that was refused, because a level-up is being shown, the machine is being left or the answer isn't
  // in yet, is tried again.
  if (std::exchange(playsOn_, false) && info.IsStartSpin) ChangeState(round.states.autoPlay);
}

// A board that has been won waits for the player, and keeps the bet that has won it.
void KitSlot::restAfterAutoPlay() {
  pressPrompt();
  if (slotInfo().IsRemainBonusGames()) {
    uiButton->ChangeState(UIButton::State::EnableSpin);
    uiButton->ActivateInfoButtons(false);
  } else if (lastWinner()) {
    showWinAgain(round.afterBigWin.allFirst);
  }
}

void KitSlot::showWinAgain(bool allFirst) {
  for (KitReelMachine* set : sets()) set->showWinAgain(allFirst);
}

// ---- celebrations ----

void KitSlot::celebrateBigWin() {
  slotInfo().IsGreaterThanWin = false;  // once
  showCelebration();
  ticker().SetWinChip(slotInfo().WinTotalPayout);
  // Set before the popup opens, as the button of the popup leads on and changes the state again.
  ChangeState(round.states.none);
  GUIManager::Instance().ShowWinPopup(reelMachine->winType(), slotInfo().WinTotalPayout,
                                      {this, &KitSlot::OnWinPopupButton}, true);
}

void KitSlot::showCelebration() {
  showSign(Moment::BigWin);
}

void KitSlot::celebrateJackpot() {
  using Restart = RoundData::Jackpot::Restart;
  SlotInfo& info = slotInfo();
  const std::uint64_t coins = jackpotCoins();
  info.IsWinJackpot = false;
  ChangeState(round.states.none);
  ticker().SetWinChip(coins);
  if (round.jackpot.saysWin) ticker().SpinWin(coins, false, {});
  // The meter falls before the popup covers it; with AfterPopup it waits for
  // OnJackpotPopupButton().
  if (round.jackpot.restart == Restart::BeforePopup) restartMeter(wonMeter());
  GUIManager::Instance().ShowWinPopup(GetJackpotType(reelMachine->reelSetInfo->SpecialSymbolCount), 0, coins,
                                      {this, &KitSlot::OnJackpotPopupButton}, true);
}

std::uint64_t KitSlot::jackpotCoins() const {
  return slotInfo().WinTotalPayout;
}

// Needs the WinType values for 5 to 10 symbols to follow one another: a count of 7 gives
// Symbol5Jackpot plus 2. Other counts, or a machine that doesn't go by count, give the plain
// Jackpot.
WinType KitSlot::GetJackpotType(int count) const {
  if (!round.jackpot.byCount || count < 5 || count > 10) return WinType::Jackpot;
  return static_cast<WinType>(static_cast<int>(WinType::Symbol5Jackpot) + count - 5);
}

// The answer names one of several meters, as 100 and more.
int KitSlot::wonMeter() const {
  // A single meter needs no naming. Otherwise 103 means meter 3, and an empty list gives -1, which
  // callers have to take as no meter.
  if (meters.size() == 1) return 0;
  const auto& lines = reelMachine->spinInfo.winLineList;
  return lines.empty() ? -1 : lines.front() - 100;
}

void KitSlot::OnWinPopupButton() {
  // Points into round and is kept until roundGoesOn() takes it, after the popups have gone.
  after_ = &round.afterBigWin;
  OnFinishFreeGames(true);
}

void KitSlot::OnJackpotPopupButton() {
  if (round.jackpot.restart == RoundData::Jackpot::Restart::AfterPopup) restartMeter(wonMeter());
  // A small jackpot is one whose win type is no higher than Win, and it counts as such only if the
  // machine has a rest of its own for it.
  const bool isSmall = round.afterSmallJackpot && reelMachine->winType() <= WinType::Win;
  after_ = isSmall ? &*round.afterSmallJackpot : &round.afterJackpot;
  OnFinishFreeGames(true);
}

// The common way out of the win, jackpot and free-total popups.
void KitSlot::OnFinishFreeGames(bool) {
  if (!reelMachine->linesComeNext()) {  // else they count, once they have been seen
    after(object(), round.creditsDelay, {this, [this] { uiNumber->UpdateWinCredits(round.creditsSound); }});
  }
  showSign(free.runs() ? Moment::FreeSpin : Moment::Over);
  waitForPopups();
}

// What else has been won comes first, then what plays on by itself.
void KitSlot::roundGoesOn() {
  SlotInfo& info = slotInfo();
  // Taken out so that it serves one round only. It is used just in the last branch, where the
  // player is to press; free games and auto-play drop it.
  const Rest* celebrated = std::exchange(after_, nullptr);
  ChangeState(round.states.none);
  const auto sets = this->sets();
  std::vector<KitReelMachine*> done;
  for (KitReelMachine* set : sets) {
    // Asked of all sets, not just up to the first that has something, so their next outcomes are
    // shown side by side.
    if (!set->presentNext()) done.push_back(set);
  }
  // If one of three sets shows something, done holds two. Those two are marked as finished, so
  // that followSets() only has to wait for the third.
  if (done.size() < sets.size()) {
    for (KitReelMachine* set : done) set->reelSetInfo->IsDoneSpin = true;
  } else if (free.runs()) {
    free.goOn();
  } else if (info.IsAutoPlay) {
    uiButton->ChangeState(UIButton::State::EnableAuto);
    ChangeState(round.states.delayAuto);
  } else {
    uiButton->ChangeState(UIButton::State::EnableSpin);
    if (celebrated) rest(*celebrated);
  }
}

void KitSlot::rest(const Rest& rest) {
  if (rest.showsWin) showWinAgain(rest.allFirst);
  // The words come after the lines, because showAllLines() writes the sum to the same ticker.
  switch (rest.words) {
    case Rest::Words::None:
      break;
    case Rest::Words::YouWon:
      ticker().SpinWin(slotInfo().WinTotalPayout, false, {});
      break;
    case Rest::Words::Congratulations:
      ticker().Congratulations(0);
      break;
    case Rest::Words::Jackpot:
      ticker().Jackpot();
      break;
  }
  if (rest.prompt) ticker().CheckPressSpinToPlay(true, *rest.prompt);
}

// ---- a spin ----

Turn KitSlot::turn() const {
  // An empty ask means that no request is sent, since the answer is already waiting in ahead. A
  // free game neither needs nor takes a bet.
  if (free.runs()) return {.ask = ahead ? std::nullopt : std::optional(round.freeSpin), .isFreeGame = true};
  return {.ask = round.spin, .needsBet = true, .takesBet = true};
}

void KitSlot::OnClickSpinButton() {
  Debug::LogFormat("{}.OnClickSpinButton()::...", round.pressLog);
  HideLevelPopup();
  if (JackpotWheel || ModeSlot::Instance()->IsExitGameStart() || ProcUtil::ImpossibleSpin() || isWin) return;
  for (const KitReelMachine* set : sets()) set->normalWin->HideWinPopup();

  SlotInfo& info = slotInfo();
  const Turn next = turn();
  // Kept as a function because a press is heard both when it is accepted and when credits are
  // missing, but not when it is refused below.
  const auto click = [&] {
    using Sounds = RoundData::Sounds;
    // ByHand silences spins that playOn() starts; WithoutAutoPlay silences all spins while
    // auto-play is on.
    const bool isHeard = round.spinSounds == Sounds::ByHand            ? !playsOn_
                         : round.spinSounds == Sounds::WithoutAutoPlay ? !info.IsAutoPlay
                                                                       : true;
    if (isHeard) sound(Press::Spin);
  };
  if (next.needsBet && !coversBet()) {
    click();
    GUIManager::Instance().ShowNoCredit();
    return;
  }
  const bool comesAhead = !next.ask && next.turnsReels && ahead;
  // await() is asked last, once the spin could otherwise start. Up to here turn_ is untouched, so
  // a refused press leaves the last spin's turn in place.
  if (!info.IsStartSpin || (comesAhead && !ahead->await())) return;
  click();
  turn_ = next;
  playsOn_ = false;
  // Has to run before the answer is asked for or landed: it clears totals and flags that the
  // answer fills, and off line the answer may be there before ask() returns.
  startSpin();
  if (next.ask) {
    ask(*this, *next.ask, {this, &KitSlot::OnSpinResponseSuccess}, {this, &KitSlot::OnSpinResponseError});
  } else if (comesAhead) {
    landAhead();
  }
  startFreeMusic();  // off line the answer is already in
}

void KitSlot::startSpin() {
  SlotInfo& info = slotInfo();
  uiButton->ChangeState(UIButton::State::Start);
  info.InitSpin();
  info.TakesBet = turn_.takesBet;
  info.IsPressedStopButton = false;  // a press belongs to its own spin
  isUnread_ = false;
  // A popup kept by celebrate() from an earlier round must not open after this one.
  popup_ = {};
  spinStarts();
  if (turn_.takesBet) uiNumber->UpdateBettingCredits();
  info.WinTotalPayout = 0;
  if (turn_.turnsReels) spinReels();
}

void KitSlot::spinStarts() {
  playSound(round.start);
  if (uiWinPopup) uiWinPopup->HideNow();
  ticker().CheckPressSpinToPlay(false, 1.5f);
  if (!turn_.isFreeGame) ticker().SpinStarts();
  showSign(turn_.isFreeGame ? Moment::FreeSpin : Moment::Spin);
}

void KitSlot::startFreeMusic() {
  SlotInfo& info = slotInfo();
  if (!free.runs() || !info.IsFreeGamesPlayBgm) return;
  // Used up here, so the later games of the run don't start the music over.
  info.IsFreeGamesPlayBgm = false;
  playMusic(round.freeGames.music);
}

void KitSlot::spinReels() {
  for (KitReelMachine* set : sets()) set->OnClickSpinButton();
}

void KitSlot::stopReels() {
  for (KitReelMachine* set : sets()) set->OnClickStopButton();
}

// ---- the answer ----

void KitSlot::OnSpinResponseSuccess(IWebResponse&) {
  if (turn_.isFreeGame) {
    // Told before the sets take the answer, so the game counts as played even if they fail to show
    // it.
    free.answered();
  } else if (!free.runs()) {
    checkLevelUp();
  }
  takeAnswer();
  slotInfo().IsPressedStopButton = false;
}

// All sets read before the first one lands: what one of them can't show, none does.
void KitSlot::takeAnswer() {
  // Stays true if reading or landing throws, because the last line isn't reached then; the next
  // startSpin() clears it.
  isUnread_ = true;
  for (KitReelMachine* set : sets()) set->readWindow();
  // Cleared once for all sets, since pay() adds each set's win to the same totals: 300 from one
  // and 200 from another make 500.
  slotInfo().WinTotalPayout = 0;
  slotInfo().WinTotalPayout2 = 0;
  landAnswer();
  isUnread_ = false;
}

void KitSlot::landAnswer() {
  for (KitReelMachine* set : sets()) set->OnResponseSuccess();
}

// Nobody stands behind this answer who would catch what can't be read, and say so.
void KitSlot::landAhead() {
  ahead->take();
  // Tells whether the block ran through. If it didn't, the player sees an error and the round ends
  // as it does after a failed request.
  const bool isShown = engine::guarded("KitSlot.landAhead()", [&] {
    if (turn_.isFreeGame) free.answered();
    takeAnswer();
  });
  slotInfo().IsPressedStopButton = false;
  if (isShown) return;
  GUIManager::Instance().ShowRoundError();
  OnSpinResponseError(ResponseType::Error);
}

void KitSlot::failReels() {
  for (KitReelMachine* set : sets()) set->fail();
}

// The answer may have brought a level-up.
void KitSlot::spinFailed() {
  reelMachine->SetReadyPopup(KitReelMachine::Ready::NothingWon);
}

// ---- several sets ----

void KitSlot::followSets() {
  const auto sets = this->sets();
  if (sets.size() < 2) return;
  const auto all = [&](auto&& holds) { return std::all_of(sets.begin(), sets.end(), holds); };
  // Two meeting points: first the sets wait until all reels stand, then until all have shown their
  // wins. The flags are lowered before going on, so that each point is passed once per round.
  if (all([](const KitReelMachine* set) { return set->isStopAllReels; })) {
    for (KitReelMachine* set : sets) set->isStopAllReels = false;
    allSetsRest();
  } else if (all([](const KitReelMachine* set) { return set->reelSetInfo->IsDoneSpin; })) {
    for (KitReelMachine* set : sets) set->reelSetInfo->IsDoneSpin = false;
    if (popup_) {
      // The kept popup may be the jackpot's, whose celebration doesn't clear this flag itself.
      slotInfo().IsGreaterThanWin = false;
      ChangeState(std::exchange(popup_, {}));
    } else {
      allSetsDone();
    }
  }
}

// With several sets one popup tells of all that they have won, once each has counted what it can.
void KitSlot::celebrate(KitReelMachine& set, StateValue popup) {
  if (sets().size() < 2) {
    ChangeState(popup);
    return;
  }
  // A jackpot, once kept, isn't replaced: a big win and a jackpot in either order open the jackpot
  // popup.
  if (!(popup_ == round.states.jackpot)) popup_ = popup;
  set.reelSetInfo->IsDoneSpin = true;
}

void KitSlot::allSetsRest() {
  for (KitReelMachine* set : sets()) set->ChangeState(set->data.states.result);
}

void KitSlot::allSetsDone() {
  if (free.runs()) {
    free.goOn();
  } else {
    using Ready = KitReelMachine::Ready;
    // The first set speaks for all of them here; a win in any set makes it rest as after a win.
    reelMachine->SetReadyPopup(lastWinner() ? Ready::WinCounted : Ready::NothingWon);
  }
}

// ---- free games ----

bool KitSlot::isRunOver() const {
  return slotInfo().FreeGamesCount <= 0;
}

// The count says what is next: a game whose answer came is over even if it couldn't be shown.
bool KitSlot::resumesFreeGames() {
  if (!free.runs() || !slotInfo().IsResponseError) return false;
  // While popups are still open the run isn't resumed, but true is returned all the same, which
  // holds followSets() back.
  if (ModeSlot::ProcReadyPopup()) free.resume();
  return true;
}

bool KitSlot::isBigTotal() const {
  return slotInfo().FreeGamesTotalPayout > 0 && totalType() > WinType::Win;
}

WinType KitSlot::totalType() const {
  const SlotInfo& info = slotInfo();
  // Whole multiples of the bet: 2500 at a bet of 200 count as 12. A total below the bet gives 0
  // and so None, and a bet of 0 is never divided by.
  const std::uint64_t dividend = info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0;
  return dividend > 0 ? WinRange::CheckWin(static_cast<int>(dividend)) : WinType::None;
}

void KitSlot::showTotal() {
  const SlotInfo& info = slotInfo();
  startMusic();
  if (!round.states.freeTotal) {  // it is celebrated, or not
    celebrateTotal();
    return;
  }
  // Nothing was won, so there is nothing to count up; freeBigWin waits its time and then passes
  // through celebrateTotal() without a popup.
  if (info.FreeGamesTotalPayout == 0) {
    ChangeState(round.states.freeBigWin);
    return;
  }
  ticker().Congratulations(0);
  if (uiWinPopup) {
    uiWinPopup->ShowWin(WinType::BonusWin, 1, info.FreeGamesTotalPayout, "se_wincount", {}, 10);
  }
  ChangeState(round.states.freeTotal);
}

// Registered by name at the end of the file. Here too an empty total skips the counting, while any
// other one counts up in the popup together with the credits.
void KitSlot::OnFreeGamesEnd() {
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  if (total == 0) {
    ChangeState(round.states.freeBigWin);
    return;
  }
  uiWinPopup->ShowWin(WinType::BonusWin, 1, total, "se_wincount", {}, 10);
  uiNumber->UpdateWinCredits({});
}

void KitSlot::celebrateTotal() {
  if (!isBigTotal()) {
    // A total too small for a popup goes on as if its button had been pressed, so both ways meet
    // in the same handler.
    OnFreeWinPopupButton();
    return;
  }
  showCelebration();
  ChangeState(round.states.none);
  GUIManager::Instance().ShowWinPopup(totalType(), slotInfo().FreeGamesTotalPayout,
                                      {this, &KitSlot::OnFreeWinPopupButton}, true);
}

void KitSlot::OnFreeWinPopupButton() {
  after_ = slotInfo().FreeGamesTotalPayout > 0 ? &round.afterFreeGames : &round.afterNothing;
  OnFinishFreeGames(isBigTotal());
}

// Built at program start, it registers the class with the engine. The strings are separate from
// the C++ names, so renaming a member doesn't change the name it is registered under.
static const engine::Class<KitSlot, PanelSlot> declared("KitSlot", [](auto& c) {
  c.field("reelMachine", &KitSlot::reelMachine);
  c.field("uiWinPopup", &KitSlot::uiWinPopup);
  c.field("neonsignEffect", &KitSlot::neonsignEffect);
  c.method("OnFreeGamesEnd", &KitSlot::OnFreeGamesEnd);
});

}  // namespace tessarine

/*
 * Runs the round for three reel sets and leads it through the free games. When the answer lands,
 * winsFreeGames() checks the signs of the sets; a win goes through FreeGames, FreeGamesEffect and
 * FreeGamesShow, where the player's choice starts the run. In each free game the sets first show
 * their signs, which may add games, and then their results. At the end showTotal() and
 * totalShown() present the sum and put the machine back for paid spins.
 */
#include "machines/trio/TrioSlot.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S003/S003Effects.h"
#include "machines/S003/S003FreeGames.h"
#include "machines/S003/S003UIInformation.h"
#include "machines/trio/TrioReelMachine.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/UISpriteNumber.h"
#include "slot/kit/AskAhead.h"

namespace tessarine {

void TrioSlot::Init() {
  KitSlot::Init();
  freeGames->Init({this, &TrioSlot::OnFreeGamesSelect});
}

std::vector<KitReelMachine*> TrioSlot::sets() const {
  std::vector<KitReelMachine*> sets;
  for (const auto& set : arrReelMachines) sets.push_back(set.get());
  return sets;
}

// Returns the highest set that has a sign, or null if there is none; the sets use it to let one of
// them sound for all.
TrioReelMachine* TrioSlot::lastSign() const {
  TrioReelMachine* last = nullptr;
  for (const auto& set : arrReelMachines) {
    if (set->hasSign()) last = set.get();
  }
  return last;
}

TrioReelMachine* TrioSlot::nextLines(const TrioReelMachine* shown) const {
  // reelSetIndex must match the place in arrReelMachines. From set 0 the search starts at set 1;
  // from the last set it starts at the end and gives null.
  const auto from = shown ? arrReelMachines.begin() + shown->reelSetIndex + 1 : arrReelMachines.begin();
  const auto next = std::find_if(from, arrReelMachines.end(),
                                 [](const auto& set) { return !set->reelSetInfo->winLineList.empty(); });
  return next == arrReelMachines.end() ? nullptr : next->get();
}

// ---- a spin ----

void TrioSlot::spinStarts() {
  KitSlot::spinStarts();
  SlotInfo& info = slotInfo();
  // Zeroed before the answer comes, because each set then adds to these two counts.
  nineMultiplierCount = info.FreeGamesSubCount = 0;
  lastFreeGamesEffect->setActive(false);
  const bool isLast = played().isFreeGame && info.FreeGamesCount == 1;
  for (const auto& set : arrReelMachines) set->spinDelay = isLast ? 2 : 0;
  if (isLast) {
    using State = S003LastFreeGameEffect::State;
    // The first last game of a run shows Last. If it wins another game, a last one comes again and
    // shows LastAgain, as the exchange has cleared the flag; totalShown() sets it for the next
    // run.
    lastFreeGamesEffect->Show(std::exchange(isLastFreeGame_, false) ? State::Last : State::LastAgain);
  }
  if (!played().isFreeGame) freeGames->Show(S003FreeGames::State::None);
}

bool TrioSlot::winsFreeGames() const {
  return !free.runs() && arrReelMachines.front()->gamesWon() > 0 &&
         std::all_of(arrReelMachines.begin(), arrReelMachines.end(),
                     [](const auto& set) { return set->hasSign(); });
}

void TrioSlot::landAnswer() {
  SlotInfo& info = slotInfo();
  // Set ahead of the kit's landing so that it finds the flag ready; the big win is taken back only
  // afterwards, when the kit can no longer set it in this call.
  info.IsWinFreeGames = winsFreeGames();
  KitSlot::landAnswer();
  if (info.IsWinFreeGames && !data.celebratesBigWin) info.IsGreaterThanWin = false;
  // A sign in the final game still adds one, although the count is already used up. So the next
  // free spin is asked for in that case, too.
  const bool goesOn = free.runs() && (!isRunOver() || lastSign());
  if (ahead && goesOn) ahead->ask(round.freeSpin);
}

void TrioSlot::allSetsRest() {
  if (!free.runs()) {
    KitSlot::allSetsRest();
    return;
  }
  // Each set moves on to its own result once its sign has been shown.
  for (const auto& set : arrReelMachines) set->showFreeSymbol();
}

void TrioSlot::allSetsDone() {
  if (slotInfo().IsWinFreeGames) {
    ChangeState(States::FreeGames);
  } else {
    KitSlot::allSetsDone();
  }
}

// Something won beside free games has been celebrated first.
void TrioSlot::roundGoesOn() {
  if (slotInfo().IsWinFreeGames) {
    ChangeState(States::FreeGames);
  } else {
    KitSlot::roundGoesOn();
  }
}

// ---- free games ----

void TrioSlot::play() {
  switch (GetState().as<States>()) {
    case States::FreeGames:
      if (!WaitForSeconds(1)) break;
      neonsignEffect->Show(NeonSign::State::FreeSymbolWin);
      for (const auto& set : arrReelMachines) set->ShowSuperFire(true);
      if (data.saysFreeGames) ticker().FreeBonus();
      playSound("me_3emberkins");
      ChangeState(States::FreeGamesEffect);
      break;
    case States::FreeGamesEffect:
      if (!WaitForSeconds(1.5f)) break;
      for (const auto& set : arrReelMachines) set->ShowSuperFire(false);
      freeGames->setActive(true);
      showSign(Moment::Over);
      playMusic({"bgm_bonustext.mp3", 0.4f});
      ChangeState(States::FreeGamesShow);
      break;
    // Nothing is timed here: OnFreeGamesSelect() ends this state. The empty case keeps it away
    // from the kit's play().
    case States::FreeGamesShow:
      break;
    case States::FreeGamesSelect:
      if (!WaitForSeconds(6)) break;
      startFreeMusic();
      ChangeState(States::AutoPlay);
      break;
    case States::FreeGamesEndReady: {
      if (!WaitForSeconds(1.5f)) break;
      freeGames->Show(S003FreeGames::State::End);
      if (data.totalHidesBar) ticker().HideAll();
      // The factor changes just the number on display; the stored total stays as it is.
      const std::uint64_t times = data.doublesTotal && myInfo().UseItemBooster() ? 2 : 1;
      freeGames->uiSpriteNumber->Show(
          Util::ShortFormatNumber(slotInfo().FreeGamesTotalPayout * times, data.totalDigits));
      playSound("me_congratulations");
      ChangeState(States::FreeGamesEnd);
      break;
    }
    default:
      KitSlot::play();
  }
}

void TrioSlot::OnFreeGamesSelect() {
  // The run starts first, since the bar reads the count of games in the next line. The first free
  // spin is asked for now, so the answer can arrive during the six seconds of FreeGamesSelect.
  free.start(arrReelMachines.front()->gamesWon());
  ticker().CountFreeGames(slotInfo().FreeGamesCount, {}, false, 1, 0, false);
  slidePanels(200);
  if (ahead) ahead->ask(round.freeSpin);
  stopSound("se_bonusbg");
  playSound("se_pick");
  playSound("se_pickresult");
  enter(States::FreeGamesSelect);
}

void TrioSlot::showTotal() {
  showSign(Moment::Over);
  lastFreeGamesEffect->setActive(false);
  stopMusic();
  ChangeState(States::FreeGamesEndReady);
}

void TrioSlot::totalShown() {
  isLastFreeGame_ = true;
  freeGames->setActive(false);
  for (const auto& set : arrReelMachines) set->ResetFreeGame();
  // The counterpart of the slide by 200 in OnFreeGamesSelect(); the two calls belong together.
  slidePanels(-200);
  startMusic();
}

void TrioSlot::slidePanels(float height) {
  // The two groups move in opposite directions, taking half a second.
  for (const auto& part : arr_JackpotObj) AddTween(part, TweenMoveTo(0, height, 0, 0.5f));
  for (const auto& part : arr_InforObj) AddTween(part, TweenMoveTo(0, -height, 0, 0.5f));
}

static const engine::Class<TrioSlot, KitSlot> declared("TrioSlot", [](auto& c) {
  c.field("arrReelMachines", &TrioSlot::arrReelMachines);
  c.field("freeGames", &TrioSlot::freeGames);
  c.field("lastFreeGamesEffect", &TrioSlot::lastFreeGamesEffect);
  c.field("arr_JackpotObj", &TrioSlot::arr_JackpotObj);
  c.field("arr_InforObj", &TrioSlot::arr_InforObj);
});

}  // namespace tessarine

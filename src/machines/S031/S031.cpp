/*
 * Leads the machine through its bonus game, the choice of free games and their total. play()
 * passes the bonus states to BonusGame, times the two states of the total itself and leaves the
 * rest to KitSlot. offerPackages() opens the choice, OnSelectFreeGame() sends it, and
 * takePackage() books the games and the multiplier that shownValue() puts on plain eggs. At the
 * end showTotal() leads to celebrateTotal(), by way of FreeGamesResult and FreeGamesBigWin if
 * anything was won, and OnFreeWinPopupButton() resets the modes.
 */
#include "machines/S031/S031.h"

#include <algorithm>
#include <cstdlib>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S031/S031BonusGame.h"
#include "machines/S031/S031Effects.h"
#include "machines/S031/S031ReelMachine.h"
#include "machines/S031/S031UIInformation.h"
#include "protocol/IWebResponse.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UISingleJackpot.h"
#include "slot/UIWin.h"

namespace tessarine {

const RoundData& S031::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S031";
    round.states = RoundData::States::of<States>();
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, 22, 23, 24, 25, 26, 27, 28};
    round.meterDigits = {27, 15, 15, 11, 11};
    round.start.clear();
    round.sounds[Press::Auto] = {"se_button02"};
    round.spinSounds = RoundData::Sounds::Always;
    round.replays = false;
    round.metersCount = true;
    round.creditsDelay = 0.2f;
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music = {"bgm_freebasic.mp3", 0.7f};
    using Sign = S031NeonsignEffect::States;
    round.sign = {{Moment::Spin, Sign::None},     {Moment::FreeSpin, Sign::FreeSpin},
                  {Moment::Win, Sign::Win},       {Moment::FreeWin, Sign::Win},
                  {Moment::BigWin, Sign::BigWin}, {Moment::Over, Sign::None}};
    round.afterBigWin = {
        .words = Rest::Words::Congratulations, .prompt = 5.0f, .showsWin = true, .allFirst = true};
    round.afterNothing.prompt = 2.0f;
    return round;
  }();
  return data;
}

void S031::Init() {
  KitSlot::Init();
  BonusGame->Init(*this);
}

void S031::SetGameMode(const std::string& mode, bool isOn) {
  for (const auto& part : {GamePlayMode, Mother}) part->setBool(mode, isOn);
}

void S031::play() {
  const RoundData::FreeGames& run = round.freeGames;
  switch (GetState().as<States>()) {
    case States::BonusGame:
      BonusGame->GameUpdate();
      break;
    case States::BonusBigWin:
      BonusGame->celebrateBigWin();
      break;
    case States::Jackpot:
      BonusGame->celebrateJackpot();
      break;
    case States::FreeGamesResult:
      if (!WaitForSeconds(2)) break;
      // A big total skips the small popup here and the wait in the next state, and goes straight
      // to its celebration.
      if (!isBigTotal())
        uiWinPopup->ShowWin(WinType::BonusWin, 1, slotInfo().FreeGamesTotalPayout, "se_wincount", {}, 10);
      ChangeState(States::FreeGamesBigWin);
      break;
    case States::FreeGamesBigWin:
      if (isBigTotal() || WaitForSeconds(myInfo().UseItemBooster() ? run.boostedTotal : run.total))
        celebrateTotal();
      break;
    default:
      KitSlot::play();
  }
}

void S031::playOn() {
  // takePackage() sets this to 2; here it returns to the usual pace.
  autoPlayTime = round.autoPlay;
  KitSlot::playOn();
}

// ---- meters and eggs ----

void S031::showMeters(int eggs) {
  for (std::size_t i = 0; i < meters.size(); ++i) {
    // The first two meters show a single jackpot, the others one for each egg: with 3 eggs a
    // jackpot of 1000 there reads 3000.
    const auto times = static_cast<std::uint64_t>(i < 2 ? 1 : eggs);
    meters[i]->Show(slotInfo().GetTotalJackpot(static_cast<int>(i)) * times, false);
  }
}

int S031::Multi() const {
  return free.runs() ? free.multiplier : 1;
}

// The base of a jackpot marks its egg.
S031::Egg S031::GetBonusType(int value) const {
  const auto& bases = slotInfo().baseJackpotList;
  // Meters run one ahead of the eggs, hence the + 1. The sign of the value is ignored, a base that
  // the list lacks is skipped, and of equal bases the first in this order wins.
  for (const Egg egg : {Maxi, Minor, Mini}) {
    const auto meter = static_cast<std::size_t>(egg) + 1;
    if (meter < bases.size() && static_cast<int>(bases[meter]) == std::abs(value)) return egg;
  }
  return Plain;
}

int S031::shownValue(int egg) const {
  // The multiplier raises plain eggs only: at 3x an egg of 50 shows 150, while a jackpot egg keeps
  // its base, by which GetBonusType() knows it.
  return GetBonusType(egg) == Plain ? egg * Multi() : egg;
}

// ---- the choice of free games ----

void S031::RequestPickAPI(int package, const Success& take, const engine::Callback<>& giveUp) {
  DataManager::Instance().bonusGame = package;
  askPick(*this, Ask::PickEx2, take, giveUp);
}

void S031::offerPackages() {
  playMusic({"bgm_pickbasic.mp3"});
  free.start(0);
  ticker().FreeGameSelect();
  SetGameMode("free game", true);
  mayChoose_ = true;
}

void S031::OnSelectFreeGame(int package) {
  // Only the first press after offerPackages() counts; a second one would ask the server again.
  if (!std::exchange(mayChoose_, false)) return;
  Debug::LogFormat("### FreeGame Select Index = {}", package);
  // Packages count from 1, the list from 0. Without an entry for the package at() throws.
  SetGameMode(fmt::format("free game {}x", FreeSpinMulti.at(package - 1)), true);
  playSound("se_pick");
  ticker().GoodLuck();
  // If the request is given up, free.goOn() still runs, so the round isn't left waiting at the
  // choice.
  RequestPickAPI(package, {this, [this](IWebResponse&) { takePackage(); }}, {this, [this] { free.goOn(); }});
}

// One without games ends them at once.
void S031::takePackage() {
  const SpinInfo& package = DataManager::Instance().GetSpinInfo(0);
  free.add(static_cast<int>(package.Dividend));
  // At least 1, since a multiplier of 0 would make shownValue() turn plain eggs into 0.
  free.multiplier = std::max(1, package.Multiplier);
  slotInfo().IsPressedStopButton = false;
  autoPlayTime = 2;
  after(object(), 1, {this, [this] {
                        // Asked again when the second is over, because goOn() below has already
                        // run by then and may have ended the games.
                        if (free.runs())
                          ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", true, 1, 0,
                                                  false);
                      }});
  free.goOn();
}

// ---- the total of free games ----

void S031::showTotal() {
  reels().ChangeAllSymbolState(Symbol::States::Base);
  stopMusic();
  // With nothing won there is nothing to count up, so both result states are passed over.
  if (slotInfo().FreeGamesTotalPayout == 0) {
    celebrateTotal();
    return;
  }
  playSound("me_congratulation");
  ticker().Congratulations(0);
  enter(States::FreeGamesResult);
}

// The dragon goes back to sleep.
void S031::OnFreeWinPopupButton() {
  ChangeState(States::None);
  HideNeonsign();
  // Clears the general mode and those of the packages. A multiplier in FreeSpinMulti other than
  // 10, 5 or 3 would need its mode added here, or it would stay on.
  for (const char* mode : {"free game", "free game 10x", "free game 5x", "free game 3x"})
    SetGameMode(mode, false);
  playSound("me_bonusend");
  // The base class hears of the button only after these two seconds, once the music has started
  // again.
  after(object(), 2, {this, [this] {
                        startMusic();
                        KitSlot::OnFreeWinPopupButton();
                      }});
}

static const engine::Class<S031, KitSlot> declared("S031", [](auto& c) {
  c.field("GamePlayMode", &S031::GamePlayMode);
  c.field("Mother", &S031::Mother);
  c.field("BonusGame", &S031::BonusGame);
  c.field("FreeSpinMulti", &S031::FreeSpinMulti);
  c.method("OnSelectFreeGame", &S031::OnSelectFreeGame);
});

}  // namespace tessarine

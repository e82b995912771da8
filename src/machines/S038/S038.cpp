/*
 * Runs a slot whose free games end by collected wilds. The count of wilds still missing is kept in
 * slotInfo().FreeGamesCount: openFreeGames sets it to five, layWindow lowers it as a result is
 * laid out, and checkWilds brings the panel up to date once the reels have stopped. The machine
 * class passes the same number to the panel at the start of a free spin and closes the panel
 * before the total is shown. The data() functions hold the settings, and the sound overrides give
 * free games their own noises.
 */
#include "machines/S038/S038.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/endless/EndlessLineEffect.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/BlankReel.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"

namespace tessarine {

constexpr int frog = 41, goldenFrog = 42, freeWild = SymbolType::Free2;
// Start value of the count and the base for the number collected, so panel and reels must both use
// it.
constexpr int wildsToEnd = 5;

// ---- what lights up ----

class S038Symbol : public KitSymbol {
 public:
  S038Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const Acts on = clip("SymbolOn"), win = clip("SymbolWin");
    // The clips of a state stand in the order of the round's symbols: one for the normal symbols,
    // then those of specialSymbols. The sixth entry is therefore freeWild, the one symbol here
    // with a clip for Etc, which checkWilds plays.
    static const SymbolLook look = clipLook(
        {.normalSymbols = 5,
         .acts = {{States::On, {on, on, on, on, on, clip("SymbolOn_WildFree")}},
                  {States::Win, {win, win, clip("SymbolWin_Bonus"), win, win, clip("SymbolWin_WildFree")}},
                  {States::Etc, {{}, {}, {}, {}, {}, clip("SymbolWin_WildFree2_Drop")}}},
         .repeated = SymbolLook::Repeated::SpinAnew});
    return look;
  }
};

// The garden by day or night, and the frog, which is glad of a win.
class S038BoardEffect : public Look {
 public:
  enum class States { Off, FreeGame, Win };
  S038BoardEffect()
      : Look({{States::Off, {}}, {States::FreeGame, on("IsFreeGame")}, {States::Win, on("IsWin", 1)}},
             ClearsAll, true) {}
};

void S038UIInformation::HideAll() {
  TitleInformation::HideAll();
  setShown(FreeGameText_obj, false);
}

// CountFreeGame comes last because it hides the rest of the bar, including whatever the base call
// has put up, and leaves the panel showing five missing.
void S038UIInformation::InitFreeGames(std::uint64_t won) {
  TitleInformation::InitFreeGames(won);
  ani_FreeGameText->setBool("IsFreeInfoOpen", true);
  CountFreeGame(wildsToEnd);
}

// Both texts get the number missing, the animator the number collected: with 2 missing, Collected
// becomes 5 - 2 = 3. HideAll takes the panel away too, so it has to be shown again afterwards.
void S038UIInformation::CountFreeGame(int missing) {
  HideAll();
  setShown(FreeGameText_obj, true);
  for (const auto& count : {WildCount, WildCount2}) count->set(std::to_string(missing));
  ani_FreeGameText->setInteger("Collected", wildsToEnd - missing);
}

// Clears just the animator flag, so that the panel can play its closing; the object itself is
// hidden by the next HideAll.
void S038UIInformation::HideFreeGames() {
  ani_FreeGameText->setBool("IsFreeInfoOpen", false);
}

// ---- the machine ----

const RoundData& S038::data() {
  static const RoundData data = [] {
    using Board = S038BoardEffect::States;
    RoundData round = classicRound("S038");
    round.normalSymbols = 5;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, frog,
                            goldenFrog,       freeWild,         SymbolType::Blank};
    round.spinSounds = RoundData::Sounds::WithoutAutoPlay;
    round.freeGames.total = round.freeGames.boostedTotal = 2.7f;
    round.freeGames.told = 1.0f;
    round.sign = {{Moment::Spin, Board::Off},
                  {Moment::FreeSpin, Board::FreeGame},
                  {Moment::Win, Board::Win},
                  {Moment::BigWin, Board::Win},
                  {Moment::Over, Board::Off}};
    round.afterFreeGames = {.showsWin = true};
    round.afterNothing = {};
    return round;
  }();
  return data;
}

void S038::spinStarts() {
  ClassicSlot::spinStarts();
  // In this machine FreeGamesCount means wilds still missing, not games left. The panel is
  // refreshed after the base call so that its text is the one that remains.
  if (free.runs()) ticker().CountFreeGame(slotInfo().FreeGamesCount);
}

// Whatever has been celebrated.
void S038::OnFinishFreeGames(bool isWin) {
  ticker().TitleInfo();
  ClassicSlot::OnFinishFreeGames(isWin);
}

void S038::showTotal() {
  ticker().HideFreeGames();
  ClassicSlot::showTotal();
}

const ReelSetData& S038ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>();
    // Stopped reels go to WildCheck instead of straight to the result, which gives play() the
    // chance to drop the wilds first.
    set.states.stopped = States::WildCheck;
    set.fillers.paid = {0, 1, 2, 3, 4, SymbolType::Wild};
    set.fillers.free = {0, 1, 2, 3, 4, frog, goldenFrog, freeWild, freeWild};
    set.fillers.opens = {-1, -1, -1, 4, 4, SymbolType::Free, -1, -1, -1};
    set.stop.wait = 0.1f;
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    // A single Free symbol is enough to win free games, but not while free games are running.
    set.free = {.symbol = SymbolType::Free, .least = 1, .inFreeGames = false};
    set.counter.place = {0, -150, 0};
    return set;
  }();
  return data;
}

void S038ReelMachine::play() {
  if (GetState() == States::WildCheck) {
    checkWilds();
  } else {
    EndlessReelMachine::play();
  }
}

bool S038ReelMachine::isPremium(int symbol) const {
  return symbol == freeWild || ClassicReelMachine::isPremium(symbol);
}

// ---- free games ----

void S038ReelMachine::openFreeGames() {
  EndlessReelMachine::openFreeGames();
  machine().startFreeMusic();
  // Set after the base call, so that the wilds still missing replace whatever count it has left
  // there.
  slotInfo().FreeGamesCount = wildsToEnd;
  AllChangeReelLineEffect(EndlessLineEffect::Change::FreeOpen);
}

int S038ReelMachine::wilds() const {
  int wilds = 0;
  // The comparison adds 1 for a match and 0 otherwise, so the result runs from 0 to reelCols.
  for (int reel = 0; reel < reelCols; ++reel) wilds += middle(reel) == freeWild;
  return wilds;
}

void S038ReelMachine::layWindow() {
  if (isFreeSpin()) {
    for (int row = 0; row < payRows; ++row) {
      for (int reel = 0; reel < reelCols; ++reel) {
        // Wilds of a free spin become freeWild before anything is counted. Without this, wilds()
        // would pass over them and the drop clip would not play.
        if (window(row, reel) == SymbolType::Wild) window(row, reel) = freeWild;
      }
    }
    int& missing = slotInfo().FreeGamesCount;
    // Counted once per result, before the reels show it. With 2 missing and 3 wilds in the middle
    // row the count stops at 0 rather than going to -1.
    missing = std::max(0, missing - wilds());
  }
  EndlessReelMachine::layWindow();
}

// Wilds drop before the result is shown, and are counted off.
void S038ReelMachine::checkWilds() {
  // With no freeWild in the middle row there is nothing to drop, and the result follows without
  // delay.
  if (wilds() == 0) {
    ChangeState(States::Result);
    return;
  }
  // Leaving WildCheck at once keeps play() from starting the drop again while the timers below are
  // running.
  ChangeState(States::Ready);
  playSound("se_specialstopf");
  for (int reel = 0; reel < reelCols; ++reel) {
    if (middle(reel) == freeWild) cellAt(1, reel)->ChangeState(Symbol::States::Etc);
  }
  // The panel changes half a second into the drop, and the result waits a full second. The number
  // was already lowered in layWindow, so this just shows it.
  after(object(), 0.5f, {this, [this] { machine().ticker().CountFreeGame(slotInfo().FreeGamesCount); }});
  after(object(), 1, {this, [this] { ChangeState(States::Result); }});
}

void S038ReelMachine::lightWin(bool isBig) {
  EndlessReelMachine::lightWin(isBig);
  if (isBig) showSum();
}

// ---- sounds: free games have their own ----

std::string S038ReelMachine::spinSound() const {
  return isFreeSpin() ? "se_freereelspin" : EndlessReelMachine::spinSound();
}

void S038ReelMachine::reelSpins(KitReel& reel) {
  // In a free spin the other reels keep the base behaviour; the last one starts the spin sound and
  // the rainbow sound, so these begin once per spin.
  if (!isFreeSpin() || !isLast(reel)) {
    EndlessReelMachine::reelSpins(reel);
    return;
  }
  SoundManager::Instance().Play(spinSound(), true);
  playSound("se_freerainbow");
}

void S038ReelMachine::reelFalls(KitReel& reel) {
  // The free games' stop sound gives way to the base handling when the player has forced the stop
  // or the reel has a special sound. The knock for a freeWild in the middle comes on top in either
  // case.
  if (isFreeSpin() && !isForcedStopReels && !soundsSpecial(reel.index)) {
    playSound("se_freereelstop");
  } else {
    EndlessReelMachine::reelFalls(reel);
  }
  if (isFreeSpin() && middle(reel.index) == freeWild) playSound("se_wood");
}

void S038ReelMachine::reelLands(KitReel& reel) {
  EndlessReelMachine::reelLands(reel);
  // Ends the sound that reelSpins started with the last reel.
  if (isLast(reel)) stopSound("se_freerainbow");
}

static const engine::Class<S038, ClassicSlot> machine("S038");
static const engine::Class<S038ReelMachine, EndlessReelMachine> reelMachine("S038ReelMachine");
static const engine::Class<S038Symbol, KitSymbol> symbol("S038Symbol");
static const engine::Class<S038BoardEffect, Look> board("S038BoardEffect");
static const engine::Class<S038UIInformation, TitleInformation> bar("S038UIInformation", [](auto& c) {
  c.field("ani_FreeGameText", &S038UIInformation::ani_FreeGameText);
  c.field("FreeGameText_obj", &S038UIInformation::FreeGameText_obj);
  c.field("WildCount", &S038UIInformation::WildCount);
  c.field("WildCount2", &S038UIInformation::WildCount2);
});

}  // namespace tessarine

/*
 * Runs the round of a slot whose hearts turn a wheel: its timings, music, jackpot type and the
 * passage into and out of free games. The reels do the wheel's own work, and this class tells them
 * when to end or settle it as a celebration, a total or a series of free games comes up. Both
 * sides share slotInfo() and the free games' state, so calls that read these must come before the
 * base class moves on.
 */
#include "machines/S044/S044.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S044/S044ReelMachine.h"
#include "machines/S044/S044UIInformation.h"
#include "machines/S044/S044UiAnimator.h"
#include "rewards/ProcJackpotInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"

namespace tessarine {

class S044Symbol : public KitSymbol {
 public:
  S044Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look{.acts = {{States::Spin, {on("IsSpin")}},
                                          {States::On, {on("IsOn")}},
                                          {States::Off, {on("IsOff")}},
                                          {States::Win, {on("IsWin")}},
                                          {States::Hold, {on("IsOffLoof")}},
                                          {States::Etc, {trigger("IsShow")}}},
                                 .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

// Round the reels while free games go on.
class S044FreeFrame : public Look {
 public:
  enum class States { Off, On };
  S044FreeFrame() : Look({{States::Off, {}}, {States::On, on("IsOn")}}, ClearsAll, true) {}
};

const RoundData& S044::data() {
  static const RoundData data = [] {
    using Frame = S044FreeFrame::States;
    RoundData round = classicRound("S044");
    round.normalSymbols = 5;
    // Both hearts are listed, since the reels swap heart for freeHeart during free games.
    round.specialSymbols = {S044ReelMachine::heart, SymbolType::Blank, S044ReelMachine::freeHeart};
    round.hasOneBet = true;
    round.replaysPicks = true;
    round.spinSounds = RoundData::Sounds::WithoutAutoPlay;  // free spins too
    round.jackpot.restart = RoundData::Jackpot::Restart::AfterPopup;
    round.music = {"bgm_basic.mp3", 0.5f};
    round.freeGames.music.volume = 0.5f;
    round.freeGames.wait = 0;
    round.freeGames.total = round.freeGames.boostedTotal = 0.7f;
    round.freeGames.told = 1.0f;
    round.freeGames.celebration = 2;
    // The reel machine shows FreeSpin when it goes on to the next free game, and showTotal() shows
    // Over, which takes the frame away.
    round.sign = {{Moment::FreeSpin, Frame::On}, {Moment::Over, Frame::Off}};
    round.afterBigWin = round.afterJackpot = {.words = Rest::Words::YouWon, .showsWin = true};
    return round;
  }();
  return data;
}

void S044::destroyed() {
  // presentBonus() sets this static flag to false and showPrize() sets it back. Leaving the
  // machine between the two would otherwise keep it false for the rest of the program.
  ProcJackpotInfo::is_play = true;  // the wheel may have turned
  ClassicSlot::destroyed();
}

// After a bonus free spins go on to a tune of their own.
void S044::startMusic() {
  // The choice hangs on free.runs() at the moment of the call, so a new series must be started
  // before its music.
  playMusic(free.runs() ? Music{"bgm_freespin.mp3", 0.5f} : round.music);
}

WinType S044::GetJackpotType(int hearts) const {
  // The special type needs exactly jackpotHearts; 8 hearts, for one, give the plain Jackpot.
  // wonMeter() makes the same test, with 0 for a match and -1 otherwise.
  return hearts == S044ReelMachine::jackpotHearts ? WinType::Symbol9Jackpot : WinType::Jackpot;
}

int S044::wonMeter() const {
  return reelMachine->specialSymbolCount == S044ReelMachine::jackpotHearts ? 0 : -1;
}

void S044::celebrateBigWin() {
  ClassicSlot::celebrateBigWin();
  // endWheel() is also called from seen() and OnFinishFreeGames(). The first call clears the flag
  // it tests, so the others do nothing.
  reels().endWheel();
}

// A game that couldn't be shown may have won the wheel, without which the server plays no other: what is left
// comes with the inbox.
bool S044::isRunOver() const {
  // An unread game ends the run without the base class being asked.
  return isUnread() || ClassicSlot::isRunOver();
}

void S044::showTotal() {
  reels().settleWheel();  // before it shows its other face
  reels().ChangeAllSymbolState(Symbol::States::Base);
  showSign(Moment::Over);
  ClassicSlot::showTotal();
  stopMusic();  // until it has been celebrated
}

void S044::OnFreeWinPopupButton() {
  reels().uiAnimator->BonusGameEnd();
  // The tune is chosen while free.runs() still has the value from before the base class handles
  // the button.
  startMusic();
  ClassicSlot::OnFreeWinPopupButton();
}

void S044::OnFinishFreeGames(bool isWin) {
  // Comes before the base class finishes, as it reads IsWinFreeGames to decide whether the music
  // starts again.
  reels().endWheel();
  if (free.runs()) ticker().InitFreeGames(slotInfo().FreeGamesTotalPayout);
  ClassicSlot::OnFinishFreeGames(isWin);
}

static const engine::Class<S044, ClassicSlot> root("S044");
static const engine::Class<S044Symbol, KitSymbol> symbol("S044Symbol");
static const engine::Class<S044FreeFrame, Look> freeFrame("S044FreeFrame");
static const engine::Class<S044UIInformation, ClassicInformation> bar("S044UIInformation");

}  // namespace tessarine

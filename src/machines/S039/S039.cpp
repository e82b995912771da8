/*
 * Runs a slot whose free games end when a left sword on the first reel and a right sword on the
 * last lie in the middle row together. layWindow sees the pair and sets FreeGamesCount to 0;
 * reelLands then lights the knight of a sword as its reel lands, and present crosses the swords
 * when the run is over. The machine class and the reels share the free games' banner, uianimator,
 * which is told of the teaser, the start, the free spins and the end. Jackpot symbols are kept
 * apart from other wins, in matching as well as in the total.
 */
#include "machines/S039/S039.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"
#include "slot/kit/ReelLineEffect.h"
#include "slot/kit/UiAnimator.h"

namespace tessarine {

constexpr int doubleWild = 41, tripleWild = 42, leftSword = 43, rightSword = 44;
constexpr int jackpot = SymbolType::Jackpot;

// ---- what lights up ----

class S039Symbol : public KitSymbol {
 public:
  S039Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    // The clips follow the normal symbols and then specialSymbols in S039::data(), from Wild to
    // jackpot. A change of order there has to be made here as well.
    static const SymbolLook look = clipLook(
        {.normalSymbols = 5,
         .acts = {{States::Win,
                   {clip("SymbolWin"), clip("SymbolWin_Wild"), clip("SymbolWin_Bonus"),
                    clip("SymbolWin_Wild2X"), clip("SymbolWin_Wild3X"), clip("SymbolWin_WildSword01"),
                    clip("SymbolWin_WildSword02"), clip("SymbolWin_jackpot")}}},
         .repeated = SymbolLook::Repeated::SpinAnew});
    return look;
  }
};

// The two knights.
class S039BoardEffect : public Look {
 public:
  enum class States { Off, BigWin, FreeGame, LeftSword, RightSword, Cross };
  // The second argument picks the animator, 0 when left out, so each knight has its own IsSword
  // flag. The sword and cross states are marked Adds: they come on top of what is lit, so that the
  // second sword does not put out the first or the free game lights.
  S039BoardEffect()
      : Look({{States::Off, {}},
              {States::BigWin, {on("IsBigWin"), on("IsBigWin", 1)}},
              {States::FreeGame, {on("IsFreeSpin"), on("IsFreeSpin", 1)}},
              {States::LeftSword, on("IsSword"), Adds},
              {States::RightSword, on("IsSword", 1), Adds},
              {States::Cross, {trigger("IsCross"), trigger("IsCross", 1)}, Adds}},
             ClearsAll) {}
};

// ---- the machine ----

const RoundData& S039::data() {
  static const RoundData data = [] {
    using Board = S039BoardEffect::States;
    RoundData round = classicRound("S039");
    round.normalSymbols = 5;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, doubleWild, tripleWild,
                            leftSword,        rightSword,       jackpot,    SymbolType::Blank};
    round.spinSounds = RoundData::Sounds::WithoutAutoPlay;
    round.music = {"bgm_basic.mp3", 0.6f};
    round.freeGames.total = round.freeGames.boostedTotal = 2.7f;
    round.freeGames.told = 1.0f;
    round.sign = {{Moment::Spin, Board::Off},
                  {Moment::FreeSpin, Board::FreeGame},
                  {Moment::BigWin, Board::BigWin},
                  {Moment::Over, Board::Off}};
    round.afterBigWin = {.words = Rest::Words::YouWon, .showsWin = true};
    return round;
  }();
  return data;
}

void S039::spinStarts() {
  ClassicSlot::spinStarts();
  // A paid spin needs no more than the base call; the words and the banner below belong to a
  // running series of free games.
  if (!free.runs()) return;
  ticker().GoodLuck();
  uianimator->FreeSpin();
}

// The banner is closed and the symbols are put back to Base before the base call brings up the
// total, so no win clip goes on beneath it.
void S039::showTotal() {
  uianimator->FreeGameEnd();
  reelMachine->ChangeAllSymbolState(Symbol::States::Base);
  ClassicSlot::showTotal();
}

const ReelSetData& S039ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet();
    const int wild = SymbolType::Wild, free = SymbolType::Free;
    set.fillers.paid = {0, 1, 2, 3, 4, wild, wild, wild, doubleWild, tripleWild, jackpot};
    // The same list as for paid spins but without the jackpot.
    set.fillers.free = {0, 1, 2, 3, 4, wild, wild, wild, doubleWild, tripleWild};
    // The swords are planted on reels 0 and 2, the places where hasSword looks for them, and just
    // in free games. The Free symbol is planted on reel 2 in paid spins.
    set.fillers.plants = {{.symbol = free, .reel = 2, .inFreeGames = false},
                          {.symbol = leftSword, .reel = 0, .inFreeGames = true},
                          {.symbol = rightSword, .reel = 2, .inFreeGames = true}};
    set.fillers.opens = {-1, -1, -1, jackpot, jackpot, jackpot, -1, -1, -1};
    set.stop.wait = 0.1f;
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    // One Free symbol wins the free games; during them it wins no more.
    set.free = {.symbol = free, .least = 1, .inFreeGames = false};
    set.jackpot = {.symbol = jackpot, .fillsRow = true};
    set.counter.place = {0, -160, 0};
    set.saysBigWin = true;
    set.nothingWon.prompt = set.winCounted.prompt = 1.5f;
    return set;
  }();
  return data;
}

// ---- the middle row ----

bool S039ReelMachine::isPremium(int symbol) const {
  return symbol == jackpot || EndlessReelMachine::isPremium(symbol);
}

bool S039ReelMachine::fits(int first, int next) const {
  // Both symbols must be jackpots or neither: a wild beside a jackpot gives false == true and does
  // not fit, even if the base rule would let it stand in.
  return EndlessReelMachine::fits(first, next) && (first == jackpot) == (next == jackpot);
}

// A sword counts just on its own side, so the middle reel gives false whatever it shows.
bool S039ReelMachine::hasSword(int reel) const {
  return (reel == 0 && middle(0) == leftSword) || (reel == 2 && middle(2) == rightSword);
}

void S039ReelMachine::layWindow() {
  // Both swords end the run. The count is cleared before the base call, so the base already works
  // with the final value.
  if (isFreeSpin() && hasSword(0) && hasSword(2)) slotInfo().FreeGamesCount = 0;
  EndlessReelMachine::layWindow();
}

// It is no part of what the free games win.
void S039ReelMachine::winJackpot() {
  // The total is saved and put back around the base call. If it stood at 500 before a jackpot of
  // 2000, it is 500 again afterwards, whatever the base has added.
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  EndlessReelMachine::winJackpot();
  slotInfo().FreeGamesTotalPayout = total;
}

// ---- what is seen and heard ----

std::string S039ReelMachine::spinSound() const {
  return isFreeSpin() ? "se_freerainbow" : EndlessReelMachine::spinSound();
}

void S039ReelMachine::reelLands(KitReel& reel) {
  EndlessReelMachine::reelLands(reel);
  // After this check reel.index can be nothing but 0 or 2, so the choice below needs just two
  // cases.
  if (!isFreeSpin() || !hasSword(reel.index)) return;
  using Board = S039BoardEffect::States;
  machine().neonsignEffect->Show(reel.index == 0 ? Board::LeftSword : Board::RightSword);
  playSound("se_wood");
}

// The music makes way for the sound of the teaser, and the banner of the free games takes part.
void S039ReelMachine::awaitLast(bool begins) {
  // Called in pairs: what the start of the wait stops and shows, its end starts again and takes
  // away.
  if (begins) {
    stopMusic();
    machine().uianimator->FreeWin();
  } else {
    machine().startMusic();
    machine().uianimator->FreeWinEnd();
  }
}

void S039ReelMachine::present() {
  // The ticker is emptied first, so that the words of the spin do not stand beside the result.
  machine().ticker().HideAll();
  // In the last free game the swords are crossed before the base presents the win; the shout
  // follows one second later, without holding up the base call.
  if (isFreeSpin() && machine().isRunOver()) {
    machine().neonsignEffect->Show(S039BoardEffect::States::Cross);
    playSound("se_lastspin");
    after(object(), 1, {this, [] { playSound("se_shout"); }});
  }
  EndlessReelMachine::present();
}

void S039ReelMachine::presentFreeGames() {
  machine().ticker().Congratulations(0);
  EndlessReelMachine::presentFreeGames();
}

// Trumpets announce them; the music comes with the first one.
void S039ReelMachine::openFreeGames() {
  EndlessReelMachine::openFreeGames();
  // Comes after the base call so that music started there is silenced too and the banner opens
  // without it.
  stopMusic();
  machine().uianimator->FreeGameStart();
}

static const engine::Class<S039, ClassicSlot> machine("S039", [](auto& c) {
  c.field("uianimator", &S039::uianimator);
});
static const engine::Class<S039ReelMachine, EndlessReelMachine> reelMachine("S039ReelMachine");
static const engine::Class<S039Symbol, KitSymbol> symbol("S039Symbol");
static const engine::Class<S039BoardEffect, Look> board("S039BoardEffect");

}  // namespace tessarine

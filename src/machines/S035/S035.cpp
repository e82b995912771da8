/*
 * Runs a classic slot whose free spins are respins around a middle reel that stays still. Two
 * static tables, one for the round and one for the reels, set it up, and the overrides change its
 * course while isFreeSpin() holds. winLines settles what a spin has won, and presentFreeGames
 * starts the free games after a pause. Each respin that wins without a jackpot adds one more, so
 * the run lasts until one wins nothing, or until a jackpot cuts it short and OnFinishFreeGames
 * clears up.
 */
#include "machines/S035/S035.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/ReelLineEffect.h"
#include "slot/kit/TitleInformation.h"

namespace tessarine {

using Cell = Symbol::States;

constexpr int jackpot = SymbolType::Jackpot, pile = 43;

// ---- what lights up ----

class S035Symbol : public KitSymbol {
 public:
  // The table is a static inside a function, so it is ready when the base constructor asks for it,
  // whatever the order in which static objects are set up.
  S035Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look =
        clipLook({.acts = {{States::Win, {clip("SymbolWin2")}}, {States::Etc, {clip("SymbolHolding")}}},
                  .repeated = SymbolLook::Repeated::SpinAnew});
    return look;
  }
};

class S035BoardEffect : public Look {
 public:
  enum class States { Off, On };
  S035BoardEffect() : Look({{States::Off, {}}, {States::On, on("IsOn")}}, ClearsAll, true) {}
};

class S035UIInformation : public TitleInformation {
 public:
  // The qualified call passes over whatever TitleInformation does here.
  void SkipFreeWin() override { UIInformation::SkipFreeWin(); }  // tells the total
  void FreeSpinInfo() { singleLine("RESPIN UNTIL YOU LOSE", 1); }
};

// ---- the machine ----

const RoundData& S035::data() {
  static const RoundData data = [] {
    using Board = S035BoardEffect::States;
    RoundData round = classicRound("S035");
    round.normalSymbols = 6;
    round.specialSymbols = {SymbolType::Wild, jackpot, 41, 42, pile, SymbolType::Blank};
    round.meterDigits = {22};
    round.spinSounds = RoundData::Sounds::WithoutAutoPlay;  // respins too
    // The sign goes on at BigWin and off at Spin. presentFreeGames and OnFinishFreeGames ask for
    // these same two moments by hand.
    round.sign = {{Moment::Spin, Board::Off}, {Moment::BigWin, Board::On}};
    round.freeGames.words = "TOTAL : {}";
    round.freeGames.sound = "se_chipcount";
    round.freeGames.wait = 0;
    round.freeGames.seconds = 0.7f;
    round.afterJackpot = round.afterFreeGames = round.afterNothing = {};
    return round;
  }();
  return data;
}

void S035::spinStarts() {
  ClassicSlot::spinStarts();
  // The cast holds only while this machine's ticker is an S035UIInformation.
  if (free.runs()) static_cast<S035UIInformation&>(ticker()).FreeSpinInfo();
}

void S035::OnFinishFreeGames(bool isWin) {
  if (free.runs()) {  // a jackpot ends them, too, without their total
    stopMusic();
    slotInfo().IsRemainFreeGames(false);
  }
  // Spin maps to Board::Off, so this puts out the sign that presentFreeGames lit.
  if (played().isFreeGame) showSign(Moment::Spin);
  ticker().SpinStarts();
  ClassicSlot::OnFinishFreeGames(isWin);
}

const ReelSetData& S035ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet();
    set.fillers.opens = {-1, -1, -1, jackpot, jackpot, jackpot, -1, -1, -1};
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    set.frames.landed = {};
    set.frames.special = set.frames.hold;
    // Piles start no free games during free games. winLines adds the further respins itself, one
    // for each win.
    set.free = {.symbol = pile, .least = 1, .countsApart = true, .inFreeGames = false};
    set.jackpot = {.symbol = jackpot, .countsApart = true};
    set.countsGamesApart = true;
    set.order = {Outcome::Jackpot, Outcome::FreeGames, Outcome::Win};
    set.counter.place = {0, -50, 0};
    set.counterWait = 0;
    set.buttonBack = {};
    set.bigWin = 1.5f;
    set.jackpotRests = true;
    return set;
  }();
  return data;
}

// ---- the held reel ----

std::vector<KitReel*> S035ReelMachine::stopOrder() const {
  auto order = ClassicReelMachine::stopOrder();
  // The middle reel must stand second in the base's order: {0, 1, 2} becomes {0, 2}. Fewer than
  // two entries would make the erase invalid.
  if (isFreeSpin()) order.erase(order.begin() + 1);
  return order;
}

void S035ReelMachine::StartSpin() {
  if (isFreeSpin()) {
    // The sweep over all frames comes first, or it would replace the Hold frame of the middle
    // reel.
    AllChangeReelLineEffect(data().frames.rainbow);
    showFrame(1, ReelLineEffect::EffectType::Hold);
    cellAt(1, 1)->ChangeState(Cell::Etc);
  }
  ClassicReelMachine::StartSpin();
}

std::string S035ReelMachine::spinSound() const {
  return isFreeSpin() ? "se_rainbow.mp3" : ClassicReelMachine::spinSound();
}

// ---- while the reels land ----

// Stars go on with stars alone.
bool S035ReelMachine::isPremium(int symbol) const {
  // After a jackpot on reel 0 a pile is no longer premium, so fits() refuses the pair; after
  // anything else the base decides.
  return middle(0) == jackpot ? symbol == jackpot : ClassicReelMachine::isPremium(symbol);
}

bool S035ReelMachine::fits(int first, int next) const {
  return isPremium(first) && isPremium(next);
}

bool S035ReelMachine::raisesHope() const {
  // A symbol numbered above the jackpot on the middle reel raises no hope, even when
  // SpecialSoundIndex is past 1.
  return SpecialSoundIndex > 1 && middle(1) <= jackpot;
}

bool S035ReelMachine::soundsSpecial(int reel) const {
  // A pile on the middle reel sounds even beside a jackpot on reel 0, where isPremium turns it
  // down.
  return ClassicReelMachine::soundsSpecial(reel) || (reel == 1 && middle(1) == pile);
}

void S035ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  if (isFreeSpin()) {
    showFrame(reel, data().frames.none);
    // The middle reel isn't in stopOrder during a respin, so its Hold frame is cleared together
    // with the last reel's.
    if (reel == reelCols - 1) showFrame(1, data().frames.none);
    return;
  }
  ClassicReelMachine::CheckReelLineEffect(reel);
  if (reel == 1 && !SymbolLineEffect && soundsSpecial(1)) ReelChangeSymbolState(1, Cell::On, Cell::On);
}

// ---- the answer ----

// A pile may lie beside a jackpot, which is shown first. Every respin that wins brings another one.
void S035ReelMachine::winLines() {
  // Leaving here skips the ordinary lines and the extra respin, so a jackpot adds no game to the
  // run.
  if (isWon(data().jackpot)) return winJackpot();
  ClassicReelMachine::winLines();
  if (isFreeSpin() && IsWin()) machine().free.add(1);
}

// ---- the result ----

void S035ReelMachine::ShowWinPiledSymbol(Cell state) {
  for (int reel = 0; reel < reelCols; ++reel) ShowWinSymbol(reel, pile, state, Cell::Base);
}

void S035ReelMachine::presentFreeGames() {
  playSound("se_piledwin");
  machine().showSign(RoundData::Moment::BigWin);
  ShowWinPiledSymbol(Cell::Win);
  ChangeState(States::Ready);
  after(object(), 2, {this, [this] {
                        ShowWinPiledSymbol(Cell::On);
                        machine().free.start(gamesWon());
                        SlotInfo& info = slotInfo();
                        info.IsGreaterThanWin = false;  // only the total can be
                        // The run's total begins with the win of the spin that started it: a win
                        // of 50 makes it 50 before the first respin. Beside a jackpot the total
                        // isn't set here.
                        if (!isWon(data().jackpot)) info.FreeGamesTotalPayout = info.WinTotalPayout;
                        seen(Ready::FeatureOver);
                      }});
}

void S035ReelMachine::presentNothing() {
  if (!isFreeSpin()) {
    ChangeAllSymbolState(Cell::Off);
  } else if (slotInfo().FreeGamesTotalPayout == 0) {
    ShowWinPiledSymbol(Cell::Off);
  }
  ClassicReelMachine::presentNothing();
}

void S035ReelMachine::ShowAllWinLineAndSymbol() {
  ClassicReelMachine::ShowAllWinLineAndSymbol();
  // This follows the base so that the held cell ends in On, whatever state the base gave it.
  if (isFreeSpin()) cellAt(1, 1)->ChangeState(Cell::On);
}

void S035ReelMachine::countWin() {
  after(object(), isFreeSpin() ? 1.0f : 0.0f, {this, [this] { ClassicReelMachine::countWin(); }});
}

static const engine::Class<S035, ClassicSlot> machine("S035");
static const engine::Class<S035ReelMachine, ClassicReelMachine> reelMachine("S035ReelMachine");
static const engine::Class<S035Symbol, KitSymbol> symbol("S035Symbol");
static const engine::Class<S035BoardEffect, Look> board("S035BoardEffect");
static const engine::Class<S035UIInformation, TitleInformation> bar("S035UIInformation");

}  // namespace tessarine

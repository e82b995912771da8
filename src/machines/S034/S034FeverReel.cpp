/*
 * Plays the fever on a reel of its own that covers the middle one. ReadySpin() swaps it in,
 * StartSpin() picks a landing place at or below the server's temperature, and land() counts the
 * cells until that place is in the window. EndSpin() then starts the routine that climbs step by
 * step to targetSymbolIndex and sets the machine to Result. FeverEnd() gives the middle reel back.
 * symbolIndex serves both phases: the next picture while spinning, the temperature reached while
 * climbing.
 */
#include "machines/S034/S034FeverReel.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S034/S034.h"
#include "machines/S034/S034Effects.h"
#include "slot/Pieces.h"
#include "slot/SymbolType.h"

namespace tessarine {
namespace {

using Frame = S034ReelLineEffect::EffectType;
using Board = S034BoardEffect::States;

// The coolest follows the hottest.
int hotter(int symbol) {
  // 11 is followed by 7, and so is the marker 12.
  return symbol >= S034FeverReel::hottest ? S034FeverReel::coolest : symbol + 1;
}

}  // namespace

S034ReelMachine& S034FeverReel::machineSet() const {
  return static_cast<S034ReelMachine&>(set());
}

// Two cells more than other reels have: a step moves them by two.
void S034FeverReel::build(S034ReelMachine& set) {
  const int cells = set.reelRows + 4;
  Init(set, set.reelCols, set.reelRows, 0, &set.object());
  object().setName("FeverReel");
  // A copy of its own, since the longer way round set below must not reach the other reels.
  reelSetInfo = std::make_shared<ReelSetInfo>(*set.reelSetInfo);
  reelSetInfo->BeginPos = reelSetInfo->EndPos + static_cast<float>(cells) * set.cellPitch();
  for (int i = 0; i < cells; ++i) {
    const auto cell = spawn(set.symbolClone->object(), &object())->get<Symbol>();
    cell->Init(i, SymbolType::Blank, 0, set.GetSymbolPosition(1, i), &object());
    AddSymbol(cell);
  }
  // Hidden until ReadySpin().
  object().setActive(false);
}

// Every second cell is blank; the third one stands in the middle of the window.
void S034FeverReel::lay(int middle, Symbol::States state) {
  const int next = hotter(middle);
  // Middle 7 gives 11, 7, 8, 9 and middle 11 gives 10, 11, 7, 8. Four pictures cover eight cells,
  // so with the four extra cells reelRows must not exceed four.
  const int symbols[] = {middle == coolest ? hottest : middle - 1, middle, next, hotter(next)};
  SetStopSymbolIndex(0);
  for (int i = 0; i < GetSymbolCount(); ++i) {
    auto& cell = static_cast<S034Symbol&>(*symbolList[i]);
    cell.SetSymbol(i % 2 ? static_cast<int>(SymbolType::Blank) : symbols[i / 2], i + 2);
    // Forced, because a cell may already be in this state while its picture is new.
    cell.CompulsionChangeState(state);
  }
  AdjustStopPosition();
}

void S034FeverReel::ReadySpin() {
  // Shows the same marker that the middle reel landed on, so the swap keeps the picture.
  lay(marker, Symbol::States::Base);
  set().reels[1]->object().setActive(false);
  object().setActive(true);
}

void S034FeverReel::StartSpin() {
  const int target = machineSet().targetSymbolIndex;
  symbolIndex = coolest + 1;
  // The upper bound is exclusive: target 9 lands on 7, 8 or 9. Target 11 lands on 10 at most, so
  // the hottest is always reached by a climb. Needs a target of at least 7.
  StoptargetIndex = engine::Random::range(coolest, std::min(target, hottest - 1) + 1);
  // With blank set, nextFiller() begins with a blank.
  blank = isStopReady = true;
  failSoundCheck = set().isForcedStopReels = false;
  spinDuration = 3;
  playSound("bgm_feverbonus");
  playSound("se_feverrainbow.mp3");
  KitReel::StartSpin();
}

// ---- landing ----

int S034FeverReel::nextFiller() {
  blank = !blank;
  // Pictures and blanks take turns, and only a picture moves symbolIndex on.
  return blank ? std::exchange(symbolIndex, hotter(symbolIndex)) : static_cast<int>(SymbolType::Blank);
}

// What comes in counts from the blank below the one it lands on.
void S034FeverReel::land(int, Symbol& cell) {
  const int symbol = nextFiller();
  // After a blank, symbolIndex is the picture that comes next, so counting starts just before the
  // target. For target 9 the cells counted are blank, 9, blank, 10, blank, 11; with three rows the
  // sixth ends the loop.
  if (stopSymbolCount > 0 || (symbol == SymbolType::Blank && symbolIndex == StoptargetIndex))
    ++stopSymbolCount;
  cell.SetSymbol(symbol, 0);
  static_cast<S034Symbol&>(cell).CompulsionChangeState(Symbol::States::On);
  if (stopSymbolCount > set().reelRows + 2) looping = false;
}

void S034FeverReel::BounceDown() {
  stopSound("bgm_feverbonus");
  stopSound("se_feverrainbow");
  playSound("se_feverstop0");
  KitReel::BounceDown();
}

void S034FeverReel::BounceUp() {
  // Sets the cells in fixed order around the landing place, which the climb relies on when it
  // moves them by index.
  lay(StoptargetIndex, Symbol::States::On);
  KitReel::BounceUp();
}

void S034FeverReel::EndSpin() {
  isSpinning = false;
  // KitReel::EndSpin() is not called; the round goes on only when this routine sets Result.
  run("TargetSymbolFindingEvent");
}

// ---- the climb ----

// A step for each temperature up to the server's. From there it tries to go on, and falls back; there is
// nothing above the hottest.
engine::Routine S034FeverReel::TargetSymbolFindingEvent() {
  S034ReelMachine& set = machineSet();
  Look& frame = *set.arrReelLineEffect[1];
  symbolIndex = StoptargetIndex;
  heat(symbolIndex);
  frame.Show(Frame::FeverResult);
  co_await engine::seconds(1);
  set.boardEffect->Show(Board::Climb);
  for (isOver = false; !isOver;) {
    // Both are taken before symbolIndex moves. Landing on 8 with target 9 gives one step up to 9,
    // then a failing one that ends the loop. Landing on 10 with target 11 gives a single step, and
    // no failing one follows.
    const bool climbs = symbolIndex < set.targetSymbolIndex, isLast = symbolIndex == hottest - 1;
    symbolIndex += climbs;
    isOver = !climbs || symbolIndex == hottest;
    // Lets StopSound() act once more in this step, by then with the new symbolIndex.
    stopSoundCheck = false;
    if (isLast) playSound("se_rainbow.mp3");
    playSound("se_feverrainbow.mp3");
    playSound("se_feverstart");
    frame.Show(isLast ? Frame::LastBonus : Frame::FeverBonus);
    // The even cells hold the pictures, the odd ones blanks.
    for (int i = 0; i < GetSymbolCount(); i += 2) {
      static_cast<S034Symbol&>(*GetSymbol(i)).FeverMove(!climbs, isLast);
    }
    co_await engine::seconds(isLast ? 5.7f : 3.7f);
    frame.Show(Frame::FeverResult);
    co_await engine::seconds(1);
    // Puts the new temperature back in the middle for the next step. After the last one the cells
    // stay as their clips left them.
    if (!isOver) lay(symbolIndex, Symbol::States::Base);
  }
  set.boardEffect->Show(Board::FeverWin);
  playSound("me_feverwin.mp3");
  if (set.winType() <= WinType::Win) co_await engine::seconds(1.5f);
  // Leads to the second present(), which calls FeverEnd().
  set.ChangeState(S034ReelMachine::States::Result);
}

void S034FeverReel::StopSound() {
  // Several pictures move in one step and may each report it; the first report counts.
  if (std::exchange(stopSoundCheck, true)) return;
  heat(symbolIndex);
  // Numbered from the coolest: temperature 9 plays se_feverstop2.
  playSound(fmt::format("se_feverstop{}", symbolIndex - coolest));
  if (isOver) playSound("se_laststop");
  playSound("se_reelstop");
  stopSound("se_feverrainbow");
  stopSound("se_rainbow");
}

void S034FeverReel::FailSound() {
  // Cleared only in StartSpin(), which is enough since a failing step ends the climb.
  if (std::exchange(failSoundCheck, true)) return;
  playSound("se_fail");
  stopSound("se_feverrainbow");
}

void S034FeverReel::heat(int symbol) {
  // 7 gives 0.2 and 11 gives 1; the wall then stands at 0.52 and 1 of its height.
  const float length = static_cast<float>(symbol - coolest + 1) / static_cast<float>(hottest - coolest + 1);
  AddTween(*Mercury, TweenScale(length, 1, 1, 0.6f, Tween::easeOutCubic));
  AddTween(*Wall, TweenScale(1, 0.4f + 0.6f * length, 1, 0.6f, Tween::easeOutCubic));
}

void S034FeverReel::Cool() {
  // One below the coolest gives length 0: no mercury, and the wall at 0.4.
  heat(coolest - 1);
}

void S034FeverReel::FeverEnd() {
  const auto cell = set().cellAt(1, 1);
  // Replaces the marker by the temperature and keeps the cell's stop index. Must run before the
  // next Spin() clears targetSymbolIndex.
  cell->SetSymbol(machineSet().targetSymbolIndex, cell->stopIndex);
  set().reels[1]->object().setActive(true);
  static_cast<S034Symbol&>(*cell).CompulsionChangeState(Symbol::States::Win);
  object().setActive(false);
}

// On the pictures of the temperatures, for their clips.
class S034SymbolSound : public engine::Component {
 public:
  void StopSound() { feverReel->StopSound(); }
  void FailSound() { feverReel->FailSound(); }
  engine::Ref<S034FeverReel> feverReel;
};

static const engine::Class<S034FeverReel, KitReel> declared("S034FeverReel", [](auto& c) {
  c.field("Mercury", &S034FeverReel::Mercury);
  c.field("Wall", &S034FeverReel::Wall);
  // EndSpin() runs the routine by this string, so the two must match.
  c.routine("TargetSymbolFindingEvent", &S034FeverReel::TargetSymbolFindingEvent);
});
static const engine::Class<S034SymbolSound> sound("S034SymbolSound", [](auto& c) {
  c.field("feverReel", &S034SymbolSound::feverReel);
  c.method("StopSound", &S034SymbolSound::StopSound);
  c.method("FailSound", &S034SymbolSound::FailSound);
});

}  // namespace tessarine

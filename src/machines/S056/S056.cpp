/*
 * Sets up a classic slot in which diamonds count wherever they lie and the middle row pays the
 * rest. The data() functions hand the kit its settings, and the overrides change the steps where
 * this machine differs. DiamondSymbolCount() ties the parts together: the hope for the last reel,
 * the marking of the middle row, the billboard and the brighter diamonds all depend on it. The
 * reel machine drives the billboard, and the symbols ask the reel machine for the count.
 */
#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/SoundManager.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"

namespace tessarine {

// Symbols as GetJsonReelStripsSymbolIndex returns them, one below their number in the strip data:
// a diamond is 6 there.
constexpr int cherry = 0, diamond = 5;

// The board of lamps over the reels. What has won is told by its number of diamonds.
class S056Billboard : public Look {
 public:
  // Two to Six have the number of diamonds as their value, because lightWin casts the count to a
  // state. The states that stand for no count start at 10 to keep clear of them.
  enum class States { Other, Two = 2, Three, Four, Five, Six, Idle = 10, Spin, MayBeFive, MayBeSix };
  S056Billboard()
      : Look({{States::Idle, enter("S056_Billboard_Idle")},
              {States::Spin, enter("S056_Billboard_Spin")},
              {States::MayBeFive, enter("S056_Billboard_345")},
              {States::MayBeSix, enter("S056_Billboard_456")},
              {States::Other, enter("S056_Billboard_Any0_On")},
              {States::Two, enter("S056_Billboard_Any2_On")},
              {States::Three, enter("S056_Billboard_Any3_On")},
              {States::Four, enter("S056_Billboard_Any4_On")},
              {States::Five, enter("S056_Billboard_Any5_On")},
              {States::Six, enter("S056_Billboard_Any6_On")}}) {}
};

// Diamond Row: diamonds win wherever they lie, and six of them the jackpot. All else is paid on the middle
// row, where a cherry is enough.
class S056 : public ClassicSlot {
 public:
  S056() : ClassicSlot(data()) {}
  static const RoundData& data();
  void Init() override;
  void UpdateCredits() override { uiNumber->UpdateBuyCredits("01_COIN_LOOP1_CLASSIC_SLOT.ogg"); }

 protected:
  void startMusic() override;
  void play() override;
};

class S056ReelMachine : public ClassicReelMachine {
 public:
  S056ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void step() override;
  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  int GetJsonReelStripsSymbolIndex(int jsonData) const override;
  std::string spinSound() const override;
  void releaseNext(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void ShowAllWinLineAndSymbol() override;
  int DiamondSymbolCount() const { return countOf(diamond); }

  engine::Ref<engine::Text> textWin;  // goes with the counter

 protected:
  void CheckWinLine() override;
  // True from four diamonds on.
  bool raisesHope() const override { return DiamondSymbolCount() > 3; }
  bool soundsSpecial(int) const override { return false; }
  bool takesOver() const override { return ClassicReelMachine::takesOver() || IsWin(); }
  void lightWin(bool isBig) override;

 private:
  // The board must be the first entry of arrReelLineEffect, and the list must not be empty.
  Look& billboard() const { return *arrReelLineEffect.front(); }
};

// ---- rounds ----

const RoundData& S056::data() {
  static const RoundData data = [] {
    RoundData round = classicRound("S056");
    round.normalSymbols = 6;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Blank};
    round.sounds[Press::Spin] = {"07_BUTTON_START_STARFORGE.ogg"};
    round.music = {"01_BGM_CLASSIC_SLOT.ogg"};
    round.creditsSound = "se_chipcount.ogg";
    round.afterJackpot = {};
    return round;
  }();
  return data;
}

// The cabinet shows the booster's badge once it has come in.
void S056::Init() {
  ClassicSlot::Init();
  ProcInGame2xBooster::Hide2xBooster();
}

void S056::startMusic() {
  playSound("01_BGM_STARFORGE_INTRO.ogg");
  ClassicSlot::startMusic();
}

void S056::play() {
  // Read before the base class plays, so that it tells the state this call began in, whatever
  // state ClassicSlot::play() leaves behind.
  const bool isCelebration = GetState() == round.states.bigWin || GetState() == round.states.jackpot;
  ClassicSlot::play();
  if (isCelebration) reelMachine->normalWin->DirectTotalWinUpdate(slotInfo().WinTotalPayout);
}

// ---- reels ----

const ReelSetData& S056ReelMachine::data() {
  static const ReelSetData data = [] {
    using Board = S056Billboard::States;
    ReelSetData set = classicSet();
    // Diamonds fill the middle three of the nine opening cells. The -1 round them is what number 0
    // of the strip data turns into.
    set.fillers.opens = {-1, -1, -1, diamond, diamond, diamond, -1, -1, -1};
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .wait = 0.1f, .sound = "04_REEL_STOP_STARFORGE.ogg"};
    // Copied from stop, so it has to come after the line that fills stop in.
    set.landSound = set.stop.sound;
    set.loopsSpinSound = true;
    set.frames = {.none = Board::Idle, .spin = Board::Spin};
    set.jackpot = {.symbol = diamond, .least = 6, .countsApart = true};
    set.winSound = set.jackpotSound = "";
    set.counter.place = {0, -180, 0};
    set.counterWait = 0;
    set.buttonBack = {};
    set.bigWin = 2.5f;
    set.jackpotWin = 3;
    return set;
  }();
  return data;
}

void S056ReelMachine::Init(Slot& slot, int index, int payLines) {
  ClassicReelMachine::Init(slot, index, payLines);
  normalWin->SetTotalWinText(textWin, 15);
  textWin->set("0");
  jsonReelStrips = readStrips("Slot{}_Reel_Info", "N", 1);
}

int S056ReelMachine::GetJsonReelStripsSymbolIndex(int jsonData) const {
  // Marks a number without a symbol. It can't be -1, since that is a real result, the one for 0.
  constexpr int none = -2;
  if (jsonData == 10) return SymbolType::Wild;
  // 0 to 8 move down by one, so 6 gives 5, the diamond. 9 and whatever else is left give none.
  return jsonData >= 0 && jsonData <= 8 ? jsonData - 1 : none;
}

// The reels are drums: the further a cell is from the middle row, the flatter it looks.
void S056ReelMachine::step() {
  ClassicReelMachine::step();
  // Height over radius is the sine of the angle on the drum, and the root below is its cosine. A
  // cell one pitch from the middle has 1 / 2.6 = 0.38 and is drawn at about 0.92 of its height.
  // Beyond the radius the root would be of a negative number, so max() makes such cells flat
  // instead.
  const float radius = 2.6f * cellPitch();
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) {
      const float height = (reel->object().position().y + cell->object().position().y) / radius;
      cell->object().setScale({1, std::sqrt(std::max(0.0f, 1 - height * height)), 1});
    }
  }
}

// The next loop in turn, and a more urgent one while the last reel is held.
std::string S056ReelMachine::spinSound() const {
  // The name follows from two fields, so a loop can be stopped by this name only while both are as
  // they were when it started.
  return fmt::format("{}{}_STARFORGE.ogg", reelSpinSoundIndex == 1 ? "08_REEL_START2" : "07_REEL_START1",
                     isPlayRainbowSound ? "EX" : "");
}

void S056ReelMachine::Spin() {
  // Kept over the base call and turned round after it, so the index goes 0, 1, 0 from spin to spin
  // even if the base class sets it.
  const int last = reelSpinSoundIndex;
  ClassicReelMachine::Spin();
  reelSpinSoundIndex = 1 - last;
  textWin->set("0");
}

void S056ReelMachine::releaseNext(KitReel& reel) {
  ClassicReelMachine::releaseNext(reel);
  // Set after the base class has released the reel, so this speed is the one that stays.
  if (SymbolLineEffect && reel.index == 1) reels.back()->speed = 10;
}

void S056ReelMachine::CheckReelLineEffect(int reel) {
  // Reel 1 is the second one; the hope begins when it has landed, and not in a spin that was
  // stopped.
  if (reel != 1 || !SymbolLineEffect || wasStopped()) return;
  // The plain loop has to be stopped before the flag is set, because from then on spinSound()
  // gives the EX name.
  stopSound(spinSound());
  isPlayRainbowSound = true;
  SoundManager::Instance().Play(spinSound(), true);
  using Board = S056Billboard::States;
  // Six diamonds show MayBeSix. Four or five, enough for raisesHope(), show MayBeFive.
  billboard().Show(DiamondSymbolCount() > 5 ? Board::MayBeSix : Board::MayBeFive);
}

// ---- wins ----

// Cherries take wilds along. Diamonds light by themselves.
void S056ReelMachine::CheckWinLine() {
  const bool hasCherry = middle(0) == cherry || middle(1) == cherry || middle(2) == cherry;
  for (int reel = 0; reel < reelCols; ++reel) {
    // Cherry, wild, diamond marks the first two reels and leaves the third. Without a cherry the
    // three stand or fall together: one diamond in the window and none of them is marked.
    WinReelLine[reel] =
        hasCherry ? middle(reel) == cherry || middle(reel) == SymbolType::Wild : DiamondSymbolCount() == 0;
  }
}

void S056ReelMachine::ShowAllWinLineAndSymbol() {
  // The diamonds need a call of their own, since they may lie off the middle row, which is what
  // WinReelLine describes.
  KitReelMachine::ShowWinSymbol(diamond);
  ClassicReelMachine::ShowAllWinLineAndSymbol();
}

void S056ReelMachine::lightWin(bool isBig) {
  if (isBig) playSound("09_HIT_BIGWIN_STARFORGE.mp3");
  const int diamonds = DiamondSymbolCount();
  // Four diamonds give States::Four. None or a single one gives Other, as the win then comes from
  // the middle row.
  billboard().Show(static_cast<S056Billboard::States>(diamonds > 1 ? diamonds : 0));
}

// ---- what they are made of ----

class S056Symbol : public KitSymbol {
 public:
  S056Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look{
        .normalSymbols = 6,
        .acts = {{States::Spin, {on("IsSpin")}}, {States::Off, {on("IsOff")}}, {States::Win, {on("IsWin")}}},
        .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
  // Three diamonds and more shine brighter.
  void ChangeState(States state) override {
    KitSymbol::ChangeState(state);
    if (state != States::Win || !Equals(diamond)) return;
    // The count is that of the whole window, so the cell must hang somewhere below the reel
    // machine.
    if (object().getInParents<S056ReelMachine>()->DiamondSymbolCount() < 3) return;
    // The base class has already switched IsWin on; it goes off before its brighter counterpart
    // comes on.
    off("IsWin").play(*picture());
    on("IsWin2").play(*picture());
  }
};

class S056UiAnimator : public engine::Component {
 public:
  // Registered by name below so that it can be called from outside the code. It undoes the hiding
  // in S056::Init().
  void Show2xBooster() { ProcInGame2xBooster::Show2xBooster(); }
};

static const engine::Class<S056, ClassicSlot> machine("S056");
static const engine::Class<S056ReelMachine, ClassicReelMachine> reelMachine("S056ReelMachine", [](auto& c) {
  c.field("textWin", &S056ReelMachine::textWin);
});
static const engine::Class<S056Symbol, KitSymbol> symbol("S056Symbol");
static const engine::Class<S056Billboard, Look> billboard("S056Billboard");
static const engine::Class<S056UiAnimator> cabinet("S056UiAnimator", [](auto& c) {
  c.method("Show2xBooster", &S056UiAnimator::Show2xBooster);
});

}  // namespace tessarine

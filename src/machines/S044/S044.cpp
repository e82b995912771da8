#include <algorithm>
#include <array>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S044/S044UiAnimator.h"
#include "protocol/IWebResponse.h"
#include "rewards/ProcJackpotInfo.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/ClassicInformation.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

constexpr int heart = SymbolType::Jackpot, freeHeart = 41;  // as it looks in free games
constexpr int jackpotHearts = 9;
constexpr int mostAdded = 3;  // hearts; the slices after it are free games

// ---- what lights up ----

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

// Free games have a line with their number and their total.
class S044UIInformation : public ClassicInformation {
 public:
  void Welcome() override {
    singleLine(welcomeText, 0);
    CheckPressSpinToPlay(true, 5);
  }
  void SpinStarts() override {
    if (!slotInfo().IsRemainFreeGames()) ClassicInformation::SpinStarts();
  }
  void LookUp() { line(aniBlinkText, textBlink, 1, "Look Up!"); }
  void GetFreeCount(int games) { singleLine(fmt::format("YOU WON {} FREE GAMES!", games)); }
  void FreeWin(std::uint64_t win, const std::string& sound) override { UIInformation::FreeWin(win, sound); }
  void SkipFreeWin() override { UIInformation::SkipFreeWin(); }

 protected:
  void writeFreeWin(std::uint64_t coins, bool counts) override { UIInformation::writeFreeWin(coins, counts); }
};

// ---- the machine ----

// Wheel of Hearts: three hearts turn the wheel over the reels. It adds more of them, and nine are the
// jackpot; or it wins free games.
class S044ReelMachine;

class S044 : public ClassicSlot {
 public:
  S044() : ClassicSlot(data()) {}
  static const RoundData& data();
  void destroyed() override;
  WinType GetJackpotType(int hearts) const override {
    return hearts == jackpotHearts ? WinType::Symbol9Jackpot : WinType::Jackpot;
  }
  void OnFreeWinPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;

  void startMusic() override;

 protected:
  int wonMeter() const override;

 private:
  S044ReelMachine& reels() const;
};

class S044ReelMachine : public ClassicReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    ResultReady,
    Result,
    Win,
    WinLine,
    WinLineEnd,
    WinJackpot,
    FreePlay,
    FreeEnd,
    WinBonus,
    ReadyBonus,
    BonusResult,
    ReadyPopup = 1000
  };
  S044ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void Spin() override;
  void layWindow() override;
  float nextWait(int reel) override;
  std::string spinSound() const override { return data().spinSound; }
  void CheckReelLineEffect(int reel) override;
  using ClassicReelMachine::ShowWinSymbol;
  void ShowWinSymbol(const WinLine& line, Symbol::States state) override;
  int gamesWon() const override;
  void endWheel();  // its win has been shown

  engine::Ref<S044UiAnimator> uiAnimator;

 protected:
  void play() override;
  bool fits(int, int) const override { return false; }
  void decide() override;
  void findLines() override;
  void presentBonus() override;
  void presentFreeGames() override;
  void shown(Ready next) override;
  void lightJackpot() override;
  void showLine() override;
  std::uint64_t counted() const override { return slotInfo().WinTotalPayout; }

 private:
  S044UIInformation& bar() const { return static_cast<S044UIInformation&>(machine().ticker()); }
  static bool isHeart(int symbol) { return symbol == heart || symbol == freeHeart; }
  int heartsUpTo(int reel) const;
  bool mayFollow(int reel) const;      // that a third heart may come
  enum Entry { Games, Added, Coins };  // of the answer; missing ones are 0
  std::uint64_t prize(Entry entry) const;
  int GetPickType() const;
  void takePrize();
  void lookUp();
  void showPrize();

  int pickType = -1;  // the slice that the wheel has won, until the next spin
};

const RoundData& S044::data() {
  static const RoundData data = [] {
    using Frame = S044FreeFrame::States;
    RoundData round = classicRound("S044");
    round.normalSymbols = 5;
    round.specialSymbols = {heart, SymbolType::Blank, freeHeart};
    round.replaysPicks = true;
    round.spinSounds = RoundData::Sounds::WithoutAutoPlay;  // free spins too
    round.jackpot.restart = RoundData::Jackpot::Restart::AfterPopup;
    round.freeGames.volume = 0.5f;
    round.freeGames.wait = 0;
    round.freeGames.total = round.freeGames.boostedTotal = 0.7f;
    round.freeGames.celebration = 2;
    round.sign = {{Moment::FreeSpin, Frame::On}, {Moment::Over, Frame::Off}};
    round.afterBigWin = round.afterJackpot = {.words = Rest::Words::YouWon, .showsWin = true};
    return round;
  }();
  return data;
}

S044ReelMachine& S044::reels() const {
  return static_cast<S044ReelMachine&>(*reelMachine);
}

void S044::destroyed() {
  ProcJackpotInfo::is_play = true;  // the wheel may have turned
  ClassicSlot::destroyed();
}

void S044::startMusic() {
  SoundManager::Instance().StopBGM();
  SoundManager::Instance().PlayBGM(free.runs() ? "bgm_freespin.mp3" : "bgm_basic.mp3", 0.5f, true);
}

int S044::wonMeter() const {
  return reelMachine->specialSymbolCount == jackpotHearts ? 0 : -1;
}

void S044::OnFreeWinPopupButton() {
  reels().uiAnimator->BonusGameEnd();
  ClassicSlot::OnFreeWinPopupButton();
}

void S044::OnFinishFreeGames(bool isWin) {
  reels().endWheel();
  if (free.runs()) ticker().InitFreeGames(slotInfo().FreeGamesTotalPayout);
  ClassicSlot::OnFinishFreeGames(isWin);
}

const ReelSetData& S044ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>("S044");
    set.states.stopped = States::ResultReady;
    set.fillers.paid = {0, 1, 2, 3};
    for (const bool inFreeGames : {false, false, true, true})
      set.fillers.plants.push_back({.symbol = inFreeGames ? freeHeart : heart, .inFreeGames = inFreeGames});
    set.fillers.opens = {-1, -1, -1, heart, heart, heart, -1, -1, -1};
    set.teaser.boost = 20;
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop2"};
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    set.frames.bigWin = set.frames.win;
    set.payLines = {.margin = 0.8f};
    set.counter.place = {0, -65, 0};
    set.counterWait = 0.4f;
    set.buttonBack = 0;
    set.bigWin = 1.6f;
    set.saysBigWin = true;
    set.hasCycle = true;
    set.oneLine = set.allLines = 1.6f;
    set.lineSound = ReelSetData::LineSound::Never;
    set.betweenLines = Symbol::States::Hold;
    set.allLit = Symbol::States::On;  // as ShowWinSymbol() leaves them
    set.nothingWon.prompt = 0;
    set.winCounted.showsWin = true;
    return set;
  }();
  return data;
}

// ---- a spin ----

void S044ReelMachine::Spin() {
  if (pickType >= 0) {
    uiAnimator->HideWinSymbol(pickType);
    uiAnimator->BonusGameResult();
    pickType = -1;
  }
  ClassicReelMachine::Spin();
}

int S044ReelMachine::heartsUpTo(int reel) const {
  int hearts = 0;
  for (int row = 0; row < payRows; ++row) {
    for (int i = 0; i <= reel; ++i) hearts += isHeart(window(row, i));
  }
  return hearts;
}

// In free games one heart alone raises no hope.
bool S044ReelMachine::mayFollow(int reel) const {
  return reel < lastReelIndex && heartsUpTo(reel) >= (isFreeSpin() ? 2 : 1);
}

float S044ReelMachine::nextWait(int reel) {
  return mayFollow(reel) ? spinDelay : stopDuration;
}

void S044ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  const int hearts = heartsUpTo(reel);
  const bool isLast = reel == lastReelIndex;
  if ((!isLast && hearts > heartsUpTo(reel - 1)) || hearts > 2) {
    playSound(fmt::format("se_specialstop{}", reel + 1));
    ShowWinSymbol(reel, isFreeSpin() ? freeHeart : heart, Symbol::States::Etc, Symbol::States::Base);
  }
  if (mayFollow(reel)) {
    stopSound("se_rainbow");
    SoundManager::Instance().Play("se_rainbow.mp3", true);
    stopSound(spinSound());
    isPlayRainbowSound = true;
    showFrame(reel, data().frames.none);
    showFrame(reel + 1, data().frames.rainbow);
    for (const auto& other : reels) other->boost = data().teaser.boost;
  } else if (isLast && isPlayRainbowSound) {
    ChangeAllSymbolState(Symbol::States::Base);
    AllChangeReelLineEffect(data().frames.none);
    stopRainbow();
  }
}

// ---- the answer ----

void S044ReelMachine::layWindow() {
  for (int row = 0; isFreeSpin() && row < payRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      if (window(row, reel) == heart) window(row, reel) = freeHeart;
    }
  }
  ClassicReelMachine::layWindow();
}

void S044ReelMachine::decide() {
  ClassicReelMachine::decide();
  specialSymbolCount = heartsUpTo(lastReelIndex);
  if (specialSymbolCount >= 3) winBonus();
}

// A line pays for what its hearts stand for.
void S044ReelMachine::findLines() {
  takeLines([this](int line) {
    int reel = 0;
    const auto symbol = [&] { return window((*PayTable::payLines)(line, reel), reel); };
    while (reel < lastReelIndex && isHeart(symbol())) ++reel;
    return PayTable::Pay(symbol(), reelCols);
  });
}

// ---- what lights up ----

// The entry after the lines stands for the hearts.
void S044ReelMachine::ShowWinSymbol(const WinLine& line, Symbol::States) {
  if (line.Line >= PayTable::payLines->rows()) {
    payLinesPool->HideAll();
    lightJackpot();
    return;
  }
  uiAnimator->HideWinSymbol(pickType);
  for (int reel = 0; reel < reelCols; ++reel) {
    const auto cell = cellAt((*PayTable::payLines)(line.Line, reel), reel);
    cell->ChangeState(cell->Equals(freeHeart) ? Symbol::States::On : Symbol::States::Win);
  }
}

// With those that the wheel has added.
void S044ReelMachine::lightJackpot() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      const auto cell = cellAt(row, reel);
      if (isHeart(window(row, reel))) {
        cell->ChangeState(Symbol::States::Win);
      } else if (!cell->IsWinSymbol()) {
        cell->ChangeState(Symbol::States::Off);
      }
    }
  }
  uiAnimator->ShowWinSymbol(pickType);
}

void S044ReelMachine::showLine() {
  ClassicReelMachine::showLine();
  const auto& shown = reelSetInfo->winLineList;
  const auto last = static_cast<std::size_t>(reelSetInfo->WinLineCount) - 1;
  if (last < shown.size() && shown[last].Line >= PayTable::payLines->rows())
    bar().ShowWinPayLine("Any {0} Win {1}", specialSymbolCount, prize(Coins), 6, true);
}

// ---- the wheel ----

void S044ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::ResultReady: {
      const bool isFull = heartsUpTo(lastReelIndex) > heartsUpTo(lastReelIndex - 1);
      if (WaitForSeconds(!slotInfo().IsWinBonusGames ? 0 : isFull ? 0.5f : 0.3f)) ChangeState(States::Result);
      break;
    }
    case States::WinBonus:
      if (WaitForSeconds(1.6f)) ChangeState(States::ReadyBonus);
      break;
    case States::ReadyBonus:
      if (pickType >= 0) lookUp();
      break;
    case States::BonusResult:
      if (WaitForSeconds(14)) showPrize();
      break;
    case States::FreePlay:
      if (!WaitForSeconds(1.5f)) return;
      machine().showSign(RoundData::Moment::FreeSpin);
      machine().ticker().CountFreeGame(slotInfo().FreeGamesCount);
      ChangeState(States::Ready);
      machine().free.goOn();
      break;
    case States::FreeEnd:
      if (WaitForSeconds(1)) ClassicReelMachine::shown(Ready::FeatureOver);
      break;
    default:
      ClassicReelMachine::play();
  }
}

void S044ReelMachine::presentBonus() {
  SlotInfo& info = slotInfo();
  playSound("se_bonuswin");
  SoundManager::Instance().StopBGM();
  SoundManager::Instance().PlayBGM("bgm_bonus.mp3", 0.7f, true);
  PaylineReset();
  ChangeWinSymbol(Symbol::States::Base);
  AllChangeReelLineEffect(data().frames.win);
  lightJackpot();
  info.IsWinBonusGames = false;
  info.IsRemainBonusGames(true);
  ProcJackpotInfo::is_play = false;
  ResetTimer();
  ChangeState(States::WinBonus);
  DataManager::Instance().pickInfo->dividendList.clear();
  askPick(machine(), Ask::PickEx2, {this, [this](IWebResponse&) { takePrize(); }}, {this, [this] {
                                                                                      showPickError();
                                                                                      takePrize();
                                                                                    }});
}

std::uint64_t S044ReelMachine::prize(Entry entry) const {
  const auto& list = DataManager::Instance().pickInfo->dividendList;
  return entry < list.size() ? list[entry] : 0;
}

// 0 for what is on no slice.
int S044ReelMachine::GetPickType() const {
  using Slices = std::array<std::uint64_t, 3>;
  const Slices slices = isFreeSpin() ? Slices{2, 3, 5} : Slices{5, 10, 15};
  const auto games = std::find(slices.begin(), slices.end(), prize(Games));
  if (games != slices.end()) return mostAdded + 1 + static_cast<int>(games - slices.begin());
  return prize(Games) == 0 && prize(Added) <= mostAdded ? static_cast<int>(prize(Added)) : 0;
}

int S044ReelMachine::gamesWon() const {
  return pickType > mostAdded ? static_cast<int>(prize(Games)) : 0;
}

// It is counted apart from what the lines have won.
void S044ReelMachine::takePrize() {
  slotInfo().WinTotalPayout = 0;
  slotInfo().WinTotalPayout2 = 0;
  pay(static_cast<double>(prize(Coins)));
  pickType = GetPickType();
}

void S044ReelMachine::lookUp() {
  bar().LookUp();
  ChangeWinSymbol(Symbol::States::Base);
  if (pickType <= mostAdded) specialSymbolCount += pickType;
  uiAnimator->BonusGameStart(pickType);
  ChangeState(States::BonusResult);
}

void S044ReelMachine::showPrize() {
  ProcJackpotInfo::is_play = true;
  ChangeState(States::Ready);
  lightJackpot();
  if (gamesWon() > 0) winFreeGames();
  if (!isFreeSpin()) reelSetInfo->winLineList.push_back({PayTable::payLines->rows(), 0, 0});
  const bool isJackpot = specialSymbolCount >= jackpotHearts;
  if (isJackpot || gamesWon() == 0) uiAnimator->JackpotWin(specialSymbolCount, true);
  if (isJackpot) {
    reelSetInfo->SpecialSymbolCount = specialSymbolCount;
    presentJackpot();
  } else if (!isFreeSpin() && gamesWon() == 0 && winType() > WinType::Win) {
    slotInfo().IsGreaterThanWin = true;
    bar().Congratulations(0);
    ResetTimer();
    ChangeState(States::Win);
  } else {
    countWin();
  }
}

void S044ReelMachine::endWheel() {
  SlotInfo& info = slotInfo();
  if (!info.IsRemainBonusGames()) return;
  info.IsRemainBonusGames(false);
  info.WinTotalPayout = reelSetInfo->WinPayout;
  uiAnimator->JackpotWin(specialSymbolCount, false);
  static_cast<S044&>(machine()).startMusic();
}

void S044ReelMachine::shown(Ready next) {
  endWheel();
  if (presentNext()) return;
  if (!isFreeSpin()) {
    ClassicReelMachine::shown(next);
    return;
  }
  ResetTimer();
  ChangeState(States::FreeEnd);
}

// ---- free games ----

void S044ReelMachine::presentFreeGames() {
  if (!isFreeSpin()) {
    machine().free.start(gamesWon(), reelSetInfo->WinPayout);
    static_cast<S044&>(machine()).startMusic();
  }
  bar().GetFreeCount(gamesWon());
  ChangeAllSymbolState(Symbol::States::Base);
  ResetTimer();
  ChangeState(States::FreePlay);
}

static const engine::Class<S044, ClassicSlot> root("S044");
static const engine::Class<S044ReelMachine, ClassicReelMachine> reelMachine("S044ReelMachine", [](auto& c) {
  c.field("uiAnimator", &S044ReelMachine::uiAnimator);
});
static const engine::Class<S044Symbol, KitSymbol> symbol("S044Symbol");
static const engine::Class<S044FreeFrame, Look> freeFrame("S044FreeFrame");
static const engine::Class<S044UIInformation, ClassicInformation> bar("S044UIInformation");

}  // namespace tessarine

/*
 * Runs the bonus wheel from the swipe to the payment. Activate asks the server for the prize, and
 * the answer unlocks the swipe; OnScrollSpin then picks a slice with that prize and starts
 * SpinWheel. When the wheel stands still, step shows the win for a while and award pays it, after
 * which the reels take over again through their Activate. The timer, the state and wheelPieceInfo
 * are shared by these steps, so their order matters.
 */
#include "machines/S001/S001WheelMachine.h"

#include <algorithm>
#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S001/S001.h"
#include "machines/S001/S001NeonsignEffect.h"
#include "machines/S001/S001ReelMachine.h"
#include "machines/S001/S001UIInformation.h"
#include "machines/S001/S001WheelIndicator.h"
#include "machines/S001/S001WheelPiece.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "slot/PickInfo.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/WinRange.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {

using Sign = S001NeonsignEffect::States;

namespace {

// The 24 slices of the list fill the circle: 24 * 15 = 360.
constexpr float slice = 15;  // degrees

// Place, prize and colour. The two slices of a jackpot stand side by side in this list.
constexpr WheelPieceInfo slices[] = {
    {13, 1500, 2}, {19, 1200, 3}, {7, 1000, 3}, {16, 900, 4}, {3, 800, 4},  {4, 700, 5},
    {17, 600, 5},  {11, 550, 6},  {23, 500, 6}, {8, 450, 7},  {21, 400, 7}, {22, 380, 8},
    {18, 350, 8},  {6, 300, 8},   {9, 250, 9},  {14, 200, 9}, {2, 180, 9},  {12, 150, 10},
    {24, 100, 10}, {1, 1, 1},     {10, 2, 1},   {20, 2, 1},   {5, 3, 1},    {15, 3, 1},
};

// What the pictures of the prizes show, in their order.
constexpr int prizes[] = {100, 150, 180, 200, 250, 300,  350,  380,  400, 450, 500,
                          550, 600, 700, 800, 900, 1000, 1200, 1500, 1,   2,   3};

std::size_t pictureOf(int prize) {
  // The position in the list is the picture's index: 100 gives 0 and 1 gives 19. An unlisted prize
  // gives 22, one past the end, so a new prize needs an entry here.
  return static_cast<std::size_t>(std::find(std::begin(prizes), std::end(prizes), prize) -
                                  std::begin(prizes));
}

S001UIInformation& ticker(const S001& root) {
  return static_cast<S001UIInformation&>(root.ticker());
}

}  // namespace

void S001WheelMachine::started() {
  // No swiping until the server has answered.
  scrollrect->setActive(false);
}

void S001WheelMachine::Init(S001& root) {
  s001 = &root;
  fingerAnimation->setActive(false);
  wheelPieceInfoList.assign(std::begin(slices), std::end(slices));
  for (std::size_t k = 0; k < wheelPieceInfoList.size(); ++k) {
    WheelPieceInfo& info = wheelPieceInfoList[k];
    // Pieces are added in the list's order, so this index finds a slice's piece again later.
    info.PieceIndex = static_cast<int>(k);
    spawn(wheelPieceBackClone->object(), goWheelBack.get())->setAngle(slice * static_cast<float>(k));
    const auto piece = spawn(wheelPieceClone->object(), tfWheelPieces.get())->get<S001WheelPiece>();
    // Places count from 1, so the 1500 at place 13 stands at 180 degrees. The backgrounds just go
    // round in order.
    piece->object().setAngle(slice * static_cast<float>(info.Index - 1));
    piece->Set(arrSpriteColorBg.at(static_cast<std::size_t>(info.Color - 1)),
               arrSpriteNum.at(pictureOf(info.Value)), info.isJackpot());
    wheelPieceList.push_back(piece);
  }
}

// ---- before the swipe ----

void S001WheelMachine::Activate() {
  // Clears what an earlier bonus left, including the winning marks on the pieces.
  rest();
  SoundManager::Instance().StopBGM();
  SoundManager::Instance().PlayBGM("bgm_wheelbonus.mp3", 0.6f, true);
  fingerAnimation->setActive(true);
  // A full bar means no pull yet, that is, a power of 0.
  scrollbar->size = 1;
  // The finger is shown already, but the wheel stays locked until the answer; a failure goes to
  // giveUp.
  askPick(*s001, Ask::Pick, {this, &S001WheelMachine::OnSpinResponseSuccess},
          {this, &S001WheelMachine::giveUp});
}

void S001WheelMachine::OnSpinResponseSuccess(IWebResponse&) {
  // The permit for one spin, which OnScrollSpin takes back.
  isStartWheelBonus = true;
  scrollrect->setActive(true);
  LightOnOff(true);
}

const WheelPieceInfo* S001WheelMachine::FindWheelPieceInfo() const {
  const PickInfo& pick = *DataManager::Instance().pickInfo;
  const bool isJackpot = pick.Jackpot != 0;
  // Without a jackpot or a dividend there is nothing to look for; the caller takes null as a
  // reason to give up.
  if (!isJackpot && pick.dividendList.empty()) return nullptr;
  const auto prize =
      isJackpot ? static_cast<std::uint64_t>(std::max(0, pick.Jackpot - 99)) : pick.dividendList.front();
  const auto found =
      std::find_if(wheelPieceInfoList.begin(), wheelPieceInfoList.end(), [&](const auto& info) {
        return static_cast<std::uint64_t>(info.Value) == prize && info.isJackpot() == isJackpot;
      });
  if (found == wheelPieceInfoList.end()) return nullptr;
  // Prizes 2 and 3 have two slices each and prize 1 has one. The search finds the first of a pair,
  // and the step of 0 or 1 relies on the second coming right after it in the list.
  const bool hasTwin = isJackpot && prize > 1;
  return &*found + (hasTwin ? engine::Random::below(2) : 0);
}

void S001WheelMachine::OnScrollSpin() {
  if (isSpinning || !isStartWheelBonus) return;
  const float power = 1 - scrollbar->size;
  // A slight touch isn't a swipe and leaves the permit in place for another try.
  if (power < 0.06f) return;
  // Taken back at once, so that further scroll events can't start a second spin.
  isStartWheelBonus = false;
  fingerAnimation->setActive(false);
  stopSound("se_arrow");
  wheelPieceInfo = FindWheelPieceInfo();
  if (!wheelPieceInfo) {
    giveUp();
    return;
  }
  // Cut down to whole turns, so the power doesn't shift the slice: 0.5 gives 1000, then 2 * 360 =
  // 720.
  const int whole = static_cast<int>(power * 2000) / 360 * 360;
  // The slice decides the rest: place 13 gives 243 to 253 degrees. The spread stays below the 15
  // degrees of a slice, so the stop varies without leaving it.
  const int rest = 48 + engine::Random::below(11) + 15 * wheelPieceInfo->Index;
  // A pull of 0.5 turns for 11 seconds, a full one for 16.
  run(SpinWheel(power * 10 + 6, static_cast<float>(whole + rest)));
}

// The prize is booked already; the wheel just can't show it.
void S001WheelMachine::giveUp() {
  showPickError();
  s001->reels().HideWheelBonusAndReelEffect();
  // The wheel is put to rest before the reels carry on with the round.
  Deactivate();
  s001->reels().Activate();
}

// ---- turning ----

engine::Routine S001WheelMachine::SpinWheel(float duration, float targetAngle) {
  LightOnOff(false);
  s001->sign().Show(Sign::BonusSpin);
  ticker(*s001).WheelActivated();
  isSpinning = true;
  ChangeState(State::Spin);

  const float start = goWheelFront->angle(), backStart = goWheelBack->angle();
  bool nearsEnd = false;
  for (float t = 0; t < duration; t += engine::Clock::delta()) {
    // As the curve goes from 0 to 1, the angle goes from start to -targetAngle. With a start of
    // -10 and a target of 963, the way is 953 and ends at -963.
    const float angle = start - aniFrontCurve.at(t / duration) * (targetAngle + start);
    goWheelFront->setAngle(angle);
    // Rounding down keeps the slices on both sides of zero apart: -7 degrees is slice -1 and 7 is
    // slice 0.
    indicator->touch(static_cast<int>(std::floor(angle / slice)));
    const float half = duration / 2;
    // The back disc covers its way in half the time and then stands still.
    if (t < half) goWheelBack->setAngle(backStart - aniFrontCurve.at(t / half) * (targetAngle + backStart));
    // Once, when four seconds are left, the music gives way to the closing sound.
    if (!nearsEnd && duration - t <= 4) {
      nearsEnd = true;
      SoundManager::Instance().StopBGM();
      playSound("se_last");
    }
    co_await engine::nextFrame();
  }
  // The last frame falls short of the full duration, so the exact end is set here.
  goWheelFront->setAngle(-targetAngle);

  stopSound("se_pin");
  playSound("se_cheer");
  ShowWinEffect();
  // The timer is reset before the state changes, so that the win is shown for its full two
  // seconds.
  timer = 0;
  s001->sign().Show(Sign::BigWin);
  ChangeState(State::Win);
}

void S001WheelMachine::ShowWinEffect() {
  for (std::size_t k = 0; k < wheelPieceList.size(); ++k) {
    wheelPieceList[k]->SetWin(static_cast<int>(k) == wheelPieceInfo->PieceIndex);
    wheelPieceList[k]->LightOnOff(true);
  }
}

void S001WheelMachine::LightOnOff(bool isOnOff) {
  for (const auto& piece : wheelPieceList) piece->LightOnOff(isOnOff);
}

// ---- states ----

bool S001WheelMachine::over(float seconds) {
  // One timer serves all the waits; it starts again from zero when a wait is over, ready for the
  // next state.
  timer += engine::Clock::delta();
  if (timer < seconds) return false;
  timer = 0;
  return true;
}

void S001WheelMachine::step() {
  switch (state) {
    case State::None:
      if (scrollrect->object().active()) {  // the wheel gives way to the finger
        // A bar of size 0.8 turns the wheel by 2 degrees a step, one way when its value is 0 and
        // the other way otherwise.
        goWheelFront->turn((1 - scrollbar->size) * (scrollbar->value == 0 ? 10.0f : -10.0f));
      }
      break;
    case State::Spin:
      // SpinWheel does the turning and leaves this state itself.
      break;
    case State::Win:
      if (!over(2)) break;
      wheelPieceList[static_cast<std::size_t>(wheelPieceInfo->PieceIndex)]->WinEffectOff();
      if (wheelPieceInfo->isJackpot()) {
        s001->ticker().Jackpot();
      } else {
        s001->ticker().Congratulations(0);
      }
      ChangeState(State::WinEffect);
      break;
    case State::WinEffect:
      if (over(2)) award();
      break;
    case State::End:
      // After a popup the wheel rests by itself a second later. A plain win is ended by the
      // callback that award gives it.
      if (isCelebrated && over(1)) Deactivate();
      break;
  }
}

void S001WheelMachine::award() {
  constexpr WinType jackpots[] = {WinType::GrandJackpot, WinType::MajorJackpot, WinType::MinorJackpot};
  SlotInfo& info = slotInfo();
  S001ReelMachine& reels = s001->reels();
  reels.HideWheelBonusAndReelEffect();

  // An ordinary prize is a multiple of the bet; a jackpot replaces it with an amount in coins.
  std::uint64_t amount = static_cast<std::uint64_t>(wheelPieceInfo->Value);
  WinType type = WinRange::CheckWin(wheelPieceInfo->Value);
  if (wheelPieceInfo->isJackpot()) {
    // Prize 1 is meter 0, the grand jackpot, and prize 3 is meter 2, the minor one.
    const int meter = wheelPieceInfo->Value - 1;
    // Read before the meter is restarted below, or the player would be paid the new base amount.
    amount = info.GetTotalJackpot(meter);
    info.IsWinJackpot = true;
    type = jackpots[meter];
    const std::uint64_t restarted = info.UpdateBaseJackpot(meter);
    const auto place = static_cast<std::size_t>(meter);
    if (place < s001->arrUIJackpot.size()) s001->arrUIJackpot[place]->SetNumber(restarted);
  }
  isCelebrated = type > WinType::BonusWin;
  // Changed before anything is shown, so that the next step doesn't pay again.
  ChangeState(State::End);
  Debug::LogFormat("S001WheelMachine.Update():: winType={}, Bet={}, Dividend={}", static_cast<int>(type),
                   info.Bet, amount);
  // A prize of 500 at a bet of 200 books 100000; a jackpot is booked as it is.
  s001->winOffLine(wheelPieceInfo->isJackpot() ? amount : amount * info.Bet);
  if (isCelebrated) {
    // Closing the popup hands back to the reels, so nothing more is to be done here.
    GUIManager::Instance().ShowWinPopup(type, info.Bet, amount, {&reels, &S001ReelMachine::Activate}, true);
    return;
  }
  s001->uiNumber->UpdateWinCredits("se_wincount");
  s001->reels().normalWin->ShowWin(amount * info.Bet,
                                   {this,
                                    [this] {
                                      // A plain win has no popup, so the end of its counting
                                      // brings the reels back and puts the wheel to rest.
                                      s001->reels().Activate();
                                      Deactivate();
                                    }},
                                   {s001->uiNumber.get(), &UINumber::UpdateWinCreditsSkip}, {}, 1.6f, 15);
}

void S001WheelMachine::rest() {
  ChangeState(State::None);
  for (const auto& piece : wheelPieceList) piece->Reset();
  // Both have to be cleared, or the next bonus would refuse the swipe or accept it before the
  // answer.
  isSpinning = isStartWheelBonus = false;
  scrollrect->setActive(false);
}

void S001WheelMachine::Deactivate() {
  rest();
  // The jackpot flag set by award ends with the bonus and mustn't reach the next round.
  slotInfo().IsWinJackpot = false;
  s001->sign().Show(Sign::None);
}

static const engine::Class<S001WheelMachine> declared("S001WheelMachine", [](auto& c) {
  c.field("wheelPieceClone", &S001WheelMachine::wheelPieceClone);
  c.field("wheelPieceBackClone", &S001WheelMachine::wheelPieceBackClone);
  c.field("goWheelBack", &S001WheelMachine::goWheelBack);
  c.field("goWheelFront", &S001WheelMachine::goWheelFront);
  c.field("tfWheelPieces", &S001WheelMachine::tfWheelPieces);
  c.field("fingerAnimation", &S001WheelMachine::fingerAnimation);
  c.field("scrollrect", &S001WheelMachine::scrollrect);
  c.field("scrollbar", &S001WheelMachine::scrollbar);
  c.field("indicator", &S001WheelMachine::indicator);
  c.field("aniFrontCurve", &S001WheelMachine::aniFrontCurve);
  c.field("arrSpriteColorBg", &S001WheelMachine::arrSpriteColorBg);
  c.field("arrSpriteNum", &S001WheelMachine::arrSpriteNum);
  // Registered by name so that the scene can call it; nothing in the class does.
  c.method("OnScrollSpin", &S001WheelMachine::OnScrollSpin);
});

}  // namespace tessarine

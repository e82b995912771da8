/*
 * Runs the bonus wheel from the request for the prize to the return to the reels. Activate asks
 * the server, and its answer opens the swipe area; OnScrollSpin then looks up the slice and starts
 * SpinWheel, which turns the wheel there and hands over to step. From then on step times the
 * states Win, WinEffect and End, and calls award on the way. wheelPieceInfo is chosen at the swipe
 * and has to stay set until the prize is paid, since step and award read it. Each way back needs
 * both Deactivate here and Activate of the reels.
 */
#include "machines/wheel/WheelMachine.h"

#include <algorithm>
#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/wheel/WheelIndicator.h"
#include "machines/wheel/WheelPiece.h"
#include "machines/wheel/WheelReelMachine.h"
#include "machines/wheel/WheelSlot.h"
#include "machines/wheel/WheelUIInformation.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "slot/PickInfo.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UIWin.h"
#include "slot/WinRange.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {

using Sign = WheelNeonsignEffect::States;

namespace {

// The 24 places share a full turn: 360 / 24 = 15.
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

// 100 gives 0, 1500 gives 18 and the jackpots 1 to 3 give 19 to 21. A prize that isn't listed
// gives 22, one past the end, so a new slice needs its prize in the list too.
std::size_t pictureOf(int prize) {
  return static_cast<std::size_t>(std::find(std::begin(prizes), std::end(prizes), prize) -
                                  std::begin(prizes));
}

}  // namespace

void WheelMachine::started() {
  scrollrect->setActive(false);
}

const WheelData::Turning& WheelMachine::data() const {
  return slot->data.wheel;
}

// Jackpots keep their own colour either way. With two colours, even places take picture 1 and odd
// ones picture 2: place 13 gives 1 + 1 = 2.
int WheelMachine::back(const WheelPieceInfo& info) const {
  return data().hasManyColors || info.isJackpot() ? info.Color - 1 : 1 + info.Index % 2;
}

void WheelMachine::Init(WheelSlot& root) {
  slot = &root;
  fingerAnimation->setActive(false);
  wheelPieceInfoList.assign(std::begin(slices), std::end(slices));
  for (int k = 0; k < data().plates; ++k) {
    spawn(*wheelPieceBackClone, goWheelBack.get())->setAngle(slice * static_cast<float>(k));
  }
  int place = 0;
  // Pieces are made in the order of the list, not of the wheel, so PieceIndex also finds a slice's
  // piece in wheelPieceList. The angle comes from Index: place 13 stands at 15 * 12 = 180 degrees.
  for (WheelPieceInfo& info : wheelPieceInfoList) {
    info.PieceIndex = place++;
    const auto piece = spawn(wheelPieceClone->object(), tfWheelPieces.get())->get<WheelPiece>();
    piece->object().setAngle(slice * static_cast<float>(info.Index - 1));
    piece->Set(arrSpriteColorBg.at(back(info)), arrSpriteNum.at(pictureOf(info.Value)), info.isJackpot());
    wheelPieceList.push_back(piece);
  }
}

// ---- before the swipe ----

void WheelMachine::Activate() {
  rest();
  playMusic({"bgm_wheelbonus.mp3", 0.6f});
  fingerAnimation->setActive(true);
  // A bar of full size means no pull, since step and OnScrollSpin both read 1 - size.
  scrollbar->size = 1;
  askPick(*slot, Ask::Pick, {this, &WheelMachine::OnSpinResponseSuccess}, {this, &WheelMachine::giveUp});
}

void WheelMachine::OnSpinResponseSuccess(IWebResponse&) {
  isStartWheelBonus = true;
  scrollrect->setActive(true);
  LightOnOff(true);
}

const WheelPieceInfo* WheelMachine::FindWheelPieceInfo() const {
  const PickInfo& pick = *DataManager::Instance().pickInfo;
  const bool isJackpot = pick.Jackpot != 0;
  if (!isJackpot && pick.dividendList.empty()) return nullptr;
  // The codes 100, 101 and 102 become the values 1, 2 and 3. Lower ones end at 0, which no slice
  // has.
  const auto prize =
      isJackpot ? static_cast<std::uint64_t>(std::max(0, pick.Jackpot - 99)) : pick.dividendList.front();
  const auto found =
      std::find_if(wheelPieceInfoList.begin(), wheelPieceInfoList.end(), [&](const auto& info) {
        // Both have to match, or a dividend of 2 would find the slice of a jackpot.
        return static_cast<std::uint64_t>(info.Value) == prize && info.isJackpot() == isJackpot;
      });
  if (found == wheelPieceInfoList.end()) return nullptr;
  // Jackpots 2 and 3 have two slices each, and the second is found one place further on, so the
  // pairs must stay together in the list.
  const bool hasTwin = isJackpot && prize > 1;
  return &*found + (hasTwin ? engine::Random::below(2) : 0);
}

void WheelMachine::OnScrollSpin() {
  if (isSpinning || !isStartWheelBonus) return;
  const float power = 1 - scrollbar->size;
  // Too weak a pull changes nothing yet, so the player can go on swiping.
  if (power < 0.06f) return;
  isStartWheelBonus = false;
  fingerAnimation->setActive(false);
  stopSound("se_arrow");
  wheelPieceInfo = FindWheelPieceInfo();
  if (!wheelPieceInfo) {
    giveUp();
    return;
  }
  // Only full turns are added, so the swipe can't change the prize: a power of 0.5 gives 1000 /
  // 360 = 2 turns, or 720 degrees, in 0.5 * 10 + 6 = 11 seconds.
  const int whole = static_cast<int>(power * 2000) / 360 * 360;
  // With 5 this is -5 to 5 degrees. It must stay below half a slice, 7.5 degrees, or the pointer
  // would rest on a neighbour.
  const int play = engine::Random::below(2 * data().play + 1) - data().play;
  const float target = slice * static_cast<float>(wheelPieceInfo->Index - 1);
  // The wheel ends at the negative of this angle. Place 13 with two turns and no play gives 180 +
  // 720 + 68 = 968, so the slice rests at 180 - 968 = -788, which is the pointer's -68 less two
  // turns.
  run(SpinWheel(power * 10 + 6, target + static_cast<float>(whole + play) - data().pointer));
}

// The prize is booked already; the wheel just can't show it.
void WheelMachine::giveUp() {
  showPickError();
  slot->reels().HideWheelBonusAndReelEffect();
  Deactivate();
  slot->reels().Activate();
}

// ---- turning ----

engine::Routine WheelMachine::SpinWheel(float duration, float targetAngle) {
  LightOnOff(false);
  slot->neonsignEffect->Show(Sign::BonusSpin);
  slot->ticker().WheelActivated();
  isSpinning = true;
  ChangeState(State::Spin);

  playSound(data().sound);
  const float start = goWheelFront->angle(), backStart = goWheelBack->angle();
  const float backTime = duration * data().plateTime;
  bool nearsEnd = false;
  for (float t = 0; t < duration; t += engine::Clock::delta()) {
    // Where the curve is 0 this is the start, where it is 1 it is -targetAngle, whatever angle the
    // wheel had before.
    const float angle = start - aniFrontCurve.at(t / duration) * (targetAngle + start);
    goWheelFront->setAngle(angle);
    // The rounded number changes halfway between the middles of two slices, just where their edge
    // passes the pointer.
    indicator->touch(static_cast<int>(std::lround((angle - data().pointer) / slice)));
    // With a plateTime of 0.5 the plates reach the end of the curve at half time. After that it is
    // read beyond 1 and has to hold its last value for them to stand still.
    goWheelBack->setAngle(backStart - aniFrontCurve.at(t / backTime) * (targetAngle + backStart));
    if (!nearsEnd && duration - t <= 4) {
      nearsEnd = true;
      stopMusic();
      playSound("se_last");
    }
    co_await engine::nextFrame();
  }
  // The loop leaves before t reaches the duration, so the last frame was still short of the goal.
  goWheelFront->setAngle(-targetAngle);

  stopSound("se_pin");
  stopSound(data().sound);
  playSound("se_cheer");
  ShowWinEffect();
  // over adds to whatever the timer holds, so Win has to begin at 0.
  timer = 0;
  slot->neonsignEffect->Show(Sign::BigWin);
  ChangeState(State::Win);
}

void WheelMachine::ShowWinEffect() {
  for (std::size_t k = 0; k < wheelPieceList.size(); ++k) {
    wheelPieceList[k]->SetWin(static_cast<int>(k) == wheelPieceInfo->PieceIndex);
    wheelPieceList[k]->LightOnOff(true);
  }
}

void WheelMachine::LightOnOff(bool isOnOff) {
  for (const auto& piece : wheelPieceList) piece->LightOnOff(isOnOff);
}

// ---- states ----

bool WheelMachine::over(float seconds) {
  // Call it once a frame and from one state only: each call adds a frame's time, and the one that
  // returns true clears the timer for the next state.
  timer += engine::Clock::delta();
  if (timer < seconds) return false;
  timer = 0;
  return true;
}

void WheelMachine::step() {
  switch (state) {
    case State::None:
      if (scrollrect->object().active()) {  // the wheel gives way to the finger
        const float pull = (1 - scrollbar->size) * (scrollbar->value == 0 ? 1.0f : -1.0f);
        goWheelFront->turn(pull * data().drag);
        goWheelBack->turn(pull * data().plateDrag);
      }
      break;
    case State::Spin:
      break;
    case State::Win:
      if (!over(2)) break;
      wheelPieceList[wheelPieceInfo->PieceIndex]->WinEffectOff();
      if (wheelPieceInfo->isJackpot()) {
        slot->ticker().Jackpot();
      } else {
        slot->ticker().Congratulations(0);
        if (data().countsAtOnce) {
          slot->uiWinPopup->ShowWin(WinType::Win, slotInfo().Bet,
                                    static_cast<std::uint64_t>(wheelPieceInfo->Value), "se_wincount", {}, 10);
        }
      }
      ChangeState(State::WinEffect);
      break;
    case State::WinEffect:
      if (over(myInfo().UseItemBooster() ? data().boostedPrize : data().prize)) award();
      break;
    case State::End:
      // If neither holds, the callback in award ends the bonus once the coins are counted, and
      // this state just waits.
      if (!(isCelebrated || data().countsAtOnce) || !over(1)) break;
      Deactivate();
      // A popup calls Activate itself when it closes, so it mustn't happen here as well.
      if (!isCelebrated) slot->reels().Activate();
      break;
  }
}

void WheelMachine::award() {
  constexpr WinType jackpots[] = {WinType::GrandJackpot, WinType::MajorJackpot, WinType::MinorJackpot};
  SlotInfo& info = slotInfo();
  WheelReelMachine& reels = slot->reels();
  reels.HideWheelBonusAndReelEffect();

  std::uint64_t amount = static_cast<std::uint64_t>(wheelPieceInfo->Value);
  WinType type = WinRange::CheckWin(wheelPieceInfo->Value);
  if (wheelPieceInfo->isJackpot()) {
    const int meter = wheelPieceInfo->Value - 1;
    // This has to be read before UpdateBaseJackpot changes the meter. Value 1 belongs to meter 0.
    amount = info.GetTotalJackpot(meter);
    info.IsWinJackpot = true;
    type = jackpots[meter];
    const std::uint64_t restarted = info.UpdateBaseJackpot(meter);
    const auto place = static_cast<std::size_t>(meter);
    if (place < slot->arrUIJackpot.size()) slot->arrUIJackpot[place]->SetNumber(restarted);
  }
  isCelebrated = type > WinType::BonusWin;
  ChangeState(State::End);
  Debug::LogFormat("{}WheelMachine.Update():: winType={}, Bet={}, Dividend={}", slot->round.code,
                   static_cast<int>(type), info.Bet, amount);
  // A jackpot is a full amount, the others are multiples: 500 at a bet of 20 pays 10000.
  slot->winOffLine(wheelPieceInfo->isJackpot() ? amount : amount * info.Bet);
  if (isCelebrated) {
    slot->uiWinPopup->HideWinPopup();  // a doubled prize takes its time
    GUIManager::Instance().ShowWinPopup(type, info.Bet, amount, {&reels, &WheelReelMachine::Activate}, true);
    return;
  }
  // step has shown the coins already and brings the reels back from End.
  if (data().countsAtOnce) return;
  slot->uiNumber->UpdateWinCredits("se_wincount");
  slot->reels().normalWin->ShowWin(amount * info.Bet,
                                   {this,
                                    [this] {
                                      slot->reels().Activate();
                                      Deactivate();
                                    }},
                                   {slot->uiNumber.get(), &UINumber::UpdateWinCreditsSkip}, {}, 1.6f, 15);
}

// The wheel keeps its angle, and the next spin sets out from there.
void WheelMachine::rest() {
  ChangeState(State::None);
  for (const auto& piece : wheelPieceList) piece->Reset();
  isSpinning = isStartWheelBonus = false;
  scrollrect->setActive(false);
}

void WheelMachine::Deactivate() {
  rest();
  slotInfo().IsWinJackpot = false;
  slot->neonsignEffect->Show(Sign::None);
}

static const engine::Class<WheelMachine> declared("WheelMachine", [](auto& c) {
  c.field("wheelPieceClone", &WheelMachine::wheelPieceClone);
  c.field("wheelPieceBackClone", &WheelMachine::wheelPieceBackClone);
  c.field("goWheelBack", &WheelMachine::goWheelBack);
  c.field("goWheelFront", &WheelMachine::goWheelFront);
  c.field("tfWheelPieces", &WheelMachine::tfWheelPieces);
  c.field("fingerAnimation", &WheelMachine::fingerAnimation);
  c.field("animator", &WheelMachine::animator);
  c.field("scrollrect", &WheelMachine::scrollrect);
  c.field("scrollbar", &WheelMachine::scrollbar);
  c.field("indicator", &WheelMachine::indicator);
  c.field("aniFrontCurve", &WheelMachine::aniFrontCurve);
  c.field("arrSpriteColorBg", &WheelMachine::arrSpriteColorBg);
  c.field("arrSpriteNum", &WheelMachine::arrSpriteNum);
  c.method("OnScrollSpin", &WheelMachine::OnScrollSpin);
});

}  // namespace tessarine

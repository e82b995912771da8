/*
 * Lets eight bubbles with prizes circle, bursts six of them and brings the last two to the middle,
 * one of which holds the prize that is paid. GameUpdate starts the routine WitchSpin and then
 * idles in Spin; the routine directs the bubbles by its own waits and sets Result when it is done,
 * after which GameUpdate shows and pays the win. Each WitchCredit moves itself in step and is
 * steered through StartSpin, SetSpeed, SpinIn and Bome, in that order. WinIndex, set by the
 * routine, tells GameUpdate which bubble to show as the winner.
 */
#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Draw.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "machines/S004/bonus/S004Values.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// A bubble from the witch's brew, with a prize in it. It circles round the middle of its parent.
class WitchCredit : public engine::Component {
 public:
  void StartSpin(std::uint64_t Dividend);
  void step() override;
  void SetSpeed(float speed);
  void SpinIn() { isLastSpin = true; }  // to the middle
  void Bome();
  void ShowWinAnimation() { ani->play("CreditWin"); }
  float GetAngle() const { return angle / 360; }  // in turns
  void SetCredit(std::uint64_t credit) { uiTextMesh->set(std::to_string(credit)); }

  engine::Ref<engine::ClipPlayer> ani;
  engine::Ref<engine::Text> uiTextMesh;

 private:
  static constexpr float MAXRADIUS = 165;
  float angle = 0, radius = 0;  // 0 degrees is the top, 90 the right
  float from_ = 0, to_ = 0;     // degrees a second, before and after the speed has changed
  float sinceSpeed_ = 0;        // did; it takes a second
  bool isSpin = false, isLastSpin = false;
};

void WitchCredit::StartSpin(std::uint64_t Dividend) {
  playSound("se_bubblestart");
  uiTextMesh->set(Util::ShortFormatNumber(Dividend * slotInfo().Bet, 4));
  // With both speeds equal the ramp in step has no effect, and the bubble keeps to 90 degrees a
  // second.
  angle = 180, radius = MAXRADIUS, from_ = to_ = 90;
  isSpin = isLastSpin = false;
  object().setPosition({190, -MAXRADIUS, object().position().z});
  setActive(true);
  ani->play("CreditBase");
  // The slide ends at the bottom of the circle, which is where angle 180 at full radius lies, so
  // the bubble does not jump when step takes over. Until then isSpin is false and step leaves the
  // position to the tween.
  AddTween(
      object(),
      TweenMoveLocal(0, -MAXRADIUS, object().position().z, 0.7f).EndEvent({this, [this] { isSpin = true; }}));
}

void WitchCredit::SetSpeed(float speed) {
  // The ramp starts at 80, whatever the bubble's speed was. With a target of 210 it is at about
  // 118 after half a second and at 210 after one.
  from_ = 80, to_ = speed, sinceSpeed_ = 0;
}

void WitchCredit::step() {
  if (!isSpin) return;
  constexpr float pi = std::numbers::pi_v<float>;
  const float time = engine::Clock::delta();
  // Held at 1, where the cosine is 0 and the speed is exactly to_; beyond that it would overshoot.
  sinceSpeed_ = std::min(sinceSpeed_ + time, 1.0f);
  angle += time * (from_ + (to_ - from_) * (1 - std::cos(sinceSpeed_ * pi / 2)));
  // Shrinks by 82.5 a second, so the middle is reached in 2 seconds, the time WitchSpin waits for
  // it. Below zero the bubble would come out again on the other side.
  if (isLastSpin) radius = std::max(0.0f, radius - MAXRADIUS / 2 * time);
  const float turned = angle / 180 * pi;
  object().setPosition({std::sin(turned) * radius, std::cos(turned) * radius, object().position().z});
}

void WitchCredit::Bome() {
  // A bubble that has burst, or has not begun to circle, is passed over. So WitchSpin can call
  // this for the whole list at the end, and just those still circling burst.
  if (!std::exchange(isSpin, false)) return;
  ani->play("CreditWinboom");
  playSound("se_bubbleend");
}

// Eight prizes rise from the witch's cauldron. They burst one by one, and what is left in the end is paid.
class S004BonusWitch : public S004BonusGame {
 public:
  enum class States { Ready, Start, Spin, Result, Win, WinEffect, End };
  S004BonusWitch()
      : S004BonusGame(
            {.type = GameType::WITCHGAME, .music = "bgm_witchbasic", .ready = States::Ready, .plays = 1}) {}
  void Init(S004& machine) override;
  void OnStart() override;
  void OnServerRespon() override { ChangeState(States::Start); }
  void GameUpdate() override;
  void HideAll() { ani->clearBools(); }

  engine::Ref<engine::Animator> ani;  // the witch
  engine::Ref<WitchCredit> WitchCreditGo;

 private:
  engine::Routine WitchSpin();

  std::vector<engine::Ref<WitchCredit>> CreditList;
  std::size_t WinIndex = 0;
};

void S004BonusWitch::Init(S004& machine) {
  S004BonusGame::Init(machine);
  const auto credits = find("Credits");
  // The names count from 1, the list from 0. There must be no more bubbles than the eight values
  // S004Values holds, since WitchSpin uses one index for both.
  for (int i = 1; i <= 8; ++i) {
    CreditList.push_back(
        spawn(WitchCreditGo->object(), credits.get(), fmt::format("Credit_{}", i))->get<WitchCredit>());
  }
}

void S004BonusWitch::OnStart() {
  // Takes back the bools that the last round set on the witch, Result and 2xWin.
  HideAll();
  for (const auto& credit : CreditList) credit->setActive(false);
}

void S004BonusWitch::GameUpdate() {
  const SpinInfo& prize = reels().spinInfo;
  switch (GetState().as<States>()) {
    case States::Start:
      slot().sign().Show(S004NeonsignEffect::State::BonusSpin);
      after(object(), 0.5f, {&slot().ticker(), &S004UIInformation::ShowWitchGameInformation});
      ChangeState(States::Spin);
      run(WitchSpin());
      break;
    case States::Result:
      if (prize.Dividend) slot().OnBonusWinEffect();
      ChangeState(prize.Dividend ? States::Win : States::End);
      break;
    case States::Win:
      ani->setBool("2xWin", prize.Multiplier == 1);
      CreditList[WinIndex]->ShowWinAnimation();
      ChangeState(States::WinEffect);
      break;
    case States::WinEffect:
      if (!WaitForSeconds(1)) break;
      ComputePay(MultiPayout(prize), true);
      ChangeState(States::End);
      break;
    case States::End:
      if (WaitForSeconds(1)) handBack();
      break;
    default:  // the bubbles are in the air
      break;
  }
}

engine::Routine S004BonusWitch::WitchSpin() {
  const S004Values values(reels().spinInfo.Dividend);
  // If several bubbles hold the winning value, this is the first of them; the others may burst
  // like any loser.
  WinIndex = values.WinIndex;
  for (std::size_t i = 0; i < CreditList.size(); ++i) {
    CreditList[i]->StartSpin(values.all[i]);
    // At 90 degrees a second this puts 45 degrees between neighbours, so eight bubbles fill the
    // circle evenly.
    co_await engine::seconds(0.5f);
  }
  // The last bubble needs 0.7 seconds to slide in and has had 0.5. Without this wait Bome could
  // pass it over while LiveCount still went down.
  co_await engine::seconds(1);

  // Where the winner's turn comes nothing bursts.
  std::vector<std::size_t> IndexList(CreditList.size());
  std::iota(IndexList.begin(), IndexList.end(), 0);
  Util::Shuffle(IndexList);
  std::size_t LiveCount = CreditList.size();
  for (const std::size_t i : IndexList) {
    if (i != WinIndex) {
      CreditList[i]->Bome();
      // Six losers burst, which leaves the winner and one other. The break also skips the pause,
      // so the finale follows the sixth burst at once.
      if (--LiveCount == 2) break;
    }
    co_await engine::seconds(1);
  }
  playSound("se_twobubble");
  ani->setBool("Result", true);
  // Burst bubbles get the speed too, but step no longer moves them.
  for (const auto& credit : CreditList) credit->SetSpeed(210);
  co_await engine::seconds(3);

  for (const auto& credit : CreditList) credit->SpinIn();
  co_await engine::seconds(2);
  stopSound("se_twobubble");
  playSound("se_bubblewin");
  for (const auto& credit : CreditList) credit->Bome();
  ChangeState(States::Result);
}

static const engine::Class<WitchCredit> declaredCredit("WitchCredit", [](auto& c) {
  c.field("ani", &WitchCredit::ani);
  c.field("uiTextMesh", &WitchCredit::uiTextMesh);
});
static const engine::Class<S004BonusWitch, S004BonusGame> declared("S004BonusWitch", [](auto& c) {
  c.field("ani", &S004BonusWitch::ani);
  c.field("WitchCreditGo", &S004BonusWitch::WitchCreditGo);
});

}  // namespace tessarine

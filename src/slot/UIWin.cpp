/*
 * Counts an award up in a panel. Both forms of ShowWin settle the booster flag and the text length
 * before start opens the panel and count resets the clock. From there step moves on by the flags
 * and timers: the count, its end, and then either a rest and a fade or, with the booster, a short
 * pause and a second count to twice the amount.
 */
#include "slot/UIWin.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void UIWin::created() {
  setShown(goWin, false);
  textLocalScale = textWinChip->object().scale();
}

void UIWin::destroyed() {
  sound_.release();
}

void UIWin::is2XBoosterEffect(bool due) {
  m_bIs2XBoosterEffect = due && !slotInfo().IsRemainFreeGames();
}

void UIWin::ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, const std::string&,
                    engine::Callback<> callback, int length) {
  is2XBoosterEffect(myInfo().UseItemBooster());
  this->winType = winType;
  this->callback = std::move(callback);
  this->length = length;
  // Other kinds leave the picture as it was.
  if (imageBonus && (winType == WinType::Win || winType == WinType::BonusWin)) {
    imageBonus->setActive(winType == WinType::BonusWin);
  }
  // This relies on the order of WinType. A BigWin with dividend 20 at a line bet of 50 gives 1000
  // coins, while a Jackpot's dividend is taken as it is.
  start(winType < WinType::Jackpot ? dividend * lineBet : dividend, 1);
}

void UIWin::ShowWin(std::uint64_t winChip, const std::string&, float duration, int length,
                    bool b2xBoosterPass) {
  is2XBoosterEffect(myInfo().UseItemBooster() && !b2xBoosterPass);
  this->length = length;
  start(winChip, duration);
}

void UIWin::start(std::uint64_t coins, float duration) {
  comeSoftly(goWin);
  if (ani_multiply) ani_multiply->setActive(false);
  isStartNumberEffect = true;
  timer_twice = 0;
  count(0, coins, duration);
}

void UIWin::count(std::uint64_t from, std::uint64_t to, float duration) {
  startChip = from;
  winChip = to;
  this->duration = duration;
  timer = 0;
  // True means that the end of this count is still to be handled; step clears it in the first
  // frame past duration.
  isEndNumberEffect = true;
  write(from);
  if (winChip != 0) PlayCouningSound();
}

void UIWin::step() {
  if (!isStartNumberEffect) return;
  timer += engine::Clock::delta();
  if (timer < duration) {
    write(Util::EaseLinear(startChip, winChip, timer));
  } else if (isEndNumberEffect) {
    isEndNumberEffect = false;
    write(winChip);
    StopCouningSound();
    if (!m_bIs2XBoosterEffect) callback();
  } else if (!m_bIs2XBoosterEffect) {
    // The timer runs on after the count, so a count of 1 second with a rest of 2 fades at 3
    // seconds.
    if (timer < duration + rest) return;
    isStartNumberEffect = false;
    goSoftly(goWin);
  } else if (timer_twice < 0.7f) {
    timer_twice += engine::Clock::delta();
  } else {
    showDoubling();
  }
}

void UIWin::showDoubling() {
  // The flag has to go before the second count, or step would double again at its end.
  is2XBoosterEffect(false);
  if (ani_multiply) {
    ani_multiply->setActive(true);
    ani_multiply->play("Reward_Multiply_x2");
  }
  count(winChip, winChip * 2, 1.5f);
  // The scale saved in created is the base, so repeated doublings don't make the text grow further
  // each time.
  const engine::Vec3 rest = textLocalScale;
  AddTween(textWinChip->object(),
           TweenScale(rest.x + 0.2f, rest.y + 0.2f, 1, 1.5f)
               .Next(TweenScale(rest.x, rest.y, 1, 0.1f).EndEvent({this, &UIWin::StopCouningSound})));
  callback();
}

void UIWin::HideWinPopup() {
  goSoftly(goWin);
}

void UIWin::HideNow() {
  setShown(goWin, false);
}

void UIWin::WinCountSkip() {
  // With both flags down step does nothing more, and the panel stays until it is hidden by a call.
  isStartNumberEffect = isEndNumberEffect = false;
  StopCouningSound();
  timer = 0;
  write(winChip);
  callback();
}

void UIWin::write(std::uint64_t coins) {
  textWinChip->set(Util::ShortFormatNumber(coins, length));
}

void UIWin::PlayCouningSound() {
  // The name is copied at every start because countingSound, not the argument of ShowWin, chooses
  // the sound.
  sound_.name = countingSound;
  sound_.play();
}

void UIWin::StopCouningSound() {
  Debug::Log("StopCouningSound called");
  sound_.stop();
}

static const engine::Class<UIWin> declared("UIWin", [](auto& c) {
  c.field("goWin", &UIWin::goWin);
  c.field("imageBonus", &UIWin::imageBonus);
  c.field("textWinChip", &UIWin::textWinChip);
  c.field("ani_multiply", &UIWin::ani_multiply);
  c.field("countingSound", &UIWin::countingSound);
  c.method("WinCountSkip", &UIWin::WinCountSkip);
});

}  // namespace tessarine

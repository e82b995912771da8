/*
 * Counts a win up over the reels, with step() as its clock. start() resets the state and count()
 * sets the range, the time and the swelling of the text. step() then goes through the phases by
 * comparing `timer` with `duration`: counting, the final value, a second count for a booster, the
 * callback and the hiding. Init() has to come before any of this, since it finds the parts and
 * notes the scale at rest.
 */
#include "slot/UINormalWin.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Input.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// Raises or lowers the slot's isWin flag, and does nothing while there is no slot.
void machineCounts(bool counts) {
  if (const auto slot = info_obj::GetGoSlot()) slot->isWin = counts;
}

}  // namespace

void UINormalWin::Init(engine::Vec3 pos, engine::Vec3 scale, engine::Object* parent) {
  object().setParent(parent);
  object().setScale(1);
  object().setPosition({0, 0, 0});
  // Scaled before Init(), which takes the scale it finds as the one at rest. The search uses the
  // name that Init() then changes, so this overload is for a first set-up.
  find("WinText")->setScale(scale);
  Init();
  place(pos);
}

void UINormalWin::place(engine::Vec3 pos) {
  winText_->object().setPosition(pos);
  backdrop_->setPosition(pos);
  coins_->setPosition(pos);
}

void UINormalWin::Init() {
  // Looked up once: the object is renamed two lines below, and a second search for "WinText" would
  // no longer find it.
  if (!winText_) winText_ = find("WinText")->get<engine::Text>();
  restingScale_ = winText_->object().scale();
  winText_->object().setName("NormalWinText");
  backdrop_ = find("BG");
  coins_ = find("Win_numBox_Efeect_1");
  hideAll();
  // Drops the mirrored text, so SetTotalWinText() must be called after Init().
  totalWin_ = nullptr;
}

void UINormalWin::hideAll() {
  winText_->setActive(false);
  backdrop_->setActive(false);
  coins_->setActive(false);
}

void UINormalWin::destroyed() {
  sound_.release();
}

void UINormalWin::SetTotalWinText(engine::Ref<engine::Text> oTextTotalWin, int iTotalWinLen) {
  totalWin_ = std::move(oTextTotalWin);
  totalWinLength_ = iTotalWinLen;
}

void UINormalWin::is2XBoosterEffect(bool due) {
  m_bIs2XBoosterEffect = due && !slotInfo().IsRemainFreeGames() && !slotInfo().IsWinFreeGames;
}

void UINormalWin::ShowWin(std::uint64_t winChip, engine::Callback<> callback, engine::Callback<> skipFunc,
                          const std::string&, float duration, int length) {
  start(0, winChip, std::move(callback), std::move(skipFunc), duration, length);
  Debug::Log("ShowWin");
}

void UINormalWin::ShowWin(std::uint64_t startChip, std::uint64_t winChip, engine::Callback<> callback,
                          engine::Callback<> skipFunc, const std::string&, float duration, int length) {
  start(startChip, winChip, std::move(callback), std::move(skipFunc), duration, length);
  Debug::Log("ShowWin2");
}

void UINormalWin::start(std::uint64_t from, std::uint64_t to, engine::Callback<> callback,
                        engine::Callback<> skipFunc, float duration, int length) {
  is2XBoosterEffect(myInfo().UseItemBooster());
  machineCounts(true);
  slotWinCheck_ = true;
  isSkip_ = false;
  this->length = length;
  callback_ = std::move(callback);
  skipFunc_ = std::move(skipFunc);
  isStartNumberEffect = true;
  timer_twice = 0;
  winText_->set(std::to_string(from));
  winText_->setActive(true);
  comeSoftly(backdrop_);
  // An earlier tween has to go first, or it would go on changing the scale set here. With a rest
  // of 1 the text starts at 0.75, swells to 1.05 and settles at 1.
  KillTween(winText_->object());
  winText_->object().setScale({restingScale_.x - 0.25f, restingScale_.y - 0.25f, 1});
  count(from, to, duration, 0.05f);
}

// Swells a little while it counts.
void UINormalWin::count(std::uint64_t from, std::uint64_t to, float duration, float swell) {
  startChip = from;
  winChip = to;
  this->duration = duration;
  timer = 0;
  isEndNumberEffect = true;
  const engine::Vec3 rest = restingScale_;
  AddTween(winText_->object(),
           TweenScale(rest.x + swell, rest.y + swell, 1, duration).Next(TweenScale(rest.x, rest.y, 1, 0.1f)));
  if (winChip != 0) PlayCouningSound();
  coins_->setActive(false);  // the effect starts again
  coins_->setActive(true);
}

void UINormalWin::step() {
  if (!isStartNumberEffect) return;
  timer += engine::Clock::delta();
  if (timer < duration) {
    // The curve is asked for the progress from 0 to 1. With the straight default, a count from 500
    // to 1000 in 1.6 seconds shows 750 after 0.8.
    write(Util::EaseLinear(startChip, winChip, curve.at(timer / duration)));
  } else if (isEndNumberEffect) {
    isEndNumberEffect = false;
    // The branch above stops short of full progress, so the exact amount is written here, once.
    write(winChip);
    StopCouningSound();
    goSoftly(backdrop_);
  } else if (m_bIs2XBoosterEffect) {
    // The first amount rests for 0.7 seconds. The return also keeps a tap from counting as a skip
    // during this pause.
    if (timer_twice < 0.7f) {
      timer_twice += engine::Clock::delta();
      return;
    }
    // Cleared before the second count, which would otherwise be followed by another doubling.
    is2XBoosterEffect(false);
    count(winChip, winChip * 2, 1.6f, 0.2f);
  } else if (timer >= duration + 0.5f && slotWinCheck_) {
    // Both flags are lowered before the callback runs. If it calls ShowWin(), that raises them
    // again, and lowering them afterwards would undo it.
    slotWinCheck_ = false;
    machineCounts(false);
    runOnce(callback_);
  } else if (timer >= duration + 2) {
    isStartNumberEffect = false;
    winText_->setActive(false);
  }
  // isSkip_ lets a held key or a long press skip once per ShowWin().
  if (!isSkip_ && (engine::Input::held(engine::Key::Space) || engine::Input::pointerDown())) WinCountSkip();
}

void UINormalWin::WinCountSkip() {
  if (!winText_->object().active()) return;
  isSkip_ = true;
  isEndNumberEffect = false;
  Debug::Log("WinCountSkip");
  StopCouningSound();
  goSoftly(backdrop_);
  coins_->setActive(false);
  KillTween(winText_->object());
  winText_->object().setScale(restingScale_);
  // Puts the clock at the end of the count. A doubling that is still due follows as usual, after
  // its pause, and can't be skipped by a second tap.
  timer = duration;
  skipFunc_();
  write(winChip);
}

void UINormalWin::HideWinPopup() {
  // The slot is told only if the callback hasn't run yet. The callback itself is dropped, so
  // whoever hides the popup must go on without it.
  if (slotWinCheck_) machineCounts(false);
  slotWinCheck_ = isStartNumberEffect = false;
  sound_.release();
  callback_ = {};
  hideAll();
}

void UINormalWin::DirectTotalWinUpdate(std::uint64_t winChip) {
  is2XBoosterEffect(myInfo().UseItemBooster());
  // The doubling is added at once: 500 is shown as 1000 when a booster applies.
  this->winChip = m_bIs2XBoosterEffect ? winChip * 2 : winChip;
  if (totalWin_) totalWin_->set(Util::ShortFormatNumber(this->winChip, totalWinLength_));
}

void UINormalWin::write(std::uint64_t coins) {
  winText_->set(Util::ShortFormatNumber(coins, length));
  if (totalWin_) totalWin_->set(Util::ShortFormatNumber(coins, totalWinLength_));
}

void UINormalWin::PlayCouningSound() {
  // The name is copied at each start, so a changed countingSound is heard from the next count on.
  sound_.name = countingSound;
  sound_.play();
}

void UINormalWin::StopCouningSound() {
  Debug::Log("StopCouningSound called");
  sound_.stop();
}

static const engine::Class<UINormalWin> declared("UINormalWin", [](auto& c) {
  c.field("curve", &UINormalWin::curve);
  c.field("countingSound", &UINormalWin::countingSound);
});

}  // namespace tessarine

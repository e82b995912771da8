/*
 * Drives the video offer over an open machine as a small state machine. Process() advances it
 * frame by frame through waiting, sliding in, standing and sliding out; SetMode() does what
 * belongs to entering a mode, and the end of each slide sets the next one. When ConditionCheck()
 * fails, the offer is put away and goes back to waiting. A click may play a video, after which the
 * bonus is claimed with the multiple drawn for the offer. All of this shares one state that Init()
 * resets; without a banner Process() does nothing.
 */
#include "rewards/ProcSlotBanner.h"

#include <array>

#include "engine/Clock.h"
#include "engine/Static.h"
#include "engine/Ui.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "rewards/BonusClaim.h"
#include "rewards/ProcAds.h"
#include "rewards/ProcReward.h"
#include "rewards/WaitingCoins.h"
#include "shell/ProcPopup.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

constexpr float fValue = 10, fMoveValue = 15;  // beyond the screen's edge, and how far it comes in from there
constexpr float moveSeconds = 0.5f, blinkSeconds = 2;

// By how often nobody took it: what is offered seldom, at times, mostly.
constexpr std::array<std::array<int, 3>, 6> multiples{
    {{1, 1, 1}, {1, 1, 2}, {1, 2, 3}, {2, 3, 5}, {3, 5, 7}, {5, 7, 10}}};

struct State {
  engine::Ref<engine::Object> banner, slate, coin;
  engine::Vec3 parked;
  int mode = ProcSlotBanner::MODE_WAIT;
  float time = 0, time_icon = 0;
  std::size_t banner_show_count = 0;
  int multiple = 0;
  bool is_move = false, bIcon = true;
};
engine::Static<State> state;

// Relies on the order of UrlType: values up to LOCAL_QA_DEV wait 10 seconds instead of 540 and
// show the offer for 10 instead of 60.
bool isQuick() {
  return Config::a().urlType <= UrlType::LOCAL_QA_DEV;
}

void blink(bool slate) {
  state->bIcon = slate;
  state->slate->setActive(slate);
  state->coin->setActive(!slate);
}

void drawMultiple() {
  const int chance = ProcUtil::Rand(100);
  const auto& row = multiples[state->banner_show_count];
  // A draw up to 10 takes the row's first entry, 11 to 30 the second, anything higher the third.
  // With a count of 3 the row is {2, 3, 5}, so a draw of 25 gives 3.
  state->multiple = row[chance <= 10 ? 0 : chance <= 30 ? 1 : 2];
  // A multiple of 1 starts on the slate and then blinks in Process(); higher ones stay on the
  // coin.
  blink(state->multiple == 1);
  const std::string badge = "Icon_Multiply_" + std::to_string(state->multiple) + "x";
  for (const auto& icon : state->slate->parent()->children()) {
    if (icon->name().starts_with("Icon_Multiply_")) icon->setActive(icon->name() == badge);
  }
}

void slide(engine::Vec3 to, int next) {
  // Process() calls this in every frame of a sliding mode, so only the first call may start a
  // tween. MODE_WAIT and MODE_IDLE clear the flag for the next slide.
  if (std::exchange(state->is_move, true)) return;
  AddTween(state->banner,
           TweenMoveLocal(to.x, to.y, to.z, moveSeconds).EndEvent([next] { ProcSlotBanner::SetMode(next); }));
}

void claimMultiple() {
  BonusClaim::askWith(ProcAds::GetAdsInfo(), Def::BONUS_TYPE_AD_SLOT, state->multiple,
                      [](const BonusClaim::Answer& answer, WaitingCoins& coins) {
                        ProcSlotBanner::SetMode(ProcSlotBanner::MODE_SKIP);
                        ProcPopup::InsertFront("FreeCoinReceive", {std::move(coins).forPopup(), answer.BM});
                        state->multiple = 0;
                        // The next offer comes after a full wait, not after the rest of an old
                        // one.
                        state->time = 0;
                        info_game::is_show_ad = false;
                      });
}

}  // namespace

void ProcSlotBanner::Init() {
  *state = {};
  const auto canvas = engine::Scene::find("Canvas2D");
  const auto banner = canvas->find("Watch_Now");
  if (!banner) return;
  const auto button = banner->find("Btn_Watch_Now");
  button->get<engine::Button>()->add(&OnClickShowAds);
  state->banner = banner;
  state->slate = button->find("Icon_Slate");
  state->coin = button->find("Icon_Coin");
  state->parked = banner->position();
  // With a canvas 1280 wide and a banner 200 wide this gives 750. MODE_APPEAR then moves it by 200
  // + 15, to 535.
  state->parked.x = (engine::Canvas::size.x + banner->size().x) / 2 + fValue;
  banner->setPosition(state->parked);
  banner->setActive(false);
}

bool ProcSlotBanner::ConditionCheck() {
  return *ProcMode::mode == Def::MODE_SLOT && !ProcPopup::is_process && !ProcReward::IsPopup() &&
         !info_obj::IsWideSlot() && slotInfo().BonusGamesCount < 1 && slotInfo().FreeGamesCount < 1;
}

// What it has waited or shown is kept when something hides it.
void ProcSlotBanner::Process() {
  if (!state->banner) return;
  if (!ConditionCheck()) return SetMode(MODE_SKIP);
  float& time = state->time;
  const float passed = engine::Clock::delta();
  switch (state->mode) {
    case MODE_WAIT:
      state->is_move = false;
      time += passed;
      if (time < (isQuick() ? 10 : 540)) break;
      time = 0;
      SetMode(MODE_APPEAR);
      break;
    case MODE_APPEAR: {
      // The flag is still down only in the first frame of this mode, so each offer counts once.
      // SetMode() has drawn the multiple by then, so the first offer uses row 0. The count stops
      // at 5, the last row.
      if (!state->is_move && state->banner_show_count + 1 < multiples.size()) ++state->banner_show_count;
      const float way = state->banner->size().x + fMoveValue;
      slide(state->parked - engine::Vec3{way, 0, 0}, MODE_IDLE);
      break;
    }
    case MODE_IDLE:
      state->is_move = false;
      time += passed;
      state->time_icon += passed;
      if (state->multiple == 1 && state->time_icon > blinkSeconds) {
        state->time_icon = 0;
        blink(!state->bIcon);
      }
      if (time < (isQuick() ? 10 : 60)) break;
      time = 0;
      SetMode(MODE_DISAPPEAR);
      break;
    case MODE_DISAPPEAR:
      slide(state->parked, MODE_WAIT);
      break;
    case MODE_SKIP:
      // Reached once ConditionCheck() holds again. A slide may have been cut short, and the next
      // one must start from the parking place.
      state->banner->setPosition(state->parked);
      SetMode(MODE_WAIT);
      break;
    default:
      break;
  }
}

void ProcSlotBanner::SetMode(int mode) {
  // Process() sets MODE_SKIP again in each frame in which the offer is barred; repeating a mode
  // must have no effect.
  if (std::exchange(state->mode, mode) == mode) return;
  if (mode == MODE_WAIT || mode == MODE_SKIP) {
    KillTween(state->banner);
    state->banner->setActive(false);
  }
  if (mode == MODE_APPEAR) {
    drawMultiple();
    state->banner->setActive(true);
  }
}

void ProcSlotBanner::OnClickShowAds() {
  Debug::Log("OnClickShowAds");
  if (state->is_move) return;
  // A click starts the multiples over at the first row, even when no video may play.
  state->banner_show_count = 0;
  if (ProcAds::mayPlay(Def::TYPE_AD_SLOT)) {
    ProcAds::ShowAd(Def::TYPE_AD_SLOT, Def::BONUS_TYPE_AD_SLOT, claimMultiple);
  }
}

void ProcSlotBanner::OnTimeStop() {
  Debug::Log("OnTimeStop");
  engine::Clock::setScale(0);
  if (SoundManager::Instance().IsBgmOn()) SoundManager::Instance().PauseBGM();
}

void ProcSlotBanner::OnTimeStart() {
  Debug::Log("OnTimeStart");
  engine::Clock::setScale(1);
  SoundManager& sounds = SoundManager::Instance();
  // One video can lead here twice, as fbads calls this before and after the closing, so music that
  // already plays is left alone.
  if (sounds.IsBgmOn() && !sounds.IsPlayingCurrentBGM()) sounds.ResumeBGM();
}

}  // namespace tessarine

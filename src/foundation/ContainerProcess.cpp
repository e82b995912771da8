/*
 * Runs the client's processors from two tables of names and functions: one once in started(), the
 * other in each step(). A row's place is its turn, so moving it changes what its processor finds
 * already done. Presses and scrolls from the templates' controls arrive through the handlers and
 * wait in ProcInput for the rows that read them. The registration at the end ties fields and
 * handlers to the names the engine knows them by.
 */
#include "foundation/ContainerProcess.h"

#include "engine/Class.h"
#include "engine/Log.h"

#include "foundation/Debug.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/RushEvent.h"
#include "lobby/ProcLobbyTop.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/ProcSlideMsg.h"
#include "lobby/social/ProcFacebookPic.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/ProcQuery.h"
#include "protocol/TaskQuery.h"
#include "rewards/ProcAds.h"
#include "rewards/ProcBankroll.h"
#include "rewards/ProcBonusCoin.h"
#include "rewards/ProcCoin.h"
#include "rewards/ProcFreebies.h"
#include "rewards/ProcJackpotInfo.h"
#include "rewards/ProcReward.h"
#include "rewards/ProcSlotBanner.h"
#include "shell/ModeLoadLobby.h"
#include "shell/ProcEffect.h"
#include "shell/ProcPopup.h"
#include "shell/ProcTouchEff.h"
#include "slot/ModeLoadSlot.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/ProcRapidSpin.h"
#include "store/ProcPurchase.h"

namespace tessarine {
namespace {

// A failing entry is logged and does not keep the others from running.
void runAll(std::span<const ContainerProcess::Entry> entries) {
  for (const auto& [name, run] : entries) engine::guarded(name, run);
}

// Raising is_exit doesn't close anything at once: the client goes on until this row's turn, so the
// processors above it still finish their step.
void closeWhenAsked() {
  if (info_game::is_exit) ProcUtil::RealCloseApp();
}

// The two Link() rows have to stay below ProcMode, since the modes they fetch are made there.
// Entry holds a plain function pointer, so a lambda in this table can't capture anything.
constexpr ContainerProcess::Entry starts[] = {
    {"ProcQuery", ProcQuery::Init},
    {"ProcPurchase", ProcPurchase::Init},
    {"info_obj", info_obj::Init},
    {"ProcReward", ProcReward::Link},
    {"ProcInterrupt", ProcInterrupt::Init},
    {"ProcTimer", ProcTimer::Init},
    {"ProcPopup", ProcPopup::Init},
    {"ProcMode", ProcMode::Init},  // makes the modes that are linked below, and starts the title
    {"ProcCoin", ProcCoin::Init},
    {"ModeLoadSlot", [] { ModeLoadSlot::Instance()->Link(); }},
    {"ModeLoadLobby", [] { ModeLoadLobby::Instance()->Link(); }},
    {"ProcGameQuery", ProcGameQuery::Init},
    {"TaskQuery", TaskQuery::Init},
    {"ProcJackpotInfo", ProcJackpotInfo::Init},
    {"ProcInput", ProcInput::Reset},
    {"ProcSlideMsg", ProcSlideMsg::Init},
    {"ProcBankroll", ProcBankroll::Init},
    {"ProcShareFeed", ProcShareFeed::Init},
    {"ProcCacheImg", ProcCacheImg::Init},
    {"ProcFacebookPic", ProcFacebookPic::Init},
    {"ProcEffect", ProcEffect::Init},
    {"ProcRapidSpin", ProcRapidSpin::Init},
    {"ProcLobbyTop", ProcLobbyTop::Init},
    {"ProcTouchEff", ProcTouchEff::Init},
    {"ProcBonusCoin", ProcBonusCoin::Init},
    {"ProcFreebies", ProcFreebies::Init},
    {"ProcAds", ProcAds::Init},
    {"ProcSlotBanner", ProcSlotBanner::Init},
    {"ProcInGame2xBooster", ProcInGame2xBooster::Init},
};

// Whoever stands behind ProcInput never sees a click.
constexpr ContainerProcess::Entry frames[] = {
    {"ProcPopup", ProcPopup::Process},
    {"ProcReward", ProcReward::Process},
    {"ProcMode", ProcMode::Process},
    {"RushEvent", RushEvent::Process},
    {"ProcTimer", ProcTimer::Process},
    {"TaskQuery", TaskQuery::Process},
    {"ProcJackpotInfo", ProcJackpotInfo::Process},
    {"ProcSlideMsg", ProcSlideMsg::Process},
    {"ProcCacheImg", ProcCacheImg::Process},
    {"ProcCoin", ProcCoin::Process},
    {"ProcBankroll", ProcBankroll::Process},
    {"ProcPurchase", ProcPurchase::Process},
    {"ProcShareFeed", ProcShareFeed::Process},
    {"ProcFacebookPic", ProcFacebookPic::Process},
    {"ProcBundles", ProcBundles::Process},
    {"ProcEffect", ProcEffect::Process},
    {"ProcRapidSpin", ProcRapidSpin::Process},
    {"ProcTouchEff", ProcTouchEff::Process},
    {"ProcBonusCoin", ProcBonusCoin::Process},
    {"ProcInput", ProcInput::Reset},
    {"exit", closeWhenAsked},
    {"ProcSlotBanner", ProcSlotBanner::Process},
};

}  // namespace

// The span refers to the table itself, which lives as long as the program, so callers may keep it.
std::span<const ContainerProcess::Entry> ContainerProcess::frameOrder() {
  return frames;
}

void ContainerProcess::created() {
  Debug::Log("ContainerProcess::Awake()");
}

void ContainerProcess::started() {
  Debug::Log("ContainerProcess::Star()");
  // Set before the table runs and not taken back when an entry fails, so the client counts as
  // started from here on and focused() does nothing more.
  m_bStartOnce = true;
  runAll(starts);
}

void ContainerProcess::step() {
  runAll(frames);
  // Copied after the processors have run, so they see a changed switch in the next frame. The copy
  // also overwrites whatever other code wrote to these two flags in info_game during the step.
  info_game::is_disconnect = is_disconnect;
  info_game::is_server_down = is_server_down;
}

void ContainerProcess::focused(bool focus) {
  // Lets through only a focus that is gained before started() has run; losing it, or gaining it
  // later, has no effect here.
  if (!focus || m_bStartOnce) return;
  Debug::Log("ContainerProcess::OnApplicationFocus() : True");
  ProcSlotBanner::OnTimeStart();
}

void ContainerProcess::paused(bool pause) {
  Debug::LogFormat("ContainerProcess::OnApplicationPause() : {}", pause);
  // ProcJackpotInfo is the only processor told of a pause from here; the others get no call.
  if (pause) {
    ProcJackpotInfo::Pause();
  } else {
    ProcJackpotInfo::Resume();
  }
}

// The press is only handed on. The processors above the ProcInput row in the frame table can react
// to it before Reset() runs.
void ContainerProcess::Button() {
  ProcInput::Button();
}
void ContainerProcess::ButtonSwap() {
  ProcInput::ButtonSwap();
}
// Holds one position: of two scroll calls between frames, the second remains.
void ContainerProcess::SnapScroll(engine::Vec2 position) {
  ProcInput::v2_ss = position;
}
// Does nothing but log, as do the next two; they give the registered names something to call.
void ContainerProcess::btn_positive() {
  Debug::Log("button btn_positive");
}
void ContainerProcess::btn_negative() {
  Debug::Log("button btn_negative");
}
void ContainerProcess::btn_click() {
  Debug::Log("button click");
}

// Constructed with the program's static objects, before ContainerProcess is needed. The texts are
// separate from the C++ names, so renaming a member here must leave its text alone. Members that
// aren't listed, such as is_disconnect and is_server_down, aren't made known by this registration.
static const engine::Class<ContainerProcess> declared("ContainerProcess", [](auto& c) {
  c.field("time_spin", &ContainerProcess::time_spin);
  c.field("time_spin_btn", &ContainerProcess::time_spin_btn);
  c.field("wheel_len", &ContainerProcess::wheel_len);
  c.field("img_guest", &ContainerProcess::img_guest);
  c.method("Button", &ContainerProcess::Button);
  c.method("ButtonSwap", &ContainerProcess::ButtonSwap);
  c.method("SnapScroll", &ContainerProcess::SnapScroll);
  c.method("btn_positive", &ContainerProcess::btn_positive);
  c.method("btn_negative", &ContainerProcess::btn_negative);
  c.method("btn_click", &ContainerProcess::btn_click);
});

}  // namespace tessarine

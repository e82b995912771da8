/*
 * Announces the rebuy bonus with its percent, hours and countdown, then leads on to the level-up
 * or the store. Init returns nothing to run when no bonus is active; otherwise its closure steps a
 * RebuyPanel until the closing is over and goOn has queued what follows, if anything.
 */
#include "store/popups/PopupRebuy.h"

#include "engine/Clock.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "shell/PopupClosing.h"

namespace tessarine {
namespace {

enum { ToStore, Closed };  // how it closes

class RebuyPanel {
 public:
  explicit RebuyPanel(engine::Object& popup)
      : closing_(popup.get<engine::ClipPlayer>()), time_(popup.find("txt_time")->get<engine::Text>()) {
    // A pending level-up swaps the way to the store for a plain close, in line with goOn, where
    // the level-up comes first even if ToStore was chosen.
    popup.find("btn_GoStore")->setActive(!info_game::vip_lv_up_now);
    popup.find("btn_Close")->setActive(info_game::vip_lv_up_now);
    const std::string percent = std::to_string(myInfo().rebuy_prot) + "%";
    write(popup, "txt_prot", percent);
    write(popup, "txt_extra_prot", "+" + percent);
    write(popup, "txt_hour", std::to_string(myInfo().rebuy_hour));
    SetTime();
  }

  bool step() {
    if (ProcUtil::IsEscape()) closing_.press(Closed);
    if (engine::Clock::newSecond()) SetTime();
    if (!closing_.began()) pressed(ProcInput::nameButton);
    // goOn runs just when the closing is over, and the step then returns true.
    return closing_.over() && (goOn(), true);
  }

 private:
  void pressed(const std::string& button) {
    // A bonus that has run out counts like a press of Close.
    if (!myInfo().IsRebuy() || button == "X" || button == "Close") {
      closing_.press(Closed);
    } else if (button == "GoStore") {
      closing_.press(ToStore);
    }
  }
  void goOn() const {
    if (info_game::vip_lv_up_now) {
      ProcPopup::InsertFront("VipLvUp");
    } else if (closing_.choice() == ToStore) {
      ProcPopup::InsertFront("NewStore");
    }
  }
  void SetTime() {
    const auto left = target_time_ - ProcUtil::GetUnixTimeUtc();
    // With rebuy_hour at 2 the countdown stays between 0 and 7200 seconds, however far off the
    // target is.
    const std::int64_t window = std::int64_t{myInfo().rebuy_hour} * 3600;
    time_->set(ProcUtil::GetTimeString(static_cast<int>(std::clamp<std::int64_t>(left, 0, window))));
  }

  PopupClosing closing_;
  engine::Ref<engine::Text> time_;
  const std::int64_t target_time_ = myInfo().rebuy_time;
};

}  // namespace

ProcPopup::Done PopupRebuy::Init() {
  if (!myInfo().IsRebuy()) {
    // With no panel there is no goOn to queue the level-up, so it is done here.
    if (info_game::vip_lv_up_now) ProcPopup::InsertFront("VipLvUp");
    return nullptr;
  }
  ProcUtil::PlayShowPopup();
  return [panel = std::make_shared<RebuyPanel>(**ProcPopup::go_current)] { return panel->step(); };
}

}  // namespace tessarine

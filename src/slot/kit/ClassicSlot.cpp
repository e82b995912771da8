#include "slot/kit/ClassicSlot.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/kit/ClassicInformation.h"

namespace tessarine {

RoundData classicRound(const std::string& code) {
  RoundData round;
  round.code = code;
  round.pressLog = code + " Slot";
  round.holdLog = code + "SlotMachines";
  for (auto& [button, sounds] : round.sounds) {
    if (button != Slot::Press::Info) sounds = {"se_button"};
  }
  round.start.clear();
  round.creditsDelay = 0.1f;
  round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
  round.afterJackpot = {.words = Rest::Words::Congratulations, .prompt = 5.0f};
  return round;
}

ClassicInformation& ClassicSlot::bar() const {
  return static_cast<ClassicInformation&>(*uiInformation);
}

void ClassicSlot::initNumbers() {
  uiNumber->ClassicSet();
}

void ClassicSlot::checkLevelUp() {
  uiButton->CheckLevelUp({}, {});
}

void ClassicSlot::ShowLevelPopup() {
  const auto& limits = slotInfo().betLevelLimit;
  const auto next = static_cast<std::size_t>(slotInfo().BetIndex) + 1;
  if (next < limits.size() && myInfo().Level < limits[next]) bar().ShowLevelPopup(limits[next]);
}

void ClassicSlot::HideLevelPopup() {
  bar().HideLevelPopup();
}

static const engine::Class<ClassicSlot, KitSlot> declared("ClassicSlot");

}  // namespace tessarine

#include "slot/kit/ClassicSlot.h"

#include "engine/Class.h"

#include "slot/UIButton.h"
#include "slot/UINumber.h"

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

void ClassicSlot::initNumbers() {
  uiNumber->ClassicSet();
}

void ClassicSlot::checkLevelUp() {
  uiButton->CheckLevelUp({}, {});
}

static const engine::Class<ClassicSlot, KitSlot> declared("ClassicSlot");

}  // namespace tessarine

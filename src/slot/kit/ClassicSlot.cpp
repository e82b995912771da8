#include "slot/kit/ClassicSlot.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/kit/ClassicInformation.h"

namespace tessarine {

RoundData classicRound(const std::string& code) {
  RoundData round;
  round.code = code;
  round.pressLog = code + " Slot";
  round.holdLog = code + "SlotMachines";
  round.buttonSound = "se_button";
  round.winPlace = {0, -40, 0};
  round.creditsDelay = 0.1f;
  return round;
}

ClassicInformation& ClassicSlot::bar() const {
  return static_cast<ClassicInformation&>(*uiInformation);
}

void ClassicSlot::play() {
  if (GetState() == round.states.jackpot) bar().SpinWin(slotInfo().WinTotalPayout, false, {});
  KitSlot::play();
}

void ClassicSlot::initNumbers() {
  uiNumber->ClassicSet();
}

void ClassicSlot::spinStarts() {
  bar().TitleInfo();
}

void ClassicSlot::checkLevelUp() {
  uiButton->CheckLevelUp({}, {});
}

void ClassicSlot::popupBigWin() {
  GUIManager::Instance().ShowWinPopup(SpinInfo::GetSpinWinType(), slotInfo().WinTotalPayout,
                                      {this, &KitSlot::OnWinPopupButton}, true);
}

void ClassicSlot::OnClickShopButton() {
  const bool offLine = ProcUtil::IsDisConnectPopup();
  if (!offLine && slotInfo().IsCheckAutoPlay) return;
  SoundManager::Instance().Play(round.buttonSound, false);
  if (offLine) return;
  Debug::Log("Slot.OnClickShopButton()::...");
  HideLevelPopup();
  GUIManager::Instance().Store(true);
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

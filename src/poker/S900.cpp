#include "poker/S900.h"

#include "engine/Class.h"

#include "poker/S900TableGame.h"
#include "poker/S900UIButton.h"
#include "poker/S900UIInformation.h"
#include "poker/S900UINumber.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {

const RoundData& S900::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S900";
    round.states = RoundData::States::of<States>();
    return round;
  }();
  return data;
}

void S900::created() {
  PanelSlot::created();
}
void S900::destroyed() {
  PanelSlot::destroyed();
}
void S900::step() {}
void S900::Init() {}
void S900::ChangeBetting(int) {}
void S900::ShowLevelPopup() {}
void S900::HideLevelPopup() {}
void S900::OnClickSpinButton() {}
void S900::OnSpinButtonDown() {}
void S900::OnSpinResponseSuccess(IWebResponse&) {}
void S900::OnSpinResponseError(ResponseType) {}
void S900::OnClickDrawButton() {}
void S900::OnClickSkipButton() {}
void S900::OnClickStopButton() {}
void S900::OnClickShopButton() {}
void S900::OnClickBetUpButton() {}
void S900::OnClickBetDownButton() {}
void S900::OnClickHandsUpButton() {}
void S900::OnClickHandsDownButton() {}
void S900::OnClickJackpotInfoButton() {}
void S900::OnClickCheatShow() {}
void S900::OnWinPopupButton() {}

static const engine::Class<S900, PanelSlot> declared("S900", [](auto& c) {
  c.field("m_oTableGame", &S900::m_oTableGame);
  c.field("m_o900BettingInfo", &S900::m_o900BettingInfo);
  c.field("m_o900BettingButton", &S900::m_o900BettingButton);
  c.field("m_oJackpotText", &S900::m_oJackpotText);
  c.field("m_o900Information", &S900::m_o900Information);
  c.field("m_oStartGuide", &S900::m_oStartGuide);
  c.field("m_oJackpotInfoPopup", &S900::m_oJackpotInfoPopup);
  c.field("m_oCheatBtn", &S900::m_oCheatBtn);
  c.method("OnClickDrawButton", &S900::OnClickDrawButton);
  c.method("OnClickSkipButton", &S900::OnClickSkipButton);
  c.method("OnClickHandsUpButton", &S900::OnClickHandsUpButton);
  c.method("OnClickHandsDownButton", &S900::OnClickHandsDownButton);
  c.method("OnClickJackpotInfoButton", &S900::OnClickJackpotInfoButton);
  c.method("OnClickCheatShow", &S900::OnClickCheatShow);
  c.method("OnWinPopupButton", &S900::OnWinPopupButton);
});

}  // namespace tessarine

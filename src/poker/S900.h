#pragma once
#include <array>

#include "slot/kit/PanelSlot.h"

namespace tessarine {

class S900TableGame;
class S900UIButton;
class S900UIInformation;
class S900UINumber;

// What the board beside the table tells of the jackpot; one of three contents, by the game.
struct cJackpotInfoBoard {
  template <class V>
  void fields(V& v) {
    v("oMain", oMain)("oNumb1", oNumb1)("oNumb2", oNumb2)("oNumb3", oNumb3);
  }
  engine::Ref<engine::Object> oMain, oNumb1, oNumb2, oNumb3;
};

// Video poker: one template for eight tables, 901 to 908. The root hears the buttons and asks the server, the
// table game shows the cards.
class S900 : public PanelSlot {
 public:
  enum class States { None, Init, Spin, BigWin, Jackpot, ReadyPopup = 1000 };
  S900() : PanelSlot(data()) {}
  static const RoundData& data();

  void created() override;
  void destroyed() override;
  void step() override;
  void Init() override;
  void ChangeBetting(int index) override;
  void ShowLevelPopup() override;
  void HideLevelPopup() override;

  void OnClickSpinButton() override;  // the deal
  void OnSpinButtonDown() override;
  void OnSpinResponseSuccess(IWebResponse& answer) override;
  void OnSpinResponseError(ResponseType type) override;
  void OnClickDrawButton();
  void OnClickSkipButton();
  void OnClickStopButton() override;
  void OnClickShopButton() override;
  void OnClickBetUpButton() override;
  void OnClickBetDownButton() override;
  void OnClickHandsUpButton();
  void OnClickHandsDownButton();
  void OnClickJackpotInfoButton();
  void OnClickCheatShow();  // a developer's console
  void OnWinPopupButton();

  engine::Ref<S900TableGame> m_oTableGame;
  engine::Ref<S900UINumber> m_o900BettingInfo;
  engine::Ref<S900UIButton> m_o900BettingButton;
  engine::Ref<UISingleJackpot> m_oJackpotText;
  engine::Ref<S900UIInformation> m_o900Information;
  engine::Ref<engine::Animator> m_oStartGuide;
  cJackpotInfoBoard m_oJackpotInfoPopup;
  engine::Ref<engine::Object> m_oCheatBtn;
};

}  // namespace tessarine

#pragma once
#include "slot/kit/PanelSlot.h"

namespace tessarine {

class S900TableGame;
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
// table game shows the cards. A round is a deal and a draw.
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

  void OnClickSpinButton() override;  // the deal
  void OnSpinResponseSuccess(IWebResponse&) override;
  void OnClickDrawButton();
  void OnDrawResponseSuccess(IWebResponse&);
  void OnDrawResponseError(ResponseType type);
  void OnClickSkipButton();
  void OnClickBetUpButton() override;
  void OnClickBetDownButton() override;
  void OnClickHandsUpButton() { changeHands(1); }
  void OnClickHandsDownButton() { changeHands(-1); }
  void OnClickJackpotInfoButton();
  void OnClickCheatShow();  // a developer's console
  void OnWinPopupButton();

  engine::Ref<S900TableGame> m_oTableGame;
  engine::Ref<S900UINumber> m_o900BettingInfo;
  engine::Ref<engine::Animator> m_oStartGuide;
  cJackpotInfoBoard m_oJackpotInfoPopup;
  engine::Ref<engine::Object> m_oCheatBtn;
  bool m_bDrawClickLock = false;  // a draw has been asked for
  bool m_bSkipClickLock = false;  // its reveal has been skipped

 protected:
  void stopReels() override;
  void spinAgain() override;
  void failReels() override;
  void spinFailed() override;

 private:
  bool mayBet() const;
  void startDeal();
  void changeHands(int step);
  void SetHandsText(int hands);
  void tableChanged();  // other bets or hands: the last draw goes, what waits for the next one is shown
  void showBoard();

  float untilGuide_ = 15;  // seconds
  bool m_bStartGuideOnce = true;
  int m_iHandsSelectPos = 1;
};

}  // namespace tessarine

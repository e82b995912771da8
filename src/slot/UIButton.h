#pragma once
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Ui.h"

namespace tessarine {

class UILevelUp;
class UIUserInfo;

// A machine's control bar: spin, auto and stop, of which it shows those that fit the moment, and a
// row of info buttons that work only while no round runs. It starts the level-up celebration and
// keeps the special offer up to date.
class UIButton : public engine::Component {
 public:
  enum class State {
    Start,
    Spin,
    Stop,
    AutoPlay,
    AutoStop,
    AutoSpinStop,
    FreeBonusStop,
    EnableSpin,
    EnableAuto,
    SkipEnable,
    Hands,
    HandsSkip
  };
  enum Spin { SpinPress, AutoPress, StopPress };  // places in arrSpinButton
  enum Info { Player, Machine, Shop, Bet, Offer, DealShop, LeftHands = 9, RightHands };  // in arrInfoButton

  void created() override;
  void destroyed() override;
  virtual void DirectChangeState(State state);
  virtual void ChangeState(State state, bool isAutoPlay = false);
  virtual void ActivateInfoButtons(bool active);
  virtual void CheckLevelUp(engine::Callback<const std::string&> callback, const std::string& countingSound);
  virtual void SpecialOfferButton(bool specialOffer);

  bool InteractableSpinButton() const;
  void InteractableSpinBtn(bool flag);
  void InteractableHandsBtn(bool flag);
  void UpdateUserInfo();
  bool BetLockCheck();  // a new bet has been unlocked: shows the highlight
  void BetButtonAction(bool play);
  void TutorialSpin() { ActivateInfoButtons(false); }

  std::vector<engine::Ref<engine::Button>> arrInfoButton;
  std::vector<engine::Ref<engine::Button>> arrSpinButton;
  int oldLevel = 0;  // when the bar last told of a new bet
  engine::Ref<UIUserInfo> uiUserInfo;
  engine::Ref<UILevelUp> uiLevelUP;
  engine::Ref<engine::Text> offerTime;

 protected:
  static void enable(const engine::Ref<engine::Button>& button, bool on);  // may be none
  engine::Ref<engine::Button> info(int index) const;
  engine::Ref<engine::Button> spin(int index) const;
  // The offer with its countdown, or else the deal shop while it is open.
  void showOffer(bool specialOffer, int dealShop, bool tinted);

 private:
  int offerLeft_ = -1;  // seconds that offerTime shows
};

}  // namespace tessarine

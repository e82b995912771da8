#pragma once
#include "slot/UIButton.h"

namespace tessarine {

// The poker table's control bar: deal, draw and skip take turns.
class S900UIButton : public UIButton {
 public:
  enum Press { Deal, Draw = 2, Skip };                                // places in arrSpinButton
  enum Control { Menu = 1, BetDown = 5, BetUp, Home, JackpotBoard };  // in arrInfoButton

  void DirectChangeState(State) override {}
  void ChangeState(State state, bool isAutoPlay = false) override;
  void ActivateInfoButtons(bool active) override;

 private:
  void show(Press button);
};

}  // namespace tessarine

#pragma once
#include "slot/UIButton.h"

namespace tessarine {

// The poker table's control bar. Its spin buttons are: deal, none, draw, skip.
class S900UIButton : public UIButton {
 public:
  void DirectChangeState(State) override {}
  void ChangeState(State state, bool isAutoPlay = false) override;
  void ActivateInfoButtons(bool active) override;
};

}  // namespace tessarine

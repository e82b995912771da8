#pragma once
#include "engine/Scene.h"

namespace tessarine {

// The machine's information menu: leave, pay table, settings, profile.
class UIInfoPopMenu : public engine::Component {
 public:
  void started() override;
  void shown() override;
  void OnClickButton(int index);
};

}  // namespace tessarine

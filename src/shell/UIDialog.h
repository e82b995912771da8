#pragma once
#include <string>

#include "engine/Ui.h"

namespace tessarine {

class DialogContent;

// The frame of the full-screen dialogs.
class UIDialog : public engine::Component {
 public:
  static constexpr float MAX_WIDTH = 700, MAX_HEIGHT = 1200;  // larger contents scroll

  void AddDialogContent(engine::Ref<DialogContent> dialog);
  void RemoveDialogContent();
  void SetSize(float x, float y);
  engine::Ref<DialogContent> GetContent() const { return content; }
  std::string GetContentName() const;  // its class, to come back to it; empty without one
  void OnTouch_OptionTitle();
  void hidden() override;

  engine::Ref<DialogContent> content;
  engine::Ref<engine::Button> m_oButton;
  int forLoggerTouchCount = 0;
};

}  // namespace tessarine

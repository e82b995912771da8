#pragma once
#include "engine/Ui.h"

#include "shell/GUIManager.h"
#include "shell/UILoading.h"
#include "shell/UIPopup.h"

namespace tessarine {

// The system popup and the loading overlay, bare of pictures, on a screen that takes no part in it.
class Screen {
 public:
  Screen();
  bool loading() const { return gui.uiLoading->goDataLoading->active(); }
  // "SystemMessage" and its kin as numbers; None when nothing shows.
  PopupType popup() const { return gui.uiPopup->object().active() ? gui.uiPopup->type : PopupType::None; }
  const std::string& text() const { return gui.uiPopup->textDesc->text; }
  const std::string& code() const { return gui.uiPopup->textErrorCode->text; }
  void tapFirst() { gui.uiPopup->OnClickButton1(); }
  void tapSecond() { gui.uiPopup->OnClickButton2(); }

  GUIManager& gui;
};

}  // namespace tessarine

/*
 * Gives hosted popups their ways to close, which all end in the facade's HideGUI. OnHidePopup
 * hands over its callback before it hides, so the callback is in place when the close begins.
 */
#include "shell/CustomPopup.h"

#include "engine/Class.h"

#include "foundation/ProcUtil.h"
#include "shell/GUIManager.h"

namespace tessarine {

void CustomPopup::BackButton() {
  if (!ProcUtil::IsEscape()) return;
  ProcUtil::PlayButtonSound();
  GUIManager::Instance().HideGUI();
}

void CustomPopup::OnHidePopup(engine::Callback<> callback) {
  GUIManager::Instance().PopupCloseCallback(std::move(callback));
  GUIManager::Instance().HideGUI();
}

void CustomPopup::RunNextPopup() {
  OnHidePopup({});
}

bool CustomPopup::accepts() {
  // Checked before the sound, so a refused click stays silent.
  if (GUIManager::Instance().IsFading()) return false;
  ProcUtil::PlayButtonSound();
  return true;
}

static const engine::Class<CustomPopup> declared("CustomPopup");

}  // namespace tessarine

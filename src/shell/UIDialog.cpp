/*
 * Shows one DialogContent at a time in a shared frame. AddDialogContent destroys the one before,
 * fits the new one into the scroll area and gives it the title and close button;
 * RemoveDialogContent destroys it and hides the frame.
 */
#include "shell/UIDialog.h"

#include "engine/Class.h"

#include "foundation/info_game.h"
#include "poker/console/IPInputPopup.h"
#include "shell/DialogContent.h"

namespace tessarine {

void UIDialog::AddDialogContent(engine::Ref<DialogContent> dialog) {
  setActive(true);
  if (content) content->object().destroy();
  content = dialog;
  const auto place = find("ScrollRect/content");
  content->object().placeIn(place.get());
  SetSize(content->RectSize().x, content->RectSize().y);
  content->object().setAnchoredPosition({});  // the new size has moved it
  find("Title")->get<engine::Text>()->set(content->title);
  m_oButton = find("CloseBtn(Bg)")->get<engine::Button>();
  // The button is part of the frame and outlives its contents, so the listener of the last one has
  // to go first.
  m_oButton->removeListeners();
  m_oButton->add({content.get(), &DialogContent::OnBackButton});
  content->OnCreate();
}

void UIDialog::RemoveDialogContent() {
  if (content) content->object().destroy();
  content = nullptr;
  setActive(false);
}

std::string UIDialog::GetContentName() const {
  return content ? content->classInfo().name : "";
}

void UIDialog::SetSize(float x, float y) {
  const engine::Vec2 size{x - 2, y - 3};
  const auto place = find("ScrollRect/content");
  const auto scroll = find("ScrollRect")->get<engine::ScrollView>();
  place->setSize(size);
  scroll->horizontal = scroll->vertical = true;
  scroll->setPosition({0, 1});  // the top, wherever the dialog before was left
  // The limits apply to the reduced size: a content 702 wide becomes 700 and stays fixed, 703
  // becomes 701 and scrolls.
  scroll->horizontal = size.x > MAX_WIDTH;
  scroll->vertical = size.y > MAX_HEIGHT;
}

// Six touches open the remote log's address entry on a developer's device.
void UIDialog::OnTouch_OptionTitle() {
  if (find("Title")->get<engine::Text>()->text != "GAME OPTIONS") return;
  // Touches are counted before the device is asked; opening the entry or hiding the dialog sets
  // the count back to 0.
  if (++forLoggerTouchCount < 6 || !info_game::is_developper) return;
  forLoggerTouchCount = 0;
  IPInputPopup::Open(object());
}

void UIDialog::hidden() {
  forLoggerTouchCount = 0;
}

static const engine::Class<UIDialog> declared("UIDialog", [](auto& c) {
  c.method("OnTouch_OptionTitle", &UIDialog::OnTouch_OptionTitle);
});

}  // namespace tessarine

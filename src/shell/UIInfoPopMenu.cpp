/*
 * Answers the buttons of the information menu. started wires the back button to the GUIManager,
 * shown picks which extra button is visible, and OnClickButton closes the menu and then acts by
 * the button's index.
 */
#include "shell/UIInfoPopMenu.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "shell/GUIManager.h"
#include "slot/ModeSlot.h"
#include "slot/Slot.h"

namespace tessarine {

void UIInfoPopMenu::started() {
  if (const auto back = find("Back")) {
    back->get<engine::Button>()->add({&GUIManager::Instance(), &GUIManager::HideInfoGUI});
  }
}

void UIInfoPopMenu::shown() {
  const auto rush = find("Buttons/btn_jr_rush");
  // A menu without the rush button is left as it is; otherwise the other button is shown instead.
  if (!rush) return;
  rush->setActive(false);
  find("Buttons/btn_moregame")->setActive(true);
}

void UIInfoPopMenu::OnClickButton(int index) {
  // The order is the index the buttons send, and ShowPayTablePopup gets the same number: 1 or 2.
  enum { Leave, MoreGames, PayTable, Settings, Profile };
  Debug::Log("UIInfoPopMenu.OnClickButton():: " + std::to_string(index));
  ProcUtil::PlayButtonSound();
  auto& gui = GUIManager::Instance();
  // Done before the switch, so an index without a case closes the menu too.
  gui.HideInfoMenu();
  gui.goPopup->get<engine::Image>()->color = {0, 0, 0, 0.8f};
  const auto slot = info_obj::GetGoSlot();
  switch (index) {
    case Leave:
      if (slot) slot->HidePopup();
      gui.HideGUINow();
      ModeSlot::Instance()->GoLobby();
      break;
    case MoreGames:
    case PayTable:
      gui.ShowPayTablePopup(index);
      break;
    case Settings:
      if (ProcUtil::IsDisConnectPopup()) {
        gui.HideGUINow();
      } else {
        gui.ShowDialog("DCSetting");
      }
      break;
    case Profile:
      slot->OnClickUserInfoButton();
      break;
    default:
      break;
  }
}

static const engine::Class<UIInfoPopMenu> declared("UIInfoPopMenu", [](auto& c) {
  c.method("OnClickButton", &UIInfoPopMenu::OnClickButton);
});

}  // namespace tessarine

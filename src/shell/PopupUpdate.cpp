/*
 * Turns the two pages of the update notice and reports done when the store button is pressed. Its
 * row is a System one, so the returned function is asked only after the popup has scaled in.
 */
#include "shell/PopupUpdate.h"

#include "engine/Device.h"

#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"

namespace tessarine {

void PopupUpdate::showPage(engine::Object& popup, int page) {
  popup.find("page_1")->setActive(page == 1);
  popup.find("page_2")->setActive(page == 2);
}

ProcPopup::Done PopupUpdate::Init() {
  const engine::Ref<engine::Object> popup = *ProcPopup::go_current;
  const bool is_ios = engine::Device::facts().platform == "iOS";
  popup->find("page_1/bg_ios")->setActive(is_ios);
  // One of the two backgrounds is on: every platform other than iOS gets bg_aos.
  popup->find("page_1/bg_aos")->setActive(!is_ios);
  showPage(*popup, 1);
  ProcUtil::PlayShowPopup();
  return [popup] {
    const std::string& button = *ProcInput::nameButton;
    // An empty name, the usual case between presses, keeps the popup open.
    if (button != "UpdateNext" && button != "UpdateBack" && button != "Update") return false;
    ProcUtil::PlayButtonSound();
    if (button == "Update") {
      ProcUtil::UpdateStore();
      return true;
    }
    showPage(*popup, button == "UpdateNext" ? 2 : 1);
    return false;
  };
}

}  // namespace tessarine

/*
 * Notes in the settings that the guide was shown, then returns a function that starts the closing
 * clip on the close button or escape and reports when it is over.
 */
#include "shell/PopupTouchGuide.h"

#include "engine/Storage.h"

#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "shell/PopupClosing.h"

namespace tessarine {

ProcPopup::Done PopupTouchGuide::Init() {
  engine::Settings::set("TouchGuide", "ok");
  engine::Settings::flush();
  ProcUtil::PlayShowPopup();
  return [closing = PopupClosing(ProcPopup::go_current->get<engine::ClipPlayer>())]() mutable {
    if (*ProcInput::nameButton == "close" || ProcUtil::IsEscape()) closing.press();
    return closing.over();
  };
}

}  // namespace tessarine

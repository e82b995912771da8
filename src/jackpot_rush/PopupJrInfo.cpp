/*
 * Runs the popup's pages. Init() returns a callback that owns a Pages and gives true once the
 * popup has closed. Each call lights the dot that fits the scroll position, then turns Escape and
 * buttons into closing or turning a page.
 */
#include "jackpot_rush/PopupJrInfo.h"

#include <algorithm>

#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "shell/PopupClosing.h"
#include "shell/ScrollRectSnap.h"

namespace tessarine {
namespace {

constexpr int pageCount = 3;

class Pages {
 public:
  explicit Pages(const engine::Object& popup)
      : closing_(popup.get<engine::ClipPlayer>()), snap(popup.find("mask")->get<ScrollRectSnap>()) {
    for (int i = 0; i < pageCount; ++i)
      dots_[i] = popup.find("navi" + std::to_string(i + 1))->get<engine::Image>();
    ProcInput::v2_ss = engine::Vec2();  // another view may have been the last to tell its place
    snap->SetScreens(pageCount);
    SetPage(0);
  }

  bool Process() {
    SetPage(GetDotIndex(ProcInput::v2_ss->x));
    if (ProcUtil::IsEscape()) closing_.press();
    // From here on buttons are ignored; only the end of the closing matters.
    if (closing_.began()) return closing_.over();
    const std::string& button = ProcInput::nameButton;
    if (button == "continue" || button == "close") closing_.press();
    if (button == "next" || button == "back") {
      ProcUtil::PlayButtonSound();
      button == "next" ? snap->SnapToNext() : snap->SnapToPrevious();
    }
    return false;
  }

 private:
  static int GetDotIndex(float place) {  // 0 to 1, and a little beyond while it is dragged
    // A place of 0.5 gives 1.5 and so page 1. At 1.0 the product is 3, one past the last page,
    // hence the clamp.
    return std::clamp(static_cast<int>(place * pageCount), 0, pageCount - 1);
  }
  void SetPage(int page) const {
    // Converted once, on the first call, since this runs every frame.
    static const engine::Color lit = ProcUtil::HexToColor("2D88D6FF"),
                               dark = ProcUtil::HexToColor("170623FF");
    for (int i = 0; i < pageCount; ++i) dots_[i]->color = i == page ? lit : dark;
  }

  PopupClosing closing_;
  const engine::Ref<ScrollRectSnap> snap;
  std::array<engine::Ref<engine::Image>, pageCount> dots_;
};

}  // namespace

ProcPopup::Done PopupJrInfo::Init() {
  ProcUtil::PlayShowPopup();
  return [pages = std::make_shared<Pages>(**ProcPopup::go_current)] { return pages->Process(); };
}

}  // namespace tessarine

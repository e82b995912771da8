/*
 * Shows the loading sign, waits half a second, then copies the cell once for each entry the parent
 * dialog reports and lets the dialog fill the copy before it is switched on.
 */
#include "shell/ScrollViewAdapter.h"

#include "engine/Class.h"

#include "shell/DialogContent.h"
#include "shell/GUIManager.h"

namespace tessarine {

void ScrollViewAdapter::started() {
  isLoading = true;
  GUIManager::Instance().ShowLoading();
  run(build());
}

void ScrollViewAdapter::hidden() {  // perhaps before the grid was there
  // Both the end of build() and an early hiding come through here; clearing the flag makes sure
  // that one ShowLoading is matched by one HideLoading.
  if (std::exchange(isLoading, false) && !engine::Scene::destroying()) GUIManager::Instance().HideLoading();
}

engine::Routine ScrollViewAdapter::build() {
  co_await engine::seconds(0.5f);
  const auto dialog = object().getInParents<DialogContent>();
  for (int i = 0, count = dialog->GetScrollViewCount(); i < count; ++i) {
    const auto copy = cell->copy(content);
    dialog->ScrollViewPerfabSet(*copy, i);
    copy->setActive(true);
  }
  hidden();
}

static const engine::Class<ScrollViewAdapter> declared("ScrollViewAdapter", [](auto& c) {
  c.field("cell", &ScrollViewAdapter::cell);
  c.field("content", &ScrollViewAdapter::content);
});

}  // namespace tessarine

// The popup panel, and what is built in.
#include <deque>

#include "engine/Template.h"
#include "engine/Ui.h"

#include "foundation/ContainerProcess.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"

namespace tessarine {
namespace {

using engine::Object;

// By breadth, from the popup panel on, until `visit` says that it is done.
template <class F>
void walkPopupPanel(F visit) {
  // The panel itself is the first to be visited, and pn_popup must be set by then, as it is
  // followed unchecked.
  std::deque<Object*> row{&**info_obj::pn_popup};
  for (; !row.empty(); row.pop_front()) {
    if (visit(*row.front())) return;
    // Children join the row after their parent has been visited and before it is popped, so
    // objects nearer to the panel come first.
    for (const auto& child : row.front()->children()) row.push_back(child.get());
  }
}

}  // namespace

void ProcUtil::CanvasOn(Object& obj, int idx) {
  // An object that already has a canvas keeps it with its old order, and idx is ignored.
  if (obj.get<engine::Canvas>()) return;
  const auto canvas = obj.add<engine::Canvas>();
  canvas->ownOrder = true;
  canvas->order = idx;
}

void ProcUtil::CanvasOff(Object& obj) {
  if (const auto canvas = obj.get<engine::Canvas>()) canvas->destroy();
}

void ProcUtil::PanelCanvasOn() {
  // The flag keeps no count: further calls while it is on do nothing, and a single PanelCanvasOff
  // undoes them all.
  if (!std::exchange(*is_canvas_on, true)) CanvasOn(**info_obj::pn_popup, 2);
}

void ProcUtil::PanelCanvasOff() {
  if (std::exchange(*is_canvas_on, false)) CanvasOff(**info_obj::pn_popup);
}

void ProcUtil::MakeWheelSensitive(float len) {
  walkPopupPanel([&](Object& object) {
    if (const auto view = object.get<engine::ScrollView>()) view->sensitivity = len;
    // Never done, so the walk reaches every scroll view now under the panel; one added later keeps
    // its own sensitivity.
    return false;
  });
}

// Buttons whose template gives them a handler of their own are left alone.
void ProcUtil::ConnectLinkGP() {
  walkPopupPanel([](Object& object) {
    const auto button = object.get<engine::Button>();
    if (!button) return false;
    const auto& handlers = button->onClick;
    // A button qualifies with no handler at all, or with ButtonSwap as its only one. Otherwise the
    // search goes on to the next object.
    if (handlers.size() > 1 || (handlers.size() == 1 && handlers[0].method != "ButtonSwap")) return false;
    // Clearing first leaves exactly one handler, however often this is called. The walk then ends,
    // so one button at most is connected per call.
    button->removeListeners();
    button->add({&**info_obj::cp, &ContainerProcess::ButtonSwap});
    return true;
  });
}

engine::Ref<Object> ProcUtil::GetLobbyObject(const std::string& name) {
  return engine::Resources::prototype("prefab/" + name);
}

engine::Picture ProcUtil::GetThumbnailSprite(int idx) {
  // Indexes outside the range take the nearest end: 7 gives "Thumbnail/007", 70 gives
  // "Thumbnail/065" and -1 gives "Thumbnail/000".
  return engine::Resources::picture(fmt::format("Thumbnail/{:03}", std::clamp(idx, 0, 65)));
}

std::shared_ptr<engine::Texture> ProcUtil::GetThumbnailTexture(int idx) {
  return GetTexture(GetThumbnailSprite(idx));
}

// Built-in pictures share their sheets: this one gets pixels of its own.
std::shared_ptr<engine::Texture> ProcUtil::GetTexture(const engine::Picture& picture) {
  if (!picture) return nullptr;
  const int left = static_cast<int>(picture->area.x), top = static_cast<int>(picture->area.y),
            width = static_cast<int>(picture->area.width), height = static_cast<int>(picture->area.height);
  std::vector<engine::Pixel> pixels;
  // Copied row by row, width pixels to a row, starting at the area's own corner in the sheet.
  for (int y = top; y < top + height; ++y) {
    for (int x = left; x < left + width; ++x) pixels.push_back(picture->texture->at(x, y));
  }
  return engine::Texture::of(width, height, std::move(pixels));
}

std::shared_ptr<engine::Texture> ProcUtil::CreateTexture(int width, int height) {
  return engine::Texture::blank(width, height);
}

engine::Picture ProcUtil::GetFacebookImage(const std::shared_ptr<engine::Texture>& tex) {
  if (!tex || tex->width() != 200 || tex->height() != 200) return nullptr;
  return engine::pictureOf(tex, {0, 0});
}

}  // namespace tessarine

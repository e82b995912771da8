/*
 * Makes dialog contents from templates and leads back from one to the previous. The member type
 * names the content to return to, and the back key and the button share that way.
 */
#include "shell/DialogContent.h"

#include "engine/Class.h"
#include "engine/Template.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "shell/GUIManager.h"
#include "shell/UIDialog.h"

namespace tessarine {

engine::Ref<DialogContent> DialogContent::LoadContent(const std::string& type) {
  if (const auto prototype = engine::Resources::prototype(PREFAB + type)) {
    const auto copy = prototype->copy();
    // The same name picks the template and the component on its copy. If that component is absent
    // or no DialogContent, the cast gives null and the copy is destroyed, so it does not stay
    // behind unused.
    const engine::Ref<engine::Component> content = copy->get(type);
    if (auto* dialog = dynamic_cast<DialogContent*>(content.get())) return dialog;
    copy->destroy();
  }
  Debug::Log("DialogContent:LoadContent: Can't find Prefab! (" + type + ")");
  return nullptr;
}

void DialogContent::OnBackButton() {
  ProcUtil::PlayButtonSound();
  // A previous content that cannot be loaded closes the dialog, just as an empty type does.
  if (const auto previous = type.empty() ? nullptr : LoadContent(type)) {
    GUIManager::Instance().uiDialog->AddDialogContent(previous);
  } else {
    GUIManager::Instance().HideDialog();
  }
}

void DialogContent::step() {
  if (!ProcUtil::IsEscape()) return;
  if (type.empty()) Debug::Log("is_escape - " + object().name());
  // The qualified name runs this class's version even for a derived content.
  DialogContent::OnBackButton();
}

void DialogContent::destroyed() {
  if (!engine::Scene::destroying()) OnRemove();
}

static const engine::Class<DialogContent> declared("DialogContent",
                                                   [](auto& c) { c.field("title", &DialogContent::title); });

}  // namespace tessarine

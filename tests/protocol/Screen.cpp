#include "Screen.h"

#include "foundation/Def.h"
#include "foundation/ProcMode.h"

namespace tessarine {
namespace {

template <class T>
engine::Ref<T> make(const char* name) {
  return engine::Object::create(name)->add<T>();
}

}  // namespace

// Made without a template, the pieces miss what they look for at first; it is handed to them here.
Screen::Screen() : gui(GUIManager::Instance()) {
  ProcMode::mode = Def::MODE_LOAD_LOBBY;
  gui.goModal = &make<engine::Image>("Modal")->object();
  gui.goPopup = engine::Object::create("Popups");
  gui.uiLoading = make<UILoading>("Loading");
  gui.uiLoading->goDataLoading = engine::Object::create("DataLoading", &gui.uiLoading->object());
  gui.uiLoading->goDataLoading->setActive(false);
  gui.uiLoading->LodingPercent = make<engine::Text>("Percent");
  gui.uiPopup = make<UIPopup>("Popup");
  gui.uiPopup->setActive(false);
  gui.uiPopup->textDesc = make<engine::Text>("Description");
  gui.uiPopup->textErrorCode = make<engine::Text>("Code");
  gui.uiPopup->arrButton = {engine::Object::create("Second"), engine::Object::create("First")};
}

}  // namespace tessarine

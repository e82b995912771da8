#pragma once
#include <string>

#include "engine/Scene.h"

namespace tessarine {

// What the dialog frame shows: one class for each dialog, on the built-in template "dialog/CLASS".
class DialogContent : public engine::Component {
 public:
  static constexpr const char* PREFAB = "dialog/";
  static engine::Ref<DialogContent> LoadContent(const std::string& type);  // none and a log line when unknown

  virtual void OnBackButton();  // to the dialog named by `type`, or out
  virtual void OnCreate() {}    // the frame holds it now
  virtual void OnRemove() {}    // it has gone, by any way but the program's end; runs once
  virtual int GetScrollViewCount() { return 0; }
  virtual void ScrollViewPerfabSet(engine::Object&, int) {}  // fills the row of that index

  void step() override;  // the back key
  void destroyed() override;

  engine::Vec2 RectSize() const { return object().size(); }
  void SetPreContent(const std::string& str) { type = str; }

  std::string title;
  std::string type;  // the dialog to go back to; empty = close
};

}  // namespace tessarine

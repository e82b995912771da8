#pragma once
#include "engine/Callback.h"
#include "engine/Scene.h"
#include "engine/Value.h"

#include "shell/RunPath.h"

namespace tessarine {

// Base of the popups that the facade hosts over its darkened backdrop. The queue copies the template,
// the facade hosts the copy, and Init hands over the arguments of the popup's name.
class CustomPopup : public engine::Component {
 public:
  virtual void Init(const engine::Arguments& val) = 0;
  virtual void BackButton();  // to be called from the frame step: the back key closes
  virtual void EffectOn() {}  // a system popup over this one pauses its effects
  virtual void EffectOff() {}
  virtual bool settle() { return false; }  // another one comes; false: PopupTable says what it owes

  void OnHidePopup(engine::Callback<> callback);  // the usual close; the callback runs when it is complete
  void RunNextPopup();                            // the same, with nothing to do afterwards

  RunPath runPath = RunPath::None;

 protected:
  // For buttons that close: with their sound, and false while the popup still comes or goes, when a
  // close would be ignored.
  static bool accepts();
};

}  // namespace tessarine

#pragma once
#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

// The coin in the lobby's top bar: it shows when the next one is due, over the button of the store, where
// it leads.
class ProcBonusCoin {
 public:
  static void Init();
  static void Process();
  static void Click();
  static bool IsCoin();

 private:
  static void Next();

  static inline engine::Static<engine::Ref<engine::Object>> go;
  static inline engine::Static<double> last{0.0};  // the device's time up to which it has counted
};

}  // namespace tessarine

/*
 * Declares a banner whose state is static, so the program has a single one and a new Start takes
 * over whatever is showing. The modes run in a circle: Start enters MODE_APPEAR, Process goes on
 * to MODE_SHOW, a timer sets MODE_DISAPPEAR and Process returns to MODE_HIDE.
 */
#pragma once
#include "engine/Animation.h"
#include "engine/Draw.h"
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// The banner that shows the balance while coins fly to it.
class ProcBankroll {
 public:
  enum Mode { MODE_HIDE, MODE_APPEAR, MODE_SHOW, MODE_DISAPPEAR };

  static void Init();
  static void Process();
  static void Start(float seconds, bool wide);
  // Takes an engine::Value so that ProcTimer can call it with the mode as its argument.
  static void SetMode(engine::Value m);
  static void AniOn(engine::Value);

 private:
  static void place(float fraction);  // 0 hidden, 1 shown

  static inline engine::Static<engine::Ref<engine::Object>> obj, tf;
  static inline engine::Static<engine::Ref<engine::Text>> chip;
  static inline engine::Static<engine::Ref<engine::Image>> img_eff;
  static inline engine::Static<engine::Ref<engine::Animator>> ani;
  static inline engine::Static<int> mode{static_cast<int>(MODE_HIDE)};
  static inline engine::Static<float> time{0.0f};
  static inline engine::Static<bool> wide{false};
  static inline engine::Static<float> canvasWidth{720.0f};
};

}  // namespace tessarine

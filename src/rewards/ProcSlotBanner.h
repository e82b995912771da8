#pragma once

namespace tessarine {

// The offer of a video that slides into an open machine now and then. The longer nobody takes it, the higher
// it multiplies.
class ProcSlotBanner {
 public:
  enum Mode { MODE_WAIT, MODE_APPEAR, MODE_IDLE, MODE_DISAPPEAR, MODE_SKIP };

  static void Init();
  static void Process();
  static void SetMode(int mode);
  static bool ConditionCheck();
  static void OnClickShowAds();

  // The whole game stands still while a video covers it.
  static void OnTimeStop();
  static void OnTimeStart();
};

}  // namespace tessarine

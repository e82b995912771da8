#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The light round a reel.
class S018ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Spin, DirectSpin, On, Rainbow };
  S018ReelLineEffect();
};

// The lamps above and below the reels: they burn where the awaited symbol may come.
class S018SideReelLineEffect : public engine::Component {
 public:
  void Show(int index) { show(index, index + 1, true); }
  void Hide(int index) { show(index, index + 1, false); }
  void ShowAll() { show(0, reels, true); }
  void HideAll() { show(0, reels, false); }
  void SuccessiveShow(int EndIndex) { show(0, EndIndex, true); }
  void SuccessiveHide(int EndIndex) { show(0, EndIndex, false); }

  engine::Ref<engine::Object> obj_Top, obj_Down;  // a child for each reel

 private:
  static constexpr int reels = 5;
  void show(int from, int to, bool isShown);
};

}  // namespace tessarine

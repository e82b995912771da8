#pragma once
#include <vector>

#include "engine/Ui.h"

namespace tessarine {

// A scroll view that comes to rest on whole pages, side by side.
class ScrollRectSnap : public engine::ScrollView {
 public:
  void started() override;
  void step() override;
  void dragged(const engine::PointerEvent& event) override;
  void dragEnded(const engine::PointerEvent& event) override;

  void SetScreens(int num);
  void SnapToNext() { snapBy(1); }
  void SnapToPrevious() { snapBy(-1); }
  void SnapToFirst() { snapTo(0); }
  int CurrentScreen() const;

  int screens = 1;
  float snapSpeed = 10;                // easing rate a second
  float inertiaCutoffMagnitude = 800;  // a flick faster than this turns the page
  bool wrapAround = false;

 private:
  int FindNearest(float place) const;
  void snapTo(float target);
  void snapBy(int pages);

  std::vector<float> points;  // each page's place, 0 to 1
  float stepSize = 0;
  float targetH = 0;
  bool LerpH = false;
  bool dragInit = true;  // the next drag event begins a drag
  int dragStartNearest = 0;
};

}  // namespace tessarine

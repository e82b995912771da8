#pragma once
#include <span>

#include "engine/Draw.h"
#include "engine/Scene.h"

namespace tessarine {

// Drives the whole client from the object "gp": starts every processor once and steps it each frame,
// both in the order of the two tables in the source file.
class ContainerProcess : public engine::Component {
 public:
  struct Entry {
    const char* name;
    void (*run)();
  };
  static std::span<const Entry> frameOrder();

  void created() override;
  void started() override;
  void step() override;
  void focused(bool focus) override;
  void paused(bool pause) override;

  // Handlers of the templates' controls.
  void Button();
  void ButtonSwap();
  void SnapScroll(engine::Vec2 position);
  void btn_positive();
  void btn_negative();
  void btn_click();

  bool is_disconnect = false;  // developer switches, copied into info_game each frame
  bool is_server_down = false;
  float time_spin = 2;         // the spin button held for so long starts rapid spin
  float time_spin_btn = 0.2f;  // between two presses of rapid spin
  float wheel_len = 50;        // scroll sensitivity under the popup panel
  bool m_bStartOnce = false;
  engine::Picture img_guest;
};

}  // namespace tessarine

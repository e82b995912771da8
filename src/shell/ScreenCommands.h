#pragma once
#include <string>
#include <vector>

#include "engine/Curve.h"
#include "engine/Scene.h"

namespace tessarine {

// What animation clips may ask of the screen.
class commander : public engine::Component {
 public:
  void SetBounceScale(float scale) { bounce_scale = scale; }
  void SetBounceTime(float time) { bounce_time = time; }
  void ScreenBounce();
  void PlaySound(std::string name);

  float bounce_scale = 1, bounce_time = 0;
};

// Scales and shifts objects by curves over 0..1.
class target_scales : public engine::Component {
 public:
  void started() override;
  void step() override;
  void StartScale(int idx);  // ignored while that entry runs

  std::vector<engine::Ref<engine::Object>> target;
  std::vector<float> duration;
  std::vector<engine::Curve> scale, pos_x, pos_y;  // missing ones run straight from 0 to 1

 private:
  struct info_target_scales {
    bool is_process = true;
    int idx = 0;
    float time = 0;
  };
  std::vector<info_target_scales> infos;
  std::vector<engine::Vec3> origins;
};

// The same for one object, from wherever it is when it starts.
class command_scale_target : public engine::Component {
 public:
  void step() override;
  void StartScale();

  engine::Ref<engine::Object> target;
  float duration = 1;
  engine::Curve scale = engine::Curve::line(0, 1), pos_x = scale, pos_y = scale;

 private:
  bool is_process = false;
  float time = 0;
  engine::Vec3 origin_position;
};

// Logs the sizes of screen and canvas.
class canvas_info : public engine::Component {
 public:
  void started() override;
};

}  // namespace tessarine

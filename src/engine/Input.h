#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Scene.h"

namespace engine {

enum class Key { Back, Space, Return, Left, Right, Up, Down, Backspace, Tab, A, Y, Count };

struct Touch {
  enum class Phase { Began, Moved, Still, Ended, Cancelled };
  int id = 0;
  Phase phase = Phase::Began;
  Vec2 position;  // canvas units from the middle of the screen, y up
  Vec2 pixels;    // from the lower left corner of the screen
};

// What the player does in this frame. The mouse is touch 0.
class Input {
 public:
  static bool held(Key key);
  static bool pressed(Key key);  // went down in this frame
  static bool released(Key key);
  static const std::vector<Touch>& touches();
  static bool pointerDown();     // the primary pointer
  static bool pointerPressed();  // went down in this frame
  static Vec2 pointer();
  static Vec2 wheel();                // notches turned in this frame, up and right
  static const std::string& typed();  // text entered in this frame

  // For the window, tests and the robot: they take effect in the next frame.
  static void feedKey(Key key, bool down);
  static void feedPointer(Vec2 position, bool down, int id = 0);
  static void feedWheel(Vec2 notches);
  static void feedText(const std::string& text);
  static void step();
};

}  // namespace engine

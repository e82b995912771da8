#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Draw.h"

// Watches what every frame shows and notes what no player should see: a thing that is there for one to three
// frames, or gone, or stands elsewhere, in another size, brighter, or with other words. What moves, counts or
// flickers just before or after is meant to. So are lamps, films, the cells of reels, particles and lines,
// buttons pressed as soon as they come, and a "-" in place of an answer.
class Eye {
 public:
  void look(double time);                                                // after each frame
  std::vector<std::string> take() { return std::exchange(noted_, {}); }  // since the last time

 private:
  static constexpr int flashFrames = 3;   // frames of a flash, at most
  static constexpr int framesAround = 6;  // before and after it, which tell what is usual
  static constexpr int kept = framesAround + flashFrames + framesAround;

  struct Look {  // of a thing in one frame
    bool there = false, solid = false;
    float alpha = 0, depth = 0;
    int layer = 0, order = 0;
    engine::Box box, seen;  // canvas units; the part on the screen
    std::string words;      // or the picture's name
  };
  struct Thing {
    engine::Ref<engine::Object> object;
    std::string path;
    bool isText = false, isCell = false, isControl = false;
    bool blinks = false, wraps = false;  // by its clips
    std::array<Look, kept> looks;        // by frame
  };
  struct Step {  // from one look to the next
    bool comes = false, rises = false;
    double way = 0, fade = 0, count = 0;
  };
  struct Flash {
    const Thing* thing;
    std::string what;
  };

  void note(const engine::Drawable& drawable, Look look);
  bool isSolid(const engine::Image& image);
  Step step(const Thing& thing, int frame) const;  // to this frame
  const char* surprise(const Thing& thing, int frame, int other) const;
  std::string judge(const Thing& thing) const;
  bool isOnItsWay(const Thing& thing, int begin, int after) const;
  static void learn(Thing& thing);
  bool isSeen(const Thing& thing, int frame) const;
  bool isReplaced(const Thing& thing, int from, int to) const;
  void tell(const std::vector<Flash>& flashes);

  double time_ = 0;
  int frame_ = kept;
  int pressed_ = 0;  // the frame in which a finger or the space bar went down
  bool isDown_ = false;
  std::vector<std::unique_ptr<Thing>> things_;  // in the order in which they were first seen
  std::unordered_map<const engine::Drawable*, Thing*> known_;
  std::map<std::weak_ptr<const engine::PictureData>, bool, std::owner_less<>> solid_;
  std::vector<std::string> noted_;
};

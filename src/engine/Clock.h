#pragma once
#include <cstdint>
#include <ctime>
#include <string>

namespace engine {

// The clocks of the current frame. Tests and the robot step them by hand.
class Clock {
 public:
  static float delta();  // scaled seconds of this frame: waits, tweens, timers, animations
  static double now();   // scaled seconds since the start
  static float scale();
  static void setScale(float scale);  // 0 stops all scaled time; the frame loop goes on
  static float realDelta();
  static double realNow();
  static std::int64_t frame();

  static double utcNow();   // seconds since 1970
  static bool newSecond();  // utcNow() reached another whole second with this frame
  static std::tm utc(std::int64_t secondsSince1970);
  static std::tm local(std::int64_t secondsSince1970);
  static std::int64_t secondsOf(const std::tm& utc);
  // Day, month and hour forms "yyyyMMdd", "yyyy-MM-dd", "MMMM dd, yyyy", "HH:mm:ss.fff", English.
  static std::string text(const std::string& form, double secondsSince1970, bool local = true);

  static void advance(float realSeconds);       // a new frame begins; the frame loop calls it
  static void setUtc(double secondsSince1970);  // from here on UTC follows the real seconds of frames
};

}  // namespace engine

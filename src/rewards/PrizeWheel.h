#pragma once
#include <functional>
#include <string>

#include "engine/Curve.h"
#include "engine/Routine.h"
#include "engine/Scene.h"

namespace tessarine {

// A wheel of prizes that the server decides: it turns until the slice of that name rests under the pointer
// at the top. What makes one wheel differ from another is said in this record:
//
//   co_await turn({.wheel = wheel, .slices = wheel, .prize = [this] { return won; }});
struct PrizeWheel {
  engine::Ref<engine::Object> wheel;
  engine::Ref<engine::Object> slices;  // its children, each turned to its place and named by its prize
  std::function<std::string()> prize;  // empty until it is known

  float idleSpeed = 0;                              // degrees a second until then
  float freeTurn = 1;                               // seconds at full speed once it is known
  float way = 1080;                                 // degrees from there, less where wheel and slice stand
  engine::Curve speed = engine::Curve::line(1, 1);  // part of the full speed, by the part of the way left
  bool waitsToStart = true, waitsToLand = false;    // while a message is on the screen
  float pause = 2;                                  // seconds from the landing to the end

  std::function<void(int slice)> found;  // the one it will stop at; not called when none has that name
  std::function<void()> turned;          // each frame of the way
  std::function<void()> settled;         // it stands still
};

engine::Routine turn(PrizeWheel kind);

}  // namespace tessarine

#pragma once
#include <string>

#include "engine/Callback.h"

namespace engine {

// One run of the program: everything static starts fresh and ends with it.
class Engine {
 public:
  struct Options {
    std::string folder;     // persistent folder; empty = the user's own with a window, else none
    std::string resources;  // packed built-in resources
    std::string title = "Tessarine";
    bool window = false;  // else nothing is drawn but pictures that are asked for
    bool sound = false;
  };
  explicit Engine(const Options& options);
  ~Engine();

  // One frame: input and finished transfers, start steps, component steps, delayed calls and
  // routines, end-of-frame waits, destruction.
  void frame(float seconds);
  void run();                          // frames at 60 a second until the window closes or the game quits
  void shot(const std::string& path);  // what the screen shows now, as PNG
};

}  // namespace engine

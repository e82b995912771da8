#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

struct Pixel;

// The window the game is seen in. Without one, a hidden stand-in draws the pictures that are asked
// for. Only the engine's own drawing and frame loop use it.
class Window {
 public:
  static bool open(const std::string& title);  // false and one error line when there is no display
  static bool isOpen();
  static void step();             // what the player and the desktop have done
  static SDL_Renderer* drawer();  // none when nothing can be drawn here
  static Box screen();            // where the game lies in the window, in pixels from the upper left

  // Pixels in the graphics card's memory, brought there when they are first drawn.
  class Picture {
   public:
    Picture() = default;
    Picture(const Picture&) = delete;
    ~Picture();
    SDL_Texture* current() const;  // none when it has yet to be brought there, or has changed
    SDL_Texture* get(int width, int height, const std::vector<Pixel>& pixels);
    void changed(int x, int y, int width, int height);

   private:
    SDL_Texture* texture_ = nullptr;
    int drawerNumber_ = 0;                             // a closed drawer has taken its pictures along
    int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;  // changed since it was brought there
  };
};

}  // namespace engine

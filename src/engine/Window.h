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
//
// A phone is turned by its player. The window turns by itself what lies on its side, and the pointer with
// it: scenes, and pictures that are asked for, know nothing of it.
class Window {
 public:
  static bool open(const std::string& title);  // false and one error line when there is no display
  static bool isSeen();                        // open, and not minimised
  static void step();                          // what the player and the desktop have done
  static void turnWhen(bool (*liesOnSide)());  // the game's word on what stands in front
  static void turn();                          // as that lies now
  static SDL_Renderer* drawer();               // none when nothing can be drawn here
  // Where the game lies in the window, in pixels from the upper left. Wider than high: it is turned.
  static Box screen();

  // Pixels in the graphics card's memory. They come there from the top down, as far as they are missing.
  class Picture {
   public:
    struct Area {
      int left = 0, top = 0, right = 0, bottom = 0;
      bool empty() const { return top >= bottom; }
    };
    Picture() = default;
    Picture(const Picture&) = delete;
    ~Picture();
    SDL_Texture* current() const;  // none while pixels are missing
    bool hasRoom() const;
    bool makeRoom(int width, int height);  // for all of them; false when the card has none
    const Area& missing() const { return missing_; }
    void changed(const Area& area);
    void put(int bottom, const Pixel* pixels, int width);  // what is missing above that row; `width` of all

   private:
    SDL_Texture* texture_ = nullptr;
    int drawerNumber_ = 0;  // a closed drawer has taken its pictures along
    Area missing_;
  };
};

}  // namespace engine

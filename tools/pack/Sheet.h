#pragma once
#include <string>
#include <vector>

#include "Palette.h"

namespace tessarine {

// Pictures side by side in one texture, so that a screen is drawn in few steps.
struct Sheet {
  struct Place {
    int picture = 0;  // in the list that was arranged
    int x = 0, y = 0, width = 0, height = 0;
  };
  int width = 0, height = 0;
  std::vector<Place> places;
};

// Fills as few sheets as it takes. A large picture gets its own, and takes memory only where it is seen.
std::vector<Sheet> arrange(const std::vector<Drawing>& pictures);
Bitmap render(const Sheet& sheet, const std::vector<Drawing>& pictures);  // on several threads

}  // namespace tessarine

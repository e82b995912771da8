#pragma once
#include <string>

namespace tessarine {

// Begins the game in a running engine: reads the installation's settings and brings the main scene to
// life. Its start steps do the rest, in the next frame.
void launch(const std::string& settingsFile);

}  // namespace tessarine

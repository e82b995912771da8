#pragma once
#include <string>

#include "engine/Draw.h"
#include "engine/Routine.h"

namespace tessarine {

// Pictures by address, put into an image that keeps what it shows when something fails. To be run by
// whoever owns the image.
class AssetLoader {
 public:
  static engine::Routine LoadImageFromURL(std::string url,
                                          engine::Ref<engine::Image> image);  // told by the network
  static engine::Routine GetImage(std::string url, engine::Ref<engine::Image> image);
};

}  // namespace tessarine

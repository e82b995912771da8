#pragma once
#include <memory>
#include <string>

#include "engine/Callback.h"

namespace tessarine {

// A network of rewarded videos.
class VideoAds {
 public:
  enum class Result { Finished, Skipped, Failed };
  using Done = engine::Callback<Result>;
  static VideoAds& current();  // the local form, unless another has taken its place
  static void set(std::shared_ptr<VideoAds> other);

  virtual ~VideoAds() = default;
  virtual bool supported() const = 0;
  virtual void init(const std::string& gameId, bool test) = 0;
  virtual bool ready(const std::string& placement) const = 0;
  virtual void show(const std::string& placement, Done done) = 0;  // the result comes late, or never
};

}  // namespace tessarine

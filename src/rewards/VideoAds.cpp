/*
 * Holds the one video network in use. Until set() puts in another, current() creates a local one
 * that plays a VideoCard for any placement.
 */
#include "rewards/VideoAds.h"

#include "engine/Static.h"

#include "rewards/VideoCard.h"

namespace tessarine {
namespace {

engine::Static<std::shared_ptr<VideoAds>> network;

class LocalVideos : public VideoAds {
 public:
  bool supported() const override { return true; }
  void init(const std::string&, bool) override {}
  bool ready(const std::string&) const override { return VideoCard::isThere(); }
  // take() uses up the order that decides how this video ends, so the following video gets the
  // next one.
  void show(const std::string&, Done done) override { VideoCard::show(VideoCard::take(), std::move(done)); }
};

}  // namespace

VideoAds& VideoAds::current() {
  if (!*network) *network = std::make_shared<LocalVideos>();
  return **network;
}

void VideoAds::set(std::shared_ptr<VideoAds> other) {
  *network = std::move(other);
}

}  // namespace tessarine

#pragma once
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

#include "rewards/VideoAds.h"

namespace tessarine {

// Stands for the videos of all networks here: a card over everything, for a few seconds of real time, since
// the game's may stand still. Its cross, or the back key, skips it.
class VideoCard : public engine::Component {
 public:
  static constexpr float length = 5;
  enum class Order { Finish, Skip, Fail, Silent, None };  // None holds until the next order

  static void next(Order order);  // what becomes of the next video, then of the one after it
  static Order take();
  static bool isThere();  // a video can be had
  static bool covers();   // one lies over the game, which hears no key then
  static engine::Ref<VideoCard> show(Order order, VideoAds::Done done);

  void step() override;
  void Skip() { end(VideoAds::Result::Skipped); }

  engine::Ref<engine::Text> count;
  engine::Ref<engine::Image> bar;
  engine::Ref<engine::Object> rays;

 private:
  void end(VideoAds::Result result);

  static inline engine::Static<engine::Ref<VideoCard>> shown;
  static inline engine::Static<std::vector<Order>> orders;
  Order order_ = Order::Finish;
  VideoAds::Done done_;
  float time_ = 0;
};

}  // namespace tessarine

#include "rewards/VideoCard.h"

#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Input.h"

#include "foundation/ProcUtil.h"

namespace tessarine {

using Result = VideoAds::Result;

void VideoCard::next(Order order) {
  // A None at the back gives way to the new order: {Finish, None} and then Skip leaves {Finish,
  // Skip}.
  if (!orders->empty() && orders->back() == Order::None) orders->pop_back();
  orders->push_back(order);
}

VideoCard::Order VideoCard::take() {
  if (orders->empty()) return Order::Finish;
  const Order order = orders->front();
  // None stays in the queue, so isThere() keeps saying no until next() replaces it.
  if (order != Order::None) orders->erase(orders->begin());
  return order;
}

bool VideoCard::isThere() {
  return orders->empty() || orders->front() != Order::None;
}

bool VideoCard::covers() {
  return static_cast<bool>(shown);
}

engine::Ref<VideoCard> VideoCard::show(Order order, VideoAds::Done done) {
  const auto card =
      ProcUtil::GetLobbyObject("VideoCard")->copy(engine::Scene::find("Canvas2D"))->get<VideoCard>();
  card->order_ = order;
  card->done_ = std::move(done);
  shown = card;
  return card;
}

void VideoCard::step() {
  const float passed = engine::Clock::realDelta();
  time_ += passed;
  // Rounded up, so that 4.2 seconds left show as 5 and 0 appears only at the end.
  count->set(std::to_string(static_cast<int>(std::ceil(std::max(length - time_, 0.0f)))));
  bar->filled = std::min(time_ / length, 1.0f);
  rays->turn(-12 * passed);
  if (order_ == Order::Fail) return end(Result::Failed);
  const bool isSkipped = order_ == Order::Skip && time_ >= length / 2;
  if (isSkipped || engine::Input::pressed(engine::Key::Back)) return Skip();
  if (time_ >= length) end(Result::Finished);
}

void VideoCard::end(Result result) {
  // A skip and the running out may both come before the card is gone; only the first may report.
  if (object().doomed()) return;
  object().destroy();
  if (order_ != Order::Silent) done_(result);
}

static const engine::Class<VideoCard> declared("VideoCard", [](auto& c) {
  c.field("count", &VideoCard::count);
  c.field("bar", &VideoCard::bar);
  c.field("rays", &VideoCard::rays);
  c.method("Skip", &VideoCard::Skip);
});

}  // namespace tessarine

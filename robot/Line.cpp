/*
 * Makes web requests, mail and live connections keep to the game's clock. The network is waited
 * for on the spot, in real time, and the game hears of the result only when its own time has come.
 * Requests use a due time for this, mail the frame number, and LiveLine tells the server how much
 * time has passed.
 */
#include "Line.h"

#include <chrono>
#include <future>
#include <limits>
#include <thread>

#include "engine/Clock.h"

using namespace engine;

namespace {

constexpr int later = 202;

class TimedRequest final : public WebRequest {
 public:
  explicit TimedRequest(Order order) : order_(std::move(order)), due_(Clock::realNow()) { send(); }

  bool done() const override {
    // The server has kept its answer until then, whenever the game looks.
    if (Clock::realNow() > due_ && answer_->status() == later) send();
    // Compared once more, because send() may have put due_ off again.
    return Clock::realNow() > due_;
  }
  float progress() const override { return done() && error().empty() ? 1.0f : 0.0f; }
  const std::string& error() const override { return answer_->error(); }
  const std::string& bytes() const override { return answer_->bytes(); }
  std::string takeBytes() override { return answer_->takeBytes(); }
  int status() const override { return done() ? answer_->status() : 0; }

 private:
  // What a player's frames receive bit by bit is no work of this one.
  void send() const {
    answer_ = std::async(std::launch::async, [&] { return fetch(order_); }).get();
    if (answer_->status() != later) return;
    // Counts from the last due time and not from now, so it doesn't matter how late the game
    // looks: 100 and an answer of "2.5" make 102.5. With an empty answer the request is never
    // done.
    due_ += answer_->bytes().empty() ? std::numeric_limits<double>::infinity() : std::stod(answer_->bytes());
  }

  Order order_;
  mutable std::unique_ptr<WebRequest> answer_;
  mutable double due_;  // the game hears of the answer in the first frame after it
};

class TimedMail final : public Mail {
 public:
  TimedMail(const Server& server, const Letter& letter) : mail_(begin(server, letter)) {
    using Time = std::chrono::steady_clock;
    constexpr auto patience = std::chrono::seconds(3);
    int progress = -1;
    // Each sign of progress renews the three seconds, so a slow mail goes on and only a stalled
    // one ends the wait.
    for (auto moved = Time::now(); !mail_->done() && Time::now() - moved < patience;) {
      WebRequest::step(10);
      const int now = mail_->progress();
      if (std::exchange(progress, now) != now) moved = Time::now();
    }
  }
  // Not in the frame that sent it, even if the work was finished within the constructor.
  bool done() const override { return Clock::frame() > begun_ && mail_->done(); }
  const std::string& error() const override { return mail_->error(); }
  int progress() const override { return mail_->progress(); }

 private:
  const std::unique_ptr<Mail> mail_;
  const std::int64_t begun_ = Clock::frame();
};

// Gives up silently after one real second, so the code behind it can't rely on isDone being true.
template <class F>
void settle(const F& isDone) {
  using Time = std::chrono::steady_clock;
  for (const auto begin = Time::now(); Time::now() - begin < std::chrono::seconds(1);) {
    WebSocket::gather();
    if (isDone()) return;
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
}

}  // namespace

std::unique_ptr<Mail> mailInTime(const Mail::Server& server, const Mail::Letter& letter) {
  return std::make_unique<TimedMail>(server, letter);
}

std::unique_ptr<WebRequest> sendInTime(const WebRequest::Order& order) {
  return std::make_unique<TimedRequest>(order);
}

void LiveLine::lead(double seconds) {
  constexpr double atLeast = 0.5;  // while nothing is said
  const WebSocket::Traffic& live = WebSocket::traffic();
  settle([&] { return live.changing == 0; });
  passed_ += seconds;
  // passed_ is kept on return and handed over later as one sum; in silence, that is after about
  // thirty frames of 1/60 second.
  if (!live.open || (live.sent == sent_ && passed_ < atLeast)) return;
  int texts = 0, frames = 0, clients = 0;
  const auto pass = [&](double time) {
    const Json answer = ask_(Json::object({{"do", "live"}, {"value", time}}));
    texts += answer.at("texts").asInt();
    frames += answer.at("frames").asInt();
    clients = answer.at("clients").asInt();
  };
  // The server must have all texts sent so far before its time moves, or the network's real speed
  // would shape the outcome. Asking with 0 only collects the counts.
  settle([&] { return pass(0), texts >= live.sent - sent_ && clients == live.open; });
  pass(std::exchange(passed_, 0));
  settle([&] { return live.received - received_ >= frames; });
  sent_ = live.sent;
  received_ = live.received;
}

/*
 * Joins a test to the engine: the constructor subscribes to the log and takes over the web
 * transport, so lines and requests land in vectors that the expectations search later. Each frame
 * finishes background work, steps the engine and then may run the timers itself. A request is
 * recorded first, then gets a scripted answer, which counts as done only after the clock and the
 * frame number have moved on.
 */
#include "Game.h"

#include <cmath>
#include <filesystem>
#include <gmock/gmock.h>

#include "engine/Background.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Template.h"

#include "foundation/ContainerProcess.h"
#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "foundation/ProcTimer.h"
#include "foundation/info_obj.h"

namespace tessarine {
namespace {

std::string newFolder() {
  std::string path = (std::filesystem::temp_directory_path() / "tessarine-test-XXXXXX").string();
  // mkdtemp replaces the X's in place, so afterwards the string holds the real name.
  if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder");
  return path;
}

// Ends by the clock; an open one never does.
class ScriptedRequest : public engine::WebRequest {
 public:
  // The answer is copied, since send() may pop the original from its queue right afterwards. The
  // delay is read from that copy, so answer_ has to stay declared before due_.
  explicit ScriptedRequest(const Game::Answer* answer)
      : open_(!answer),
        answer_(answer ? *answer : Game::Answer()),
        due_(engine::Clock::realNow() + answer_.seconds) {}
  bool done() const override {
    return !open_ && engine::Clock::frame() > frame_ && engine::Clock::realNow() >= due_;
  }
  float progress() const override { return done() ? 1 : 0; }
  const std::string& error() const override { return done() ? answer_.error : none_; }
  const std::string& bytes() const override {
    return done() && answer_.error.empty() ? answer_.bytes : none_;
  }
  int status() const override {
    if (!done()) return 0;
    // Takes the leading number: "404 Not Found" gives 404, while "couldn't connect to host" gives
    // 0, the same as a request that is still running.
    return answer_.error.empty() ? 200 : std::atoi(answer_.error.c_str());
  }

 private:
  const bool open_;
  const Game::Answer answer_;
  const double due_;
  const std::int64_t frame_ = engine::Clock::frame();
  const std::string none_;
};

}  // namespace

Game::Game() : folder_(newFolder()), engine_({.folder = folder_}) {
  engine::Clock::setUtc(std::floor(engine::Clock::utcNow()));  // a test that counts seconds sees whole ones
  engine::Log::setTerminal(false);
  engine::Log::subscribe([this](const std::string& text, const std::string&, engine::LogKind kind) {
    lines_.push_back(text);
    // An error is kept in both lists, so expectLog finds it too.
    if (kind >= engine::LogKind::Error) errors_.push_back(text);
  });
  Debug::ToggleShowDebugMessages(true);
  Deployment::set("log", "on");
  engine::WebRequest::setTransport([this](const engine::WebRequest::Order& order) { return send(order); });
}

Game::~Game() {
  std::filesystem::remove_all(folder_);
}

void Game::frame(float seconds) {
  engine::BackgroundWork::finishAll();
  engine_.frame(seconds);
  // The timers of after() hang on this call whenever no enabled cp is there.
  if (!info_obj::cp || !info_obj::cp->enabled()) ProcTimer::Process();
}

void Game::run(float seconds) {
  // Runs whole frames and rounds up: 1 second is 8 frames, 0.3 seconds are 3 frames and so 0.375.
  for (float time = 0; time < seconds; time += frameTime) frame();
}

std::string Game::korean(std::int64_t time) {
  const std::tm utc = engine::Clock::utc(time);
  // The hour goes from 00 to 11: 13:05:09 ends in 01:05:09, and noon in 00:00:00 with the
  // afternoon's word.
  return fmt::format("{:04}-{:02}-{:02} {} {:02}:{:02}:{:02}", utc.tm_year + 1900, utc.tm_mon + 1,
                     utc.tm_mday, utc.tm_hour < 12 ? "오전" : "오후", utc.tm_hour % 12, utc.tm_min,
                     utc.tm_sec);
}

void Game::after(float seconds, std::function<void()> f) {
  ProcTimer::RegistTimer(seconds, [f = std::move(f)](engine::Value) { f(); });
}

void Game::enter() {
  engine::Resources::open("build/content/resources.pack");
  if (!engine::Resources::enter("shell/main"))
    throw std::runtime_error("no main scene: ./test packs the content first");
}

void Game::stage() {
  enter();
  engine::Scene::find("gp")->get<ContainerProcess>()->setEnabled(false);
  info_obj::Init();
}

std::string Game::log() const {
  std::string all;
  for (const std::string& line : lines_) all += line + "\n";
  return all;
}

void Game::expectLog(const std::string& part) const {
  EXPECT_THAT(log(), testing::HasSubstr(part));
}
void Game::expectLogs(const std::vector<std::string>& parts) const {
  const std::string all = log();
  std::size_t at = 0;
  for (const std::string& part : parts) {
    at = all.find(part, at);
    if (at == std::string::npos) {
      ADD_FAILURE() << '"' << part << "\" is missing, or comes too early, in\n" << all;
      return;
    }
    // Goes on behind the match, so two equal parts need two separate places in the log.
    at += part.size();
  }
}
void Game::expectNoLog(const std::string& part) const {
  EXPECT_THAT(log(), testing::Not(testing::HasSubstr(part)));
}

void Game::expectNoErrors() const {
  EXPECT_THAT(errors_, testing::IsEmpty());
}

int Game::countRequests(const std::string& part) const {
  return static_cast<int>(std::count_if(requests_.begin(), requests_.end(), [&](const auto& order) {
    return order.url.find(part) != std::string::npos;
  }));
}

std::string Game::lastBody(const std::string& part) const {
  const auto last = std::find_if(requests_.rbegin(), requests_.rend(), [&](const auto& order) {
    return order.url.find(part) != std::string::npos;
  });
  return last == requests_.rend() ? "" : last->body;
}

std::unique_ptr<engine::WebRequest> Game::send(const engine::WebRequest::Order& order) {
  requests_.push_back(order);
  // Parts are tried in the map's sorted order, not in the order of the answer() calls. When an
  // address holds two of them, the one that sorts first wins.
  for (auto& [part, answers] : answers_) {
    if (order.url.find(part) == std::string::npos || answers.empty()) continue;
    auto request = std::make_unique<ScriptedRequest>(&answers.front());
    if (answers.size() > 1) answers.pop_front();
    return request;
  }
  return std::make_unique<ScriptedRequest>(nullptr);
}

}  // namespace tessarine

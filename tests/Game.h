#pragma once
#include <deque>
#include <functional>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/Web.h"

namespace tessarine {

// A fresh game for one test: no window, a folder of its own that is deleted afterwards, a clock that
// only run() moves, a captured log, and a web that answers as the test says.
//
//   Game game;
//   game.answer("slot_spin.php", {R"({"EC":0,"CH":900})"});
//   NetManager::Instance().SpinREQ(...);
//   game.run(1);
//   game.expectLog("SetLevelUpBefore");
class Game {
 public:
  Game();
  ~Game();
  Game(const Game&) = delete;

  // ---- time: frames of an eighth of a second, which sum up exactly ----
  static constexpr float frameTime = 0.125f;
  void run(float seconds);
  void frame(float seconds = frameTime);
  void after(float seconds, std::function<void()> f);  // on the game's clock
  static std::string korean(std::int64_t time);        // as the schedules of the servers have it

  // ---- scene; without one, tests make the few objects they need ----
  void enter();  // the main scene: the whole game, from its start
  void stage();  // the same, but nothing drives it: tests call the processors they want

  // ---- log ----
  std::string log() const;  // all lines so far
  void clearLog() { lines_.clear(), errors_.clear(); }
  void expectLog(const std::string& part) const;
  void expectLogs(const std::vector<std::string>& parts) const;  // in this order
  void expectNoLog(const std::string& part) const;
  void expectNoErrors() const;

  // ---- web: who asks for an address that holds `part` gets these answers in turn, the last one again
  // and again. Without an answer a request stays open. ----
  struct Answer {
    std::string bytes;
    float seconds = 0;  // until it comes; never in the frame of the request
    std::string error;  // "404 Not Found", "couldn't connect to host"
  };
  void answer(const std::string& part, Answer answer) { answers_[part].push_back(std::move(answer)); }
  void forget(const std::string& part) { answers_.erase(part); }
  const std::vector<engine::WebRequest::Order>& requests() const { return requests_; }
  int countRequests(const std::string& part) const;
  std::string lastBody(const std::string& part) const;  // of the latest one to such an address

  const std::string& folder() const { return folder_; }

 private:
  std::unique_ptr<engine::WebRequest> send(const engine::WebRequest::Order& order);

  const std::string folder_;
  std::vector<std::string> lines_, errors_;
  std::map<std::string, std::deque<Answer>> answers_;
  std::vector<engine::WebRequest::Order> requests_;
  engine::Engine engine_;  // ends first, and still logs
};

}  // namespace tessarine

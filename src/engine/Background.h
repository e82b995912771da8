#pragma once
#include <chrono>
#include <cstdint>
#include <future>
#include <memory>
#include <vector>

#include "engine/Clock.h"
#include "engine/Static.h"

namespace engine {

class BackgroundWork {
 public:
  // Waits for all that is under way: a clock that is stepped by hand stands still meanwhile.
  static void finishAll() {
    for (const auto& each : *all) {
      if (const auto work = each.lock()) work->wait();
    }
  }

 protected:
  BackgroundWork() = default;
  virtual ~BackgroundWork() = default;
  virtual void wait() const = 0;
  static inline Static<std::vector<std::weak_ptr<BackgroundWork>>> all;
};

// Work on a thread of its own, for what the disk keeps waiting. The frame polls it: done, never before the
// next frame, then the result.
template <class T>
class Background {
 public:
  Background() = default;
  template <class F>
  explicit Background(F work) : work_(std::make_shared<Work>()) {
    work_->result = std::async(std::launch::async, std::move(work));
    Work::add(work_);
  }
  explicit operator bool() const { return work_ != nullptr; }  // something was begun
  bool done() const {
    return work_ && Clock::frame() > work_->begun &&
           work_->result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  }
  T result() const { return work_->result.get(); }

 private:
  struct Work final : BackgroundWork {
    std::shared_future<T> result;
    std::int64_t begun = Clock::frame();
    void wait() const override { result.wait(); }
    static void add(const std::shared_ptr<Work>& work) {
      std::erase_if(*all, [](const auto& each) { return each.expired(); });
      all->push_back(work);
    }
  };
  std::shared_ptr<Work> work_;
};

}  // namespace engine

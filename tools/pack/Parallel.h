#pragma once
#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace tessarine {

// Does `work` for 0 to count - 1 on all processors. The first failure is thrown on once all have ended.
template <class F>
void parallel(std::size_t count, F&& work) {
  std::atomic<std::size_t> next = 0;
  std::exception_ptr failure;
  std::mutex guard;
  const auto run = [&] {
    for (std::size_t i = next++; i < count; i = next++) {
      try {
        work(i);
      } catch (...) {
        const std::lock_guard lock(guard);
        if (!failure) failure = std::current_exception();
      }
    }
  };
  std::vector<std::jthread> threads(
      std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency())));
  for (auto& thread : threads) thread = std::jthread(run);
  threads.clear();
  if (failure) std::rethrow_exception(failure);
}

}  // namespace tessarine

#pragma once
#include <string>

#include "foundation/SoundManager.h"

namespace tessarine {

// A built-in effect that goes on for as long as this does: whoever holds it can't leave it behind.
class LoopingSound {
 public:
  LoopingSound() = default;
  explicit LoopingSound(std::string name) : name_(std::move(name)) {
    SoundManager::Instance().PlayLocal(name_, true);
  }
  LoopingSound(LoopingSound&& other) noexcept { name_.swap(other.name_); }
  LoopingSound& operator=(LoopingSound&& other) noexcept {
    name_.swap(other.name_);
    return *this;
  }
  ~LoopingSound() { stop(); }
  void stop() {
    if (SoundManager::exists()) stopSound(name_);
    name_.clear();
  }

 private:
  std::string name_;
};

}  // namespace tessarine

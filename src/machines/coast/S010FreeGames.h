#pragma once
#include <cstdint>

#include "engine/Animation.h"

namespace tessarine {

class UISpriteNumber;
class UIWin;

// The banner that opens the free games and closes them with their total.
class S010FreeGames : public engine::Component {
 public:
  void StartFree(int freeCount);
  void EndFree(std::uint64_t total);
  void OnShowResult();  // called by the closing clip

  engine::Ref<UIWin> uiWin;
  engine::Ref<UISpriteNumber> uiFreeCount;
  engine::Ref<engine::Animator> animator;

 private:
  std::uint64_t total_ = 0;
};

}  // namespace tessarine

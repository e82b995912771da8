#pragma once
#include "engine/Animation.h"

#include "slot/kit/KitReel.h"

namespace tessarine {

// Its symbols can fall out of the picture and back in, and a big wild can stand in front of them.
class CoastReel : public KitReel {
 public:
  static constexpr float bigWildFall = 0.5f;  // seconds
  CoastReel();

  void CreateBigWild();
  void SetActiveBigWild(bool visible) { aniBigWild->setActive(visible); }
  void ShowBigWild();
  void DropDown();
  void ShowDown();

  engine::Ref<engine::ClipPlayer> aniBigWild;  // the template, then the reel's own
};

}  // namespace tessarine

#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Draw.h"

namespace tessarine {

class UILevelUp;

// The player bar on a machine's first info button: picture, name, level and experience. After a
// level gained it celebrates each one before it settles on the new.
class UIUserInfo : public engine::Component {
 public:
  using Done = engine::Callback<const std::string&>;

  void created() override;
  void started() override;

  void UpdateUserInfo(bool bInit);
  void ShowLevelUp(engine::Ref<UILevelUp> banner, Done callback, const std::string& countingSound);
  void ShowLevelUp(engine::Ref<engine::Object> banner, Done callback, const std::string& countingSound);
  void NickNameSet();
  void VipLevelSet();
  void PicImageSet();

  engine::Ref<engine::Image> picImage;
  engine::Ref<engine::Text> textLevel, textName;
  engine::Ref<engine::Image> guageImage;
  engine::Ref<engine::Text> textLevelPercent, textVipLevel;  // optional
  float timer = 0;                                           // of the running celebration
  engine::RoutineHandle levelupEvent;
  float waitingTimer = 0;  // of the gauge's move
  float duration = 0.8f;

 private:
  engine::Routine moveGauge(float from, float to);
  engine::Routine celebrate(engine::Ref<engine::Object> banner, float seconds, Done callback);

  engine::RoutineHandle gauge_;
};

}  // namespace tessarine

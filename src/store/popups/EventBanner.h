#pragma once
#include "engine/Animation.h"
#include "engine/Draw.h"

#include "shell/CustomPopup.h"

namespace tessarine {

// The sale that runs: how long still, and a way to the store. Its children are the kinds of sales.
class EventBanner : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // the child to show
  void step() override;
  void BackButton() override;
  void OnClickCloseButton();
  void OnClickEventStoreButton();

 private:
  void leave(const char* state, const char* sound, float seconds, engine::Callback<> then);

  engine::Ref<engine::Animator> ani;
  engine::Ref<engine::Text> time;
  std::int64_t endTime = 0;
  bool isClicked = false;
};

}  // namespace tessarine

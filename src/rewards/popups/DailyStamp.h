#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Ui.h"

#include "rewards/WaitingCoins.h"
#include "shell/CustomPopup.h"

namespace tessarine {

// The stamp card: a stamp a day, each with its coins. From the seventh on every day is the seventh.
class DailyStamp : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [days stamped, may another come?, next popup?]
  void step() override;
  void BackButton() override;
  void OnClickCollectButton();
  void OnClickCloseButton();
  void StampSoundPlay();

  engine::Ref<engine::Object> btn, obj_vip;
  engine::Ref<engine::Button> btn_Collect;
  std::vector<engine::Ref<engine::Text>> chipText;  // a day's coins
  engine::Ref<engine::Text> collectTime, txt_vip;
  std::vector<engine::Ref<engine::Object>> tf_coins;

 private:
  engine::Routine Open(int day);
  engine::Routine StampStart(int day);
  engine::Routine Leave();
  void play(int day, const char* what);
  void ExitPopup();

  WaitingCoins coins;
  bool isBonus = false;    // a stamp may come
  bool nextPopup = false;  // leads on to the next popup, not to the other free coins
  bool isClick = false;    // one is on its way
  bool isLeaving = false;
};

}  // namespace tessarine

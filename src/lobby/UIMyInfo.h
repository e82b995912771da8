#pragma once
#include <cstdint>

#include "engine/Draw.h"
#include "engine/Routine.h"

#include "foundation/MonoSingleton.h"

namespace tessarine {

// The player's panel in the lobby's top bar: balance, level, experience, name, picture.
class UIMyInfo : public MonoSingleton<UIMyInfo> {
 public:
  void SetChipNum(std::uint64_t coins);
  void AddChips(std::uint64_t amount);  // counts up to the balance that comes, and to what follows meanwhile
  void SetMyInfo(bool isInit);
  void InitThumbnailSet();                     // shows his picture wherever he sees himself
  static engine::Picture GetFace(int choice);  // what he looks like with that one: 0 may be the social one
  void OnClickButton();
  void OnClickBonusHour();
  void hidden() override;

  engine::Ref<engine::Image> imagePic, imageExpGauge;
  engine::Ref<engine::Text> textNickname, textLevel, textChips, textPercent, txt_vip_lv;
  static inline engine::Static<bool> IsLoadUserData{false};  // the picture was asked for in this visit

 private:
  engine::Routine countUp(std::uint64_t from);
  void endSound();
  engine::RoutineHandle counting;
  bool sounds = false;
};

}  // namespace tessarine

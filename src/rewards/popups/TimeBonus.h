#pragma once
#include "engine/Callback.h"

#include "rewards/DueMark.h"

namespace tessarine {

// The hub's entry of a reserve that fills steadily and can be taken at any moment.
class TimeBonus : public DueTile {
 public:
  // Takes it. Whatever becomes of the popup that asks, "Time_Bonus" comes next and pays the coins.
  static void claim(engine::Callback<> answered = {});
  void OnClickBonusButton();

 private:
  void refresh() override { mark.timeBonus(); }
};

}  // namespace tessarine

#pragma once
#include "engine/Callback.h"
#include "engine/Scene.h"

#include "rewards/DueMark.h"

namespace tessarine {

// The hub's entry of a reserve that fills steadily and can be taken at any moment.
class TimeBonus : public engine::Component {
 public:
  // Takes it. Whatever becomes of the popup that asks, "Time_Bonus" comes next and pays the coins.
  static void claim(engine::Callback<> answered = {});

  void created() override;
  void step() override;
  void OnClickBonusButton();

 private:
  DueMark mark;
};

}  // namespace tessarine

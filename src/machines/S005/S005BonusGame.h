#pragma once
#include "engine/Animation.h"

#include "slot/kit/CountUp.h"

namespace tessarine {

class S005;
class S005RingCases;
struct IWebResponse;

// The stage of the show: the curtain opens for the cases, and for the free games that they have held.
class S005BonusGame : public engine::Component {
 public:
  void Init(S005& machine);
  void ShowBonusGame();    // once the prizes are known
  void OnShowRingCases();  // the curtain is open
  void end();              // the cases are closed again
  void ShowResult();       // back to the empty stage
  void Result();

  engine::Ref<S005RingCases> ringCases;
  engine::Ref<engine::Animator> animator, hostess;
  engine::Ref<engine::Text> uiResultNumber;

 private:
  void open(IWebResponse& answer);
  void giveUp();
  engine::Routine StartFreeGame();

  engine::Ref<S005> slot_;
  CountUp result_{*this};
};

}  // namespace tessarine

#pragma once
#include <array>
#include <vector>

#include "engine/Animation.h"

namespace tessarine {

class S052ReelMachine;

// A coin over each cell of the window. Those of a result blow up and fly into the pig; as free games begin
// they pop up everywhere for fun.
class S052BonusSymbolManager : public engine::Component {
 public:
  void CreateBonusSymbol();
  void SetActive(int index);                             // reel x 3 + row: flies with the next flight
  void MoveCoinEvent(engine::Callback<> callBack = {});  // once they are in the pig
  bool isFlying() const { return flight_.running(); }
  void StartCoinShow();
  void RemoveCoinShowList();  // told by the clip of a coin that has been shown

  engine::Ref<S052ReelMachine> reelMachine;
  engine::Ref<engine::Object> bonusSymbol;
  engine::Curve moveAniCurve, scaleAniCurve;  // over the flight, from 0 to 1

 private:
  struct Coin {
    engine::Ref<engine::Animator> picture;
    std::array<engine::Vec3, 4> path;  // a curve's points, from its cell to the pig
    bool isShown = false;              // for fun
  };
  engine::Routine fly();
  engine::Routine CoinShow();
  void play(const char* state) const;  // all that fly
  void place(float part) const;        // of the flight
  void land();

  std::vector<Coin> coins_;
  std::vector<int> marked_, flying_, shown_;  // the oldest first
  engine::RoutineHandle flight_;
  engine::Callback<> callBack_;
};

}  // namespace tessarine

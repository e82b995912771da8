#pragma once
#include <cstdint>
#include <vector>

#include "engine/Curve.h"
#include "engine/Scene.h"

#include "machines/S018/S018FreeGamePiece.h"

namespace tessarine {

class S018Animator;
class S018LastBonus;
class S018NeonsignEffect;

// The prize board. For each prize that the server grants a light walks round it, and stops at the piece that
// carries it. What they add up to is paid for every free symbol of the free games.
class S018FreeGame : public engine::Component {
 public:
  void Init();
  void Retrigger();  // what has been won before stays
  void StartSpin();
  engine::Routine SpinCheck() { return Spin(); }
  void SpinResult();  // the piece has shown its prize

  // ---- the wheel, which follows the free games ----
  void JackpotBonusInit();
  void OnClickButton();
  void SetSpin_AddActive(bool active);

  std::vector<engine::Ref<S018FreeGamePiece>> PieceList;  // by place
  std::vector<std::uint64_t> divided_List;  // of this showing, in coins; what was won before comes first
  engine::Ref<S018Animator> animator;
  engine::Ref<S018LastBonus> jackpotGame;
  engine::Ref<S018NeonsignEffect> neonsignEffect;
  engine::Ref<engine::Object> spin_Add;         // may be none
  engine::Curve aniCurve;                       // seconds of a step, while the light is fast
  std::size_t StartIndex = 0, TargetIndex = 0;  // which is lit next, and last
  engine::Ref<S018FreeGamePiece> litPiece;
  std::uint64_t total_divided = 0;  // in coins

 private:
  void SetDivided();
  void SetTargetIndex(std::uint64_t divided);
  std::size_t BeforeIndex() const;
  std::size_t NextIndex();
  engine::Routine Spin();
  void walk();
  void light(S018FreeGamePiece::States how);  // the next piece

  std::size_t count = 0;  // prizes shown
};

}  // namespace tessarine

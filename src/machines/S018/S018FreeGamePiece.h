#pragma once
#include <cstdint>

#include "slot/kit/ClipSounds.h"

namespace tessarine {

class S018FreeGame;

// A prize on the board.
class S018FreeGamePiece : public ClipSounds {
 public:
  enum class States { Base, On, Win, Start, Hold, WinMove };
  void SetPieceInfo(std::uint64_t divided, std::uint64_t bet, int index);
  void ChangeState(States state);  // also called by its clips

  engine::Ref<S018FreeGame> freeGame;
  std::uint64_t divided = 0;  // in line bets
  int Index = 0;              // its place on the board
};

}  // namespace tessarine

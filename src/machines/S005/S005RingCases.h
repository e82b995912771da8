#pragma once
#include <cstdint>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

class PickInfo;
class S005;

// Eight cases, of which the player opens up to six. What comes out next is decided beforehand, whichever he
// takes; a sold out one ends it and shows what the others would have brought.
class S005RingCases : public engine::Component {
 public:
  void Init(S005& machine);
  void Reset();                     // nothing won, all closed
  void fill(const PickInfo& pick);  // throws when there is less in it than can be opened
  void OnPressCase(int index);

  std::vector<engine::Ref<engine::Animator>> arrAnimators;
  std::vector<engine::Ref<engine::Text>> arrText;

 private:
  // What a case shows. What it holds has the server's numbers.
  enum Kind { Closed = -1, Empty, Credits, FreeGames, Revealed = 10, LeftClosed = 20 };
  struct Prize {
    Kind kind;
    std::uint64_t value;
  };
  static constexpr std::size_t picks = 6;

  void show(std::size_t index, Kind kind);
  void write(std::size_t index, const Prize& prize, engine::Color color);
  void win(const Prize& prize);
  void showTotal();
  engine::Routine tell(Prize prize);
  engine::Routine LastCase();
  engine::Routine SoldOut();
  engine::Routine close();

  engine::Ref<S005> slot_;
  std::vector<Prize> prizes_;
  std::size_t count = 0;  // of them found
  bool isSoldOut = false;
  engine::RoutineHandle telling_;
};

}  // namespace tessarine

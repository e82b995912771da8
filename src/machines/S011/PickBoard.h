#pragma once
#include <cstdint>
#include <vector>

#include "engine/Draw.h"

#include "slot/MonoState.h"

namespace tessarine {

// Prizes that lie hidden, one in each place. Which of them is won was decided beforehand: it lies wherever
// the player taps.
class PickBoard : public engine::Component {
 public:
  void lay(std::vector<std::uint64_t> prizes);  // the first is won; those missing are 1
  void invite();                                // the player's time begins
  bool isTimeOver(float seconds);               // asked each frame: he has let it pass
  std::uint64_t take(int place);                // what he finds there

  std::vector<engine::Ref<engine::Text>> texts;  // of the places
  bool isOpen = false;                           // there is one to take

 private:
  void write() const;

  std::vector<std::uint64_t> prizes_;  // by place
  std::size_t won_ = 0;                // where the prize lies
  bool isInvited_ = false;
  FrameWait wait_;
};

}  // namespace tessarine

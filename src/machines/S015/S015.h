#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S015ReelMachine;
class S015UIInformation;

// A feast of monsters. Each one that lands sits down at the table; with the sixth they open their gifts, and
// only there free games are won. Who has come leaves again as soon as a higher bet is played.
class S015 : public SlotWith<S015ReelMachine, S015UIInformation> {
 public:
  S015() : SlotWith(data()) {}
  static const RoundData& data();

  void ChangeBetting(int index) override;
  void OnClickChipUp();  // a tap on the credits

 protected:
  void landAnswer() override;
  void showTotal() override;
  void totalShown() override;

 private:
  engine::Routine MonsterReAction();

  std::uint64_t crrentBet = 0;  // of a line in the last spin
  bool outChange = false;       // the monsters have left: the next bet is higher
};

}  // namespace tessarine

#pragma once
#include <vector>

#include "engine/Ui.h"

namespace tessarine {

class Slot;

// The list of a machine's bets, highest first, with those that a higher level unlocks.
class UIBetPopup : public engine::Component {
 public:
  void created() override;
  void started() override;
  void shown() override;
  void hidden() override;

  void Initialize(Slot& slot, engine::Vec3 position);
  int IndexRevision(int index) const { return static_cast<int>(ButtonList.size()) - 1 - index; }
  void OnClickButton(int index);

  engine::Ref<engine::Object> Content;
  engine::Ref<engine::Button> bet_Button;   // copied for each bet
  engine::Ref<engine::Object> bet_LockTag;  // copied for each unlock level
  std::vector<engine::Ref<engine::Button>> ButtonList;
  std::vector<engine::Ref<engine::Object>> LockTagList;
  engine::Ref<Slot> slot;
  int oldIndex = -1;  // picked last, perhaps on another machine

 private:
  void mark(int betIndex, bool current);
};

}  // namespace tessarine

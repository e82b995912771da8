#pragma once
#include <set>
#include <vector>

#include "engine/Draw.h"

#include "shell/CustomPopup.h"

namespace tessarine {

class UIScrollView;

// The gifts that wait for the player: he takes one, or all at once. The lobby shuts the gate before it
// queues this popup, and the list opens it.
class Inbox : public CustomPopup {
 public:
  void created() override;
  void step() override { BackButton(); }
  void destroyed() override;
  void Init(const engine::Arguments&) override {}
  void Collect(std::uint64_t number);
  void CollectAll();
  void CloseButton();
  bool isAsked(std::uint64_t number) const { return isAllAsked || asked.contains(number); }

  std::vector<engine::Picture> ItemType;  // all gifts have the first one
  engine::Ref<engine::Object> GoNoGift, GoBtn_CollectAll, GoBtn_CollectAllOff;

 private:
  void InitList();
  void showList();
  void CheckInbox();

  engine::Ref<UIScrollView> uiView;
  std::set<std::uint64_t> asked;  // each gift is asked for once
  bool isAllAsked = false;
};

}  // namespace tessarine

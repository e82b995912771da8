#include "engine/Class.h"
#include "engine/Scene.h"

#include "foundation/DataManager.h"
#include "machines/S024/S024.h"

namespace tessarine {

// The choice of free games as a plain list, in place of the jackpots.
class S024FreeGame : public engine::Component {
 public:
  void FreeGameSelect() {
    ClickCheck = false;
    arr_Jackpot->setActive(false);
    arr_FreeList->setActive(true);
  }

  void OnClickFreeSelectButton(int index) {
    if (std::exchange(ClickCheck, true)) return;
    DataManager::Instance().bonusGame = index;
    slots->OnClickPickSelect();
  }

  engine::Ref<engine::Object> arr_Jackpot, arr_FreeList;
  engine::Ref<S024> slots;

 private:
  bool ClickCheck = true;  // chosen, or not asked yet
};

static const engine::Class<S024FreeGame> declared("S024FreeGame", [](auto& c) {
  c.field("arr_Jackpot", &S024FreeGame::arr_Jackpot);
  c.field("arr_FreeList", &S024FreeGame::arr_FreeList);
  c.field("slots", &S024FreeGame::slots);
  c.method("FreeGameSelect", &S024FreeGame::FreeGameSelect);
  c.method("OnClickFreeSelectButton", &S024FreeGame::OnClickFreeSelectButton);
});

}  // namespace tessarine

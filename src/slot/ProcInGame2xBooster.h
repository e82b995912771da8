#pragma once
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

namespace tessarine {

// The badge in a machine that counts the boosted spins left. The server does the doubling.
class ProcInGame2xBooster {
 public:
  static void Init();
  static void Add2xBooster();  // a machine starts
  static void Show2xBooster();
  static void Hide2xBooster();
  static void Remove2xBooster();  // it is left
  static void Shop2XBoosterUpdate();
  static void Update2xBooster();
  static void UpdateMoneyAni(int nSpinCount);

 private:
  static inline engine::Static<std::vector<engine::Ref<engine::Object>>> listPos;  // a place for each machine
  static inline engine::Static<engine::Ref<engine::Object>> o2xBoosterParent, oBoosterUI;
  static inline engine::Static<engine::Ref<engine::Text>> oBoosterUICount;
  static inline engine::Static<bool> s_bInGameAdd{false};
};

}  // namespace tessarine

#pragma once
#include <array>
#include <memory>

#include "engine/Static.h"

#include "foundation/IContainerMode.h"

namespace tessarine {

// The five screens, numbered as in Def: MODE_TITLE, MODE_LOBBY, MODE_SLOT, MODE_LOAD_SLOT, MODE_LOAD_LOBBY.
class ProcMode {
 public:
  static void Init();
  static void Process();
  static void SetMode(int idx);
  static void SetMode2(int idx);  // only the number: nothing is closed or begun
  static IContainerMode* GetModeInstance(int type);

  static inline engine::Static<int> mode{0};
  static inline engine::Static<std::array<std::unique_ptr<IContainerMode>, 5>> s_arrContainerMode;
};

}  // namespace tessarine

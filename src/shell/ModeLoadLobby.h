#pragma once
#include "engine/Static.h"

#include "foundation/IContainerMode.h"
#include "shell/LoadingBar.h"
#include "shell/LobbyQueries.h"

namespace tessarine {

// The way from a machine back to the lobby: a short loading screen that renews the lobby's data.
class ModeLoadLobby : public IContainerMode {
 public:
  enum Mode { MODE_LOAD, MODE_READY, MODE_ERROR = 3 };

  ModeLoadLobby() { instance_ = this; }
  static ModeLoadLobby* Instance() { return *instance_; }

  void Link();
  void Init() override;
  void Process() override;
  void Close() override;
  void SetMode(int m) { mode = m; }
  void Complete();

 private:
  void load();

  int mode = MODE_LOAD;
  LoadingBar bar;
  LobbyQueries queries;
  static inline engine::Static<ModeLoadLobby*> instance_{nullptr};
};

}  // namespace tessarine

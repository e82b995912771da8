#pragma once
#include <string>

#include "engine/Draw.h"
#include "engine/Static.h"

#include "foundation/IContainerMode.h"
#include "shell/LoadingBar.h"

namespace tessarine {

// The name of a machine's package and of its template. The poker variants share one.
std::string slotPackageName(int machine);

// The screen between choosing a machine and playing it. It takes two seconds at least, and as long
// as the package does.
class ModeLoadSlot : public IContainerMode {
 public:
  enum Mode { MODE_LOAD, MODE_READY, MODE_WAIT_FADE_OUT };

  ModeLoadSlot();
  ~ModeLoadSlot() override;
  static ModeLoadSlot* Instance() { return instance_; }  // none before the processors start

  void Process() override;
  void Init() override;
  void Close() override {}

  void Link();
  void SetMode(int m);
  void LoadPrefabComplete(engine::Ref<engine::Object> obj);
  void EnterSlot();

  int mode = MODE_LOAD;
  LoadingBar bar;
  engine::Ref<engine::Image> slotImage;
  engine::Ref<engine::Text> textVersion;
  std::string name_prefab;
  engine::Ref<engine::Object> objslot;  // the template, once it is there

 private:
  void createSlot();
  void giveUp();

  static inline engine::Static<ModeLoadSlot*> instance_{nullptr};
};

}  // namespace tessarine

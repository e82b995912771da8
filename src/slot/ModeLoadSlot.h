#pragma once
#include <string>

#include "engine/Draw.h"
#include "engine/Static.h"
#include "engine/Ui.h"

#include "foundation/IContainerMode.h"

namespace tessarine {

// The name of a machine's package and of its template. The poker variants share one.
std::string slotPackageName(int machine);

// The screen between choosing a machine and playing it. It takes two seconds at least, and as long
// as the package does.
class ModeLoadSlot : public IContainerMode {
 public:
  enum Mode { MODE_LOAD, MODE_READY, MODE_WAIT_FADE_OUT };
  static constexpr float TIME_LOADING = 2;

  ModeLoadSlot();
  ~ModeLoadSlot() override;
  static ModeLoadSlot* Instance() { return *instance_; }  // none before the processors start

  void Process() override;
  void Init() override;
  void Close() override {}

  void Link();
  void SetMode(int m);
  void LoadPrefabComplete(engine::Ref<engine::Object> obj);
  void EnterSlot();
  void SetSprite(engine::Picture spr);

  int mode = MODE_LOAD;
  engine::Ref<engine::Image> slotImage;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Text> textVersion, txt_download;
  engine::Ref<engine::Object> obj_img_loading, obj_txt_download;
  float time = 0, total_time = TIME_LOADING;
  std::string name_prefab;
  engine::Ref<engine::Object> objslot;  // the template, once it is there
  engine::Ref<engine::Object> go_particle, go_particle2;

 private:
  bool hopeless() const;
  void giveUp();
  void createSlot();

  static inline engine::Static<ModeLoadSlot*> instance_{nullptr};
};

}  // namespace tessarine

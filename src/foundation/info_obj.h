#pragma once
#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

class ContainerProcess;
class LumeridgePlugin;
class Slot;

// The fixed objects of the main scene, found once at start-up, and the current machine's root.
class info_obj {
  using Object = engine::Static<engine::Ref<engine::Object>>;

 public:
  static void Init();
  static engine::Ref<Slot> GetGoSlot();  // none when no machine is loaded
  static bool IsWideSlot();              // a machine is, and is held sideways

  static inline Object pn_slot;  // parent of the current machine
  static inline Object pn_lobby;
  static inline Object pn_title;
  static inline Object pn_popup;     // popups and dialogs
  static inline Object pn_loading;   // both loading screens
  static inline Object pn_modal;     // system popups
  static inline Object pn_fade;      // full-screen fades
  static inline Object pn_infos;     // sliding messages, touch effects, jackpot feed
  static inline Object pn_dir;       // balance banner and coin flights
  static inline Object pn_lobbytop;  // the lobby's top bar
  static inline Object goSlot;       // the loaded machine
  static inline Object goLoadSlot;
  static inline Object goLoadLobby;
  static inline Object rect_bg;  // the lobby's background, whose rectangle the tiles compare with theirs
  static inline engine::Static<engine::Ref<ContainerProcess>> cp;
  static inline engine::Static<engine::Ref<engine::Component>> gp;  // the phone side's receiver
};

}  // namespace tessarine

#pragma once
#include "engine/Draw.h"
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// The player's side of a room, while he plays its machine: takes the room's packets, shows its ranking and
// wheel, and sees to lost lines and idle players.
class ProcJrRush {
 public:
  static void Init();
  static void Process();
  static void HideStillPlaying();
  static void CutFront();  // as if the player had done nothing for 90 seconds
  static void EnterRush();
  static void ResumeBetting();  // the wheel has finished
  static void Close();          // the machine is being left, whoever has decided it

  static inline engine::Static<engine::Ref<engine::Object>> go_still_playing, go_welcome;
  static inline engine::Static<engine::Ref<engine::Object>> tf_eff;  // on the spin button, with the notice
  static inline engine::Static<engine::Ref<engine::Text>> left_time;
  static inline engine::Static<bool> is_refresh{false};  // new room data may be shown now

 private:
  static void takeAnswer();
  static void applyRoom();
  static void ProcStillPlaying();
  static void leave();
  static void PopupRetry();
  static void cb_retry();
  static void cb_close();
  static void cb_init_popups(engine::Value);
  static inline engine::Static<bool> is_not_spin{false};   // free or bonus games run
  static inline engine::Static<bool> is_ranked{false};     // the room's players are on the screen
  static inline engine::Static<bool> is_reconnect{false};  // a lost line is being seen to
  static inline engine::Static<int> num_retry{0};          // questions since it was lost
};

}  // namespace tessarine

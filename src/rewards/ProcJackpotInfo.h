#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

#include "lobby/social/AwaitedFace.h"

namespace tessarine {

// Other players' jackpots, one banner at a time; and the soft restart with the check for long absences.
class ProcJackpotInfo {
 public:
  static constexpr float timeRepeat = 20;             // seconds between two questions
  static inline engine::Static<bool> is_play{false};  // the feed is on

  static void Init();
  static void Process();
  static void Hide();  // the entry on the screen stays first in line
  static void Insert(int idx_thumb, std::string nick, std::string slot_name, std::string id_facebook,
                     int type, std::uint64_t credit, int idx_slot, std::string str_jackpot);

  static void Restart();  // back to the title, which signs in anew
  static void Pause();
  static void Resume();  // after five minutes away the game ends

 private:
  enum Check { MODE_CHECK_WAIT_LOGIN, MODE_CHECK_WAIT_RESPONSE, MODE_CHECK_READY };
  enum Banner { MODE_WAIT, MODE_READY_THUMB, MODE_APPEAR, MODE_IDLE, MODE_DISAPPEAR };
  struct data_jackpot_info {
    int idx_thumb = 0;  // 0 = none
    std::string nick, slot_name, id_facebook, str_jackpot;
    int type = 0;
    std::uint64_t credit = 0;
    int idx_slot = 0;
  };
  static bool ConditionCheck();
  static void ProcCheck();
  static void SetMode(int m);
  static void SetModeCheck(int m);
  static void prepare(const data_jackpot_info& winner);
  static void slide(float part);  // 0 resting beside the screen, 1 shown

  static inline engine::Static<std::vector<data_jackpot_info>> lst;
  static inline engine::Static<engine::Ref<engine::Object>> obj;
  static inline engine::Static<engine::Vec2> pos;  // where it rests
  static inline engine::Static<int> mode{static_cast<int>(MODE_WAIT)};
  static inline engine::Static<int> mode_check{static_cast<int>(MODE_CHECK_WAIT_LOGIN)};
  static inline engine::Static<float> time{0.0f}, time_event{0.0f};
  static inline engine::Static<int> idx_query{-1};
  static inline engine::Static<AwaitedFace> face;                           // of the winner
  static inline engine::Static<std::int64_t> time_query{std::int64_t{-1}};  // when the game went away
};

}  // namespace tessarine

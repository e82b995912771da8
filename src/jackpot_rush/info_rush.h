#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Static.h"

#include "jackpot_rush/PlayerPicture.h"
#include "protocol/ProcWebSocket.h"

// What the Jackpot Rush event knows: up to ten players share a room, fill one jackpot together and turn one
// wheel for it. The packets of ProcJrNetwork write it, all others read.
namespace tessarine {

constexpr std::size_t rushSeats = 10, rushSlices = 20;

// A machine that hosts the event. Minimum bets are a line's; with _x those of a spin.
struct info_rush_slot {
  void Info() const;  // into the log

  int disp_idx = 0, disp_x = 0, disp_y = 0, state = 0;
  int slot_idx = 0, slot_ico = 0, slot_num_line = 0;
  std::uint64_t min_bet_beginner = 0, min_bet_regular = 0, min_bet_expert = 0;
  std::uint64_t min_bet_beginner_x = 0, min_bet_regular_x = 0, min_bet_expert_x = 0;
  std::string ip;  // of the game socket
  int port = 0;
};

struct info_jr_room {
  int idx = 0, idx_room = 0;  // place in the list, the room's own number
  int lv = 0;                 // 0 BEGINNER, 1 REGULAR, 2 EXPERT; in packets one more
  int num_user = 0;
  int prot_progress = 0;  // percent
  std::uint64_t chip_jackpot = 0;
  std::string state, room_eff;
};

// The player's room, an entry for each seat.
struct info_jr_slot {
  std::uint64_t chip_jackpot = 0;
  int total_pick = 0;
  std::string state;                               // "betting" or "wheel_pick"
  std::array<std::uint64_t, rushSeats> fr_code{};  // 0: nobody sits there
  std::array<int, rushSeats> thumb{};
  std::array<std::string, rushSeats> nicks, fbids;
  std::array<std::uint64_t, rushSeats> win{};
  std::array<int, rushSeats> num_pick{};
  int prot_chance = 0;  // percent
};

struct info_jr_wheel {
  void Clear() { pickers.fill(-1); }

  int mode = 0;  // 1 while the wheel runs
  bool is_end_pick = false;
  std::array<int, rushSlices> pickers{};  // the seat that picked each slice, or -1
  int result_pick = 0;                    // the slice it stops on; -1 until that is known
  std::uint64_t result_picker = 0;        // the winner's friend code; 0 = none
  bool is_no_winner = false;
};

// A line of the ranking.
struct info_rush_rank {
  std::uint64_t fc = 0;
  std::string name;
  int num_chance = 0;
  std::uint64_t win = 0;
  PlayerPicture spr;
};

class info_rush {
 public:
  static void Init();

  static inline engine::Static<int> idx_select_slot{0};           // whose rooms are listed
  static inline engine::Static<std::vector<info_jr_room>> rooms;  // experts' first
  static inline engine::Static<bool> is_new_slot_data{false};     // of the room, not yet on the screen
  static inline engine::Static<bool> is_new_room_list{false};
  static inline engine::Static<bool> is_force_close{false};  // a lost room isn't asked about any more
  static inline engine::Static<std::shared_ptr<ProcWebSocket>> sock_lobby, sock_game;
  static inline engine::Static<std::array<info_rush_slot, 3>> slots;
  static inline engine::Static<info_jr_slot> ranks;
  // The room's times, in seconds.
  static inline engine::Static<float> time_wait_pick{0.0f}, time_wait_spin{0.0f};
  static inline engine::Static<float> time_cut_no_action{0.0f}, time_disp_still_play{0.0f};
  static inline engine::Static<double> time_still_spin{0.0};  // when the player was last active
  static inline engine::Static<info_jr_wheel> wheel;
  static inline engine::Static<std::uint64_t> jackpot_rush_inbox_id{std::uint64_t{0}};
  static inline engine::Static<int> idx_slot{0};                   // the first machine's number
  static inline engine::Static<int> select_lv{0}, select_room{0};  // as packets name them
};

}  // namespace tessarine

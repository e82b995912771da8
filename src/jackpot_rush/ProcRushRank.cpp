/*
 * Shows the room's players in a panel that slides in and out, either as the player's own place
 * (step_1) or as the full list (step_2). ApplyData copies info_rush::ranks into s, and SetMode
 * fills the chosen step and starts it sliding in. Process moves the panel each frame; a button
 * sends it out, and once it is fully out Process changes to the other step. Empty ranks mean that
 * the panel is closed, and Process then does nothing.
 */
#include "jackpot_rush/ProcRushRank.h"

#include <fmt/format.h>

#include "engine/Clock.h"
#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "jackpot_rush/info_rush.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Ref;

constexpr float TIME_SLIDE = 0.2f;  // in or out
enum Move { MOVE_NONE, MOVE_APPEAR, MOVE_STAND, MOVE_DISAPPEAR };

// ranks and img_photos get the same size in makeLines and share the seat as index; seat i is shown
// in Item_{i+1}.
struct State {
  std::vector<info_rush_rank> ranks;  // none while the panel holds no data
  int num_user = 0;
  int idx_player = 0;  // the player's own line
  int mode = ProcRushRank::MODE_NONE;
  int move = MOVE_NONE;
  float time_move = 0;
  std::vector<Ref<engine::Image>> img_photos;  // of the full list
  bool is_change_step2 = false;                // it opens at the player's line
};
engine::Static<State> s;

void SetMove(int move) {
  Debug::Log(fmt::format("SetMove - {}", move));
  s->move = move;
  s->time_move = 0;
}

// ---- what the panel shows ----

void SetData1() {
  // The pieces count from 1: for idx_player 3, "num_ranking 4" alone is active.
  for (int i = 0; i < static_cast<int>(rushSeats); ++i) {
    ProcRushRank::tf_rank->find(fmt::format("step_1/num_ranking {}", i + 1))->setActive(i == s->idx_player);
  }
}

void SetUserStep2(const Object& item, int idx) {
  const info_rush_rank& line = s->ranks[idx];
  s->img_photos[idx] = item.find("photo_bg/Image")->get<engine::Image>();
  write(item, "txt_pick", fmt::format("<color=#F1F100FF>{}</color>  PICK   \nCHANCE", line.num_chance));
  // There are icons for these four counts alone; with another count all four are off.
  for (const int chances : {1, 2, 4, 7})
    item.find(fmt::format("icon_pick/icon_pick_{}", chances))->setActive(line.num_chance == chances);
  // A friend code of 0 marks an empty seat, which gets no name and a win of 0.
  write(item, "txt_name", line.fc ? line.name : "");
  write(item, "txt_win_num", line.fc ? Util::ShortFormatNumber(line.win, 15) : "0");
  for (const char* mark : {"itsme", "my_glow_big"}) item.find(mark)->setActive(idx == s->idx_player);
}

void SetData2() {
  const Ref<Object> list = ProcRushRank::tf_rank->find("step_2"), contents = list->find("Scroll/Contents");
  const int chance = info_rush::ranks->prot_chance;
  list->find("Scrollbar")->get<engine::Image>()->filled = static_cast<float>(chance) / 100;
  // The chance is a percentage: 0 puts the handle at -330, 50 at -43 and 100 at 244.
  list->find("Handle")->setY(static_cast<float>(chance) * 574 / 100 - 330);
  write(*list, "Handle/txt_prot", fmt::format("{}%", chance));
  write(*list, "txt_player", fmt::format("PLAYER {}/10", s->num_user));
  for (int i = 0; i < static_cast<int>(s->img_photos.size()); ++i)
    SetUserStep2(*contents->find(fmt::format("Item_{}", i + 1)), i);
  // Done once per opening, so that data arriving later doesn't move the list while the player
  // scrolls. Seat 0 gives -983, seat 9 gives 556.
  if (std::exchange(s->is_change_step2, false))  // the view holds the list at its ends
    contents->setY(static_cast<float>(s->idx_player) * 171 - 983);
}

void ChangeSprite2(int idx) {
  info_rush_rank& line = s->ranks[idx];
  const Ref<engine::Image>& photo = s->img_photos[idx];
  // The photo is unknown until SetData2 has looked it up.
  if (!photo) return;
  photo->object().setActive(line.fc != 0);
  line.spr.step();
  photo->picture = line.spr.picture();
}

// ---- its steps ----

void place() {
  // With the default positions, 0.05 seconds make a quarter of the slide: x is -315 on the way in
  // and -105 on the way out. The min holds a late frame at the end position.
  const float part = std::min(1.0f, s->time_move / TIME_SLIDE);
  const float shown = s->move == MOVE_STAND       ? 1
                      : s->move == MOVE_APPEAR    ? part
                      : s->move == MOVE_DISAPPEAR ? 1 - part
                                                  : 0;
  ProcRushRank::tf_rank->setX(std::lerp(*ProcRushRank::pos_hide, *ProcRushRank::pos_display, shown));
}

void SetStep(int mode) {
  ProcRushRank::tf_rank->find("step_1")->setActive(mode == ProcRushRank::MODE_STEP_1);
  ProcRushRank::tf_rank->find("step_2")->setActive(mode == ProcRushRank::MODE_STEP_2);
  mode == ProcRushRank::MODE_STEP_1 ? SetData1() : SetData2();
  // The time starts at 0 here, so place() puts the newly chosen step at pos_hide at once, before
  // it slides in.
  SetMove(MOVE_APPEAR);
  place();
}

void ProcMove() {
  s->time_move += engine::Clock::delta();
  const bool isOver = s->time_move >= TIME_SLIDE;
  if (s->move == MOVE_APPEAR && isOver) SetMove(MOVE_STAND);
  if (s->move == MOVE_DISAPPEAR && isOver) SetMove(MOVE_NONE);
  place();
}

void pressed(const char* button) {
  // Presses during a slide are dropped, so a slide runs to its end and a step can't be changed
  // twice.
  if (s->move != MOVE_STAND || *ProcInput::nameButton != button) return;
  ProcUtil::PlayButtonSound();
  SetMove(MOVE_DISAPPEAR);
}

void makeLines() {
  s->ranks.resize(rushSeats);
  s->img_photos.resize(rushSeats);
}

}  // namespace

void ProcRushRank::Process() {
  if (s->ranks.empty()) return;
  ProcMove();
  if (s->mode == MODE_STEP_2) {
    for (int i = 0; i < static_cast<int>(s->img_photos.size()); ++i) ChangeSprite2(i);
    pressed("close");
    // MOVE_NONE is reached when the slide out is over, so the steps are exchanged out of sight.
    if (s->move == MOVE_NONE) SetMode(MODE_STEP_1);
  } else if (s->mode == MODE_STEP_1) {
    pressed("detail");
    if (s->move != MOVE_NONE) return;
    s->is_change_step2 = true;
    SetMode(MODE_STEP_2);
  }
}

// May come before a mode is set: the lines are then kept, and SetMode shows them. If no seat has
// the player's code, idx_player keeps its former value.
void ProcRushRank::ApplyData() {
  makeLines();
  s->num_user = 0;
  const info_jr_slot& room = info_rush::ranks;
  for (std::size_t i = 0; i < rushSeats; ++i) {
    info_rush_rank& line = s->ranks[i];
    line.fc = room.fr_code[i];
    line.name = room.nicks[i];
    line.num_chance = room.num_pick[i];
    line.win = room.win[i];
    line.spr.ask(room.thumb[i], room.fbids[i]);
    if (line.fc == myInfo().FriendCode) s->idx_player = static_cast<int>(i);
    if (line.fc != 0) ++s->num_user;
  }
  if (s->mode == MODE_STEP_2) SetData2();
  if (s->mode == MODE_STEP_1) SetData1();
}

void ProcRushRank::Show() {
  if (tf_rank) tf_rank->setActive(true);
}
void ProcRushRank::Hide() {
  if (tf_rank) tf_rank->setActive(false);
}

void ProcRushRank::SetMode(int m) {
  Debug::Log(fmt::format("SetMode - {}", m));
  if (m == MODE_NONE) return Close();
  s->mode = m;
  // After Close the lists are empty, and SetStep would index into them. Lines that are already
  // filled stay as they are.
  makeLines();
  SetStep(m);
}

void ProcRushRank::Close() {
  Hide();
  s->mode = MODE_NONE;
  s->ranks.clear();
  s->img_photos.clear();
}

}  // namespace tessarine

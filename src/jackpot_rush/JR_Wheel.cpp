/*
 * Runs one wheel event on the screen as a state machine, from the picking of slices to the
 * countdown back to the slot game. Init takes over the screen, step() does the current state's
 * work each frame, and the animation clips call ChangeState to move on. Ready is the pause in
 * between, which keeps a finished state from running again. The picks, the result and the time
 * limits come from info_rush, while one local timer measures each countdown and is set back to
 * zero between them. The host and the other players follow the same path, but only the host sends
 * the spin. Leave undoes what Init did to the screen.
 */
#include "jackpot_rush/JR_Wheel.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/JR_WheelPiece.h"
#include "jackpot_rush/PlayerPicture.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/ProcJrRush.h"
#include "jackpot_rush/ProcRushConnect.h"
#include "jackpot_rush/ProcRushRank.h"
#include "jackpot_rush/ProcRushWheel.h"
#include "shell/Tween.h"
#include "slot/Slot.h"

namespace tessarine {
namespace {

// Seconds by which a countdown ends before the server's own time is up.
constexpr int pickMargin = 13, spinMargin = 3;
// Whole seconds that the result stays up before the wheel closes by itself.
constexpr int returnTime = 10;

}  // namespace

// ---- life ----

void JR_Wheel::created() {
  Instance = this;
  ani = get<engine::Animator>();
  const auto text = [&](const char* path) { return find(path)->get<engine::Text>(); };
  prize_Text = text("title/title_bg_title/Text_prize");

  const auto picking = find("Box/Box_bg/Picking");
  pickCount_Text = picking->find("bg_pick_left/Text_picks_left_number")->get<engine::Text>();
  pickTimer_Text = picking->find("Text_auto_pick_timer")->get<engine::Text>();
  randomPick_Button = picking->find("btn_green")->get<engine::Button>();

  const auto host = find("Box/Box_bg/You_not_host/box_scale_layer");
  spinReadyTimer_Text = {text("Box/Box_bg/You_host/timer/Text_time_left"),
                         host->find("Text_time_left")->get<engine::Text>()};
  spinHostNickName_Text = host->find("Text_nickname")->get<engine::Text>();
  spinHost_Image = host->find("profile_folder/profile_mask/profile_image")->get<engine::Image>();

  const auto won = find("Box/Box_bg/Jackpot_winner");
  returnTimer_Text = won->find("Text_return_timer")->get<engine::Text>();
  winnerNickName_Text = won->find("Text_nickname")->get<engine::Text>();
  thumbnail_Image = won->find("profile_folder/profile_mask/profile_image")->get<engine::Image>();
  share_Toggle = won->find("Share_folder")->get<engine::Toggle>();

  spin_Button = find("wheel_base/zoom_in_layer/spin_folder/btn_spin")->get<engine::Button>();
  selectAniParent_Trans = find("wheel_base/zoom_in_layer/Wheel/Wheel_rotation(bottom)/vfx_selected");

  // Stays locked until WheelRewind has drawn the wheel back.
  spin_Button->interactable = false;
  for (int i = 0; i < static_cast<int>(arrWheelPieces.size()); ++i) {
    // A slice's place in this list is also its place in the server's pickers and among the
    // children of selectAniParent_Trans, so the template must keep all three in the same order.
    arrWheelPieces[i]->index = i;
    const auto area = arrWheelPieces[i]->get<engine::Image>();
    area->takesTaps = true;
    area->tapAlpha = 0.5f;
  }
}

void JR_Wheel::Init() {
  // The exchange lets only the first call through. The lowered flag also tells Leave that the
  // ranking was hidden and must be shown again.
  if (!std::exchange(isReady, false)) return;
  ProcUtil::PanelCanvasOff();
  ProcRushRank::Hide();
  find("BG_Black_base")->get<engine::Image>()->takesTaps = true;
  if (const auto slot = info_obj::GetGoSlot()) slot->JackpotWheel = true;
  ani->setTrigger("IsStart");
  object().setPosition({0, 0, -750});

  const info_jr_slot& room = info_rush::ranks;
  // Seat 0 is the host's, here and wherever index 0 of the room's lists is read.
  IsHost = room.fr_code[0] == myInfo().FriendCode;
  jackpotChip = room.chip_jackpot;
  prize_Text->set(prizeText(jackpotChip));
  // The extra 1 matches pick(), which cuts off fractions: with a wait of 30, the first frame there
  // has just under 17 seconds left and shows 16.
  pickTimer_Text->set(
      fmt::format("Auto Pick in {}", static_cast<int>(info_rush::time_wait_pick) - pickMargin - 1));
  SetPickCountText(ProcRushWheel::CalcLeftPick());
  setTurnTimers(static_cast<int>(info_rush::time_wait_spin));
  for (const auto& piece : arrWheelPieces) piece->DataReset();
  wheel->setAngle(0);
  randomPick_Button->interactable = false;
  SwapIndex();
  state = States::Init;
}

void JR_Wheel::Leave() {
  Instance = nullptr;
  object().destroy();
  if (const auto slot = info_obj::GetGoSlot()) slot->JackpotWheel = false;
  ProcUtil::PanelCanvasOn();
  // Without a completed Init the ranking was never hidden from here, so there is nothing to bring
  // back.
  if (!isReady) ProcRushRank::Show();
  info_game::is_sharing = false;  // the dialog may still be open, or never say that it has closed
  ProcRushConnect::IsCutOut();
}

// By chance, but the player's own is always the first.
void JR_Wheel::SwapIndex() {
  engine::Random::shuffle(ColorIndex);
  const int seat = ProcRushWheel::GetIdxFromFriendCode(myInfo().FriendCode);
  // If the player's seat 3 drew 7 and seat 5 drew 0, seat 3 gets 0 and seat 5 gets 7. The list
  // holds each number from 0 to 9 once, so the search finds its 0 and the swap keeps the colours
  // distinct. A negative seat means that the player is not among the seats, and the shuffle
  // stands.
  if (seat >= 0) std::swap(ColorIndex[seat], *std::find(ColorIndex.begin(), ColorIndex.end(), 0));
}

// ---- states ----

void JR_Wheel::ChangeState(States to) {
  state = to;
  if (to != States::Pick) return;
  SoundPlay("se_jakpotrushwheelstandby");
  randomPick_Button->interactable = true;
}

void JR_Wheel::step() {
  switch (state) {
    case States::Ready:
      break;
    case States::Init:
      followJackpot();
      break;
    case States::Pick:
      pick();
      break;
    case States::SpinReady:
      awaitSpin();
      break;
    case States::Spin:
      // Left before the call, so that StartSpin runs once and not on every frame.
      state = States::Ready;
      StartSpin();
      break;
    case States::Result:
      countDown();
      break;
  }
}

void JR_Wheel::followJackpot() {
  const info_jr_slot& room = info_rush::ranks;
  // jackpotChip is the amount on the screen, so the text is rebuilt only on a change. Outside
  // "wheel_pick" the shown prize stays, whatever the room reports.
  if (room.chip_jackpot == jackpotChip || room.state != "wheel_pick") return;
  jackpotChip = room.chip_jackpot;
  prize_Text->set(prizeText(jackpotChip));
}

// The server picks for those who are late, and says when all is picked.
void JR_Wheel::pick() {
  timer += engine::Clock::delta();
  // With a wait of 30 the display reaches 0 after 17 seconds. The state then goes on waiting for
  // the server's end flag, and gives the room up at 33 seconds or on a lost connection.
  const float left = info_rush::time_wait_pick - pickMargin - timer;
  const bool isOver = info_rush::wheel->is_end_pick;
  pickTimer_Text->set(fmt::format("Auto Pick in {}", isOver ? 0 : std::max(static_cast<int>(left), 0)));
  if (left > 0 && !isOver) return;
  if (ProcUtil::IsDisConnect() || timer >= info_rush::time_wait_pick + patience_)
    ProcJrNetwork::ForceCloseRoom();
  if (isOver) endPicking();
}

void JR_Wheel::endPicking() {
  if (IsHost) {
    ani->setBool("IsHost", true);
  } else {
    const info_jr_slot& room = info_rush::ranks;
    PlayerPicture host;
    host.ask(room.thumb[0], room.fbids[0]);
    spinHost_Image->picture = host.picture();
    spinHostNickName_Text->set(room.nicks[0]);
  }
  loop_.stop();
  SoundPlay("se_jakpotrushpick");
  ani->play("JackpotRush_ani_04_pick_over");
  // The timer is shared, so it must be back at zero before the spin countdown uses it. Ready then
  // holds until a clip calls for the next state.
  timer = 0;
  state = States::Ready;
}

// The host turns the wheel when his time is up; the others see it turn when the result is there.
void JR_Wheel::awaitSpin() {
  timer += engine::Clock::delta();
  const float limit = info_rush::time_wait_spin - spinMargin;
  // A negative result means that the server has not named the slice yet.
  const bool isKnown = info_rush::wheel->result_pick >= 0;
  const bool isOver = isKnown || timer >= limit;
  // With a wait of 30 the limit is 27; at 4.6 seconds the display shows 27 - 4 = 23.
  setTurnTimers(isOver ? 0 : static_cast<int>(limit - std::floor(timer)));
  if (!isOver) return;
  if (ProcUtil::IsDisConnect() || timer >= info_rush::time_wait_spin + patience_)
    ProcJrNetwork::ForceCloseRoom();
  // When the time is up without a result, only the host goes on, since his request is what asks
  // for the spin. The others stay here until the result arrives or the room is given up.
  if (isKnown || IsHost) spinNow();
}

void JR_Wheel::spinNow() {
  // Both the button and the countdown lead here. Leaving SpinReady first means that whichever
  // comes second finds another state, so the host sends one request.
  state = States::Ready;
  timer = 0;
  loop_.stop();
  SoundPlay("se_jackpotrushbutton");
  spin_Button->interactable = false;
  showWinner(0);
  if (IsHost) ProcJrNetwork::RoomSpin();
  ani->play(IsHost ? "JackpotRush_ani_07_you_host_end" : "JackpotRush_ani_07_you_not_host_end");
}

void JR_Wheel::countDown() {
  timer += engine::Clock::delta();
  // At 3.7 seconds this shows 10 - 3 = 7; it reaches 0 at 10 seconds and closes.
  const int left = returnTime - static_cast<int>(timer);
  returnTimer_Text->set(fmt::format("RETURNING TO SLOT GAME IN {}", left));
  if (left <= 0) OnClose(false);
}

void JR_Wheel::setTurnTimers(int seconds) {
  for (const auto& text : spinReadyTimer_Text) text->set(std::to_string(seconds));
}

// ---- picks ----

void JR_Wheel::SetPickCountText(int count) {
  pickCount_Text->set(std::to_string(count));
  // The flag sits on the nearest animator above the text, and is lowered again if the count rises
  // above zero.
  pickCount_Text->object().getInParents<engine::Animator>()->setBool("IsDone", count <= 0);
}

// Compares the server's whole list with the slices, so it can run after every answer: those
// already marked are skipped, and a negative seat means that nobody has picked the slice.
void JR_Wheel::OnPickResponseSuccess() {
  const info_jr_slot& room = info_rush::ranks;
  const info_jr_wheel& picks = info_rush::wheel;
  bool isNew = false;
  for (const auto& piece : arrWheelPieces) {
    const int seat = picks.pickers[piece->index];
    if (piece->IsSelect || seat < 0) continue;
    piece->SetPick(room.nicks[seat], seat, room.thumb[seat]);
    isNew = true;
    if (piece->friendCode == myInfo().FriendCode)
      selectAniParent_Trans->child(piece->index)->get<engine::Animator>()->setTrigger("on");
  }
  // Sounds once for an answer, however many slices it brought.
  if (isNew && state == States::Pick) SoundPlay("se_jakpotrushpick");
  SetPickCountText(picks.mode == 1 ? ProcRushWheel::CalcLeftPick() : 0);
  // Until picking is over a free slice may still be taken, so the leftovers are turned into
  // dummies only now.
  if (!picks.is_end_pick) return;
  for (const auto& piece : arrWheelPieces) {
    if (!piece->IsSelect) piece->SetDummy(empty_Sprite);
  }
}

bool JR_Wheel::CheckPickSelect() const {
  return state == States::Pick && ProcRushWheel::CalcLeftPick() > 0;
}

// The server picks for all chances that are left.
void JR_Wheel::OnClickRandomPickButton() {
  constexpr int any = 99;
  // Locked before the request goes out, so one press sends one request; ChangeState unlocks it on
  // entering Pick.
  randomPick_Button->interactable = false;
  SoundPlay("se_button");
  ProcJrNetwork::RoomPick(any);
}

// ---- the host's turn, and what clips play ----

void JR_Wheel::OnClickSpinButton() {
  // A press that comes after the countdown has already started the spin does nothing.
  if (state == States::SpinReady) spinNow();
}

// The wheel is drawn back like a spring: then the host may let it go.
void JR_Wheel::WheelRewind() {
  SoundPlay("se_jackpotrushwheelback");
  // Overshoots to -93 degrees in 0.9 seconds and settles at -90 in 0.1, so the button opens one
  // second after the start. The end event belongs to the second tween; on the first it would
  // unlock the button too early.
  AddTween(wheel, Tween2DRotateTo(-93, 0.9f, Tween::easeOutCubic)
                      .Next(Tween2DRotateTo(-90, 0.1f, Tween::easeInOutCubic)
                                .EndEvent({this, [this] { spin_Button->interactable = true; }})));
}

void JR_Wheel::HostSound() {
  SoundPlay("vo_jackpotrush04");
  // The second line follows 2.8 seconds later, unless the wheel has begun to turn by then.
  after(object(), 2.8f, {this, [this] {
                           if (!isSpin) SoundPlay("vo_jackpotrush05");
                         }});
}

void JR_Wheel::SoundPlay(const std::string& name) {
  SoundManager::Instance().PlayLocal(name, false);
}
void JR_Wheel::PlayTimeCountSound() {
  loop_ = LoopingSound("se_timecount");
}
void JR_Wheel::PlayTimeEndSound() {
  SoundPlay("se_timeend");
}
void JR_Wheel::PlaySpinReadySound(int i) {
  // For the host, 0 compares true with true and plays, while 1 compares true with false and stays
  // silent; for the others it is the reverse.
  if (IsHost == (i == 0)) loop_ = LoopingSound("se_jackpotrushafter");
}

void JR_Wheel::ResumeBetting() {
  ProcJrRush::ResumeBetting();
}

// Templates and clips reach these members through the quoted names, so a renamed member must keep
// its string here or the template must change with it.
static const engine::Class<JR_Wheel> declared("JR_Wheel", [](auto& c) {
  c.field("wheel", &JR_Wheel::wheel);
  c.field("aniFrontCurve", &JR_Wheel::aniFrontCurve);
  c.field("arrWheelPieces", &JR_Wheel::arrWheelPieces);
  c.field("empty_Sprite", &JR_Wheel::empty_Sprite);
  c.field("goodLuck_Sprite", &JR_Wheel::goodLuck_Sprite);
  c.field("box_Animator", &JR_Wheel::box_Animator);
  c.method("ChangeState", &JR_Wheel::ChangeState);
  c.method("SoundPlay", &JR_Wheel::SoundPlay);
  c.method("PlayTimeCountSound", &JR_Wheel::PlayTimeCountSound);
  c.method("PlayTimeEndSound", &JR_Wheel::PlayTimeEndSound);
  c.method("PlaySpinReadySound", &JR_Wheel::PlaySpinReadySound);
  c.method("HostSound", &JR_Wheel::HostSound);
  c.method("WheelRewind", &JR_Wheel::WheelRewind);
  c.method("ShareToggleActive", &JR_Wheel::ShareToggleActive);
  c.method("ResumeBetting", &JR_Wheel::ResumeBetting);
  c.method("OnClickRandomPickButton", &JR_Wheel::OnClickRandomPickButton);
  c.method("OnClickSpinButton", &JR_Wheel::OnClickSpinButton);
  c.method("ChangeShareToggle", &JR_Wheel::ChangeShareToggle);
  c.method("OnClose", &JR_Wheel::OnClose);
});

}  // namespace tessarine

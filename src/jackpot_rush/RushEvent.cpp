/*
 * Ties the event to the game's screens. Process compares ProcMode::mode with the screen it last
 * saw, and changeScreen puts away the old one before it sets up the new: the lobby socket lives as
 * long as the lobby, and the room is closed when its machine is left. In each frame it then sees
 * to the pings, takes at most one lobby packet, and in a room either plays it or, during loading,
 * just reads its packets.
 */
#include "jackpot_rush/RushEvent.h"

#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/ProcJrRush.h"
#include "jackpot_rush/ProcRushConnect.h"
#include "jackpot_rush/ProcRushRank.h"
#include "jackpot_rush/ProcRushWheel.h"
#include "jackpot_rush/info_rush.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

engine::Static<bool> runs{false};
engine::Static<int> screen{0};  // as in ProcMode
enum Offer { Awaited, Ready, Made };
engine::Static<Offer> offer{Awaited};  // of the rooms, once a lobby visit

void bind() {
  const auto panel = engine::Scene::find("Canvas2D")->find("Panel1_SlotJR");
  ProcJrRush::go_still_playing = panel->find("StillPlaying");
  ProcJrRush::left_time = panel->find("StillPlaying")->findDeep("left_time")->get<engine::Text>();
  ProcJrRush::go_welcome = panel->find("Welcome");
  ProcJrRush::tf_eff = panel->find("SpinEffect");
  ProcRushRank::tf_rank = panel->find("Rank");
}

void openLobby() {
  // Cleared here as well as in changeScreen, which does so only when a running machine is left.
  RushEvent::isInRoom = false;  // its machine may have failed to load
  ProcJrNetwork::CloseRoomNull();
  ProcRushConnect::Download();
  offer = Awaited;
  // The list is asked for once the socket is open; its answer makes the offer Ready in
  // takeLobbyPacket.
  info_rush::sock_lobby->Connect(info_game::jr_rush_url, info_game::jr_rush_port,
                                 [] {
                                   ProcJrNetwork::InitLobbyTime();
                                   ProcJrNetwork::LobbySlotList();
                                 },
                                 {});
}

void openMachine() {
  // Left over from an earlier exit, this would make the first lost line end the visit without a
  // question.
  info_rush::is_force_close = false;
  ProcJrRush::Init();
}

void leaveMachine() {
  ProcJrRush::Close();
  ProcRushWheel::PickEnd();
  ProcRushRank::Close();
  ProcJrNetwork::CloseRoom();
}

void changeScreen(int next) {
  const int last = std::exchange(*screen, next);
  if (last == Def::MODE_LOBBY) info_rush::sock_lobby->CloseNull();  // also while it opens
  // The flag is cleared as it is read, so a machine played outside a room skips leaveMachine. This
  // must come before openLobby, which resets the flag too.
  if (last == Def::MODE_SLOT && std::exchange(*RushEvent::isInRoom, false)) leaveMachine();
  if (next == Def::MODE_LOBBY) openLobby();
  if (next == Def::MODE_SLOT && RushEvent::isInRoom) openMachine();
}

void takeLobbyPacket() {
  const auto text = info_rush::sock_lobby->Recv();
  // Only an awaited list counts: a further one during the same visit would offer the rooms again.
  if (text && ProcJrNetwork::Process(*text) == "L2C_slot_list" && offer == Awaited) offer = Ready;
}

// What the player is being told goes first: a new popup would close it.
void offerRooms() {
  if (offer != Ready || GUIManager::Instance().IsShowPopup() || ProcPopup::IsHavePopup()) return;
  offer = Made;
  ProcPopup::Insert("jr_machine");
}

// While its machine loads nobody else does, and the room's pongs count.
void listenToRoom() {
  if (const auto text = info_rush::sock_game->Recv()) ProcJrNetwork::Process(*text);
}

// Between two rounds, with nothing in front of the machine and no celebration to come.
bool isCalm() {
  const ModeSlot& mode = *ModeSlot::Instance();
  const SlotInfo& info = slotInfo();
  const auto slot = info_obj::GetGoSlot();
  if (mode.is_exit || mode.IsExitGameStart() || !slot || slot->isWin || !info.IsStartSpin) return false;
  if (GUIManager::Instance().IsShowPopup() || ProcPopup::IsHavePopup()) return false;
  // Without auto play, a spin button ready to be pressed shows that the round is over. Under auto
  // play the win flags decide instead.
  if (!info.IsAutoPlay) return mode.GetTypeButton() == UIButton::SpinPress;
  return !info.IsGreaterThanWin && !info.IsWinJackpot && !info.IsWinFreeGames && !info.IsWinBonusGames;
}

void playInRoom() {
  // Set before ProcJrRush::Process, which reads it in this same frame to decide whether new room
  // data may be shown.
  ProcJrRush::is_refresh = isCalm();
  ProcJrRush::Process();
  ProcRushRank::Process();
}

}  // namespace

void RushEvent::Start() {
  // Later calls do nothing.
  if (std::exchange(*runs, true)) return;
  info_rush::Init();
  bind();
  // With the present mode taken over, Process sees no change of screen at first, so openLobby is
  // called here directly.
  screen = *ProcMode::mode;
  openLobby();
}

void RushEvent::Process() {
  if (!runs) return;
  // Comes first, so that the rest of the frame works with the sockets and flags of the new screen.
  if (screen != ProcMode::mode) changeScreen(ProcMode::mode);
  ProcJrNetwork::ProcPing();
  takeLobbyPacket();
  if (screen == Def::MODE_LOBBY) offerRooms();
  if (!isInRoom) return;
  if (screen == Def::MODE_SLOT) playInRoom();
  if (screen == Def::MODE_LOAD_SLOT) listenToRoom();
}

}  // namespace tessarine

/*
 * Owns one object for each screen and passes the frame's step to the one that mode selects.
 * SetMode closes the old screen, changes the number and begins the new one, while SetMode2 changes
 * the number alone.
 */
#include "foundation/ProcMode.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/ModeLoadLobby.h"
#include "shell/ModeLobby.h"
#include "shell/ModeTitle.h"
#include "slot/ModeLoadSlot.h"
#include "slot/ModeSlot.h"

namespace tessarine {
namespace {

template <class Mode>
std::unique_ptr<IContainerMode> make() {
  return std::make_unique<Mode>();
}

// By number.
constexpr std::array<std::unique_ptr<IContainerMode> (*)(), 5> makers{
    make<ModeTitle>,      // MODE_TITLE
    make<ModeLobby>,      // MODE_LOBBY
    make<ModeSlot>,       // MODE_SLOT
    make<ModeLoadSlot>,   // MODE_LOAD_SLOT
    make<ModeLoadLobby>,  // MODE_LOAD_LOBBY
};

}  // namespace

void ProcMode::Init() {
  for (std::size_t i = 0; i < makers.size(); ++i) {
    s_arrContainerMode->at(i) = makers[i]();
  }
  // Must follow the loop, as it begins screen 0. It also calls Close on a new object that was
  // never begun, so Close has to bear that.
  SetMode(0);
}

IContainerMode* ProcMode::GetModeInstance(int type) {
  return type >= 0 && type < static_cast<int>(makers.size()) ? s_arrContainerMode->at(type).get() : nullptr;
}

static void leave(int idx) {
  Debug::LogFormat("set game mode {} -> {}", *ProcMode::mode, idx);
  info_game::select_slot = -1;
  ProcJackpotInfo::Hide();
}

void ProcMode::SetMode2(int idx) {
  leave(idx);
  mode = idx;
}

void ProcMode::SetMode(int idx) {
  leave(idx);
  // Close still sees the old number in mode, and Init below sees the new one. A number out of
  // range gives no screen, and Process then does nothing.
  if (IContainerMode* old = GetModeInstance(mode)) old->Close();
  mode = idx;
  ProcUtil::PanelCanvasOn();
  info_obj::pn_popup->setPosition({0, 0, 0});
  if (IContainerMode* current = GetModeInstance(mode)) current->Init();
}

void ProcMode::Process() {
  if (IContainerMode* current = GetModeInstance(mode)) current->Process();
}

}  // namespace tessarine

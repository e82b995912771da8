/*
 * Looks after what concerns the whole application: the back key in the lobby and the machine, a
 * callback for the return from the background, and the play counts kept in the settings. paused
 * and focused both lead to the one FocusedCallback, each with its own guard. The play counts have
 * no copy in memory: saving and listing both read the stored text anew.
 */
#include "shell/ApplicationManager.h"

#include "engine/Class.h"
#include "engine/Storage.h"
#include "engine/Ui.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/LogSender.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"

namespace tessarine {

void ApplicationManager::Init() {
  Debug::Log("ApplicationManager.Init():: Initialize Application Manager...");
  object().keepAcrossScenes();
  // Half a centimetre in inches, about 0.197.
  engine::Pointer::setDragThreshold(0.5f / 2.54f);  // half a centimetre
  IsEscapePush = false;
  const std::string address = engine::Settings::text("userIP");
  // Remote logging needs both settings, an address and the debug switch; with either missing, the
  // rest of Init is skipped.
  if (address.empty() || engine::Settings::number("useDebug") != 1) return;
  DataManager::SetLogEnable(true);
  LogSender::Connect(address);
  Debug::ToggleShowDebugMessages(true);
  LogSender::SetShowWarningMessage(false);
}

void ApplicationManager::created() {
  MonoSingleton::created();
  Debug::Log("ApplicationManager::Awake()");
}

void ApplicationManager::started() {
  Debug::Log("ApplicationManager::Start()");
  m_bOnceStart = true;
}

// The back key asks whether to leave the machine or the game.
void ApplicationManager::step() {
  const int screen = ProcMode::mode;
  if (screen != Def::MODE_LOBBY && screen != Def::MODE_SLOT) return;
  if (!ProcUtil::IsEscape()) return;
  Debug::Log("ApplicationManager::Escape");
  // The key is dropped while the input gate is closed, the machine's bar is not ready or a popup
  // is up. Init closes the gate, so the key does nothing until other code opens it.
  if (!IsEscapePush || !IsSpinReady || GUIManager::Instance().IsShowPopup()) return;
  if (ProcPopup::IsHavePopup()) return;  // the question would come behind it, when nobody asks any more
  if (screen == Def::MODE_LOBBY) {
    ProcPopup::Insert("Exit_Game");
  } else {
    ModeSlot::Instance()->ExitPopup();
  }
}

void ApplicationManager::paused(bool pause) {
  // A pause or return reported before started has run is ignored.
  if (!m_bOnceStart) return;
  Debug::Log(std::string("ApplicationManager::OnApplicationPause() : ") + (pause ? "True" : "False"));
  if (!pause) engine::runOnce(FocusedCallback);
}

// A browser takes the focus and leaves the window where it is.
void ApplicationManager::focused(bool focus) {
  if (!focus) {
    isAway = true;
  } else if (std::exchange(isAway, false)) {
    // The exchange lets one loss of focus count for one return; gaining focus without a loss
    // before it runs nothing.
    engine::runOnce(FocusedCallback);
  }
}

void ApplicationManager::SetFocusedCallback(engine::Callback<> callback) {
  FocusedCallback = std::move(callback);
  // A loss from before the callback was set must not trigger it, so only the next loss and return
  // do.
  isAway = false;
}

// Kept as "3=5,12=1,": machine 3 was played five times, machine 12 once.
ApplicationManager::Plays ApplicationManager::storedPlays() {
  Plays plays;
  const std::string stored = engine::Settings::text("slotlike");
  // For "3=5,12=1," the pieces are "3=5" and "12=1"; then at is 9, the length, and the loop ends.
  // Without a closing comma, end is the length and the last piece is still read.
  for (std::size_t at = 0; at < stored.size();) {
    const std::size_t end = std::min(stored.find(',', at), stored.size());
    const std::string piece = stored.substr(at, end - at);
    const std::size_t equals = piece.find('=');
    const std::string count = equals == std::string::npos ? "" : piece.substr(equals + 1);
    // At most nine digits, so std::stoi can neither overflow nor fail. A piece that does not pass
    // is left out, and the next SaveSlotLike writes the list without it.
    if (!count.empty() && count.size() < 10 && count.find_first_not_of("0123456789") == std::string::npos) {
      plays.emplace_back(piece.substr(0, equals), std::stoi(count));
    }
    at = end + 1;
  }
  return plays;
}

void ApplicationManager::SaveSlotLike(int iSlotIndex) {
  // Machines above 900 share the key "900", so their plays are counted together.
  const std::string key = std::to_string(std::min(iSlotIndex, 900));
  Plays plays = storedPlays();
  const auto known =
      std::find_if(plays.begin(), plays.end(), [&](const auto& entry) { return entry.first == key; });
  if (known == plays.end()) {
    // New machines go to the end, so the stored order is that of their first plays.
    plays.emplace_back(key, 1);
  } else {
    ++known->second;
  }
  std::string stored;
  for (const auto& [machine, count] : plays) stored += machine + "=" + std::to_string(count) + ",";
  engine::Settings::set("slotlike", stored);
}

ApplicationManager::Plays ApplicationManager::GetSlotLike() const {
  Plays plays = storedPlays();
  // The stable sort keeps that order among equals: with counts 2, 5, 2 the second comes first,
  // then the first and the third.
  std::stable_sort(plays.begin(), plays.end(),
                   [](const auto& a, const auto& b) { return a.second > b.second; });
  return plays;
}

static const engine::Class<ApplicationManager> declared("ApplicationManager", [](auto& c) {
  c.field("isOnLine", &ApplicationManager::isOnLine);
});

}  // namespace tessarine

/*
 * Asks for the address that the log is sent to and remembers it. Open copies the popup's prototype
 * under the given object, and shown fills in the stored address and toggle. Confirming connects,
 * stores the address and destroys the popup, while the toggle is stored as soon as
 * OnClickAlwaysUse runs, without confirming.
 */
#include "poker/console/IPInputPopup.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Storage.h"
#include "engine/Template.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/LogSender.h"

namespace tessarine {

void IPInputPopup::Open(engine::Object& above) {
  // Without the prototype nothing opens.
  if (const auto entry = engine::Resources::prototype("DebugLog/LogIPInputPopoup")) {
    entry->copy(&above)->placeIn(&above);
  }
}

void IPInputPopup::shown() {
  ipInputField->set(engine::Settings::text("userIP"));
  DataManager::SetLogEnable(true);
  userDebugToggle->set(engine::Settings::number("useDebug") == 1);
}

void IPInputPopup::OnCilck_Confirm() {
  const std::string address = ipInputField->text();
  // A refused address leaves the popup open, with nothing connected or stored.
  if (!IsAvailableIP(address)) return ipInputField->set("");  // which asks for one
  DataManager::SetLogEnable(true);
  LogSender::Connect(address);
  Debug::ToggleShowDebugMessages(true);
  LogSender::SetShowWarningMessage(false);
  engine::Settings::set("userIP", address);
  object().destroy();
}

void IPInputPopup::OnClickAlwaysUse() {
  engine::Settings::set("useDebug", userDebugToggle->on() ? 1 : 0);
}

// Four groups of up to three digits; their values are the network's affair.
bool IPInputPopup::IsAvailableIP(const std::string& va) {
  int run = 0, longest = 0;
  for (const char letter : va) {
    if (letter != '.' && (letter < '0' || letter > '9')) return false;
    run = letter == '.' ? 0 : run + 1;
    longest = std::max(longest, run);
  }
  return va.size() >= 7 && va.size() <= 15 && longest <= 3 && std::count(va.begin(), va.end(), '.') == 3;
}

static const engine::Class<IPInputPopup> declared("IPInputPopup", [](auto& c) {
  c.field("ipInputField", &IPInputPopup::ipInputField);
  c.field("userDebugToggle", &IPInputPopup::userDebugToggle);
  c.method("OnCilck_Confirm", &IPInputPopup::OnCilck_Confirm);
  c.method("OnClickAlwaysUse", &IPInputPopup::OnClickAlwaysUse);
  c.method("OnClick_Cancel", &IPInputPopup::OnClick_Cancel);
});

}  // namespace tessarine

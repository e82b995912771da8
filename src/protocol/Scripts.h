#pragma once
#include <memory>
#include <span>
#include <string_view>

#include "protocol/IWebResponse.h"

namespace tessarine {

// What the player sees when a script fails.
enum class OnError {
  Popup,       // Retry and Close, which ends the game
  PlayPopup,   // the same, and always the words about the connection
  BonusPopup,  // as Popup, but Close only gives this request up, and its caller hears so
  Login,       // an update when the version is too old; the title's own popup there
  Update,      // an update when the version is too old, else the popup
  Purchase,    // coins that went to another device are told so; the caller doesn't hear of the rest
  Drop,        // nothing; the queue goes on
  DropInGame,  // nothing while a machine is open
  DropAll,     // nothing; the queue is emptied
};

// What Retry does besides sending again.
enum class OnRetry { ShowLoading, ShowLoadingAndTell, Nothing };

// One script of the server.
struct Script {
  using Read = std::unique_ptr<IWebResponse> (*)(std::string_view json);

  const char* name;
  Read read;     // none for an empty document; throws when it can't be read
  bool loading;  // the overlay shows while it is under way
  int attempts;
  OnError onError;
  OnRetry onRetry;
  bool isContainer;  // screens ask it beside the queue too

  static const Script* find(std::string_view name);
  static std::span<const Script> all();
};

}  // namespace tessarine

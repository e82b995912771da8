#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Json.h"
#include "engine/Static.h"

namespace tessarine {

// What belongs to an installation and not to the program: where the servers are, store pages, ids.
// Values come from a flat JSON file that ./play writes for its local servers, over the "deployment" of
// the built-in text "SettingData". Addresses end as written here.
//
//   game           http://127.0.0.1:8000   the game server, whatever the server type; without it:
//   game.dev  game.qa  game.beta  game.live    by server type; "DEV", "LIVE", "Beta" or "Live" follows
//   content        http://127.0.0.1:8001/  the content server
//   content.test                           packages of in-house server types; else those of `content` too
//   authority                              file with the certificate of a private authority to trust
//   urlType                                server type 0 to 4, over that of "SettingData"
//   developer                              marks a developer's device; empty = nobody is one
//   log            on                      keeps the log on, whatever the game switches
//   ads.game                               the game's id with the video network
//   ads.network                            what the balance file calls this network
//   social.page                            the game's page on the social network
//   social.app                             the game's id at the social network, for players
//   billing.key                            the public key of the phone's store
//   store  store.vandorra  fan  fan.vandorra    pages that the game opens
//   site  legal                            its web site, and where its legal documents lie
//   mail.host  mail.port                   takes letters to the support team; port 587 when none is set
//   mail.user  mail.password               the account that sends them; the password is a secret
class Deployment {
 public:
  static bool load(const std::string& file);       // false and a log line when it can't be read
  static std::string text(std::string_view name);  // empty when nobody has set it
  static void set(std::string name, std::string value);
  static const engine::Json& builtIn();  // "SettingData"; null when it is missing or damaged

 private:
  static inline engine::Static<std::optional<engine::Json>> settingData;
  static inline engine::Static<std::map<std::string, std::string, std::less<>>> values;
};

}  // namespace tessarine

#pragma once
#include <string>

#include "engine/Scene.h"

namespace tessarine {

// The phone side's messages: each method is one, with its text. Whatever it says, the game goes on. Errors
// of the log are reported from here to the game's server.
class LumeridgePlugin : public engine::Component {
 public:
  void started() override;
  void destroyed() override;

  void UniLink(const std::string& query);  // an opened link
  void UniLink2(const std::string&) {}
  void RealLink(const std::string& json);        // [type, token] or [type, token, sequence]
  void GetUrlArgument(const std::string& link);  // claimed at once, unseen
  void SetAppStartTime(const std::string& time);
  void is_full(int on);
  void Command(const std::string& json);

 private:
  int log_ = 0;
};

}  // namespace tessarine

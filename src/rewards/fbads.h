#pragma once
#include <memory>
#include <string>

#include "engine/Scene.h"

#include "lobby/SocialSdk.h"

namespace tessarine {

// Plays rewarded videos of the social network. The game stands still meanwhile.
class fbads : public engine::Component {
 public:
  static constexpr float loads = 10, plays = 120;  // longest times, in real seconds; then it has failed

  void Try(const std::string& placement, engine::Callback<> ok, engine::Callback<> no);
  void step() override;
  void destroyed() override { video_.reset(); }

 private:
  void play();
  void fail(const std::string& error);
  void close();
  void forget();

  std::string placement_;
  engine::Callback<> ok_, no_;
  std::unique_ptr<SocialVideo> video_;
  int number_ = 0;       // of the video; what earlier ones report is ignored
  double deadline_ = 0;  // for its next word
};

}  // namespace tessarine

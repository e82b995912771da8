#pragma once
#include <cstdint>
#include <string>

#include "engine/Draw.h"

#include "lobby/social/AwaitedFace.h"

namespace tessarine {

// Somebody's card: picture, name, coins and place, as far as its layout has them. A tap opens his profile.
class Person : public engine::Component {
 public:
  struct Facts {
    int place = 0;            // 0 = none
    std::uint64_t value = 0;  // coins, as a rule
    std::string FacebookID;   // a leading "F" doesn't belong to it
    std::uint64_t FriendID = 0;
    int thumbnail = 0;  // 0 = the picture of the social network, if he has one
    std::string NickName;
  };
  void fill(const Facts& facts);

  virtual void Chip(std::uint64_t coins);
  virtual void Rank(int place);
  virtual void SetNickName(const std::string& text);
  void OnClick();

  void created() override;
  void step() override;

  std::uint64_t FriendID = 0;  // 0: nobody to be opened
  std::string NickName;

 protected:
  void show(const std::string& part, bool isShown);
  void write(const std::string& part, const std::string& text);

 private:
  engine::Ref<engine::Image> userImage() const;

  bool isReadyGetData = true;  // his picture has not been asked for yet
  float delayShowing = 0;      // seconds near the middle of the screen
  std::string awaited_;        // whose picture of the social network replaces the built-in one
  AwaitedFace face_;
};

}  // namespace tessarine

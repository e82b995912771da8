#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

struct IWebResponse;
class UIScrollView;

// A friend in a list.
struct InviteData {
  std::string name, pictureUrl, id;  // the id is the social network's
  std::uint64_t friendID = 0;        // his friend code
  int send_time = 0;                 // seconds until he may get a gift again
  bool selected = false;
  bool sendGift = false;  // has got one of late: can't be chosen
};

// Friends of whom the player chooses some, to send them gifts or invitations: the list and its buttons, as
// popups and dialogs show them.
class FriendChoice : public engine::Component {
 public:
  static constexpr std::size_t maxCount = 50;  // that one sending may carry
  using Friend = std::shared_ptr<InviteData>;

  enum class Kind { FriendsPopup, DCFriends_1, DCSendGifts, DCInviteFriends, InviteFriendsPopup };
  struct Rules {
    enum Entries { Everybody, WithoutGift, ToInvite } entries;
    bool isGift;       // gifts, and the first friends are chosen already; else ticks, and nobody is
    bool showsTime;    // until a friend may get his next gift
    bool isByAddress;  // pictures come from their address when there is one
    void (*next)();    // what opens when all is sent
  };
  const Rules& rules() const;

  void shown() override;  // asks for the friends
  void hidden() override { chooseNobody(); }
  void Toggle(const Friend& person);
  void SelectAll();
  void OnSendButton();
  void OnInviteFriend();  // the network lets the player choose whom

  Kind kind = Kind::FriendsPopup;
  engine::Ref<engine::Object> friend_prefab;  // a row, with InvitePerson
  engine::Ref<engine::Object> SendButtonOn, SendbuttonOff, check, friend_empty;
  std::vector<Friend> friendList;  // as shown
  std::vector<Friend> sendList;    // the chosen ones, in this order
  bool clickCheck = false;         // all is on its way: no second sending, no closing

 private:
  void takeFriends(IWebResponse& response);
  void show();
  void choose(const Friend& person);
  void chooseNobody();
  bool isEverybodyChosen() const;  // or as many as one sending carries
  void SetSendButton();
  engine::Ref<UIScrollView> uiView;
  bool isSelectAll = false;
};

}  // namespace tessarine

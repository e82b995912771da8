#pragma once
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

namespace tessarine {

class UISlot;
class VideoPokerPopup;

// The lobby's grid of machine tiles, and the buttons below it.
class UILobby : public engine::Component {
 public:
  static engine::Ref<UILobby> Instance() { return *instance_; }

  void created() override;
  void step() override;
  void CreateSlot(bool highRoller);  // builds the grid anew from the catalogue
  void Clear();
  void InitSlot();
  void Refresh();  // the 2x booster
  void Restart();

  void OnClickOptionButton();
  void OnClickShopButton();
  void OnClickFriendsButton();
  void OnPermissionFriend(bool is_ok);
  void PopupFriend();
  void OnClickLeadersButton();
  void OnClickGetChipButton();
  void OnClickInBoxButton();
  void OnClickBonusPopup();
  void OnClickJrRush();
  void OnClick2XBooster();

  engine::Ref<engine::Object> tfContent;  // a row of column blocks and tall tiles
  engine::Ref<engine::Object> Booster2XBtn;
  engine::Ref<engine::Text> Booster2XText;
  engine::Ref<engine::Object> Bottom_Shop, Bottom_Offer;
  engine::Ref<engine::Text> Bottom_Offer_Time_Text;
  engine::Ref<VideoPokerPopup> m_oVideoPokerDlg;  // the tables behind tile 900
  std::vector<engine::Ref<UISlot>> uiSlotList;

 private:
  float contentWidth() const;
  void chooseOffer();
  engine::Routine awaitFriends();
  bool offerCheck = false;     // the offer's button stands in the store's place
  std::int64_t unixTime = -1;  // seconds that its countdown shows
  static inline engine::Static<engine::Ref<UILobby>> instance_;
};

}  // namespace tessarine

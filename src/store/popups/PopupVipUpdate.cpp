/*
 * Pays out the coins waiting in vip_update_chip and closes once they have had time to arrive. The
 * Close button collects instead of closing directly: Collect locks the buttons and starts the
 * payment, and Process begins the closing when the flight time is over. The VipInfo button leaves
 * without collecting and opens the VIP page, which leads back here.
 */
#include "store/popups/PopupVipUpdate.h"

#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "rewards/CoinGrant.h"
#include "shell/PopupClosing.h"
#include "store/info_vip.h"
#include "store/popups/PopupVipInfo.h"

namespace tessarine {
namespace {

constexpr float flight = 4;  // seconds until the coins have arrived

class VipUpdate {
 public:
  VipUpdate()
      : board_(ProcPopup::go_current->find("BG")),
        tf_coin(ProcPopup::go_current->find("coin")),
        closing_(ProcPopup::go_current->get<engine::Animator>(), "Event_sale_close") {
    write(*board_, "Vip_Bonus/txt_coin", Util::AddComma(myInfo().vip_update_chip));
    write(*board_, "Vip_Lv/txt_vip_lv", std::to_string(info_vip::GetVipLv()));
  }

  bool Process() {
    if (closing_.began()) return closing_.over() && follow();
    if (collected_ != 0) {
      // With coins collected at second 100, the closing begins at second 104. Until then neither
      // button is looked at.
      if (engine::Clock::now() - collected_ >= flight) closing_.begin(Nothing);
    } else if (*ProcInput::nameButton == "Close") {
      Collect();
    } else if (*ProcInput::nameButton == "VipInfo") {
      stopButtons();
      closing_.press(ToVipInfo);
    }
    return false;
  }

 private:
  enum { ToVipInfo, Nothing };

  void Collect() {
    stopButtons();
    collected_ = engine::Clock::now();
    // The waiting amount is set to 0 in the same expression that hands it over, so it can't be
    // paid again.
    payCoins(std::exchange(myInfo().vip_update_chip, 0), *tf_coin, flight);
  }
  void stopButtons() {
    for (const char* name : {"btn_Close", "btn_VipInfo"}) {
      board_->find(name)->get<engine::Button>()->interactable = false;
    }
  }
  bool follow() const {
    if (closing_.choice() == ToVipInfo) {
      // The coins still wait at this point. ToVipUpdate makes the VIP page queue this popup again
      // when it closes, so they can be collected then.
      ProcPopup::InsertFront("VipInfo", {PopupVipInfo::ToVipUpdate});
    }
    return true;
  }

  engine::Ref<engine::Object> board_, tf_coin;
  PopupClosing closing_;
  // Zero means not collected yet, and Process uses it to choose between waiting and reading the
  // buttons.
  double collected_ = 0;  // when
};

}  // namespace

ProcPopup::Done PopupVipUpdate::Init() {
  ProcUtil::PlayShowPopup();
  return [update = VipUpdate()]() mutable { return update.Process(); };
}

}  // namespace tessarine

/*
 * Offers a video and closes either when it has been watched or when the player declines. step is
 * called until it returns true, and goBack then decides what comes next from the choice kept in
 * closing_.
 */
#include "rewards/popups/PopupFreeCoin.h"

#include "foundation/Def.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "rewards/ProcAds.h"
#include "shell/PopupClosing.h"

namespace tessarine {
namespace {

enum { Watched, Refused };  // how it closes

class Offer : public std::enable_shared_from_this<Offer> {
 public:
  Offer(const engine::Object& popup, int type_ad)
      : closing_(popup.get<engine::ClipPlayer>()), type_ad_(type_ad) {}

  bool step() {
    if (ProcUtil::IsEscape()) closing_.press(Refused);
    if (!closing_.began()) pressed(ProcInput::nameButton);
    return closing_.over() && (goBack(), true);
  }

 private:
  void pressed(const std::string& button) {
    if (button == "close") closing_.press(Refused);
    if (button != "watch" || !ProcAds::mayPlay(type_ad_)) return;
    // The popup stays open while the video runs and closes from this callback. The weak pointer
    // lets the callback do nothing if the popup has gone by then.
    ProcAds::ShowAd(Def::TYPE_AD_BONUS, Def::BONUS_TYPE_AD, [offer = weak_from_this()] {
      if (const auto self = offer.lock()) self->closing_.press(Watched);
    });
  }
  void goBack() const {
    // Only a refusal leads back to the popup that offered the video; after a watched one nothing
    // is opened from here.
    if (closing_.choice() == Watched) return;
    if (type_ad_ == Def::TYPE_AD_BONUS) ProcPopup::InsertFront("New_Bonus_coin");
    if (type_ad_ == Def::TYPE_AD_ALLIN) ProcPopup::InsertFront("AllinBonus");
  }

  PopupClosing closing_;
  const int type_ad_;
};

}  // namespace

ProcPopup::Done PopupFreeCoin::Init(int type_ad) {
  ProcUtil::PlayShowPopup();
  return [offer = std::make_shared<Offer>(**ProcPopup::go_current, type_ad)] { return offer->step(); };
}

}  // namespace tessarine

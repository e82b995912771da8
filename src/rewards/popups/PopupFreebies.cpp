/*
 * Shows the gift post with its picture, or a page for no post, or one for signing in, and handles
 * sharing it. step chooses the page anew at each call, because the login and the post held by
 * ProcFreebies can change while the popup is open. Sharing uses up the current post, asks the
 * lobby for another and, if coins are due, pays them in a callback. On closing, the choice leads
 * to signing in or back to the bonus popup.
 */
#include "rewards/popups/PopupFreebies.h"

#include "engine/Draw.h"

#include "foundation/Def.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "lobby/SocialManager.h"
#include "protocol/ProcAccount.h"
#include "rewards/ProcBankroll.h"
#include "rewards/ProcCoin.h"
#include "rewards/ProcFreebies.h"
#include "rewards/ShareClaim.h"
#include "shell/ApplicationManager.h"
#include "shell/ModeLobby.h"
#include "shell/PopupClosing.h"

namespace tessarine {
namespace {

constexpr int shareKind = 9;

enum { ToHub, ToSignIn };  // how it closes

class Freebies {
 public:
  explicit Freebies(const engine::Object& popup)
      : pages_{popup.find("EventNone"), popup.find("EventOk"), popup.find("Facebook")},
        img_(popup.find("EventOk/photo")->get<engine::Image>()),
        def_sprite_(img_->picture),
        closing_(popup.get<engine::ClipPlayer>()) {
    const auto& [isDescribed, showsCoin, isRewarded] = *info_balance::info_freebies;
    popup.find("EventOk/description")->setActive(isDescribed);
    popup.find("EventOk/btn_share/BonusHour")->setActive(showsCoin);
    showPage();
  }

  bool step() {
    showPage();
    if (ProcUtil::IsEscape()) closing_.press(ToHub);
    if (!closing_.began()) pressed(ProcInput::nameButton);
    return closing_.over() && (goOn(), true);
  }

 private:
  enum Page { None, Ok, Connect };

  // The page of the network may answer at any time. Who has shared waits for it where he is.
  void showPage() {
    const auto& post = ProcFreebies::Get();
    // Without this return the page would switch to EventNone between using up one post and
    // receiving the next.
    if (ProcFreebies::IsReading() && pages_.at(Ok)->active()) return;
    // The login is tested first: without it the sign-in page shows even if a post is there.
    const Page page = !SocialManager::IsLoggedIn() ? Connect : post ? Ok : None;
    for (int i = 0; i < 3; ++i) pages_.at(i)->setActive(i == page);
    // shown_ remembers the last id asked for, so the repeated calls from step request a picture
    // once and not each time.
    if (page == Ok && post->obj_id != shown_) showPicture(post->obj_id);
  }
  void showPicture(const std::string& id) {
    shown_ = id;
    img_->picture = def_sprite_;
    const auto received = [img = img_, id](const SocialResult& result) {
      const auto& post = ProcFreebies::Get();
      // A picture can arrive late. If post A was replaced by post B meanwhile, the ids differ and
      // A's picture is dropped. The callback holds its own reference to the image, so it doesn't
      // need the popup.
      if (result.texture && post && post->obj_id == id) img->picture = engine::pictureOf(result.texture);
    };
    SocialSdk::current().get(id + "/picture", {img_.get(), received});
  }

  void pressed(const std::string& button) {
    if (button == "close") closing_.press(ToHub);
    if (button == "connect") closing_.press(ToSignIn);
    if (button == "share" && ProcFreebies::Get()) share();
  }
  void share() {
    ProcUtil::PlayButtonSound();
    img_->picture = def_sprite_;
    // The link is copied before Use and the lobby's new request, so that the share below still
    // concerns this post.
    const std::string url = ProcFreebies::Get()->link;
    ProcFreebies::Use();
    ModeLobby::Instance()->Freebies();  // perhaps there is another
    // Without a reward it is a plain feed share, with no token and no callback that pays.
    if (!info_balance::info_freebies->at(2)) return ProcUtil::FeedShare(url, {});
    ShareClaim::share(url, ShareClaim::newToken(), shareKind, reward);
  }
  // Static, so that coins are still paid if the popup has closed before the share's outcome
  // arrives.
  static void reward(const ShareClaim::Result& result) {
    if (!result.granted) return;
    info_game::is_freebies = true;
    ProcBankroll::Start(3, false);
    ProcCoin::Insert({*info_balance::freebies_x, *info_balance::freebies_y, 0}, {-136, 601, 0});
    ProcUtil::AddChip(result.coins);
  }

  void goOn() const {
    ApplicationManager::Instance().IsEscapePush = true;
    closing_.choice() == ToSignIn ? ProcAccount::Sign() : ProcPopup::InsertFront("New_Bonus_coin");
  }

  std::array<engine::Ref<engine::Object>, 3> pages_;
  engine::Ref<engine::Image> img_;
  // Must stay declared after img_: members are initialised in this order, and the default picture
  // is read from img_.
  engine::Picture def_sprite_;
  std::string shown_;  // whose picture
  PopupClosing closing_;
};

}  // namespace

ProcPopup::Done PopupFreebies::Init() {
  ProcUtil::PlayShowPopup();
  return [popup = std::make_shared<Freebies>(**ProcPopup::go_current)] { return popup->step(); };
}

}  // namespace tessarine

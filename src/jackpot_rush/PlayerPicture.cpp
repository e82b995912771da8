/*
 * Settles on a chosen picture at once, or requests the social one and polls for it, showing the
 * guest's meanwhile.
 */
#include "jackpot_rush/PlayerPicture.h"

#include "foundation/ContainerProcess.h"
#include "foundation/info_obj.h"
#include "lobby/social/ProcFacebookPic.h"
#include "shell/GUIManager.h"

namespace tessarine {

void PlayerPicture::ask(int chosen, const std::string& fbid) {
  if (chosen != 0 || fbid.empty()) {
    picture_ = GUIManager::Instance().GetThumbnailSprite(chosen);
    fbid_.clear();
    isFinal_ = true;
    return;
  }
  if (fbid_ == fbid && isFinal_) return;
  // Another player's face must not linger; the same player keeps what is shown while the request
  // is repeated.
  if (std::exchange(fbid_, fbid) != fbid) picture_ = info_obj::cp->img_guest;
  isFinal_ = false;
  ProcFacebookPic::Insert(fbid);
  step();
}

void PlayerPicture::step() {
  if (isFinal_) return;
  const engine::Picture face = ProcFacebookPic::GetSprite(fbid_);
  if (!face) return;
  picture_ = face;
  isFinal_ = true;
}

}  // namespace tessarine

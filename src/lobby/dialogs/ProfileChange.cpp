/*
 * Writes name and picture into myInfo() before the server has them, and takes them back if it
 * refuses. The lobby and the bar in the machine are refreshed only on success.
 */
#include "lobby/dialogs/ProfileChange.h"

#include "foundation/MyInfo.h"
#include "foundation/info_obj.h"
#include "lobby/UIMyInfo.h"
#include "protocol/NetManager.h"
#include "slot/UIUserInfo.h"

namespace tessarine {

void ProfileChange::Send(const std::string& name, int thumbnail, engine::Callback<bool> answered) {
  const auto set = [](const std::string& name, int thumbnail) {
    myInfo().NickName = name;
    myInfo().Thumbnail = thumbnail;
  };
  // Copies the old values, so it has to be made before they are overwritten.
  const auto restore = [set, name = myInfo().NickName, thumbnail = myInfo().Thumbnail] {
    set(name, thumbnail);
  };
  set(name, thumbnail);
  NetManager::Instance().ThumbnailREQ(
      [=](IWebResponse&) {
        set(name, thumbnail);
        UIMyInfo::Instance().textNickname->set(name);
        UIMyInfo::Instance().InitThumbnailSet();
        // The bar may be absent.
        if (const auto bar = info_obj::pn_slot->getInChildren<UIUserInfo>()) bar->NickNameSet();
        answered(true);
      },
      [=](ResponseType) {
        restore();
        answered(false);
      });
}

}  // namespace tessarine

/*
 * Shows one friend of a FriendChoice with name, tick or gift mark, waiting time and face. Rows get
 * init() again for other friends, so everything shown is set anew, whichever rules apply.
 */
#include "lobby/social/InvitePerson.h"

#include "engine/Class.h"

#include "foundation/ProcUtil.h"
#include "lobby/social/AssetLoader.h"

namespace tessarine {

void InvitePerson::init(FriendChoice& owner, FriendChoice::Friend person) {
  dc = &owner;
  fr = std::move(person);
  object().setName(fr->name);
  write(object(), "name(Text)", fr->name);
  const FriendChoice::Rules& rules = dc->rules();
  find("Toggle/Select")->setActive(!rules.isGift);
  find("Toggle/Gift")->setActive(rules.isGift && !fr->sendGift);
  find("obj_time")->setActive(rules.showsTime && fr->sendGift);
  write(object(), "obj_time/val_time", ProcUtil::GetHourMinString(fr->send_time));
  ToggleSet();
  showFace();
}

// Until it comes the row must not show whoever it belonged to before.
void InvitePerson::showFace() {
  const auto image = get<engine::Image>();
  image->picture = ProcUtil::GetThumbnailSprite(0);
  // Needed for the branch by address, which never calls ask(): a picture still awaited for the
  // former friend would otherwise land in this row.
  face.forget();
  if (dc->rules().isByAddress && !fr->pictureUrl.empty()) {
    run(AssetLoader::LoadImageFromURL(fr->pictureUrl, image));
  } else {
    face.ask(fr->id, image);
    face.step();  // it may be there already
  }
}

void InvitePerson::OnToggle() {
  if (!dc) return;  // alone, as a card
  dc->Toggle(fr);
  // The owner may refuse, at the limit or after a recent gift, so the marks follow the flag
  // instead of being flipped here.
  ToggleSet();
}

void InvitePerson::ToggleSet() {
  find("Toggle/Gift/Gift_Check")->setActive(fr->selected);
  find("Toggle/Select/Image_Selected")->setActive(fr->selected);
  find("Toggle/Select/Image_Select")->setActive(!fr->selected);
}

static const engine::Class<InvitePerson> declared("InvitePerson", [](auto& c) {
  c.method("OnToggle", &InvitePerson::OnToggle);
});

}  // namespace tessarine

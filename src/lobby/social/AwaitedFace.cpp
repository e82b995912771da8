/*
 * Queues the download of a picture by id, then polls each frame until it is there, hands it to the
 * image and clears the id to stop polling.
 */
#include "lobby/social/AwaitedFace.h"

#include "engine/Clock.h"

#include "lobby/social/ProcFacebookPic.h"

namespace tessarine {

void AwaitedFace::ask(const std::string& id, engine::Ref<engine::Image> image) {
  id_ = id;
  image_ = std::move(image);
  waited_ = 0;
  ProcFacebookPic::Insert(id);
}

void AwaitedFace::step() {
  if (id_.empty()) return;
  waited_ += engine::Clock::delta();
  const engine::Picture face = ProcFacebookPic::GetSprite(id_);
  if (!face) return;
  if (image_) image_->picture = face;
  forget();
}

}  // namespace tessarine

/*
 * Loads a picture from the web into an Image, one frame at a time, without holding up the game.
 * LoadImageFromURL first asks for the real address as JSON, then leaves the download to GetImage,
 * which also works alone. Failures are logged and leave the image as it was.
 */
#include "lobby/social/AssetLoader.h"

#include "engine/Json.h"
#include "engine/Web.h"

#include "foundation/Debug.h"

namespace tessarine {
namespace {

constexpr int unreadable = 8;  // pixels a side of what stands for bytes that are no picture

// An empty error text means success.
bool failed(const engine::WebRequest& download) {
  if (download.error().empty()) return false;
  Debug::Log("AssetLoader.LoadImage():: Loading Error. message=" + download.error());
  return true;
}

// {"data":{"url":"https://..."}}
std::string addressIn(const std::string& answer) {
  try {
    const std::string url = engine::Json::parse(answer).at("data").at("url").asText();
    Debug::Log("real image - " + url);
    return url;
  } catch (const engine::JsonError& failure) {
    Debug::Log(std::string("load image error - ") + failure.what());
    return {};
  }
}

}  // namespace

engine::Routine AssetLoader::LoadImageFromURL(std::string url, engine::Ref<engine::Image> image) {
  // The address must already have a query, as the option is added with "&".
  const auto answer = engine::WebRequest::get(url + "&redirect=false");
  while (!answer->done()) co_await engine::nextFrame();
  if (failed(*answer)) co_return;
  const std::string address = addressIn(answer->bytes());
  if (!address.empty()) co_await GetImage(address, image);
}

// The address is taken by value, since the routine outlives the call.
engine::Routine AssetLoader::GetImage(std::string url, engine::Ref<engine::Image> image) {
  Debug::Log("Start GetImage");
  const auto download = engine::WebRequest::get(url);
  while (!download->done()) co_await engine::nextFrame();
  if (!failed(*download)) {
    Debug::Log("size - " + std::to_string(download->bytes().size()));
    const auto texture = engine::Texture::fromBytes(download->bytes());
    // One side above 8 is enough; 8 by 8 is dropped.
    const bool isPicture = texture->width() > unreadable || texture->height() > unreadable;
    // The image may have gone during the download.
    if (isPicture && image) image->picture = engine::pictureOf(texture);
  }
  Debug::Log("end GetImage");
}

}  // namespace tessarine

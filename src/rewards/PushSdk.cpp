#include "rewards/PushSdk.h"

#include "engine/Device.h"
#include "engine/Static.h"

namespace tessarine {
namespace {
engine::Static<std::shared_ptr<PushSdk>> sdk;
}

PushSdk& PushSdk::current() {
  if (!*sdk) *sdk = std::make_shared<LocalPush>();
  return **sdk;
}

void PushSdk::set(std::shared_ptr<PushSdk> other) {
  *sdk = std::move(other);
}

void LocalPush::ids(engine::Callback<const Ids&> callback) {
  const std::string& device = engine::Device::facts().id;
  callback({"local-" + device, "local"});
}

}  // namespace tessarine

/*
 * Holds the one push service in use. current() creates a LocalPush when none is set, and that one
 * answers ids() at once, before the call returns.
 */
#include "rewards/PushSdk.h"

#include "engine/Device.h"
#include "engine/Static.h"

namespace tessarine {
namespace {
engine::Static<std::shared_ptr<PushSdk>> push;
}

PushSdk& PushSdk::current() {
  if (!*push) *push = std::make_shared<LocalPush>();
  return **push;
}

void PushSdk::set(std::shared_ptr<PushSdk> other) {
  *push = std::move(other);
}

void LocalPush::ids(engine::Callback<const Ids&> callback) {
  const std::string& device = engine::Device::facts().id;
  callback({"local-" + device, "local"});
}

}  // namespace tessarine

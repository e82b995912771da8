#include "rewards/AttributionSdk.h"

#include "engine/Static.h"

namespace tessarine {
namespace {
engine::Static<std::shared_ptr<AttributionSdk>> sdk;
}

AttributionSdk& AttributionSdk::current() {
  if (!*sdk) *sdk = std::make_shared<LocalAttribution>();
  return **sdk;
}

void AttributionSdk::set(std::shared_ptr<AttributionSdk> other) {
  *sdk = std::move(other);
}

}  // namespace tessarine

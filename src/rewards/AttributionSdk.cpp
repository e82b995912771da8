/*
 * Holds the one attribution service in use, and makes the recording local form on first use if
 * none was set.
 */
#include "rewards/AttributionSdk.h"

#include "engine/Static.h"

namespace tessarine {
namespace {
engine::Static<std::shared_ptr<AttributionSdk>> attribution;
}

AttributionSdk& AttributionSdk::current() {
  if (!*attribution) *attribution = std::make_shared<LocalAttribution>();
  return **attribution;
}

void AttributionSdk::set(std::shared_ptr<AttributionSdk> other) {
  *attribution = std::move(other);
}

}  // namespace tessarine

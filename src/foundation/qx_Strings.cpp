/*
 * Reads the store and fan page links from the deployment's settings on each call, so that no
 * address is fixed in the code.
 */
#include "foundation/qx_Strings.h"

#include "foundation/Deployment.h"

namespace tessarine {

std::string qx_Strings::GoogleStore() {
  return Deployment::text("store");
}
std::string qx_Strings::FanPage() {
  return Deployment::text("fan");
}
std::string qx_Strings::GoogleStore_vandorra() {
  return Deployment::text("store.vandorra");
}
std::string qx_Strings::FanPage_vandorra() {
  return Deployment::text("fan.vandorra");
}

}  // namespace tessarine

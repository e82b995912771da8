#pragma once
#include <cstdint>
#include <deque>
#include <string>

#include "engine/Static.h"

#include "protocol/IWebResponse.h"

namespace tessarine {

// Builds the container queries and hands their answers to the scripts' messages.
class ProcGameNetwork {
 public:
  static void QryLogin();
  static void QrySlotList();
  static void QryInBoxList(std::uint64_t number);
  static void QryNoticeList();
  static void QryLinkReward(const std::string& link);
  static void SendLinks();  // those that had to wait; each frame
  static void QrySelectSlot();
  static void QryPurchase(const std::string& receipt);
  static std::string PurchaseTime();  // the present, as it goes with a receipt

  // An error text tells what went wrong where the answer could not be used; empty = handled.
  static std::string Process(const std::string& protocol, const std::string& answer,
                             const SuccessCallback& success = {});
  static bool ProcError(const std::string& protocol, int ec);  // codes that concern the whole game
  static void Error(const std::string& protocol, const std::string& reason);
  static void VersionMismatch();

 private:
  static inline engine::Static<std::deque<std::string>> links;
};

}  // namespace tessarine

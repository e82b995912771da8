#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Static.h"

namespace tessarine {

// The other platform's store, which lives on the phone's side: commands go there as JSON texts, and each
// event comes back to the handler that waits for it, once.
class ProciOSPurchase {
 public:
  using Texts = engine::Callback<const std::string&, const std::string&, const std::string&>;
  static void Init();
  static bool Purchase(const std::string& item);  // always false: only the events tell how it ends
  static bool Finish(const std::string& pid);
  static void SetLog(bool is_display);
  static void SetAutoFinish(bool is_auto);
  static void RegistHandlerReceipt(Texts handler) { callback_receipt = std::move(handler); }
  static void RegistHandlerFailed(Texts handler) { callback_failed = std::move(handler); }
  static void RegistHandlerPurchasing(engine::Callback<> handler) {
    callback_purchasing = std::move(handler);
  }
  static void EventReceipt(const std::string& receipt, const std::string& tid, const std::string& pid);
  static void EventFailed(const std::string& pid, const std::string& code, const std::string& reason);
  static void EventPurchasing();

 private:
  static inline engine::Static<Texts> callback_receipt, callback_failed;
  static inline engine::Static<engine::Callback<>> callback_purchasing;
};

}  // namespace tessarine

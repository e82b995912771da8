#pragma once
#include <string>

#include "engine/Animation.h"
#include "engine/Callback.h"
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// Two plain popups on the modal panel, outside the queue: a notice and a choice. A system popup
// covers them until it is answered.
class ProcCmmPopup {
 public:
  static void Popupconfirm(const std::string& title, const std::string& contents, const std::string& btn,
                           engine::Callback<> cb);
  static void PopupChoose(const std::string& title, const std::string& contents,
                          const std::string& btn_positive, const std::string& btn_negative,
                          engine::Callback<> cb_pos, engine::Callback<> cb_neg);
  static bool isShown();
  static void ClickButton(int idx);  // 0 OK, 1 positive, 2 negative
  static void Close(engine::Value);

 private:
  static engine::Ref<engine::Object> show(const char* popup, const std::string& title,
                                          const std::string& contents);
  static inline engine::Static<engine::Ref<engine::ClipPlayer>> ani;
  static inline engine::Static<std::array<engine::Callback<>, 3>> callbacks;
  static inline engine::Static<int> idx_push_btn{-1};
};

// The panel's buttons.
class cs_modal : public engine::Component {
 public:
  void ButtonPopupOk() { ProcCmmPopup::ClickButton(0); }
  void ButtonChoosePositive() { ProcCmmPopup::ClickButton(1); }
  void ButtonChooseNegative() { ProcCmmPopup::ClickButton(2); }
};

}  // namespace tessarine

#pragma once
#include <string>
#include <vector>

#include "engine/Ui.h"

#include "shell/PopupType.h"

namespace tessarine {

// The system popup: a heading, a text, an error code and up to two buttons, over everything else.
class UIPopup : public engine::Component {
 public:
  void ShowPopup(PopupType kind, TitleType title, const std::string& desc, const std::string& errorCode,
                 const std::string& buttonLabel1, const std::string& buttonLabel2);
  void ShowPopup(PopupType kind, TitleType title, const std::string& desc, const std::string& errorCode,
                 const std::string& buttonLabel1, engine::Callback<> onOK, const std::string& buttonLabel2,
                 engine::Callback<> onCancel);
  void SimplePopup(const std::string& desc, PopupType kind, engine::Callback<> onOK,
                   engine::Callback<> onCancel);
  void SetButton(const std::string& GreenLabel, const std::string& RedLabel);
  void HidePopup() { setActive(false); }
  void OnClickButton1();
  void OnClickButton2();

  engine::Ref<engine::Text> textDesc, textErrorCode;
  std::vector<engine::Ref<engine::Object>> arrButton;       // second button, first button
  std::vector<engine::Ref<engine::Object>> arrTitle;        // by TitleType
  std::vector<engine::Ref<engine::Object>> arrGreenButton;  // labels of the first: Retry, OK, YES, Reconnect
  std::vector<engine::Ref<engine::Object>> arrRedButton;    // of the second: Close, Go to Lobby, NO
  PopupType type = PopupType::None;
  engine::Callback<> OnOkAction, OnCancelAction;

 private:
  void setTexts(TitleType title, const std::string& desc, const std::string& errorCode);
};

}  // namespace tessarine

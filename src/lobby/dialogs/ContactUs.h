#pragma once
#include <memory>
#include <string>

#include "engine/Mail.h"
#include "engine/Ui.h"

#include "shell/CustomPopup.h"

namespace tessarine {

// A letter to the support team, which the game sends itself. Nothing can be touched while it does.
class ContactUs : public CustomPopup {
 public:
  enum class Issues { Technical, Language, Connections, Purchasing, Bug, Game, Other };

  void Init(const engine::Arguments&) override {}
  void SendButton();
  void ExitButton();
  static bool IsValidEmail(const std::string& text);

  void created() override;
  void step() override;
  void destroyed() override;  // whatever removes the form, the player can go on

  engine::Ref<engine::DropDown> dropdown;
  engine::Ref<engine::Text> txt_Uid, txt_Email, txt_body;
  std::string CS_Email;  // where the letters go
  engine::Ref<engine::InputField> input_email;
  std::string state;  // "Success" or "Failed" once the letter has left, or can't

 private:
  engine::Mail::Letter letter() const;
  void follow();
  void release();

  std::unique_ptr<engine::Mail> mail_;  // under way
  int progress_ = 0;
  double moved_ = 0;  // when it last did
};

}  // namespace tessarine

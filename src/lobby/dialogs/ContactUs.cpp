/*
 * Sends a player's message to support by mail and reports how it went. SendButton checks the
 * input, starts the sending and blocks the interface; step() then calls follow() each frame until
 * the mail is done or has stalled. The outcome passes through `state`: once it isn't empty, step()
 * closes the dialog and shows the result. While mail_ is set the interface is blocked, and
 * release() undoes both together.
 */
#include "lobby/dialogs/ContactUs.h"

#include <regex>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/EnumNames.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/VersionSetter.h"
#include "lobby/SocialManager.h"
#include "shell/GUIManager.h"
#include "shell/UIDialog.h"

namespace tessarine {
namespace {

constexpr double patience = 30;  // seconds of the game in which nothing moves

GUIManager& gui() {
  return GUIManager::Instance();
}

void say(const char* text) {
  gui().SimplePopup(text, PopupType::POPUP_OK);
}

engine::Mail::Server account() {
  const int port = std::atoi(Deployment::text("mail.port").c_str());
  // atoi gives 0 for an empty or unreadable setting, and then the usual port for handing in mail,
  // 587, is used.
  return {Deployment::text("mail.host"), port > 0 ? port : 587, Deployment::text("mail.user"),
          Deployment::text("mail.password")};
}

std::string playerData(const std::string& address) {
  return fmt::format(
      "Player data \n Player ID (Friends Code) : {}. \n Build Version : {}. \n OS Info. : {}. \n"
      " Model Info : {}. \n User Name : {} \n Country : {} \n UTC Time : {} \n User E-Mail : {} \n\n"
      " User Input Text\n",
      myInfo().FriendCode, VersionSetter::build(), engine::Device::facts().system,
      engine::Device::facts().model, myInfo().NickName, DataManager::Instance().GetCountryCode(),
      engine::Clock::text("MM/dd/yyyy HH:mm:ss", engine::Clock::utcNow(), false), address);
}

}  // namespace

void ContactUs::created() {
  dropdown = object().getInChildren<engine::DropDown>();
  txt_Uid->set(std::to_string(myInfo().FriendCode));
  const auto& names = engine::enumNames<Issues>;
  // The list ends with Issues::Other, and names after it aren't offered. letter() uses the chosen
  // position as an index into the same names, so the order here must stay that of the enum.
  dropdown->options.assign(names.begin(), names.begin() + static_cast<int>(Issues::Other) + 1);
  SocialManager::Instance().GetFacebookEmail({this, [this](const SocialResult& result) {
                                                const engine::Json* email =
                                                    result.tree ? result.tree->find("email") : nullptr;
                                                // The answer may come after the player has begun to
                                                // type, and what he typed wins.
                                                if (email && input_email->text().empty())
                                                  input_email->set(email->asText());
                                              }});
}

// Part of the text has to look like an address, and none of it may end the place where addresses stand,
// nor be a letter that mail servers don't take there.
bool ContactUs::IsValidEmail(const std::string& text) {
  constexpr std::size_t longest =
      254;  // an address can't be longer, and the matcher goes deeper with each letter
  static const std::regex address(
      R"([a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*)"
      R"(@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?)");
  const auto fits = [](char c) { return c > ' ' && c <= '~' && c != ',' && c != '<' && c != '>'; };
  return text.size() <= longest && std::all_of(text.begin(), text.end(), fits) &&
         std::regex_search(text, address);
}

engine::Mail::Letter ContactUs::letter() const {
  const std::string issue(engine::enumNames<Issues>[dropdown->value()]);
  const std::string& address = input_email->text();
  return {address, myInfo().NickName, CS_Email, issue + " Issue", playerData(address) + txt_body->text};
}

void ContactUs::SendButton() {
  // A mail that is still under way swallows further taps.
  if (mail_ || !accepts()) return;
  if (!IsValidEmail(input_email->text()))
    return say("Please enter your e-mail address to complete your submission.");
  if (txt_body->text.empty()) return say("Not enough data.");
  const engine::Mail::Server server = account();
  if (server.host.empty() || server.password.empty()) {
    Debug::Log("Mail Send Error : the settings name no mail server");
    // Setting the state is enough: the next step() closes the dialog and reports the failure as it
    // does for a mail that went wrong.
    state = "Failed";
    return;
  }
  mail_ = engine::Mail::send(server, letter());
  // The patience counts from the start of the sending, even if no progress is ever seen.
  moved_ = engine::Clock::realNow();
  gui().EventSystem(false);
  gui().ShowLoading();
}

void ContactUs::ExitButton() {
  if (accepts()) gui().DestroyCustomPopup(false);
}

void ContactUs::step() {
  // This comes first so that a result found now is reported in the same frame.
  if (mail_) follow();
  if (state.empty()) {
    if (!gui().uiDialog->GetContent()) BackButton();  // a dialog below takes it along
    return;
  }
  // Taking the state out makes the report a single one. The result is kept in a local because the
  // dialog is closed before the message appears, and nothing after that touches its members.
  const bool isSent = std::exchange(state, "") == "Success";
  gui().DestroyCustomPopup(true);
  say(isSent ? "Submitted Successfully. \n Thank you for Contacting Support Team."
             : "Your inquiry has not been sent successfully.\n Please try again in a few minutes.");
}

void ContactUs::follow() {
  const double now = engine::Clock::realNow();
  const int progress = mail_->progress();
  // Each change of progress starts the 30 seconds anew: if the last one came at second 10, the
  // mail is given up at second 40.
  if (std::exchange(progress_, progress) != progress) moved_ = now;
  const bool isSilent = now - moved_ >= patience;
  if (!mail_->done() && !isSilent) return;
  // The error has to be read before release(), which drops the mail.
  const std::string error = mail_->done() ? mail_->error() : "the mail server is silent";
  Debug::Log(error.empty() ? "Mail Send Success" : "Mail Send Error : " + error);
  state = error.empty() ? "Success" : "Failed";
  release();
}

void ContactUs::release() {
  mail_.reset();
  gui().EventSystem(true);
  gui().HideLoading();
}

void ContactUs::destroyed() {
  // A dialog closed in the middle of a sending must give the input back, or the game would stay
  // blocked. When the scene itself is being torn down, the interface is left alone.
  if (mail_ && !engine::Scene::destroying()) release();
}

static const engine::Class<ContactUs, CustomPopup> declared("ContactUs", [](auto& c) {
  c.field("txt_Uid", &ContactUs::txt_Uid);
  c.field("txt_Email", &ContactUs::txt_Email);
  c.field("txt_body", &ContactUs::txt_body);
  c.field("CS_Email", &ContactUs::CS_Email);
  c.field("input_email", &ContactUs::input_email);
  c.method("SendButton", &ContactUs::SendButton);
  c.method("ExitButton", &ContactUs::ExitButton);
});

}  // namespace tessarine

#pragma once
#include <deque>

#include "lobby/SocialSdk.h"

namespace tessarine {

// The social network in this very program: one player who has friends, where the real one can't be
// reached. What he is asked he accepts, unless told otherwise.
class SocialNetwork : public SocialSdk {
 public:
  enum class Answer { Yes, Refuse, Fail, Silence };
  struct Person {
    std::string id, name;
  };
  struct Call {
    std::string what, detail;  // "graph /me/friends?limit=100", a form or a list
  };

  static std::shared_ptr<SocialNetwork> use();  // puts a fresh one in place

  // The next call answers so, then again yes.
  void next(Answer answer) { answers_.push_back(answer); }
  void speak();  // what was met with silence is accepted after all

  Person player{"100000", "Robin"};
  std::vector<Person> friends;       // the last one doesn't play yet; those of the built-in list, unless set
  std::vector<std::string> granted;  // permissions
  bool signedIn = false;             // both last until he signs out, also when the program ends
  std::vector<Call> calls;           // the latest, for tests

  void init(engine::Callback<> complete, engine::Callback<bool> hideGame) override;
  bool isInitialized() const override { return initialized_; }
  void activateApp() override;
  bool isLoggedIn() const override { return signedIn; }
  std::optional<Token> token() const override;
  void logInRead(const std::vector<std::string>& permissions, SocialReply reply) override;
  void logInPublish(const std::vector<std::string>& permissions, SocialReply reply) override;
  void logOut() override;
  void get(const std::string& path, SocialReply reply) override;
  void post(const std::string& path, const Form& form, SocialReply reply) override;
  void shareLink(const std::string& address, SocialReply reply) override;
  void appRequest(const Invitation& invitation, SocialReply reply) override;
  void appInvite(const std::string& link, const std::string& picture, SocialReply reply) override;
  void logEvent(const std::string& name, std::optional<double> sum, const Values& values) override;
  void logPurchase(double amount, const std::string& currency, const Values& values) override;
  std::vector<std::string> appIds() const override { return {"local"}; }
  std::unique_ptr<SocialVideo> video(const std::string& placement, SocialVideo::Events events) override;
  void step() override;

 private:
  void keep() const;
  void note(std::string what, std::string detail = {});
  void answer(SocialReply reply, const engine::Json& yes, std::function<void()> accepted = {},
              std::shared_ptr<engine::Texture> picture = {});
  engine::Json graph(const std::string& path) const;

  bool initialized_ = false, hasInvited_ = false;
  std::deque<Answer> answers_;
  std::vector<std::function<void()>> due_, kept_;  // replies of this frame; those held back
};

}  // namespace tessarine

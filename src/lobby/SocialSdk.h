#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/Draw.h"
#include "engine/Json.h"

namespace tessarine {

struct SocialResult {
  std::optional<std::string> raw;  // none: the network gave no answer
  std::string error;               // empty = none
  std::optional<engine::Json> tree;
  std::shared_ptr<engine::Texture> texture;  // for picture paths
};
using SocialReply = engine::Callback<const SocialResult&>;

// A rewarded video of the network.
class SocialVideo {
 public:
  struct Events {
    engine::Callback<> loaded, impression, clicked, completed, willClose, closed;
    engine::Callback<const std::string&> failed;
  };
  virtual ~SocialVideo() = default;
  virtual void load() = 0;
  virtual bool show() = 0;  // false: not loaded
};

// What the game asks of the social network. Each call that takes a reply gives at most one, in a later frame.
class SocialSdk {
 public:
  using Form = std::map<std::string, std::string>;
  using Values = engine::Json::Members;  // of an event, in the order given; numbers stay numbers
  struct Token {
    std::string text, userId;
    std::vector<std::string> permissions;
  };
  struct Invitation {
    std::string message;
    std::vector<std::string> to, filters, excluded;
    int limit = 0;  // 0 = none
    std::string data, title;
  };

  static SocialSdk& current();  // the local form, unless another has taken its place
  static void set(std::shared_ptr<SocialSdk> sdk);

  virtual ~SocialSdk() = default;
  virtual void init(engine::Callback<> complete, engine::Callback<bool> hideGame) = 0;
  virtual bool isInitialized() const = 0;
  virtual void activateApp() = 0;

  virtual bool isLoggedIn() const = 0;
  virtual std::optional<Token> token() const = 0;
  virtual void logInRead(const std::vector<std::string>& permissions, SocialReply reply) = 0;
  virtual void logInPublish(const std::vector<std::string>& permissions, SocialReply reply) = 0;
  virtual void logOut() = 0;

  virtual void get(const std::string& path, SocialReply reply) = 0;
  virtual void post(const std::string& path, const Form& form, SocialReply reply) = 0;
  virtual void shareLink(const std::string& address, SocialReply reply) = 0;
  virtual void appRequest(const Invitation& invitation, SocialReply reply) = 0;
  virtual void appInvite(const std::string& link, const std::string& picture, SocialReply reply) = 0;

  virtual void logEvent(const std::string& name, std::optional<double> sum, const Values& values) = 0;
  virtual void logPurchase(double amount, const std::string& currency, const Values& values) = 0;
  virtual std::vector<std::string> appIds() const = 0;
  virtual std::unique_ptr<SocialVideo> video(const std::string& placement, SocialVideo::Events events) = 0;

  virtual void step() {}  // hands over the replies that are due
};

}  // namespace tessarine

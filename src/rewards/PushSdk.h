#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"

namespace tessarine {

struct PushNotification {
  std::map<std::string, std::string> data;
  bool appInFocus = false;  // when it arrived
};

// The push service. Its local form gives the device an id of its own and records what it is asked.
class PushSdk {
 public:
  struct Ids {
    std::string userId, pushToken;
  };
  using Received = engine::Callback<const PushNotification&>;
  static PushSdk& current();
  static void set(std::shared_ptr<PushSdk> sdk);

  virtual ~PushSdk() = default;
  virtual void start(const std::string& appId, Received received, Received opened) = 0;
  virtual void showInFocus(bool on) = 0;  // notifications that come while the game is in front
  virtual void ids(engine::Callback<const Ids&> callback) = 0;  // the answer comes late, or never
  virtual void tag(const std::string& key, const std::string& value) = 0;
  virtual void subscribe(bool on) = 0;
  virtual bool subscribed() const = 0;
  virtual void post(const std::string& notification, engine::Callback<bool, const std::string&> done) = 0;
};

class LocalPush : public PushSdk {
 public:
  void start(const std::string&, Received received, Received opened) override {
    onReceived = std::move(received);
    onOpened = std::move(opened);
  }
  void showInFocus(bool on) override { showsInFocus = on; }
  void ids(engine::Callback<const Ids&> callback) override;
  void tag(const std::string& key, const std::string& value) override { tags[key] = value; }
  void subscribe(bool on) override { isSubscribed = on; }
  bool subscribed() const override { return isSubscribed; }
  void post(const std::string& notification, engine::Callback<bool, const std::string&> done) override {
    posted.push_back(notification);
    done(true, "{}");
  }

  Received onReceived, onOpened;
  std::map<std::string, std::string> tags;
  std::vector<std::string> posted;
  bool isSubscribed = true, showsInFocus = true;
};

}  // namespace tessarine

#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace tessarine {

// The service that tells where an installation came from. Its local form records what it is given.
class AttributionSdk {
 public:
  using Event = std::vector<std::pair<std::string, std::string>>;  // in the order given
  static AttributionSdk& current();
  static void set(std::shared_ptr<AttributionSdk> sdk);

  virtual ~AttributionSdk() = default;
  virtual void start(const std::string& developerKey, const std::string& appId) = 0;
  virtual void loadConversionData() = 0;  // goes to the service's own receiver
  virtual void setDebugLog(bool on) = 0;
  virtual void event(const std::string& name, const Event& values) = 0;
};

class LocalAttribution : public AttributionSdk {
 public:
  void start(const std::string&, const std::string&) override {}
  void loadConversionData() override { loadsConversions = true; }
  void setDebugLog(bool on) override { logs = on; }
  void event(const std::string& name, const Event& values) override { events.emplace_back(name, values); }
  std::vector<std::pair<std::string, Event>> events;
  bool loadsConversions = false, logs = false;
};

}  // namespace tessarine

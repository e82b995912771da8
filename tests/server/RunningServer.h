#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <sys/types.h>

// The real server program on free ports, with accounts of its own, and a player who talks to it.
class RunningServer {
 public:
  using Json = nlohmann::json;
  struct Answer {
    long status = 0;  // 0: the connection broke or nothing came in time
    std::string body;
  };

  explicit RunningServer(std::string content = {});  // a folder of files to ship
  ~RunningServer();
  void kill();  // at once, whatever it is doing
  void start();
  int startAnother() const;  // on the same files; tells how it ended
  void fillDisk(bool full) const;

  std::string address(const std::string& path) const;
  int socketPort() const { return ready_["socket"]; }
  std::string authority() const { return ready_["authority"]; }
  const Json& settings() const { return ready_; }  // those for mail among them

  Answer request(const std::string& path, const std::string& body, long milliseconds = 20000) const;
  // Signs the player in; afterwards `send` speaks for him.
  Json signIn(const std::string& device = "device");
  Json send(const std::string& script, Json message = Json::object()) const;
  std::string message(Json message) const;  // a request body with the player's keys
  Json control(const Json& order) const;
  Json bill(const Json& message) const;  // the billing service

  bool isObedient = true;  // to `control`, from the next start on
  std::int64_t time = 0;   // stands still in all requests; 0: the server's own clock
  std::int64_t id = 0;
  std::string certificateKey, accessKey;

 private:
  pid_t launch(const std::filesystem::path& ready) const;

  std::string content_;
  std::filesystem::path folder_;
  pid_t process_ = 0;
  Json ready_;
};

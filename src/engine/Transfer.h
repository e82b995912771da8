#pragma once
#include <chrono>
#include <curl/curl.h>
#include <memory>
#include <string>

#include "engine/Static.h"

namespace engine {

// An exchange with a server through libcurl, whatever its protocol. All that run are moved on together.
class Transfer {
 public:
  static void moveAll(int milliseconds);  // waits so long for something to arrive
  static int countRunning();

  static inline Static<int> patience{60};       // seconds without a byte
  static inline Static<std::string> authority;  // certificates of a private authority to trust too

 protected:
  Transfer(const std::string& address, const char* protocols);
  Transfer(const Transfer&) = delete;
  virtual ~Transfer();

  template <class Value>
  void set(CURLoption option, Value value) {
    curl_easy_setopt(handle_, option, value);
  }
  template <class Value>
  Value info(CURLINFO what) const {
    Value value{};
    curl_easy_getinfo(handle_, what, &value);
    return value;
  }
  void start();  // once all is set
  void end();
  bool ended() const { return ended_; }

  virtual void finish(CURLcode code) = 0;  // has to end it
  virtual double moved() const;            // grows with each byte either way
  std::string failure(CURLcode code) const;

 private:
  struct Exchange;
  static inline Static<std::shared_ptr<Exchange>> current;
  void watch();

  std::shared_ptr<Exchange> exchange_;
  CURL* handle_;
  bool ended_ = false;
  double moved_ = 0;
  std::chrono::steady_clock::time_point lastMove_ = std::chrono::steady_clock::now();
};

}  // namespace engine

#pragma once
#include <optional>
#include <string>

namespace tessarine {

// One of the content server's lists, without which the game can't go on.
class ListDownload {
 public:
  void start(const std::string& address);
  // The text, once. A failure, also a web page in its place, sends the title to its connection-lost
  // screen, once; only start asks again.
  std::optional<std::string> take();

 private:
  std::optional<int> query_;
};

}  // namespace tessarine

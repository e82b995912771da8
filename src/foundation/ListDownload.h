#pragma once
#include <optional>
#include <string>

namespace tessarine {

// One of the content server's lists, without which the game can't go on.
class ListDownload {
 public:
  void start(const std::string& address);
  // The text, once. A failure, also a web page or half a list in its place, is told as a lost connection,
  // once; only start asks again, as RETRY does.
  std::optional<std::string> take();

 private:
  std::optional<int> query_;
};

}  // namespace tessarine

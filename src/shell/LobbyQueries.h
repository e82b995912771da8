#pragma once
#include <array>

#include "shell/ScreenQuery.h"

namespace tessarine {

// What the lobby stands on: machines, inbox and notices, asked for at sign-in and after each machine.
class LobbyQueries {
 public:
  void send();
  std::array<ScreenQuery, 3> list{ScreenQuery("slot_list.php"), ScreenQuery("inbox_list.php"),
                                  ScreenQuery("notice_list.php")};
};

}  // namespace tessarine

/*
 * Opens and closes the banner through one animator flag, which stays up from the first win of free
 * games to their end. EndFree only stores the total; the closing clip has it counted up later.
 */
#include "machines/coast/S010FreeGames.h"

#include "engine/Class.h"

#include "slot/UISpriteNumber.h"
#include "slot/UIWin.h"

namespace tessarine {

void S010FreeGames::StartFree(int freeCount) {
  uiFreeCount->Show(std::to_string(freeCount));
  // The flag is already up here, so setting it again would start nothing; the clip is played
  // directly.
  if (animator->getBool("IsStart")) {
    animator->play("again");  // won in the middle of them
  } else {
    animator->setBool("IsStart", true);
  }
}

void S010FreeGames::EndFree(std::uint64_t total) {
  total_ = total;
  animator->setBool("IsStart", false);
}

void S010FreeGames::OnShowResult() {
  uiWin->ShowWin(WinType::Win, 1, total_, "se_wincount", {}, 10);
}

static const engine::Class<S010FreeGames> declared("S010FreeGames", [](auto& c) {
  c.field("uiWin", &S010FreeGames::uiWin);
  c.field("uiFreeCount", &S010FreeGames::uiFreeCount);
  c.field("animator", &S010FreeGames::animator);
  c.method("OnShowResult", &S010FreeGames::OnShowResult);
});

}  // namespace tessarine

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/UIInformation.h"

namespace tessarine {

// The ticker. Coins are heard as the total of free games grows.
class S008UIInformation : public UIInformation {
 public:
  S008UIInformation() { totalLength = 15; }
  void FreeWin(std::uint64_t win, const std::string& countingSound) override {
    playSound("se_credits");
    UIInformation::FreeWin(win, countingSound);
  }
};

static const engine::Class<S008UIInformation, UIInformation> declared("S008UIInformation");

}  // namespace tessarine

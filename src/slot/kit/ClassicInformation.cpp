#include "slot/kit/ClassicInformation.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "slot/Pieces.h"

namespace tessarine {

void ClassicInformation::created() {
  UIInformation::created();
  goSingleLineText = find("SingleLineText_");
  textSingle = partOf<engine::Text>(object(), "SingleLineText_/Text");
  setShown(SkipPopup, false);
}

// ---- a counted win ----

void ClassicInformation::SpinWin(std::uint64_t win, float duration, bool isNumberCount,
                                 const std::string& countingSound, engine::Callback<> callback) {
  if (!isNumberCount) {
    SpinWin(win, false, countingSound);
    return;
  }
  this->callback = std::move(callback);
  countSpinWin(win, duration, countingSound);
}

void ClassicInformation::spinWinCounted() {
  engine::runOnce(callback);
}

void ClassicInformation::SkipInformation() {
  stop("UpdateSpinWin");
  isSpinWin = false;
  callback = {};
  textSingle->set("YOU WON! " + Util::ShortFormatNumber(winChip, 9));
  stopSound(countingSound);
}

// ---- hints ----

void ClassicInformation::ShowSkipPopup(bool isAuto) {
  skipText->set(isAuto ? "Tap 'AUTO' to skip" : "Tap 'SPIN' to skip");
  setShown(SkipPopup, true);
}

void ClassicInformation::HideSkipPopup() {
  setShown(SkipPopup, false);
}

static const engine::Class<ClassicInformation, UIInformation> declared("ClassicInformation", [](auto& c) {
  c.field("SkipPopup", &ClassicInformation::SkipPopup);
  c.field("skipText", &ClassicInformation::skipText);
});

}  // namespace tessarine

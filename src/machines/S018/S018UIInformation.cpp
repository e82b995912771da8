/*
 * Extends the ticker with texts of its own and copies its free game numbers to the text lists of
 * the animator. A win passes from CallbackFreeWin() to the base's FreeWin(), and the final
 * writeFreeWin() runs the stored callback.
 */
#include "machines/S018/S018UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"
#include "machines/S018/S018Animator.h"
#include "slot/Pieces.h"

namespace tessarine {

void S018UIInformation::HideAll() {
  UIInformation::HideAll();
  setShown(goBonusGameInfoText, false);
}

void S018UIInformation::BonusGameInfo() {
  HideAll();
  setShown(goBonusGameInfoText, true);
}

void S018UIInformation::JackpotBonus() {
  line(aniBlinkText, textBlink, 3, "JACKPOT BONUS");
}

void S018UIInformation::SelectionGame() {
  line(aniBlinkText, textBlink, 2, "Wolf Prize Selection");
}

void S018UIInformation::CallbackFreeWin(std::uint64_t win, const std::string& countingSound,
                                        engine::Callback<> callback) {
  // Stored before FreeWin() is called, so that a final write made within that call would find it.
  // With a win of 0 the callback passed in is dropped and callBack stays as it was.
  if (win > 0) callBack = std::move(callback);
  FreeWin(win, countingSound);
}

void S018UIInformation::showFreeCount(int count) {
  UIInformation::showFreeCount(count);
  for (const auto& text : animator->text_FreeGameCount) text->set(std::to_string(count));
}

void S018UIInformation::writeFreeWin(std::uint64_t coins, bool counts) {
  UIInformation::writeFreeWin(coins, counts);
  for (const auto& text : animator->text_TotalFreeWin)
    text->set(Util::CountedNumber(coins, totalLength, counts));
  // While counts is true the number is still climbing, so the callback waits for the write with
  // false.
  if (!counts) engine::runOnce(callBack);
}

static const engine::Class<S018UIInformation, UIInformation> declared("S018UIInformation", [](auto& c) {
  c.field("goBonusGameInfoText", &S018UIInformation::goBonusGameInfoText);
  c.field("animator", &S018UIInformation::animator);
});

}  // namespace tessarine

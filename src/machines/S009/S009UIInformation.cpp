/*
 * Fills the ticker and the extra texts of this machine. Wins in free games are written at once,
 * while the bonus win is handed to a CountUp that runs it up on its own text.
 */
#include "machines/S009/S009UIInformation.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S009UIInformation::PressSymbol() {
  line(aniBlinkText, textBlink, 3, "Press the GUN!");
}

void S009UIInformation::SetFreeWin(std::uint64_t win) {
  // Hiding comes first, because the line shown next has to stay visible.
  HideAll();
  setShown(goMultiLineText, true);
  showFreeCount(slotInfo().FreeGamesCount);
  textWin->set(Util::ShortFormatNumber(win, totalLength));
}

void S009UIInformation::SetBonusWinCredit(std::uint64_t win) {
  // The booster doubles this count only when no free games remain.
  reward_.start(BonusWin, {.to = win,
                           .seconds = 0.7f,
                           .digits = totalLength,
                           .wait = 0.5f,
                           .doubles = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames(),
                           .badge = ani_multiply});
}

void S009UIInformation::showFreeCount(int count) {
  // The count goes to the ticker and to a second text, also when SetFreeWin asks for it.
  UIInformation::showFreeCount(count);
  FreeGameCountMesh->set(std::to_string(count));
}

static const engine::Class<S009UIInformation, UIInformation> declared("S009UIInformation", [](auto& c) {
  c.field("BonusWin", &S009UIInformation::BonusWin);
  c.field("FreeGameCountMesh", &S009UIInformation::FreeGameCountMesh);
  c.field("ani_multiply", &S009UIInformation::ani_multiply);
});

}  // namespace tessarine

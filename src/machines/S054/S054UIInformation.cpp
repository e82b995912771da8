/*
 * Writes the messages, the win and the number of free games into their texts. The message line and
 * the win are shown independently: a new message replaces the last one, while the win stays until
 * HideAll().
 */
#include "machines/S054/S054UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S054UIInformation::HideAll() {
  goWinValueText->setActive(false);
}

void S054UIInformation::Win() {
  textSingle->set("WIN");
  goSingleLineText->setActive(true);
}

void S054UIInformation::GoodLuck() {
  textSingle->set("GOOD LUCK");
  goSingleLineText->setActive(true);
}

void S054UIInformation::ShowWinPayLine(const std::string& strInfo, int iWinLine, std::uint64_t uWinMoney,
                                       int length, bool) {
  // The format arrives at run time, hence fmt::runtime(), and a malformed one throws. {0} is the
  // line and {1} the shortened win.
  textSingle->set(fmt::format(fmt::runtime(strInfo), iWinLine, Util::ShortFormatNumber(uWinMoney, length)));
  goSingleLineText->setActive(true);
}

void S054UIInformation::SetWinValue(std::uint64_t win) {
  textWinValue->set(Util::ShortFormatNumber(win, winDigits));
  goWinValueText->setActive(true);
}

void S054UIInformation::InitFreeGames(std::uint64_t) {
  oldFreeCount = freeCount = 0;
  oldWinChip = winChip = 0;
  btnFreeGame->setActive(true);
  btnFreeGame->interactable = true;
}

void S054UIInformation::SetFreeGameCount(int count) {
  textFreeCount->set(std::to_string(count));
  // Other counts do not make the button usable again; that is left to InitFreeGames().
  if (count == 1) btnFreeGame->interactable = false;
}

void S054UIInformation::HideFreeGame() {
  btnFreeGame->setActive(false);
}

static const engine::Class<S054UIInformation, UIInformation> declared("S054UIInformation", [](auto& c) {
  c.field("goWinValueText", &S054UIInformation::goWinValueText);
  c.field("textWinValue", &S054UIInformation::textWinValue);
  c.field("btnFreeGame", &S054UIInformation::btnFreeGame);
  c.field("textFreeCount", &S054UIInformation::textFreeCount);
});

}  // namespace tessarine

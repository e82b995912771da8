/*
 * Writes the texts of the information bar for the egg bonus: its start, the spins left, the eggs
 * collected and the win. Most go through singleLine, while the bonus total has a text of its own.
 */
#include "machines/S031/S031UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

constexpr int news = 1;  // of arrColor

void S031UIInformation::EggMoveWin(std::uint64_t win) {
  SpinWin(win, false, {});
}

void S031UIInformation::SetFreeWin(std::uint64_t total) {
  HideAll();
  setShown(goMultiLineText, true);
  isFreeWin = false;
  // Old and new amount are made equal, so nothing is left to count up.
  oldWinChip = winChip = total;
  writeFreeWin(total, false);
}

void S031UIInformation::WinBonusGame() {
  singleLine("EGG PARTY START", news);
}

void S031UIInformation::ShowEggSpin(int spins) {
  // Also stores the count in the shared slot info. 3 reads EGG SPINS 3, 1 reads EGG SPIN 1, and 0
  // reads LAST SPIN.
  slotInfo().FreeGamesInFreeGameCount = spins;
  singleLine(spins > 1 ? fmt::format("EGG SPINS {}", spins) : spins == 1 ? "EGG SPIN 1" : "LAST SPIN");
}

void S031UIInformation::WinTextClear() {
  textSingle->set({});
}

void S031UIInformation::TextChange() {
  textChange->play();
}

void S031UIInformation::EggCollected(int eggs) {
  singleLine(fmt::format("EGG COLLECTED {}", eggs));
}

void S031UIInformation::FreeGameSelect() {
  singleLine("TAKE YOUR PICK!");
  textSingle->color = {0.2f, 1, 0, 1};
}

void S031UIInformation::BonusTotalWin(std::uint64_t win) {
  // Without a win the title stands in place of a zero.
  WinnerText->set(win > 0 ? Util::ShortFormatNumber(win, 24) : "EGG PARTY!");
}

static const engine::Class<S031UIInformation, UIInformation> declared("S031UIInformation", [](auto& c) {
  c.field("WinnerText", &S031UIInformation::WinnerText);
  c.field("textChange", &S031UIInformation::textChange);
});

}  // namespace tessarine

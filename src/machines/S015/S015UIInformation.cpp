/*
 * Announces a gift on the ticker and a second later counts the running total up to its new value.
 * Both kinds of gift meet in tell(), which raises the sums at once, while addUp() works the old
 * totals out again by subtraction. InitPickGame() has to clear the sums before a new set of gifts.
 */
#include "machines/S015/S015UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S015UIInformation::InitPickGame() {
  credits_ = 0;
  games_ = 0;
  InitFreeGames();
}

void S015UIInformation::PickAGift() {
  line(aniBlinkText, textBlink, 1, "Pick A Gift");
}

void S015UIInformation::PickCredits(std::uint64_t credits) {
  tell("CREDITS " + Util::AddComma(credits), credits, 0);
}

void S015UIInformation::PickFreeGame(int count) {
  tell("FREE GAMES " + Util::AddComma(count), 0, count);
}

void S015UIInformation::tell(const std::string& gift, std::uint64_t credits, int games) {
  // A count that hasn't begun is dropped without loss, as its gift is already in the sums.
  stop(telling_);
  if (isFreeWin) SkipFreeWin();
  isFreeCount = false;  // ends that count
  singleLine(gift);
  telling_ = run(addUp(credits, games));
  credits_ += credits;
  games_ += games;
}

// Both totals stand as they were before this gift; then the one that it adds to counts on.
engine::Routine S015UIInformation::addUp(std::uint64_t credits, int games) {
  co_await engine::seconds(1);
  // With credits_ at 500 after a gift of 200, 300 stands first and FreeWin() then counts to 500.
  InitFreeGames(credits_ - credits);
  oldFreeCount = games_ - games;
  showFreeCount(oldFreeCount);
  if (games > 0) {
    CountFreeGames(games_, "se_freecount", true, 1, 0, false);
  } else {
    FreeWin(credits_, "se_wincount");
  }
}

static const engine::Class<S015UIInformation, UIInformation> declared("S015UIInformation");

}  // namespace tessarine

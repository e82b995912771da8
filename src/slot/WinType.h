/*
 * Names the kinds of win. Their order matters, since UIWin compares against Jackpot to tell
 * multiples from coins.
 */
#pragma once

namespace tessarine {

enum class WinType {
  None,
  Win,
  BonusWin,
  BigWin,
  SuperBigWin,
  MegaBigWin,
  Jackpot,
  GrandJackpot,
  MajorJackpot,
  MaxiJackpot,
  MinorJackpot,
  MiniJackpot,
  Symbol5Jackpot,
  Symbol6Jackpot,
  Symbol7Jackpot,
  Symbol8Jackpot,
  Symbol9Jackpot,
  Symbol10Jackpot,
};

}  // namespace tessarine

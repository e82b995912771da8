/*
 * Fills in the usual settings of a machine with three reel sets: the round for the root, and the
 * set, which the three share. It returns them by value, so a caller can change its copy before
 * building a machine from it.
 */
#include "machines/trio/TrioData.h"

#include "machines/trio/TrioReelMachine.h"
#include "machines/trio/TrioSlot.h"
#include "slot/SymbolType.h"

namespace tessarine {

TrioData trioData(const std::string& code) {
  TrioData data;
  RoundData& round = data.round;
  round.code = code;
  round.states = RoundData::States::of<TrioSlot::States>();
  // This must follow the assignment of the whole states struct, which would overwrite single
  // entries set earlier.
  round.states.freeTotal = TrioSlot::States::FreeGamesEnd;
  round.states.freeBigWin = TrioSlot::States::FreeGameBigWin;
  round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot};
  round.spin = Ask::SpinEx;
  round.freeSpin = Ask::FreeSpinEx;
  round.meterDigits = {18};
  using Press = Slot::Press;
  for (const Press press : {Press::Spin, Press::Stop, Press::Auto})
    round.sounds[press] = {"se_button01", "se_buttonbass01"};
  round.endsAutoPlayLate = true;
  round.music.name = "bgm_basic.mp3";
  round.freeGames.music.name = "bgm_freebasic.mp3";
  round.freeGames.total = round.freeGames.boostedTotal = 5;

  ReelSetData& set = data.set;
  set.states = ReelSetData::States::of<TrioReelMachine::States>();
  // A stopped set waits for the other two instead of going straight to its result.
  set.states.stopped = TrioReelMachine::States::Waiting;
  // Paid reels are filled up with jackpot symbols, free ones with free symbols, in line with the
  // jackpot being off in free games.
  set.fillers.paid = {0, 1, 2, 3, 4, 5, 6, 7, SymbolType::Wild, SymbolType::Jackpot};
  set.fillers.free = {0, 1, 2, 3, 4, 5, 6, 7, SymbolType::Wild, SymbolType::Free};
  set.stop.snap = ReelSetData::Stop::Snap::AtOnce;
  set.landSound = {};
  set.free = {};  // the answer names them, for all sets together
  set.countsGamesApart = true;
  set.jackpot.inFreeGames = false;
  set.payLines = {.form = ReelSetData::PayLines::Form::OneColor,
                  .margin = 0.4f,
                  .height = 0.03f,
                  .color = {0.929f, 0.804f, 0.31f}};
  set.jackpotSound = "me_3emberkins";
  set.lineSound = ReelSetData::LineSound::FirstPass;
  return data;
}

}  // namespace tessarine

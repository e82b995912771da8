/*
 * Runs a machine whose paying rows, the frame, may lie at a different height in each spin.
 * layWindow draws firstRow, and the rows around the frame are filled with symbols for show;
 * counting, lighting and calming the cells then go by that row. Free games are a chain of timed
 * states in play(), from the win through the fall of the symbols to the first free spin, and a
 * last one after the closing total. Symbols leave and return by MoveDown, which flips its
 * direction at each call, so its calls have to stay in pairs.
 */
#include "machines/coast/CoastReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/coast/CoastReel.h"
#include "machines/coast/CoastSlot.h"
#include "machines/coast/CoastSymbol.h"
#include "machines/coast/CoastWinSection.h"
#include "machines/coast/S010FreeGames.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

using engine::Random;
using Frame = CoastWinSection::States;
using Sign = NeonSign::State;

namespace {

CoastReel& coastReel(const engine::Ref<Reel>& reel) {
  return static_cast<CoastReel&>(*reel);
}

}  // namespace

void CoastReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  winSection->Init(*this);
  // The copies take their place from the reels' cells, so this has to follow the base Init.
  for (const auto& reel : reels) coastReel(reel).CreateBigWild();
}

void CoastReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::WinFree:
      // Each state is left once its wait is over; until then the call ends here and nothing of the
      // step is done.
      if (!WaitForSeconds(1)) break;
      ChangeWinSymbol(Symbol::States::Win);
      ChangeState(States::WinFreeEnd);
      break;
    case States::WinFreeEnd:
      if (WaitForSeconds(2)) openFreeGames();
      break;
    case States::FreeDrop:
      // The fall takes at most 1.2 seconds, so the picture is empty when the free games' scene
      // starts.
      if (!WaitForSeconds(1.5f)) break;
      freeGames->StartFree(slotInfo().FreeGamesCount);
      ChangeState(States::FreeStart);
      break;
    case States::FreeStart:
      if (!WaitForSeconds(4)) break;
      winSection->fade(0.7f, 0.5f, 1);
      // Cells change their look while they are out of the picture, before MoveDown brings them
      // back.
      SetPlayMode(true);
      MoveDown();
      ChangeState(States::FreePlay);
      break;
    case States::FreePlay:
      // Again longer than the 1.2 seconds the cells need to return, so the first free spin finds
      // them in place.
      if (!WaitForSeconds(1.5f)) break;
      winSection->Show(Frame::Free);
      nextFreeGame();
      break;
    case States::FreeFinish:
      if (!WaitForSeconds(6)) break;
      // Music that was not silenced has already been started again by closeFreeGames.
      if (machine().coast.silencesMusic) machine().startMusic();
      SetPlayMode(false);
      MoveDown();
      winSection->fade(0.7f, 0.5f, 1);
      ChangeState(States::Ready);
      machine().ChangeState(CoastSlot::States::FreeGamesResult);
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void CoastReelMachine::Spin() {
  KitReelMachine::Spin();
  // A big wild of the last free spin would otherwise stand before the turning reels.
  HideBigWild();
  winSection->StartSpin(isFreeSpin());
}

void CoastReelMachine::fail() {
  KitReelMachine::fail();
  winSection->fade(0.7f, 0.4f);
}

std::string CoastReelMachine::spinSound() const {
  return isFreeSpin() ? "me_spin2.mp3" : "me_spin1.mp3";
}

void CoastReelMachine::reelFalls(KitReel& reel) {
  // The frame is told to stop as the last reel begins to fall, ahead of its landing.
  if (isLast(reel)) winSection->StopSpin();
}

void CoastReelMachine::reelLands(KitReel& reel) {
  const bool last = isLast(reel);
  if (last) stopSound(spinSound());
  // Looks at all rows, so a special symbol beside the frame is heard too, even after a quick stop.
  // Ordinary landings are then silent except for the last reel's.
  if (holds(reel.index, SymbolType::Free) || holds(reel.index, SymbolType::Jackpot)) {
    playSound("se_specialstop");
  } else if (last || !wasStopped()) {
    playSound(fmt::format("se_stop{}", reel.index + 1));
  }
}

// ---- what lands ----

void CoastReelMachine::layWindow() {
  // With 5 rows of which 3 pay, this gives 0, 1 or 2. The frame's target and the filling below
  // both depend on it.
  firstRow = Random::below(reelRows - payRows + 1);
  winSection->SetTargetSection(firstRow);
  KitReelMachine::layWindow();
  // Chosen before the loop, because fillAround adds special symbols of its own. A jackpot symbol
  // goes before a free one; Blank means there is nothing to tease with.
  const int teaser = countOf(SymbolType::Jackpot) > 0 ? SymbolType::Jackpot
                     : countOf(SymbolType::Free) > 0  ? SymbolType::Free
                                                      : SymbolType::Blank;
  for (int reel = 0; reel < reelCols; ++reel) {
    if (isFreeSpin()) hideWilds(reel);
    fillAround(reel, teaser);
  }
}

// The parameter firstRow hides the member of that name, so any section can be counted and not just
// the frame's.
int CoastReelMachine::countLanded(int symbol, int reel, int firstRow, int rows) const {
  int count = 0;
  for (int row = firstRow; row < firstRow + rows; ++row) count += serverReelStrips(row, reel) == symbol;
  return count;
}

bool CoastReelMachine::holds(int reel, int symbol) const {
  return countLanded(symbol, reel, 0, reelRows) > 0;
}

// One of a whole reel of wilds is enough to call the big one, which covers them.
void CoastReelMachine::hideWilds(int reel) {
  // A reel with fewer wilds keeps them all. It gets the big one as well, since ShowBigWild asks
  // for a single wild.
  if (countLanded(SymbolType::Wild, reel, firstRow, payRows) < payRows) return;
  const int kept = firstRow + Random::below(payRows);
  for (int row = firstRow; row < firstRow + payRows; ++row) {
    if (row != kept) serverReelStrips(row, reel) = Random::below(machine().round.normalSymbols);
  }
}

// Beside the frame a reel without a special symbol shows one of the kind that others have.
void CoastReelMachine::fillAround(int reel, int teaser) {
  const int around = reelRows - payRows;
  const bool isSpecial = countLanded(SymbolType::Free, reel, firstRow, payRows) +
                             countLanded(SymbolType::Jackpot, reel, firstRow, payRows) >
                         0;
  // -1 matches no row, so such a reel gets ordinary symbols alone.
  const int teased = isSpecial || teaser == SymbolType::Blank ? -1 : Random::below(around);
  // ShowBigWild searches the rows beside the frame too, so in free games a wild among these kinds
  // would call the big one.
  const int kinds = isFreeSpin() ? machine().round.normalSymbols : *Slot::normalSymbolCount;
  for (int i = 0; i < around; ++i) {
    // Steps over the frame: with 5 rows, 3 paying and firstRow 1, i = 0 fills row 0 and i = 1
    // fills row 4.
    serverReelStrips(i < firstRow ? i : i + payRows, reel) =
        i == teased ? teaser : Slot::GetServerSymbolIndex(Random::below(kinds));
  }
}

void CoastReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  if (isFreeSpin()) ShowBigWild();
}

void CoastReelMachine::ShowBigWild() {
  bool isAny = false;
  for (const auto& reel : reels) {
    if (!holds(reel->index, SymbolType::Wild)) continue;
    coastReel(reel).ShowBigWild();
    isAny = true;
  }
  // One sound for all reels together, at the moment the wilds have come down.
  if (isAny) after(object(), CoastReel::bigWildFall, {this, [] { playSound("se_tiger"); }});
}

void CoastReelMachine::HideBigWild() {
  for (const auto& reel : reels) coastReel(reel).SetActiveBigWild(false);
}

// ---- the frame ----

bool CoastReelMachine::CheckWinSpecialSymbol() {
  // Tries each height the frame could take, not the drawn one, so the answer is that a win looks
  // possible. With 5 rows and 3 paying these are the sections 0, 1 and 2.
  for (int section = 0; section <= reelRows - payRows; ++section) {
    int free = 0, jackpot = 0;
    for (int reel = 0; reel < reelCols; ++reel) {
      free += countLanded(SymbolType::Free, reel, section, payRows);
      jackpot += countLanded(SymbolType::Jackpot, reel, section, payRows);
    }
    if (free < data.free.least && jackpot < data.jackpot.least) continue;
    Debug::LogFormat("S010ReelMachine.CheckWinSpecialSymbol():: Show Rainbow...Win Section={}", section);
    isPlayRainbowSound = true;
    for (const auto& reel : reels) {
      for (int row = section; row < section + payRows; ++row) {
        const auto cell = reel->GetStopSymbol(row);
        // Sections overlap, so a cell may be set to PreWin more than once.
        if (cell->Index > SymbolType::Wild) cell->ChangeState(Symbol::States::PreWin);
      }
    }
  }
  // The flag is not cleared here and must be false on entry, or the rainbow would play without a
  // match.
  if (!isPlayRainbowSound) return false;
  playSound("me_rainbow.mp3");
  machine().neonsignEffect->Show(reelSetInfo->HasFreeGameSymbol ? Sign::FreeSymbol : Sign::JackpotSymbol);
  return true;
}

void CoastReelMachine::SideSymbolChange(Symbol::States state) {
  for (const auto& reel : reels) {
    for (int row = 0; row < reelRows; ++row) {
      const auto cell = reel->GetStopSymbol(row);
      const bool isInFrame = row >= firstRow && row < firstRow + payRows;
      if (!isInFrame && cell->Index > SymbolType::Wild) cell->ChangeState(state);
    }
  }
}

// ---- the result ----

void CoastReelMachine::present() {
  if (isPlayRainbowSound) stopSound("me_rainbow");
  // The frame has settled, so special symbols outside it no longer count and lose the PreWin state
  // they may have got.
  SideSymbolChange(Symbol::States::Base);
  KitReelMachine::present();
}

void CoastReelMachine::presentJackpot() {
  if (machine().coast.silencesMusic) stopMusic();
  KitReelMachine::presentJackpot();
  winSection->Show(Frame::Rainbow);
}

void CoastReelMachine::lightWin(bool) {
  winSection->Show(isFreeSpin() ? Frame::FreeWin : Frame::None);
}

void CoastReelMachine::presentNothing() {
  if (isPlayRainbowSound) playSound("se_fail");
  // Calms the special symbols inside the frame as well, which present() left alone.
  if (specialSymbolCount > 0) ChangeAllSymbolState(Symbol::States::Base);
  winSection->Show(isFreeSpin() ? Frame::Free : Frame::None);
  if (!isFreeSpin()) machine().HideNeonsign();
  KitReelMachine::presentNothing();
}

// ---- free games ----

void CoastReelMachine::presentFreeGames() {
  if (machine().coast.silencesMusic) stopMusic();
  playSound("se_congratulation");
  winSection->Show(Frame::Rainbow);
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  ShowWinSymbol(SymbolType::Free);
  // Free games won during free games keep the ticker as it is, and the count shown is then the one
  // from slotInfo() instead of the games just won.
  if (!isFreeSpin()) machine().ticker().InitFreeGames();
  machine().ticker().CountFreeGames(isFreeSpin() ? slotInfo().FreeGamesCount : gamesWon(), "se_freecount",
                                    true, 2, 0, false);
  enter(States::WinFree);
}

void CoastReelMachine::openFreeGames() {
  stopMusic();
  // A further win inside free games just resets its flags; starting again is for the first win.
  if (isFreeSpin()) {
    slotInfo().IsWinFreeGames = false;
    slotInfo().IsFreeGamesPlayBgm = true;
  } else {
    machine().free.start(gamesWon());
  }
  ChangeAllSymbolState(Symbol::States::Base);
  winSection->Show(Frame::None);
  winSection->fade(0, 0.4f);
  MoveDown();
  ChangeState(States::FreeDrop);
}

void CoastReelMachine::closeFreeGames() {
  const SlotInfo& info = slotInfo();
  stopMusic();
  // Where the music is not silenced it starts at once; otherwise FreeFinish starts it after 6
  // seconds.
  if (!machine().coast.silencesMusic) machine().startMusic();
  playSound("se_congratulation");
  // A total of zero gets no congratulation, yet EndFree still runs its closing scene.
  if (info.FreeGamesTotalPayout > 0) {
    machine().ticker().Congratulations(0);
  } else {
    machine().ticker().HideAll();
  }
  freeGames->EndFree(info.FreeGamesTotalPayout);
  HideBigWild();
  machine().HideNeonsign();
  PaylineReset();
  // Sends the cells out, so that FreeFinish can change them back to the base game's look unseen.
  MoveDown();
  winSection->Show(Frame::None);
  winSection->fade(0, 0);
  enter(States::FreeFinish);
}

void CoastReelMachine::SetPlayMode(bool isFreeGame) {
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) {
      // Set before the state change, so that Base is entered with the new mode.
      static_cast<CoastSymbol&>(*cell).isFreeGame = isFreeGame;
      cell->ChangeState(Symbol::States::Base);
    }
  }
}

void CoastReelMachine::MoveDown() {
  playSound("se_symbolin");
  for (const auto& reel : reels) {
    // A round of free games makes four calls: out in openFreeGames, back in FreeStart, out in
    // closeFreeGames, back in FreeFinish. A call left out would turn all later ones round and make
    // DropDown store wrong places.
    if (isDown) {
      coastReel(reel).DropDown();
    } else {
      coastReel(reel).ShowDown();
    }
  }
  isDown = !isDown;
}

static const engine::Class<CoastReelMachine, KitReelMachine> declared("CoastReelMachine", [](auto& c) {
  c.field("winSection", &CoastReelMachine::winSection);
  c.field("freeGames", &CoastReelMachine::freeGames);
});

}  // namespace tessarine

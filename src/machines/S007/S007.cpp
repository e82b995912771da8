/*
 * Ties the reels of this machine to its jackpot banner, its pay table and the multiplier bonus
 * that follows the free games. The free games end in showTotal, which either opens the bonus or
 * goes straight to endFreeGames, where the lights are put out and KitSlot shows the sum.
 * multiplyTotal changes that sum in SlotInfo, so it has to come before endFreeGames.
 */
#include "machines/S007/S007.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S007/S007JackpotEffect.h"
#include "machines/S007/S007MultiplierBonus.h"
#include "machines/S007/S007PayTableEffect.h"
#include "machines/S007/S007ReelLineEffect.h"
#include "machines/S007/S007ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"

namespace tessarine {

const RoundData& S007::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S007";
    round.normalSymbols = 6;
    round.specialSymbols = {SymbolType::Wild,  SymbolType::Free1,   SymbolType::Free2,
                            SymbolType::Free3, SymbolType::Jackpot, SymbolType::Blank};
    round.freeSpin = Ask::FreeSpinEx;
    round.start.clear();
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.freeGames.music.volume = 0.4f;
    round.freeGames.total = 2;
    return round;
  }();
  return data;
}

void S007::Init() {
  playSound("me_start");
  KitSlot::Init();
  // Remembered from the start, so the first answer rings the banner just when the jackpot has
  // really changed.
  oldJackpot = slotInfo().GetTotalJackpot(0);
  jackpotEffect->Spin();
  payTableEffect->Stop();
}

// The bonus train is a reel machine of its own and is set up after the others, with no pay lines.
void S007::initReelSets() {
  KitSlot::initReelSets();
  multiplierBonus->Init(*this, 0, 0);
}

void S007::play() {
  if (GetState() == States::Jackpot) jackpotEffect->End();
  KitSlot::play();
}

void S007::spinStarts() {
  KitSlot::spinStarts();
  stopSound("me_start");
  payTableEffect->Spin();
}

void S007::OnSpinResponseSuccess(IWebResponse& answer) {
  const std::uint64_t jackpot = slotInfo().GetTotalJackpot(0);
  // In free games the test stops at its first half and oldJackpot stays as it was. If the jackpot
  // goes from 1,000 to 1,050 meanwhile, the first answer after them still finds the difference and
  // rings it in.
  if (!free.runs() && std::exchange(oldJackpot, jackpot) != jackpot) jackpotEffect->Spin();
  KitSlot::OnSpinResponseSuccess(answer);
}

// Free games go on by themselves.
void S007::OnJackpotPopupButton() {
  // Outside free games KitSlot handles the button; within them the reel machine is moved on to its
  // bonus state.
  if (!free.runs()) {
    KitSlot::OnJackpotPopupButton();
    return;
  }
  HideNeonsign();
  reelMachine->ChangeState(S007ReelMachine::States::FreeGamesBonus);
}

// ---- the end of the free games ----

void S007::showTotal() {
  const int multiplier = reelMachine->spinInfo.Multiplier;
  // Zero means there is no train. With a multiplier the end is put off until the train has run.
  if (multiplier > 0) {
    multiplierBonus->OpenBonus(multiplier);
  } else {
    endFreeGames();
  }
}

void S007::multiplyTotal(int multiplier) {
  // A multiplier of 1 changes nothing, so nothing is added or told.
  if (multiplier < 2) return;
  std::uint64_t& total = slotInfo().FreeGamesTotalPayout;
  // total is a reference, so the new sum stands in SlotInfo at once. With 5,000 and a multiplier
  // of 3 it becomes 15,000, and the 10,000 gained is what goes to winOffLine.
  const std::uint64_t before = std::exchange(total, total * static_cast<std::uint64_t>(multiplier));
  winOffLine(total - before);
  ticker().FreeWin(total, {});
}

void S007::endFreeGames() {
  multiplierBonus->animator->setBool("IsFree", false);
  reels().AllChangeReelLineEffect(S007ReelLineEffect::EffectType::None);
  payTableEffect->Stop();
  HideNeonsign();
  // The base is called by name: this class's own showTotal would find the multiplier again and
  // reopen the bonus.
  KitSlot::showTotal();
}

static const engine::Class<S007, KitSlot> declared("S007", [](auto& c) {
  c.field("multiplierBonus", &S007::multiplierBonus);
  c.field("payTableEffect", &S007::payTableEffect);
  c.field("jackpotEffect", &S007::jackpotEffect);
});

}  // namespace tessarine

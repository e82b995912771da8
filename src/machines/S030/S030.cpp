/*
 * Runs a slot whose bonus is played on a board with prizes carved into it. While bonus games
 * remain, turn() says that the reels stay still, and spinStarts() then asks for a pick instead of
 * a spin. The answer is passed to the reel machine by a flag. At the end showTotal() puts up the
 * sum and totalShown() takes it away.
 */
#include "machines/S030/S030.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/SoundManager.h"
#include "machines/S030/S030BonusGame.h"
#include "machines/S030/S030Effects.h"
#include "machines/S030/S030ReelMachine.h"
#include "machines/S030/S030UIInformation.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIWin.h"

namespace tessarine {

const RoundData& S030::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S030";
    round.pressLog = "S030 Slot";
    round.holdLog = "S030SlotMachines";
    round.normalSymbols = 6;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Bonus, SymbolType::Jackpot, SymbolType::Blank};
    round.spin = Ask::SpinEx2;
    round.replaysPicks = true;
    round.start = {};
    round.music.name = "bgm_basic.mp3";
    round.freeGames.total = round.freeGames.boostedTotal = 7;
    round.freeGames.celebration = 1.5f;
    round.sign = RoundData::signOf<S030NeonsignEffect::States>();
    round.afterJackpot.words = Rest::Words::Congratulations;
    return round;
  }();
  return data;
}

void S030::Init() {
  KitSlot::Init();
  uiWinPopup->rest = round.freeGames.total;  // until it is told to go
  // Follows the base Init(), on which the prizes may depend.
  SetMoney();
}

// What is carved into the board, and the gold in it.
void S030::SetMoney() {
  const auto prizes = prizesByPlace(S030BonusGame::MoneyIndex);
  // The board has the labels twice, and both must show the same sums.
  for (const char* name : {"BGMoney", "BGMoney2"}) {
    const auto labels = object().findDeep(name);
    for (std::size_t place = 0; place < prizes.size(); ++place) {
      // Place n is child n, with its text on that child's first child, so each board needs as many
      // children as there are prizes.
      labels->child(static_cast<int>(place))
          ->child(0)
          ->get<engine::Text>()
          ->set(std::to_string(prizes[place]));
    }
  }
}

// ---- the board ----

// In auto-play a board that has been won waits for the player as soon as he can't pay the next spin.
Turn S030::turn() const {
  const SlotInfo& info = slotInfo();
  if (!info.IsRemainBonusGames()) return KitSlot::turn();
  // A pick costs nothing by itself, so the bet is asked for in auto-play only.
  return {.needsBet = info.IsAutoPlay, .turnsReels = false};
}

void S030::spinStarts() {
  if (played().turnsReels) {
    KitSlot::spinStarts();
  } else {
    askPrizes(*this, Ask::Pick, {reelMachine.get(), [this] { reels().BonusOnResponseSuccess = true; }});
  }
}

void S030::showTotal() {
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  // With nothing won the popup is skipped, and the round goes straight to the state after it.
  if (total == 0) {
    ChangeState(round.states.freeBigWin);
    return;
  }
  uiWinPopup->ShowWin(WinType::BonusWin, 1, total, "se_wincount", {}, 10);
  // Stays on until totalShown() turns it off along with the popup.
  reels().SetParticle(true);
  ChangeState(round.states.freeTotal);
}

void S030::totalShown() {
  uiWinPopup->HideWinPopup();
  reels().SetParticle(false);
}

void S030::OnJackpotPopupButton() {
  // Lights the jackpot symbols before the base goes on with the round.
  reels().ShowWinSymbol(SymbolType::Jackpot);
  KitSlot::OnJackpotPopupButton();
}

static const engine::Class<S030, KitSlot> declared("S030");

}  // namespace tessarine

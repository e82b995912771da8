#include "machines/S018/S018.h"

#include <array>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "machines/S018/S018NeonsignEffect.h"
#include "machines/S018/S018ReelMachine.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/PrizeBoard.h"

namespace tessarine {

const RoundData& S018::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S018";
    round.pressLog = "S018 Slot";
    round.holdLog = "S018SlotMachines";
    round.normalSymbols = 5;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Blank};
    round.replaysPicks = true;
    round.start = {};
    round.meterDigits = {19, 19, 19};
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music = {"bgm_basic.mp3"};
    round.freeGames.celebration = 1;
    round.sign = RoundData::signOf<S018NeonsignEffect::States>();
    round.afterNothing.prompt = 3.0f;
    return round;
  }();
  return data;
}

// ---- the board and the wheel ----

// Free games end with the wheel. In auto-play a board that has been won waits for the player as soon as he
// can't pay the next spin.
Turn S018::turn() const {
  const SlotInfo& info = slotInfo();
  const bool isWheelDue = free.runs() && info.FreeGamesCount <= 0;
  if (!info.IsRemainBonusGames() && !isWheelDue) return KitSlot::turn();
  return {.needsBet = info.IsAutoPlay && !free.runs(), .turnsReels = false};
}

void S018::spinStarts() {
  if (played().turnsReels) {
    KitSlot::spinStarts();
    return;
  }
  if (!slotInfo().IsRemainBonusGames()) reels().openWheel();
  askPrizes(*this, Ask::Pick, {reelMachine.get(), [this] { reels().BonusGameResponseSuccess = true; }});
}

// A game that couldn't be shown may have won more prizes, without which the server plays no other: what is
// left comes with the inbox.
bool S018::isRunOver() const {
  return isUnread() || reelMachine->EqualsState(S018ReelMachine::States::FreeFinish);
}

int S018::wonMeter() const {
  const int meter = DataManager::Instance().pickInfo->Jackpot - 100;
  return meter >= 0 && meter < static_cast<int>(meters.size()) ? meter : -1;
}

WinType S018::GetJackpotType(int) const {
  constexpr std::array types{WinType::Jackpot, WinType::GrandJackpot, WinType::MajorJackpot,
                             WinType::MinorJackpot};
  return types.at(wonMeter() + 1);
}

// Only the wheel brings one: it is part of what the free games have won.
void S018::OnJackpotPopupButton() {
  showSign(Moment::Over);
  reelMachine->ChangeState(S018ReelMachine::States::JackpotBonusEnd);
}

void S018::showTotal() {
  reels().closeStall();
  KitSlot::showTotal();
}

static const engine::Class<S018, KitSlot> declared("S018");

}  // namespace tessarine

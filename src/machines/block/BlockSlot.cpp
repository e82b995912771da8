#include "machines/block/BlockSlot.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/block/BlockReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {

RoundData blockRound(const std::string& code) {
  RoundData round;
  round.code = code;
  round.pressLog = code + " Slot";
  round.holdLog = code + "SlotMachines";
  round.soundAlike("se_button");
  round.start.clear();
  round.music = {};
  round.afterFreeGames = round.afterNothing = {};
  return round;
}

// Auto-play ends all the same when coins are missing.
Turn BlockSlot::turn() const {
  Turn next = KitSlot::turn();
  if (slotInfo().IsRemainBonusGames()) {
    next.needsBet = next.needsBet && slotInfo().IsAutoPlay;
    next.takesBet = next.isFreeGame = false;
  }
  return next;
}

void BlockSlot::spinStarts() {
  KitSlot::spinStarts();
  if (!played().takesBet) uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
}

// A respin whose answer can't be read has been played: it brought nothing, and its series is over.
void BlockSlot::OnSpinResponseError(ResponseType type) {
  KitSlot::OnSpinResponseError(type);
  if (!isUnread() || !slotInfo().IsRemainBonusGames()) return;
  slotInfo().IsResponseError = false;
  static_cast<BlockReelMachine&>(*reelMachine).loseRespin();
}

bool BlockSlot::isRunOver() const {
  return KitSlot::isRunOver() && !slotInfo().IsRemainBonusGames();
}

static const engine::Class<BlockSlot, KitSlot> declared("BlockSlot");

}  // namespace tessarine

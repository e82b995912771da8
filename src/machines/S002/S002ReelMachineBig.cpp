/*
 * Runs the big reel over a symbol list read from the machine's data. The list must be filled
 * before a start is drawn from it, and all backgrounds are shown before the spin because landing
 * reels take them away again.
 */
#include "machines/S002/S002ReelMachineBig.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "machines/S002/S002.h"
#include "machines/S002/S002Reel.h"
#include "slot/MachineData.h"

namespace tessarine {

void S002ReelMachineBig::Init(Slot& slot, int index, int payLines) {
  GateBigReelMachine::Init(slot, index, payLines);
  readMachineData(fmt::format("Slot{}_Free_ReelTable_Info", myInfo().SlotIndex),
                  "PayTable.SetPayTable():: ", "PayTable.SetPayTable():: ", [this](const engine::Json& rows) {
                    // The rows count symbols from 1 and the code from 0, so an L of 1 becomes 0.
                    for (int i = 0; i < rows.size(); ++i)
                      symbolIndexList.push_back(rows.at(i).at("L").asInt() - 1);
                  });
  static_cast<S002Reel&>(*reels.front()).SetRandomIndex();
}

void S002ReelMachineBig::StartSpin() {
  machine().ShowAllBG();
  GateBigReelMachine::StartSpin();
}

void S002ReelMachineBig::reelLands(KitReel& reel) {
  GateBigReelMachine::reelLands(reel);
  machine().hideBackground(reelSetIndex, reel.index);
}

static const engine::Class<S002ReelMachineBig, GateBigReelMachine> declared("S002ReelMachineBig");

}  // namespace tessarine

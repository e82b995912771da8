#include "machines/S005/S005.h"

#include <array>
#include <cmath>

#include "engine/Class.h"
#include "engine/Device.h"
#include "engine/Draw.h"

#include "foundation/SoundManager.h"
#include "machines/S005/S005BonusGame.h"
#include "machines/S005/S005Effects.h"
#include "machines/S005/S005ReelMachine.h"
#include "machines/S005/S005UIInformation.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"

namespace tessarine {

const RoundData& S005::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S005";
    round.normalSymbols = 7;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Bonus, SymbolType::Jackpot,
                            SymbolType::Blank};
    round.meterDigits = {20};
    round.start.clear();
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.afterBigWin.allFirst = true;
    round.afterNothing.prompt = 0.5f;
    return round;
  }();
  return data;
}

void S005::Init() {
  KitSlot::Init();
  bonusGame->Init(*this);
  ResolutionSet();
}

void S005::startMusic() {
  SoundManager::Instance().PlayLocalBGM("bgm_basic", 0.6f, true);
}

S005UIInformation& S005::bar() const {
  return static_cast<S005UIInformation&>(ticker());
}

S005ReelMachine& S005::reels() const {
  return static_cast<S005ReelMachine&>(*reelMachine);
}

void S005::OnClickReelStopButton(int reel) {
  Debug::Log("Slot.OnClickReelStopButton()::...");
  bar().PressToStop();
  reels().OnClickReelStopButton(reel);
}

// The big glows reach further on long screens.
void S005::ResolutionSet() {
  struct Glow {
    const char* path;
    float long18, long18Half;  // their size on screens of 18:9 and 18.5:9
  };
  constexpr std::array glows{
      Glow{"Reel_Effect/ReelEffLower/MachineLineEff/PayTableLight_Up", 430, 420},
      Glow{"Reel_Effect/ReelEffLower/MachineLineEff/PayTableLight_Up (1)", 430, 420},
      Glow{"JewelLineEffect/ReelGreenEffLower/GreenMachineLineEff (2)/GreenBigLinePayTalbe", 470, 450},
      Glow{"BonusGame/GreenBigBox/GreenBig", 460, 450}};
  const engine::Vec2 screen = engine::Device::facts().screen;
  const bool is18 = std::abs(6 * screen.x - 3 * screen.y) < 30;
  if (!is18 && std::abs(18.5f * screen.x - 9 * screen.y) >= 30) return;
  for (const Glow& glow : glows)
    object().find(glow.path)->get<engine::Particles>()->size = is18 ? glow.long18 : glow.long18Half;
}

// Of free games, or of cases that held none.
void S005::showTotal() {
  reels().darken();
  bonusGame->ShowResult();
  KitSlot::showTotal();
  playSound("me_freeend");
}

static const engine::Class<S005, KitSlot> declared("S005", [](auto& c) {
  c.field("bonusGame", &S005::bonusGame);
  c.method("OnClickReelStopButton", &S005::OnClickReelStopButton);
});

}  // namespace tessarine

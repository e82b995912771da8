/*
 * Carries what slot machines share: choosing a bet, answering buttons, translating symbol ids and
 * replaying recorded answers. Button handlers first pass a gate, offLine, opens or acts, which
 * decides whether the press counts and plays its sound; the bet buttons then go on to
 * ChangeBetIndex or GetLimitBet. The symbol mapping and the recording are static, so they outlive
 * one machine: AddNormalSymbol starts the mapping anew, and created empties the recording. A
 * symbol's client index is its place in that mapping, and the reel sets draw their random symbols
 * by it.
 */
#include "slot/Slot.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/Class.h"
#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/Log.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "lobby/dialogs/DCUserInfo.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "slot/MachineData.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"

namespace tessarine {

void Slot::created() {
  Debug::Log("Slot.Awake():: Initialize slotmachine...");
  uiButton = object().getInChildren<UIButton>();
  IsWideSlot = false;
  // The next replay starts a file of this machine, not in the middle of the last one's.
  dicLocalSymbol->clear();
  JsonDataLine = 0;
}

void Slot::started() {
  Debug::Log("Slot.Start():: Start slotmachine...");
}

void Slot::destroyed() {
  Debug::Log("Slot.OnDestroy():: Destroy slotmachine...");
}

void Slot::Init() {
  Debug::Log("Slot.Init():: Initialize slotmachine...");
}

void Slot::fitToScreen(const engine::Object& light, float long18, float long18Half) {
  const engine::Vec2 screen = engine::Device::facts().screen;
  // Tests the screen's shape without dividing: 1080 by 2160 gives 6480 - 6480 = 0 here, and 1080
  // by 2220 gives 19980 - 19980 = 0 in the next test. The margin of 30 lets the height be off by a
  // few pixels. On other shapes the light keeps its size.
  const bool is18 = std::abs(6 * screen.x - 3 * screen.y) < 30;
  const bool is18Half = std::abs(18.5f * screen.x - 9 * screen.y) < 30;
  if (is18 || is18Half) light.get<engine::Particles>()->size = is18 ? long18 : long18Half;
}

// ---- bets ----

int Slot::GetLimitBet() {
  const SlotInfo& info = slotInfo();
  const std::uint64_t balance = myInfo().Chip();
  int limit = 0;
  for (std::size_t i = 0; i < std::min(info.betList.size(), info.betLevelLimit.size()); ++i) {
    const std::uint64_t cost = info.betList[i] * static_cast<std::uint64_t>(payLines);
    // Later entries overwrite earlier ones, so the highest bet that both level and balance allow
    // remains. With bets of 10, 50 and 100, 20 lines and 1500 chips, the costs are 200, 1000 and
    // 2000 and the result is 1. It is 0 too when no bet can be paid, so 0 doesn't prove that the
    // player can afford it.
    if (myInfo().Level >= info.betLevelLimit[i] && balance >= cost) limit = static_cast<int>(i);
  }
  return limit;
}

// The bets form a ring: down from the first leads to the highest one allowed, up from the last
// leads to the first. Going up tests the level but not the balance. A next bet that is locked, or
// has no level entry, shows the popup and returns to the first.
void Slot::ChangeBetIndex(bool plus) {
  const SlotInfo& info = slotInfo();
  const int index = info.BetIndex;
  if (!plus) {
    ChangeBetting(index > 0 ? index - 1 : GetLimitBet());
    return;
  }
  const auto next = static_cast<std::size_t>(index) + 1;
  if (next >= info.betList.size()) {
    ChangeBetting(0);
  } else if (next < info.betLevelLimit.size() && myInfo().Level >= info.betLevelLimit[next]) {
    ChangeBetting(index + 1);
  } else {
    ShowLevelPopup();
    ChangeBetting(0);
  }
}

// ---- buttons ----

void Slot::sound(Press) const {
  SoundManager::Instance().PlayLocal("se_button02", false);
}

// True means that the press is used up: it has had its sound, and the handler must stop before
// opens would play another.
bool Slot::offLine(Press button) {
  if (!ProcUtil::IsDisConnectPopup()) return false;
  sound(button);
  return true;
}

bool Slot::opens(const char* what, Press button) {
  if (slotInfo().IsCheckAutoPlay) return false;
  Debug::LogFormat("Slot.{}()::...", what);
  sound(button);
  HideLevelPopup();
  return true;
}

bool Slot::acts() {
  // Stricter than opens, which lets a press through while the jackpot wheel is up.
  if (slotInfo().IsCheckAutoPlay || JackpotWheel) return false;
  HideLevelPopup();
  ProcUtil::PlayButtonSound();
  return true;
}

void Slot::OnClickUserInfoButton() {
  if (offLine(Press::Info) || !opens("OnClickUserInfoButton", Press::Info)) return;
  ShowPopup();
  DCUserInfo::Open();
}

void Slot::OnClickInfoButton() {
  if (!opens("OnClickInfoButton", Press::Info)) return;
  ShowPopup();
  GUIManager::Instance().InfoPopup(*this, {});
}

void Slot::OnClickShopButton() {
  if (!offLine(Press::Shop) && opens("OnClickShopButton", Press::Shop)) GUIManager::Instance().Store(true);
}

void Slot::OnClickLobbyButton() {
  if (acts()) ModeSlot::Instance()->GoLobby();
}

void Slot::OnClickBetUpButton() {
  // acts hides the level popup before ChangeBetIndex may show it; in the other order a new popup
  // would vanish at once.
  if (acts()) ChangeBetIndex(true);
}

void Slot::OnClickBetDownButton() {
  if (acts()) ChangeBetIndex(false);
}

void Slot::OnClickMexBetButton() {
  if (!acts()) return;
  const int limit = GetLimitBet();
  playSound(fmt::format("se_bet{}", limit));
  // The bet has to be in place before the spin below starts.
  if (limit != slotInfo().BetIndex) ChangeBetting(limit);
  OnClickSpinButton();
}

void Slot::OnClickMenuButton() {
  if (!acts()) return;
  ShowPopup();
  GUIManager::Instance().ClassicInfoPopup(*this, {});
}

// ---- symbols ----

void Slot::AddNormalSymbol(int count) {
  // Clears the mapping, so it has to run before the special symbols are added. For normal symbols,
  // client index and server id are the same number.
  dicSymbolMapping->clear();
  for (int symbol = 0; symbol < count; ++symbol) dicSymbolMapping->push_back(symbol);
  normalSymbolCount = count;
}

void Slot::AddSpecialSymbol(int specialSymbolIndex) {
  dicSymbolMapping->push_back(specialSymbolIndex);
  // A wild counts as normal, and normal means the first normalSymbolCount places, so it has to be
  // added right after the normal symbols. With 8 of them it gets client index 8 and the count
  // becomes 9, which lets a draw below 9 reach it.
  if (specialSymbolIndex == SymbolType::Wild) ++*normalSymbolCount;
}

int Slot::GetClientSymbolIndex(int serverSymbolIndex) {
  const auto found = std::find(dicSymbolMapping->begin(), dicSymbolMapping->end(), serverSymbolIndex);
  if (found != dicSymbolMapping->end()) return static_cast<int>(found - dicSymbolMapping->begin());
  Debug::LogError(
      fmt::format("Slot.GetClientSymbolIndex():: server symbol index[{}] not found...", serverSymbolIndex));
  // The caller has to test for -1 before using the result as an index.
  return -1;
}

int Slot::GetServerSymbolIndex(int clientSymbolIndex) {
  if (clientSymbolIndex >= 0 && clientSymbolIndex < static_cast<int>(dicSymbolMapping->size())) {
    return (*dicSymbolMapping)[clientSymbolIndex];
  }
  Debug::LogError(
      fmt::format("Slot.GetServerSymbolIndex():: client symbol index[{}] not found...", clientSymbolIndex));
  return -1;
}

// ---- recorded answers ----

void Slot::GetLocalJsonFile() {
  const int file = engine::Random::below(10) + 1;
  readMachineData(fmt::format("slot_sample_{:03}_{:03}", myInfo().SlotIndex, file), "",
                  "Sample Json():: ", [](const engine::Json& lines) {
                    dicLocalSymbol->clear();
                    for (const auto& [name, answer] : lines.members()) {
                      int line = 0;
                      // The member names are line numbers; a name that doesn't start with a number
                      // leaves line at 0. If two names give the same number, emplace keeps the
                      // first.
                      std::from_chars(name.data(), name.data() + name.size(), line);
                      dicLocalSymbol->emplace(line, answer);
                    }
                    JsonDataLine = 0;
                  });
}

void Slot::replay(const Answer& answer, const Failure& responseCallback) {
  // A line that isn't in the recording means that it is used up or not loaded yet, so another file
  // is picked at random and counting starts again at 0.
  if (!dicLocalSymbol->contains(*JsonDataLine)) GetLocalJsonFile();
  // Moves on before the answer is delivered, so an answer that fails isn't tried again on the next
  // call.
  const int line = (*JsonDataLine)++;
  const auto found = dicLocalSymbol->find(line);
  bool failed = found == dicLocalSymbol->end() || found->second.kind() != engine::Json::Kind::Object;
  if (!failed) {
    const engine::Json json = found->second;  // the machine may be gone when its callback returns
    // An answer can fail in two ways, by calling the function it is given or by throwing, which
    // guarded reports as false. Both end in the same flag, so responseCallback runs once at most.
    const bool ran = engine::guarded("Slot.LocalJsonSpin()",
                                     [&] { answer(json, [&](const std::string&) { failed = true; }); });
    if (!ran) failed = true;
    if (*Debug::showDebugMessages) {
      Debug::Log(fmt::format("Local Json Read. JsonLine{} : Text:{}", line, json.write()));
    }
  }
  if (!failed) return;
  Debug::LogError(fmt::format("Slot.LocalJsonSpin():: no recorded answer to deliver. line={}", line));
  responseCallback(ResponseType::Error);
}

static const engine::Class<Slot> declared("Slot", [](auto& c) {
  c.field("reelSets", &Slot::reelSets);
  c.field("payLines", &Slot::payLines);
  c.field("uiNumber", &Slot::uiNumber);
  c.field("BetButtonSpin", &Slot::BetButtonSpin);
  c.method("OnClickUserInfoButton", &Slot::OnClickUserInfoButton);
  c.method("OnClickInfoButton", &Slot::OnClickInfoButton);
  c.method("OnClickShopButton", &Slot::OnClickShopButton);
  c.method("OnClickLobbyButton", &Slot::OnClickLobbyButton);
  c.method("OnClickBetUpButton", &Slot::OnClickBetUpButton);
  c.method("OnClickBetDownButton", &Slot::OnClickBetDownButton);
  c.method("OnClickMexBetButton", &Slot::OnClickMexBetButton);
  c.method("OnClickMenuButton", &Slot::OnClickMenuButton);
  c.method("OnClickBetButton", &Slot::OnClickBetButton);
  c.method("OnClickSpinButton", &Slot::OnClickSpinButton);
  c.method("OnSpinButtonDown", &Slot::OnSpinButtonDown);
  c.method("OnSpinButtonDownEnd", &Slot::OnSpinButtonDownEnd);
  c.method("OnClickAutoButton", &Slot::OnClickAutoButton);
  c.method("OnClickStopButton", &Slot::OnClickStopButton);
});

}  // namespace tessarine

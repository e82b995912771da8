/*
 * Runs the screen of an open machine: each frame it turns keys into button presses, looks after
 * the gift badge and moves a leave along. A leave starts in GoLobby() or SelectSlot() and first
 * asks the server about a recoup. The way to the lobby then goes through RealClose() and
 * ExitLobby(); the way to another machine goes through RealSelectSlot(), whose answer
 * stepSelection() awaits, then GoSlot() and ExitSlot(). Both ways end in CloseSlot(). The flags
 * isLeaving_ and is_exit and the mode tell how far a leave has got, so that late recoup answers
 * are dropped.
 */
#include "slot/ModeSlot.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Storage.h"
#include "engine/Ui.h"

#include "foundation/AssetBundleManager.h"
#include "foundation/ContainerProcess.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "protocol/NetManager.h"
#include "protocol/TaskQuery.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/ModeLoadSlot.h"
#include "slot/Pieces.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/ProcRapidSpin.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "store/popups/PopupRecoup.h"

namespace tessarine {
namespace {

constexpr float badgePulse = 0.2f;  // seconds between two looks at the store's gift

// SelectSlot() turns a choice down while this is off.
void letInput(bool allowed) {
  ApplicationManager::Instance().IsEscapePush = allowed;
}

bool somethingModal() {
  const auto& backdrop = GUIManager::Instance().goPopup;
  return ProcReward::IsPopup() || (backdrop && backdrop->active());
}

// Then its keys belong to the field.
bool isTyping() {
  const auto selected = engine::Pointer::selected();
  return selected && selected->activeInScene() && selected->get<engine::InputField>();
}

}  // namespace

ModeSlot::ModeSlot() {
  instance_ = this;
}

ModeSlot::~ModeSlot() {
  instance_ = nullptr;
}

void ModeSlot::IsExitGameStart(bool exits) {
  Debug::Log(exits ? "m_bExitGameStart : True" : "m_bExitGameStart : False");
  m_bExitGameStart = exits;
  // Calling a leave off also lifts the block that isLeaving_ puts on SelectSlot(). Starting one
  // leaves that flag to askRecoup().
  if (!exits) isLeaving_ = false;
}

void ModeSlot::Init() {
  is_exit = false;
  time_btn = 0;
  mode = MODE_GAME;
  info_game::is_slot_enter = true;
  idx_game = myInfo().SlotIndex;
  letInput(true);
  if (const auto bar = GetUIButton()) {
    if (const auto label = bar->find("LevelUp/BonusChipText")) label->setName("dummy");
    if (!GetSlot()->IsWideSlot) addShopBonus(*bar);
  }
  if (!engine::Settings::has("TouchGuide") && !slotInfo().IsTableGame) ProcPopup::Insert("TouchGuide");
  ProcInGame2xBooster::Add2xBooster();
  lacksBooster_ = false;
  // CloseSlot() left this on for the machine before; still set, it would block GoLobby() and
  // ExitPopup() in the new one.
  IsExitGameStart(false);
  ApplicationManager::Instance().SaveSlotLike(idx_game);
}

void ModeSlot::Process() {
  if (!isTyping()) {
    ProcSpace();
    ProcBetKeys();
  }
  time_shop_bonus += engine::Clock::delta();
  if (time_shop_bonus >= badgePulse) {
    // Subtracting keeps the remainder: after 0.25 seconds 0.05 counts towards the next look, so
    // the beat doesn't drift with the frame rate.
    time_shop_bonus -= badgePulse;
    ApplyShopBounus();
  }
  if (lacksBooster_ && !m_bExitGameStart) {  // the player took the offer and stays
    lacksBooster_ = false;
    ProcInGame2xBooster::Add2xBooster();
  }
  if (mode == MODE_OUT_OTHER_SLOT || mode == MODE_STAY) {
    stepSelection();
  } else if (mode == MODE_WAIT_EXIT && !is_exit && !somethingModal() && !ProcPopup::IsHavePopup()) {
    GoSlot();
  }
}

// ---- keys and fingers ----

void ModeSlot::ProcSpace() {
  const int button = GetTypeButton();
  if (button == -1) return;
  // Outside rapid spin a click presses once. In rapid spin the auto and stop buttons are pressed
  // in every frame, but spin only each time the held time reaches time_spin_btn.
  if (!ProcRapidSpin::IsRapid()) {
    time_btn = 0;
    if (ProcRapidSpin::IsClick()) ProcButton(button);
  } else if (button != UIButton::SpinPress) {
    ProcButton(button);
  } else {
    time_btn += engine::Clock::delta();
    if (time_btn < info_obj::cp->time_spin_btn) return;
    ProcButton(button);
    time_btn = 0;
  }
}

// A free game or a board may wait for the spin button, too: it keeps the bet that has won it.
void ModeSlot::ProcBetKeys() {
  const bool up = engine::Input::pressed(engine::Key::Up), down = engine::Input::pressed(engine::Key::Down);
  if ((!up && !down) || GetTypeButton() != UIButton::SpinPress) return;
  if (!ApplicationManager::Instance().IsSpinReady) return;
  if (up) GetSlot()->OnClickBetUpButton();
  if (down) GetSlot()->OnClickBetDownButton();
}

bool ModeSlot::IsLongPush() {
  return ProcRapidSpin::IsRapid();
}

int ModeSlot::GetTypeButton() const {
  return somethingModal() ? -1 : GetTypeButtonNoPopup();
}

int ModeSlot::GetTypeButtonNoPopup() const {
  const auto bar = GetUIButton();
  if (!bar) return -1;
  for (int i = 0; i < static_cast<int>(bar->arrSpinButton.size()); ++i) {
    // While auto play runs its own button is passed over, so the search can reach stop, which
    // comes after it.
    if (i == UIButton::AutoPress && slotInfo().IsAutoPlay) continue;
    const auto& button = bar->arrSpinButton[i];
    if (button && button->object().activeInScene() && button->interactable) return i;
  }
  return -1;
}

engine::Ref<Slot> ModeSlot::GetSlot() const {
  return info_obj::GetGoSlot();
}

engine::Ref<UIButton> ModeSlot::GetUIButton() const {
  const auto slot = GetSlot();
  return slot ? slot->uiButton : nullptr;
}

void ModeSlot::ProcButton(int type) {
  const auto slot = GetSlot();
  // The type must be an index that GetTypeButton() has found, not its -1, because the button is
  // looked up and used without a further test.
  if (!slot || slot->isWin || !slot->uiButton) return;
  engine::Button& button = *slot->uiButton->arrSpinButton.at(type);
  Debug::LogFormat("ModeSlot :: ProcButton() - btn_name : {}", button.object().name());
  button.click();
}

// ---- the store's gift ----

void ModeSlot::addShopBonus(UIButton& bar) {
  if (bar.arrInfoButton.size() <= UIButton::Shop) return;
  shop_ = bar.arrInfoButton[UIButton::Shop];
  const auto badge = spawn(*ProcUtil::GetLobbyObject("btn_ShopBonus"), &shop_->object());
  // Placed while it is still a child of the shop button, so that the offset of half its size
  // counts from there; only then does it move to the bar.
  badge->setPosition({badge->size().x / 2, badge->size().y / 2});
  badge->setParent(&bar.object(), true);
  shopBonus_ = badge->get<engine::Button>();
  // A press on the badge does what a press on the shop button does.
  shopBonus_->copyHandlers(*shop_);
  badge->setActive(false);
  time_shop_bonus = 0;
  ApplyShopBounus();
}

// While the gift waits its badge beats; it is grey when the store can't be opened.
void ModeSlot::ApplyShopBounus() {
  if (!shopBonus_ || !shop_) return;
  engine::Object& badge = shopBonus_->object();
  // The gift is ready once its stored time lies in the past.
  const bool ready = myInfo().time_bonus_shop < ProcUtil::GetUnixTimeUtc();
  badge.setActive(ready);
  if (!ready) return;
  const bool open = shopBonus_->interactable = shop_->interactable;
  badge.get<engine::Image>()->color = open ? engine::Color{} : engine::Color{0.5f, 0.5f, 0.5f, 1};
  // Each look swaps 1 and 1.05, so a full beat takes two looks, about 0.4 seconds. A closed store
  // brings the scale back to 1.
  badge.setScale(open && badge.scale().x == 1 ? 1.05f : 1);
}

// ---- popups first ----

bool ModeSlot::ProcReadyPopup() {
  // A due level-up queues its popup and still answers false, so the caller has to ask again later.
  if (ProcReward::IsPopup()) return false;
  if (!info_game::lv_up_now) return true;
  LevelUp();
  return false;
}

void ModeSlot::LevelUp() {
  if (info_game::lv_up_now) ProcPopup::Insert("UserLvUp");
}

bool ModeSlot::levelUpWaits() {
  // Only one popup is queued in a call, the VIP one before the other. True means that the caller
  // must break off its leave.
  if (info_game::vip_lv_up_now) {
    ProcPopup::InsertFront("VipLvUp");
  } else if (info_game::lv_up_now) {
    ProcPopup::Insert("UserLvUp");
  } else {
    return false;
  }
  return true;
}

void ModeSlot::ExitPopup() {
  // It would come when nobody asks any more: after the wheel, or in the lobby.
  if (GetSlot()->JackpotWheel || m_bExitGameStart || GetSlot()->goesBack()) return;
  ProcPopup::Insert("LobbyPopUp");
}

// ---- leaving ----

void ModeSlot::GoLobby() {
  // Refused before any flag changes, so the player can simply try again.
  if (m_bExitGameStart || ProcUtil::IsDisConnectPopup() || levelUpWaits()) return;
  ProcInGame2xBooster::Remove2xBooster();
  // Tells Process() to put the booster back if the leave is called off.
  lacksBooster_ = true;
  // Has to be set before the request, since RecoupClose() chooses the way by it.
  is_lobby = true;
  IsExitGameStart(true);
  askRecoup();
}

void ModeSlot::SelectSlot() {
  // A second choice while the check is running is ignored.
  if (isLeaving_) return;
  if (!ApplicationManager::Instance().IsEscapePush || ProcUtil::IsDisConnectPopup()) {
    IsExitGameStart(false);  // the tile has set it, and the machine goes on
    return;
  }
  is_lobby = false;
  GUIManager& gui = GUIManager::Instance();
  gui.HidePayTablePopup();
  gui.HideLoading();
  gui.HideGUINow();
  askRecoup();
}

void ModeSlot::askRecoup() {
  // Set before sending, because awaitsRecoup() drops every answer that finds it off.
  isLeaving_ = true;
  NetManager::Instance().Recoup([](IWebResponse& response) { Instance()->OnRecoupSuccess(response); },
                                [](ResponseType response) { Instance()->OnRecoupFailed(response); });
}

// A check that failed has let the player go; what a second try brings comes too late.
bool ModeSlot::awaitsRecoup() const {
  // RealClose() shows in is_exit and RealSelectSlot() in mode, so between them both ways out stop
  // a second answer.
  return isLeaving_ && !is_exit && mode == MODE_GAME;
}

void ModeSlot::OnRecoupSuccess(IWebResponse& response) {
  if (!awaitsRecoup()) return;
  Debug::Log("Recoup Success");
  if (response.EC == 0) {
    // The popup's data has to be there before the popup is queued.
    PopupRecoup::Set(response.as<WebRecoup::Response>());
    ProcPopup::Insert("Recoup", {true});
  } else {
    RealClose();
  }
}

void ModeSlot::OnRecoupFailed(ResponseType response) {
  // Only an Error lets the player go on without the check; after another kind of failure the leave
  // keeps waiting.
  if (!awaitsRecoup() || response != ResponseType::Error) return;
  Debug::Log("Recoup Failed - Error");
  RecoupClose();
}

void ModeSlot::RecoupClose() {
  if (is_lobby) {
    RealClose();
  } else {
    RealSelectSlot();
  }
}

void ModeSlot::RealClose() {
  // Set before the fade, so that an answer arriving while it runs starts nothing more.
  is_exit = true;
  GUIManager::Instance().FadeInOut([] { Instance()->ExitLobby(); });
}

ModeSlot::Machine ModeSlot::chosen() {
  const MyInfo& player = myInfo();
  return {player.SlotIndex, player.MinBet, player.RunPath, player.Weekly};
}

void ModeSlot::choose(const Machine& machine) {
  MyInfo& player = myInfo();
  player.SlotIndex = machine.SlotIndex;
  player.MinBet = machine.MinBet;
  player.RunPath = machine.RunPath;
  player.Weekly = machine.Weekly;
}

void ModeSlot::RealSelectSlot() {
  // Kept before choose() overwrites it; turnBack() restores it when the request fails.
  before_ = chosen();
  choose({slot_select, slot_min_bet, static_cast<int>(RunPath::InGame), slot_is_weekly});
  letInput(false);
  // Nobody could close a dialog or a menu behind the loading overlay.
  if (!GUIManager::Instance().customPopup) GUIManager::Instance().HideGUINow();
  GUIManager::Instance().ShowLoading();
  selection_.send();
  mode = MODE_OUT_OTHER_SLOT;
}

void ModeSlot::stepSelection() {
  const auto state = selection_.poll();
  if (state == ScreenQuery::Waiting) return;
  if (state == ScreenQuery::Failed) TaskQuery::GetError(selection_.script());  // not the next one's
  // In MODE_STAY an answer and a failure both end in staying, so a server that can't be reached
  // doesn't cause request after request.
  if (mode == MODE_STAY) {
    stay();
  } else if (state == ScreenQuery::Failed) {
    turnBack();
  } else {
    letInput(true);
    // Set before GoSlot(), which returns early when a level-up popup has to come first. Process()
    // then tries again in this mode once nothing modal is left.
    mode = MODE_WAIT_EXIT;
    GoSlot();
  }
}

// The server may have heard the choice, and only its answer was lost: it is told that the player stays.
void ModeSlot::turnBack() {
  choose(before_);
  selection_.send();
  mode = MODE_STAY;
}

void ModeSlot::stay() {
  letInput(true);
  IsExitGameStart(false);
  GUIManager::Instance().HideLoading();
  mode = MODE_GAME;
}

void ModeSlot::GoSlot() {
  if (ProcUtil::IsDisConnectPopup() || levelUpWaits()) return;
  ProcInGame2xBooster::Remove2xBooster();
  // Keeps Process() from starting a second fade while this one runs.
  is_exit = true;
  GUIManager::Instance().FadeInOut([] { Instance()->ExitSlot(); });
}

void ModeSlot::CloseSlot() {
  IsExitGameStart(true);
  SoundManager::Instance().Clear();
  GUIManager::Instance().ActionWinPopupClose = {};
  ProcPopup::LeaveMachine();
  AssetBundleManager::Instance().slotAssetBundle = nullptr;
  // Named after idx_game, because SlotIndex already holds the next machine when the player
  // switches.
  const std::string package = slotPackageName(idx_game);
  AssetBundleManager::Instance().Unload(package, true);
  ProcBundles::UnloadPrefab(package);
  if (info_obj::goSlot) {
    info_obj::goSlot->setActive(false);  // its last frame has nothing to play with
    info_obj::goSlot->destroy();
  }
  info_obj::goSlot = nullptr;
  NetManager::Instance().LeaveMachine();
}

void ModeSlot::ExitLobby() {
  CloseSlot();
  ProcMode::SetMode(Def::MODE_LOAD_LOBBY);
}

void ModeSlot::ExitSlot() {
  // Has to come before the new mode: run later, it would destroy whatever machine goSlot holds by
  // then.
  CloseSlot();
  GUIManager::Instance().HideLoading();
  myInfo().UpdateChip();  // between two machines a banner shows the lobby's balance
  ProcMode::SetMode(Def::MODE_LOAD_SLOT);
}

}  // namespace tessarine

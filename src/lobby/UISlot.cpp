/*
 * Runs one tile from setup to the start of its machine. An Init ties the tile to a catalogue
 * entry, and machine() turns that index into the machine number by which the other methods decide.
 * The longer Init also picks a state from the package's progress; from then on taps, long presses
 * and stepDownload change it through SetSlotBannerState, which keeps buttons, veil and colours in
 * line. step() polls for presses, download progress and an awaited banner instead of being called
 * back. The tiles share info_game::select_slot, which holds the machine that opens by itself once
 * its download ends, or -1.
 */
#include "lobby/UISlot.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/SocialManager.h"
#include "lobby/UILobby.h"
#include "poker/VideoPokerPopup.h"
#include "protocol/ProcAccount.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/ProcPopup.h"
#include "slot/ModeLoadSlot.h"
#include "slot/ModeSlot.h"
#include "slot/SlotList.h"

namespace tessarine {
namespace {

constexpr int otherGame = 51, closedTile = 99, poker = 900;  // machine numbers with a meaning of their own
constexpr int offerBanner = 501;
constexpr float showEvery = 0.05f, rollEvery = 0.005f;  // seconds
constexpr float longPress = 1;                          // seconds
constexpr float veilAfter = 0.2f;                       // seconds; a short download needs none
constexpr int firstOpenLevel = 10;                      // of the tile that can't be entered
constexpr UISlot::Colors origin_colors{"FFFFFFFF", "E5E3D5FF"}, black_colors{"282828FF", "2F2D21FF"};

const SlotList& machines() {
  return *DataManager::Instance().slotList;
}
bool inLobby() {
  return *ProcMode::mode == Def::MODE_LOBBY;
}
bool offerRuns() {
  return myInfo().SpecialOffer <= 2 && myInfo().PackageTimeCheck();
}

void turn(const engine::Ref<engine::Object>& object, bool on) {
  if (object) object->setActive(on);
}

}  // namespace

int UISlot::machine() const {
  return machines().GetLobbySlotIndex(index);
}

// ---- setting up ----

void UISlot::SetParentGrid(engine::Object& tr, int ypos, int icon) {
  // A 1x2 tile hangs in the column itself, others in its first or second child for a ypos of 1 or
  // 2. With another ypos the tile stays where it is.
  if (icon == SlotList::icon1x2) {
    object().placeIn(&tr);
  } else if (ypos == 1 || ypos == 2) {
    object().placeIn(tr.child(ypos - 1).get());
  }
}

void UISlot::Init(engine::Object& tfParent, int entry, int yPos, int icon, RunPath path, bool slot2x1) {
  slot_type = path == RunPath::MoreGame ? 0 : icon - 1;
  SetParentGrid(tfParent, yPos, icon);
  // This has to precede the calls of machine() below, which look the number up by index.
  index = entry;
  slotRunPath = path;
  length = slot2x1 ? 12 : 8;
  const int number = machine();
  const int open = machines().GetOpens(index);
  object().setName("Slot" + std::to_string(number));
  showBadge(open);
  // The badge goes off here even when showBadge has just turned it on for an open value of 0.
  if (number == otherGame) turn(goComingSoon, false);
  turn(goLock, false);
  const auto info = find("Info");
  if (number >= MAX_GAMEINDEX) {
    SetBannerSprite(number);
  } else {
    findBanner();
    if (machines().GetJackpotExist(index)) {
      StartMoneyRoll(machines().GetMaxJackpot(index));
    } else {
      turn(info, false);
    }
  }
  if (number == otherGame) turn(info, false);
  const auto level = static_cast<std::uint64_t>(myInfo().Level);
  // A level equal to the required one is enough; an entry whose open value is 0 gets no level
  // lock.
  if (open > 0 && level < machines().GetOpenLevel(index)) SetLevelLock(machines().GetOpenLevel(index));
  // This tile has no package, so it leaves before the download state is worked out. Below level 10
  // its tag shows, with just the child "Tag_lock" switched on.
  if (number == closedTile) {
    turn(info, false);
    const auto tag = find("Tag");
    turn(tag, myInfo().Level < firstOpenLevel);
    if (tag) {
      for (const auto& child : tag->children()) child->setActive(child->name() == "Tag_lock");
    }
    return;
  }
  assetname = slotPackageName(number);
  const float part = ProcBundles::GetSlotProtage(assetname);
  // A part strictly between 0 and 1, say 0.4, keeps this value, so a tile built during a download
  // takes it up again. A negative part offers the download if the machine is open; a closed one
  // stays normal and shows no download button.
  int state = MODE_DOWNLOADING;
  if (part < 0) state = machines().GetOpen(index) ? MODE_DOWNLOAD : MODE_NORMAL;
  if (part == 0) state = MODE_DOWNLOAD;
  if (part >= 1) state = MODE_NORMAL;
  SetSlotBannerState(state);
}

// This form sets neither assetname nor the download state, and leaves the tile under its present
// parent. Small tiles are done after the badge.
void UISlot::Init(int entry, bool isBig, RunPath path, bool slot2x1) {
  object().setScale(1);
  index = entry;
  slotRunPath = path;
  length = slot2x1 ? 12 : 8;
  is_replace_image = false;
  showBadge(machines().GetOpens(index));
  if (!isBig) return;
  if (machines().GetJackpotExist(index)) {
    StartMoneyRoll(machines().GetMaxJackpot(index));
  } else {
    turn(find("Info"), false);
  }
  findBanner();
  if (const auto light = find("SlotLight")) animator = light->get<engine::Animator>();
  // The random delay keeps big tiles that were built together from flashing in step.
  callLater("LightOn", static_cast<float>(engine::Random::range(1, 3)));
}

void UISlot::Init() {
  if (const auto button = get<engine::Button>()) button->interactable = true;
}

void UISlot::LightOn() {
  // A tile that is hidden when its turn comes plans no further one, so the light stays off until
  // LightOn is called or planned again.
  if (!object().activeInScene()) return;
  if (animator) animator->play("LobbySlotEff");
  callLater("LightOn", static_cast<float>(engine::Random::range(5, 13)));
}

// ---- badges and locks ----

void UISlot::showBadge(int open) {
  // The values exclude one another, so at most one badge is on; a value such as 1 turns all five
  // off.
  turn(goComingSoon, open == 0);
  turn(goNewSlot, open == 2);
  turn(goHotSlot, open == 3);
  turn(goFeaturedSlot, open == 4);
  turn(goLikeSlot, open == 5);
}

void UISlot::SetLevelLock(std::uint64_t level) {
  turn(goLock, true);
  // Level 0 shows the lock without words, which is what LocalSlot asks for.
  textOpenChip->set(level == 0 ? "" : "Level " + Util::ShortFormatNumber(level, 6));
}

void UISlot::SetLock(std::uint64_t value) {
  turn(goLock, true);
  textOpenChip->set(Util::ShortFormatNumber(value, 6));
}

void UISlot::SetLock() {
  turn(goLock, true);
  const auto write = [this](const char* name, const char* words) {
    if (const auto text = goLock->find(name)) text->get<engine::Text>()->set(words);
  };
  write("Chip_Text", "CLOSE");
  write("Title", "");
  write("Info", "");
  goLock->find("Chip_Text")->setX(0);
  turn(goLock->find("Chip_Text/Image(chip)"), false);
}

void UISlot::BigSlotLockCheck() {
  turn(goLock, false);
}

void UISlot::LocalSlot() {
  if (machines().GetOpens(index) == 0) {
    SetComingSoon();
  } else {
    SetLevelLock(0);
  }
}

// ---- picture and colours ----

void UISlot::SetSprite(engine::Picture spr) {
  banner->picture = spr;
  // The lock's panel gets the same picture, so that it matches the tile it covers.
  if (goLock) {
    if (const auto panel = goLock->find("BlackPanel")) panel->get<engine::Image>()->picture = spr;
  }
}

void UISlot::findBanner() {
  // Only the lobby tries for the picture at once. Elsewhere, or if that try fails, the name is
  // kept and step() asks for it each frame until the picture is there.
  const engine::Picture cached =
      inLobby() ? ProcCacheImg::LoadSlotBannerImgDirect(machine(), slot_type) : nullptr;
  is_replace_image = cached != nullptr;
  if (cached) {
    SetSprite(cached);
  } else {
    name_load_slot = ProcCacheImg::LoadSlotBannerImg(machine(), slot_type);
  }
}

void UISlot::SetColors(const Colors& colors) {
  for (const auto& image : arrColorImage) image->color = ProcUtil::HexToColor(colors[0]);
  if (ColorText) ColorText->color = ProcUtil::HexToColor(colors[1]);
}
void UISlot::tint() {
  // A tile is dark under the veil, while it offers deletion, and as long as it has no picture.
  // Call this after a change to one of these, or the old colours stay.
  const bool isVeiled = (goDownloading && goDownloading->active()) || m_iSlotBannerState == MODE_DELETE;
  SetColors(isVeiled || !banner->picture ? black_colors : origin_colors);
}

void UISlot::showVeil(bool on) {
  turn(goDownloading, on);
  tint();
}

void UISlot::SetSlotBannerState(int state) {
  // The state has to be stored first, because showVeil ends in tint(), which reads it.
  m_iSlotBannerState = state;
  turn(goDownload, state == MODE_DOWNLOAD);
  turn(goDelete, state == MODE_DELETE);
  // A download that starts from nothing gets its veil later, from stepDownload.
  showVeil(state == MODE_DOWNLOADING &&
           ProcBundles::GetSlotProtage(assetname) > 0);  // it has been on its way
  if (state == MODE_DELETE) info_game::select_slot = -1;
  if (state != MODE_DOWNLOADING) return;
  time_download = 0;
  object().setScale(1);
  // Only a lone download opens its machine by itself. Tapping A stores A here; tapping B while A
  // still loads resets it to -1, and then neither opens unasked. The number of running downloads
  // is read before this tile's own load starts.
  if (*info_game::select_slot != -1) {
    info_game::select_slot = -1;
  } else if (ProcBundles::NumDownSlot() == 0) {
    info_game::select_slot = machine();
  }
  // From here on step() follows both the package and the loading picture, as the machine waits for
  // the two of them.
  ProcBundles::LoadPrefab(assetname, {}, true);
  ProcCacheImg::DownSlotLoadingImg(machine());
  showProgress();
}

// ---- each frame ----

void UISlot::step() {
  feelPress();
  if (m_iSlotBannerState == MODE_DOWNLOADING) stepDownload();
  if (is_process) rollMoney();
  // is_replace_image ends the polling once the picture has been set.
  if (!is_replace_image && !name_load_slot.empty()) {
    if (const engine::Picture picture = ProcCacheImg::GetSprite(name_load_slot)) {
      is_replace_image = true;
      SetSprite(picture);
      tint();
    }
  }
  const bool offerOver = OfferCheck && !myInfo().PackageTimeCheck();
  const bool dealOver = DealCheck && endTime < Util::GetUnixEpochTime();
  if (!offerOver && !dealOver) return;
  OfferCheck = DealCheck = false;
  SetBannerSprite(offerBanner);
}

void UISlot::feelPress() {
  const auto button = get<engine::Button>();
  // Letting go, even for one frame, starts the count again from zero. Without a button the time
  // stays 0, so the code below the next test can rely on having one.
  time_press = button && button->pressed() ? time_press + engine::Clock::delta() : 0;
  if (time_press < longPress) return;
  button->letGo();  // else the release would count as a tap
  OnLongPress();
}

void UISlot::showProgress() {
  const float part = ProcBundles::GetSlotProtage(assetname);
  // With no progress to report, or with everything there, the last figures stay as they are.
  if (part < 0 || (part > 0.99f && ProcCacheImg::HaveSlotLoadingImg(machine()))) return;
  // The package is as good as loaded but its loading picture is missing, so the bar stands at 100%
  // meanwhile. Before that the percentage is cut: 0.425 reads "42%".
  const bool waitsForPicture = part > 0.99f;
  downloadProgress->filled = waitsForPicture ? 1 : part;
  downloadProtage->set(waitsForPicture ? "100%" : std::to_string(static_cast<int>(part * 100)) + "%");
}

void UISlot::stepDownload() {
  time_download += engine::Clock::delta();
  if (time_download >= veilAfter && !goDownloading->active()) showVeil(true);
  showProgress();
  // The machine opens without its loading picture when that can't be had.
  const bool hasPicture = ProcCacheImg::HaveSlotLoadingImg(machine()) || ProcCacheImg::HaveNoCache();
  if (ProcBundles::GetSlotProtage(assetname) != 1 || !hasPicture) return;
  // The state changes before the machine is entered, so the tile is usable even if EnterGame turns
  // back because of a popup.
  SetSlotBannerState(MODE_NORMAL);
  if (*info_game::select_slot == machine()) EnterGame();
}

void UISlot::StartMoneyRoll(std::uint64_t value) {
  moneyroll_jackpot = value;
  // The roll starts at half the jackpot. For 2,000,000 that is 1,000,000 with a step of 2, which
  // grows before each use, so 3, 4 and 5 are added first. The minimum of 1 covers jackpots under a
  // million.
  moneyroll_cur = value / 2;
  moneyroll_add_val = std::max<std::uint64_t>(value / 1'000'000, 1);
  moneyroll_time = moneyroll_time2 = 0;
  is_process = true;
}

engine::Box UISlot::GetScreenCoordinates(const engine::Object& rect) {
  const auto corners = rect.worldCorners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

bool UISlot::isOnScreen() const {
  const engine::Box tile = GetScreenCoordinates(object()), lobby = GetScreenCoordinates(**info_obj::rect_bg);
  // Boxes that merely touch at an edge don't count as overlapping.
  return tile.x < lobby.x + lobby.width && tile.x + tile.width > lobby.x && tile.y < lobby.y + lobby.height &&
         tile.y + tile.height > lobby.y;
}

// The amount climbs faster and faster, off the screen too, and is written twenty times a second.
void UISlot::rollMoney() {
  moneyroll_time += engine::Clock::delta();
  moneyroll_time2 += engine::Clock::delta();
  if (moneyroll_time2 < showEvery) return;
  // Subtracting instead of zeroing carries the remainder over, which keeps the rhythm at uneven
  // frame rates.
  moneyroll_time2 -= showEvery;
  // moneyroll_time keeps growing while the tile is out of sight, and the loop below makes up the
  // missed steps once it is back.
  if (!info_obj::rect_bg || !isOnScreen()) return;
  for (moneyroll_time += engine::Clock::delta(); moneyroll_time >= rollEvery; moneyroll_time -= rollEvery) {
    moneyroll_cur += ++moneyroll_add_val;
  }
  // The last step may overshoot, so the amount is cut to the jackpot before it is written. A
  // jackpot of 0 ends on its first step.
  if (moneyroll_cur >= moneyroll_jackpot) {
    moneyroll_cur = moneyroll_jackpot;
    is_process = false;
  }
  textJackpot->set(Util::ShortFormatNumberZero(moneyroll_cur, length));
}

// ---- taps ----

void UISlot::OnClickButton() {
  if (!ApplicationManager::Instance().IsEscapePush) return;
  if (ProcUtil::IsDisConnectPopup()) {
    if (*ProcMode::mode == Def::MODE_SLOT) {
      GUIManager::Instance().HidePayTablePopup();
      GUIManager::Instance().HideGUINow();
    }
    return;
  }
  if (inLobby() && (!ModeLobby::Instance()->IsPossibleEnter() || *ModeLobby::mode != ModeLobby::MODE_IDLE))
    return;
  const int number = machine();
  const bool isOpen = machines().GetOpen(index);
  if (inLobby()) myInfo().SlotIndex = 0;  // a machine plays on until it is left
  if (number == closedTile) return;
  // An open machine that this build can't run asks for an update. A closed one passes on and ends
  // below, after the sound.
  if (number < MAX_GAMEINDEX && !Def::IsPossibleSlot(number) && isOpen) return ProcUtil::PopupUpdate();
  if (number == otherGame) return ProcUtil::PopupUpdate_vandorra();
  Debug::Log("UISlot.OnClickButton():: ...");
  ProcUtil::PlayButtonSound();
  if (number >= MAX_GAMEINDEX) return OnClickBanner(number);
  if (!isOpen) return;
  switch (m_iSlotBannerState) {
    // A tap in this state confirms the deletion, and the tile then offers the download again.
    case MODE_DELETE:
      ProcBundles::RemoveSlot(assetname);
      SetSlotBannerState(MODE_DOWNLOAD);
      break;
    case MODE_DOWNLOAD:
      SetSlotBannerState(MODE_DOWNLOADING);
      break;
    case MODE_NORMAL:
      EnterGame();
      break;
    // A tap during a download does nothing; OnClickCancel is the way to stop it.
    default:
      break;
  }
}

void UISlot::EnterGame() {
  // stepDownload comes here too, without the checks of a tap, so the lobby has to be tested again.
  // If a popup stands in the way, the finished tile waits for another tap.
  if (inLobby() && ProcReward::IsPopup()) {
    return Debug::Log("UISlot - EnterGame - ProcReward.IsPopup() return");
  }
  if (inLobby() && *ModeLobby::mode != ModeLobby::MODE_IDLE) return;
  Debug::Log("UISlot - EnterGame");
  ModeSlot& screen = *ModeSlot::Instance();
  // From inside a machine the choice goes to the slot screen, which switches over; myInfo() is
  // left alone here. From the lobby it is stored in myInfo() before the next mode starts.
  if (!inLobby()) {
    screen.IsExitGameStart(true);
    screen.slot_select = machine();
    screen.slot_min_bet = machines().GetMinBet(index);
    screen.slot_is_weekly = isWeekly;
    return screen.SelectSlot();
  }
  MyInfo& info = myInfo();
  info.SlotIndex = machine();
  info.MinBet = machines().GetMinBet(index);
  info.RunPath = static_cast<int>(slotRunPath);
  info.Weekly = isWeekly;
  // Poker opens a dialog over the lobby instead of loading a machine.
  if (machine() == poker) return UILobby::Instance()->m_oVideoPokerDlg->Show();
  screen.IsExitGameStart(false);
  ModeLobby::Instance()->SelectSlot();
}

void UISlot::OnClickCancel() {
  Debug::Log("OnClickCancel");
  // The same handler serves two states: it stops a download, or it leaves the offer to delete and
  // keeps the package.
  if (m_iSlotBannerState == MODE_DOWNLOADING) {
    ProcBundles::SlotCancel(assetname);
    SetSlotBannerState(MODE_DOWNLOAD);
  } else {
    SetSlotBannerState(MODE_NORMAL);
  }
}

void UISlot::OnLongPress() {
  Debug::Log("OnLongPress");
  const int number = machine();
  // Deletion is offered for an open machine in its normal state. The upper bound keeps advertising
  // tiles out, while number 900 itself still passes.
  if (m_iSlotBannerState == MODE_NORMAL && machines().GetOpen(index) && number <= poker &&
      number != closedTile) {
    SetSlotBannerState(MODE_DELETE);
  }
}

// ---- advertising tiles ----

void UISlot::SetBannerSprite(int number) {
  int shown = -1;
  if (number == offerBanner) {
    shown = offerRuns() ? 1 : myInfo().DealShopOpen() ? 7 : 0;
    OfferCheck = shown == 1;
    DealCheck = shown == 7;
  }
  if (number == 502) shown = myInfo().ReviewPrice != 0 ? 2 : SocialManager::IsLoggedIn() ? 4 : 3;
  if (number == 503) shown = 5;
  if (number == 504) shown = 6;
  for (std::size_t i = 0; i < arrBannerAD.size(); ++i) turn(arrBannerAD[i], static_cast<int>(i) == shown);
  if (!DealCheck) return;
  endTime = myInfo().DealEndTime;
  const auto& deals = arrBannerAD.at(7)->children();
  // DealShopIndex counts from 1 and the children from 0, so a value of 3 shows child 2.
  for (std::size_t i = 0; i < deals.size(); ++i) {
    deals[i]->setActive(static_cast<int>(i) == myInfo().DealShopIndex - 1);
  }
}

void UISlot::OnClickBanner(int number) {
  if (number == 503) return ProcUtil::OpenUrl(Deployment::text("fan"));
  if (number == 502) {
    if (myInfo().ReviewPrice != 0) return Util::RateUs();
    if (SocialManager::IsLoggedIn()) return SocialManager::Instance().AppRequest({});
    return ProcAccount::Sign();
  }
  if (number != offerBanner) return;
  if (myInfo().PackageTimeCheck() || myInfo().DealShopOpen()) {
    GUIManager::Instance().Store(true);
  } else {
    ProcPopup::Insert("New_Bonus_coin");
  }
}

// callLater names LightOn by the same string as here, so a renaming has to change both.
static const engine::Class<UISlot> declared("UISlot", [](auto& c) {
  c.field("arrBannerAD", &UISlot::arrBannerAD);
  c.field("textJackpot", &UISlot::textJackpot);
  c.field("goComingSoon", &UISlot::goComingSoon);
  c.field("goNewSlot", &UISlot::goNewSlot);
  c.field("goHotSlot", &UISlot::goHotSlot);
  c.field("goLikeSlot", &UISlot::goLikeSlot);
  c.field("goFeaturedSlot", &UISlot::goFeaturedSlot);
  c.field("goLock", &UISlot::goLock);
  c.field("textOpenChip", &UISlot::textOpenChip);
  c.field("goDownload", &UISlot::goDownload);
  c.field("goDownloading", &UISlot::goDownloading);
  c.field("goDelete", &UISlot::goDelete);
  c.field("downloadProgress", &UISlot::downloadProgress);
  c.field("downloadProtage", &UISlot::downloadProtage);
  c.field("arrColorImage", &UISlot::arrColorImage);
  c.field("ColorText", &UISlot::ColorText);
  c.field("banner", &UISlot::banner);
  c.field("isWeekly", &UISlot::isWeekly);
  c.method("OnClickButton", &UISlot::OnClickButton);
  c.method("OnClickCancel", &UISlot::OnClickCancel);
  c.method("OnLongPress", &UISlot::OnLongPress);
  c.method("LightOn", &UISlot::LightOn);
});

}  // namespace tessarine

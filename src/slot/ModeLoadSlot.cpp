/*
 * Runs the loading screen of the chosen machine. Init() shows it and asks for the package,
 * LoadPrefabComplete() keeps the template and sets MODE_READY, and Process() moves the bar until
 * createSlot() can spawn the machine and fade over to EnterSlot(). When the package or its
 * template fails, giveUp() leads back to the lobby. Link() has to run before Init(), which writes
 * to the screen parts found there.
 */
#include "slot/ModeLoadSlot.h"

#include "foundation/AssetBundleManager.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcMode.h"
#include "foundation/SoundManager.h"
#include "foundation/info_obj.h"
#include "rewards/AnalyticsManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/Pieces.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// The number is padded to three digits: machine 7 gives s007, a poker table s900.
std::string slotPackageName(int machine) {
  return fmt::format("s{:03}", Def::IsPokerTable(machine) ? 900 : machine);
}

ModeLoadSlot::ModeLoadSlot() {
  instance_ = this;
}

ModeLoadSlot::~ModeLoadSlot() {
  instance_ = nullptr;
}

void ModeLoadSlot::Link() {
  const engine::Object& screen = **info_obj::goLoadSlot;
  bar.link(*info_obj::goLoadSlot);
  slotImage = partOf<engine::Image>(screen, "Image(SlotBig)");
  textVersion = partOf<engine::Text>(screen, "Text(version)");
}

void ModeLoadSlot::SetMode(int m) {
  Debug::LogFormat("modeloadslot set mode - {}", m);
  mode = m;
}

void ModeLoadSlot::Init() {
  slotInfo().IsClassicSlot = false;  // the classic machines set it while they start
  info_obj::pn_fade->setActive(false);
  GUIManager& gui = GUIManager::Instance();
  gui.HideLoading();
  SetMode(MODE_LOAD);
  objslot = nullptr;
  if (gui.goPopup && gui.goPopup->active()) gui.HideGUINow();

  info_obj::goLoadSlot->setActive(true);
  setShown(info_obj::goLoadSlot->find("Image(Loading)"), true);
  setShown(info_obj::goLoadSlot->find("txt_download"), false);
  const int machine = myInfo().SlotIndex;
  slotImage->picture = ProcCacheImg::LoadSlotLoadingImg(machine);
  // Without a picture the image becomes a plain black area.
  slotImage->color = slotImage->picture ? engine::Color{} : engine::Color{0, 0, 0, 1};
  bar.restart();

  // Set before the request, because LoadPrefabComplete() and Process() look the package up by this
  // name.
  name_prefab = slotPackageName(machine);
  ProcBundles::LoadPrefab(
      name_prefab, [](engine::Ref<engine::Object> obj) { Instance()->LoadPrefabComplete(std::move(obj)); },
      true);
  textVersion->set("Ver." + ProcBundles::GetVersion(name_prefab));
  for (const char* jingle :
       {"me_coin", "me_bigwin", "me_superwin", "me_megawin", "me_jackpot", "me_minijackpot"}) {
    SoundManager::Instance().LobbyCache(jingle);
  }
}

void ModeLoadSlot::LoadPrefabComplete(engine::Ref<engine::Object> obj) {
  objslot = std::move(obj);
  const auto package = ProcBundles::GetPrefabsBundle(name_prefab);
  if (package) package->bringAhead();
  AssetBundleManager::Instance().slotAssetBundle = package;
  SetMode(MODE_READY);
}

void ModeLoadSlot::Process() {
  // The machine has been spawned and the fade is running; going on would spawn a second one.
  if (mode == MODE_WAIT_FADE_OUT) return;
  bar.step(mode == MODE_READY);
  // What counts as failure depends on the mode: once ready, a template that is null or has no
  // Slot; before that, a package that is no longer on its way.
  const bool hopeless =
      mode == MODE_READY ? !objslot || !objslot->get<Slot>() : !ProcBundles::isOnItsWay(name_prefab);
  if (hopeless) {
    giveUp();
  } else if (mode == MODE_READY && bar.full()) {
    createSlot();
  }
}

void ModeLoadSlot::createSlot() {
  info_obj::goSlot = spawn(*objslot, (*info_obj::pn_slot).get());
  info_obj::goSlot->toFirst();
  stopSound("me_start");
  stopMusic();

  const int machine = myInfo().SlotIndex;
  DataManager& data = DataManager::Instance();
  data.SetKeyData("LastSlot", machine);
  // One key for each machine, such as IsFirstSlot12, so the visit is reported only while that key
  // is unset.
  const std::string firstVisit = fmt::format("IsFirstSlot{}", machine);
  if (!data.GetKeyData(firstVisit)) {
    data.SetKeyData(firstVisit, true);
    AnalyticsManager::Instance().EnterSlot(machine);
  }
  GUIManager::Instance().FadeInOut([] { Instance()->EnterSlot(); });
  SetMode(MODE_WAIT_FADE_OUT);
}

void ModeLoadSlot::EnterSlot() {
  info_obj::goLoadSlot->setActive(false);
  ProcMode::SetMode(Def::MODE_SLOT);
}

// Nothing will bring this machine: back to the lobby, with a word.
void ModeLoadSlot::giveUp() {
  info_obj::goLoadSlot->setActive(false);
  ProcPopup::Insert("DownloadError");
  ProcMode::SetMode(Def::MODE_LOAD_LOBBY);
}

}  // namespace tessarine

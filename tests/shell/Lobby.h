/*
 * Brings a whole game into a known lobby and lets a test act on it by touch and key. The
 * constructor starts the game and sets up the account and a catalogue of one machine; a derived
 * fixture then calls enter() to reach the lobby with an empty log. show() opens a popup from the
 * bundle templates, while press() finds a visible object through seen() and feeds a pointer down
 * and up at its middle. The managers are reached through Instance(), so what a test writes there
 * is what the running game reads.
 */
#pragma once
#include <filesystem>

#include "engine/Input.h"
#include "engine/Template.h"
#include "engine/Ui.h"

#include "Game.h"
#include "foundation/DataManager.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/SlotList.h"

namespace tessarine {

// The whole game in its lobby, as a player with 50,000 coins finds it who has no bonus waiting.
class LobbyTest : public ::testing::Test {
 protected:
  LobbyTest() {
    game.enter();
    game.frame();
    info_obj::pn_title->setActive(false);
    gui().HideLoading();
    myInfo().SpecialOffer = 3;
    myInfo().StartCount = 4;
    myInfo().DailySpinTime = Util::GetUnixEpochTime() + 100'000;
    myInfo().HourBonusTime = 100'000;
    myInfo().Chip(50'000);
    catalogue({{.disPlayX = 1, .disPlayY = 1, .opens = 1, .indexes = 2, .icons = 1}});
  }

  // Clearing the log last means that later log checks see only what the test itself caused.
  void enter(float seconds = 1.25f) {
    ProcMode::SetMode(Def::MODE_LOBBY);
    game.run(seconds);
    game.clearLog();
  }
  static void catalogue(std::vector<SlotListInfo> machines) {
    DataManager::Instance().slotList->m_listSlotInfo = std::move(machines);
  }

  static GUIManager& gui() { return GUIManager::Instance(); }
  static std::string text(const engine::Ref<engine::Object>& object) {
    return object ? object->get<engine::Text>()->text : "(no object)";
  }
  // Shows a popup whose template is shipped by the content server.
  void show(const char* name, const engine::Arguments& arguments = {}) {
    // The copy has to be in obj_prefab before FrontPopup runs, because that call is given only the
    // name and the arguments.
    ProcPopup::obj_prefab = prototype(name)->copy(*info_obj::pn_popup);
    ProcPopup::FrontPopup(name, arguments);
    game.frame();
  }
  engine::Ref<engine::Object> prototype(const char* name) {
    // Packages are loaded on the first call and reused afterwards. The path is relative, so the
    // tests must run from the directory that holds build/; otherwise the iterator throws.
    if (packages.empty()) {
      const std::filesystem::directory_iterator files("build/content/server/bundle/aos/ui");
      for (const auto& file : files) packages.push_back(engine::Package::loadNow(file.path()));
    }
    for (const auto& package : packages) {
      if (const auto found = package->prototype(name)) return found;
    }
    return nullptr;
  }
  // The small popup on the screen.
  static std::string popup() { return ProcPopup::go_current ? ProcPopup::go_current->name() : ""; }
  // A finger on what is to be seen of a popup, or of another layer.
  void press(const char* name) { press(name, *info_obj::pn_popup); }
  void press(const char* name, const engine::Ref<engine::Object>& layer) {
    const engine::Object* found = seen(*layer, name);
    // A failed assertion leaves only press(); the calling test goes on without the tap.
    ASSERT_TRUE(found) << name;
    const auto corners = found->worldCorners();
    // Half the sum of two opposite corners is the middle, and 50 is that half times 100: corners
    // (-1,-1) and (3,1) give (100,0).
    const engine::Vec2 middle = (corners[0] + corners[2]) * 50;
    engine::Input::feedPointer(middle, true);
    // The finger is down for one millisecond, so an animation hardly moves the target before the
    // release.
    game.frame(0.001f);
    engine::Input::feedPointer(middle, false);
    game.frame();
  }
  void back() {  // the key
    engine::Input::feedKey(engine::Key::Back, true);
    game.frame();
    engine::Input::feedKey(engine::Key::Back, false);
    game.frame();
  }
  // Searches depth first and returns the first match. A hidden object ends the search of its whole
  // branch, but an object covered by another one still counts as seen.
  static const engine::Object* seen(const engine::Object& object, std::string_view name) {
    if (!object.activeInScene()) return nullptr;
    if (object.name() == name) return &object;
    for (const auto& child : object.children()) {
      if (const auto* found = seen(*child, name)) return found;
    }
    return nullptr;
  }

  Game game;
  std::vector<std::shared_ptr<engine::Package>> packages;  // of popups
};

}  // namespace tessarine

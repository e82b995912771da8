/*
 * Builds the game around one shipped machine and plays it through pointer input and passing
 * frames. The constructor sets up the player, the bets and the jackpots before enter() copies the
 * machine from its package, then hands the answers to the replayed rounds or to the server's
 * queue. Waiting goes through until(), which draws frames up to a condition or a time limit, and
 * touches go through point(). help() plays a round on as the player would, one action at a time.
 * The state behind it is global, so one table should stand at a time.
 */
#include "machines/MachineGame.h"

#include <filesystem>

#include "engine/Draw.h"
#include "engine/Input.h"
#include "engine/Template.h"
#include "engine/Ui.h"

#include "foundation/AssetBundleManager.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/info_obj.h"
#include "protocol/AnswerParts.h"
#include "server/Deal.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeTitle.h"
#include "slot/ModeLoadSlot.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/WinRange.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

// The path is relative, so the tests have to run from the directory that holds build. The
// underscore ends the name: without it "s04" would also match a package of s048.
std::shared_ptr<engine::Package> packageOf(const std::string& name) {
  for (const auto& file : std::filesystem::directory_iterator("build/content/server/bundle/aos/slot")) {
    if (file.path().filename().string().starts_with(name + "_")) return engine::Package::loadNow(file.path());
  }
  throw std::runtime_error("no package of " + name);
}

}  // namespace

MachineGame::MachineGame(const std::string& code, const std::vector<std::string>& answers,
                         std::vector<std::uint64_t> PD)
    : name_(slotPackageName(std::stoi(code.substr(1)))) {
  game.stage();
  game.frame();  // the scene has started
  info_obj::pn_title->setActive(false);
  ApplicationManager::Instance().isOnLine = false;
  ModeTitle::RegistSound();
  SoundManager::Instance().IsEffectOn = true;
  // The letter is cut off and the rest read as a decimal number: "S048" gives 48.
  myInfo().SlotIndex = std::stoi(code.substr(1));
  myInfo().Level = 1;
  myInfo().Chip(1'000'000);
  SlotInfo& info = slotInfo();
  info.betList = {100, 200, 500};
  info.betLevelLimit = {1, 1, 1};
  info.baseJackpotList = {1000, 1000, 1000, 1000, 1000};
  info.jackpotList = {0, 0, 0, 0, 0};
  info.paddleList = std::move(PD);
  WinRange::Set(0, 0, 20, 50);
  enter();
  const auto* panel = dynamic_cast<const PanelSlot*>(slot.get());
  // A slot that is no PanelSlot counts as one that replays. This has to be known before the
  // answers are handed out, as they go to different places.
  const bool replays = !panel || panel->round.replays;
  for (std::size_t i = 0; i < answers.size(); ++i) {
    engine::Json json = engine::Json::parse(answers[i]);
    if (replays) {
      // The key is the position in the list, which is the order in which the rounds are played.
      Slot::dicLocalSymbol->emplace(static_cast<int>(i), std::move(json));
    } else {
      // Free spins have a script of their own. An answer with an "FS" part is queued there, the
      // others for the paid spin.
      game.answer(json.has("FS") ? "slot_free_spin.php" : "slot_spin.php", {answers[i]});
    }
  }
  game.run(1);
  rests();  // some begin with an intro
}

// Makes a fresh copy of the template, and root and slot then refer to that copy. References that a
// test took before visitAgain() still mean the earlier machine.
void MachineGame::enter() {
  auto& package = AssetBundleManager::Instance().slotAssetBundle;
  package = packageOf(name_);
  root = package->prototype(name_)->copy(info_obj::pn_slot);
  root->setActive(true);
  info_obj::goSlot = root;
  slot = root->get<Slot>();
}

void MachineGame::visitAgain() {
  screen.CloseSlot();
  game.run(1);
  screen.IsExitGameStart(false);
  enter();
  game.run(1);
  rests();
}

// The first name is searched for at any depth below the root; what follows the first slash is a
// path from there. "A/B/C" finds A anywhere and then "B/C" in it.
engine::Ref<engine::Object> MachineGame::part(const std::string& path) const {
  const auto cut = path.find('/');
  const auto first = root->findDeep(path.substr(0, cut));
  return cut == std::string::npos ? first : first->find(path.substr(cut + 1));
}

void MachineGame::press(const std::string& button) {
  press(*part(button));
}

void MachineGame::press(const engine::Object& object) {
  // A button that isn't shown can't be touched, so the press is dropped without a word. A test
  // notices by what doesn't happen.
  if (!object.activeInScene()) return;
  point(object, true);
  // Down and up need a frame each to be seen as two events. The first is a millisecond long, so
  // the press costs hardly any time and isn't taken for a hold.
  game.frame(0.001f);
  point(object, false);
  game.frame();
}

void MachineGame::hold(const std::string& button, float seconds) {
  point(*part(button), true);
  game.run(seconds);
  point(*part(button), false);
  game.frame(0.001f);
}

void MachineGame::point(const engine::Object& object, bool isDown) {
  const auto corners = object.worldCorners();
  // Opposite corners added and halved give the centre, and a world unit is 100 units of the
  // pointer, hence 50. Corners (1, 1) and (3, 2) give (200, 150).
  engine::Input::feedPointer((corners[0] + corners[2]) * 50, isDown);
}

// The condition is asked before a frame is drawn and once more after the last, so it is checked
// even if no time is given.
bool MachineGame::until(const std::function<bool()>& condition, float seconds) {
  for (float time = 0; time < seconds; time += frameTime) {
    if (condition()) return true;
    game.frame(frameTime);
  }
  return condition();
}

bool MachineGame::rests() {
  return until([] { return slotInfo().IsStartSpin; });
}

int MachineGame::linesPayAsDealt() {
  KitReelMachine& set = *dynamic_cast<KitSlot&>(*slot).reelMachine;
  int won = 0;
  deal(fmt::format("S{:03}", myInfo().SlotIndex), 10000, "--answers", [&](const std::string& line) {
    const engine::Json round = engine::Json::parse(line), &answer = round.at("answer");
    // Rounds without a winning line are passed over, and after the first failure the rest is
    // skipped, so that one fault doesn't fill the log ten thousand times.
    if (testing::Test::HasFailure() || round.at("asked").asText() != "spins" || answer.at("WL").size() == 0) {
      return;
    }
    SpinInfo& info = DataManager::Instance().GetSpinInfo(0);
    info.symbolList = wholeNumbers(answer.at("SB")).value();
    info.winLineList = wholeNumbers(answer.at("WL")).value();
    info.Dividend = static_cast<std::uint64_t>(answer.at("DV").asLong());
    // The set is driven by hand through the steps of a round. No frames pass, which keeps
    // thousands of rounds quick.
    set.Spin();
    set.readWindow();
    set.OnResponseSuccess();
    std::uint64_t pays = 0;
    for (const WinLine& win : set.reelSetInfo->winLineList) pays += static_cast<std::uint64_t>(win.Dividend);
    EXPECT_EQ(pays, info.Dividend) << line;
    ++won;
  });
  return won;
}

MachineGame::Suspense MachineGame::suspense(const ReelMachine& set, Symbol::States state) {
  Suspense seen;
  // The press is the loop's first step. Sixty seconds are the limit if the reels don't come to
  // rest.
  for (press(); !slotInfo().IsStartSpin && seen.seconds < 60; seen.seconds += frameTime) {
    int cells = 0;
    for (int reel = 0; reel < set.reelCols; ++reel) {
      for (int row = 0; row < set.reelRows; ++row) cells += set.cellAt(row, reel)->Equals(state);
    }
    seen.cells = std::max(seen.cells, cells);
    game.frame(frameTime);
  }
  return seen;
}

bool MachineGame::celebrated() {
  auto& close = GUIManager::Instance().ActionWinPopupClose;
  if (!until([&] { return bool(close); })) return false;
  engine::runOnce(close);
  return true;
}

bool MachineGame::isReady() const {
  const SlotInfo& info = slotInfo();
  return info.IsStartSpin && !info.IsRemainFreeGames() && !info.IsRemainBonusGames() && !slot->isWin &&
         screen.GetTypeButtonNoPopup() == UIButton::SpinPress && myInfo().OldChip == myInfo().Chip();
}

// What pops up lies in front and goes first. The spin button is pressed only within free or bonus
// games when nothing else can be touched, so this starts no paid spin by that button.
void MachineGame::help() {
  GUIManager& gui = GUIManager::Instance();
  if (gui.ActionWinPopupClose) {
    engine::runOnce(gui.ActionWinPopupClose);
  } else if (gui.IsShowPopup() || gui.goModal->active()) {
    gui.HidePopup(true);
  } else if (!touch() && (slotInfo().IsRemainFreeGames() || slotInfo().IsRemainBonusGames())) {
    press();
  }
}

// The control bar is no part of this. What has been touched least comes first.
bool MachineGame::touch() {
  // The slash keeps apart objects whose names merely begin like the bar's.
  const std::string bar = slot->uiButton->object().path() + "/";
  engine::Ref<engine::Control> next;
  for (const auto& control : root->all<engine::Control>(false)) {
    if (!control->interactable || control->object().path().starts_with(bar)) continue;
    // Reading the count of an untouched part enters it as 0. Of equals the first stays, so
    // repeated calls go through the offered parts in turn.
    if (!next || touched_[control->object().path()] < touched_[next->object().path()]) next = control;
  }
  if (!next) return false;
  ++touched_[next->object().path()];
  if (next->wantsDrag()) {
    constexpr engine::Vec2 way{-150, -150};
    next->dragBegan({});
    next->dragged({way, way});
    game.frame();
    next->dragEnded({way});
  } else {
    press(next->object());
  }
  return true;
}

bool MachineGame::isPlayersTurn() {
  return until([&] { return isReady(); }, 60);
}

void MachineGame::pickBrings(const Prizes& prizes, float seconds) {
  // Earlier answers would be served first, so they are dropped.
  game.forget("slot_pick.php");
  game.answer("slot_pick.php", {picked(prizes), seconds});
}

// Row by row, the order in which answers list their cells: with five reels, row 1 of reel 2 is at
// 1 x 5 + 2 = 7.
Ints MachineGame::window(const ReelMachine& set) {
  Ints shown;
  for (int row = 0; row < set.reelRows; ++row) {
    for (const auto& reel : set.reels) shown.push_back(reel->GetStopSymbol(row)->Index);
  }
  return shown;
}

std::string MachineGame::lit(const ReelMachine& set, std::optional<Symbol::States> state) {
  std::string cells;
  for (int row = 0; row < set.reelRows; ++row) {
    if (row > 0) cells += ' ';
    for (int reel = 0; reel < set.reelCols; ++reel) {
      const Symbol& cell = *set.cellAt(row, reel);
      cells += (state ? cell.Equals(*state) : cell.IsWinSymbol()) ? '#' : '.';
    }
  }
  return cells;
}

std::string MachineGame::text(const std::string& path) const {
  return part(path)->get<engine::Text>()->text;
}

}  // namespace tessarine

#include "Restless.h"

#include <algorithm>
#include <cstdio>
#include <fmt/ranges.h>
#include <map>
#include <random>
#include <set>

#include "engine/Device.h"
#include "engine/Input.h"
#include "engine/Ui.h"

#include "Money.h"
#include "Popups.h"
#include "Rounds.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcMode.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/RushEvent.h"
#include "jackpot_rush/info_rush.h"
#include "protocol/NetManager.h"
#include "shell/ModeLobby.h"
#include "slot/ModeLoadSlot.h"
#include "slot/Slot.h"
#include "store/ProcPurchaseAndroid.h"

using namespace engine;
using namespace tessarine;

namespace {

constexpr double stuck = 120;     // seconds without anything useful to tap
constexpr double idle = 900;      // seconds without a round, a popup or a new screen
constexpr double longest = 1800;  // seconds without rest: free games that win more of them take a while
constexpr double explains = 90;   // seconds for which a fault explains errors
constexpr double checks = 60;     // seconds between two looks at the balance
constexpr double hour = 3600;
constexpr double meetsAll = 20;            // hours in which he gets to every machine
constexpr std::int64_t growth = 32 << 20;  // bytes that a run may take more than in its first hour

class Restless {
 public:
  Restless(Evening& evening, std::uint64_t seed) : evening_(evening), seed_(seed), chance_(seed) {}

  bool play(double hours) {
    const Json machines = order(Json::object({{"do", "machines"}}));
    for (const Json& machine : machines.entries()) {
      const int number = machine.at("number").asInt();
      packages_.push_back(slotPackageName(number));
      visits_.emplace_back(number, 0);
    }
    std::shuffle(visits_.begin(), visits_.end(), chance_);
    begin_ = lastUseful_ = lastLife_ = lastRest_ = evening_.time();
    for (const double end = begin_ + hours * hour; evening_.time() < end;) {
      if (!evening_.running()) {  // it ended itself, as some messages ask
        evening_.did("start again");
        evening_.start();
      }
      misfortune();
      rush();
      act();
      if (!read() || !isAlive() || !isPaidRight() || !isLean()) return false;
    }
    if (!isAllGranted()) return false;
    report(hours);
    const auto missed =
        std::count_if(visits_.begin(), visits_.end(), [](const auto& v) { return !v.second; });
    return missed == 0 || hours < meetsAll || fail(fmt::format("{} machines were not reached", missed));
  }

 private:
  std::size_t pick(std::size_t count) { return chance_() % count; }
  double time() const { return evening_.time(); }

  // ---- what happens to the player ----

  Json order(const Json& order) {
    try {
      return evening_.ask(order);
    } catch (const std::exception&) {  // the machine doesn't deal that, or nobody has signed in yet
      return Json::array();
    }
  }

  void misfortune() {
    // One that has met no request must not come when nobody expects it.
    if (time() - lastFault_ > explains / 2 && time() - lastFault_ < explains) {
      order(Json::object({{"do", "no faults"}}));
    }
    if (pick(60) == 0) {
      static const std::pair<const char*, int> faults[] = {{"timeout", 0}, {"drop", 0},     {"delay", 8},
                                                           {"garbage", 0}, {"status", 500}, {"status", 503},
                                                           {"shape", 0},   {"empty", 0},    {"code", -100}};
      const auto& [kind, value] = faults[pick(std::size(faults))];
      evening_.did(std::string("fault ") + kind);
      order(Json::object({{"do", "fault"}, {"script", ""}, {"kind", kind}, {"value", value}}));
      lastFault_ = time();
    }
    if (pick(400) == 0) {
      evening_.did("another device signs in, or the server starts anew");
      order(Json::object({{"do", pick(2) == 0 ? "sign in elsewhere" : "forget keys"}}));
      lastFault_ = time();
    }
    if (pick(500) == 0) {
      evening_.did("off line for a while");
      Device::facts().online = false;
      lastFault_ = onlineAgain_ = time() + 5 + static_cast<double>(pick(20));
    }
    if (time() >= onlineAgain_) Device::facts().online = true;
    if (pick(1500) == 0) {
      evening_.did("the disk is full");
      Device::facts().freeStorage = 1000;  // until the game starts again
    }
    if (pick(300) == 0) {
      evening_.did("an empty package");
      order(
          Json::object({{"do", "fault"}, {"script", packages_[pick(packages_.size())]}, {"kind", "empty"}}));
      lastFault_ = time();
    }
    if (pick(40) == 0) {  // he changes his mind, or his card is empty
      order(Json::object({{"do", "billing"}, {"value", pick(2) == 0 ? "cancel" : "fail"}}));
    }
    if (pick(120) == 0) {
      const char* const script = pick(3) == 0 ? "purchase.php" : "billing.php";
      evening_.did(std::string("no word of a purchase: ") + script);
      order(Json::object({{"do", "fault"}, {"script", script}, {"kind", pick(2) == 0 ? "drop" : "timeout"}}));
      lastFault_ = time();
    }
    if (*ProcMode::mode != Def::MODE_SLOT) return;
    if (pick(200) == 0) {
      static const char* const scripts[] = {"slot_spin.php", "slot_free_spin.php",
                                            "Table_Game/Poker/deal.php", "Table_Game/Poker/draw.php"};
      const char* const script = scripts[pick(std::size(scripts))];
      evening_.did(std::string("a round that can't be shown: ") + script);
      order(Json::object({{"do", "fault"}, {"script", script}, {"kind", "short"}}));
      lastFault_ = time();
    }
    if (pick(25) == 0) {
      const Json words = order(Json::object({{"do", "words"}}));
      if (words.size() > 0) {
        const Json& word = words.entries()[pick(words.entries().size())];
        order(Json::object({{"do", "next window"}, {"value", word}}));
      }
    }
    if (pick(150) == 0) {  // the next round fills the level, and now and then the VIP level too
      Json set = Json::object({{"experience", std::max<std::uint64_t>(myInfo().MaxExp, 1) - 1}});
      if (pick(2) == 0) set["vipPoints"] = std::max<std::uint64_t>(myInfo().vip_goal, 1) - 1;
      order(Json::object({{"do", "account"}, {"set", set}}));
    }
  }

  // Every third one is offered rooms too. Their lines break, and their wheels don't keep him waiting.
  void rush() {
    if (seed_ % 3 != 0) return;
    if (*ProcMode::mode == Def::MODE_LOBBY) RushEvent::Start();
    if (pick(150) == 0) {
      evening_.did("the live lines break");
      order(Json::object({{"do", "cut live"}}));
    }
    if (!RushEvent::isInRoom || pick(40) != 0) return;
    static const char* const winners[] = {"player", "other", "nobody"};
    order(Json::object({{"do", "room"},
                        {"level", *info_rush::select_lv},
                        {"number", *info_rush::select_room},
                        {"set", Json::object({{"progress", 100}, {"won", pick(2) == 0 ? 0 : 100000000}})},
                        {"lands", winners[pick(std::size(winners))]}}));
  }

  // ---- what he does ----

  void act() {
    if (*ProcMode::mode == Def::MODE_LOBBY && screenRests() && ModeLobby::Instance()->IsPossibleEnter() &&
        pick(20) == 0) {
      const int machine = leastVisited();
      evening_.did(fmt::format("enter S{:03}", machine));
      chooseMachine(machine);
    }
    std::vector<Evening::Target> targets = evening_.targets();
    std::erase_if(targets, [](const auto& target) {  // a passing banner is no way on
      return target.object->path().find("JackpotUser") != std::string::npos;
    });
    if (!targets.empty()) lastUseful_ = time();
    if (targets.empty() || pick(25) == 0) {
      static constexpr Key keys[] = {Key::Back, Key::Space, Key::Return, Key::Left, Key::Up, Key::Down};
      const Key key = keys[pick(std::size(keys))];
      evening_.press(key, pick(4) == 0 ? 1.3f : 0.05f);
      evening_.play(0.5f);
      return;
    }
    const Evening::Target target = choose(targets);
    ++taps_[target.object->path()];
    if (target.object->get<ScrollView>()) {
      const float way = static_cast<float>(pick(1000)) - 500;
      evening_.drag(*target.object, {way, way});
    } else {
      // The answer takes a while, and he goes on meanwhile. Three such delays would add up to a time-out.
      const bool isImpatient = pick(50) == 0 && time() > patientUntil_;
      if (isImpatient) {
        patientUntil_ = time() + 25;
        order(Json::object({{"do", "fault"}, {"script", ""}, {"kind", "delay"}, {"value", 8}}));
      }
      evening_.press(target.position, pick(20) == 0 ? 1.5f : 0.05f);
      if (isImpatient) evening_.play(1);
      if (isImpatient && evening_.running()) evening_.press(Key::Space, 0.05f);
    }
    evening_.play(static_cast<float>(pick(30)) / 10);
  }

  // Levels open many machines late, and the poker tables lie behind one tile.
  int leastVisited() const {
    const auto least = std::min_element(visits_.begin(), visits_.end(),
                                        [](const auto& a, const auto& b) { return a.second < b.second; });
    return least->first;
  }

  // Often the next round; now and then what he has tried least, so that he gets everywhere.
  Evening::Target choose(const std::vector<Evening::Target>& targets) {
    const auto spin = std::find_if(targets.begin(), targets.end(), [](const auto& target) {
      return target.object->name() == "SpinButton" || target.object->name() == "DrawButton";
    });
    if (spin != targets.end() && pick(2) == 0) return *spin;
    if (pick(3) != 0) return targets[pick(targets.size())];
    return *std::min_element(targets.begin(), targets.end(), [&](const auto& a, const auto& b) {
      return taps_[a.object->path()] < taps_[b.object->path()];
    });
  }

  // ---- what must hold ----

  bool read() {
    for (const auto& line : evening_.takeLog()) {
      const std::string& text = line.text;
      if (text.find("slot_free_spin") != std::string::npos)
        lastUseful_ = lastLife_ = line.time;  // they play by themselves
      if (evening_.running() && text.starts_with("set game mode") &&
          text.ends_with(fmt::format("-> {}", int{Def::MODE_SLOT}))) {
        for (auto& [machine, count] : visits_) count += machine == myInfo().SlotIndex;
      }
      if (text.starts_with("front - ")) popups_.insert(text.substr(8));
      if (text == "ShareClaim - given up" || text == "NetManager - a left round is given up")
        isBehind_ = true;
      const bool isRound =
          text.find("slot_spin") != std::string::npos || text.find("Poker/deal") != std::string::npos;
      if (isRound) isBehind_ = false;
      if (text.starts_with("front - ") || text.starts_with("set game mode") || isRound) {
        lastLife_ = line.time;
      }
      // of a round
      const bool isAnswer = text.starts_with("slot_") || text.starts_with("Table_Game") ||
                            text.starts_with("KitSlot.landAhead()");
      const bool isMishap = line.kind == LogKind::Error || isAnswer;
      const bool explained = isMishap && line.time - lastFault_ < explains;
      if (line.kind >= LogKind::Error && !explained) return fail("unexplained: " + text);
    }
    return true;
  }

  bool isAlive() {
    if (time() - lastUseful_ > stuck) return fail("nothing useful can be tapped for two minutes");
    if (rests()) lastRest_ = time();
    if (time() - lastRest_ > longest) return fail("nothing has come to rest for half an hour");
    return time() - lastLife_ < idle || fail("nothing has happened for a quarter of an hour");
  }

  bool rests() const { return evening_.running() && screenRests(); }

  bool isPaidRight() {
    if (isBehind_ || time() - lastCheck_ < checks || !rests()) return true;
    evening_.play(4);
    if (!rests() || owesCoins()) return true;
    lastCheck_ = time();
    ++checks_;
    if (wrongBalance(evening_).empty()) return true;
    evening_.play(3);  // coins that have come just now are still being counted
    if (!rests() || owesCoins()) return true;
    const std::string fault = wrongBalance(evening_);
    // A receipt that was granted unheard and then refused waits for the next start, and its coins with it.
    return fault.empty() || !missingPurchase(evening_).empty() || fail(fault);
  }

  // Coins that were closed away before he had collected them, which the lobby hands out, or of which only
  // the server knows so far: it may have granted a bonus or a receipt whose answer is still on its way.
  static bool owesCoins() {
    ProcInterrupt::Load();
    const auto& receipts = *ProcPurchaseAndroid::lst;
    return !ProcInterrupt::lst->empty() || *ProcPurchaseAndroid::purchase_item ||
           !NetManager::Instance().requestList.empty() ||
           std::any_of(receipts.begin(), receipts.end(), [](const auto& receipt) {
             return receipt.type == PurchaseAndroidReceipt::TYPE_BEFORE_GET_ITEM;
           });
  }

  // After a quiet minute in the lobby nothing that was paid for is missing.
  bool isAllGranted() {
    order(Json::object({{"do", "no faults"}}));
    evening_.quit();
    evening_.start();
    Device::facts().online = true;
    for (int i = 0; i < 60 && *ProcMode::mode == Def::MODE_TITLE; ++i) {
      evening_.play(1);
      evening_.press("PLAY AS GUEST", 0.05f);  // where somebody else has signed in since
    }
    greet(evening_);
    evening_.play(60);
    greet(evening_);
    if (!holds(missingPurchase(evening_))) return false;
    lastCheck_ = -hour;
    isBehind_ = false;
    return isPaidRight();
  }

  bool isLean() {
    const std::int64_t used = Device::memoryUsed();
    if (time() - begin_ < hour) {
      memory_ = std::max(memory_, used);
      return true;
    }
    return used < memory_ + growth || fail("memory has grown from " + std::to_string(memory_ >> 20) + " to " +
                                           std::to_string(used >> 20) + " MB");
  }

  // ---- telling ----

  void report(double hours) const {
    std::set<std::string> machines;
    for (const auto& [machine, count] : visits_) {
      if (count) machines.insert(fmt::format("S{:03} ({})", machine, count));
    }
    fmt::print("{:.1f} hours without trouble, seed {}: {} balances, {} MB; {} machines: {}; popups: {}\n",
               hours, seed_, checks_, Device::memoryUsed() >> 20, machines.size(), fmt::join(machines, ", "),
               fmt::join(popups_, " "));
  }

  bool holds(const std::string& fault) { return fault.empty() || fail(fault); }
  bool fail(const std::string& why) {
    std::fprintf(stderr, "seed %llu, %.1f s: %s\nlast steps:\n", static_cast<unsigned long long>(seed_),
                 time(), why.c_str());
    for (const auto& step : evening_.lastSteps()) std::fprintf(stderr, "  %s\n", step.c_str());
    if (evening_.running()) evening_.shot("build/shots/failed-" + std::to_string(seed_) + ".png");
    return false;
  }

  Evening& evening_;
  std::uint64_t seed_;
  std::mt19937_64 chance_;
  std::vector<std::string> packages_{"popup"};
  std::map<std::string, int> taps_;
  std::set<std::string> popups_;
  std::vector<std::pair<int, int>> visits_;  // of each machine and poker table
  double begin_ = 0, lastUseful_ = 0, lastLife_ = 0, lastRest_ = 0, lastCheck_ = 0;
  double lastFault_ = -hour, onlineAgain_ = 0, patientUntil_ = 0;
  std::int64_t memory_ = 0;  // the most of the first hour
  int checks_ = 0;
  bool isBehind_ = false;  // coins may have moved whose answer was lost: the next round brings them
};

}  // namespace

bool playRestless(Evening& evening, double hours, std::uint64_t seed) {
  return Restless(evening, seed).play(hours);
}

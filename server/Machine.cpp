/*
 * Loads slot machines from a folder and works out what a spin on them wins. loadMachines reads the
 * shared line shapes once and hands them, with each machine's own file, to readMachine, which
 * fills in defaults and throws when a required field is missing. Later lineWins lays the shapes
 * over a window of symbols and adds up pays in line bets, while winClass rates a win in coins
 * against the total bet.
 */
#include "Machine.h"

#include <algorithm>
#include <fmt/format.h>
#include <sstream>

namespace {

// A list pays for runs of 3 and more; other runs are named: {"1": 2, "3": 50}.
std::map<int, int> readPays(const Json& symbol) {
  std::map<int, int> pays;
  const Json& given = symbol.contains("pays") ? symbol["pays"] : Json::array();
  // The key of a list entry is its index, so [5, 20] pays 5 for a run of 3 and 20 for one of 4. In
  // an object the key is the run itself.
  for (const auto& [run, pay] : given.items()) pays[std::stoi(run) + (given.is_array() ? 3 : 0)] = pay;
  return pays;
}

std::vector<std::vector<int>> readShapes(const std::string& text) {
  std::vector<std::vector<int>> shapes;
  std::istringstream words(text);
  for (std::string word; words >> word;) {
    auto& shape = shapes.emplace_back();
    // One digit for each reel: 01210 crosses rows 0, 1, 2, 1 and 0.
    for (char digit : word) shape.push_back(digit - '0');
  }
  return shapes;
}

Machine readMachine(const Json& data, const Json& lines) {
  Machine machine;
  machine.data = data;
  data.at("number").get_to(machine.number);
  data.at("reels").get_to(machine.reels);
  data.at("rows").get_to(machine.rows);
  data.at("lines").get_to(machine.lines);
  // Comes after lines is read, because a spin costs all of them unless the file says otherwise.
  machine.charges = data.value("charges", machine.lines);
  if (data.contains("blanks")) machine.blanks = data["blanks"].get<double>();
  machine.sets = data.value("sets", 1);
  machine.open = data.value("open", 0);
  machine.level = data.value("level", 1);
  machine.tile = data.value("tile", 1);
  data.at("bets").get_to(machine.bets);
  data.at("levels").get_to(machine.levels);
  machine.classes = data.value("classes", std::vector<double>{10, 25, 50});
  for (const Json& jackpot : data.value("jackpots", Json::array()))
    machine.jackpots.push_back({jackpot.at("base"), jackpot.value("share", 0.0)});
  for (const Json& symbol : data.at("symbols")) {
    machine.symbols.push_back({.id = symbol.at("id"),
                               .pays = readPays(symbol),
                               .chance = symbol.value("chance", 0.0),
                               .points = symbol.value("points", 0),
                               .inBaseGame = symbol.value("baseGame", false),
                               .anywhere = symbol.value("anywhere", false),
                               .name = symbol.value("name", "")});
    if (symbol.value("wild", false)) machine.wilds.push_back(symbol["id"]);
    if (symbol.contains("reel")) machine.symbols.back().reel = symbol["reel"].get<int>();
  }
  const std::string shape = fmt::format("{}x{}x{}", machine.reels, machine.rows, machine.lines);
  // An entry under the machine's own code, such as S007, goes before one for its size, such as
  // 5x3x20. With neither there are no shapes.
  machine.shapes = readShapes(lines.value(machine.code(), lines.value(shape, "")));
  if (machine.bets.empty() || machine.levels.size() != machine.bets.size() || machine.classes.size() != 3)
    throw std::runtime_error("needs as many levels as bets, and three classes");
  return machine;
}

}  // namespace

std::string Machine::code() const {
  return fmt::format("S{:03}", number);
}

int Machine::winClass(Coins won, Coins lineBet) const {
  if (won <= 0) return -1;
  int result = 0;
  // Counts the thresholds reached: with classes 10, 25 and 50 and a total bet of 100, a win of
  // 2500 gives 2 and one of 999 gives 0.
  for (double from : classes) result += won >= from * totalBet(lineBet);
  return result;
}

const Symbol* Machine::symbol(int id) const {
  for (const Symbol& symbol : symbols)
    if (symbol.id == id) return &symbol;
  return nullptr;
}

bool Machine::isWild(int id) const {
  return std::find(wilds.begin(), wilds.end(), id) != wilds.end();
}

std::map<int, Machine> loadMachines(const std::filesystem::path& folder) {
  std::map<int, Machine> machines;
  const Json lines = readJson(folder / "lines.json");
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    const auto path = entry.path() / "machine.json";
    if (!std::filesystem::exists(path)) continue;
    try {
      Machine machine = readMachine(readJson(path), lines);
      // When two files give the same number, the machine read first stays.
      machines.emplace(machine.number, std::move(machine));
    } catch (const Json::exception& error) {
      throw std::runtime_error(path.string() + ": " + error.what());
    }
  }
  return machines;
}

// A run counts from the first reel and belongs to its first symbol that is no wild.
LineWins lineWins(const Machine& machine, const Window& window) {
  LineWins wins;
  for (std::size_t line = 0; line < machine.shapes.size(); ++line) {
    const auto& rows = machine.shapes[line];
    // kind stays wild until another symbol turns up, so a run of wilds alone is paid as symbol 20.
    int kind = wild, run = 0;
    for (; run < machine.reels; ++run) {
      const int id = machine.at(window, rows[run], run);
      if (machine.isWild(id)) continue;
      // Blanks and the ids above 20 end a run, unless the machine lists them as wilds: those were
      // passed over just before.
      if (id < 0 || id > wild) break;
      if (kind == wild) kind = id;
      // The window row 20, 4, 4, 7, 4 stops here at the 7, with kind 4 and a run of 3.
      if (id != kind) break;
    }
    const Symbol* symbol = machine.symbol(kind);
    if (!symbol || !symbol->pays.contains(run)) continue;
    wins.pays += symbol->pays.at(run);
    wins.lines.push_back(static_cast<int>(line) + 1);
  }
  return wins;
}

#include "Recorder.h"

#include <fmt/format.h>
#include <fstream>
#include <functional>

#include "Dealer.h"

namespace {

using Sink = std::function<void(const char* asked, const Deal& deal)>;

// One paid spin and the free games and picks it wins.
void playRound(Dealer& dealer, Random& random, const Sink& sink) {
  Play play;
  sink("spin", dealer.spin(play, dealer.machine().bets[0], random));
  while (play.picks) sink("pick", dealer.pick(play, random));
  while (play.free) sink("free", dealer.freeSpin(play, random));
}

void write(const std::filesystem::path& path, const Json& json) {
  std::ofstream file(path);
  file << json.dump() << "\n";
  if (!file) throw std::runtime_error("cannot write " + path.string());
}

// What a session without a server shows: plain rounds between one of each thing that the machine offers.
Json recordAnswers(const Machine& machine, std::uint64_t seed) {
  const auto dealer = Dealer::of(machine);
  Random random(seed);
  Json answers = Json::object();
  const Sink sink = [&](const char*, const Deal& deal) {
    Json answer{{"EC", 0}};
    answer.update(deal.fields);
    if (!answer.contains("FS")) {
      answer["LC"] = Json::array();
      answer["JD"] = dealer->bases();
      answer["JC"] = std::vector<double>(machine.jackpots.size());
      answer["VXP"] = {0, 1000};
    }
    answer["WBIT"] = 0;
    answers[std::to_string(answers.size())] = std::move(answer);
  };
  const auto arranged = [&](const char* outcome) {
    if (!dealer->arrange(outcome, random)) return;
    const Json before = answers;
    bool picks = false;
    playRound(*dealer, random, [&](const char* asked, const Deal& deal) {
      picks |= std::string(asked) == "pick";
      sink(asked, deal);
    });
    if (picks && machine.data.contains("replays")) answers = before;
  };
  const char* highlights[] = {"win", "big win", "free games", "jackpot"};
  arranged("loss");
  for (const char* highlight : highlights) {
    for (int i = 3 + random.below(4); i > 0; --i) arranged(random.chance(0.35) ? "win" : "loss");
    // A wheel asks a server for its prize, so recorded play has none.
    if (!machine.data.contains("wheel") || highlight != std::string("jackpot")) arranged(highlight);
  }
  arranged("loss");
  return answers;
}

Json payTable(const Machine& machine) {
  Json table = Json::object();
  for (const Symbol& symbol : machine.symbols)
    for (const auto& [run, pay] : symbol.pays)
      table[std::to_string(table.size())] = {
          {"SI", symbol.id < wild ? symbol.id + 1 : symbol.id}, {"WL", run}, {"WP", pay}};
  return table;
}

// Codes of the running strip: 1 to 9 and 11 to 19 name a low and a high symbol that change places every
// spin, other numbers are symbols themselves.
Json reelTable(const Machine& machine, Random& random) {
  const int low = machine.data["strips"]["low"], high = machine.data["strips"]["high"];
  Json table = Json::array();
  for (int row = 0; row < machine.data["strips"]["length"].get<int>(); ++row) {
    Json& cells = table.emplace_back(Json::object());
    for (int reel = 0; reel < machine.reels; ++reel) {
      int code = random.chance(0.6) ? 1 + random.below(low) : 11 + random.below(high);
      for (const Symbol& symbol : machine.symbols)
        if (symbol.id >= wild && (row * 5 + reel * 3 + symbol.id) % 17 == 0) code = symbol.id;
      cells[fmt::format("W{}", reel)] = code;
    }
  }
  return table;
}

}  // namespace

void record(const Machine& machine, const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  for (int i = 1; i <= 10; ++i)
    write(folder / fmt::format("slot_sample_{:03}_{:03}.json", machine.number, i),
          recordAnswers(machine, machine.number * 100 + i));
  write(folder / fmt::format("Slot{}_SymbolWin_Info.json", machine.number), payTable(machine));
  if (!machine.data.contains("strips")) return;
  Random random(machine.number);
  write(folder / fmt::format("Slot{}_Normal_ReelTable_Info.json", machine.number),
        reelTable(machine, random));
  Json big = Json::array();
  for (const Symbol& symbol : machine.symbols)
    if (symbol.id < wild) big.push_back({{"L", symbol.id + 1}});
  write(folder / fmt::format("Slot{}_Free_ReelTable_Info.json", machine.number), big);
}

void dealRounds(const Machine& machine, int rounds, std::uint64_t seed, std::ostream& out) {
  const auto dealer = Dealer::of(machine);
  Random random(seed);
  const auto tellResult = [&](const Json& result) {
    out << " " << result["DV"];
    for (const Json& id : result["SB"]) out << " " << id;
    out << " " << result["WL"].size();
    for (const Json& line : result["WL"]) out << " " << line;
  };
  for (int i = 0; i < rounds; ++i)
    playRound(*dealer, random, [&](const char* asked, const Deal& deal) {
      const Json& answer = deal.fields;
      out << asked << " " << machine.bets[0] << " " << deal.coins << " " << answer["BWKD"];
      if (std::string(asked) == "pick") {
        out << " " << answer["DV"][0] << " " << answer.value("JK", 0);
      } else if (answer.contains("FS")) {
        for (const Json& result : answer["FS"]) tellResult(result);
      } else {
        tellResult(answer);
      }
      out << "\n";
    });
}

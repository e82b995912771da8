/*
 * Deals rounds without a server and turns them into files for off-line play or into figures. Slot
 * rounds go one way in both cases: answerSpin deals the paid spin, follow plays out what comes of
 * it, and a sink gets each answer as it falls. Poker rounds come straight from PokerTable. The
 * files' random sources are seeded from machine or table number and file number.
 */
#include "Recorder.h"

#include <algorithm>
#include <fmt/format.h>
#include <fstream>

#include "Answer.h"
#include "PokerTable.h"

namespace {

// A stream that couldn't be opened stays failed through the writing, so the one check at the end
// catches that as well.
void write(const std::filesystem::path& path, const Json& json) {
  std::ofstream file(path);
  file << json.dump() << "\n";
  if (!file) throw std::runtime_error("cannot write " + path.string());
}

// Whether the client plays this request again off line; a round that needs another isn't recorded.
bool isReplayed(const Machine& machine, Asked asked) {
  // These must stand in the order of Asked, whose value is the index. A machine without "replays"
  // has all of them replayed.
  constexpr const char* requests[] = {"spin", "free", "pick"};
  if (!machine.data.contains("replays")) return true;
  const Json& replays = machine.data.at("replays");
  return std::find(replays.begin(), replays.end(), requests[static_cast<int>(asked)]) != replays.end();
}

// What a session without a server shows: plain rounds between one of each thing that the machine offers.
Json recordAnswers(const Machine& machine, std::uint64_t seed) {
  const auto dealer = Dealer::of(machine);
  Random random(seed);
  Json answers = Json::object();
  Play play;
  dealer->enter(play);
  // False when another try may end well.
  const auto arranged = [&](const std::string& word) {
    // The answers wait here until the round is over, since a later one may still spoil it.
    std::vector<Json> round;
    bool isWhole = true;
    const Dealer::Sink sink = [&](Asked asked, const Deal& deal) {
      // What inForm tells replaces a field of the same name, so EC is only a default.
      Json answer{{"EC", 0}};
      answer.update(inForm(machine, asked, deal));
      // These go with the paid spin alone. emplace leaves a JD that inForm has set, while the
      // others are overwritten.
      if (asked == Asked::Spin) {
        answer["LC"] = Json::array();
        answer.emplace("JD", dealer->bases());  // some tell more
        answer["JC"] = std::vector<double>(machine.jackpots.size());
        answer["VXP"] = {0, 1000};
      }
      answer["WBIT"] = 0;
      // What it pays, less what an extra spin costs: nobody reads a balance from a record.
      answer["CH"] = deal.coins - deal.unrecorded - (round.empty() ? 0 : deal.cost);
      // Comes after CH, because an empty round is how the paid spin is known, whose cost isn't
      // taken off. An extra spin that pays 500 and costs 200 has a CH of 300.
      round.push_back(std::move(answer));
      isWhole = isWhole && isReplayed(machine, asked);
    };
    // Nothing was dealt, but true ends the caller's tries: what can't be arranged now won't be by
    // repeating it.
    if (!dealer->arrange(word, random)) return true;
    // Kept so that a spoilt round can be undone. The random source isn't set back, so the next try
    // falls differently.
    const Play before = play;
    sink(Asked::Spin, dealer->answerSpin(play, machine.bets[0], random));
    dealer->follow(play, random, sink);
    if (isWhole) {
      // Keys run on across rounds: after twelve answers the next one is "12".
      for (Json& answer : round) answers[std::to_string(answers.size())] = std::move(answer);
    } else {
      play = before;
    }
    return isWhole;
  };
  arranged("loss");
  for (const std::string& word : dealer->words()) {
    if (word == "loss") continue;
    // Three to six plain rounds stand before each special one.
    for (int i = 3 + random.below(4); i > 0; --i) arranged(random.chance(0.35) ? "win" : "loss");
    // Free games may lead to what isn't replayed.
    for (int tries = 10; tries > 0 && !arranged(word); --tries) continue;
  }
  arranged("loss");
  return answers;
}

// One entry for each length of run that pays, keyed from "0". Ids below wild move up by one, so 4
// is written as 5; wild and those above it stay.
Json payTable(const Machine& machine) {
  Json table = Json::object();
  for (const Symbol& symbol : machine.symbols)
    for (const auto& [run, pay] : symbol.pays)
      table[std::to_string(table.size())] = {
          {"SI", symbol.id < wild ? symbol.id + 1 : symbol.id}, {"WL", run}, {"WP", pay}};
  return table;
}

// Adds a strip's columns to the rows of its file: a code for each reel, under its key. "codes" are drawn,
// each by its weight, or given in order, on every reel from another place.
void addStrip(Json& table, const Machine& machine, const Json& strip, Random& random) {
  const Json& codes = strip.at("codes");
  const std::string keys = strip.at("keys");
  const int first = strip.value("first", 0), reels = strip.value("reels", machine.reels);
  std::vector<int> names;
  std::vector<double> weights;
  // In an object the key is the code and the value its weight. In an array the value is the code,
  // and all weigh the same.
  for (const auto& [name, weight] : codes.items()) {
    names.push_back(codes.is_array() ? weight.get<int>() : std::stoi(name));
    weights.push_back(codes.is_array() ? 1 : weight.get<double>());
  }
  for (int row = 0; row < strip.value("length", static_cast<int>(codes.size())); ++row) {
    // Strips that name the same file meet in the same rows, each adding its own columns.
    Json& cells = table[row];
    for (int reel = 0; reel < reels; ++reel) {
      // Listed codes start three places further on each reel and wrap: with five codes, row 0 of
      // reel 2 takes index 6 % 5 = 1.
      const int code =
          codes.is_array() ? names[(row + 3 * reel) % names.size()] : names[random.weighted(weights)];
      // A single reel uses the bare key. Others get a number counted from "first": key "A" from 1
      // makes A1, A2 and so on.
      cells[reels == 1 ? keys : fmt::format("{}{}", keys, first + reel)] = code;
    }
  }
}

}  // namespace

void record(const Machine& machine, const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  // The pay table and strips below are written even when the samples are left out.
  if (formOf(machine, Asked::Spin) && isReplayed(machine, Asked::Spin)) {
    for (int i = 1; i <= 10; ++i)
      write(folder / fmt::format("slot_sample_{:03}_{:03}.json", machine.number, i),
            recordAnswers(machine, machine.number * 100 + i));
  }
  write(folder / fmt::format("Slot{}_SymbolWin_Info.json", machine.number), payTable(machine));
  // One source serves all strips in turn, so a change to a weighted strip also changes those drawn
  // after it.
  Random random(machine.number);
  std::map<std::string, Json> tables;
  for (const Json& strip : machine.data.value("strips", Json::array()))
    addStrip(tables[strip.at("file")], machine, strip, random);
  // The file's name is itself a format, into which the machine's number goes.
  for (const auto& [name, table] : tables)
    write(folder / (fmt::format(fmt::runtime(name), machine.number) + ".json"), table);
}

void recordPoker(const Json& rules, const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  Json rankings;
  for (int number = PokerTable::first; number <= PokerTable::last; ++number) {
    const PokerTable table(rules, number);
    rankings[std::to_string(number)] = table.rankings();
    for (int file = 1; file <= 10; ++file) {
      Random random(static_cast<std::uint64_t>(number) * 100 + file);
      Json answers;
      const auto add = [&](const Json& hands, const Json& more) {
        Json& answer = answers[std::to_string(answers.size())] = {{"EC", 0}, {"HL", hands}, {"CH", 0}};
        answer.update(more);
      };
      // Lives through all ten rounds of a file, so the multipliers that draw leaves carry over to
      // the next round.
      PokerRound round{.bet = rules.at("bets").front(), .hands = 10};
      for (int i = 0; i < 10; ++i) {
        round.cards = table.deal(random);
        const Json dealt = table.dealt(round, 0);
        add(Json::array({dealt}),
            {{"LC", Json::array()}, {"VXP", {0, 1000}}, {"VLC", Json::array()}, {"JC", 0}});
        // A losing hand has no marks, so nothing is held and all five cards are replaced.
        std::set<int> held;  // what wins already
        for (int card = 0; card < 5; ++card)
          if (dealt["WP"][card] == 1) held.insert(card);
        add(table.draw(round, held, 0, random), Json::object());
      }
      write(folder / fmt::format("slot_sample_{}_{:03}.json", number, file), answers);
    }
  }
  write(folder / "gamejokbo.json", rankings);
}

void dealRounds(const Machine& machine, int rounds, std::uint64_t seed, bool answers, std::ostream& out) {
  constexpr const char* names[] = {"spins", "free games", "picks"};
  const auto dealer = Dealer::of(machine);
  Random random(seed);
  double paid[3] = {}, bets = 0;
  int counts[3] = {};
  const Coins bet = machine.bets[0];
  Play play;
  dealer->enter(play);
  for (int i = 0; i < rounds; ++i) {
    const Dealer::Sink sink = [&](Asked asked, const Deal& deal) {
      const int kind = static_cast<int>(asked);
      paid[kind] += static_cast<double>(deal.coins);
      // Extra spins that cost something count as bets too, not only the paid spin.
      bets += static_cast<double>(deal.cost);
      ++counts[kind];
      if (!answers) return;
      // play has already moved on when the sink is called, so this is what is due after the
      // answer.
      const Json due{{"picks", play.picks}, {"respins", play.respins}, {"free", play.free}};
      out << Json{{"asked", names[kind]},
                  {"bet", bet},
                  {"coins", deal.coins},
                  {"due", due},
                  {"answer", inForm(machine, asked, deal)}}
                 .dump()
          << "\n";
    };
    sink(Asked::Spin, dealer->answerSpin(play, bet, random));
    dealer->follow(play, random, sink);
  }
  if (answers) return;
  out << fmt::format("{} returns {:.3f} of {} bets\n", machine.code(), (paid[0] + paid[1] + paid[2]) / bets,
                     rounds);
  // Each part is divided by all bets, so the parts add up to the total above. Kinds that never
  // came are left out.
  for (int kind = 0; kind < 3; ++kind)
    if (counts[kind]) out << fmt::format("  {:.3f} by {} {}\n", paid[kind] / bets, counts[kind], names[kind]);
}

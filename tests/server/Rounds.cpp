#include <array>
#include <cstring>
#include <fstream>
#include <future>
#include <gtest/gtest.h>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "ServerProgram.h"

namespace {

using Json = nlohmann::json;

Json readJson(const std::string& path) {
  std::ifstream file(SOURCE_FOLDER "/content/machines/" + path);
  return Json::parse(file);
}

// A dealt answer as the server prints it.
struct Round {
  std::string asked;
  std::int64_t bet, coins;
  int kind;
  struct Result {
    std::int64_t dividend;
    std::vector<int> window, lines;
  };
  std::vector<Result> results;  // none for a pick
  std::int64_t prize = 0, jackpot = 0;
};

// Calls back for every answer of so many paid rounds.
template <class Action>
void deal(const std::string& code, int rounds, int cells, Action action) {
  const std::string command = std::string(SERVER_PROGRAM) + " --deal " SOURCE_FOLDER "/content " + code +
                              " " + std::to_string(rounds) + " --seed 11";
  const std::unique_ptr<FILE, decltype(&pclose)> pipe(popen(command.c_str(), "r"), pclose);
  char line[4096];
  while (fgets(line, sizeof line, pipe.get())) {
    char* place = strchr(line, ' ');
    const auto next = [&] { return strtoll(place, &place, 10); };
    Round round{std::string(line, place), next(), next(), static_cast<int>(next()), {}};
    if (round.asked == "pick") {
      round.prize = next();
      round.jackpot = next();
    } else {
      while (*place == ' ') {
        Round::Result result{next(), {}, {}};
        for (int i = 0; i < cells; ++i) result.window.push_back(static_cast<int>(next()));
        for (auto count = next(); count > 0; --count) result.lines.push_back(static_cast<int>(next()));
        round.results.push_back(std::move(result));
      }
    }
    action(round, line);
  }
}

// Pays a window by the machine's file, line by line.
class Payer {
 public:
  explicit Payer(const Json& machine) {
    const int reels = machine["reels"], rows = machine["rows"], lines = machine["lines"];
    std::istringstream words(
        readJson(
            "lines.json")[std::to_string(reels) + "x" + std::to_string(rows) + "x" + std::to_string(lines)]
            .get<std::string>());
    for (std::string word; words >> word;) shapes_.push_back(word);
    for (const Json& symbol : machine["symbols"])
      if (symbol.contains("pays")) table_[symbol["id"]] = symbol["pays"].get<std::vector<int>>();
  }

  int pays(const std::vector<int>& window) const {
    int sum = 0;
    for (const std::string& shape : shapes_) {
      int kind = 20, run = 0;
      for (; run < static_cast<int>(shape.size()); ++run) {
        const int id = window[(shape[run] - '0') * shape.size() + run];
        if (id < 0 || id > 20 || (id != 20 && kind != 20 && id != kind)) break;
        if (id != 20) kind = id;
      }
      if (run >= 3) sum += table_[kind][run - 3];
    }
    return sum;
  }

 private:
  std::vector<std::string> shapes_;
  std::array<std::vector<int>, 21> table_;  // by symbol, for runs of 3, 4, 5
};

int count(const std::vector<int>& window, int id) {
  return static_cast<int>(std::count(window.begin(), window.end(), id));
}

void checkRounds(const std::string& code) {
  constexpr int rounds = 100000;
  const Json machine = readJson(code + "/machine.json");
  const Payer payer(machine);
  const bool points = machine.contains("points"), mixed = machine.contains("jackpot"),
             wheel = machine.contains("wheel");
  std::map<int, int> games;
  if (machine.contains("free"))
    for (const auto& [symbols, number] : machine["free"]["games"].items()) games[std::stoi(symbols)] = number;

  double paid = 0, bets = 0;
  int free = 0, picks = 0, asked = 0, wrong = 0;
  deal(code, rounds, machine["reels"].get<int>() * machine["rows"].get<int>(),
       [&](const Round& round, const char* line) {
         paid += static_cast<double>(round.coins);
         std::int64_t expected = 0;
         bool right = true;
         if (round.asked == "spin") {
           right = free == 0 && picks == 0;
           ++asked;
           bets += static_cast<double>(round.bet * machine["lines"].get<int>());
         } else if (round.asked == "pick") {
           right = picks-- == 1;
           expected = round.jackpot ? round.coins : round.prize * round.bet;
         } else {
           right = free-- > 0;
         }
         for (const Round::Result& result : round.results) {
           const int scatters = count(result.window, 21) + (mixed ? count(result.window, 23) : 0);
           if (count(result.window, 21) && scatters >= 3) {
             free += games[scatters];
             right = right && result.dividend == games[scatters];
           } else if (wheel && count(result.window, 22) >= 3) {
             ++picks;
           } else if (count(result.window, 23) >= 5 || (!result.lines.empty() && result.lines[0] >= 100)) {
             expected += result.dividend;
           } else {
             right = right && (points || result.dividend == payer.pays(result.window));
             expected += result.dividend * round.bet;
           }
         }
         if ((right && round.coins == expected) || ++wrong > 3) return;
         ADD_FAILURE() << code << " pays " << round.coins << ", the tables say " << expected << ": " << line;
       });
  EXPECT_EQ(wrong, 0) << code;
  EXPECT_EQ(asked, rounds) << code;
  EXPECT_GT(paid / bets, 0.85) << code;
  EXPECT_LT(paid / bets, 0.98) << code;
}

TEST(Rounds, EveryCoinFollowsFromTheTables) {
  std::vector<std::future<void>> machines;
  for (const char* code : {"S001", "S002", "S022", "S037"})
    machines.push_back(std::async(std::launch::async, checkRounds, code));
}

TEST(Rounds, AClassicMachinePaysOnItsMiddleRow) {
  const Json machine = readJson("S037/machine.json");
  std::map<std::vector<int>, int> pays;  // middle rows of one kind
  for (const Json& symbol : machine["symbols"])
    if (symbol.contains("pays")) pays[std::vector<int>(3, symbol["id"])] = symbol["pays"][0];
  int seen = 0;
  deal("S037", 20000, 9, [&](const Round& round, const char* line) {
    const auto& [dividend, window, lines] = round.results[0];
    const std::vector<int> row(window.begin() + 3, window.begin() + 6);
    for (int reel = 0; reel < 3; ++reel)  // blanks and symbols take turns on every reel
      for (int i = 0; i < 2; ++i) ASSERT_NE(window[i * 3 + reel] < 0, window[i * 3 + 3 + reel] < 0) << line;
    int points = 0;
    for (int id : row) points += id > 40 ? id - 40 : 0;
    if (const auto found = pays.find(row); found != pays.end()) {
      ++seen;
      EXPECT_EQ(dividend, found->second) << line;
    } else if (points >= 7) {
      EXPECT_EQ(lines[0], 100 + 9 - points) << line;
    } else if (points) {
      constexpr int expected[] = {0, 0, 0, 2, 5, 50, 100};
      EXPECT_EQ(dividend, expected[points]) << line;
    } else if (count(row, -1)) {
      EXPECT_EQ(dividend, 0) << line;
    }
  });
  EXPECT_GT(seen, 50);
}

// Symbols pay by how many there are. Keepers stay for the respins that a new 42 brings: a fourth one wins the
// last jackpot's base, more of them win the others.
TEST(Rounds, KeepersStayAndWinByTheirNumber) {
  const Json machine = readJson("S041/machine.json");
  std::vector<int> held;
  double paid = 0;
  int respins = 0, jackpots = 0;
  constexpr int rounds = 30000;
  deal("S041", rounds, 9, [&](const Round& round, const char* line) {
    const auto& [dividend, window, lines] = round.results[0];
    paid += static_cast<double>(round.coins) / static_cast<double>(round.bet) / 25;
    ASSERT_EQ(round.asked == "respin", !held.empty() && round.asked != "free") << line;
    respins += !held.empty();
    const auto keepers = [](const std::vector<int>& of) {
      return std::count_if(of.begin(), of.end(), [](int id) { return id > 40; });
    };
    for (std::size_t i = 0; i < held.size(); ++i) ASSERT_TRUE(held[i] <= 40 || held[i] == window[i]) << line;
    if (round.asked == "free") ASSERT_LT(count(window, 43), 3) << line;

    const bool goesOn = count(window, 42) > count(held, 42);
    if (keepers(window) > 4) {
      ++jackpots;
      ASSERT_FALSE(goesOn) << line;
      ASSERT_GE(dividend, machine["jackpots"][9 - keepers(window)]["base"].get<double>() * round.bet) << line;
    } else {
      int pays = keepers(window) == 4 && keepers(held) < 4 ? machine["jackpots"][5]["base"].get<int>() : 0;
      for (const Json& symbol : machine["symbols"])
        if (symbol.contains("pays"))
          pays += symbol["pays"].value(std::to_string(count(window, symbol["id"])), 0);
      ASSERT_EQ(dividend, pays) << line;
    }
    held = goesOn ? window : std::vector<int>{};
  });
  EXPECT_GT(respins, 1500);
  EXPECT_GT(jackpots, 150);
  EXPECT_NEAR(paid / rounds, 0.92, 0.08);
}

}  // namespace

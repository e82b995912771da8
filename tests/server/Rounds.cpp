#include <array>
#include <fstream>
#include <future>
#include <gtest/gtest.h>
#include <map>
#include <nlohmann/json.hpp>

#include "ServerProgram.h"

namespace {

using Json = nlohmann::json;

Json readJson(const std::string& path) {
  std::ifstream file(SOURCE_FOLDER "/content/machines/" + path);
  return Json::parse(file);
}

// Pays a window by the machine's file, symbol by symbol and line by line.
class Payer {
 public:
  explicit Payer(const std::string& code) : machine(readJson(code + "/machine.json")) {
    const int reels = machine["reels"], rows = machine["rows"], lines = machine["lines"];
    std::istringstream words(
        readJson(
            "lines.json")[std::to_string(reels) + "x" + std::to_string(rows) + "x" + std::to_string(lines)]
            .get<std::string>());
    for (std::string word; words >> word;) shapes.push_back(word);
    for (const Json& symbol : machine["symbols"])
      if (symbol.contains("pays")) table[symbol["id"]] = symbol["pays"].get<std::vector<int>>();
  }

  int pays(const std::vector<int>& window) const {
    int sum = 0;
    std::vector<int> line;
    for (const std::string& shape : shapes) {
      line.clear();
      for (std::size_t reel = 0; reel < shape.size(); ++reel)
        line.push_back(window[(shape[reel] - '0') * shape.size() + reel]);
      // Blanks and special symbols end a line.
      line.erase(std::find_if(line.begin(), line.end(), [](int id) { return id < 0 || id > 20; }),
                 line.end());
      const auto first = std::find_if(line.begin(), line.end(), [](int id) { return id != 20; });
      const int kind = first == line.end() ? 20 : *first;
      const auto end = std::find_if(first, line.end(), [&](int id) { return id != kind && id != 20; });
      if (const auto run = end - line.begin(); run >= 3) sum += table[kind][run - 3];
    }
    return sum;
  }

  Json machine;
  std::vector<std::string> shapes;
  std::array<std::vector<int>, 21> table;  // pays by symbol, for runs of 3, 4, 5
};

int count(const std::vector<int>& window, int id) {
  return static_cast<int>(std::count(window.begin(), window.end(), id));
}

void checkRounds(const std::string& code) {
  const Payer payer(code);
  const Json& machine = payer.machine;
  constexpr int rounds = 100000;
  const std::string command = std::string(SERVER_PROGRAM) + " --deal " SOURCE_FOLDER "/content " + code +
                              " " + std::to_string(rounds) + " --seed 11";
  const std::unique_ptr<FILE, decltype(&pclose)> pipe(popen(command.c_str(), "r"), pclose);
  ASSERT_TRUE(pipe);

  double paid = 0, bets = 0;
  int free = 0, picks = 0, jackpots = 0, asked = 0;
  std::vector<char> line(100000);
  while (fgets(line.data(), static_cast<int>(line.size()), pipe.get())) {
    const Json round = Json::parse(line.data());
    const Json& answer = round["answer"];
    const std::int64_t bet = round["bet"], coins = round["coins"];
    paid += static_cast<double>(coins);
    if (round["asked"] == "spin") {
      ASSERT_EQ(free + picks, 0) << "a paid spin before the last round was over";
      ++asked;
      bets += static_cast<double>(bet * machine["lines"].get<int>());
    }
    if (round["asked"] == "pick") {
      ASSERT_EQ(picks--, 1);
      if (answer["JK"] == 0) {
        EXPECT_EQ(coins, answer["DV"][0].get<int>() * bet);
      }
      continue;
    }
    if (round["asked"] == "free") {
      ASSERT_GT(free--, 0);
    }

    std::int64_t expected = 0;
    for (const Json& record : answer.value("FS", Json::array({answer}))) {
      const std::vector<int> window = record["SB"];
      const std::int64_t dividend = record["DV"];
      const int scatters = count(window, 21) + (machine.contains("jackpot") ? count(window, 23) : 0);
      if (count(window, 21) && scatters >= 3) {
        free += static_cast<int>(dividend);
        EXPECT_EQ(dividend, machine["free"]["games"][std::to_string(scatters)]);
      } else if (machine.contains("wheel") && count(window, 22) >= 3) {
        ++picks;
      } else if (count(window, 23) >= 5 || (!record["WL"].empty() && record["WL"][0] >= 100)) {
        ++jackpots;
        expected += dividend;
      } else {
        if (!machine.contains("points")) {
          ASSERT_EQ(dividend, payer.pays(window)) << record;
        }
        expected += dividend * bet;
      }
    }
    ASSERT_EQ(coins, expected) << code << answer;
  }
  EXPECT_EQ(asked, rounds);
  EXPECT_GT(paid / bets, 0.85) << code;
  EXPECT_LT(paid / bets, 0.98) << code;
}

TEST(Rounds, EveryCoinFollowsFromTheTables) {
  std::vector<std::future<void>> machines;
  for (const char* code : {"S001", "S002", "S022", "S037"})
    machines.push_back(std::async(std::launch::async, checkRounds, code));
}

TEST(Rounds, AClassicMachinePaysOnItsMiddleRow) {
  // Middle row of a dealt round and what it pays in line bets.
  const Json machine = readJson("S037/machine.json");
  std::map<std::string, int> pays;
  for (const Json& symbol : machine["symbols"])
    if (symbol.contains("pays"))
      pays[Json{symbol["id"], symbol["id"], symbol["id"]}.dump()] = symbol["pays"][0];
  const std::unique_ptr<FILE, decltype(&pclose)> pipe(
      popen((std::string(SERVER_PROGRAM) + " --deal " SOURCE_FOLDER "/content S037 20000 --seed 3").c_str(),
            "r"),
      pclose);
  std::vector<char> line(10000);
  int seen = 0;
  while (fgets(line.data(), static_cast<int>(line.size()), pipe.get())) {
    const Json answer = Json::parse(line.data())["answer"];
    const std::vector<int> window = answer["SB"], row(window.begin() + 3, window.begin() + 6);
    for (int reel = 0; reel < 3; ++reel)  // blanks and symbols take turns on every reel
      for (int i = 0; i < 2; ++i) ASSERT_NE(window[i * 3 + reel] < 0, window[i * 3 + 3 + reel] < 0) << answer;
    int points = 0;
    for (int id : row) points += id > 40 ? id - 40 : 0;
    const int dividend = answer["DV"];
    if (const auto found = pays.find(Json(row).dump()); found != pays.end()) {
      ++seen;
      EXPECT_EQ(dividend, found->second) << answer;
    } else if (points) {
      const int expected[] = {0, 0, 0, 2, 5, 50, 100};
      if (points < 7) {
        EXPECT_EQ(dividend, expected[points]) << answer;
      } else {
        EXPECT_EQ(answer["WL"][0], 100 + 9 - points) << answer;
      }
    } else if (count(row, -1)) {
      EXPECT_EQ(dividend, 0) << answer;
    }
  }
  EXPECT_GT(seen, 50);
}

}  // namespace

// What the server deals, for every machine of the folder.
#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <memory>
#include <nlohmann/json.hpp>
#include <sstream>

#include "ServerProgram.h"
#include "server/Deal.h"

namespace {

using Json = nlohmann::json;

// The path is relative to the folder of machines. A file that cannot be opened leaves the stream
// empty, and the parser throws on that, so a missing file never passes for an empty one.
Json readJson(const std::string& path) {
  std::ifstream file(SOURCE_FOLDER "/content/machines/" + path);
  return Json::parse(file);
}

// The names of the folders whose machine.json has "requests"; others cannot be dealt in these
// tests and are passed over. A directory gives its entries in no fixed order, so sorting keeps the
// order of the tests the same on every computer.
std::vector<std::string> machines() {
  std::vector<std::string> codes;
  for (const auto& folder : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/machines")) {
    // lines.json lies among the folders. Nothing can exist below a plain file, so it drops out
    // here, before anything tries to read a machine from it.
    if (!std::filesystem::exists(folder.path() / "machine.json")) continue;
    const std::string code = folder.path().filename();
    if (readJson(code + "/machine.json").contains("requests")) codes.push_back(code);
  }
  std::sort(codes.begin(), codes.end());
  return codes;
}

class Rounds : public testing::TestWithParam<std::string> {};

// Without "--answers" the dealer's text is searched for its summary. If no line has the word,
// `returned` stays 0 and the lower bound fails, so silence is no success.
TEST_P(Rounds, ReturnWhatAPlayerMayExpect) {
  double returned = 0;
  deal(GetParam(), 100000, "", [&](const std::string& line) {
    const auto place = line.find(" returns ");
    // 9 is the length of " returns ". The number starts right behind it, and stod stops at the
    // first character that no longer belongs to it.
    if (place != std::string::npos) returned = std::stod(line.substr(place + 9));
  });
  EXPECT_GT(returned, 0.85);
  EXPECT_LT(returned, 0.98);
}

// Each line is one round as JSON: what was asked, the answer, the coins and what is still due.
// `isDue` carries the debt of one round to the next, so that a pick or a free game is accepted
// only after a round that owes something.
TEST_P(Rounds, AnswerInTheirFormAndLeaveNothingDue) {
  const Json machine = readJson(GetParam() + "/machine.json"), requests = machine["requests"];
  // For spins and free games: the form in which the machine is asked, and the key under which that
  // form lists its records. Picks are not in here, so only the general checks below hold for them.
  const std::map<std::string, std::pair<std::string, const char*>> lists{
      {"spins", {requests.value("spin", ""), "SP"}}, {"free games", {requests.value("free", ""), "FS"}}};
  bool isDue = false;
  int wrong = 0;
  deal(GetParam(), 2000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line);
    const Json &answer = round["answer"], &due = round["due"];
    const std::string asked = round["asked"];
    // A respin is asked for as a spin too.
    if (asked != "spins" && !isDue) ADD_FAILURE() << "nobody asks for this: " << line;
    // Must follow the check above, which judges this round by what the one before has left due.
    isDue = due["picks"] > 0 || due["respins"] > 0 || due["free"] > 0;
    bool right = answer.contains("BWKD") && round["coins"] >= 0;
    if (const auto list = lists.find(asked); list != lists.end()) {
      const auto& [form, key] = list->second;
      // The form "ex" lists its records, and free games do so in the plain form too. A plain spin
      // is a record itself; wrapped into a list of one, it goes through the same checks.
      const bool hasRecords = form == "ex" || (form.empty() && asked == "free games");
      const Json records = hasRecords ? answer.value(key, Json::array()) : Json::array({answer});
      // A spin has exactly as many records as the machine has "sets", one if the file names none.
      // For free games it is enough that there are some.
      right = right && (asked == "spins" ? records.size() == machine.value("sets", 1u) : !records.empty());
      for (const Json& record : records)
        for (const char* needed : {"DV", "SB", "WL"}) right = right && record.contains(needed);
    }
    // Counts every wrong round but prints only the first three, lest a broken machine flood the
    // log with thousands of lines.
    if (!right && ++wrong < 4) ADD_FAILURE() << line;
  });
  // The dealer has to play a feature to its end, even if it begins with the last of the 2000
  // rounds.
  EXPECT_FALSE(isDue);
}

// The machine's code becomes the end of the test's name. GoogleTest takes only letters, digits and
// underscores there, which binds the names of the folders.
INSTANTIATE_TEST_SUITE_P(Machines, Rounds, testing::ValuesIn(machines()),
                         [](const auto& machine) { return machine.param; });

// ---- beside their dealers: what is paid is what the client finds again ----

// Pays a window by the machine's file, line by line.
class Payer {
 public:
  // The key is made of reels, rows and lines: 5, 3 and 20 give "5x3x20". Its text holds one word
  // for each line, with one digit for each reel that tells the row. A key that lines.json lacks
  // throws here. Symbols whose "pays" is no list, such as those paid by their number, stay out of
  // the table and win nothing on lines.
  explicit Payer(const Json& machine) {
    const auto key = std::to_string(machine["reels"].get<int>()) + "x" +
                     std::to_string(machine["rows"].get<int>()) + "x" +
                     std::to_string(machine["lines"].get<int>());
    std::istringstream words(readJson("lines.json")[key].get<std::string>());
    for (std::string word; words >> word;) shapes_.push_back(word);
    for (const Json& symbol : machine["symbols"])
      if (symbol.value("pays", Json()).is_array())
        table_[symbol["id"]] = symbol["pays"].get<std::vector<int>>();
  }

  // Follows each line from the left for as long as the symbols agree, with 20 standing for any.
  // The first other symbol settles the kind: 20, 7, 7, 3 is a run of three 7s and adds the first
  // number of 7. A line of nothing but 20s is paid as 20, if the table has it. The sum is still to
  // be multiplied by the bet.
  int pays(const std::vector<int>& window) const {
    int sum = 0;
    for (const std::string& shape : shapes_) {
      int kind = 20, run = 0;
      for (; run < static_cast<int>(shape.size()); ++run) {
        // The window lies row by row, and a shape is as long as there are reels. The word "01210"
        // reads at reel 2 the cell 2 * 5 + 2 = 12.
        const int id = window[(shape[run] - '0') * shape.size() + run];
        // Blanks are below 0 and special symbols above 20. Both end a run, even one that has only
        // wild symbols so far.
        if (id < 0 || id > 20 || (id != 20 && kind != 20 && id != kind)) break;
        if (id != 20) kind = id;
      }
      // The length is tested before the table is used, as shorter runs would give a negative
      // index.
      if (const auto pays = table_.find(kind); run >= 3 && pays != table_.end()) sum += pays->second[run - 3];
    }
    return sum;
  }

 private:
  std::vector<std::string> shapes_;
  std::map<int, std::vector<int>> table_;  // by symbol, for runs of 3, 4, 5
};

int count(const std::vector<int>& window, int id) {
  return static_cast<int>(std::count(window.begin(), window.end(), id));
}

// Works out the coins and the free games from the window alone and compares both with what the
// dealer says. What "DV" means depends on the window: a number of games, coins already complete,
// or a multiple of the bet.
TEST(DealtCoins, FollowFromTheTablesOnLines) {
  for (const char* code : {"S001", "S002"}) {
    const Json machine = readJson(std::string(code) + "/machine.json");
    const Payer payer(machine);
    const Json& games = machine["free"]["games"];
    // Runs through all rounds: a round of free games takes one away, and a window that wins games
    // adds them. It must equal what the dealer calls due after each round compared.
    int wrong = 0, left = 0;  // free games
    deal(code, 20000, "--answers", [&](const std::string& line) {
      const Json round = Json::parse(line), &answer = round["answer"];
      if (round["asked"] == "picks") return;
      if (round["asked"] == "free games") --left;
      std::int64_t expected = 0;
      bool right = true;
      // A round of free games can have several windows. A spin is wrapped into a list of one, so
      // that the loop serves both.
      for (const Json& result : answer.contains("FS") ? answer["FS"] : Json::array({answer})) {
        const std::vector<int> window = result["SB"];
        const std::int64_t dividend = result["DV"];
        // 23 helps to win free games only where the machine's file says "with", and only beside at
        // least one 21. Two 21 and one 23 then look up "3" in the table of games.
        const int free = count(window, 21), with = machine["free"].contains("with") ? count(window, 23) : 0;
        if (free && free + with >= 3) {
          right = right && dividend == games[std::to_string(free + with)];
          left += static_cast<int>(dividend);
        } else if (count(window, 23) >= 5) {
          // Five or more 23 are paid in coins: this dividend is not multiplied by the bet, unlike
          // the one from the lines.
          expected += dividend;
        } else if (count(window, 22) < 3) {
          // Windows with three or more 22 get here neither a check of their dividend nor coins, so
          // such a round must show none.
          right = right && dividend == payer.pays(window);
          expected += dividend * round["bet"].get<std::int64_t>();
        }
      }
      right = right && round["due"]["free"] == left;
      if ((!right || round["coins"] != expected) && ++wrong < 4) ADD_FAILURE() << code << ": " << line;
    });
  }
}

// Among spins that bring neither coins nor a pick, about one in eight shall show a special symbol
// on the reels that matter: the first alone, or the first three if a 22 is in the window.
TEST(DealtRounds, LostOnesRaiseHopesWithEveryEighth) {
  int lost = 0, hopeful = 0;
  deal("S009", 20000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line);
    if (round["asked"] != "spins" || round["coins"] != 0 || round["due"]["picks"] != 0) return;
    const std::vector<int> window = round["answer"]["SB"];
    const int reels = count(window, 22) > 0 ? 3 : 1;  // where a special symbol holds the next reel back
    bool holds = false;
    // Five reels in three rows: i % 5 is the reel of cell i. With a 22 in the window, cells 0 to
    // 2, 5 to 7 and 10 to 12 count.
    for (int i = 0; i < 15; ++i) holds |= window[i] > 20 && i % 5 < reels;
    ++lost;
    hopeful += holds;
  });
  EXPECT_NEAR(hopeful / double(lost), 0.125, 0.03);
}

TEST(DealtRounds, NoGameOfCandyForestIsPlayedForNothing) {
  int games = 0;
  deal("S004", 50000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line);
    if (round["asked"] != "picks") return;
    ++games;
    EXPECT_GT(round["coins"], 0) << line;
  });
  // Without this the test would pass on a dealer that never gives a game.
  EXPECT_GT(games, 500);
}

// Free games, cases, and the babies' games on paid spins.
TEST(DealtRounds, NoFeatureEndsWithNothing) {
  // Adds up a feature from round to round. It starts after a round that leaves something due, or
  // at once with "SK" in the answer, and ends with the first round that leaves nothing. The coins
  // of a spin that merely wins free games are not part of it, so they cannot hide an empty
  // feature.
  for (const char* code : {"S005", "S007", "S016", "S038"}) {
    int features = 0, empty = 0;
    bool goesOn = false, isFree = false;
    std::int64_t won = 0;
    deal(code, 5000, "--answers", [&](const std::string& line) {
      const Json round = Json::parse(line), &due = round["due"];
      const bool isFeature = goesOn || round["answer"].contains("SK");
      // `isFree` takes the new value and `wasFree` the old one. Together they find the first free
      // game of a row, where the sum starts again even inside a feature.
      const bool wasFree = std::exchange(isFree, round["asked"] == "free games");
      if (!goesOn || (isFree && !wasFree)) won = 0;  // cases don't pay for their free games
      if (isFeature) won += round["coins"].get<std::int64_t>();
      goesOn = due["picks"] > 0 || due["respins"] > 0 || due["free"] > 0;
      if (!isFeature || goesOn) return;
      ++features;
      empty += won == 0;
    });
    EXPECT_GT(features, 30) << code;
    EXPECT_EQ(empty, 0) << code;
  }
}

// The cases are tried in order: a middle row of one kind found in the table, then points, then
// blanks. A full row of mixed symbols without points is left unchecked.
TEST(DealtCoins, FollowFromTheMiddleRowOfNeonNights) {
  const Json machine = readJson("S037/machine.json");
  std::map<std::vector<int>, int> pays;  // middle rows of one kind
  for (const Json& symbol : machine["symbols"])
    if (symbol.contains("pays")) pays[std::vector<int>(3, symbol["id"])] = symbol["pays"][0];
  int seen = 0;
  deal("S037", 20000, "--answers", [&](const std::string& line) {
    const Json answer = Json::parse(line)["answer"];
    const std::vector<int> window = answer["SB"], row(window.begin() + 3, window.begin() + 6);
    // Of two cells above each other exactly one is blank. An ASSERT here leaves only the callback
    // for this line; the dealing goes on with the next.
    for (int reel = 0; reel < 3; ++reel)  // blanks and symbols take turns on every reel
      for (int i = 0; i < 2; ++i) ASSERT_NE(window[i * 3 + reel] < 0, window[i * 3 + 3 + reel] < 0) << line;
    int points = 0;
    // Ids above 40 carry their points in the number: 41, 43 and 42 make 1 + 3 + 2 = 6, which pays
    // 100 by the list below.
    for (int id : row) points += id > 40 ? id - 40 : 0;
    if (const auto found = pays.find(row); found != pays.end()) {
      ++seen;
      EXPECT_EQ(answer["DV"], found->second) << line;
    } else if (points >= 7) {
      // Seven points or more are told by a number in "WL" that falls as the points rise: 9 gives
      // 100, 8 gives 101 and 7 gives 102.
      EXPECT_EQ(answer["WL"][0], 100 + 9 - points) << line;
    } else if (points) {
      // The points are the index. One or two pay nothing, three pay 2, four 5, five 50 and six
      // 100.
      constexpr int expected[] = {0, 0, 0, 2, 5, 50, 100};
      EXPECT_EQ(answer["DV"], expected[points]) << line;
    } else if (count(row, -1)) {
      EXPECT_EQ(answer["DV"], 0) << line;
    }
  });
  EXPECT_GT(seen, 50);
}

// Three turn a wheel that adds more. In free games they are wild besides.
TEST(DealtCoins, FollowFromTheNumberOfHearts) {
  // The table for hearts is taken by its place, the sixth symbol of the file, and its keys are
  // numbers of hearts. Moving symbols in the file breaks this test.
  const Json machine = readJson("S044/machine.json"), &pays = machine["symbols"][5]["pays"];
  const Payer payer(machine);
  int hearts = 0, turns = 0;
  deal("S044", 20000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line), &answer = round["answer"];
    if (round["asked"] == "picks") {
      ++turns;
      // `hearts` still holds the count of the window before, and the wheel adds to it. Three in
      // the window and two from the wheel are paid by the entry "5" times the bet; from nine on
      // the answer must have "JD" instead.
      hearts += answer["PL"][1].get<int>();
      ASSERT_EQ(answer.contains("JD"), hearts >= 9) << line;
      if (hearts < 9) {
        ASSERT_EQ(answer["PL"][2], pays[std::to_string(hearts)].get<int>() * round["bet"].get<int>()) << line;
      }
      return;
    }
    const bool isFree = round["asked"] == "free games";
    const Json& result = isFree ? answer["FS"][0] : answer;
    std::vector<int> window = result["SB"];
    hearts = count(window, 23);
    // Has to come after the counting. Once the hearts have become 20 for the lines, no 23 is left
    // to count.
    if (isFree) std::replace(window.begin(), window.end(), 23, 20);
    ASSERT_EQ(result["DV"], payer.pays(window)) << line;
    ASSERT_EQ(round["due"]["picks"], hearts >= 3 ? 1 : 0) << line;
  });
  EXPECT_GT(turns, 200);
}

// Coins of one to three pay by their number, and from five on a jackpot, beside the lines. The chosen purse
// multiplies only these.
TEST(DealtCoins, FollowFromThePursesAndTheCoinsInTheWindow) {
  // The multiplier outlives its round: a pick sets it, the free games that follow keep it, and the
  // next paid spin puts it back to 1.
  const Json machine = readJson("S024/machine.json");
  const Payer payer(machine);
  std::int64_t multiplier = 1;
  int jackpots = 0, choices = 0;
  deal("S024", 20000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line), &answer = round["answer"];
    if (round["asked"] == "picks") {
      multiplier = answer["PK"][0]["MT"];
      ASSERT_EQ(answer["PK"][0]["DV"], round["due"]["free"]) << line;
      return;
    }
    if (round["asked"] == "spins") multiplier = 1;
    const std::vector<int> window = answer["SB"];
    const std::int64_t bet = round["bet"], dividend = answer["DV"];
    int coins = 0;
    // Ids above 40 are worth what they exceed it by, and the rest add 0. So 41 and 42 are already
    // three coins.
    for (const int id : window) coins += std::max(0, id - 40);
    const bool isChoice = count(window, 21) == 3;
    choices += isChoice;
    ASSERT_EQ(round["due"]["picks"], isChoice ? 1 : 0) << line;
    // A window with exactly three 21 offers the choice and pays nothing on its lines, whatever
    // they show.
    ASSERT_EQ(dividend, isChoice ? 0 : payer.pays(window)) << line;
    ASSERT_LE(coins, 9) << line;
    const std::int64_t coinsPay = coins >= 3 ? answer["JD"][5].get<std::int64_t>() : 0;
    if (coins == 3 || coins == 4) {
      ASSERT_EQ(coinsPay, machine["coins"][std::to_string(coins)].get<int>() * bet) << line;
    } else if (coins > 4) {
      ++jackpots;
      // The jackpots stand from the greatest down: nine coins take entry 0, five take entry 4. The
      // base is only the least that must be paid.
      ASSERT_GE(coinsPay, machine["jackpots"][9 - coins]["base"].get<int>() * bet) << line;
    }
    ASSERT_EQ(round["coins"], dividend * bet * multiplier + coinsPay) << line;
  });
  EXPECT_GT(choices, 50);
  EXPECT_GT(jackpots, 20);
}

// Keepers stay for the respins that a new 42 brings: a fourth one wins the last jackpot's base, more win the
// others.
TEST(DealtCoins, FollowFromTheNumberOfSymbolsInTheVault) {
  const Json machine = readJson("S041/machine.json");
  std::vector<int> held;
  int respins = 0, jackpots = 0;
  deal("S041", 20000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line), &answer = round["answer"];
    const bool isFree = round["asked"] == "free games";
    const Json& result = answer[isFree ? "FS" : "SP"][0];
    const std::vector<int> window = result["SB"];
    const std::int64_t dividend = result["DV"];
    const auto keepers = [](const std::vector<int>& of) {
      return std::count_if(of.begin(), of.end(), [](int id) { return id > 40; });
    };
    respins += !held.empty();
    // Cells above 40 must stay where they were; all the others may change.
    for (std::size_t i = 0; i < held.size(); ++i) ASSERT_TRUE(held[i] <= 40 || held[i] == window[i]) << line;
    ASSERT_FALSE(isFree && count(window, 43) > 2) << line;

    const bool goesOn = count(window, 42) > count(held, 42);
    // Five keepers or more end the respins, even if the window has brought a new 42.
    ASSERT_EQ(round["due"]["respins"], keepers(window) > 4 ? 0 : goesOn) << line;
    if (keepers(window) > 4) {
      ++jackpots;
      const std::int64_t base = machine["jackpots"][9 - keepers(window)]["base"];
      ASSERT_GE(dividend, base * round["bet"].get<std::int64_t>()) << line;
    } else {
      // The base for the fourth keeper is due only in the round where their number reaches four.
      // When four were held already, it has been paid. Symbols are then paid by their number
      // anywhere in the window, and lines don't matter.
      int pays = keepers(window) == 4 && keepers(held) < 4 ? machine["jackpots"][5]["base"].get<int>() : 0;
      for (const Json& symbol : machine["symbols"])
        if (symbol.contains("pays"))
          pays += symbol["pays"].value(std::to_string(count(window, symbol["id"])), 0);
      ASSERT_EQ(dividend, pays) << line;
    }
    held = goesOn ? window : std::vector<int>{};
  });
  EXPECT_GT(respins, 1000);
  EXPECT_GT(jackpots, 100);
}

// The client changes its animals by the same count of gold buffaloes, and counts the games by what each
// brings.
TEST(DealtGames, TakeOneAnimalAfterTheOtherIntoTheHerd) {
  // Keeps its own count of what the herd has taken in. One game adds at most one animal, even if
  // the gold would be enough for two, and a game without gold adds none.
  const Json herd = readJson("S057/machine.json")["herd"];
  int gold = 0, left = 0, whole = 0;
  std::size_t joined = 0;
  deal("S057", 30000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line), &answer = round["answer"];
    const bool isFree = round["asked"] == "free games";
    const Json& result = answer[isFree ? "FS" : "SP"][0];
    const std::vector<int> window = result["SB"];
    const int found = count(window, 11);
    if (isFree) {
      // A free game uses up itself and adds what it brings: "FC" of 0 lowers the number by one, 5
      // raises it by four.
      left += result["FC"].get<int>() - 1;
    } else {
      ASSERT_EQ(found, 0) << line;
      left = answer["FC"];
      gold = 0, joined = 0;
    }
    ASSERT_EQ(round["due"]["free"], left) << line;
    // Looks at the animals that joined in earlier games. One that joins in this game may still be
    // in its window, so the count goes up only afterwards.
    for (std::size_t i = 0; i < joined; ++i) ASSERT_EQ(count(window, herd[i]["joins"]), 0) << line;
    gold += found;
    if (found && joined < herd.size() && gold >= herd[joined]["gold"]) whole += ++joined == herd.size();
  });
  EXPECT_GT(whole, 10);
}

// Three candies on symbols win a bonus, in free games as soon as so many have been collected. A pick tells
// all spins of one, and in what they may hold the client's games trust it.
TEST(DealtCoins, FollowFromTheBonusThatCandiesWin) {
  // Two halves that alternate: spins and free games collect candies and settle `bonus`, and the
  // pick that follows is checked by the rules of that bonus.
  const Payer payer(readJson("S004/machine.json"));
  // Gives the numbers of the reels as text, "1" for the middle one alone and "02" for both outer
  // ones, or nothing if no reel is wild throughout.
  const auto columns = [](const std::vector<int>& window) {  // that are wild from top to bottom
    std::string wild;
    for (int reel = 0; reel < 3; ++reel)
      if (window[reel] == 20 && window[reel + 3] == 20 && window[reel + 6] == 20)
        wild += std::to_string(reel);
    return wild;
  };
  int collected = 0, bonus = 0;
  std::map<int, int> seen;
  deal("S004", 20000, "--answers", [&](const std::string& line) {
    const Json round = Json::parse(line), &answer = round["answer"];
    const std::int64_t bet = round["bet"];
    if (round["asked"] != "picks") {
      const std::vector<int> window = answer["SB"], candies = answer["CD"];
      const bool isFree = round["asked"] == "free games";
      for (int cell = 0; cell < 9; ++cell) ASSERT_FALSE(candies[cell] && window[cell] < 0) << line;
      ASSERT_FALSE(count(window, 23) && count(candies, 1)) << line;
      ASSERT_FALSE(isFree && count(window, 23) > 2) << line;
      // A paid spin starts from nothing, while free games go on with what earlier ones have left.
      collected = (isFree ? collected : 0) + count(candies, 1);
      bonus = answer["BG"];
      ASSERT_EQ(bonus > 0, collected >= 3) << line;
      ASSERT_EQ(answer["FC"] > 0, bonus == 1) << line;
      ASSERT_EQ(round["due"]["picks"], bonus > 1 ? 1 : 0) << line;
      // Each three are used up by their bonus: two from before and two new ones make four, win,
      // and leave one for the next free game. Candies of a paid spin are never carried over.
      collected = isFree ? collected % 3 : 0;
      return;
    }
    ++seen[bonus];
    const Json &spins = answer["PK"], choices = answer.value("PL", Json::array());
    std::int64_t coins = 0;
    for (const Json& spin : spins) {
      const std::vector<int> window = spin["SB"];
      const std::int64_t dividend = spin["DV"], multiplier = spin["MT"];
      const std::string wild = columns(window);
      coins += dividend * multiplier * bet;
      // In bonus 6 the lines must be empty, as its dividend comes from the choices. In all others
      // the dividend is what the lines pay.
      ASSERT_EQ(payer.pays(window), bonus == 6 ? 0 : dividend) << line;
      ASSERT_EQ(count(window, 20) > 0, bonus >= 3 && bonus <= 5) << line;
      if (bonus == 2) {
        ASSERT_EQ(multiplier > 0, dividend > 0) << line;
      } else if (bonus == 3) {
        ASSERT_EQ(wild, "1") << line;
      } else if (bonus == 5) {
        ASSERT_NE(wild, "") << line;
      } else if (bonus >= 6) {
        // What was won must stand exactly once among the eight choices: the dividend in bonus 6,
        // the multiplier in bonus 7.
        ASSERT_EQ(count(choices, bonus == 6 ? dividend : multiplier), 1) << line;
      }
    }
    ASSERT_EQ(round["coins"], coins) << line;
    // The least and the most spins that a bonus may have. Any bonus outside 2 to 7 makes `at`
    // throw, for bonus 1 is free games and owes no pick.
    static const std::map<int, std::pair<std::size_t, std::size_t>> numbers{
        {2, {5, 7}}, {3, {1, 99}}, {4, {1, 1}}, {5, {4, 4}}, {6, {1, 1}}, {7, {5, 5}}};
    const auto [least, most] = numbers.at(bonus);
    ASSERT_TRUE(spins.size() >= least && spins.size() <= most) << line;
    ASSERT_EQ(choices.size(), bonus >= 6 ? 8 : 0) << line;
  });
  for (int game = 2; game <= 7; ++game) EXPECT_GT(seen[game], 10) << game;
}

}  // namespace

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <set>

#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/MachineGame.h"
#include "machines/S054/S054HoldWild.h"
#include "shell/ApplicationManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/WildLayer.h"

// What holds for every machine of the folder, played by the answers that its package carries. What is special
// in one of them is tested beside this.
namespace tessarine {
namespace {

engine::Json dataOf(const std::string& code) {
  std::ifstream file("content/machines/" + code + "/machine.json");
  return engine::Json::parse(std::string{std::istreambuf_iterator<char>(file), {}});
}

// Those that can be played without a server.
std::vector<std::string> machines() {
  std::vector<std::string> codes;
  for (const auto& folder : std::filesystem::directory_iterator("content/machines")) {
    const engine::Json machine = dataOf(folder.path().filename());
    if (!machine.has("requests") || (machine.has("replays") && machine.at("replays").size() == 0)) continue;
    codes.push_back(folder.path().filename());
  }
  std::sort(codes.begin(), codes.end());
  return codes;
}

std::string withShortWindows(std::string answer) {
  const std::string window = R"("SB":[)";
  for (std::size_t at = 0; (at = answer.find(window, at)) != std::string::npos;) {
    at += window.size();
    answer.replace(at, answer.find(']', at) - at, "1,2,3");
  }
  return answer;
}

// One big picture may stand for a whole reel of wilds in free games; what lies behind it doesn't matter.
bool isCovered(const ReelMachine& set, int reel) {
  bool isWild = slotInfo().IsRemainFreeGames();
  for (int row = 0; row < set.payRows; ++row) isWild &= set.window(row, reel) == SymbolType::Wild;
  return isWild;
}

// The last reels run on, and the sound that has announced them is over.
bool breaksOff(const ReelMachine& set) {
  const auto& channels = SoundManager::Instance().channels;
  return set.isPlayRainbowSound && !set.IsStoppedAllReels() &&
         std::none_of(channels.begin(), channels.end(), [](const engine::SoundChannel& channel) {
           const std::string name = channel.playing() ? engine::soundName(channel.clip()) : "";
           return name.find("rainbow") != name.npos || name.find("EX_STARFORGE") != name.npos;
         });
}

// Sounds that don't end by themselves, from now on.
class Loops {
 public:
  Loops() {
    engine::SoundDevice::listen([this](const engine::SoundDevice::Entry& entry) {
      if (entry.loops) count += entry.operation == "play" ? 1 : -1;
    });
  }
  ~Loops() { engine::SoundDevice::listen({}); }
  Loops(const Loops&) = delete;

  int count = 0;
};

class EveryMachine : public testing::TestWithParam<std::string> {
 protected:
  EveryMachine() {
    myInfo().Chip(1'000'000'000);
    slotInfo().betList.assign(
        3, static_cast<std::uint64_t>(dataOf(GetParam()).at("bets").at(0).asLong()));  // as recorded
    table.slot->ChangeBetting(0);
  }
  ~EveryMachine() override { table.game.expectNoErrors(); }

  // A paid spin and all that follows from it; `look` sees every frame.
  template <class F>
  void playRound(F&& look, float frame = Game::frameTime) {
    const int line = *Slot::JsonDataLine;
    SCOPED_TRACE(fmt::format("line {}", line));
    table.press();
    ASSERT_NE(line, *Slot::JsonDataLine) << "no answer was taken";
    float time = 0, nextHelp = 1;
    for (; !table.isReady(); time += frame) {
      ASSERT_LT(time, 900) << "the round doesn't end";
      table.game.frame(frame);
      look(time);
      if (time < nextHelp) continue;
      table.help();
      ++nextHelp;
    }
  }

  MachineGame table{GetParam(), {}};
};

TEST_P(EveryMachine, PlaysThroughItsAnswersPaysAsTheServerAndLightsWhatPays) {
  constexpr std::uint64_t gift = 1;  // comes with every answer, and is seen before the next spin
  for (int round = 0; round < 100 && !HasFatalFailure(); ++round) {
    if (round == 90) table.visitAgain();
    const auto sets = table.root->all<ReelMachine>(true);
    bool pays = false, lights = false;
    float silence = 0;
    const int first = Slot::dicLocalSymbol->contains(*Slot::JsonDataLine) ? *Slot::JsonDataLine : 0;
    std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet + gift;
    playRound([&](float time) {
      if (time == 0) myInfo().Chip(myInfo().Chip() + gift);
      if (silence == 0 &&
          std::any_of(sets.begin(), sets.end(), [](const auto& set) { return breaksOff(*set); }))
        silence = time;
      pays |= slotInfo().WinTotalPayout > 0;
      if (!pays || lights) return;
      const auto cells = table.root->all<Symbol>(false);
      lights = std::any_of(cells.begin(), cells.end(), [](const auto& cell) { return cell->IsWinSymbol(); });
    });
    EXPECT_EQ(silence, 0) << "line " << *Slot::JsonDataLine - 1;
    EXPECT_EQ(pays, lights) << "line " << *Slot::JsonDataLine - 1;
    for (int line = first; line < *Slot::JsonDataLine; ++line)
      balance += static_cast<std::uint64_t>(Slot::dicLocalSymbol->at(line).at("CH").asLong());
    EXPECT_EQ(myInfo().Chip(), balance) << "line " << first;
  }
}

TEST_P(EveryMachine, LandsEveryWindowAtAnyFrameRateAndAfterAStopAtAnyMoment) {
  const auto sets = table.root->all<ReelMachine>(true);
  std::vector<std::set<int>> turned(sets.size());  // reels; others stand still in this spin
  std::set<std::pair<const ReelMachine*, int>> played;
  int landed = 0;
  const auto shows = [](const ReelMachine& set, int reel, const Grid& symbols, int firstRow,
                        const std::set<int>& above = {}) {
    for (int row = 0; row < set.payRows; ++row) {
      const int symbol = symbols(firstRow + row, reel);
      if (above.contains(symbol)) continue;
      ASSERT_EQ(set.cellAt(row, reel)->Index, symbol)
          << set.object().name() << ", row " << row << ", reel " << reel;
    }
  };
  const auto look = [&] {
    for (std::size_t i = 0; i < sets.size(); ++i) {
      const ReelMachine& set = *sets[i];
      for (int reel = 0; reel < set.reelCols; ++reel) {
        if (set.reels[reel]->isSpinning) turned[i].insert(reel);
      }
      if (turned[i].empty() || !set.IsStoppedAllReels()) continue;
      ++landed;
      for (const int reel : std::exchange(turned[i], {})) {
        if (isCovered(set, reel)) {
          played.erase({&set, reel});
          continue;
        }
        shows(set, reel, set.serverReelStrips, set.firstRow);
        played.emplace(&set, reel);
      }
    }
  };
  const auto heights = [&] {  // of all cells, in their sets; rows that pay may move
    std::vector<float> all;
    for (const auto& set : sets) {
      for (int reel = 0; reel < set->reelCols; ++reel) {
        for (int row = 0; row < set->payRows; ++row)
          all.push_back(set->object().toLocal(set->cellAt(row, reel)->object().worldPosition()).y +
                        static_cast<float>(set->firstRow) * set->cellPitch());
      }
    }
    return all;
  };
  const std::vector<float> places = heights();
  std::set<int> above;  // what a layer over the reels may show in their place
  if (!table.root->all<WildLayer>(true).empty()) above = {SymbolType::Wild};
  if (!table.root->all<S054HoldWild>(true).empty()) above = {10, SymbolType::Wild};
  for (int round = 0; round < 40 && !HasFatalFailure(); ++round) {
    const float moment = static_cast<float>(round / 4) * 0.3f;
    bool stops = round % 4 >= 2;
    playRound(
        [&](float time) {
          look();
          if (!stops || time < moment) return;
          stops = false;
          table.press("StopButton");
        },
        round % 2 == 0 ? 0.1f : 1 / 60.0f);
    for (const auto& [set, reel] : std::exchange(played, {})) {
      shows(*set, reel, set->window, 0, above);  // what pays
    }
    table.game.frame(0.1f);  // a column that shows the result may still settle
    // Some reels bounce to rest a unit beside where they stood at first.
    EXPECT_THAT(heights(), testing::Pointwise(testing::FloatNear(1.01f), places));
  }
  EXPECT_GE(landed, 38);  // the earliest press may land them before they are seen to turn
}

TEST_P(EveryMachine, AWindowThatIsTooShortEndsTheSpin) {
  Slot::GetLocalJsonFile();
  engine::Json& answer = Slot::dicLocalSymbol->at(0);
  answer = engine::Json::parse(withShortWindows(answer.write()));
  for (const bool isRefused : {true, false}) {
    playRound([](float) {});
    EXPECT_EQ(slotInfo().IsResponseError, isRefused);
    if (isRefused) table.game.clearLog();  // it says so
  }
}

TEST_P(EveryMachine, ASpinWithoutAnAnswerTakesNoBetAndTheNextOnePlays) {
  const std::uint64_t balance = myInfo().Chip();
  ApplicationManager::Instance().isOnLine = true;
  table.game.answer("slot_spin", {R"({"EC":5})", 1.5f});
  const Loops loops;
  table.press();
  EXPECT_FALSE(table.isReady());
  ASSERT_TRUE(table.isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), balance);
  for (const auto& reel : table.root->all<Reel>(false))
    EXPECT_FALSE(reel->isSpinning) << reel->object().path();
  table.game.run(0.5f);
  EXPECT_EQ(loops.count, 0) << "the reels are still heard";
  table.game.clearLog();
  table.help();  // closes the message
  ApplicationManager::Instance().isOnLine = false;
  playRound([](float) {});
  EXPECT_FALSE(slotInfo().IsResponseError);
}

TEST_P(EveryMachine, CountsBoughtCoinsAloud) {
  const Loops loops;
  myInfo().Chip(myInfo().Chip() + 5000);
  table.slot->UpdateCredits();
  EXPECT_EQ(loops.count, 1);
  EXPECT_TRUE(table.until([&] { return loops.count == 0; }, 3));
}

INSTANTIATE_TEST_SUITE_P(Machines, EveryMachine, testing::ValuesIn(machines()),
                         [](const auto& machine) { return machine.param; });

}  // namespace
}  // namespace tessarine

/*
 * Feeds damaged server answers to every script's reader and checks that the worst result is a
 * refusal. answerOf() supplies a good answer for a script, Mutator damages it, and the script
 * reads the text and calls back. A message may call back once at most, and not at all if it
 * throws. A second test sends the undamaged answers through the same readers, since damage to an
 * answer that was refused anyway would prove nothing.
 */
#include <chrono>
#include <cstdlib>
#include <gtest/gtest.h>
#include <random>

#include "Game.h"
#include "Screen.h"
#include "protocol/Scripts.h"

namespace tessarine {
namespace {

using engine::Json;

// These three pieces are bare members without braces, so that several answers can be put together
// from them.
constexpr const char* spin =
    R"("CH":998000,"LV":1,"XP":[10,500],"LC":[100],"JD":[5000.0],"JC":[1234.0],"BWKD":0,"WBIT":0,"VLV":0,"VXP":[0,1000],"VLC":[50],"IBWC":0)";
constexpr const char* window = R"("DV":5,"SB":[4,1,0,6,2,3,3,3,7,1,5,0,2,4,6],"WL":[1])";
constexpr const char* hands =
    R"("HL":[{"HD":[110,111,112,113,101],"WP":[1,1,1,1,1],"WK":1,"WC":400,"NM":1,"CM":1}])";

// A good answer of every script.
std::string answerOf(const std::string& script) {
  // Static, so the table is built once although it is asked for each script under each seed. The
  // entries lack the braces and "EC":0, which are added below.
  static const std::map<std::string, std::string> answers{
      {"login.php",
       R"("ID":7,"CK":"c","AK":"a","CH":1000,"LV":1,"XP":[0,500],"MC":5,"NK":"G","VLV":0,"VXP":[0,9],"VID":"[]","DC":[1],"BC":[5],"DB":[1],"SB":[1],"WBL":[1.5],
       "NIP":["a"],"NPE":[1.5],"NIR":[9],"NAI":[0],"NVP":[1],"DII":[1],"DST":[0],"DET":[9999999999],"DIP":["d"],"SII":[1],"SST":[0],"SET":[9999999999],"SIP":["s"],
       "AIP":["i"],"VIP":["v"],"IIP":["b"],"EIP":["1st_offer"],"ETP":[1],"EPO":[1.0],"ECP":[5],"STM":5,"JRLIP":"h","JRLPO":1)"},
      {"facebook_login.php", R"("ID":7,"CK":"c","BC":5,"NK":"n","CH":5,"LV":1)"},
      {"slot_list.php",
       R"("DP":[1,1],"DX":[1,2],"DY":[1,1],"OP":[0,1],"SL":[57,2],"SC":[2,1],"LN":[1,25],"BT":[100,100],"JL":[0,5],"LV":[1,1],"FC":0,"JP":[0,1])"},
      {"slot_select.php", R"("AV":1,"BT":[100],"BL":[1],"JD":[5.0],"JC":[1.0],"PD":[1],"BW":[25,50])"},
      {"recoup_check.php", R"("PIS":"a","PPS":1.5,"PCS":5,"PID":"b","PPD":2.5,"PCD":6)"},
      {"bonus.php", R"("BK":1,"CH":5,"BC":5,"VP":1,"IBWC":1,"WBM":1.5,"BT":5,"VN":1,"VT":1)"},
      {"link_reward.php", R"("CH":5,"LI":"l","LT":"t","RC":5)"},
      {"facebook_friends.php", R"("FB":["F1"],"NK":["n"],"LV":[1],"CH":[5],"FC":[5],"GC":[5],"GT":[5])"},
      {"rank.php",
       R"("KD":1,"MK":1,"MC":5,"RK":[1],"CH":[5],"LV":[1],"FB":["F1"],"FC":[5],"TM":[1],"NK":["n"])"},
      {"player_info.php",
       R"("CH":5,"LV":1,"XP":[1,2],"WC":1,"JP":1,"BG":1,"SP":1,"FC":5,"VLV":0,"VXP":[1,2])"},
      {"inbox_list.php", R"("IB":[1,2],"NK":["a","b"],"IK":[1,3],"IC":[5,6],"IT":[7,8])"},
      {"notice_list.php", R"("NS":[1],"NC":["text"],"NT":[1],"RT":[0],"RN":[5])"},
      {"check_info.php",
       R"("TH":[1],"NK":["n"],"FB":["F1"],"JK":[100],"JW":[5],"SL":[2],"SN":["s"],"JN":[""])"},
      {"purchase.php",
       R"("CH":1600,"BP":0,"PI":["a","b_booster"],"PP":[4.99,1],"PCL":[600,5],"PC":600,"SO":1,"RBT":5,"PMX":4.99,"VLV":0,"VXP":[5,10],"VLC":5,"WB":1,"WBL":[1.5],"IBWC":1)"},
      {"slot_spin.php", std::string(window) + ",\"FC\":0," + spin},
      {"slot_spin.php?ex", R"("SP":[{)" + std::string(window) + R"(,"MT":1,"FS":0}],"FC":0,)" + spin},
      {"slot_spin.php?ex2",
       std::string(window) + R"(,"CD":[1],"BG":1,"FC":1,"DV2":2,"SK":1,"MT":1,"LE":1,"IO":[1],)" + spin},
      {"slot_free_spin.php", R"("FS":[{)" + std::string(window) + R"(}],"CH":5,"BWKD":0,"WBIT":0)"},
      {"slot_free_spin.php?ex", R"("FK":1,"FS":[{)" + std::string(window) + R"(,"MT":1,"FC":1}],"CH":5)"},
      {"slot_free_spin.php?ex2",
       std::string(window) + R"(,"DV2":[1],"CD":[1],"WP":[1],"BG":1,"FC":1,"CH":5,"IO":[{"IC":[1]}])"},
      {"slot_pick.php", R"("DV":[500],"JK":0,"CH":5,"BWKD":1,"WBIT":0)"},
      {"slot_pick.php?ex", R"("DV":[500],"PK":[1],"CH":5)"},
      {"slot_pick.php?ex2", R"("PK":[{)" + std::string(window) + R"(,"MT":1}],"PL":[5],"CH":5)"},
      {"Table_Game/Poker/deal.php",
       std::string(hands) +
           R"(,"CH":5,"LV":1,"XP":[1,2],"LC":[],"VLV":0,"VXP":[1,2],"VLC":[],"JC":5,"IBWC":0)"},
      {"Table_Game/Poker/draw.php", std::string(hands) + R"(,"CH":5)"},
  };
  // A script without an entry gets a small general body. If that is not enough for a new script,
  // GoodAnswersAreHeard fails and an entry is needed here.
  const auto found = answers.find(script);
  return R"({"EC":0,)" + (found == answers.end() ? R"("CH":5,"FL":["a"],"FC":[5],"IN":1)" : found->second) +
         "}";
}

// Spoils a document: a member gone, a value of another kind or size, a text cut or with a strange byte.
class Mutator {
 public:
  // The seed alone decides the damage. One Mutator serves all scripts of a round, so to see a
  // failure again the round must be run with that seed from its first script.
  explicit Mutator(std::uint32_t seed) : random_(seed) {}
  // One to three changes are made in the tree, where the result is still proper JSON. After that
  // the text itself is cut in one case of eight and gets a random byte in one of eight, which a
  // tree could not express.
  std::string operator()(const std::string& answer) {
    Json tree = Json::parse(answer);
    for (int changes = 1 + below(3); changes > 0; --changes) spoil(tree);
    std::string text = tree.write();
    // The new length is below the old one, so at least one character goes. It can be 0, which is
    // why the next step looks for an empty text.
    if (below(8) == 0) text.resize(below(static_cast<int>(text.size())));
    if (below(8) == 0 && !text.empty())
      text[below(static_cast<int>(text.size()))] = static_cast<char>(below(256));
    return text;
  }
  // Gives 0 to bound - 1, and 0 for a bound below 1, so an empty text or list causes no division
  // by zero. The plain remainder is used because the standard fixes the numbers of mt19937 but not
  // those of its distributions.
  int below(int bound) {
    return static_cast<int>(random_() % static_cast<std::uint32_t>(std::max(bound, 1)));
  }

 private:
  // Walks down to a random place. An object is entered in five cases of six and an array in two of
  // three; otherwise, and for plain values, the node itself is replaced. So the whole document can
  // turn into a single number, and a later change then replaces that number.
  void spoil(Json& node) {
    if (node.kind() == Json::Kind::Object && node.size() > 0 && below(6) != 0) {
      // The key is copied, so it does not depend on the member that may be removed next.
      const std::string key = node.members()[below(node.size())].first;
      return below(5) == 0 ? void(node.remove(key)) : spoil(node[key]);
    }
    if (node.kind() == Json::Kind::Array && node.size() > 0 && below(3) != 0) {
      // The entries are changed in a copy, from which the array is then built anew. A cut leaves
      // fewer entries than before, perhaps none, so lists that belong together get different
      // lengths.
      Json::Array entries = node.entries();
      spoil(entries[below(node.size())]);
      if (below(3) == 0) entries.resize(below(node.size()));
      node = Json::array(std::move(entries));
      return;
    }
    // Values at the edges of what a field can hold: the largest 32-bit number, the largest
    // unsigned 64-bit one, a double far beyond both, numbers written as text, a byte sequence that
    // is not valid UTF-8, and a very long string.
    static const std::vector<Json> odd{nullptr,
                                       true,
                                       -1,
                                       0,
                                       2147483647,
                                       std::int64_t{-9223372036854775807},
                                       std::uint64_t{18446744073709551615u},
                                       1e300,
                                       -2.5,
                                       0.5,
                                       "",
                                       "-5",
                                       "F",
                                       "\xed\xa0\x80",
                                       std::string(5000, 'x'),
                                       Json::array(),
                                       Json::object(),
                                       Json::array({1, "a", nullptr}),
                                       -301,
                                       -207};
    node = odd[below(static_cast<int>(odd.size()))];
  }
  std::mt19937 random_;
};

// Runs for a second, or for as long as BROKEN_ANSWERS_SECONDS says.
TEST(BrokenAnswers, NoneDoesMoreHarmThanAFailure) {
  // A text that is not a number counts as 0 in atoi. The loop then ends before its first round and
  // the test passes with no answers tried.
  const char* wanted = std::getenv("BROKEN_ANSWERS_SECONDS");
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(wanted ? std::atoi(wanted) : 1);
  long count = 0;
  // The clock is read between seeds only, so a round that has begun goes through all scripts. Each
  // seed gets a new game and screen, and damage does not carry over to the next.
  for (std::uint32_t seed = 1; std::chrono::steady_clock::now() < end; ++seed) {
    Game game;
    Screen screen;
    Mutator mutate(seed);
    for (const Script& script : Script::all()) {
      const std::string answer = mutate(answerOf(script.name));
      // The trace is cut at 2000 characters, since one of the odd values alone is 5000 long.
      SCOPED_TRACE(std::string(script.name) + " seed " + std::to_string(seed) + ": " +
                   answer.substr(0, 2000));
      int heard = 0;
      try {
        // A script may give no message at all, and then there is nobody to call.
        if (const auto message = script.read(answer)) {
          message->OnResponse([&](IWebResponse&) { ++heard; }, [&](const std::string&) { ++heard; });
          EXPECT_LE(heard, 1);
        }
      } catch (const std::exception&) {
        // A caller that has already heard an outcome would otherwise get a second one when the
        // exception is turned into an error.
        EXPECT_EQ(heard, 0) << "a failure must not follow a callback";
      }
      ++count;
    }
    // Seeds 16, 32 and so on also let the game run on with whatever the damaged answers left in
    // it.
    if (seed % 16 == 0) game.run(1);
    // Stops at the first bad seed, so the report is about one round.
    if (HasFailure()) break;
  }
  RecordProperty("answers", std::to_string(count));
  std::printf("%ld broken answers\n", count);
}

// The same table proves that the good ones pass.
TEST(BrokenAnswers, GoodAnswersAreHeard) {
  Game game;
  Screen screen;
  for (const Script& script : Script::all()) {
    bool heard = false;
    // The message is used without a check, as a good answer must give one. An error callback fails
    // the test with the script's name and the error.
    script.read(answerOf(script.name))
        ->OnResponse([&](IWebResponse&) { heard = true; },
                     [&](const std::string& error) { ADD_FAILURE() << script.name << " " << error; });
    EXPECT_TRUE(heard) << script.name;
  }
}

}  // namespace
}  // namespace tessarine

// Reward links, and all else that the phone's side says.
#include "engine/Json.h"

#include "foundation/DataManager.h"
#include "rewards/LinkProcess.h"
#include "rewards/ProcDeepLink.h"
#include "rewards/ProcReward.h"
#include "shell/Lobby.h"
#include "shell/UIPopup.h"

namespace tessarine {
namespace {

// Passes messages to the gp object as the phone's side would and checks which reward claim, if
// any, comes out of ProcReward. say() delivers a message and claimed() takes the next claim out
// and flattens it to text, so each case starts with nothing waiting. The last test begins at the
// other end, with the server's answer to a claim, and follows it to the modal and the chips.
class LinkTest : public LobbyTest {
 protected:
  LinkTest() {
    enter();
    ProcReward::Init();
  }
  // "type token seq" of the next claim.
  static std::string claimed() {
    const auto claim = ProcReward::GetEvent();
    if (!claim) return "none";
    const engine::Json link = engine::Json::parse(*claim);
    std::string text = link.at("Type").asText() + " " + link.at("LinkToken").asText();
    // Seq is optional and left out of the text when the claim has none.
    if (link.has("Seq")) text += " " + link.at("Seq").asText();
    return text;
  }
  static void say(const char* message, const engine::Value& value) { info_obj::gp->call(message, value); }
};

TEST_F(LinkTest, ALinkIsFoundInWhateverIsOpened) {
  // A value ends at "?", "$" or a second "=", and the later of two Types counts. Names must match
  // in case, and an address stuck to the first name hides it, so that link gives no claim.
  const std::pair<const char*, const char*> cases[] = {
      {"Type=fan&LinkToken=a1", "fan a1"},
      {"$x=1&https://a?b=c&&word&Type=fan&LinkToken=a1?more=$2&Seq=7$x", "fan a1 7"},
      {"Type=x&Type=fan&LinkToken=a1=b", "fan a1"},
      {"https://shop.example/?Type=fan&LinkToken=a1", "none"},
      {"type=fan&LinkToken=a1", "none"},
      {"=&=&Type", "none"},
      {"", "none"},
  };
  for (const auto& [query, claim] : cases) {
    say("UniLink", query);
    EXPECT_EQ(claimed(), claim) << query;
  }
}

TEST_F(LinkTest, NothingThePhoneSaysHarms) {
  // Two or three strings make a claim, and a null in third place counts as left out. Other
  // lengths, numbers, an object or broken JSON give none.
  const std::pair<const char*, const char*> cases[] = {
      {R"(["fan","a1"])", "fan a1"},
      {R"(["fan","a1","2"])", "fan a1 2"},
      {R"(["fan","a1",null])", "fan a1"},
      {R"(["a","b","c","d"])", "none"},
      {R"([1,2])", "none"},
      {R"({"a":1,"b":2})", "none"},
      {"[[", "none"},
  };
  for (const auto& [json, claim] : cases) {
    say("RealLink", json);
    EXPECT_EQ(claimed(), claim) << json;
  }
  // Incomplete or ill-typed commands have no check of their own: it is enough that call() returns.
  for (const char* json :
       {"", "{", "[]", R"({"cmd":7})", R"({"cmd":"purchase"})", R"({"cmd":"purchase","state":"success"})"})
    say("Command", json);
  // Drops whatever the bad commands logged, so the line expected next comes from the good one.
  game.clearLog();
  say("Command", R"({"cmd":"purchase","state":"purchasing"})");
  game.expectLog("EventPurchasing = null");
  // A number is taken as a truth value here, and the start time below is kept as it came, even
  // when it is no time.
  say("is_full", 1);
  EXPECT_TRUE(*info_game::is_full);
  say("SetAppStartTime", "noon");
  EXPECT_EQ(*info_game::start_time, "noon");
}

TEST_F(LinkTest, ThePlayerHearsWhatALinkBrings) {
  const struct {
    const char* type;
    std::uint64_t coins;
    const char* text;
  } cases[] = {
      {"fan", 1500, "TOTAL OF \n 1,500\n CLICK BONUS\n RECEIVED!"},
      {"free_coin_bonus", 1500, "1,500\nFree Coins Received!"},
      {"free_coin_bonus", 0, ""},
      {"unavailable", 0, "All 5 bonuses had been \n claimed already"},
  };
  for (const auto& [type, coins, text] : cases) {
    DataManager::Instance().Linktype = type;
    WebLinkReward::Response answer;
    answer.RC = coins;
    const std::uint64_t before = myInfo().Chip();
    LinkProcess::OnLinkUrlResponse(answer);
    game.run(0.5f);
    // An empty text stands for no modal at all: a free_coin_bonus of 0 coins is passed over in
    // silence.
    EXPECT_EQ(info_obj::pn_modal->active(), *text != 0);
    // The coins wait until the modal is confirmed, and its button adds exactly RC.
    EXPECT_EQ(myInfo().Chip(), before);
    if (*text == 0) continue;
    EXPECT_EQ(gui().uiPopup->textDesc->text, text);
    press("First", *info_obj::pn_modal);
    EXPECT_FALSE(info_obj::pn_modal->active());
    EXPECT_EQ(myInfo().Chip(), before + coins);
  }
}

}  // namespace
}  // namespace tessarine

// Server types, the operators' balance file, versions.
#include "Game.h"
#include "foundation/Config.h"
#include "foundation/Deployment.h"
#include "foundation/ProcUtil.h"
#include "foundation/VersionSetter.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"

namespace tessarine {
namespace {

// Gives the tests a client at version 1.9.9 and two known server addresses. The version is set
// before the first frame runs, so whatever the component does in that frame already sees it.
class SettingsTest : public ::testing::Test {
 protected:
  SettingsTest() {
    engine::Object::create("version")->add<VersionSetter>()->version = "1.9.9";
    game.frame();
    Deployment::set("game.live", "https://live/");
    Deployment::set("game.qa", "https://qa/");
  }
  Game game;
};

// The first use of Config creates it with LOCAL_DEV and logs that. Under the two QA types the
// address is worked out anew at each call, so changing the type moves the same run from DEV to
// LIVE.
TEST_F(SettingsTest, TheGameServerIsFixedAtFirstUseButForQa) {
  EXPECT_EQ(Config::a().urlType, UrlType::LOCAL_DEV);
  game.expectLog("Create SettingData");
  Config::a().urlType = UrlType::LOCAL_QA_DEV;
  EXPECT_EQ(Config::API_URL(), "https://qa/DEV");
  Config::a().urlType = UrlType::LOCAL_QA_LIVE;
  EXPECT_EQ(Config::API_URL(), "https://qa/LIVE");
  EXPECT_TRUE(Config::Inside_Server());
}

// The address found at the first call is kept, so the later change to AWS_BETA has no effect on
// it.
TEST_F(SettingsTest, ALiveClientKeepsItsServerWhenTheTypeChanges) {
  Config::a().urlType = UrlType::AWS_LIVE;
  EXPECT_EQ(Config::API_URL(), "https://live/Live");
  Config::a().urlType = UrlType::AWS_BETA;
  EXPECT_EQ(Config::API_URL(), "https://live/Live");
}

// The parts compare as numbers from left to right: 1.10.0 is above 1.9.9 because 10 > 9, though as
// text it would sort below. Anything but three numeric parts is neither high, low nor same.
TEST_F(SettingsTest, VersionsCompareAsNumbers) {
  const struct {
    const char* version;
    bool high, low, same;
  } cases[] = {
      {"1.10.0", true, false, false},   {"1.9.10", true, false, false},  {"1.9.9", false, false, true},
      {"1.9.8", false, true, false},    {"0.10.10", false, true, false}, {"2.0", false, false, false},
      {"2.0.0.0", false, false, false}, {"2.x.0", false, false, false},  {"", false, false, false}};
  for (const auto& [version, high, low, same] : cases) {
    EXPECT_EQ(ProcUtil::IsVersionHigh(version), high) << version;
    EXPECT_EQ(ProcUtil::IsVersionLow(version), low) << version;
    EXPECT_EQ(ProcUtil::IsVersionSame(version), same) << version;
  }
}

// ForceAndroid equals the fixture's version, one number is written as a string, and there are
// eleven product ids.
constexpr const char* file =
    R"({"ForceAndroid":"1.9.9","prevent_feed_lv_up":[10,20],"num_spin_product_popup":"20",
  "product_ids":["a","b","c","d","e","f","g","h","i","j","k"],"attribution_ads_event_name":"ad",
  "server_check":["1","2","3"],"freebies":[true,false,true,5,-6.5]})";

// Eleven ids make two groups, the second holding just "k", so a group takes ten. A file without
// the other keys, or one that isn't an object, throws.
TEST_F(SettingsTest, TheBalanceFileIsTakenOverWhole) {
  EXPECT_FALSE(info_balance::Init(file)) << "in-house clients are never forced";
  EXPECT_EQ(*info_game::num_spin_product_popup, 20);
  ASSERT_EQ(info_balance::arrProductIds->size(), 2u);
  EXPECT_EQ((*info_balance::arrProductIds)[1], std::vector<std::string>{"k"});
  EXPECT_TRUE(info_balance::arrServerCheck->empty()) << "too short for a maintenance window";
  EXPECT_EQ(*info_balance::info_freebies, (std::array{true, false, true}));
  EXPECT_EQ(*info_balance::freebies_y, -6.5f);
  EXPECT_TRUE(info_balance::IsPreventLvUp(20));
  EXPECT_FALSE(info_balance::IsPreventLvUp(21));
  EXPECT_THROW(info_balance::Init(R"({"num_spin_product_popup":1})"), engine::JsonError);
  EXPECT_THROW(info_balance::Init("[]"), engine::JsonError);
}

// A live client named by ForceAndroid gets true and the rest isn't marked as loaded. Once
// is_force_beta is set, the same file loads normally, which keeps the switch from repeating
// forever.
TEST_F(SettingsTest, AForcedVersionSwitchesOnce) {
  Config::a().urlType = UrlType::AWS_LIVE;
  EXPECT_TRUE(info_balance::Init(file));
  EXPECT_FALSE(*info_balance::is_load);
  info_game::is_force_beta = true;
  EXPECT_FALSE(info_balance::Init(file)) << "the beta file may name this version too";
  EXPECT_TRUE(*info_balance::is_load);
}

// It takes both the marker and the call, in that order; SetUser takes the right back while the
// marker is still there.
TEST_F(SettingsTest, OnlyTheMarkerMakesADeveloper) {
  ProcUtil::SetDevelopper();
  EXPECT_FALSE(ProcUtil::IsDeveloper()) << "there is no marker";
  Deployment::set("developer", "marker");
  EXPECT_FALSE(ProcUtil::IsDeveloper());
  ProcUtil::SetDevelopper();
  EXPECT_TRUE(ProcUtil::IsDeveloper());
  ProcUtil::SetUser();
  EXPECT_FALSE(ProcUtil::IsDeveloper());
}

TEST(ErrorPage, IsToldFromData) {
  EXPECT_TRUE(ProcUtil::IsErrorRespons(""));
  EXPECT_TRUE(ProcUtil::IsErrorRespons("<HTML lang=\"en\"><body>login</body></HTML>"));
  EXPECT_FALSE(ProcUtil::IsErrorRespons(R"({"note":"<html"})"));
}

}  // namespace
}  // namespace tessarine

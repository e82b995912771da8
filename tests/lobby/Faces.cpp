/*
 * Checks how pictures of friends are fetched, kept in memory and on disk, and put on an image.
 * Insert() asks for an id, Process() does the work step by step, and GetSprite() gives the picture
 * once it is there; an AwaitedFace has to be stepped to pass it on to its image. No lobby runs
 * here, so the fixture's run() drives the network and the service itself. The last test loads by
 * address instead, through answers scripted in the game.
 */
#include "engine/Clock.h"
#include "engine/Storage.h"

#include "Game.h"
#include "foundation/ProcUtil.h"
#include "lobby/SocialNetwork.h"
#include "lobby/social/AssetLoader.h"
#include "lobby/social/AwaitedFace.h"
#include "lobby/social/ProcFacebookPic.h"

namespace tessarine {
namespace {

class FacesTest : public ::testing::Test {
 protected:
  int asked(const std::string& id) const {
    const auto& calls = network->calls;
    return static_cast<int>(std::count_if(calls.begin(), calls.end(), [&](const auto& call) {
      return call.what.starts_with("graph " + id + "/picture");
    }));
  }
  // Each round moves the clock, then the network, then the service, so an answer can be used in
  // the round that brings it. One second takes four rounds.
  void run(float seconds) {  // the service alone
    for (float time = 0; time < seconds; time += 0.25f) {
      game.frame(0.25f);
      network->step();
      ProcFacebookPic::Process();
    }
  }

  FacesTest() { game.stage(); }
  // Declared before the network, so the game is built first and destroyed last.
  Game game;
  std::shared_ptr<SocialNetwork> network = SocialNetwork::use();
};

TEST_F(FacesTest, APictureIsFetchedOnceAndKeptForAWeek) {
  ProcFacebookPic::Init();
  for (const char* id : {"100001", "100001", "", "../100002"}) ProcFacebookPic::Insert(id);
  run(1);
  ASSERT_TRUE(ProcFacebookPic::GetSprite("100001"));
  EXPECT_EQ(ProcFacebookPic::GetSprite("100001")->size.x, 200);
  // After this time the picture is gone from memory but not from disk, so the next Insert() brings
  // it back without a second request.
  run(ProcFacebookPic::TIME_CACHE);
  EXPECT_FALSE(ProcFacebookPic::GetSprite("100001"));
  ProcFacebookPic::Insert("100001");
  run(0.5f);
  EXPECT_TRUE(ProcFacebookPic::GetSprite("100001")) << "from the file";
  EXPECT_EQ(asked("100001"), 1);
  EXPECT_EQ(asked("../100002"), 0) << "an id that is no name for a file is not asked for";

  // A file that the index does not list is removed by Init(), while the listed one stays.
  engine::Files::write("cache/facebook/stranger", "x");
  ProcFacebookPic::Init();
  EXPECT_EQ(ProcUtil::GetListCacheFolder("facebook"), std::vector<std::string>{"100001"});
  // An age of exactly TIME_EXPIRE already counts as too old: file and index entry both go.
  const std::string old = std::to_string(ProcUtil::GetUnixTimeUtc() - ProcFacebookPic::TIME_EXPIRE);
  engine::Files::write("fb_pics.dat", R"([["100001",")" + old + R"("]])");
  ProcFacebookPic::Init();
  EXPECT_TRUE(ProcUtil::GetListCacheFolder("facebook").empty());
  EXPECT_EQ(engine::Files::read("fb_pics.dat"), "[]");
}

TEST_F(FacesTest, ASilentNetworkHoldsNobodyElseUp) {
  ProcFacebookPic::Init();
  // The two prepared answers are meant for 100003 and 100004, in the order of asking; 100005 must
  // get its picture all the same.
  network->next(SocialNetwork::Answer::Silence);
  network->next(SocialNetwork::Answer::Fail);
  const auto image = engine::Object::create("Image")->add<engine::Image>();
  AwaitedFace face;
  face.ask("100003", image);
  for (const char* id : {"100004", "100005"}) ProcFacebookPic::Insert(id);
  run(AwaitedFace::patience);
  // Once its patience is over the face is due even without a picture, so whoever waits for it can
  // go on.
  face.step();
  EXPECT_TRUE(face.isDue());
  run(ProcFacebookPic::TIME_ANSWER + 1);
  EXPECT_TRUE(ProcFacebookPic::GetSprite("100005"));
  EXPECT_FALSE(image->picture);
  ProcFacebookPic::Insert("100003");
  run(1);
  face.step();
  EXPECT_TRUE(image->picture) << "late, but it comes";
  EXPECT_FALSE(face.isDue());
}

TEST_F(FacesTest, APictureByAddressComesOrLeavesTheOldOne) {
  const auto texture = engine::Texture::blank(20, 30);
  const struct {
    const char *told, *picture;
    bool comes;
  } cases[] = {{R"({"data":{"url":"https://faces.test/a.png"}})", "", true},
               {R"({"data":{"url":"https://faces.test/a.png"}})", "no picture", false},
               {R"({"data":{}})", "", false},
               {"<html>", "", false}};
  for (const auto& [told, picture, comes] : cases) {
    const auto image = engine::Object::create("Image")->add<engine::Image>();
    // Answers of the case before would otherwise still be there for the same addresses.
    for (const char* part : {"network.test", "faces.test"}) game.forget(part);
    game.answer("network.test", {told});
    game.answer("faces.test", {*picture ? picture : texture->toPng()});
    const auto loading =
        image->run(AssetLoader::LoadImageFromURL("https://network.test/7/picture?x=1", image));
    game.run(1);
    // The loading has to end by itself in the failing cases too.
    EXPECT_FALSE(loading.running());
    EXPECT_EQ(image->picture != nullptr, comes) << told << picture;
  }
}

}  // namespace
}  // namespace tessarine

/*
 * Checks how pictures named by a downloaded list are fetched, stored, decoded and cleared away.
 * Most tests go through init, which serves a list, starts the cache and steps it until the list is
 * read. A load or download call then queues a fetch, and run moves it on by calling Process after
 * each frame. Results show in the sprites, the stored files and the number of requests sent, with
 * failures limited by a count of tries.
 */
#include "engine/Draw.h"
#include "engine/Storage.h"

#include "Game.h"
#include "foundation/Deployment.h"
#include "foundation/ProcCacheImg.h"

namespace tessarine {
namespace {

std::string png(int size) {
  return engine::Texture::blank(size, size)->toPng();
}

class ImageCacheTest : public ::testing::Test {
 protected:
  ImageCacheTest() { Deployment::set("content", "https://content/"); }
  // A slot row is an id followed by its paths for types 0, 1 and 2; a loading row is an id and one
  // path; an etc row is a key and one path.
  void init(const std::string& list = R"({"slot":[[2,"slot/1x1/a.png","slot/1x2/a.png","slot/2x1/a.png"]],)"
                                      R"("loading":[[2,"load/a.png"]],"etc":[["key","etc/b.png"]]})") {
    // The earlier answer is dropped so that a test can call init again with a list of its own.
    game.forget("info_cache2_qa.json");
    game.answer("info_cache2_qa.json", {list});
    ProcCacheImg::Init();
    run(3);
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) {
      game.frame();
      ProcCacheImg::Process();
    }
  }
  Game game;
};

TEST_F(ImageCacheTest, ABannerAskedForBeforeItsFileArrivesAppearsByItself) {
  ProcCacheImg::Init();
  // HaveNoCache is true when nothing is left to fetch. It is still false here because the list
  // itself is on its way.
  EXPECT_FALSE(ProcCacheImg::HaveNoCache());
  init();
  EXPECT_TRUE(ProcCacheImg::HaveNoCache());
  // The answer takes half a second, so the two frames below are too few and the eight after them
  // are enough.
  game.answer("data/slot/1x1/a.png", {png(16), 0.5f});
  const std::string name = ProcCacheImg::LoadSlotBannerImg(2, ProcCacheImg::TYPE_SLOT_1X1);
  run(2);
  EXPECT_FALSE(ProcCacheImg::GetSprite(name));
  EXPECT_FALSE(ProcCacheImg::HaveNoCache());
  run(8);
  ASSERT_TRUE(ProcCacheImg::GetSprite(name));
  EXPECT_EQ(ProcCacheImg::GetSprite(name)->size, (engine::Vec2{16, 16}));
  // Type 3 lies past the three paths of a row and id 7 is not in the list; both give an empty
  // name.
  EXPECT_EQ(ProcCacheImg::LoadSlotBannerImg(2, 3), "");
  EXPECT_EQ(ProcCacheImg::LoadSlotBannerImg(7, 0), "");
}

TEST_F(ImageCacheTest, TheLobbysBannersAreReadOnce) {
  init();
  game.answer("data/slot/1x1/a.png", {"", 0, "404 Not Found"});
  ProcCacheImg::DownSlotBannerImg(2, 0);
  run(20);
  // One request and three retries, after which the picture is given up until somebody asks again.
  EXPECT_EQ(game.countRequests("data/slot/1x1/a.png"), 4);
  EXPECT_FALSE(ProcCacheImg::LoadSlotBannerImgDirect(2, 0));
  game.forget("data/slot/1x1/a.png");
  game.answer("data/slot/1x1/a.png", {png(16)});
  ProcCacheImg::LoadSlotBannerImg(2, 0);  // as a tile does
  run(5);
  const engine::Picture read = ProcCacheImg::LoadSlotBannerImgDirect(2, 0);
  ASSERT_TRUE(read);
  // The same picture object comes back, so the file isn't decoded a second time.
  EXPECT_EQ(ProcCacheImg::LoadSlotBannerImgDirect(2, 0), read);
}

TEST_F(ImageCacheTest, StoredPicturesStayWhileTheListNamesThem) {
  engine::Files::write("cache/load/a.png", png(16));
  engine::Files::write("cache/load/old.png", png(16));
  engine::Files::write("cache/facebook/x.png", png(16));
  init();
  EXPECT_TRUE(ProcCacheImg::HaveSlotLoadingImg(2));
  EXPECT_TRUE(ProcCacheImg::LoadSlotLoadingImg(2));
  // Reading the list sweeps files it doesn't name, but the facebook folder is left alone although
  // no row mentions it.
  EXPECT_FALSE(engine::Files::exists("cache/load/old.png"));
  EXPECT_TRUE(engine::Files::exists("cache/facebook/x.png"));
  ProcCacheImg::DownSlotLoadingImg(2);
  run(2);
  EXPECT_EQ(game.countRequests("data/"), 0);
}

TEST_F(ImageCacheTest, ALoadingPictureThatWasMissingIsFetchedAndNotHeld) {
  init();
  game.answer("data/load/a.png", {png(16)});
  // The call comes back empty but starts the fetch, so the same call succeeds five frames later.
  EXPECT_FALSE(ProcCacheImg::LoadSlotLoadingImg(2));
  run(5);
  EXPECT_TRUE(ProcCacheImg::LoadSlotLoadingImg(2));
  EXPECT_FALSE(ProcCacheImg::GetSprite("load/a.png")) << "each machine's would stay for the whole run";
}

TEST_F(ImageCacheTest, EveryKindOfFailureIsTriedFourTimes) {
  for (const Game::Answer& failure : {Game::Answer{""}, Game::Answer{"", 0, "404 Not Found"}}) {
    init();
    game.forget("data/etc/b.png");
    game.answer("data/etc/b.png", failure);
    // The requests of the first round still count in the second, so the test compares differences.
    const int before = game.countRequests("data/etc/b.png");
    ProcCacheImg::DownEtc("key");
    // Asking twice for one key must not double the tries: both calls share the four.
    ProcCacheImg::DownEtc("key");
    run(12);
    EXPECT_EQ(game.countRequests("data/etc/b.png") - before, 4);
    EXPECT_TRUE(ProcCacheImg::HaveNoCache());
    EXPECT_FALSE(ProcCacheImg::HaveFileEtc("key"));
  }
}

TEST_F(ImageCacheTest, APictureThatCantBeDecodedIsFetchedAFewTimesOnly) {
  init();
  game.answer("data/load/a.png", {"no picture"});
  ProcCacheImg::DownSlotLoadingImg(2);
  run(3);
  for (int i = 0; i < 10; ++i) {
    EXPECT_FALSE(ProcCacheImg::LoadSlotLoadingImg(2));
    run(3);
  }
  // One request comes from the explicit download. The ten failed loads may cause four more between
  // them, or a bad file would be fetched for as long as a screen asks.
  EXPECT_EQ(game.countRequests("data/load/a.png"), 1 + 4);
  EXPECT_TRUE(ProcCacheImg::HaveNoCache());
}

TEST_F(ImageCacheTest, ABrokenListKeepsWhatWasReadAndJudgesNoFile) {
  engine::Files::write("cache/load/old.png", png(16));
  // The second slot row repeats id 2 and reading stops there. The first row stays usable, the
  // loading rows are not reached, and no stored file is deleted on the word of half a list.
  init(R"({"slot":[[2,"slot/1x1/a.png","b","c"],[2,"d","e","f"]],"loading":[[2,"load/a.png"]],"etc":[]})");
  game.expectLog("the picture list is damaged");
  EXPECT_EQ(ProcCacheImg::LoadSlotBannerImg(2, 0), "slot/1x1/a.png");
  EXPECT_FALSE(ProcCacheImg::HaveSlotLoadingImg(2));
  EXPECT_TRUE(engine::Files::exists("cache/load/old.png"));
}

}  // namespace
}  // namespace tessarine

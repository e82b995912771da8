/*
 * Packs small content folders written by the tests and checks the result by loading it with the
 * engine. The fixture lays down a minimal folder, pack() runs the packer over it and keeps what it
 * printed, and bundles() lists the machine packages that came out. Tests change a file and pack
 * again to see what is rebuilt, what keeps its name and what is refused. Content, output and the
 * dealer script live in one folder that is removed at the end.
 */
#include "pack/Packer.h"

#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

#include "engine/Draw.h"
#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Template.h"
#include "engine/Ui.h"

namespace fs = std::filesystem;

namespace tessarine {
namespace {

// A content folder of its own, packed beside it.
class PackerTest : public testing::Test {
 protected:
  PackerTest() {
    // Clears what an earlier run with the same process number may have left behind.
    fs::remove_all(folder);
    // S002 has a main colour of its own, green, where the common one is red. The colour of the box
    // therefore tells which palette a package was drawn with.
    write("art/palettes.json",
          R"({"common": {"main": "#ff0000"}, "shell": {}, "S002": {"main": "#00ff00"}})");
    write("art/variants.json", "{}");
    write("art/box.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10" data-border="3">)"
                         R"(<rect width="20" height="10" fill="{{main}}"/></svg>)");
    write("sounds/se_ping.snd", "voice bell sine\nplay bell C5:.1\n");
  }
  ~PackerTest() override { fs::remove_all(folder); }

  void write(const std::string& name, const std::string& text) {
    fs::create_directories((folder / "content" / name).parent_path());
    std::ofstream(folder / "content" / name) << text;
  }
  // Returns the packer's status and leaves its messages in said, replaced at each call. Without a
  // server nobody is given to deal answers.
  int pack(const fs::path& server = {}) {
    testing::internal::CaptureStderr();
    const int status = Packer({folder / "content", folder / "out", server}).run();
    said = testing::internal::GetCapturedStderr();
    return status;
  }
  std::vector<std::string> bundles() const {
    std::vector<std::string> found;
    // Throws if the folder doesn't exist, so it is for use after a pack that made a machine's
    // package.
    for (const auto& entry : fs::recursive_directory_iterator(folder / "out/server/bundle/aos")) {
      if (entry.is_regular_file())
        found.push_back(entry.path().lexically_relative(folder / "out/server/bundle/aos"));
    }
    return found;
  }

  // The process number keeps test runs that go on at the same time out of each other's folder.
  const fs::path folder = fs::path(testing::TempDir()) / ("packer-" + std::to_string(getpid()));
  std::string said;
  engine::Engine engine{{}};
};

TEST_F(PackerTest, AMachineGetsAPackageOfItsOwnThatChangesItsNameWithItsContent) {
  write("prefab/Hello.scene", "sounds se_ping\nHello + Image picture=box\n");
  write("Json/list.json", "[1]");
  // The button names Canvas2D/Low before that object appears in the text, so the link has to be
  // resolved after the whole scene is read.
  write("shell/main.scene",
        "main\n  gp + Button picture=Canvas2D/Low\n  Canvas2D + Canvas\n    Low + Image\n");
  write("machines/S002/machine.json", "{}");
  write("machines/S002/s002.scene", "sounds se_ping\ns002 + Image picture=box\nPayTable\n");
  write("machines/S002/Strips.json", "[2]");
  ASSERT_EQ(pack(), 0) << said;

  engine::Resources::open(folder / "out/resources.pack");
  ASSERT_TRUE(engine::Resources::prototype("Prefab/hello")) << "built-in paths ignore case";
  EXPECT_EQ(*engine::Resources::text("json/list"), "[1]");
  EXPECT_EQ(engine::Resources::picture("box")->texture->at(5, 5), engine::Pixel({1, 0, 0, 1}));

  EXPECT_TRUE(engine::Resources::enter("shell/main"));
  EXPECT_EQ(engine::Scene::find("gp")->get<engine::Button>()->picture->object().path(), "Canvas2D/Low");
  EXPECT_EQ(engine::Scene::find("Canvas2D")->size(), (engine::Vec2{720, 1280})) << "it woke as a top object";

  const auto first = bundles();
  ASSERT_EQ(first.size(), 1u);
  EXPECT_THAT(first[0], testing::MatchesRegex("slot/s002_[0-9]+"));
  std::ifstream list(folder / "out/server/json/bundle_aos_qa.json");
  const auto json = engine::Json::parse(std::string(std::istreambuf_iterator<char>(list), {}));
  // The list holds one entry whose last part is the path of the package, number included, so it
  // must follow each change of name.
  EXPECT_EQ(json.at(0).at("bundles").write(), R"([["s002","s002",")" + first[0] + "\"]]");

  const auto package = engine::Package::loadNow(folder / "out/server/bundle/aos" / first[0]);
  ASSERT_TRUE(package);
  const auto picture = package->prototype("s002")->get<engine::Image>()->picture;
  EXPECT_EQ(picture->size, (engine::Vec2{20, 10}));
  EXPECT_EQ(picture->border, engine::Edges(3));
  EXPECT_EQ(picture->texture->at(5, 5), engine::Pixel({0, 1, 0, 1})) << "in the machine's own colours";
  EXPECT_TRUE(package->prototype("PayTable"));
  EXPECT_EQ(*package->text("Strips"), "[2]");
  // Strips.json travels as a text of the package, but machine.json does not.
  EXPECT_FALSE(package->text("machine"));

  ASSERT_EQ(pack(), 0);
  EXPECT_EQ(said, "") << "nothing to do";
  write("machines/S002/Strips.json", "[2, 3]");
  ASSERT_EQ(pack(), 0);
  // Still a single package, under a new name: the old one is gone.
  EXPECT_EQ(bundles().size(), 1u);
  EXPECT_NE(bundles(), first);
}

TEST_F(PackerTest, AMachinesScenesAndTheirPiecesKnowItsNumbers) {
  // The numbers reach the scene as positions, where they are easy to read back. The pays of bell
  // are a plain list, which starts at runs of 3: 5 for bell3 and 20 for bell4. Those of bar name
  // their run, so 1 belongs to bar2.
  write("machines/S002/machine.json", R"({"name": "Fire & Ice", "rows": 3, "share": 0.25,
    "free": {"symbol": 21, "games": {"3": 8, "5": 20}}, "jackpots": [{"base": 500}, {"base": 50}],
    "symbols": [{"id": 0, "name": "bell", "pays": [5, 20]}, {"id": 1, "name": "bar", "pays": {"2": 1}}, {"id": 21, "name": "free"}]})");
  write("shared/pieces.scene", "piece sign text=$name\n  + Text text=\"$text $code\"\n");
  write("machines/S002/s002.scene", R"(
s002
  Sign : sign
  Size $rows,$share
  Games $(free(games,5)),$(jackpots(1,base))
  for i, symbol in $symbols
    $symbol $i,$(ids(symbol))
  for i, symbol, runs in $pays
    for k, run, pay in $runs
      $symbol$run $k,$pay
)");
  ASSERT_EQ(pack(), 0) << said;
  const auto package = engine::Package::loadNow(folder / "out/server/bundle/aos" / bundles().at(0));
  const auto machine = package->prototype("s002");
  EXPECT_EQ(machine->find("Sign")->get<engine::Text>()->text, "Fire & Ice S002");
  // Name, x and y. In the first loop x is the place in the list and y the id, so free is at 2, 21.
  // In the inner loop x counts the runs of one symbol and y is the pay, so bell4 is at 1, 20.
  const std::tuple<const char*, float, float> places[] = {
      {"Size", 3, 0.25f}, {"Games", 20, 50}, {"bell", 0, 0}, {"bell3", 0, 5},
      {"bell4", 1, 20},   {"bar", 1, 1},     {"bar2", 0, 1}, {"free", 2, 21},
  };
  for (const auto& [name, x, y] : places) {
    ASSERT_TRUE(machine->find(name)) << name;
    EXPECT_EQ(machine->find(name)->position(), engine::Vec3(x, y)) << name;
  }

  // The symbol free has no pays, so asking for them is a mistake that names the scene and its
  // line.
  write("machines/S002/s002.scene", "s002 $(pays(free)),0\n");
  EXPECT_EQ(pack(), 1);
  EXPECT_THAT(said, testing::HasSubstr("s002.scene:1: \"pays(free)\": there is no such entry"));
  write("machines/S002/machine.json", R"({"symbols": [{}]})");
  EXPECT_EQ(pack(), 1);
  EXPECT_THAT(said, testing::HasSubstr("machine.json:1: "));
}

TEST_F(PackerTest, AMachineWithoutNumbersIsPackedWithoutRecordedAnswers) {
  write("machines/S002/s002.scene", "s002\n");
  // This program does nothing but fail, so a status of 0 shows that it was not run or that its
  // failure did not count.
  EXPECT_EQ(pack("/bin/false"), 0) << "nobody was asked to deal";
  EXPECT_EQ(bundles().size(), 1u);
}

TEST_F(PackerTest, RecordedAnswersThatWereLostAreDealtAgain) {
  write("machines/S002/machine.json", "{}");
  write("machines/S002/s002.scene", "s002\n");
  // Stands in for the server: it writes the answers 0.json and 1.json into the folder given as its
  // fourth argument. The path leads out of the content folder, so the script isn't packed.
  write("../dealer", "#!/bin/sh\nfor answer in 0 1; do echo [$answer] >\"$4/$answer.json\"; done\n");
  const fs::path dealer = folder / "dealer";
  fs::permissions(dealer, fs::perms::owner_all);
  ASSERT_EQ(pack(dealer), 0) << said;
  const auto whole = bundles();
  fs::remove(folder / "out/record/S002/1.json");
  // The added space changes the file but not the scene. The machine is packed again, and an equal
  // name shows that the lost answer is back in it.
  write("machines/S002/s002.scene", "s002 \n");
  ASSERT_EQ(pack(dealer), 0) << said;
  EXPECT_EQ(bundles(), whole);
}

TEST_F(PackerTest, AMistakeIsOneLineAndNothingIsPacked) {
  write("machines/S002/s002.scene",
        "s002\n  sounds se_pong\n  Sign + Image picture=bx + Text text=se_pang\n");
  EXPECT_EQ(pack(), 1);
  const std::string file = (folder / "content/machines/S002/s002.scene").string();
  EXPECT_EQ(said, file + ":3: there is no picture \"bx\"\n" + file + ":2: there is no sound \"se_pong\"\n" +
                      file + ":3: there is no sound \"se_pang\"\n");
  EXPECT_FALSE(fs::exists(folder / "out/server/bundle"));
}

TEST_F(PackerTest, TheDemoIsPackedLoadedAndAlive) {
  for (const char* part : {"art", "demo", "shared", "sounds"}) {
    // The path is relative, so the test has to run where the real content folder lies. Overwriting
    // is needed because the fixture has already written files into art.
    fs::copy(fs::path("content") / part, folder / "content" / part,
             fs::copy_options::recursive | fs::copy_options::overwrite_existing);
  }
  // The pictures of all machines would take their time.
  std::ifstream in("content/art/palettes.json");
  const auto palettes = engine::Json::parse(std::string(std::istreambuf_iterator<char>(in), {}));
  engine::Json few;
  for (const char* name : {"common", "shell"}) few[name] = palettes.at(name);
  // Has to come after the copy, which brings the full palettes with it.
  write("art/palettes.json", few.write());
  ASSERT_EQ(pack(), 0) << said;

  engine::Resources::open(folder / "out/resources.pack");
  ASSERT_TRUE(engine::Resources::enter("demo/demo"));
  const auto demo = engine::Scene::find("Demo");
  const auto strip = demo->find("Reels/Window2/Column/Strip");
  const auto credits = demo->find("Credits/Number")->get<engine::Text>();
  const auto run = [&](float seconds) {
    // Advances in frames of a sixtieth of a second, as the game would, rather than in one long
    // step.
    for (float time = 0; time < seconds; time += 1 / 60.0f) engine.frame(1 / 60.0f);
  };
  run(0.1f);
  demo->find("Spin")->get<engine::Button>()->click();
  run(1);
  const float place = strip->position().y;
  run(0.1f);
  EXPECT_NE(strip->position().y, place) << "the reel turns";
  EXPECT_FALSE(demo->find("Win")->active());
  run(1.2f);
  // Symbols are 120 apart, so a strip at rest is a whole multiple of that from zero.
  EXPECT_NEAR(std::remainder(strip->position().y, 120), 0, 0.1f) << "and stops on a symbol";
  EXPECT_TRUE(demo->find("Win")->active());
  EXPECT_EQ(demo->find("Win")->scale().x, 1) << "the popup has opened";
  run(1);
  // Compared as text: 10,050 is greater because its first differing digit is.
  EXPECT_GT(credits->text, "10,000") << "the win was counted";
}

}  // namespace
}  // namespace tessarine

/*
 * Turns scene text into a package through PackedScene, copies templates out of it and checks the
 * objects, fields and references that result. The component classes declared here give the text
 * something of each kind of field to fill. Other tests feed it faulty text, where a single mistake
 * must be reported, or overwrite the packed file with damaged bytes, where loading must give
 * nothing and log one line. Mistakes are checked before copying, since a copy says little if its
 * text was refused.
 */
#include <gmock/gmock.h>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Curve.h"
#include "engine/Draw.h"
#include "engine/Engine.h"
#include "engine/Log.h"

#include "PackedScene.h"

namespace tessarine {
namespace {

using engine::Component;
using engine::Object;
using engine::Ref;
using testing::ElementsAre;
using testing::HasSubstr;

struct Prize {
  int count = 0;
  Ref<Object> sign;
  // The names given here are the ones a record uses in the text, as in (count=3 sign=Door), and a
  // mistake lists them in this order.
  template <class V>
  void fields(V& v) {
    v("count", count)("sign", sign);
  }
};

struct Call {  // as controls keep their handlers
  Ref<Component> target;
  std::string object, className, method, argument;
  template <class V>
  void fields(V& v) {
    // The text Shelf:Cupboard.Lock 2 splits into object, class, method and argument. The name
    // "class" can't be that of a C++ member, so className stands for it.
    v("target", target)("object", object)("class", className)("method", method)("argument", argument);
  }
};

enum class Side { Left, Middle, Right };

// The defaults differ from the values in the first test, so a field that is never filled shows up
// there.
class Shelf : public Component {
 public:
  int rows = 3;
  float speed = 1.5f;
  bool open = false;
  std::string title = "none";
  Side side = Side::Left;
  engine::Color color;
  engine::Vec2 gap;
  engine::Curve curve;
  engine::Picture picture;
  Ref<Object> door;
  Ref<Shelf> other;
  std::vector<Ref<Object>> boxes;
  std::vector<Prize> prizes;
  std::vector<Call> click;
  // It has nothing to do; it is there so that handlers in the text have a method to name.
  void Lock(int) {}
};
// Adds no fields, so whatever the text sets on a Cupboard has to reach the fields of Shelf.
class Cupboard : public Shelf {};

// Runs before main. The test of mistakes expects "only rows" at the head of the list of fields, so
// rows has to stay first.
const engine::Class<Shelf> declared("Shelf", [](auto& c) {
  c.field("rows", &Shelf::rows);
  c.field("speed", &Shelf::speed);
  c.field("open", &Shelf::open);
  c.field("title", &Shelf::title);
  c.field("side", &Shelf::side);
  c.field("color", &Shelf::color);
  c.field("gap", &Shelf::gap);
  c.field("curve", &Shelf::curve);
  c.field("picture", &Shelf::picture);
  c.field("door", &Shelf::door);
  c.field("other", &Shelf::other);
  c.field("boxes", &Shelf::boxes);
  c.field("prizes", &Shelf::prizes);
  c.field("click", &Shelf::click);
  c.method("Lock", &Shelf::Lock);
});
// Statics in one file are made in the order they are written, so Shelf is declared before the
// class that builds on it.
const engine::Class<Cupboard, Shelf> declaredCupboard("Cupboard");

class TemplatesTest : public testing::Test {
 protected:
  engine::Engine engine{{}};
};

TEST_F(TemplatesTest, LoadsEveryKindOfFieldAndPointsReferencesIntoTheCopy) {
  const PackedScene scene(R"(
Room 300x200
  Shelf 10,-20,3 80x40 hidden angle=90 scale=2 pivot=0,1 + Cupboard rows=7 speed=0.25 open=yes side=Right
    title="two\nlines" color=#ff000080 gap=4,5 picture=icons/star door=Door other=Second
    curve=[0:0 0.5:2 1:1] boxes=[Box0..2 none] prizes=[(count=3 sign=Door) (count=4)]
    click=Shelf.Lock
  Second + Shelf click=["Shelf:Cupboard.Lock 2" gp:Shelf.Lock]
  Door
  for i in 0..2
    Box$i 0,$(i * 10 - 5)
  Corner anchor=1,1 -10,-10 20x20
  Edge stretch=5,0,15,0
)");
  ASSERT_THAT(scene.mistakes, ElementsAre());
  const auto room = scene.copy("Room");
  const auto object = room->find("Shelf");
  const auto shelf = object->get<Shelf>();
  EXPECT_FALSE(object->active());
  EXPECT_EQ(object->position(), engine::Vec3(10, -20, 3));
  EXPECT_EQ(object->size(), (engine::Vec2{80, 40}));
  EXPECT_EQ(object->angle(), 90);
  // A single number scales x and y and leaves z at 1.
  EXPECT_EQ(object->scale(), engine::Vec3(2, 2, 1));
  EXPECT_EQ(object->pivot(), (engine::Vec2{0, 1}));
  EXPECT_EQ(shelf->rows, 7);
  EXPECT_EQ(shelf->speed, 0.25f);
  EXPECT_TRUE(shelf->open);
  EXPECT_EQ(shelf->side, Side::Right);
  EXPECT_EQ(shelf->title, "two\nlines");
  // The last two digits are the alpha: hexadecimal 80 is 128 of 255.
  EXPECT_EQ(shelf->color, (engine::Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_EQ(shelf->gap, (engine::Vec2{4, 5}));
  EXPECT_EQ(shelf->curve.at(0.5f), 2);
  EXPECT_EQ(shelf->picture->name, "icons/star");
  EXPECT_EQ(shelf->door, room->find("Door"));
  EXPECT_EQ(shelf->other, room->find("Second")->get<Shelf>());
  // Box0..2 stands for three boxes, and none keeps a place of its own as an empty reference.
  ASSERT_EQ(shelf->boxes.size(), 4u);
  EXPECT_EQ(shelf->boxes[2], room->find("Box2"));
  EXPECT_FALSE(shelf->boxes[3]);
  EXPECT_EQ(shelf->prizes[0].sign, room->find("Door"));
  EXPECT_EQ(shelf->prizes[1].count, 4);
  EXPECT_EQ(shelf->click[0].target, shelf);  // the nearest one of its class
  const auto& calls = room->find("Second")->get<Shelf>()->click;
  EXPECT_EQ(calls[0].target, shelf);
  EXPECT_EQ(calls[0].argument, "2");
  // A handler on gp isn't tied to an object of this scene; its parts stay readable as text.
  EXPECT_EQ(calls[1].object + ":" + calls[1].className + "." + calls[1].method, "gp:Shelf.Lock");
  EXPECT_EQ(room->find("Box2")->position().y, 15);
  // Positions count from the middle of the 300x200 room, so its upper right corner is 150,100, and
  // -10,-10 from there is 140,90.
  EXPECT_EQ(room->find("Corner")->position(), engine::Vec3(140, 90));
  // Stretching leaves 5 free on the left and 15 on the right: 300 - 20 = 280 wide, from -145 to
  // 135, with the middle at -5.
  EXPECT_EQ(room->find("Edge")->size(), (engine::Vec2{280, 200}));
  EXPECT_EQ(room->find("Edge")->position().x, -5);

  const auto second = room->copy();
  // Copying a copy must move its references along too, or the second room would point at a door in
  // the first.
  EXPECT_EQ(second->find("Shelf")->get<Shelf>()->prizes[0].sign, second->find("Door"));
}

TEST_F(TemplatesTest, PiecesTakeParametersAndCanBeChangedWhereTheyAreUsed) {
  // Wall passes rows=4 to the piece and then changes the child a by /a. The last loop has a rows
  // of its own that hides the 4. The piece mark comes from the second text.
  const PackedScene scene(R"(
piece row names rows=2
  title="$rows rows"
  + Shelf rows=$rows title=$title
  for i, name in $names
    if $(i % 2) == 0
      $name + Shelf rows=$(i+rows)
    else
      $name hidden
Wall : row 5,6 names=[a b "c d"] rows=4
  /a 1,2 + Shelf title=$(commas(12500))
    Nail
  Clock
  for k, name, rows in (p=8 q=9)
    $name $k,0 + Shelf rows=$rows
Plain : row
  names=x title=mine
  : mark
    side=-1
    Hook
)",
                          "piece mark 30x40 side=1\n  Mark $(side * width / 2),0\n");
  ASSERT_THAT(scene.mistakes, ElementsAre());
  const auto wall = scene.copy("Wall");
  EXPECT_EQ(wall->get<Shelf>()->title, "4 rows");
  // Only the title is given anew where the piece is used, so the rows the piece had set, 0 + 4,
  // must survive.
  EXPECT_EQ(wall->find("a")->get<Shelf>()->title, "12,500");
  EXPECT_EQ(wall->find("a")->get<Shelf>()->rows, 4);
  EXPECT_TRUE(wall->find("a/Nail"));
  EXPECT_FALSE(wall->find("b")->active());
  // The third name has i = 2, which is even, so its rows are 2 + 4.
  EXPECT_EQ(wall->find("c d")->get<Shelf>()->rows, 6);
  EXPECT_EQ(wall->find("q")->get<Shelf>()->rows, 9);
  // The children are a, b, "c d", Clock, p and q; Nail belongs to a.
  EXPECT_EQ(wall->childCount(), 6);
  const auto plain = scene.copy("Plain");
  EXPECT_EQ(plain->get<Shelf>()->title, "mine");
  // The width 30 is that of the piece itself: -1 * 30 / 2 = -15.
  EXPECT_EQ(plain->find("Mark")->position().x, -15);
  EXPECT_TRUE(plain->find("Hook"));
}

TEST_F(TemplatesTest, ATemplateMayReferToAnother) {
  const PackedScene scene(
      "One + Shelf door=template:Two other=template:Two\nTwo + Shelf other=template:One\n");
  ASSERT_THAT(scene.mistakes, ElementsAre());
  const auto one = scene.copy("One");
  EXPECT_EQ(one->get<Shelf>()->door, scene.package->prototype("Two"));
  // One names Two before it is written, and Two points back. The circle closes at the prototype of
  // One, not at the copy made here.
  EXPECT_EQ(one->get<Shelf>()->other->other, scene.package->prototype("One")->get<Shelf>());
}

TEST_F(TemplatesTest, NamesTheLineOfEachMistake) {
  const std::pair<const char*, const char*> cases[] = {
      {"Room + Shlf", "test.scene:1: there is no class \"Shlf\""},
      {"Room + Shelf colour=#fff", "test.scene:1: Shelf has no field \"colour\", only rows"},
      {"Room\n  + Shelf\n    rows=many", "test.scene:3: \"many\" is no whole number"},
      {"Room + Shelf side=Up", "\"Up\" is none of Left Middle Right"},
      {"Room + Shelf color=red", "\"red\" is no colour"},
      {"Room + Shelf picture=nothing", "there is no picture \"nothing\""},
      {"Room + Shelf door=Gate", "there is no object \"Gate\""},
      {"Room\n  Door\n  Shelf + Shelf other=Door",
       "test.scene:3: \"Room/Door\" has no component of the kind"},
      {"Room + Shelf other=template:Hall", "there is no template \"Hall\""},
      {"Room\n  A\n    Box\n  B\n    Box\n  + Shelf door=Box", "may be \"Room/A/Box\" or \"Room/B/Box\""},
      {"Room + Shelf click=Shelf.Open", "Shelf has no method \"Open\""},
      {"Room + Shelf click=gp:Shlf.Lock", "there is no class \"Shlf\""},
      {"Room + Shelf prizes=(price=3)", "this record has no \"price\", only count sign"},
      {"Room\n  Box$i", "test.scene:2: there is no parameter \"i\""},
      {"Room $(1 +* 2),3", "\"1 +* 2\": something is missing"},
      {"Room : cell", "there is no piece \"cell\""},
      {"piece cell size\nRoom : cell", "test.scene:2: piece \"cell\" needs size="},
      {"piece cell a=1\nRoom : cell b=2", "piece \"cell\" has no \"b\", only a"},
      {"piece cell\n  In : cell\nRoom : cell", "uses itself without end"},
      {"Room\n  clip Open 1\n    Door x 0:1", "test.scene:3: there is no object \"Door\" below \"Room\""},
      {"Room\n  clip Open 1\n    0.5 Bang", "test.scene:3: no component of \"Room\" has a method \"Bang\""},
      {"Room\n  animator\n    state a then b", "test.scene:3: there is no state \"b\""},
      {"Room\n    Deep\n  Half", "test.scene:3: this line is indented like none above it"},
      {"Room\nRoom", "test.scene:2: there is a template \"Room\" already"},
      {"Room + Shelf title=\"open", "a quote is missing"},
  };
  for (const auto& [text, expected] : cases) {
    const PackedScene scene(text);
    // ElementsAre with one matcher also demands that there is just one message, so a mistake may
    // not draw others after it.
    EXPECT_THAT(scene.mistakes, ElementsAre(HasSubstr(expected))) << text;
  }
}

TEST_F(TemplatesTest, ADamagedPackageGivesNoneAndOneLine) {
  std::vector<std::string> lines;
  engine::Log::setTerminal(false);
  engine::Log::subscribe([&](const std::string& text, auto&, engine::LogKind) { lines.push_back(text); });
  const PackedScene scene("Room + Shelf rows=4");
  // Writes the bytes over the packed file and loads it again. Even when the background work is
  // finished, the result is held back until the clock advances, and log lines reach the subscriber
  // with deliver, so both come before the result is looked at.
  const auto load = [&](const std::string& bytes) {
    std::ofstream(scene.path, std::ios::binary | std::ios::trunc) << bytes;
    const auto loading = engine::Package::load(scene.path);
    engine::BackgroundWork::finishAll();
    EXPECT_FALSE(loading.done()) << "before the next frame";
    engine::Clock::advance(0.1f);
    engine::Log::deliver();
    return loading.result();
  };
  // The untouched bytes have to load without a line, or the failures below would prove nothing
  // about the damage.
  EXPECT_TRUE(load(scene.bytes));
  EXPECT_TRUE(lines.empty());
  std::string flipped = scene.bytes;
  flipped[flipped.size() / 2] ^= 1;
  // One changed bit, a lost end, text of another kind and an empty file.
  for (const std::string& bad :
       {flipped, scene.bytes.substr(0, scene.bytes.size() - 3), std::string("<html>"), std::string()}) {
    lines.clear();
    EXPECT_FALSE(load(bad));
    EXPECT_EQ(lines.size(), 1u);
  }
  EXPECT_FALSE(engine::Package::loadNow("/nowhere"));

  engine::ByteWriter lie;  // the sum is right, but no room is made for so many pictures
  // A count of 2 to the 60th with nothing behind it has to be checked against the bytes left
  // before memory is asked for.
  lie.number(std::uint64_t(1) << 60);
  engine::PackageHead head;
  // Size and sum both fit the body, so the load gets past them and fails while reading the
  // pictures.
  head.size = lie.bytes.size();
  head.sum = engine::checksum(lie.bytes);
  lines.clear();
  EXPECT_FALSE(load(std::string(reinterpret_cast<const char*>(&head), sizeof head) + lie.bytes));
  EXPECT_THAT(lines, ElementsAre(HasSubstr("it ends too early")));
}

}  // namespace
}  // namespace tessarine

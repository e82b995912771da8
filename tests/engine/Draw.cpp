/*
 * Tests drawing mostly by its results: the fixture sets up an engine with one canvas, the tests
 * put boxes, texts, meshes and particles on it, and a shot is written to disk and read back to
 * name the colour of single pixels. Places count from the middle of the screen with y pointing up.
 * Where pixels would say little, the tests ask for text measures, particle counts or the batches
 * of a draw list. Under the address sanitizer one more test counts the allocations of a frame.
 */
#include <SDL_image.h>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <unistd.h>

#include "engine/DrawList.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/Ui.h"

#ifdef __SANITIZE_ADDRESS__
// The sanitizer tells of every allocation; its own header is not always installed.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, std::size_t),
                                                         void (*)(const volatile void*));
#endif

namespace engine {
namespace {

const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1}, white{1, 1, 1, 1}, black{0, 0, 0, 1};

class DrawTest : public ::testing::Test {
 protected:
  // The engine is declared before top, so it already runs when the canvas object is created.
  DrawTest() : engine({}), top(Object::create("Canvas2D")) { top->add<Canvas>(); }

  // Without a parent the object goes onto the canvas. The order of these calls is the order of the
  // children, which some tests use to pick one by its number.
  Ref<Object> make(Vec2 place, Vec2 size, Ref<Object> parent = nullptr) {
    const auto object = Object::create("object", parent ? parent.get() : top.get());
    object->setPosition(place);
    object->setSize(size);
    return object;
  }
  Ref<Image> box(Color color, Vec2 place, Vec2 size, Ref<Object> parent = nullptr) {
    const auto image = make(place, size, parent)->add<Image>();
    image->color = color;
    return image;
  }
  Ref<Text> text(const std::string& value, Vec2 size = {400, 100}) {
    const auto text = make({}, size)->add<Text>();
    text->text = value;
    return text;
  }

  // What the screen shows, read back from the file a shot makes. One pixel is one unit.
  std::shared_ptr<Texture> shot(Vec2 size = Canvas::size) {
    // The process id keeps tests that run at the same time from overwriting each other's file.
    const std::string path =
        std::filesystem::temp_directory_path() / ("shot" + std::to_string(getpid()) + ".png");
    EXPECT_TRUE(Renderer::shot(path, static_cast<int>(size.x), static_cast<int>(size.y)));
    std::stringstream bytes;
    bytes << std::ifstream(path, std::ios::binary).rdbuf();
    std::filesystem::remove(path);
    return Texture::fromBytes(bytes.str());
  }
  static std::string name(const Texture& picture, Vec2 place) {
    // Turns a place into a pixel counted from the upper left corner: in a picture of 720 by 1280,
    // {-95, 545} is column 265, row 95.
    const Pixel pixel = picture.at(picture.width() / 2 + static_cast<int>(place.x),
                                   picture.height() / 2 - static_cast<int>(place.y));
    for (const auto& [name, color] :
         {std::pair("red", red), {"green", green}, {"blue", blue}, {"white", white}, {"black", black}}) {
      // Only an exact match gets a name; a blended colour comes out as its three numbers.
      if (pixel == Pixel(color)) return name;
    }
    return fmt::format("{},{},{}", pixel.r, pixel.g, pixel.b);
  }

  Engine engine;
  Ref<Object> top;
};

TEST_F(DrawTest, APictureShowsPlacesOrderMasksAndFills) {
  // Four quarters, to see that nothing stands on its head: red green / blue white.
  const Picture quarters = pictureOf(Texture::of(2, 2, {red, green, blue, white}));

  box(white, {0, 500}, {200, 100})->picture = quarters;
  box(white, {200, 500}, {100, 100})->picture = quarters;
  // Turns the second box against the clock, which brings red from the upper left to the lower left
  // and green from the upper right to the upper left.
  top->child(1)->setAngle(90);
  const auto mirrored = box(white, {-200, 500}, {100, 100});
  mirrored->picture = quarters;
  mirrored->flipX = true;

  box(red, {0, 300}, {100, 100});
  // Green is made later but lies behind: at x 40, where both boxes reach, red shows. At 60 red has
  // ended, since its edge is at 50.
  box(green, {20, 300}, {100, 100})->object().setZ(5);  // further away
  // The white box lies further back: its z counts threefold.
  const auto deep = make({-300, 300}, {});
  deep->setScale({1, 1, 3});
  box(white, {0, 0}, {40, 40}, deep)->object().setZ(2);
  // 2 times 3 is 6, which is behind this box's 5, so red covers the white one although both stand
  // in the same place.
  box(red, {-300, 300}, {40, 40})->object().setZ(5);
  const auto layer = box(blue, {-20, 300}, {100, 100});
  // As the first child it would lie under the others, but its own canvas with order 1 lifts it
  // above them, so {0, 300} is blue.
  layer->object().toFirst();
  const auto canvas = layer->object().add<Canvas>();
  canvas->ownOrder = true;
  canvas->order = 1;

  const auto frame = make({0, 100}, {100, 40});
  frame->add<Mask>();
  frame->setAngle(90);  // now 40 wide and 100 high
  // The turn of the frame applies here too, so this mask is 200 wide and 20 high on the screen.
  // Both masks together leave x from -20 to 20 and y from 90 to 110, and the cases probe 2 pixels
  // on either side of those edges.
  const auto inner = make({0, 0}, {20, 200}, frame);
  inner->add<Mask>();
  box(red, {}, {500, 500}, inner);
  box(green, {100, 100}, {20, 20});

  const auto gauge = box(white, {0, -100}, {200, 20});
  gauge->fill = Image::Fill::FromLeft;
  // The gauge begins at -100, and a quarter of its 200 ends at -50, between the two places the
  // cases look at.
  gauge->filled = 0.25f;
  const auto pie = box(white, {0, -200}, {100, 100});
  pie->fill = Image::Fill::Round;
  // The filled half is the right one.
  pie->filled = 0.5f;

  // A copy, because the boxes above share quarters and would take on a new size and border too.
  auto framed = *quarters;
  framed.size = {20, 20};
  framed.border = 5;
  box(white, {0, -350}, {200, 100})->picture = std::make_shared<PictureData>(framed);

  box(white, {0, -500}, {100, 100})->object().setActive(false);
  box(red, {200, -500}, {50, 50})->setEnabled(false);

  box(red, {250, 300}, {50, 50});
  // Leaves 0.6 of the red below it: 255 times 0.6 is the 153 that the cases expect.
  box(black.withAlpha(0.4f), {250, 300}, {50, 50});

  const auto picture = shot();
  ASSERT_EQ(picture->width(), 720);
  const struct {
    Vec2 place;
    const char* color;
  } cases[] = {
      {{-95, 545}, "red"},    {{95, 545}, "green"},   {{-95, 455}, "blue"},
      {{95, 455}, "white"},                                                  // y points up
      {{155, 455}, "red"},    {{155, 545}, "green"},  {{-155, 545}, "red"},  // turned, mirrored
      {{0, 300}, "blue"},     {{40, 300}, "red"},     {{60, 300}, "green"},  // layer, nearer, far
      {{0, 108}, "red"},      {{0, 112}, "black"},    {{-18, 100}, "red"},
      {{-22, 100}, "black"},  // both masks
      {{100, 100}, "green"},  // after the masks
      {{-60, -100}, "white"}, {{-40, -100}, "black"}, {{30, -200}, "white"},
      {{-30, -200}, "black"}, {{-98, -303}, "red"},   {{98, -397}, "white"},  // corners keep
      {{0, -500}, "black"},   {{200, -500}, "black"}, {{250, 300}, "153,0,0"},
      {{-300, 300}, "red"},
  };
  for (const auto& each : cases)
    EXPECT_EQ(name(*picture, each.place), each.color) << each.place.x << "," << each.place.y;
}

TEST_F(DrawTest, AWidePictureTurnsWhatLiesOnItsSide) {
  const auto lying = make({200, 100}, {100, 200});  // as a wide machine does, its top to the right
  lying->setAngle(-90);
  lying->add<Mask>();
  box(red, {0, 50}, {300, 100}, lying);  // the upper half, and beyond the mask on both sides
  box(blue, {0, -50}, {300, 100}, lying);
  // In a wide picture the whole canvas is turned, so that a place {x, y} lands at {-y, x}. The
  // middle of the lying object, {200, 100}, comes to {-100, 200}, and the object stands upright
  // there from x -150 to -50 and y 100 to 300.
  const auto picture = shot({Canvas::size.y, Canvas::size.x});
  EXPECT_EQ(name(*picture, {-100, 250}), "red");
  EXPECT_EQ(name(*picture, {-100, 150}), "blue");
  EXPECT_EQ(name(*picture, {-40, 250}), "black");
  EXPECT_EQ(name(*picture, {-160, 150}), "black");
}

TEST_F(DrawTest, LettersStandWhereTheyShouldAndFadeWithTheirText) {
  const auto label = text("I", {100, 100});
  label->font = "bold";
  label->size = 100;
  label->align = Align::Left;
  // Finds the edges of all bright pixels and gives them as places from the middle, 360 and 640
  // being half the screen. Without a bright pixel, right stays 0 and comes out as -360.
  const auto ink = [&] {
    const auto picture = shot();
    int left = 720, right = 0, top = 1280, foot = 0;
    for (int y = 0; y < 1280; ++y) {
      for (int x = 0; x < 720; ++x) {
        if (picture->at(x, y).r < 128) continue;
        left = std::min(left, x), right = std::max(right, x), top = std::min(top, y),
        foot = std::max(foot, y);
      }
    }
    return std::array{left - 360, right - 360, 640 - top, 640 - foot};
  };
  const auto [left, right, top, foot] = ink();
  EXPECT_NEAR(left, -48, 4);
  EXPECT_NEAR(top - foot, 71, 2) << "a capital's height";
  EXPECT_NEAR(top + foot, 0, 14) << "about the middle";
  label->align = Align::Right;
  EXPECT_NEAR(ink()[1], 48, 4);
  // White at 0.2 over black is about 51, below the limit of 128, so no ink is found.
  label->setAlpha(0.2f);
  EXPECT_EQ(ink()[1], -360) << "too pale now";
}

// Each text is measured against a plainer one that must be just as wide, so no width is fixed
// here. A line break at the end opens one more, empty line, and marks that aren't understood take
// room like other letters.
TEST_F(DrawTest, TextsBreakShrinkAndKnowTheirMarks) {
  const struct {
    const char* name;
    const char* text;
    int lines;
    const char* looksLike;  // another text of the same width
  } cases[] = {
      {"one line", "one line only", 1, "one line only"},
      {"line breaks", "a\nb\n", 3, "b"},
      {"colours take no room", "a<color=#ff0000>b</color>c", 1, "abc"},
      {"named colours", "<color=yellow>b</color>", 1, "b"},
      {"nested", "<b>a<color=#ff0000ff>b</color></b>", 1, "<b>ab</b>"},
      {"unknown marks are text", "a <c> b", 1, "a <c> b"},
      {"a bad colour is text", "<color=#12>a</color>", 1, "<color=#12>a</color>"},
      {"an open mark", "a<b", 1, "a<b"},
      {"a broken letter", "a\xC3", 1, "a\xC3"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    const auto label = text(each.text);
    EXPECT_EQ(label->lineCount(), each.lines);
    EXPECT_FLOAT_EQ(label->measure().x, text(each.looksLike)->measure().x);
  }
  EXPECT_GT(text("<size=60>a</size>")->measure().x, text("a")->measure().x * 1.9f);
  EXPECT_GT(text("<b>a</b>")->measure().x, text("a")->measure().x);
  EXPECT_EQ(text("")->lineCount(), 0);
  // The two sums differ only in their digits, so equal widths mean that a 1 takes as much room as
  // an 8 or a 0 in this font.
  const auto sum = text("1,111");
  sum->font = "title";
  const float width = sum->measure().x;
  sum->set("8,040");
  EXPECT_FLOAT_EQ(sum->measure().x, width) << "sums don't tremble while they count";

  const auto wrapped = text("words that need more than a single line", {150, 300});
  wrapped->wraps = true;
  EXPECT_GE(wrapped->lineCount(), 4);
  EXPECT_LE(wrapped->measure().x, 150);
  wrapped->object().setSize({150, 40});
  wrapped->shrinks = true;
  EXPECT_LE(wrapped->measure().y, 40);
  // Without a space to break at, the word itself has to be split.
  const auto unbroken = text("onewordthatislongerthanitsline", {100, 300});
  unbroken->wraps = true;
  EXPECT_GE(unbroken->lineCount(), 4);
}

TEST_F(DrawTest, MeshesRepeatTheirPictureBeyondItsEdge) {
  const auto mesh = make({}, {})->add<MeshShape>();
  std::vector<Pixel> halves(20, red);
  std::fill(halves.begin() + 10, halves.end(), blue);
  mesh->picture = pictureOf(Texture::of(20, 1, halves));
  mesh->vertices = {{{0, 0}, white, {0, 1}},
                    {{100, 0}, white, {1, 1}},
                    {{100, 100}, white, {1, 0}},
                    {{0, 100}, white, {0, 0}}};
  mesh->triangles = {0, 1, 2, 0, 2, 3, 0, 9, 1};  // the last one names a corner that isn't there
  EXPECT_EQ(name(*shot(), {10, 50}), "red");
  // Moves the picture by half its width. At x 10 the mesh now reads 0.1 + 0.5 = 0.6, which is in
  // the blue half; at 90 it reads 1.4, which wraps round to 0.4 and is red.
  mesh->uvOffset = {0.5f, 0};
  const auto picture = shot();
  EXPECT_EQ(name(*picture, {10, 50}), "blue");
  EXPECT_EQ(name(*picture, {90, 50}), "red");
}

TEST_F(DrawTest, NeighboursWithOneTextureGoTogether) {
  const Picture picture = pictureOf(Texture::blank(4, 4));
  for (int i = 0; i < 5; ++i) box(white, {}, {10, 10})->picture = picture;
  DrawList list;
  Renderer::collect(list);
  ASSERT_EQ(list.batches.size(), 1u);
  // Five boxes with four corners each, in a single batch.
  EXPECT_EQ(list.batches[0].vertexCount, 20);
  // A mask on the middle box breaks the run of neighbours, and three batches come out.
  top->child(2)->add<Mask>();
  Renderer::collect(list);
  EXPECT_EQ(list.batches.size(), 3u);
}

TEST_F(DrawTest, ParticlesRunOutAndStartAgainWhenShown) {
  const auto particles = make({}, {})->add<Particles>();
  particles->rate = 60;
  particles->burst = 5;
  particles->duration = 1;
  particles->life = 0.5f;
  particles->play();
  // Half a second: the burst of 5 has reached the end of its life, and a rate of 60 has given
  // about 30 new ones. The 65 frames after that pass 1.5 seconds, when the last particle born
  // within the duration has gone as well.
  for (int i = 0; i < 30; ++i) engine.frame(1 / 60.0f);
  EXPECT_NEAR(particles->count(), 30, 3) << "the burst is gone, half a second's worth flies";
  for (int i = 0; i < 65; ++i) engine.frame(1 / 60.0f);
  EXPECT_FALSE(particles->playing());
  particles->object().setActive(false);
  particles->object().setActive(true);
  EXPECT_EQ(particles->count(), 5);
}

TEST_F(DrawTest, ATrailStaysWhereItsObjectWas) {
  box(white, {}, {720, 1280});
  const auto particles = make({-200, 0}, {})->add<Particles>();
  particles->burst = 1;
  particles->speed = 0;
  particles->size = 100;
  particles->color = particles->endColor = red;
  for (const float trail : {0.0f, 10.0f}) {
    particles->trail = trail;
    particles->object().setX(-200);
    particles->play();
    // The particle is born at -200 and has no speed of its own. With a trail it stays there;
    // without one it goes along with its object to 200.
    particles->object().setX(200);
    const auto picture = shot();
    EXPECT_EQ(name(*picture, {-200, 0}), trail > 0 ? "red" : "white");
    EXPECT_EQ(name(*picture, {200, 0}), trail > 0 ? "white" : "red");
  }
}

TEST_F(DrawTest, WhatIsNoPictureIsASmallTexture) {
  for (const std::string bytes : {"", "no picture", "\x89PNG\r\n\x1a\n"}) {
    EXPECT_LE(Texture::fromBytes(bytes)->width(), 8);
  }
  // The two widths stand on either side of the limit: 8192 is still read, while 8193 gives the
  // small texture, 8 wide. Both a PNG and a JPEG are tried.
  for (const int width : {8192, 8193}) {  // refused, too, when it is larger than a packed one may be
    const auto wide = Texture::blank(width, 1);
    const auto surface = SDL_CreateRGBSurfaceWithFormat(0, width, 1, 24, SDL_PIXELFORMAT_RGB24);
    std::string photo(1 << 16, '\0');
    SDL_RWops* out = SDL_RWFromMem(photo.data(), static_cast<int>(photo.size()));
    // The 1 tells SDL to close the stream after writing. The string keeps its full 65536 bytes, so
    // zeros follow the JPEG's own data.
    EXPECT_EQ(IMG_SaveJPG_RW(surface, out, 1, 90), 0);
    SDL_FreeSurface(surface);
    for (const std::string& bytes : {wide->toPng(), photo})
      EXPECT_EQ(Texture::fromBytes(bytes)->width(), width > 8192 ? 8 : width);
  }
  const auto texture = Texture::of(3, 2, {red, green, blue, white, black, red});
  const auto again = Texture::fromBytes(texture->toPng());
  EXPECT_EQ(again->width(), 3);
  EXPECT_EQ(again->at(2, 0), Pixel(blue));
  // The shot below fails on purpose, and its message would only clutter the terminal.
  Log::setTerminal(false);
  EXPECT_FALSE(Renderer::shot("/nowhere/shot.png"));
}

#ifdef __SANITIZE_ADDRESS__
// Atomic, because the hook runs in whichever thread allocates.
std::atomic<int> allocations;
bool counting = false;
void allocated(const volatile void*, std::size_t) {
  // Adds 1 while counting and 0 otherwise. The hook must not allocate memory itself, or it would
  // call itself again.
  allocations += counting;
}
void freed(const volatile void*) {}

TEST_F(DrawTest, AFrameThatCreatesNothingTakesNoMemory) {
  const Picture picture = pictureOf(Texture::blank(4, 4));
  for (int i = 0; i < 100; ++i) box(white, {static_cast<float>(i), 0}, {10, 10})->picture = picture;
  text("<b>Some</b> text")->outlineWidth = 3;
  box(white, {}, {100, 50})->object().add<Button>();
  top->child(5)->setZ(1);  // so that it sorts
  top->child(7)->add<Mask>();
  const auto view = make({}, {100, 100})->add<ScrollView>();
  view->content = make({}, {100, 500}, Ref<Object>(&view->object()));
  make({}, {100, 100})->add<Layout>();
  const auto particles = make({}, {})->add<Particles>();
  particles->burst = 10;
  // Long enough that no particle dies during the test, so their number stays the same from frame
  // to frame.
  particles->life = 100;
  particles->play();
  DrawList list;
  const auto frame = [&] {
    // Turns everything a little, so that each frame has new places to work out.
    for (const auto& child : top->children()) child->turn(1);
    engine.frame(1 / 60.0f);
    Renderer::collect(list);
  };
  // The first frames may still allocate, as lists grow to the size they need; only the five after
  // them are counted.
  for (int i = 0; i < 5; ++i) frame();
  // The hooks stay in place from here on, so the flag alone marks which allocations belong to the
  // measured frames.
  __sanitizer_install_malloc_and_free_hooks(allocated, freed);
  counting = true;
  for (int i = 0; i < 5; ++i) frame();
  counting = false;
  EXPECT_EQ(allocations, 0);
}
#endif

}  // namespace
}  // namespace engine

/*
 * Drives the UI controls through a running engine and checks what they tell, where they end up and
 * which of them gets a tap. The fixture owns an engine and a canvas; tests hang objects under that
 * canvas, feed pointer, key or text input, and run frames so that the engine acts on it. Callbacks
 * add words to the shared string told, so its content shows both which events came and in what
 * order. Positions count from the middle of the parent: an object 100 wide at {} reaches from -50
 * to 50.
 */
#include "engine/Ui.h"

#include <gtest/gtest.h>

#include "engine/Class.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Input.h"

namespace engine {
namespace {

class UiTest : public ::testing::Test {
 protected:
  // The engine is declared before top, so it exists before the first object is created and
  // outlives the fixture's reference to the canvas.
  UiTest() : engine({}), top(Object::create("Canvas2D")) { top->add<Canvas>(); }

  // Without a parent the object goes directly under the canvas.
  Ref<Object> make(const std::string& name, Vec2 place, Vec2 size, Ref<Object> parent = nullptr) {
    const auto object = Object::create(name, parent ? parent.get() : top.get());
    object->setPosition(place);
    object->setSize(size);
    return object;
  }
  // Each event adds its word and a space to told, so a press and release on the control reads
  // "down up ". Clicks are not included; tests add those themselves.
  template <class C>
  void listen(C& control) {
    const auto note = [this](const char* what) {
      return Callback<const PointerEvent&>(
          [this, what](const PointerEvent&) { told += std::string(what) + " "; });
    };
    control.down.push_back(note("down"));
    control.up.push_back(note("up"));
    control.exit.push_back(note("exit"));
  }
  void frame(int count = 1) {
    for (int i = 0; i < count; ++i) engine.frame(1 / 60.0f);
  }
  // Runs a frame per pointer state, so a press, a move and a release are handled in separate
  // frames.
  void point(Vec2 place, bool down) {
    Input::feedPointer(place, down);
    frame();
  }
  void tap(Vec2 place) { point(place, true), point(place, false); }
  // Leaves the finger down at the end, so that a test can look at the state in mid-drag; release
  // it with point(to, false). The default of 10 steps moves a tenth of the way per frame.
  void drag(Vec2 from, Vec2 to, int frames = 10) {
    point(from, true);
    for (int i = 1; i <= frames; ++i) point(from + (to - from) * (static_cast<float>(i) / frames), true);
  }

  Engine engine;
  Ref<Object> top;
  std::string told;
};

TEST_F(UiTest, WhatATapOnAButtonTells) {
  const Vec2 inside{100, 100}, outside{300, 300};
  // One row of the table: before runs ahead of the press, during runs between press and release,
  // and told is the whole transcript expected, empty when the button must hear nothing.
  struct Case {
    const char* name;
    std::function<void(Object&)> before;  // with the button's object
    std::function<void(Object&)> during;  // while it is pressed
    Vec2 release;
    const char* told;
  };
  const auto nothing = [](Object&) {};
  const Case cases[] = {
      {"a tap", nothing, nothing, inside, "down up click "},
      {"released outside", nothing, nothing, outside, "down exit up "},
      {"not interactable", [](Object& o) { o.get<Button>()->interactable = false; }, nothing, inside, ""},
      {"switched off", [](Object& o) { o.get<Button>()->setEnabled(false); }, nothing, inside, ""},
      {"hidden", [](Object& o) { o.setActive(false); }, nothing, inside, ""},
      {"hidden while pressed", nothing, [](Object& o) { o.setActive(false); }, inside, "down "},
      {"hidden and shown while pressed", nothing, [](Object& o) { o.setActive(false), o.setActive(true); },
       inside, "down "},
      {"not interactable any more", nothing, [](Object& o) { o.get<Button>()->interactable = false; }, inside,
       "down up "},
      {"destroyed while pressed", nothing, [](Object& o) { o.destroy(); }, inside, "down "},
      {"all touch off", [](Object&) { Pointer::setOn(false); }, nothing, inside, ""},
      {"canvas off", [](Object& o) { o.getInParents<Canvas>()->on = false; }, nothing, inside, ""},
      {"cut off by a mask",
       [](Object& o) {
         // The holder shrinks to 10 by 10 around its middle, while the button stays at {100, 100},
         // far outside the mask.
         o.parent()->add<Mask>(), o.parent()->setSize({10, 10});
       },
       nothing, inside, ""},
      {"behind a picture that takes taps",
       [this](Object&) { make("curtain", {}, Canvas::size)->add<Image>()->takesTaps = true; }, nothing,
       inside, ""},
      {"behind a picture that takes none", [this](Object&) { make("glow", {}, Canvas::size)->add<Image>(); },
       nothing, inside, "down up click "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    const auto holder = make("holder", {}, {400, 400});
    const auto object = make("Button", inside, {80, 40}, holder);
    const auto button = object->add<Button>();
    listen(*button);
    // The click must find the button already selected, so that a listener can ask
    // Pointer::selected() who was pressed.
    button->add(Callback<>([&] {
      EXPECT_EQ(Pointer::selected(), object) << "selected before its listeners run";
      told += "click ";
    }));
    told.clear();
    each.before(*object);
    point(inside, true);
    if (object) each.during(*object);
    // The finger first moves to the release point while still down, then lifts there. That
    // separate frame is what puts "exit" ahead of "up" when the release is outside.
    point(each.release, true);
    point(each.release, false);
    EXPECT_EQ(told, each.told);
    // Some cases turn off all touch or the canvas, which the next case would inherit.
    Pointer::setOn(true);
    top->get<Canvas>()->on = true;
    // Counting upward over the live list reaches each child only as long as destroy() does not
    // shorten the list at once. The frame afterwards runs before the next case builds its own
    // objects.
    for (int i = 0; i < top->childCount(); ++i) top->child(i)->destroy();
    frame();
  }
}

// Checks three rules, each overruling the one before: the later sibling is on top, a smaller z
// beats tree order, and a canvas with its own higher order beats z.
TEST_F(UiTest, TheTopMostIsHitAsItIsDrawn) {
  const auto first = make("first", {}, {100, 100}), second = make("second", {}, {100, 100});
  first->add<Button>(), second->add<Button>();
  EXPECT_EQ(Pointer::hits({}).front(), second) << "later in the tree";
  first->setZ(-5);
  EXPECT_EQ(Pointer::hits({}).front(), first) << "nearer";
  const auto layer = second->add<Canvas>();
  layer->ownOrder = true;
  layer->order = 1;
  EXPECT_EQ(Pointer::hits({}).front(), second) << "in a higher layer";
  EXPECT_EQ(Pointer::hits({}).size(), 2u);
  // The objects reach only to x = 50, so a point at 60 hits neither.
  EXPECT_TRUE(Pointer::hits({60, 0}).empty());
}

// Stands for a component whose handlers a template names by string; both handlers write to the
// same field, last.
class Receiver : public Component {
 public:
  void Scrolled(Vec2 position) { last = position; }
  void Dragged(const PointerEvent& event) { last = event.position; }
  Vec2 last;
};
// Makes the two methods known by name, which is how the target and method pairs below refer to
// them.
const Class<Receiver> declaredReceiver("Receiver", [](auto& c) {
  c.method("Scrolled", &Receiver::Scrolled);
  c.method("Dragged", &Receiver::Dragged);
});

TEST_F(UiTest, ATemplatesHandlersHearWhereTheListAndTheFingerAre) {
  const auto receiver = top->add<Receiver>();
  const auto object = make("list", {}, {200, 400});
  const auto view = object->add<ScrollView>();
  view->content = make("content", {}, {200, 800}, object);
  view->onScroll = {{.target = receiver, .method = "Scrolled"}};
  frame();
  view->setPosition({0, 0.25f});
  frame();
  EXPECT_EQ(receiver->last.y, 0.25f);
  // Scrolled would otherwise also fire during the drag and overwrite last with the list's place
  // instead of the finger's.
  view->onScroll.clear();
  view->onDrag = {{.target = receiver, .method = "Dragged"}};
  drag({0, 0}, {30, 60});
  EXPECT_EQ(receiver->last, (Vec2{30, 60}));
}

TEST_F(UiTest, AWheelThatTurnsOneWayScrollsARow) {
  const auto object = make("row", {}, {200, 100});
  const auto view = object->add<ScrollView>();
  view->horizontal = true;
  view->vertical = false;
  view->content = make("content", {}, {600, 100}, object);
  // Only the vertical part of the wheel is turned, yet it must move the row sideways: 2 units give
  // 60, so one unit is worth 30.
  view->wheeled({0, -2});
  EXPECT_EQ(view->content->position().x, -60);
}

TEST_F(UiTest, APictureMayTakeTapsOnlyWhereItIsSeen) {
  const auto wheel = make("wheel", {}, {100, 100});
  std::vector<Pixel> halves(4, Color{1, 1, 1, 1});
  // In a 2 by 2 picture stored row by row, entries 0 and 2 are the left column, whichever row
  // comes first.
  halves[0].a = halves[2].a = 0;  // the left one is empty
  const auto image = wheel->add<Image>();
  image->picture = pictureOf(Texture::of(2, 2, halves));
  image->tapAlpha = 0.5f;
  int clicks = 0;
  wheel->add<Button>()->add(Callback<>([&] { ++clicks; }));
  // The wheel spans -50 to 50, so x = -20 falls on the empty half, whose alpha 0 is below
  // tapAlpha, and x = 20 on the opaque half.
  tap({-20, 0});
  EXPECT_EQ(clicks, 0);
  tap({20, 0});
  EXPECT_EQ(clicks, 1);
}

TEST_F(UiTest, AListTakesTheTapFromItsEntryRunsOnAndComesBackFromItsEnds) {
  const auto object = make("list", {}, {200, 400});
  object->add<Mask>();
  const auto view = object->add<ScrollView>();
  // With the pivot on its top edge, a content position of 200 puts the top of the content at the
  // top of the 400 high view. Scrolling towards the end raises that number.
  const auto content = make("content", {0, 200}, {200, 1200}, object);
  content->setPivot({0.5f, 1});
  view->content = content;
  view->bar = make("bar", {}, {10, 400}, object)->add<ScrollBar>();
  const auto entry = make("entry", {0, -100}, {200, 100}, content)->add<Button>();
  listen(*entry);
  entry->add(Callback<>([&] { told += "click "; }));
  std::vector<float> places;
  view->scrolled = Callback<Vec2>([&](Vec2 place) { places.push_back(place.y); });
  frame(2);
  // A place of 1 means the top of the list; the bar shows the visible share, here a third.
  EXPECT_FLOAT_EQ(view->position().y, 1);
  EXPECT_FLOAT_EQ(view->bar->size, 400 / 1200.0f);

  // The press lands on the entry, then the list takes it over: the entry hears "up" while the
  // finger is still down, and no click follows. The finger moved by 80, so the content goes from
  // 200 to 280.
  drag({0, 100}, {0, 180});
  EXPECT_EQ(told, "down up ");
  EXPECT_NEAR(content->position().y, 280, 0.1f) << "follows the finger";
  point({0, 180}, false);
  frame(30);
  EXPECT_GT(content->position().y, 290) << "runs on";
  // The content can travel 1200 - 400 = 800, so being 90 past the start already gives a place of 1
  // - 90 / 800 = 0.8875.
  EXPECT_LT(view->position().y, 0.9f);
  EXPECT_FALSE(places.empty());

  // Back to the top, so that pulling down leads straight beyond the end. Following the finger
  // fully would take the content to 200 - 150 = 50; the resistance must keep it above that.
  view->setPosition({0, 1});
  drag({0, 0}, {0, -150});
  EXPECT_LT(content->position().y, 200);
  EXPECT_GT(content->position().y, 50) << "goes hard beyond its end";
  // Beyond the end the bar shrinks below its usual third, while its value stays at the limit.
  EXPECT_LT(view->bar->size, 0.3f);
  EXPECT_EQ(view->bar->value, 1);
  point({0, -150}, false);
  frame(120);
  EXPECT_NEAR(content->position().y, 200, 0.1f) << "and comes back";
}

TEST_F(UiTest, AFingerOnARollingListStopsItAndTapsNothing) {
  const auto object = make("list", {}, {200, 400});
  const auto view = object->add<ScrollView>();
  view->content = make("content", {}, {200, 4000}, object);
  int clicks = 0;
  make("entry", {}, {200, 4000}, view->content)->add<Button>()->add(Callback<>([&] { ++clicks; }));
  // Sets the list rolling without a drag, so the first tap meets a moving list: it stops the list
  // and is not passed on as a click. The second tap finds it at rest and clicks.
  view->setVelocity({0, 1000});
  tap({});
  EXPECT_EQ(clicks, 0);
  const float place = view->content->position().y;
  frame(10);
  EXPECT_EQ(view->content->position().y, place);
  tap({});
  EXPECT_EQ(clicks, 1);
}

TEST_F(UiTest, AListTakesAPressOnceTheFingerHasMovedFarEnoughOnTheRealScreen) {
  const auto object = make("view", {}, {200, 400});
  const auto view = object->add<ScrollView>();
  view->content = make("content", {}, {200, 1200}, object);
  // The threshold is multiplied by the dpi: at 60 a drag begins after 30 units, so 27 is too
  // little and 33 enough; at 120 it begins after 60, so 54 and 66 lie on either side.
  Pointer::setDragThreshold(0.5f);
  for (const float dpi : {60.0f, 120.0f}) {
    Device::facts().dpi = dpi;
    drag({0, 0}, {0, dpi * 0.45f});
    EXPECT_FALSE(view->dragging());
    point({0, dpi * 0.55f}, true);
    EXPECT_TRUE(view->dragging());
    // Lifting the finger ends this drag, so the next density starts from a fresh press.
    point({0, dpi * 0.55f}, false);
  }
}

TEST_F(UiTest, ControlsTellOfChangesByCodeToo) {
  const auto slider = make("slider", {}, {200, 20})->add<Slider>();
  slider->changed =
      Callback<float>([&](float value) { told += std::to_string(static_cast<int>(value * 100)) + " "; });
  // The value 3 is cut to 1 and told as "100 "; setting 1 again changes nothing and must stay
  // silent.
  slider->set(3);
  slider->set(1);
  // On a slider from -100 to 100, x = -50 is a quarter of the way and x = 50 three quarters. The
  // drag tells values in between as well, so only the start and the end of the transcript are
  // compared.
  tap({-50, 0});
  drag({-50, 0}, {50, 0});
  point({50, 0}, false);
  EXPECT_TRUE(told.starts_with("100 25 ")) << told;
  EXPECT_TRUE(told.ends_with(" 75 ")) << told;

  const auto toggle = make("toggle", {0, 200}, {50, 50})->add<Toggle>();
  toggle->mark = make("mark", {}, {}, Ref<Object>(&toggle->object()));
  told.clear();
  toggle->changed = Callback<bool>([&](bool on) { told += on ? "on " : "off "; });
  toggle->set(true);
  // The repeated set must not be told; the tap then flips the toggle off and hides its mark.
  toggle->set(true);
  tap({0, 200});
  EXPECT_EQ(told, "on off ");
  EXPECT_FALSE(toggle->mark->active());
}

TEST_F(UiTest, TextIsEnteredIntoTheFocusedField) {
  const auto field = make("field", {}, {200, 40})->add<InputField>();
  field->label = make("label", {}, {200, 40}, Ref<Object>(&field->object()))->add<Text>();
  field->limit = 4;
  field->ended = Callback<const std::string&>([&](const std::string& text) { told += text; });
  // No field has the focus yet, so this text must vanish, not wait for the field tapped later.
  Input::feedText("lost");
  frame();
  EXPECT_EQ(field->text(), "");
  tap({});
  // The limit counts characters, not bytes: "añbc" is kept whole although it takes 5 bytes in
  // UTF-8. Each backspace likewise removes a whole character, leaving "a" after three.
  Input::feedText("añbcd");
  frame();
  EXPECT_EQ(field->text(), "añbc");
  for (int i = 0; i < 3; ++i) {
    Input::feedKey(Key::Backspace, true);
    Input::feedKey(Key::Backspace, false);
    frame();
  }
  EXPECT_EQ(field->label->text, "a");
  // A tap away from the field takes the focus from it, which is when ended hears the text.
  tap({0, 300});
  frame();
  EXPECT_EQ(told, "a");
}

TEST_F(UiTest, LayoutsPlaceWhatIsShown) {
  const auto box = make("box", {}, {300, 100});
  const auto layout = box->add<Layout>();
  layout->spacing = {10, 10};
  std::vector<Ref<Object>> cells;
  for (const char* name : {"a", "b", "c"}) cells.push_back(make(name, {}, {40, 40}, box));
  // Runs a frame first so that pending layout work is done, then lists the cells that are shown.
  const auto places = [&] {
    frame();
    std::string text;
    for (const auto& cell : cells) {
      if (cell->active()) text += fmt::format("{},{} ", cell->position().x, cell->position().y);
    }
    return text;
  };
  // The box's left edge is at -150, so a 40 wide cell has its middle at -130, and the next ones
  // follow at steps of 40 + 10.
  EXPECT_EQ(places(), "-130,0 -80,0 -30,0 ");
  cells[0]->setActive(false);
  EXPECT_EQ(places(), "-130,0 -80,0 ");
  cells[0]->setActive(true);
  layout->kind = Layout::Kind::Grid;
  layout->cell = {40, 40};
  layout->columns = 2;
  layout->now();
  // Two columns put the third cell in a second row: the top edge is at 50, so the rows have their
  // middles at 30 and 30 - 50 = -20.
  EXPECT_EQ(places(), "-130,30 -80,30 -130,-20 ");
  layout->kind = Layout::Kind::Column;
  layout->fitsContent = true;
  layout->now();
  // The box takes the size of its content at once, before any frame: 3 cells of 40 and 2 gaps of
  // 10 make 140.
  EXPECT_EQ(box->size(), (Vec2{40, 140}));
  EXPECT_EQ(places(), "0,50 0,0 0,-50 ");
}

TEST_F(UiTest, LayoutsFollowOneAnotherWithinAFrame) {
  const auto outer = make("outer", {}, {300, 100});
  outer->add<Layout>();
  const auto inner = make("inner", {}, {}, outer);
  inner->add<Layout>()->fitsContent = true;
  const auto last = make("last", {}, {40, 40}, outer);
  frame();
  make("late", {}, {100, 40}, inner);
  frame();
  // The new child widens inner to 100, and outer must place its next child by that width in the
  // same frame: left edge, plus inner, plus half of last's own 40.
  EXPECT_EQ(last->position().x, -150 + 100 + 20);
}

TEST_F(UiTest, QuickTapsAreNotLost) {
  int clicks = 0;
  make("button", {}, {100, 100})->add<Button>()->add(Callback<>([&] { ++clicks; }));
  // Six pointer changes are fed with no frame between them. Keeping only the latest state would
  // show no press at all, so they have to be queued; six frames give one to each.
  for (int i = 0; i < 3; ++i) Input::feedPointer({}, true), Input::feedPointer({}, false);
  frame(6);
  EXPECT_EQ(clicks, 3);
}

}  // namespace
}  // namespace engine

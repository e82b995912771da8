// Small pieces of the screen: lists, pagers, effects.
#include "shell/Widgets.h"

#include <gmock/gmock.h>

#include "engine/Class.h"
#include "engine/Device.h"
#include "engine/DrawList.h"
#include "engine/Input.h"

#include "Game.h"
#include "foundation/MyInfo.h"
#include "foundation/info_obj.h"
#include "shell/Fps.h"
#include "shell/ProcEffect.h"
#include "shell/ProcTouchEff.h"
#include "shell/ScrollRectSnap.h"
#include "shell/UIList.h"
#include "shell/UIScrollView.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Vec2;

// Gives each test a game and one bare object to put the widget under test on. The game is declared
// first, so it exists before the object is created and outlives it.
class WidgetTest : public ::testing::Test {
 protected:
  static std::vector<Vec2> corners(engine::Image& image) {
    engine::DrawList list;
    image.draw(list);
    list.finish();
    std::vector<Vec2> places;
    for (const auto& vertex : list.vertices()) places.push_back(vertex.position);
    return places;
  }
  Game game;
  engine::Ref<Object> object = Object::create("widget");
};

TEST_F(WidgetTest, APictureTapers) {
  object->setSize({100, 60});
  const auto image = object->add<engine::Image>();
  const auto taper = object->add<ScaleRect>();
  taper->scale_top = 0;
  taper->scale_bottom = 2;
  // The bottom edge doubles from 50 to 100 on either side, and the top edge shrinks to a point, so
  // both upper corners fall on x = 0.
  EXPECT_THAT(corners(*image),
              testing::ElementsAre(Vec2{-100, -30}, Vec2{100, -30}, Vec2{0, 30}, Vec2{0, 30}));
  taper->setEnabled(false);
  EXPECT_EQ(corners(*image)[2], (Vec2{50, 30}));
}

TEST_F(WidgetTest, TheMeterWarnsOfSlowFrames) {
  object->add<engine::Image>();
  const auto text = Object::create("Text", object)->add<engine::Text>();
  object->add<Fps>();
  const auto colorAt = [&](float frame) {
    // Runs a second and a half of frames of one length, so the rate under test is its inverse: 40,
    // 20 and 8 frames a second for the three calls below.
    for (float time = 0; time < 1.5f; time += frame) game.frame(frame);
    return text->color;
  };
  EXPECT_EQ(colorAt(0.025f), (engine::Color{1, 1, 1, 1}));
  EXPECT_THAT(text->text, testing::StartsWith("40.0 FPS\n"));
  EXPECT_EQ(colorAt(0.05f), (engine::Color{1, 0, 0, 1}));
  EXPECT_EQ(colorAt(0.125f), (engine::Color{1, 1, 0, 1}));
}

class Entry : public UIListItemBase {};
const engine::Class<Entry, UIListItemBase> declaredEntry("Entry");

// Puts a scroll view and a list on one object, 400 high against items of 100, so four items fill
// the view. The constructor body may size the item because members are initialised before it runs.
class ListTest : public WidgetTest {
 protected:
  ListTest() : scroll(object->add<engine::ScrollView>()), list(object->add<UIList>()) {
    object->setSize({300, 400});
    scroll->content = list->_content = Object::create("Content", object);
    list->_scrollRect = scroll;
    list->_viewport = object;
    item->object().setSize({300, 100});
  }
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<UIList> list;
  engine::Ref<Entry> item = Object::create("Item")->add<Entry>();
};

TEST_F(ListTest, ShowsEveryEntryWithFewItems) {
  // Keyed by the item's object, so a reused item overwrites the entry it stood for before.
  std::map<Object*, int> shown;
  list->onItemLoaded = [&](UIListItemBase& entry) { shown[&entry.object()] = entry.Index; };
  list->Create(50, item);
  EXPECT_EQ(list->_itemsList.size(), 8u);
  const auto scrollTo = [&](float place) {
    // Covers 8% of the remaining way in each step; the last step takes the rest, so the place is
    // hit exactly rather than approached.
    for (int i = 0; i < 60; ++i) {  // a page in small steps, as a finger does
      const float now = scroll->position().y;
      scroll->setPosition({0, now + (place - now) * (i == 59 ? 1 : 0.08f)});
      game.frame();
    }
  };
  const auto first = [&] { return list->_itemsList.front()->Index; };
  scrollTo(0);
  EXPECT_EQ(list->_itemsList.back()->Index, 49);
  for (const auto& entry : list->_itemsList) EXPECT_EQ(shown[&entry->object()], entry->Index);
  scrollTo(1);
  EXPECT_EQ(first(), 0);
}

TEST_F(ListTest, ADragTurnsOnePageAndAShortOneNone) {
  const auto canvas = Object::create("Canvas2D");
  canvas->add<engine::Canvas>();
  object->setParent(canvas);
  scroll->onBeginDrag = {{.target = list, .method = "OnDragBegin"}};
  scroll->onEndDrag = {{.target = list, .method = "OnDragEnd"}};
  list->_centerOnItem = list->_fitItemToViewport = true;
  list->Create(3, item);
  const auto pageAfter = [&](float way) {
    // Presses at the origin, moves in quarters of the way and then lets go. For 150 that is 37.5 a
    // frame. The frame after the release must already find the content on a whole page, 400 high.
    for (int i = 0; i <= 4; ++i) {
      engine::Input::feedPointer({0, way * static_cast<float>(i) / 4}, true);
      game.frame();
    }
    engine::Input::feedPointer({0, way}, false);
    game.frame();
    return list->_content->anchoredPosition().y / 400;
  };
  EXPECT_EQ(pageAfter(150), 1);
  EXPECT_EQ(pageAfter(60), 1);
  EXPECT_EQ(pageAfter(150), 2);
  EXPECT_EQ(pageAfter(150), 2) << "the last one";
  EXPECT_EQ(pageAfter(-150), 1);
}

TEST_F(WidgetTest, APooledGridFollowsTheLengthOfItsList) {
  const auto content = Object::create("Content", object);
  object->setSize({300, 500});
  object->add<engine::ScrollView>()->content = content;
  const auto grid = object->add<UIScrollView>();
  grid->contentRect = content;
  grid->CellSize = {300, 100};
  grid->Cols = 1;
  grid->Rows = 5;
  std::map<Object*, int> shown;
  const auto fill = [&](int count) {
    grid->init(count, Object::create("Cell"), [&](Object& cell, int index) { shown[&cell] = index; });
    int visible = 0;
    for (const auto& cell : content->children()) visible += cell->active();
    return visible;
  };
  EXPECT_EQ(fill(3), 3);
  // The view holds five rows of 100. Three entries need three cells, while 40 get seven: the five
  // in view and two spare ones.
  EXPECT_EQ(fill(40), 7);
  content->setY(content->position().y + 160);  // a row and a half
  game.frame();
  // Seven cells start out as 0 to 6. The scroll lets one row leave at the top and return as 7 at
  // the bottom; entries left from the earlier fill hold at most 2 and cannot be the maximum.
  EXPECT_EQ(std::max_element(shown.begin(), shown.end(), [](auto& a, auto& b) { return a.second < b.second; })
                ->second,
            7);
  EXPECT_EQ(fill(3), 3);
}

TEST_F(WidgetTest, APagerEasesToWholePages) {
  object->setSize({100, 100});
  const auto content = Object::create("Content", object);
  content->setSize({500, 100});
  const auto pager = object->add<ScrollRectSnap>();
  pager->content = content;
  pager->horizontal = true;
  pager->vertical = false;
  pager->snapSpeed = 10;
  pager->screens = 5;
  game.run(2);
  const auto pageAfter = [&](auto&& command) {
    command();
    game.run(3);
    return pager->position().x;
  };
  // Five screens leave four steps between 0 and 1, so one page is 0.25.
  EXPECT_NEAR(pageAfter([&] { pager->SnapToNext(); }), 0.25f, 1e-3);
  EXPECT_NEAR(pageAfter([&] { pager->SnapToPrevious(); }), 0, 1e-3);
  EXPECT_NEAR(pageAfter([&] { pager->SnapToPrevious(); }), 0, 1e-3);
  pager->wrapAround = true;
  // With wrapping, a step back from the first page leads to the last, index 4 at position 1.
  EXPECT_NEAR(pageAfter([&] { pager->SnapToPrevious(); }), 1, 1e-3);
  EXPECT_EQ(pager->CurrentScreen(), 4);
  pager->SetScreens(1);
  EXPECT_NEAR(pageAfter([&] { pager->SnapToNext(); }), 0, 1e-3) << "one page stays where it is";
}

TEST(Effects, TheScreenBouncesOnceAndComesToRest) {
  Game game;
  game.stage();
  const auto panel = *info_obj::pn_popup;
  ProcEffect::Bounce(1.5f, 0.5f);
  // Asked for while the first bounce runs, so it has no effect: the scales below peak at 1.5
  // halfway through 0.5 seconds, which is four frames.
  ProcEffect::Bounce(9, 9);
  std::vector<float> scales;
  for (int i = 0; i < 5; ++i) {
    game.frame();
    ProcEffect::Process();
    scales.push_back(panel->scale().x);
  }
  EXPECT_THAT(scales, testing::ElementsAre(1.25f, 1.5f, 1.25f, 1, 1));
}

TEST(Effects, TenTapsAreShownForASecondEach) {
  Game game;
  game.stage();
  ProcTouchEff::Init();
  myInfo().localData.IsTouch = true;
  const auto count = [] {
    int shown = 0;
    for (const auto& item : info_obj::pn_infos->find("touch/once")->children()) shown += item->active();
    return shown;
  };
  // Eleven taps meet ten items, so the count stops at 10.
  for (int i = 0; i < 11; ++i) ProcTouchEff::Touch(360, 640);
  EXPECT_EQ(count(), 10);
  EXPECT_EQ(info_obj::pn_infos->find("touch/once/item_1")->position().x, 0);
  // Eight frames of an eighth make the one second after which nothing is shown.
  for (int i = 0; i < 8; ++i) {
    game.frame();
    ProcTouchEff::Process();
  }
  EXPECT_EQ(count(), 0);
}

}  // namespace
}  // namespace tessarine

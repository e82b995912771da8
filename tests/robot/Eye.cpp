/*
 * Shows an eye a single sign for forty frames, changes the sign around the twentieth and compares
 * what the eye reports. Each case gets its own engine, canvas and eye, so nothing seen earlier
 * counts. In a frame the change comes first, then the engine draws, then the eye looks; in another
 * order it would judge the frame before.
 */
#include "robot/Eye.h"

#include <gtest/gtest.h>

#include "engine/Animation.h"
#include "engine/Engine.h"
#include "engine/Ui.h"

namespace engine {
namespace {

// The twenty frames before the event let the eye get used to the sign, so its first appearance
// isn't taken for part of the case.
constexpr int event = 20, end = 40;  // frames

// A sign; `change` is called before each frame.
std::string seen(const std::function<void(Text&, int frame)>& change) {
  Engine engine({});
  const auto top = Object::create("Canvas2D");
  top->add<Canvas>();
  const auto sign = Object::create("sign", top);
  sign->setSize({400, 100});
  const auto text = sign->add<Text>();
  text->text = "WELCOME";
  Eye eye;
  std::string told;
  for (int frame = 0; frame < end; ++frame) {
    change(*text, frame);
    engine.frame(1 / 60.0f);
    eye.look(0);
    // Taken after every look and joined, so a flash is found whichever frame reports it.
    for (const std::string& flash : eye.take()) told += flash + "\n";
  }
  return told;
}

TEST(Eye, TellsWhatFlashes) {
  struct Case {
    const char* name;
    std::function<void(Text&, int)> change;  // frames from the event on
    // Just the start of a report; the sign's path is added when it is looked for.
    const char* told;                        // none: it is quiet
  };
  // The limits lie in the cases: a sign that is there for one frame or gone for two is told, one
  // that stays for four is not.
  const auto shown = [](Text& text, bool on) { text.object().setActive(on); };
  const Case cases[] = {
      {"comes and stays", [&](Text& text, int frame) { shown(text, frame >= 0); }, nullptr},
      {"comes for a frame", [&](Text& text, int frame) { shown(text, frame == 0); }, "1 frame: comes, goes"},
      {"comes for four", [&](Text& text, int frame) { shown(text, frame >= 0 && frame < 4); }, nullptr},
      {"is gone for two", [&](Text& text, int frame) { shown(text, frame != 0 && frame != 1); },
       "2 frames: gone"},
      {"grows from its full size",
       [&](Text& text, int frame) {
         // Full size at frame 0, then 0.2 at frame 1 and a tenth more each frame up to 1 at frame
         // 9. The single frame at full size is the flash.
         shown(text, frame >= 0);
         text.object().setScale(frame <= 0 ? 1 : std::min(1.0f, 0.1f + 0.1f * static_cast<float>(frame)));
       },
       "1 frame: comes, jumps"},
      {"moves at an even pace", [](Text& text, int frame) { text.object().setX(20.0f * (frame + event)); },
       nullptr},
      {"begins with its last sum",
       [&](Text& text, int frame) {
         // Appears with its final sum, then counts 10, 20, 30 from the next frame on. The case
         // below counts in the same way without that start and is quiet.
         shown(text, frame >= 0);
         text.set(frame <= 0 ? "9,000" : std::to_string(frame * 10));
       },
       "1 frame: comes, changes"},
      {"counts", [](Text& text, int frame) { text.set(std::to_string(std::max(frame, 0) * 10)); }, nullptr},
      {"flashes off the screen",
       [&](Text& text, int frame) {
         text.object().setX(1000);
         shown(text, frame == 0);
       },
       nullptr},
      {"flashes behind something",
       [&](Text& text, int frame) {
         // Made once, in the first frame. It is larger than the sign and added after it, so it
         // lies in front and hides the flash.
         const auto wall = text.object().parent()->find("wall");
         if (!wall) {
           const auto made = Object::create("wall", text.object().parent());
           made->setSize({500, 200});
           made->add<Image>();
         }
         shown(text, frame == 0);
       },
       nullptr},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    // Moves the count so that a case sees its event at 0 and the frames before it as negative.
    const std::string told = seen([&](Text& text, int frame) { one.change(text, frame - event); });
    if (one.told) {
      EXPECT_NE(told.find(std::string(one.told) + " Canvas2D/sign"), std::string::npos) << told;
    } else {
      EXPECT_EQ(told, "");
    }
  }
}

}  // namespace
}  // namespace engine

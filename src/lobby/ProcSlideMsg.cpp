#include "lobby/ProcSlideMsg.h"

#include "engine/Clock.h"

#include "foundation/info_obj.h"

namespace tessarine {
namespace {

constexpr float TIME_ONCE = 13;  // seconds a pass

float width() {
  return info_obj::pn_infos->size().x;
}

// How far from the middle a line lies when it comes and when it has gone: one that is wider than the screen
// begins beside it, too.
float reach(const engine::Text& line) {
  return std::max(width(), (width() + line.measure().x) / 2);
}

}  // namespace

void ProcSlideMsg::Init() {
  Go = info_obj::pn_infos->find("SlideMessage");
  txt = Go->find("txt")->get<engine::Text>();
  txt->object().setPosition({width(), 0});
  lst->clear();
  Hide();
}

void ProcSlideMsg::Insert(const std::string& str, int type) {
  lst->push_back({type, str});
}

void ProcSlideMsg::SetMode(int m) {
  mode = m;
  time = 0;
}

void ProcSlideMsg::Hide() {
  if (Go) Go->setActive(false);
  SetMode(MODE_IDLE);
}

void ProcSlideMsg::Appear() {
  const info_slide message = lst->front();
  txt->set(message.str);
  txt->object().setPosition({message.type == TYPE_FIX ? 0 : reach(**txt), 0});
  if (message.type == TYPE_FIX) {
    SetMode(MODE_SLIDE_FIX);
    lst->erase(lst->begin());
  } else {
    SetMode(message.type == TYPE_ONCE ? MODE_SLIDE_1X : MODE_SLIDE_2X);
  }
  Go->setActive(true);
}

void ProcSlideMsg::Process() {
  if (!Go) return;
  if (*mode == MODE_IDLE || *mode == MODE_SLIDE_FIX) {
    if (!lst->empty()) Appear();
    return;
  }
  time += engine::Clock::delta();
  const float whole = *mode == MODE_SLIDE_1X ? TIME_ONCE : 2 * TIME_ONCE;
  if (*time < whole) {
    const float pass = std::fmod(*time, TIME_ONCE) / TIME_ONCE;
    txt->object().setPosition({reach(**txt) * (1 - 2 * pass), 0});
    return;
  }
  lst->erase(lst->begin());
  if (lst->empty()) {
    Hide();
  } else {
    Appear();
  }
}

}  // namespace tessarine

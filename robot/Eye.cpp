/*
 * Keeps the looks of each drawn text and image over the last fifteen frames and notes changes that
 * are undone within three. look() runs once a frame: it walks the scene, note() writes a look per
 * thing into the ring, judge() weighs a flash that was over five frames ago, and tell() puts the
 * findings into words for take(). The verdict comes late because the frames after a flash must be
 * known too. The ring is indexed by frame number modulo `kept`, so no method may ask for an older
 * frame.
 */
#include "Eye.h"

#include <cmath>
#include <limits>

#include "engine/Animation.h"
#include "engine/Input.h"
#include "engine/SceneWalk.h"
#include "engine/Ui.h"

#include "slot/Symbol.h"

using namespace engine;

namespace {

constexpr Box screen{-360, -640, 720, 1280};
constexpr float whisper = 0.1f;  // alpha that nobody notices
constexpr float small = 4;       // units that nobody notices

// From the one to the other, corner by corner.
double wayBetween(const Box& a, const Box& b) {
  // The largest shift of the four edges, so that growing counts like moving: a box that stays at x
  // = 0 and goes from width 100 to 140 gives 40.
  const float left = std::abs(a.x - b.x), right = std::abs(a.x + a.width - b.x - b.width);
  const float low = std::abs(a.y - b.y), high = std::abs(a.y + a.height - b.y - b.height);
  return std::max({left, right, low, high});
}

// Without its digits, which make the number; "1.5K" is 1500.
std::string withoutNumber(const std::string& words, double& number) {
  constexpr std::string_view units = "KMBT";
  std::string rest, digits;
  double unit = 1;
  char last = 0;
  for (const char c : words) {
    const bool isDigit = (c >= '0' && c <= '9') || (c == '.' && !digits.empty());
    // A unit counts only right behind a digit, so the K of "Kings 5" stays among the words.
    const std::size_t thousands = last >= '0' && last <= '9' ? units.find(c) : std::string_view::npos;
    if (thousands != std::string_view::npos) {
      // K has index 0 and gives 1000, M has index 1 and gives 1000 * 1000, so "2M" is two million.
      unit = std::pow(1000, thousands + 1);
    } else if (c != ',') {
      (isDigit ? digits : rest) += c;
    }
    last = c;
  }
  number = digits.empty() ? 0 : unit * std::strtod(digits.c_str(), nullptr);
  return rest;
}

// How far a text has counted; without end when it says something else, and between two pictures.
double countBetween(const std::string& a, const std::string& b, bool isText) {
  if (a == b) return 0;
  if (!isText) return std::numeric_limits<double>::infinity();
  double from = 0, to = 0;
  const std::string words = withoutNumber(a, from);
  if (words != withoutNumber(b, to)) return std::numeric_limits<double>::infinity();
  // The sign is kept because isOnItsWay() compares directions: "Win 10" to "Win 15" gives 5, the
  // way back -5.
  return words.find(':') == std::string::npos ? to - from : 0;  // a clock may always go on
}

bool isWithin(const Box& inner, const Box& outer) {
  return inner.x >= outer.x - 1 && inner.y >= outer.y - 1 &&
         inner.x + inner.width <= outer.x + outer.width + 1 &&
         inner.y + inner.height <= outer.y + outer.height + 1;
}

bool isVisible(const Box& seen) {
  return seen.width > small && seen.height > small;
}

}  // namespace

void Eye::look(double time) {
  time_ = time;
  ++frame_;
  const bool isDown = Input::held(Key::Space) || Input::pointerDown();
  if (isDown && !isDown_) pressed_ = frame_;
  isDown_ = isDown;
  // Before things_ is thinned out, because these entries point into it and are read here.
  std::erase_if(known_, [](const auto& entry) { return !entry.second->object; });
  // A thing outlives its object until its last look has left the ring, as the destroyed one may
  // have been the flash.
  std::erase_if(things_, [](const auto& thing) {
    return !thing->object && std::ranges::none_of(thing->looks, &Look::there);
  });
  // This slot still holds the look of fifteen frames ago. Whatever note() doesn't fill again
  // counts as gone in this frame.
  for (const auto& thing : things_) thing->looks[frame_ % kept].there = false;
  std::vector<Box> masks;
  int order = 0;
  walkScene(masks, [&](const Object& object, const Place& place) {
    if (!object.has(Role::Drawable)) return true;
    for (const auto& component : object.components()) {
      if (component->role() != Role::Drawable || !component->enabled()) continue;
      Look look{.there = true, .depth = place.depth, .layer = place.layer, .order = order++};
      // Until note() replaces it, `seen` carries the mask in scene units; without a mask it stays
      // an empty Box().
      if (place.mask >= 0) look.seen = masks[place.mask];
      note(static_cast<const Drawable&>(*component), std::move(look));
    }
    return true;
  });

  std::vector<Flash> flashes;
  for (const auto& thing : things_) {
    if (std::string what = judge(*thing); !what.empty()) flashes.push_back({thing.get(), std::move(what)});
  }
  tell(flashes);
}

void Eye::note(const Drawable& drawable, Look look) {
  const auto* text = dynamic_cast<const Text*>(&drawable);
  const auto* image = dynamic_cast<const Image*>(&drawable);
  if (!text && !image) return;
  const Object& object = drawable.object();
  const bool isCut = look.seen != Box();
  const Box box = image ? image->box() : object.rect();
  const Affine& world = object.world();
  const Vec2 low{box.x, box.y}, high{box.x + box.width, box.y + box.height};
  // A hundred times the scene's units are those of `screen`, in which the limits for size and way
  // are given as well.
  const auto scaled = [](Box box) -> Box {
    return {box.x * 100, box.y * 100, box.width * 100, box.height * 100};
  };
  look.box = scaled(upright(
      {world.point(low), world.point({low.x, high.y}), world.point(high), world.point({high.x, low.y})}));
  look.alpha = drawable.color.a;
  look.there = look.alpha > whisper && (text ? !text->text.empty() : image->filled > 0);
  // The slot stays marked as gone, and something that has never shown yet gets no Thing.
  if (!look.there) return;
  look.seen = common(look.box, isCut ? common(scaled(look.seen), screen) : screen);
  // Only what fills its whole box may hide others; a tilted, partly filled or translucent image
  // would leave gaps in it.
  look.solid = image && look.alpha > 0.99f && world.b == 0 && image->fill == Image::Fill::None &&
               isVisible(look.seen) && isSolid(*image);
  look.words = text ? text->text : image->picture ? image->picture->name : "";

  Thing*& thing = known_[&drawable];
  // A new drawable may get the address of an old one. The object tells them apart, so that it
  // doesn't inherit a stranger's looks.
  if (!thing || thing->object.get() != &object) {
    things_.push_back(std::make_unique<Thing>());
    thing = things_.back().get();
    thing->object = const_cast<Object*>(&object);
    thing->path = object.path();
    thing->isText = text;
    thing->isCell = static_cast<bool>(object.getInParents<tessarine::Symbol>());
    thing->isControl = static_cast<bool>(object.getInParents<Control>());
    learn(*thing);
  }
  thing->looks[frame_ % kept] = std::move(look);
}

// Nothing shines through it, but at its corners.
bool Eye::isSolid(const Image& image) {
  const Picture& picture = image.picture;
  if (!picture || !picture->texture) return true;
  // Each picture is sampled once, at 9 by 9 points; a single one with alpha 250 or less makes it
  // not solid. The weak key doesn't keep the picture alive.
  const auto [known, isNew] = solid_.try_emplace(picture, true);
  for (int y = 1; isNew && y < 10; ++y) {
    for (int x = 1; x < 10; ++x) {
      const Box& area = picture->area;
      const Pixel pixel = picture->texture->at(static_cast<int>(area.x + area.width * 0.1f * x),
                                               static_cast<int>(area.y + area.height * 0.1f * y));
      known->second &= pixel.a > 250;
    }
  }
  return known->second;
}

Eye::Step Eye::step(const Thing& thing, int frame) const {
  const Look& from = thing.looks[(frame - 1) % kept];
  const Look& to = thing.looks[frame % kept];
  // `comes` stands for coming and going alike. There is nothing to measure then, so the other
  // fields stay 0.
  if (from.there != to.there) return {.comes = true};
  if (!to.there) return {};
  return {.rises = from.layer != to.layer,
          .way = wayBetween(from.box, to.box),
          .fade = std::abs(from.alpha - to.alpha),
          .count = countBetween(from.words, to.words, thing.isText)};
}

// What changes in this frame as it doesn't around it; `other` is the flash's other end.
const char* Eye::surprise(const Thing& thing, int frame, int other) const {
  const Step now = step(thing, frame);
  if (!now.comes && !now.rises && now.way < 30 && now.fade < 0.4 && now.count == 0) return nullptr;
  Step usual;
  int comings = 0;
  // Starts at frame_ - 13, since step() also reads the frame before and frame_ - 14 is the oldest
  // kept. Both ends of the flash are left out, or they would pass for usual themselves.
  for (int i = frame_ - kept + 2; i <= frame_; ++i) {
    if (i == frame || i == other) continue;
    const Step around = step(thing, i);
    comings += around.comes;
    usual.way = std::max(usual.way, around.way);
    usual.fade = std::max(usual.fade, around.fade);
    usual.count = std::max(usual.count, std::abs(around.count));
  }
  // One other coming or going nearby is no habit yet; from two on it is flicker.
  if (now.comes) return comings < 2 ? "comes" : nullptr;
  if (now.rises) return "rises";
  // What moves already must jump further: with a usual way of 10 units a frame, only more than 60
  // counts.
  if (now.way > 30 + 3 * usual.way) return "jumps";
  if (now.fade > 0.4 + 3 * usual.fade) return "glares";
  // Other words count as infinite. Once, that is a surprise; if it happens around the flash too,
  // it isn't, as infinity is not greater than infinity.
  if (std::abs(now.count) > 3 * usual.count) return "changes";
  return nullptr;
}

std::string Eye::judge(const Thing& thing) const {
  if (thing.isCell) return {};
  // With frame_ at 100 this is 95, and the flash begins at 94, 93 or 92. That leaves 95 to 100
  // after it and, for the longest, 86 to 91 before it, just what the ring holds.
  const int after = frame_ - framesAround + 1;  // the first frame in which it's over
  for (int length = 1; length <= flashFrames; ++length) {
    const int begin = after - length;
    const char* end = surprise(thing, after, begin);
    if (!end) continue;
    const char* start = surprise(thing, begin, after);
    if (!start || isOnItsWay(thing, begin, after)) continue;
    if (thing.isControl && pressed_ >= begin - 1 && pressed_ <= after) return {};  // as soon as he could
    // Wrapping clips excuse a jump, blinking ones the rest, but a change of layer is never
    // excused. Both ends must be meant.
    const auto isMeant = [&](std::string_view change) {
      return change == "jumps" ? thing.wraps : change != "rises" && thing.blinks;
    };
    if (isMeant(start) && isMeant(end)) return {};
    const Look& flash = thing.looks[begin % kept];
    if (flash.there && thing.isText && flash.words == "-") return {};  // until the server answers
    // A flash that is there must be visible itself; a gap matters only when the thing could be
    // seen on both sides of it.
    if (flash.there ? !isSeen(thing, begin) : !isSeen(thing, begin - 1) || !isSeen(thing, after)) return {};
    // In turn: it came in place of another, another came in its place, or another filled its gap.
    // The picture on the screen stays the same in each case.
    if (isReplaced(thing, begin, begin - 1) || isReplaced(thing, after - 1, after) ||
        isReplaced(thing, begin - 1, begin)) {
      return {};
    }
    const Look &old = thing.looks[(begin - 1) % kept], &next = thing.looks[after % kept];
    // What returns with other words or another alpha isn't the old look coming back, so the time
    // between was no gap.
    if (!flash.there && (old.words != next.words || std::abs(old.alpha - next.alpha) > 0.4f)) return {};
    std::string what = fmt::format("{} frame{}: ", length, length > 1 ? "s" : "");
    if (!flash.there) return what + "gone";
    // The thing was there, so an end that "comes" is its going: "2 frames: comes, goes".
    return what + start + (end == std::string_view("comes") ? ", goes" : std::string(", ") + end);
  }
  return {};
}

// A slow count, or the last picture of a film.
bool Eye::isOnItsWay(const Thing& thing, int begin, int after) const {
  // 10, 11, 12 has steps of 1 and 1 with a product above 0, so it still counts. 10, 99, 10 has 89
  // and -89 and remains a flash. A new picture is infinite, and excused only if the image goes
  // right after it.
  const Step first = step(thing, begin), last = step(thing, after);
  return std::isfinite(first.count) && std::isfinite(last.count) ? first.count * last.count > 0
                                                                 : !thing.isText && last.comes;
}

// Which of its changes a clip means: lamps, eyelids, films, clouds that begin anew.
void Eye::learn(Thing& thing) {
  std::string path;  // below the animated object
  const auto see = [&](const ClipPtr& clip) {
    if (!clip) return;
    for (const Clip::Track& track : clip->tracks) {
      // A track on an object above the thing changes it as well, but counts only in a looping
      // clip. The added "/" compares whole names: "a" holds "a/b" but not "ab".
      const bool isOwn = track.path == path;
      if (!isOwn && !(clip->loops && (path + "/").starts_with(track.path.empty() ? "" : track.path + "/")))
        continue;
      using enum Clip::Value;
      if (track.value == Active || track.value == Enabled || track.value == Picture || track.value == Alpha) {
        thing.blinks |= !thing.isText;
      } else if (clip->loops && std::abs(track.curve.at(0) - track.curve.at(clip->length)) > 1) {
        // A loop that runs from 0 to 300, say, leaps back by 300 each time it begins again.
        thing.wraps = true;
      }
    }
  };
  // Climbs to the root. The path grows at its front by each name passed, so it always fits the
  // tracks of the object reached.
  for (auto object = thing.object; object; object = object->parent()) {
    if (const auto player = object->get<ClipPlayer>()) std::ranges::for_each(player->clips, see);
    if (const auto animator = object->get<Animator>(); animator && animator->controller) {
      for (const auto& state : animator->controller->states) see(state.clip);
    }
    path = object->name() + (path.empty() ? "" : "/" + path);
  }
}

// On the screen, and nothing solid before it.
bool Eye::isSeen(const Thing& thing, int frame) const {
  const Look& look = thing.looks[frame % kept];
  if (!look.there || !isVisible(look.seen)) return false;
  const Rank rank{look.layer, look.depth, look.order};
  // A single cover must hide the whole visible part; two that hide one half each don't count.
  return std::none_of(things_.begin(), things_.end(), [&](const auto& other) {
    const Look& cover = other->looks[frame % kept];
    return cover.there && cover.solid && rank < Rank{cover.layer, cover.depth, cover.order} &&
           isWithin(look.seen, cover.seen);
  });
}

// Another one of the same looks takes its place.
bool Eye::isReplaced(const Thing& thing, int from, int to) const {
  const Look& look = thing.looks[from % kept];
  if (!look.there || thing.looks[to % kept].there) return false;
  return std::any_of(things_.begin(), things_.end(), [&](const auto& other) {
    const Look& next = other->looks[to % kept];
    return next.there && !other->looks[from % kept].there && next.words == look.words &&
           wayBetween(look.seen, next.seen) < 30;
  });
}

// Those that do the same at once are told together, below the object that holds them all.
void Eye::tell(const std::vector<Flash>& flashes) {
  std::map<std::string, std::vector<const Thing*>> alike;
  for (const Flash& flash : flashes) alike[flash.what].push_back(flash.thing);
  for (const auto& [what, things] : alike) {
    std::string path = things[0]->path;
    // The path loses one name at a time until it lies above each thing: "a/b/c" and "a/d" end at
    // "a".
    for (const Thing* thing : things) {
      while (!(thing->path + "/").starts_with(path + "/")) path.erase(path.rfind('/'));
    }
    // The last frame of the flash was six frames ago, 0.1 seconds: judged at 12.50, it is noted as
    // 12.40.
    std::string line = fmt::format("{:.2f} {} {}", time_ - framesAround / 60.0, what, path);
    if (things.size() > 1) line += fmt::format(" ({} things)", things.size());
    const std::string& words = things[0]->looks[(frame_ - framesAround) % kept].words;
    if (things[0]->isText) line += " \"" + words + "\"";
    noted_.push_back(line);
  }
}

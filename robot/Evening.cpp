/*
 * Plays the game as a robot would: it starts the engine, advances it in fixed steps, finds things
 * by name or text and feeds taps, keys and drags. begin sets up an engine with its clock, seed,
 * log and network listeners, and quit takes it down again. The evening's time advances in frame
 * alone, which can end the game, so longer actions look at engine_ before they go on. Names are
 * resolved by walking the active objects, and a tap by name happens only if the topmost hit at
 * that place belongs to what was named.
 */
#include "Evening.h"

#include <filesystem>
#include <fstream>

#include "engine/Background.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/EnumNames.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/Sound.h"
#include "engine/Storage.h"
#include "engine/Template.h"
#include "engine/Ui.h"
#include "engine/Web.h"

#include "foundation/Launch.h"

using namespace engine;

namespace {

constexpr float frameSeconds = 1.0f / 60;

std::string readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

// The text without its marks.
std::string plain(const std::string& text) {
  std::string result;
  bool mark = false;
  for (const char c : text) {
    // The mark is set before the append and cleared after it, so both brackets are dropped along
    // with what they hold.
    if (c == '<') mark = true;
    if (!mark) result += c;
    if (c == '>') mark = false;
  }
  return result;
}

// Visits parents before their children and stops when found returns true. An inactive or doomed
// object hides everything below it.
template <class F>
bool walk(const Object& object, F&& found) {
  if (!object.activeInScene() || object.doomed()) return false;
  if (found(object)) return true;
  for (const auto& child : object.children()) {
    if (walk(*child, found)) return true;
  }
  return false;
}

bool bears(const Object& object, std::string_view name) {
  const std::string& own = object.name();
  // The part after the last underscore counts as a name too: Panel_Close answers to Close. Without
  // an underscore npos + 1 is 0, and the whole name is compared.
  if (own == name || own.substr(own.rfind('_') + 1) == name) return true;
  if (name.find('/') != std::string_view::npos && object.path().ends_with(name)) return true;
  const auto text = object.get<Text>();
  return text && plain(text->text) == name;
}

Vec2 middle(const Object& object) {
  const auto corners = object.worldCorners();
  const Vec2 world = (corners[0] + corners[2]) * 0.5f;
  return world * 100;  // the canvas is scaled by 0.01
}

WebRequest::Headers gameTime(double seconds) {
  return {{"Game-Time", std::to_string(static_cast<std::int64_t>(seconds))}};
}

bool isOnScreen(Vec2 position) {
  return std::abs(position.x) < 360 && std::abs(position.y) < 640;
}

}  // namespace

bool isWithin(const Object* object, const Object& ancestor) {
  for (; object; object = object->parent().get()) {
    if (object == &ancestor) return true;
  }
  return false;
}

Evening::Evening(Place place) : place_(std::move(place)) {
  address_ = Json::parse(readFile(place_.settings)).at("game").asText() + "/";
  if (place_.journal.empty()) return;
  journal_.emplace(place_.journal, place_.lastHours);
  journal_->hide(address_);
  journal_->hide(place_.folder);
}

Evening::~Evening() {
  quit();
}

void Evening::start() {
  begin();
  // begin comes first, so that the log, sound and network listeners already hear the launch.
  tessarine::launch(place_.settings);
}

void Evening::show(const std::string& scene) {
  quit();
  begin();
  if (!Resources::enter(scene)) throw std::runtime_error("there is no scene \"" + scene + "\"");
}

void Evening::begin() {
  Engine::Options options;
  options.folder = place_.folder;
  options.resources = place_.resources;
  engine_ = std::make_unique<Engine>(options);
  Device::facts().id = "robot";  // the store sells to a device
  Clock::setUtc(clock_);
  // Each start adds one to the seed, so restarts differ from each other and yet repeat in the next
  // evening with the same seed.
  Random::seed(place_.seed + static_cast<std::uint64_t>(starts_++));
  Log::setTerminal(false);
  Log::subscribe([this](const std::string& text, const std::string&, LogKind kind) {
    static const char* const kinds[] = {"log", "warning", "error", "exception"};
    log_.push_back({time_, kind, text});
    note({{"what", kinds[static_cast<int>(kind)]}, {"text", text}});
  });
  SoundDevice::listen(Callback<const SoundDevice::Entry&>([this](const SoundDevice::Entry& entry) {
    Json::Members members{{"what", "sound"}, {"operation", entry.operation}, {"name", entry.name}};
    if (entry.volume != 1) members.emplace_back("volume", entry.volume);
    if (entry.loops) members.emplace_back("loops", true);
    note(std::move(members));
  }));
  WebRequest::always([] { return gameTime(Clock::utcNow()); });
  WebRequest::setTransport(sendInTime);
  Mail::setTransport(mailInTime);
  live_.emplace([this](const Json& order) { return tell(order); });
  tell(Json::object({{"do", "live"}}));  // the rooms' own beat ends
  WebRequest::listen([this](const WebRequest::Order& order, const WebRequest* answer) {
    if (order.url == address_ + "control.php") return;  // no part of the evening
    // The listener is called with no answer when a request goes out, and with one when it comes
    // back.
    if (answer) {
      note(
          {{"what", "answer"}, {"url", order.url}, {"status", answer->status()}, {"error", answer->error()}});
    } else {
      note({{"what", "request"}, {"url", order.url}});
    }
  });
}

void Evening::quit() {
  if (!engine_) return;
  // Kept before the engine goes, so the next begin and orders sent in between go on from this
  // time.
  clock_ = Clock::utcNow();
  engine_.reset();
}

double Evening::time() const {
  return time_;
}

void Evening::later(double seconds) {
  Clock::setUtc(Clock::utcNow() + seconds);
}

void Evening::note(Json::Members members) {
  if (journal_) journal_->note(time_, std::move(members));
}

void Evening::did(const std::string& step) {
  constexpr std::size_t most = 50;
  note({{"what", "step"}, {"text", step}});
  steps_.push_back(fmt::format("{:.1f} {}", time_, step));
  if (steps_.size() > most) steps_.pop_front();
}

void Evening::frame() {
  // Work in the background ends here, so its results arrive in the same frame in each run and not
  // when a thread happens to finish.
  BackgroundWork::finishAll();
  live_->lead(frameSeconds);
  time_ += frameSeconds;
  step(*engine_, frameSeconds);
  if (eye_) eye_->look(time_);
  // Last, because it destroys the engine that step has just used; after any frame engine_ may be
  // empty.
  if (Device::quits()) quit();
}

void Evening::play(float seconds) {
  for (const double end = time_ + seconds; time_ < end && engine_;) frame();
}

Ref<Object> Evening::seen(std::string_view name) const {
  const Object* match = nullptr;
  for (const auto& top : Scene::tops()) {
    // The assignment is part of the condition: it keeps the object and, being a pointer that isn't
    // null, lets walk stop at the first match.
    if (walk(*top, [&](const Object& object) { return bears(object, name) && (match = &object); })) break;
  }
  return const_cast<Object*>(match);
}

std::vector<std::string> Evening::textsOf(std::string_view name) const {
  std::vector<std::string> texts;
  if (const auto object = seen(name)) {
    for (const auto& text : object->all<Text>(false)) texts.push_back(plain(text->text));
  }
  return texts;
}

std::vector<std::string> Evening::allTexts() const {
  std::vector<std::string> texts;
  for (const auto& top : Scene::tops()) {
    walk(*top, [&](const Object& object) {
      const auto text = object.get<Text>();
      if (text && !text->text.empty() && isOnScreen(middle(object))) texts.push_back(plain(text->text));
      return false;
    });
  }
  return texts;
}

std::vector<Evening::Target> Evening::targets() const {
  std::vector<Target> list;
  for (const auto& top : Scene::tops()) {
    walk(*top, [&](const Object& object) {
      const auto control = object.get<Control>();
      const Vec2 position = middle(object);
      if (control && control->interactable && isOnScreen(position)) {
        const auto hits = Pointer::hits(position);
        // A control counts only if the topmost hit at its middle is the control or something in
        // it; one that a popup covers is left out.
        if (!hits.empty() && isWithin(hits[0].get(), object))
          list.push_back({const_cast<Object*>(&object), position});
      }
      return false;
    });
  }
  return list;
}

// Waits, as a finger would, until what it wants stands still.
bool Evening::press(std::string_view name, float seconds) {
  const auto place = placeOf(name);
  if (!place) return false;
  frame();
  if (placeOf(name) != place) return false;
  press(*place, seconds);
  return true;
}

std::optional<Vec2> Evening::placeOf(std::string_view name) const {
  std::optional<Vec2> around;  // the innermost control with something of that name in it
  for (const Target& target : targets()) {
    if (bears(*target.object, name)) return target.position;
    // No break here: targets come parents first, so the last match is the innermost of nested
    // controls.
    if (walk(*target.object, [&](const Object& object) { return bears(object, name); }))
      around = target.position;
  }
  if (around) return around;
  const auto object = seen(name);  // no control of its own: the picture itself
  if (!object || !isOnScreen(middle(*object))) return std::nullopt;
  const auto hits = Pointer::hits(middle(*object));
  // The other way round than in targets: the hit may be a parent that takes the tap for the
  // picture.
  if (hits.empty() || !isWithin(object.get(), *hits[0])) return std::nullopt;
  return middle(*object);
}

void Evening::press(Vec2 position, float seconds) {
  const auto hits = Pointer::hits(position);
  did((seconds >= 1 ? "hold " : "tap ") + (hits.empty() ? "nothing" : hits[0]->path()));
  Input::feedPointer(position, true);
  frame();
  play(seconds);
  if (!engine_) return;
  Input::feedPointer(position, false);
  frame();
}

void Evening::press(Key key, float seconds) {
  did((seconds >= 1 ? "hold key " : "key ") + std::string(enumNames<Key>[static_cast<std::size_t>(key)]));
  Input::feedKey(key, true);
  frame();
  play(seconds);
  if (!engine_) return;
  Input::feedKey(key, false);
  frame();
}

void Evening::drag(const Object& object, Vec2 way, int rest) {
  constexpr int steps = 12;
  const Vec2 start = middle(object);
  did(fmt::format("drag {} by {:.0f} {:.0f}", object.path(), way.x, way.y));
  for (int i = 0; i <= steps + rest && engine_; ++i) {
    // Step 6 of 12 is halfway; after step 12 the factor stays at 1, so the finger rests at the end
    // for rest more frames.
    Input::feedPointer(start + way * std::min(1.0f, static_cast<float>(i) / steps), true);
    frame();
  }
  if (!engine_) return;
  Input::feedPointer(start + way, false);
  frame();
}

// Makes at most one drag in the nearest scroll view around the object and returns true if the game
// still runs, so it can be called until it returns false. False also comes when there is no such
// object or view, or when the object's middle is already in view. With a view 600 high and the
// object 500 below its middle, way.y is 500 and the drag 300; if the list follows the finger, the
// 200 left is within the 300 of room.
bool Evening::scrollTo(std::string_view name) {
  constexpr float reach = 300;
  const auto object = seen(name);
  for (auto list = object ? object->parent() : nullptr; list; list = list->parent()) {
    const auto view = list->get<ScrollView>();
    if (!view) continue;
    const Vec2 way = middle(*list) - middle(*object), room = list->size() * 0.5f;
    const bool isHidden =
        (view->horizontal && std::abs(way.x) > room.x) || (view->vertical && std::abs(way.y) > room.y);
    if (!isHidden) return false;
    // A finger that rests before it lets go doesn't fling the list past what it looks for.
    drag(*list, {std::clamp(way.x, -reach, reach), std::clamp(way.y, -reach, reach)}, 30);
    play(0.5f);
    return running();
  }
  return false;
}

std::vector<std::string> Evening::flashes() {
  return eye_ ? eye_->take() : std::vector<std::string>();
}

void Evening::shot(const std::string& path) {
  if (const auto folder = std::filesystem::path(path).parent_path(); !folder.empty()) {
    std::filesystem::create_directories(folder);
  }
  Renderer::shot(path);
}

Json Evening::ask(Json order) {
  note({{"what", "order"}, {"order", order}});
  return tell(order);
}

Json Evening::tell(const Json& order) const {
  const auto answer = WebRequest::fetch(
      {address_ + "control.php", order.write(), gameTime(running() ? Clock::utcNow() : clock_), true});
  // Status 400 is looked at first, because its body holds the server's reason.
  if (answer->status() == 400)
    throw std::runtime_error("the server refuses this order: " +
                             Json::parse(answer->bytes()).at("error").asText());
  if (!answer->error().empty()) throw std::runtime_error("the server doesn't answer: " + answer->error());
  return Json::parse(answer->bytes());
}

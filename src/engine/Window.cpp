/*
 * Owns the SDL window and its renderer, turns SDL events into game input and keeps textures up to
 * date. open() makes a visible window, while drawer() makes a small offscreen one if there is no
 * renderer yet. step() polls the events of a visible window, and take() maps their positions onto
 * the canvas through the box that screen() computes. Pictures remember the number of the renderer
 * they were made with, so a texture is no longer used once that renderer is closed.
 */
#include "engine/Window.h"

#include <SDL.h>

#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Static.h"

namespace engine {
namespace {

// Kept outside State as plain numbers, so that a Picture destroyed after the State can still
// compare with it.
int openDrawer = 0;  // its number while there is one
// Counts up and is not reset, so a new renderer can't be mistaken for an earlier one.
int lastDrawer = 0;

struct State {
  State() = default;
  ~State() { close(); }
  // Reads nothing from its source: assigning closes the window and puts the fields back to their
  // defaults.
  State& operator=(State&&) {
    close();
    failed = turned = false;
    liesOnSide = nullptr;
    fingers.clear();
    return *this;
  }
  void close() {
    if (!started) return;
    // Set before the renderer is destroyed, since its textures are freed with it. From here on
    // Pictures treat theirs as gone.
    openDrawer = 0;
    if (drawer) SDL_DestroyRenderer(drawer);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    drawer = nullptr;
    window = nullptr;
    started = visible = false;
  }

  SDL_Window* window = nullptr;
  SDL_Renderer* drawer = nullptr;
  std::vector<SDL_FingerID> fingers;  // by the touch numbers they have; -1 = free
  bool (*liesOnSide)() = nullptr;
  bool started = false, visible = false, failed = false, turned = false;
};
Static<State> state;

constexpr std::pair<SDL_Keycode, Key> keys[] = {
    {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},
    {SDLK_SPACE, Key::Space},
    {SDLK_RETURN, Key::Return},
    {SDLK_KP_ENTER, Key::Return},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_TAB, Key::Tab},
    {SDLK_a, Key::A},
    {SDLK_y, Key::Y},
};

bool create(const char* title, Uint32 flags, int width, int height) {
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // fingers come as fingers
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  // Set as soon as video runs, so that close() also cleans up when window or renderer then fail.
  state->started = true;
  state->window =
      SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (state->window) state->drawer = SDL_CreateRenderer(state->window, -1, SDL_RENDERER_TARGETTEXTURE);
  if (!state->drawer) return false;
  openDrawer = ++lastDrawer;
  return true;
}

// The game believes in a screen of its own size: an inch of the real one holds more of its pixels, the
// smaller the window is.
void measure() {
  float dpi = 0;
  const int display = std::max(SDL_GetWindowDisplayIndex(state->window), 0);
  if (SDL_GetDisplayDPI(display, &dpi, nullptr, nullptr) != 0) dpi = 96;
  const Box screen = Window::screen();
  // With 96 dpi, a game screen 1080 wide and a picture whose shorter side is 540, the result is
  // 192. The lower bound of 1 avoids a division by zero while the picture has no size.
  Device::facts().dpi =
      dpi * Device::facts().screen.x / std::max(std::min(screen.width, screen.height), 1.0f);
}

// Window points count down from the top left, canvas points up from the middle. For a picture of
// 540 by 960 at 0, 0 and a canvas 1080 wide the scale is 2, so the point 270, 0 becomes 0, 960.
// Turned, the same point becomes 960, 0.
Vec2 canvasPoint(float x, float y) {
  const Box screen = Window::screen();
  const float scale = Canvas::size.x / std::max(std::min(screen.width, screen.height), 1.0f);
  const float right = (x - screen.x - screen.width / 2) * scale;
  const float up = (screen.y + screen.height / 2 - y) * scale;
  return state->turned ? Vec2{up, -right} : Vec2{right, up};
}

// Gives each finger a small number that stays the same while it touches. Fingers 7 and 9 get 0 and
// 1; when 7 lifts, its place is free and the next finger gets 0, while 9 keeps 1.
int touchOf(SDL_FingerID finger, bool ends) {
  auto& fingers = state->fingers;
  auto found = std::find(fingers.begin(), fingers.end(), finger);
  // A new finger takes a free place before the list grows.
  if (found == fingers.end()) found = std::find(fingers.begin(), fingers.end(), -1);
  if (found == fingers.end()) found = fingers.insert(fingers.end(), -1);
  *found = ends ? -1 : finger;
  return static_cast<int>(found - fingers.begin());
}

void take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      Device::quit();
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      for (const auto& [code, key] : keys) {
        if (code != event.key.keysym.sym) continue;
        if (event.key.repeat && key != Key::Backspace) continue;
        // A held Backspace is released before it is pressed again, so each repeat counts as a new
        // press. Repeats of the other keys are dropped above.
        if (event.key.repeat) Input::feedKey(key, false);
        Input::feedKey(key, event.type == SDL_KEYDOWN);
      }
      break;
    case SDL_TEXTINPUT:
      Input::feedText(event.text.text);
      break;
    case SDL_MOUSEWHEEL:
      // What lies under a mouse that rests may have changed its place.
      Input::feedPointer(canvasPoint(event.wheel.mouseX, event.wheel.mouseY),
                         SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK);
      Input::feedWheel({event.wheel.preciseX, event.wheel.preciseY});
      break;
    case SDL_MOUSEMOTION:
      Input::feedPointer(canvasPoint(event.motion.x, event.motion.y), event.motion.state & SDL_BUTTON_LMASK);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) break;
      Input::feedPointer(canvasPoint(event.button.x, event.button.y), event.type == SDL_MOUSEBUTTONDOWN);
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      // SDL gives finger positions as shares from 0 to 1, so they are scaled to the window first.
      int width = 0, height = 0;
      SDL_GetWindowSize(state->window, &width, &height);
      const bool ends = event.type == SDL_FINGERUP;
      Input::feedPointer(canvasPoint(event.tfinger.x * width, event.tfinger.y * height), !ends,
                         touchOf(event.tfinger.fingerId, ends));
      break;
    }
    case SDL_WINDOWEVENT:
      switch (event.window.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
          Scene::tell([](Component& each) { each.focused(true); });
          break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
          Scene::tell([](Component& each) { each.focused(false); });
          break;
        case SDL_WINDOWEVENT_MINIMIZED:
          Scene::tell([](Component& each) { each.paused(true); });
          break;
        case SDL_WINDOWEVENT_RESTORED:
          Scene::tell([](Component& each) { each.paused(false); });
          break;
        case SDL_WINDOWEVENT_SIZE_CHANGED:
        case SDL_WINDOWEVENT_DISPLAY_CHANGED:
          // The dpi depends on the window's size and on its display.
          measure();
          break;
      }
      break;
  }
}

}  // namespace

bool Window::open(const std::string& title) {
  int height = static_cast<int>(Canvas::size.y);
  std::string problem;
  // Checked before SDL starts, so that a machine without a display fails with a clear reason.
  if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) {
    problem = "there is no display";
  } else if (!create(title.c_str(), SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN, height * 9 / 16, height)) {
    // Copied before close(), whose SDL calls could replace the error text.
    problem = SDL_GetError();
  } else if (const std::string_view driver = SDL_GetCurrentVideoDriver();
             driver == "offscreen" || driver == "dummy") {
    problem = "nobody can look at the display \"" + std::string(driver) + "\"";
  }
  if (!problem.empty()) {
    state->close();
    // Also keeps drawer() from trying an offscreen window later.
    state->failed = true;
    Log::error("can't open a window: " + problem);
    return false;
  }
  SDL_Rect desktop;
  // For a height of 1920 the desktop needs 2112. With only 1080 the window becomes 981 high and
  // 551 wide.
  if (SDL_GetDisplayUsableBounds(0, &desktop) == 0 && desktop.h < height * 11 / 10) {
    height = desktop.h * 10 / 11;  // leaves room for the window's own frame
    SDL_SetWindowSize(state->window, height * 9 / 16, height);
    SDL_SetWindowPosition(state->window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
  }
  // Shown only now, so that the change of size and place isn't seen.
  SDL_ShowWindow(state->window);
  measure();
  state->visible = true;
  return true;
}

bool Window::isSeen() {
  return state->visible && !(SDL_GetWindowFlags(state->window) & SDL_WINDOW_MINIMIZED);
}

void Window::turnWhen(bool (*liesOnSide)()) {
  state->liesOnSide = liesOnSide;
}

void Window::turn() {
  const bool turned = state->liesOnSide && state->liesOnSide();
  // Only a real change is measured again; without a function the picture counts as upright.
  if (std::exchange(state->turned, turned) != turned) measure();
}

void Window::step() {
  if (!state->visible) return;
  SDL_Event event;
  while (SDL_PollEvent(&event)) take(event);
}

SDL_Renderer* Window::drawer() {
  // After a failure this returns null without another attempt.
  if (!state->drawer && !state->failed) {
    // Overrides any other choice of driver for this one creation; the reset below frees the choice
    // for later windows.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (!create("", SDL_WINDOW_HIDDEN, 16, 16)) {
      const std::string reason = SDL_GetError();
      state->close();
      state->failed = true;
      Log::error("can't draw pictures here: " + reason);
    }
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  }
  return state->drawer;
}

// The largest box with the canvas's proportions that fits, centred in the output. A canvas of 1080
// by 1920 in an output of 1920 by 1080 is scaled by 0.5625 to 607.5 by 1080, starting at x 656.
// Turned, it fills the output. Without a renderer the size is 0.
Box Window::screen() {
  int width = 0, height = 0;
  if (state->drawer) SDL_GetRendererOutputSize(state->drawer, &width, &height);
  const Vec2 whole = state->turned ? Vec2{Canvas::size.y, Canvas::size.x} : Canvas::size;
  const Vec2 size = whole * std::min(width / whole.x, height / whole.y);
  return {std::round((width - size.x) / 2), std::round((height - size.y) / 2), size.x, size.y};
}

// ---- pictures ----

Window::Picture::~Picture() {
  // A texture of a closed renderer was freed along with it and must not be destroyed again.
  if (texture_ && drawerNumber_ == openDrawer) SDL_DestroyTexture(texture_);
}

bool Window::Picture::hasRoom() const {
  return texture_ && drawerNumber_ == openDrawer;
}

// Gives no texture while any part still waits for its pixels, so a half-filled picture isn't
// drawn.
SDL_Texture* Window::Picture::current() const {
  return hasRoom() && missing_.empty() ? texture_ : nullptr;
}

bool Window::Picture::makeRoom(int width, int height) {
  drawerNumber_ = openDrawer;
  texture_ =
      SDL_CreateTexture(state->drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture_) return false;
  SDL_SetTextureBlendMode(texture_, SDL_BLENDMODE_BLEND);
  // A new texture has no defined content, so the whole area has to be uploaded.
  missing_ = {0, 0, width, height};
  return true;
}

void Window::Picture::changed(const Area& area) {
  if (missing_.empty()) {
    missing_ = area;
  } else {
    // One box around both areas: 0, 0, 10, 10 and 20, 5, 30, 8 become 0, 0, 30, 10. Pixels between
    // them are uploaded as well.
    missing_ = {std::min(missing_.left, area.left), std::min(missing_.top, area.top),
                std::max(missing_.right, area.right), std::max(missing_.bottom, area.bottom)};
  }
}

// Uploads the missing rows down to bottom, so a large picture can be sent in strips: with rows 0
// to 99 missing, a bottom of 40 sends 0 to 39 and the next call starts at 40. The pixels have to
// begin at the top left of the missing part, and width is the length of a source row in pixels,
// not of the part.
void Window::Picture::put(int bottom, const Pixel* pixels, int width) {
  const SDL_Rect part{missing_.left, missing_.top, missing_.right - missing_.left, bottom - missing_.top};
  SDL_UpdateTexture(texture_, &part, pixels, width * static_cast<int>(sizeof(Pixel)));
  missing_.top = bottom;
}

}  // namespace engine

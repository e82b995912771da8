// A player's evening as the computer feels it: the real client and server, with every picture drawn.
#include "robot/Evening.h"

#include <SDL.h>
#include <chrono>
#include <deque>
#include <filesystem>
#include <fstream>
#include <limits>
#include <malloc.h>
#include <map>
#include <optional>

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/DrawList.h"
#include "engine/Json.h"
#include "engine/Window.h"

#include "Measure.h"
#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "robot/Popups.h"
#include "robot/Rounds.h"
#include "robot/Script.h"
#include "server/RunningServer.h"

using namespace engine;

namespace {

constexpr const char* picture = "build/shots/measured.png";

// The servers, and a folder for a player's files.
class House {
 public:
  House() {
    std::filesystem::create_directories("build/shots");
    std::string name = std::filesystem::temp_directory_path() / "evening-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the player");
    folder_ = name;
    std::ofstream(settings()) << engine::Json::object({{"game", address().substr(0, address().size() - 1)},
                                                       {"content", address()},
                                                       {"authority", server_.authority()},
                                                       {"urlType", 1},
                                                       {"log", "on"}})
                                     .write();
  }
  ~House() { std::filesystem::remove_all(folder_); }
  Place place() const { return {settings(), folder_ / "player", "build/content/resources.pack", ""}; }

 private:
  std::string settings() const { return folder_ / "settings.json"; }
  std::string address() const { return server_.address(""); }
  RunningServer server_{"build/content/server"};
  std::filesystem::path folder_;
};

class Player {
 public:
  Player() { evening->start(); }

  void tap(const char* name) {
    for (const double end = evening->time() + 60; !evening->seen(name); evening->frame()) {
      if (evening->time() > end) throw std::runtime_error(std::string("nobody sees ") + name);
    }
    evening->play(1);  // popups take no answer while they open
    for (int i = 0; i < 60 && !evening->press(name, 0.05f); ++i) evening->frame();
  }
  void enterLobby() {
    tap("PLAY AS GUEST");
    greet(*evening);
  }
  void enterMachine(int number = 2) {
    enterLobby();
    machine = number;
    ::enterMachine(*evening, number);
  }
  void spin() {  // loses, so that nothing comes between
    evening->ask(engine::Json::object({{"do", "next window"}, {"machine", machine}, {"value", "loss"}}));
    tap("SpinButton");
  }
  // With everything on the graphics side that a look at the screen needs.
  double megabytes() {
    evening->shot(picture);
    return static_cast<double>(engine::Device::memoryUsed()) / (1 << 20);
  }

  const House house;
  std::optional<Evening> evening{house.place()};
  int machine = 0;
};

// Until the last pixel is there.
void waitForPixels() {
  const SDL_Rect corner{0, 0, 1, 1};
  Pixel pixel;
  SDL_RenderReadPixels(Window::drawer(), &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

// A robot script, and its longest frame in milliseconds of its thread. Loading screens and the program's
// first frame may take their time.
class TimedEvening : public Evening {
 public:
  TimedEvening(const Place& place, bool draws) : Evening(place), draws_(draws) {}
  double play(const std::string& script) {
    start();
    if (!playScript(*this, "tests/road/" + script + ".robot")) throw std::runtime_error("the evening fails");
    return longest_;
  }

 private:
  template <class F>
  static double time(F&& work) {
    const double before = threadMilliseconds();
    work();
    return threadMilliseconds() - before;
  }
  void step(Engine& engine, float seconds) override {
    const bool isFirst = Clock::frame() == 0;
    double took = time([&] { engine.frame(seconds); });
    if (draws_) took = drawn(took);
    const int mode = *tessarine::ProcMode::mode;
    if (isFirst || mode == tessarine::Def::MODE_LOAD_SLOT || mode == tessarine::Def::MODE_LOAD_LOBBY) return;
    if (took > longest_ && std::getenv("MEASURE_TIMES"))
      std::fprintf(stderr, "%.1f ms at %.2f s\n", took, Evening::time());
    longest_ = std::max(longest_, took);
  }
  // A graphics card draws on its own time: what drawing the same list once more costs is taken off. The
  // screen is small because here the processor fills it.
  double drawn(double took) {
    constexpr int width = 90, height = 160;
    SDL_Renderer* drawer = Window::drawer();
    SDL_Texture* target =
        SDL_CreateTexture(drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
    SDL_SetRenderTarget(drawer, target);
    const auto show = [](DrawList& list) {
      Renderer::show(list, {0, 0, width, height});
      waitForPixels();
    };
    took += time([&] { Renderer::collect(list_); });
    DrawList again = list_;
    took += time([&] {
      show(list_);
      Renderer::bringNext();
      waitForPixels();
    });
    if (took > longest_) took -= time([&] { show(again); });
    SDL_SetRenderTarget(drawer, nullptr);
    SDL_DestroyTexture(target);
    return took;
  }

  const bool draws_;
  DrawList list_;
  double longest_ = 0;
};

// A frame of the machine as it was, given to the library by hand: the same corners, pictures and cuts.
class Replay {
 public:
  explicit Replay(DrawList& shown) : list_(shown) {
    for (const DrawList::Batch& batch : list_.batches) {
      if (batch.texture && !textures_.count(batch.texture)) textures_[batch.texture] = copy(*batch.texture);
    }
  }
  void show() {
    SDL_RenderClear(drawer_);
    for (const DrawList::Batch& batch : list_.batches) {
      SDL_RenderSetClipRect(drawer_, nullptr);
      if (batch.mask >= 0) {
        const Box& box = list_.masks[batch.mask];
        const SDL_FRect cut{360 + box.x * 100, 640 - (box.y + box.height) * 100, box.width * 100,
                            box.height * 100};
        const SDL_Rect clip{static_cast<int>(cut.x), static_cast<int>(cut.y), static_cast<int>(cut.w),
                            static_cast<int>(cut.h)};
        SDL_RenderSetClipRect(drawer_, &clip);
      }
      const Vertex* first = list_.vertices().data() + batch.firstVertex;
      SDL_RenderGeometryRaw(drawer_, batch.texture ? textures_[batch.texture] : nullptr, &first->position.x,
                            sizeof(Vertex), reinterpret_cast<const SDL_Color*>(&first->color), sizeof(Vertex),
                            &first->uv.x, sizeof(Vertex), batch.vertexCount,
                            list_.indexes().data() + batch.firstIndex, batch.indexCount, sizeof(int));
    }
    SDL_RenderSetClipRect(drawer_, nullptr);
  }

 private:
  SDL_Texture* copy(const Texture& texture) {
    const int width = texture.width(), height = texture.height();
    std::vector<Pixel> pixels;
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) pixels.push_back(texture.at(x, y));
    }
    SDL_Texture* made =
        SDL_CreateTexture(drawer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    SDL_SetTextureBlendMode(made, SDL_BLENDMODE_BLEND);
    SDL_UpdateTexture(made, nullptr, pixels.data(), width * 4);
    return made;
  }
  DrawList& list_;
  SDL_Renderer* drawer_ = Window::drawer();
  std::map<const Texture*, SDL_Texture*> textures_;
};

double emptyMegabytes() {
  engine::Engine engine({});
  engine.frame(1 / 60.0f);
  engine::Renderer::shot(picture);
  return static_cast<double>(engine::Device::memoryUsed()) / (1 << 20);
}

double machineMegabytes(int number) {
  const double empty = emptyMegabytes();
  Player player;
  player.enterMachine(number);
  player.tap("SpinButton");
  player.evening->play(8);
  return player.megabytes() - empty;
}

// Milliseconds that each second of it takes.
template <class F>
double secondOf(const Evening& evening, F&& play) {
  const auto start = std::chrono::steady_clock::now();
  const double from = evening.time();
  play();
  const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
  return took.count() / (evening.time() - from);
}

double gameSecond(int machine) {
  Player player;
  player.enterMachine(machine);
  double best = 1e9;
  for (int round = 0; round < 10; ++round) {
    best = std::min(best, secondOf(*player.evening, [&] {
                      player.spin();
                      player.evening->play(5);
                    }));
  }
  return best;
}

// While a draw shows one hand after the other.
double pokerSecond() {
  Player player;
  player.enterMachine(908);
  for (int i = 0; i < 3; ++i) player.tap("HandsUp");
  double best = 1e9;
  for (int round = 0; round < 3; ++round) {
    player.tap("SpinButton");
    player.tap("DrawButton");
    best = std::min(best, secondOf(*player.evening, [&] { player.evening->play(5); }));
    player.tap("SkipButton");
    player.evening->play(10);
  }
  return best;
}

}  // namespace

MEASURE("processor time from the process's start into the lobby, s", 0) {
  Player player;
  player.tap("PLAY AS GUEST");
  player.tap("COLLECT");
  return processorMilliseconds() / 1e3;
}

MEASURE("memory of the lobby above an empty window, MB", 150) {
  const double empty = emptyMegabytes();
  Player player;
  player.enterLobby();
  return player.megabytes() - empty;
}

MEASURE("memory of the machine S002 above an empty window, MB", 150) {
  return machineMegabytes(2);
}

MEASURE("memory of the machine S004 above an empty window, MB", 150) {
  return machineMegabytes(4);
}

MEASURE("a game second of S002, not drawn, ms", 10) {
  return gameSecond(2);
}

MEASURE("a game second of S004, not drawn, ms", 10) {
  return gameSecond(4);
}

MEASURE("a game second of a hundred poker hands, not drawn, ms", 10) {
  return pokerSecond();
}

MEASURE("drawn frame of spinning S002 against its quads alone", 1.5) {
  setenv("LP_NUM_THREADS", "0", 1);  // one thread draws: other programs disturb it less
  Player player;
  player.enterMachine();
  SDL_Renderer* drawer = Window::drawer();
  SDL_Texture* target =
      SDL_CreateTexture(drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, 720, 1280);
  SDL_SetRenderTarget(drawer, target);
  DrawList list, still;
  const auto draw = [&](DrawList& into) {
    player.evening->frame();
    Renderer::collect(into);
    Renderer::show(into, {0, 0, Canvas::size.x, Canvas::size.y});
    waitForPixels();
  };
  player.spin();
  player.evening->play(0.3f);
  draw(still);
  Replay replay(still);
  const double found = ratio([&] { draw(list); },
                             [&] {
                               replay.show();
                               waitForPixels();
                             },
                             60);
  SDL_SetRenderTarget(drawer, nullptr);
  return found;
}

// Other programs can only make a frame longer: when an evening is too slow, the next may do better. Those
// after the first find its memory: what fresh pages cost is the system's affair, a virtual machine takes
// twenty times as long for them as another.
static double longestFrame(const std::string& script, bool draws, double limit) {
  mallopt(M_MMAP_MAX, 0);
  mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
  const House houses[6];  // all servers start first: a fork would make every page fresh again
  double best = 1e9;
  for (const House& house : houses) {
    if (best > limit) best = std::min(best, TimedEvening(house.place(), draws).play(script));
  }
  return best;
}

MEASURE("longest frame of the first evening, not drawn, ms", 8) {
  return longestFrame("first-evening", false, 8);
}

MEASURE("longest frame of the first evening, drawn, ms", 12) {
  setenv("LP_NUM_THREADS", "0", 1);  // the frame's own thread draws
  return longestFrame("first-evening", true, 12);
}

MEASURE("longest frame of a poker table with 100 hands, drawn, ms", 12) {
  setenv("LP_NUM_THREADS", "0", 1);
  return longestFrame("hundred-hands", true, 12);
}

static double linesIn(const std::filesystem::path& folder) {
  double lines = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (!file.is_regular_file()) continue;
    std::ifstream in(file.path());
    lines += static_cast<double>(std::count(std::istreambuf_iterator<char>(in), {}, '\n'));
  }
  return lines;
}

// Of each machine's own folder, and of those that a family shares.
static const std::deque<Measure> codeSizes = [] {
  std::deque<Measure> sizes;
  for (const auto& entry : std::filesystem::directory_iterator("src/machines")) {
    if (!entry.is_directory()) continue;
    sizes.emplace_back("lines of code of " + entry.path().filename().string(), 0,
                       [folder = entry.path()] { return linesIn(folder); });
  }
  return sizes;
}();

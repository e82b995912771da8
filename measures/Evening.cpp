// A player's evening as the computer feels it: the real client and server, with every picture drawn.
#include "robot/Evening.h"

#include <SDL.h>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>

#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/DrawList.h"
#include "engine/Json.h"
#include "engine/Window.h"

#include "Measure.h"
#include "server/RunningServer.h"

using namespace engine;

namespace {

constexpr const char* picture = "build/shots/measured.png";

class Player {
 public:
  Player() {
    std::filesystem::create_directories("build/shots");
    std::string name = std::filesystem::temp_directory_path() / "evening-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the player");
    folder_ = name;
    const std::string settings = folder_ / "settings.json", address = server_.address("");
    std::ofstream(settings) << engine::Json::object({{"game", address.substr(0, address.size() - 1)},
                                                     {"content", address},
                                                     {"authority", server_.authority()},
                                                     {"urlType", 1}})
                                   .write();
    evening.emplace(Place{settings, folder_ / "player", "build/content/resources.pack", ""});
    evening->start();
  }
  ~Player() {
    evening.reset();
    std::filesystem::remove_all(folder_);
  }

  void tap(const char* name) {
    for (const double end = evening->time() + 60; !evening->seen(name); evening->frame()) {
      if (evening->time() > end) throw std::runtime_error(std::string("nobody sees ") + name);
    }
    evening->play(1);  // popups take no answer while they open
    for (int i = 0; i < 60 && !evening->press(name, 0.05f); ++i) evening->frame();
  }
  void enterLobby() {
    tap("PLAY AS GUEST");
    tap("COLLECT");
    evening->play(5);
  }
  void enterMachine() {
    enterLobby();
    evening->drag(*evening->seen("Machines"), {-300, 0});
    evening->play(1);
    tap("Slot2");
    tap("GOT IT");
  }
  void spin() {  // loses, so that nothing comes between
    evening->ask(engine::Json::object({{"do", "next window"}, {"machine", 2}, {"value", "loss"}}));
    tap("SpinButton");
  }
  // With everything on the graphics side that a look at the screen needs.
  double megabytes() {
    evening->shot(picture);
    return static_cast<double>(engine::Device::memoryUsed()) / (1 << 20);
  }

  std::optional<Evening> evening;

 private:
  RunningServer server_{"build/content/server"};
  std::filesystem::path folder_;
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
  const double empty = emptyMegabytes();
  Player player;
  player.enterMachine();
  player.tap("SpinButton");
  player.evening->play(8);
  return player.megabytes() - empty;
}

MEASURE("a game second of S002, not drawn, ms", 10) {
  Player player;
  player.enterMachine();
  double best = 1e9;
  for (int round = 0; round < 10; ++round) {
    const auto start = std::chrono::steady_clock::now();
    const double from = player.evening->time();
    player.spin();
    player.evening->play(5);
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
    best = std::min(best, took.count() / (player.evening->time() - from));
  }
  return best;
}

MEASURE("drawn frame of spinning S002 against its quads alone", 1.5) {
  setenv("LP_NUM_THREADS", "0", 1);  // one thread draws: other programs disturb it less
  Player player;
  player.enterMachine();
  SDL_Renderer* drawer = Window::drawer();
  SDL_Texture* target =
      SDL_CreateTexture(drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, 720, 1280);
  SDL_SetRenderTarget(drawer, target);
  const auto wait = [&] {
    const SDL_Rect corner{0, 0, 1, 1};
    Pixel pixel;
    SDL_RenderReadPixels(drawer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
  };
  DrawList list, still;
  const auto draw = [&](DrawList& into) {
    player.evening->frame();
    Renderer::collect(into);
    Renderer::show(into, {0, 0, Canvas::size.x, Canvas::size.y});
    wait();
  };
  player.spin();
  player.evening->play(0.3f);
  draw(still);
  Replay replay(still);
  const double found = ratio([&] { draw(list); },
                             [&] {
                               replay.show();
                               wait();
                             },
                             60);
  SDL_SetRenderTarget(drawer, nullptr);
  return found;
}

// Of the folder that belongs to the machine alone.
static double linesOf(const char* machine) {
  double lines = 0;
  for (const auto& file : std::filesystem::directory_iterator(std::string("src/machines/") + machine)) {
    std::ifstream in(file.path());
    lines += static_cast<double>(std::count(std::istreambuf_iterator<char>(in), {}, '\n'));
  }
  return lines;
}

MEASURE("lines of code of S001", 0) {
  return linesOf("S001");
}
MEASURE("lines of code of S002", 0) {
  return linesOf("S002");
}
MEASURE("lines of code of S022", 0) {
  return linesOf("S022");
}
MEASURE("lines of code of S037", 0) {
  return linesOf("S037");
}
MEASURE("lines of code that S002 and S022 share", 0) {
  return linesOf("gate");
}

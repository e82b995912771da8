// A player's evening as the computer feels it: the real client and server, with every picture drawn.
#include "robot/Evening.h"

#include <ctime>
#include <filesystem>
#include <fstream>
#include <optional>

#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/Json.h"

#include "Measure.h"
#include "server/RunningServer.h"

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
  timespec time{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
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
  player.enterLobby();
  player.evening->drag(*player.evening->seen("Machines"), {-300, 0});
  player.evening->play(1);
  player.tap("Slot2");
  player.tap("GOT IT");
  player.tap("SpinButton");
  player.evening->play(8);
  return player.megabytes() - empty;
}

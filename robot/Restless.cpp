#include "Restless.h"

#include <cstdio>
#include <random>

#include "engine/Random.h"
#include "engine/Ui.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"

using namespace engine;
using tessarine::Def;
using tessarine::ProcMode;

namespace {

constexpr float kStuck = 120;  // seconds without anything to tap
constexpr std::size_t kRemembered = 50;

class Restless {
 public:
  Restless(Evening& evening, std::uint64_t seed) : evening_(evening), seed_(seed), chance_(seed) {
    Random::seed(seed);
    evening_.ask(Json::object({{"do", "fault rate"}, {"value", 0.01}}));
  }

  bool play(double hours) {
    const double end = evening_.time() + hours * 3600;
    double lastTap = evening_.time();
    while (evening_.time() < end) {
      if (!evening_.running()) {  // it ended itself, as some messages ask
        remember("start again");
        evening_.start();
      }
      const auto targets = evening_.targets();
      if (targets.empty()) {
        if (evening_.time() - lastTap > kStuck) return fail("nothing can be tapped for two minutes");
        evening_.play(0.5f);
      } else {
        lastTap = evening_.time();
        const auto& target = targets[pick(targets.size())];
        const float hold = pick(20) == 0 ? 1.5f : 0.05f;
        if (target.object->get<ScrollView>()) {
          const float way = static_cast<float>(pick(1000)) - 500;
          remember("drag " + target.object->path());
          evening_.drag(*target.object, {way, way});
        } else {
          remember("tap " + target.object->path());
          evening_.press(target.position, hold);
        }
        evening_.play(static_cast<float>(pick(30)) / 10);
      }
      if (!explained()) return false;
    }
    std::printf("%.1f hours of game time without trouble, seed %llu\n", hours,
                static_cast<unsigned long long>(seed_));
    return true;
  }

 private:
  std::size_t pick(std::size_t count) { return chance_() % count; }

  void remember(std::string step) {
    char time[32];
    std::snprintf(time, sizeof time, "%.1f ", evening_.time());
    steps_.push_back(time + step);
    if (steps_.size() > kRemembered) steps_.erase(steps_.begin());
  }

  // Failures of the game's own code are never explained by a fault of the server.
  bool explained() {
    for (; read_ < evening_.log().size(); ++read_) {
      const auto& line = evening_.log()[read_];
      if (line.kind == LogKind::Exception) return fail("unexplained: " + line.text);
    }
    return true;
  }

  bool fail(const std::string& why) {
    std::fprintf(stderr, "seed %llu: %s\nlast steps:\n", static_cast<unsigned long long>(seed_), why.c_str());
    for (const auto& step : steps_) std::fprintf(stderr, "  %s\n", step.c_str());
    if (evening_.running()) evening_.shot("build/shots/failed.png");
    return false;
  }

  Evening& evening_;
  std::uint64_t seed_;
  std::mt19937_64 chance_;
  std::vector<std::string> steps_;
  std::size_t read_ = 0;
};

}  // namespace

bool playRestless(Evening& evening, double hours, std::uint64_t seed) {
  return Restless(evening, seed).play(hours);
}

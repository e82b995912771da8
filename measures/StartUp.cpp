/*
 * Measures the processor time of the game's start and of its idle title, with a network that never
 * answers. Title keeps the order both need: engine, silent transport, launch, first frame.
 */
#include "engine/Engine.h"
#include "engine/Template.h"
#include "engine/Web.h"

#include "Measure.h"
#include "foundation/Launch.h"

using namespace engine;

namespace {

// The game before anybody answers.
struct Title {
  Title() : engine({.resources = "build/content/resources.pack"}) {
    // Set before launch, so that requests made during it already meet the silence.
    WebRequest::setTransport([](const WebRequest::Order&) { return std::make_unique<Silence>(); });
    tessarine::launch({});
    engine.frame(1 / 60.0f);
  }
  struct Silence : WebRequest {
    bool done() const override { return false; }
    float progress() const override { return 0; }
    const std::string& error() const override { return none; }
    const std::string& bytes() const override { return none; }
    int status() const override { return 0; }
    // error and bytes return a reference to it, so it lives as long as the request.
    std::string none;
  };
  Engine engine;
};

}  // namespace

// Each measure has a process of its own, so its whole time until now counts.
MEASURE("processor time from the process's start to the first frame, ms", 150) {
  const Title title;
  return processorMilliseconds();
}

MEASURE("processor time of a frame of the idle title, not drawn, ms", 0.1) {
  Title title;
  constexpr int frames = 600;
  // Read after Title is built, so the start isn't counted.
  const double before = processorMilliseconds();
  for (int i = 0; i < frames; ++i) title.engine.frame(1 / 60.0f);
  return (processorMilliseconds() - before) / frames;
}

#include "engine/Engine.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Static.h"

namespace engine {

Engine::Engine(const Options&) {}

Engine::~Engine() {
  Scene::clear();
  StaticValue::resetAll();
}

void Engine::frame(float seconds) {
  Clock::advance(seconds);
  Log::deliver();
  Scene::start();
  Scene::step();
  Scene::later();
  Scene::frameEnds();
}

}  // namespace engine

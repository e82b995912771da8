/*
 * Ties the subsystems into one run. The constructor opens folder, log, window, sound and resources
 * in that order, each as the options ask; frame() moves them all on by one step. run() feeds
 * frame() with measured time until Device::quits() answers true.
 */
#include "engine/Engine.h"

#include <chrono>
#include <malloc.h>
#include <thread>

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Sound.h"
#include "engine/Static.h"
#include "engine/Storage.h"
#include "engine/Template.h"
#include "engine/Ui.h"
#include "engine/Web.h"
#include "engine/Window.h"

namespace engine {
namespace {

std::string ownFolder() {
  // An empty XDG_DATA_HOME counts as unset; with no HOME either, the path starts at the working
  // folder.
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  return (data && *data ? std::string(data) : std::string(home ? home : ".") + "/.local/share") +
         "/tessarine";
}

}  // namespace

Engine::Engine(const Options& options) {
  // Pictures and sounds are read through large buffers: what they leave goes back to the system at once.
  mallopt(M_MMAP_THRESHOLD, 256 << 10);
  const bool hasFolder = !options.folder.empty() || options.window;
  // Must come before the log, which is placed in this folder.
  if (hasFolder) Files::setFolder(options.folder.empty() ? ownFolder() : options.folder);
  if (options.window) {
    Log::setFile(Files::folder() + "/log.txt");
    Device::recognise();
  }
  // Without its window the run goes no further: sound and resources stay unopened.
  if (options.window && !Window::open(options.title)) {
    Device::quit();
    return;
  }
  if (options.sound) SoundDevice::open();
  if (!options.resources.empty()) Resources::open(options.resources);
}

Engine::~Engine() {
  Scene::tell([](Component& component) { component.quitting(); });
  Scene::clear();
  // Last, so that components can still reach static values while they hear of quitting and are
  // destroyed.
  StaticValue::resetAll();
}

void Engine::frame(float seconds) {
  Clock::advance(seconds);
  Log::deliver();
  WebSocket::step();  // what has been said before the player does anything
  Window::step();
  Input::step();
  Pointer::step();
  WebRequest::step();
  SoundChannel::step();
  Scene::start();
  Scene::step();
  Scene::later();
  Scene::frameEnds();
  Renderer::draw();
}

void Engine::run() {
  using Time = std::chrono::steady_clock;
  constexpr auto frameTime = std::chrono::microseconds(1'000'000 / 60);
  constexpr float longest = 0.25f;  // a longer pause is not lived through in one step
  auto last = Time::now(), next = last;
  while (!Device::quits()) {
    const auto now = Time::now();
    const float seconds = std::chrono::duration<float>(now - std::exchange(last, now)).count();
    frame(std::min(seconds, longest));
    // After a pause of 2 s the frame was given only 0.25 s, so the clock is set anew from the
    // system's time.
    if (seconds > longest) Clock::setUtc(static_cast<double>(std::time(nullptr)));
    // A late frame moves the schedule instead of leaving a backlog: due at 100 ms but begun at
    // 150, the next is due at 150, not 116.7.
    next = std::max(next + frameTime, now);
    std::this_thread::sleep_until(next);
  }
}

void Engine::shot(const std::string& path) {
  Renderer::shot(path);
}

}  // namespace engine

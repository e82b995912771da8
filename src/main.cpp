/*
 * Turns the command line into engine options and a settings name, then launches the game and runs
 * the engine. It exits with 2 for a bad command line, 1 without a display or after an exception,
 * and 0 otherwise.
 */
#include <cstdio>
#include <string>

#include "engine/Device.h"
#include "engine/Engine.h"

#include "foundation/Launch.h"

// The client. ./play starts it with its servers.
int main(int count, char** words) {
  engine::Engine::Options options;
  options.window = options.sound = true;
  std::string settings;
  for (int i = 1; i < count; ++i) {
    const std::string option = words[i];
    // A known option in last place has no value and is refused like an unknown one.
    if (i + 1 == count || (option != "--settings" && option != "--folder" && option != "--resources")) {
      std::fprintf(stderr,
                   "tessarine --settings FILE --resources FILE [--folder FOLDER]\n"
                   "  settings    addresses of the servers (see ./play)\n"
                   "  resources   the packed built-in resources\n"
                   "  folder      where the player's files are kept\n");
      return 2;
    }
    // This steps over the value, so the loop goes on at the next option.
    const std::string value = words[++i];
    if (option == "--settings") settings = value;
    if (option == "--folder") options.folder = value;
    if (option == "--resources") options.resources = value;
  }
  try {
    engine::Engine engine(options);
    if (engine::Device::quits()) return 1;  // there is no display
    tessarine::launch(settings);
    engine.run();
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}

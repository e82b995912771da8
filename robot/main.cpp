/*
 * Turns the command line into a Place, starts an Evening there and plays the script, or restlessly
 * when none is named. The exit code is 0 if the play held, 1 if not or if an exception came
 * through.
 */
#include <cstdio>
#include <cstring>

#include "Evening.h"
#include "Restless.h"
#include "Script.h"

// Plays the game without a window. ./play --robot and --random start it with its servers.
int main(int count, char** words) {
  Place place;
  std::string script;
  double hours = 0;
  // Options come in pairs. An unknown one is passed over with its value, and a last one without a
  // value is ignored.
  for (int i = 1; i + 1 < count; i += 2) {
    const std::string option = words[i], value = words[i + 1];
    if (option == "--settings") place.settings = value;
    if (option == "--folder") place.folder = value;
    if (option == "--resources") place.resources = value;
    if (option == "--journal") place.journal = value;
    if (option == "--robot") script = value;
    if (option == "--random") hours = std::stod(value);
    if (option == "--last") place.lastHours = std::stod(value);
    if (option == "--seed") place.seed = std::stoull(value);
  }
  try {
    Evening evening(place);
    evening.start();
    return (script.empty() ? playRestless(evening, hours, place.seed) : playScript(evening, script)) ? 0 : 1;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}

#pragma once
#include <cstdio>
#include <memory>
#include <string>

#include "ServerProgram.h"

// Calls back for every line that the server prints about so many paid rounds.
template <class Action>
void deal(const std::string& code, int rounds, const char* options, Action action) {
  const std::string command = std::string(SERVER_PROGRAM) + " --deal " SOURCE_FOLDER "/content " + code +
                              " " + std::to_string(rounds) + " --seed 11 " + options;
  const std::unique_ptr<FILE, decltype(&pclose)> pipe(popen(command.c_str(), "r"), pclose);
  std::string line;
  char part[4096];
  while (fgets(part, sizeof part, pipe.get())) {
    line += part;
    if (line.back() != '\n') continue;
    action(line);
    line.clear();
  }
}

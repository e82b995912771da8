#pragma once
#include <fstream>
#include <string>
#include <vector>

#include "engine/Json.h"

// What happens, one JSON line each with the game time. With `hours` it keeps only so many last ones.
class Journal {
 public:
  Journal(std::string file, double hours);
  ~Journal();
  void note(double time, engine::Json::Members members);
  void hide(const std::string& text);  // differs each time: an address, a folder

 private:
  void shorten();

  std::string file_;
  std::vector<std::string> hidden_;
  double hours_, time_ = 0, begin_ = 0;
  std::ofstream out_;
};

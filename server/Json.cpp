/*
 * Turns JSON text into trees: a file that can't be read or parsed throws, while a damaged text
 * from elsewhere comes back as a discarded value.
 */
#include "Json.h"

#include <fstream>

Json readJson(const std::filesystem::path& path) {
  std::ifstream file(path);
  if (!file) throw std::runtime_error("cannot read " + path.string());
  try {
    return Json::parse(file);
  } catch (const Json::exception& error) {
    throw std::runtime_error(path.string() + ": " + error.what());
  }
}

Json parseSent(const std::string& text) {
  constexpr int deepest = 500;
  bool isTooDeep = false;
  const auto enter = [&](int depth, Json::parse_event_t event, const Json&) {
    const bool opens =
        event == Json::parse_event_t::object_start || event == Json::parse_event_t::array_start;
    // The outermost bracket has depth 0, so 500 levels pass and the 501st is refused.
    isTooDeep = isTooDeep || (opens && depth >= deepest);
    return !isTooDeep;
  };
  Json tree = Json::parse(text, enter, false);
  return isTooDeep ? Json(Json::value_t::discarded) : tree;
}

#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

using Json = nlohmann::ordered_json;

Json readJson(const std::filesystem::path& file);  // a failure names the file
// What somebody sends; a damaged text is no object. One nested deeper than the game itself reads counts as
// damaged: trees are copied and written by recursion.
Json parseSent(const std::string& text);

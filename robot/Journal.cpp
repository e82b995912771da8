/*
 * Writes each event as one JSON line and, when hours are set, drops old lines by rewriting the
 * file. note() strips the texts given to hide() before it writes, so hide() works only on lines
 * that come later.
 */
#include "Journal.h"

#include <cmath>
#include <filesystem>

using engine::Json;

namespace {
constexpr double hour = 3600;
// note() puts the time first, so shorten() finds the number right behind this.
constexpr std::string_view start = "{\"time\":";

// Each such text, and the letters right behind it that are among these.
void cut(std::string& line, std::string_view text, const char* behind = "") {
  for (std::size_t at; (at = line.find(text)) != std::string::npos;)
    line.erase(at, line.find_first_not_of(behind, at + text.size()) - at);
}
}  // namespace

Journal::Journal(std::string file, double hours) : file_(std::move(file)), hours_(hours), out_(file_) {}

Journal::~Journal() {
  shorten();
}

void Journal::hide(const std::string& text) {
  // An empty text would be found again and again, and cut() would never end.
  if (!text.empty()) hidden_.push_back(text);
}

void Journal::note(double time, Json::Members members) {
  time_ = time;
  members.insert(members.begin(), {"time", Json(std::round(time * 1000) / 1000)});
  std::string line = Json::object(std::move(members)).write();
  for (const std::string& text : hidden_) cut(line, text);
  for (const char* serverPort : {"PO\\\":", "port - "}) cut(line, serverPort, "[,0123456789]");
  out_ << line << '\n';
  // An hour to spare keeps it from rewriting at each note: with 2 hours, first after 3.
  if (time_ - begin_ > (hours_ + 1) * hour) shorten();
}

void Journal::shorten() {
  if (hours_ <= 0) return;
  begin_ = time_ - hours_ * hour;
  // Closed first, so that buffered lines are in the file when it is read.
  out_.close();
  const std::string draft = file_ + ".new";
  std::ifstream whole(file_);
  std::ofstream rest(draft);
  for (std::string line; std::getline(whole, line);)
    if (std::stod(line.substr(start.size())) >= begin_) rest << line << '\n';
  rest.close();
  std::filesystem::rename(draft, file_);
  out_.open(file_, std::ios::app);
}

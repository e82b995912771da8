/*
 * Keeps one shared state of time that advance() moves on at the start of a frame and the getters
 * read. Real time sums the frame lengths, and scaled time sums them multiplied by the scale. UTC
 * is a starting value plus real time, so it moves in frame steps too and the system clock is read
 * only when the state is made. The rest turns seconds into calendar parts and text.
 */
#include "engine/Clock.h"

#include <chrono>
#include <cmath>
#include <utility>

#include "engine/Static.h"

namespace engine {
namespace {

double systemUtc() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

struct State {
  float delta = 0, realDelta = 0, scale = 1;
  double now = 0, realNow = 0, utcAtStart = systemUtc();
  std::int64_t frame = 0, second = 0;
  bool newSecond = false;
};
Static<State> state;

const char* const months[] = {"January", "February", "March",     "April",   "May",      "June",
                              "July",    "August",   "September", "October", "November", "December"};

}  // namespace

float Clock::delta() {
  return state->delta;
}
double Clock::now() {
  return state->now;
}
float Clock::scale() {
  return state->scale;
}
void Clock::setScale(float scale) {
  // Felt from the next advance() on; the delta of the running frame stays as it is.
  state->scale = scale;
}
float Clock::realDelta() {
  return state->realDelta;
}
double Clock::realNow() {
  return state->realNow;
}
std::int64_t Clock::frame() {
  return state->frame;
}
double Clock::utcNow() {
  return state->utcAtStart + state->realNow;
}
bool Clock::newSecond() {
  return state->newSecond;
}
void Clock::setUtc(double secondsSince1970) {
  // Stored as if taken at real time zero: setUtc(1000) at realNow 40 keeps 960, so utcNow() gives
  // 1000 now and 1010 ten real seconds later.
  state->utcAtStart = secondsSince1970 - state->realNow;
}

void Clock::advance(float realSeconds) {
  ++state->frame;
  state->realDelta = realSeconds;
  state->realNow += realSeconds;
  state->delta = realSeconds * state->scale;
  state->now += state->delta;
  // Must follow the change of realNow, which utcNow() reads. Any difference counts as a new
  // second, so a jump by setUtc() reports one as well, even backwards.
  const auto second = static_cast<std::int64_t>(std::floor(utcNow()));
  state->newSecond = std::exchange(state->second, second) != second;
}

std::tm Clock::utc(std::int64_t seconds) {
  const std::time_t time = seconds;
  std::tm parts{};
  gmtime_r(&time, &parts);
  return parts;
}

std::tm Clock::local(std::int64_t seconds) {
  const std::time_t time = seconds;
  std::tm parts{};
  localtime_r(&time, &parts);
  return parts;
}

std::int64_t Clock::secondsOf(const std::tm& parts) {
  // timegm normalises the structure it is given, so it gets a copy.
  std::tm copy = parts;
  return timegm(&copy);
}

std::string Clock::text(const std::string& form, double time, bool asLocal) {
  const auto whole = static_cast<std::int64_t>(std::floor(time));
  const std::tm t = asLocal ? local(whole) : utc(whole);
  std::string result;
  for (std::size_t i = 0; i < form.size();) {
    // A run of one letter is one field and its length the width: "yyyy-MM" splits into runs of 4,
    // 1 and 2.
    std::size_t end = i;
    while (end < form.size() && form[end] == form[i]) ++end;
    const std::size_t count = end - i;
    const int width = static_cast<int>(count);
    switch (form[i]) {
      case 'y':
        result += fmt::format("{:0{}}", count == 2 ? (t.tm_year + 1900) % 100 : t.tm_year + 1900, width);
        break;
      case 'M':
        result += count == 4 ? months[t.tm_mon] : fmt::format("{:0{}}", t.tm_mon + 1, width);
        break;
      case 'd':
        result += fmt::format("{:0{}}", t.tm_mday, width);
        break;
      case 'H':
        result += fmt::format("{:0{}}", t.tm_hour, width);
        break;
      case 'm':
        result += fmt::format("{:0{}}", t.tm_min, width);
        break;
      case 's':
        result += fmt::format("{:0{}}", t.tm_sec, width);
        break;
      case 'f': {
        // The floor above keeps this within 0 and 1 even before 1970. Digits are cut, not rounded:
        // 0.0567 with "fff" gives "056".
        const double fraction = time - static_cast<double>(whole);
        result += fmt::format("{:0{}}", static_cast<int>(fraction * std::pow(10.0, count)), width);
        break;
      }
      default:
        result.append(form, i, count);
    }
    i = end;
  }
  return result;
}

}  // namespace engine

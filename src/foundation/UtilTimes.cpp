// The clock, countdowns and dates.
#include "engine/Clock.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"

namespace tessarine {
namespace {

constexpr int minute = 60, hour = 3600, day = 86400;

// Filled by position in GetDayTimeAbbreviation, so the order of the members matters.
struct Signs {
  const char *afterHours = ":", *afterMinutes = ":", *afterSeconds = "";
};

// Hours only from one hour on, unless they are always wanted.
std::string countdown(int seconds, bool hoursAlways, const Signs& signs = {}) {
  // Expects seconds of 0 or more; the callers clamp them. Two digits are the least for hours, not
  // the most, so 360000 seconds read "100:00:00".
  std::string text;
  if (hoursAlways || seconds >= hour) text = fmt::format("{:02}{}", seconds / hour, signs.afterHours);
  return text + fmt::format("{:02}{}{:02}{}", seconds % hour / minute, signs.afterMinutes, seconds % minute,
                            signs.afterSeconds);
}

}  // namespace

std::int64_t Util::GetUnixEpochTime() {
  return static_cast<std::int64_t>(engine::Clock::utcNow());
}
std::int64_t ProcUtil::GetUnixTimeUtc() {
  return Util::GetUnixEpochTime();
}

// Recorded, but the clock is used as the device has it.
void Util::SetCorrectionTime(std::int64_t clintTime, std::int64_t serverTime) {
  const std::int64_t ahead = serverTime - clintTime;
  // A smaller difference is ignored and leaves an earlier correction in force: 15 seconds change
  // nothing, 16 are stored.
  if (std::abs(ahead) >= 16) CorrectionTime = ahead;
}

std::int64_t Util::GetServerUnixEpochTime() {
  // The correction is positive when the server is ahead, and 0 until one has been recorded.
  return GetUnixEpochTime() + CorrectionTime;
}

std::tm Util::GetKoreaUnixEpochTime() {
  // The nine hours are added before the split into UTC fields, so 20:00 UTC reads 05:00 on the
  // next day. Turned back into seconds as UTC, these fields would come out nine hours late.
  return epoch2string(GetUnixEpochTime() + 9 * hour);
}
std::tm Util::epoch2string(std::int64_t epoch) {
  return engine::Clock::utc(epoch);
}

std::string Util::GetDayTimeString(int seconds) {
  // Whole days only, the rest is dropped: 172799 seconds are still "1 day".
  if (seconds >= day) return fmt::format("{} {}", seconds / day, seconds < 2 * day ? "day" : "days");
  return countdown(std::max(seconds, 0), false);
}

std::string Util::GetDayTimeAbbreviation(int seconds) {
  if (seconds >= day) return fmt::format("{}d", seconds / day);
  return countdown(std::max(seconds, 0), false, {"h ", "m ", "s"});
}

std::string Util::GetTimeString(int seconds) {
  return countdown(std::max(seconds, 0) % day, true);
}

std::string ProcUtil::GetTimeString(int seconds) {
  // Unlike Util::GetTimeString this does not wrap at midnight: 90061 seconds give "25:01:01", not
  // "01:01:01".
  return countdown(std::max(seconds, 0), false);
}

std::string ProcUtil::GetHourMinString(int seconds) {
  return fmt::format("{:02}:{:02}", std::max(seconds, 0) / hour, std::max(seconds, 0) % hour / minute);
}

std::optional<std::int64_t> ProcUtil::ParsingTimeKorean(const std::string& str) {
  constexpr std::string_view afternoon = "오후", morning = "오전";
  std::string digits, marker;
  // "2024-03-05 오후 03:07:09" leaves the digits 20240305030709 and the marker 오후. Each part must be
  // zero-padded, since the digits are later taken by position and must number 14.
  for (const char c : str) {
    if (c >= '0' && c <= '9') {
      digits += c;
    } else if (c != '-' && c != ' ' && c != ':') {
      marker += c;
    }
  }
  // The marker is two characters in the middle.
  const auto letters = std::count_if(marker.begin(), marker.end(), [](char c) { return (c & 0xC0) != 0x80; });
  const auto number = [&](int from, int count) { return std::stoi(digits.substr(from, count)); };
  if (digits.size() == 14 && letters == 2) {
    std::tm date{};
    // std::tm counts years from 1900 and months from 0.
    date.tm_year = number(0, 4) - 1900;
    date.tm_mon = number(4, 2) - 1;
    date.tm_mday = number(6, 2);
    date.tm_hour = number(8, 2);
    date.tm_min = number(10, 2);
    date.tm_sec = number(12, 2);
    // Twelve is the odd case of the 12-hour clock: 오전 12 is hour 0, 오후 12 stays 12, and 오후 03
    // becomes 15.
    if (date.tm_hour == 12 && marker == morning) date.tm_hour = 0;
    if (date.tm_hour != 12 && marker == afternoon) date.tm_hour += 12;
    const std::int64_t seconds = engine::Clock::secondsOf(date);
    const std::tm real = engine::Clock::utc(seconds);  // other than asked for when there is no such time
    // An impossible part comes back changed: 오후 13 was made hour 25 and returns as 1, so the date
    // is refused. The fields are taken as UTC, with no nine hours subtracted.
    if (real.tm_mon == date.tm_mon && real.tm_mday == date.tm_mday && real.tm_hour == date.tm_hour &&
        real.tm_min == date.tm_min && real.tm_sec == date.tm_sec) {
      return seconds;
    }
  }
  Debug::LogError("ParsingTimeKorean - unreadable date " + str);
  return std::nullopt;
}

bool Util::CheckEventDelay(const std::string& key, std::int64_t time) {
  const std::int64_t now = GetUnixEpochTime();
  // More than time seconds must have passed: with 1000 stored and a time of 60, 1060 is refused
  // and 1061 accepted.
  if (now - ProcUtil::GetJson_long(DataManager::Instance().GetKeyData(key)) <= time) return false;
  // Stored only on success, so refused calls do not prolong the wait, while each true answer
  // starts a new one.
  DataManager::Instance().SetKeyData(key, now);
  return true;
}

}  // namespace tessarine

/*
 * Plans the notices ahead of a server shutdown. registMaintenance sets one timer for each warning,
 * each of the last ten seconds and the end itself; slideWarning shows the text that such a timer
 * carries.
 */
#include "protocol/Maintenance.h"

#include "lobby/ProcSlideMsg.h"

namespace tessarine {

// Seconds before the start. The digit in front of a text tells how it slides in: 2 twice, 1 once, 0 and
// stays.
constexpr std::pair<int, const char*> warnings[] = {
    {60,
     "1@A server maintenance will take place in 1 minutes. Please close the app safely to minimize any "
     "errors that may occur."},
    {180, "2@A server maintenance will take place in 3 minutes. Please close the app safely."},
    {300, "2@A server maintenance will take place in 5 minutes. Please close the app safely."},
    {600, "2@A server maintenance will take place in 10 minutes. Please close the app safely."},
    {900, "2@A server maintenance will take place in 15 minutes."},
    {1800, "2@A server maintenance will take place in 30 minutes."},
};

// left is the number of seconds until the shutdown. With 1000 left, the 900 warning gets a delay
// of 100, the count of 10 one of 990 and the end 1000.
void registMaintenance(std::int64_t left, const TimerCallback& event) {
  const auto before = [&](std::int64_t seconds, engine::Value value) {
    ProcTimer::RegistTimer(static_cast<float>(left - seconds), event, std::move(value));
  };
  // The end carries an empty value, the other timers a text.
  before(0, {});
  for (int i = 1; i <= 10; ++i) before(i, "0@The server will shut down in " + std::to_string(i));
  for (const auto& [seconds, text] : warnings) before(seconds, text);
}

void slideWarning(const engine::Value& warning) {
  const std::string text = warning.as<std::string>();
  // '2', '1' and '0' become 0, 1 and 2. substr(2) cuts off the digit and the "@", and throws if
  // the text is shorter than two characters.
  ProcSlideMsg::Insert(text.substr(2), '2' - text[0]);
}

}  // namespace tessarine

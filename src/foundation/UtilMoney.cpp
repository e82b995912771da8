// Money and number texts.
#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"

namespace tessarine {
namespace {

// Indexed by how often 1000 was divided out; moneyText goes up to 4, so the table needs all five
// entries.
constexpr const char* arrSuffixes[] = {"", "K", "M", "B", "T"};  // by power of 1000

std::string withCommas(std::string digits) {
  // Runs from the right, so an insertion never shifts the places still to come: "1234567" becomes
  // "1234,567", then "1,234,567". Expects digits without a sign.
  for (int at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, ",");
  return digits;
}

}  // namespace

std::string Util::grouped(std::uint64_t number) {
  return withCommas(std::to_string(number));
}

std::string Util::grouped(std::int64_t number) {
  // Negating after the cast also works for the smallest int64, whose positive counterpart does not
  // fit the signed type.
  return number < 0 ? "-" + grouped(0 - static_cast<std::uint64_t>(number))
                    : grouped(static_cast<std::uint64_t>(number));
}

std::string Util::moneyText(std::uint64_t value, int length, bool currency, bool minLengthCheck,
                            Decimals decimals) {
  const auto whole = [&](std::uint64_t number) { return (currency ? "$" : "") + grouped(number); };
  const std::string full = whole(value);
  if (static_cast<int>(full.size()) <= length) return full;

  int power = 4;
  std::uint64_t divisor = 1'000'000'000'000;
  // Finds the largest unit not above value: 12,345,678 stops at divisor 1,000,000 and power 2.
  while (power > 0 && value < divisor) {
    divisor /= 1000;
    --power;
  }
  // Below 1000 the divisor has come down to 1, and divisor / 100 would be a division by zero
  // further on.
  if (power == 0) return whole(0);

  std::string text = whole(value / divisor);
  // Cut, not rounded: 1,999,999 leaves 999,999 / 10,000 = 99, so the text is "1.99M".
  const int hundredths = static_cast<int>(value % divisor / (divisor / 100));
  // "123.45M" needs 7 characters, "$123.45M" 8. With less room one decimal at most is written:
  // 12,345,678 at length 6 gives "12.3M".
  const int minLength = !minLengthCheck ? 0 : currency ? 8 : 7;
  if (length < minLength) {
    if (hundredths >= 10) text += fmt::format(".{}", hundredths / 10);
  } else if (decimals == Decimals::UpToOne) {
    // Rounded, but never up into the whole part.
    if (hundredths >= 5) text += fmt::format(".{}", std::min((hundredths + 5) / 10, 9));
  } else if (decimals == Decimals::Two || hundredths % 10 != 0) {
    // Padded, so 5 hundredths read ".05" and not ".5".
    text += fmt::format(".{:02}", hundredths);
  } else if (hundredths != 0) {
    text += fmt::format(".{}", hundredths / 10);
  }
  return text + arrSuffixes[power];
}

std::string Util::thousandsText(std::uint64_t value, int length, bool currency) {
  const auto whole = [&](std::uint64_t number) { return (currency ? "$" : "") + grouped(number); };
  const std::string full = whole(value);
  const int size = static_cast<int>(full.size());
  if (size <= length) return full;
  // One step drops a comma and three digits but adds a suffix, 3 characters less in all.
  // 12,345,678,901 has 14: length 11 gives "12,345,678K", length 8 "12,345M". Three steps are the
  // most, however short the length.
  const int steps = size - 3 <= length ? 1 : size - 6 <= length ? 2 : 3;
  for (int i = 0; i < steps; ++i) value /= 1000;
  return whole(value) + arrSuffixes[steps];
}

std::string Util::AddOrdinal(int num) {
  const int m = num > 100 ? num % 100 : num;
  // 11 to 13 must be caught before the last digit decides: 111 ends in "th", 121 in "st".
  const bool teen = m >= 11 && m <= 13;
  const char* ending = teen ? "th" : m % 10 == 1 ? "st" : m % 10 == 2 ? "nd" : m % 10 == 3 ? "rd" : "th";
  return std::to_string(num) + ending;
}

std::string ProcUtil::ForceNumber4(std::uint64_t value) {
  const std::string digits = std::to_string(value);
  const std::size_t count = digits.size();
  if (count <= 3) return digits;
  // One to three digits stand before the point and fill up to four with those after it: 1234 gives
  // "1.234K", 12345 "12.34K", 123456 "123.4K".
  const std::size_t leading = (count - 1) % 3 + 1, groups = (count - leading) / 3;
  constexpr std::string_view suffixes = "KMBTQ";
  // Reached from 19 digits on. A uint64 has 20 at most, so four or five stay before the "Q", as in
  // "18,446Q".
  if (groups > suffixes.size()) {
    Debug::LogFormat("out of - {}", groups - 1);
    return withCommas(digits.substr(0, count - 15)) + "Q";
  }
  return digits.substr(0, leading) + "." + digits.substr(leading, 4 - leading) + suffixes[groups - 1];
}

std::string ProcUtil::LimitNumer(std::uint64_t value, int limit) {
  const std::string full = withCommas(std::to_string(value));
  constexpr std::string_view suffixes = "KMBTQ";
  std::size_t steps = 0;
  // Each step cuts a comma and three digits, and the size test makes sure that something is left.
  // The limit does not count the suffix: 1,234,567 with limit 5 gives "1,234K", with limit 4 "1M".
  while (steps < suffixes.size() && full.size() > 4 * (steps + 1) &&
         static_cast<int>(full.size() - 4 * steps) > limit) {
    ++steps;
  }
  return steps == 0 ? full : full.substr(0, full.size() - 4 * steps) + suffixes[steps - 1];
}

}  // namespace tessarine

#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <ctime>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/EnumNames.h"
#include "engine/Geometry.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Static.h"

namespace engine {
class Control;
class Json;
struct PointerEvent;
}  // namespace engine

namespace tessarine {

// Money and number texts, times, easing, shuffles and short texts.
class Util {
 public:
  // ---- money: "1,234,567" when that fits `length` characters, else "12.34M", cut and never rounded ----
  template <class T>
  static std::string AddComma(T number) {
    if constexpr (std::is_floating_point_v<T>) {
      return grouped(static_cast<std::int64_t>(std::nearbyint(number)));
    } else if constexpr (std::is_signed_v<T>) {
      return grouped(static_cast<std::int64_t>(number));
    } else {
      return grouped(static_cast<std::uint64_t>(number));
    }
  }
  template <class T>
  static std::string AddCurrency(T number) {
    const std::string text = AddComma(number);
    return text[0] == '-' ? "-$" + text.substr(1) : "$" + text;
  }
  template <class T>
  static std::string ShortFormatNumber(T number, int length, bool isContainCurrency = false,
                                       bool isContainSuffixInLength = true, bool isMinLengthCheck = true) {
    (void)isContainSuffixInLength;
    return moneyText(coins(number), length, isContainCurrency, isMinLengthCheck, Decimals::UpToTwo);
  }
  template <class T>  // two decimals always: "12.00M"
  static std::string ShortFormatNumberZero(T number, int length, bool isContainCurrency = false,
                                           bool isContainSuffixInLength = true,
                                           bool isMinLengthCheck = true) {
    (void)isContainSuffixInLength;
    return moneyText(coins(number), length, isContainCurrency, isMinLengthCheck, Decimals::Two);
  }
  template <class T>  // of a count, whose text keeps its length while it runs
  static std::string CountedNumber(T number, int length, bool runs) {
    return runs ? ShortFormatNumberZero(number, length) : ShortFormatNumber(number, length);
  }
  template <class T>  // one decimal at most
  static std::string ShortFormatNumber2(T number, int length, bool isContainCurrency = false,
                                        bool isContainSuffixInLength = true, bool isMinLengthCheck = true) {
    (void)isContainSuffixInLength;
    return moneyText(coins(number), length, isContainCurrency, isMinLengthCheck, Decimals::UpToOne);
  }
  template <class T>
  static std::string SlotShortFormatNumber(T number, int length) {
    return moneyText(coins(number), length, false, false, Decimals::UpToTwo);
  }
  template <class T>  // whole thousands: "12,345M"
  static std::string Long_ShortFormatNumber(T number, int length, bool isContainCurrency = false,
                                            bool isContainSuffixInLength = true,
                                            bool isMinLengthCheck = true) {
    (void)isContainSuffixInLength, (void)isMinLengthCheck;
    return thousandsText(coins(number), length, isContainCurrency);
  }
  static std::string AddOrdinal(int num);  // "1st", "12th"
  class TweenText;                         // a count-up, see TweenText.h

  // ---- times, in whole seconds since 1970 UTC ----
  static std::int64_t GetUnixEpochTime();
  static void SetCorrectionTime(std::int64_t clintTime, std::int64_t serverTime);
  static std::int64_t GetServerUnixEpochTime();
  static std::tm GetKoreaUnixEpochTime();  // now, nine hours ahead of UTC
  static std::tm epoch2string(std::int64_t epoch);
  static std::string GetDayTimeString(int seconds);                        // "2 days", "01:00:00", "59:59"
  static std::string GetDayTimeAbbreviation(int seconds);                  // "3d", "01h 05m 09s"
  static std::string GetTimeString(int seconds);                           // time of day, "01:01:01"
  static bool CheckEventDelay(const std::string& key, std::int64_t time);  // true once per `time` seconds

  // ---- order: every element leaves its place ----
  template <class List>
  static void Shuffle(List& list) {
    for (int i = static_cast<int>(std::size(list)) - 1; i > 0; --i) {
      std::swap(list[i], list[engine::Random::below(i)]);
    }
  }
  template <class List>  // into the same order on every run
  static void ShuffleSeed(List& list) {
    std::uint64_t number = 1;
    for (int i = static_cast<int>(std::size(list)) - 1; i > 0; --i) {
      number = number * 48271 % 2147483647;
      std::swap(list[i], list[number % static_cast<std::uint64_t>(i)]);
    }
  }

  // ---- easing of count-ups ----
  static int EaseLinear(float t, int b, int c, float d);  // b + c * t / d
  static std::uint64_t EaseLinear(float t, std::uint64_t b, std::uint64_t c, float d);
  // These two start slowly, as a sine does.
  static std::uint64_t EaseLinear(std::uint64_t start, std::uint64_t end, float value);
  static int EaseLinear(int start, int end, float value);
  static float EaseLinear(float start, float end, float value);

  // ---- texts ----
  static std::string AbbreviationString(const std::string& str, int length);
  static bool isContainHangul(const std::string& s);    // any letter of a script without cases
  static std::string Capitalize(const std::string& s);  // "Montgomery"
  static bool IsNameBefore(const std::string& a, const std::string& b);  // whatever case and accents
  static std::string CreateUUID();
  static std::string JsonWrite(const engine::Json& dictionary);
  static engine::Json JsonRead(const std::string& json);  // throws JsonError
  template <class T>                                      // none when no value is called so
  static std::optional<T> EnumParse(std::string_view str) {
    const auto& names = engine::enumNames<T>;
    const auto found = str.empty() ? names.end() : std::find(names.begin(), names.end(), str);
    return found == names.end() ? std::nullopt : std::optional(static_cast<T>(found - names.begin()));
  }
  static engine::Color GetColorCode(float r, float g, float b, float Alpha = 255) {
    return {r / 255, g / 255, b / 255, Alpha / 255};
  }

  // ---- scene ----
  static engine::Ref<engine::Object> PutChild(engine::Object* parent, const engine::Object* child);
  using EventEntries = std::vector<engine::Callback<const engine::PointerEvent&>>;
  static void AddEventTrigger(engine::Control& trigger, engine::Callback<> action,
                              EventEntries engine::Control::*type);  // &engine::Control::down

  static void RateUs();  // the store page; a bonus when the player comes back

 private:
  enum class Decimals { UpToTwo, Two, UpToOne };
  template <class T>
  static std::uint64_t coins(T number) {
    if constexpr (std::is_floating_point_v<T>) {
      return number > 0 ? static_cast<std::uint64_t>(std::nearbyint(number)) : 0;
    } else {
      return static_cast<std::uint64_t>(number);
    }
  }
  static std::string grouped(std::uint64_t number);
  static std::string grouped(std::int64_t number);
  static std::string moneyText(std::uint64_t value, int length, bool currency, bool minLengthCheck, Decimals);
  static std::string thousandsText(std::uint64_t value, int length, bool currency);

  static inline engine::Static<std::int64_t> CorrectionTime{std::int64_t{0}};
};

}  // namespace tessarine

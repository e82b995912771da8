/*
 * Turns numbers, times, names and colours into the texts a player sees, and reads a few such texts
 * back. Most tests are tables of an input and its exact result, chosen at the points where a form
 * changes. Amounts are cut rather than rounded, so a shortened one doesn't show more than there
 * is. Tests that touch the clock, the log or the random numbers make a Game first; the others need
 * no set-up.
 */
#include "engine/Clock.h"
#include "engine/Log.h"

#include "Game.h"
#include "foundation/CDebug.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"

namespace tessarine {
namespace {

// The width counts characters with their commas: 1,234,567 has nine and fits nine, while
// 12,345,678 has ten and becomes 12.34M. Decimals go when room is short, and zeros at the end are
// dropped, so 1,050 at width 4 is 1K. A number below 1,000 that doesn't fit has no suffix to use
// and reads 0. The width is no hard limit: the last row is 14 characters at width 12.
TEST(MoneyText, IsWholeWhenItFitsAndElseCutToASuffix) {
  const struct {
    std::uint64_t value;
    int width;
    const char* text;
  } cases[] = {
      {1'234'567, 9, "1,234,567"},
      {12'345'678, 9, "12.34M"},
      {12'345'678, 5, "12.3M"},
      {12'000'000, 9, "12M"},
      {1'500, 4, "1.5K"},
      {1'050, 4, "1K"},
      {1'050'000, 7, "1.05M"},
      {1'999'999, 8, "1.99M"},
      {987'654'321'098'765, 9, "987.65T"},
      {1'234'567'890'123'456, 9, "1,234.56T"},
      {0, 0, "0"},
      {999, 2, "0"},
      {18'446'744'073'709'551'615u, 12, "18,446,744.07T"},
  };
  for (const auto& [value, width, text] : cases) EXPECT_EQ(Util::ShortFormatNumber(value, width), text);
  // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4.
  EXPECT_EQ(Util::ShortFormatNumber(2.5, 5), "2");
  EXPECT_EQ(Util::ShortFormatNumber(3.5f, 5), "4");
  EXPECT_EQ(Util::ShortFormatNumber(12'345'678, 7, true), "$12.3M");
  EXPECT_EQ(Util::ShortFormatNumber(12'345'678, 7, true, true, false), "$12.34M");
  EXPECT_EQ(Util::ShortFormatNumber(1'234, 6, true), "$1,234");
  // This form keeps the zeros that ShortFormatNumber drops, but gives up a decimal when the width
  // is short.
  EXPECT_EQ(Util::ShortFormatNumberZero(12'000'000, 9), "12.00M");
  EXPECT_EQ(Util::ShortFormatNumberZero(12'500'000, 9), "12.50M");
  EXPECT_EQ(Util::ShortFormatNumberZero(12'500'000, 5), "12.5M");
  // Rounding 12.96 to one decimal would give 13.0.
  EXPECT_EQ(Util::ShortFormatNumber2(12'960'000, 9), "12.9M") << "never rounded up into the whole part";
  EXPECT_EQ(Util::SlotShortFormatNumber(12'345'678, 5), "12.34M");
}

// These forms keep thousands before the suffix, so 12,345,678,901 reads 12,345M and not 12.34B.
TEST(MoneyText, LongFormsKeepWholeThousands) {
  EXPECT_EQ(Util::Long_ShortFormatNumber(12'345'678'901u, 10), "12,345M");
  EXPECT_EQ(Util::Long_ShortFormatNumber(1'000'000'000'000u, 10), "1,000B");
  EXPECT_EQ(Util::Long_ShortFormatNumber(1'000'000'000'000'000u, 10), "1,000,000B");
  EXPECT_EQ(Util::AddComma(-1'234'567), "-1,234,567");
  // This is 2^53 + 1, which a double can't hold; passing through floating point would change the
  // last digit.
  EXPECT_EQ(Util::AddComma(9'007'199'254'740'993), "9,007,199,254,740,993");
  EXPECT_EQ(Util::AddComma(1234.5f), "1,234");
  // ForceNumber4 shows four digits once there is a suffix, padded with zeros and cut: 1,999,999 is
  // 1.999M.
  EXPECT_EQ(ProcUtil::ForceNumber4(999), "999");
  EXPECT_EQ(ProcUtil::ForceNumber4(1'000), "1.000K");
  EXPECT_EQ(ProcUtil::ForceNumber4(1'999'999), "1.999M");
  EXPECT_EQ(ProcUtil::ForceNumber4(123'456'789), "123.4M");
  EXPECT_EQ(ProcUtil::ForceNumber4(1'234'567'890'123'456'789), "1,234Q");
  EXPECT_EQ(ProcUtil::LimitNumer(1'234'567, 5), "1,234K");
  EXPECT_EQ(ProcUtil::LimitNumer(1'234'567, 9), "1,234,567");
}

// The last two digits decide first: 12 and 111 take "th" though they end in 2 and 1, while 22 and
// 103 follow their last digit.
TEST(OrdinalText, KnowsTheTeens) {
  const std::pair<int, const char*> cases[] = {{0, "0th"},     {1, "1st"},     {2, "2nd"},
                                               {3, "3rd"},     {12, "12th"},   {22, "22nd"},
                                               {100, "100th"}, {103, "103rd"}, {111, "111th"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(Util::AddOrdinal(number), text);
}

// Hours appear from 3,600 seconds and days from 86,400. Days are cut, so one second short of two
// is still "1 day", and negative time reads as zero.
TEST(TimeText, CountsDown) {
  const std::pair<int, const char*> days[] = {{59, "00:59"},        {3'599, "59:59"},  {3'600, "01:00:00"},
                                              {86'399, "23:59:59"}, {86'400, "1 day"}, {172'799, "1 day"},
                                              {172'800, "2 days"},  {-5, "00:00"}};
  for (const auto& [seconds, text] : days) EXPECT_EQ(Util::GetDayTimeString(seconds), text);
  EXPECT_EQ(Util::GetDayTimeAbbreviation(3'909), "01h 05m 09s");
  EXPECT_EQ(Util::GetDayTimeAbbreviation(309), "05m 09s");
  EXPECT_EQ(Util::GetDayTimeAbbreviation(3 * 86'400), "3d");
  // Util's form drops whole days: 90,061 seconds are a day, an hour, a minute and a second.
  // ProcUtil's lets the hours run on, to 100 for 360,000.
  EXPECT_EQ(Util::GetTimeString(90'061), "01:01:01");
  EXPECT_EQ(ProcUtil::GetTimeString(360'000), "100:00:00");
  EXPECT_EQ(ProcUtil::GetTimeString(59), "00:59");
  EXPECT_EQ(ProcUtil::GetHourMinString(3'659), "01:00");
  EXPECT_EQ(ProcUtil::GetHourMinString(5'400), "01:30");
}

// The Korean word before the time is the half of the day, 오전 before noon and 오후 after. Twelve is
// the special case: in the afternoon it stays 12, in the morning it becomes 0. The time is taken
// as it stands, without a shift of zone. Days that don't exist, hour 13, a missing half and a
// letter O for a zero are refused and logged.
TEST(ServerDate, ReadsBothHalvesOfTheDayAndRefusesTheRest) {
  Game game;
  const auto hourOf = [](const std::string& text) {
    const auto seconds = ProcUtil::ParsingTimeKorean(text);
    return seconds ? engine::Clock::utc(*seconds).tm_hour : -1;
  };
  EXPECT_EQ(ProcUtil::ParsingTimeKorean("2030-01-02 오후 03:04:05"), 1893596645);
  EXPECT_EQ(hourOf("2030-01-02 오전 03:00:00"), 3);
  EXPECT_EQ(hourOf("2030-01-02 오후 12:00:00"), 12);
  EXPECT_EQ(hourOf("2030-01-02 오전 12:30:00"), 0);
  for (const char* broken : {"", "2030-01-02", "2030-02-30 오전 03:00:00", "2030-01-02 오후 13:00:00",
                             "2030-01-02 03:00:00", "2030-O1-02 오전 03:00:00"}) {
    EXPECT_EQ(ProcUtil::ParsingTimeKorean(broken), std::nullopt) << broken;
  }
  game.expectLog("unreadable date");
}

// The correction is the second time less the first: 984 - 1000 = -16. A difference of 15 is
// ignored, and a small one later leaves the earlier correction in force instead of clearing it.
TEST(ServerClock, IsCorrectedOnlyBySixteenSecondsOrMore) {
  Game game;
  const auto ahead = [] { return Util::GetServerUnixEpochTime() - Util::GetUnixEpochTime(); };
  Util::SetCorrectionTime(1000, 1015);
  EXPECT_EQ(ahead(), 0);
  Util::SetCorrectionTime(1000, 984);
  EXPECT_EQ(ahead(), -16);
  Util::SetCorrectionTime(1000, 1001);
  EXPECT_EQ(ahead(), -16);
}

// Letters count, not bytes, so ten accented ones still fit. Korean letters are wider than Latin
// ones: nine don't fit a width of 10, and six remain before the dots.
TEST(NameText, IsCutByTheWidthOfItsLetters) {
  EXPECT_EQ(Util::AbbreviationString("Montgomery", 10), "Montgomery");
  EXPECT_EQ(Util::AbbreviationString("Montgomerys", 10), "Montgome...");
  EXPECT_EQ(Util::AbbreviationString("Élodieéééé", 10), "Élodieéééé");
  EXPECT_EQ(Util::AbbreviationString("가나다라마바사아자", 10), "가나다라마바...");
  EXPECT_TRUE(Util::isContainHangul("a漢"));
  EXPECT_FALSE(Util::isContainHangul("Éa1?"));
  // Numbers are given out in the order players are first asked for and remembered, so 77 stays
  // Player 1.
  EXPECT_EQ(ProcUtil::GetPlayerName(77), "Player 1");
  EXPECT_EQ(ProcUtil::GetPlayerName(5), "Player 2");
  EXPECT_EQ(ProcUtil::GetPlayerName(77), "Player 1");
}

TEST(NameText, IsSortedWhateverItsCaseAndAccents) {
  std::vector<std::string> names = {"Zoe",   "Émile", "emil",   "Øyvind",   "oz",
                                    "ольга", "Анна",  "Łukasz", "E\u0301mi"};
  std::sort(names.begin(), names.end(), Util::IsNameBefore);
  const std::vector<std::string> sorted = {"E\u0301mi", "emil", "Émile", "Łukasz", "Øyvind",
                                           "oz",        "Zoe",  "Анна",  "ольга"};
  EXPECT_EQ(names, sorted);
}

TEST(SmallTexts, AreMadeAsTheyAreRead) {
  EXPECT_EQ(Util::Capitalize("mONTGOMERY "), "Montgomery");
  EXPECT_EQ(Util::EnumParse<engine::LogKind>("Error"), engine::LogKind::Error);
  EXPECT_EQ(Util::EnumParse<engine::LogKind>("Fault"), std::nullopt);
  EXPECT_EQ(Util::EnumParse<engine::LogKind>(""), std::nullopt);
  // The hour is that of UTC, whatever the machine's zone.
  EXPECT_EQ(Util::epoch2string(1'893'596'645).tm_hour, 15);
  EXPECT_EQ(Util::JsonWrite(Util::JsonRead(R"({"b": 1, "a": "x"})")), R"({"b":1,"a":"x"})");
  CDebug::SetLogColor(LogColors::darkblue);
  // No colour has this number, so the one set before stays.
  CDebug::SetLogColor(static_cast<LogColors>(21));
  EXPECT_EQ(*CDebug::mainColor, "<color=darkblue>");
}

// The prefix is optional. Missing colour parts become 0 but missing alpha becomes 1, so an empty
// text gives opaque black.
TEST(HexColor, FillsWhatIsMissing) {
  EXPECT_EQ(ProcUtil::HexToColor("0x00FF00"), (engine::Color{0, 1, 0, 1}));
  EXPECT_EQ(ProcUtil::HexToColor("#FF8000"), (engine::Color{1, 128 / 255.0f, 0, 1}));
  EXPECT_EQ(ProcUtil::HexToColor("00000080"), (engine::Color{0, 0, 0, 128 / 255.0f}));
  EXPECT_EQ(ProcUtil::HexToColor(""), (engine::Color{0, 0, 0, 1}));
}

// The first form follows a cosine: half way is 1 - cos(45°) = 0.2929, cut to 292 of 1000. Past the
// end it returns the target itself, as a float can't hold 123,456,789,123 exactly.
TEST(CountUp, StartsSlowlyAndEndsExactly) {
  EXPECT_EQ(Util::EaseLinear(std::uint64_t{0}, std::uint64_t{1000}, 0.5f), 292u);
  EXPECT_EQ(Util::EaseLinear(std::uint64_t{0}, std::uint64_t{123'456'789'123}, 1.2f), 123'456'789'123u);
  EXPECT_EQ(Util::EaseLinear(std::uint64_t{1000}, std::uint64_t{0}, 0.5f), 707u) << "also downwards";
  EXPECT_EQ(Util::EaseLinear(10, 20, 4.0f), 20) << "elapsed seconds may run on";
  // This form takes elapsed time, start, change and duration, and is truly linear: 100 + 50 * 0.5
  // / 2 = 112.5. The half goes to the even number, here 112 and below 88.
  EXPECT_EQ(Util::EaseLinear(0.5f, std::uint64_t{100}, std::uint64_t{50}, 2.0f), 112u);
  EXPECT_EQ(Util::EaseLinear(0.5f, 100, -50, 2.0f), 88);
  EXPECT_EQ(ProcUtil::ElasticEaseIn(1), 1);
  EXPECT_NEAR(ProcUtil::ElasticEaseIn(0.9f), 0, 1e-6);
  EXPECT_NEAR(ProcUtil::ElasticEaseIn(0.8f), -0.25f, 1e-6) << "it swings before it goes";
}

// A plain shuffle may leave elements where they were; this one must not, so a pair has to swap.
// Many seeds are tried, as one could pass by luck.
TEST(Shuffle, LeavesNoElementInItsPlace) {
  Game game;
  for (int seed = 0; seed < 200; ++seed) {
    engine::Random::seed(seed);
    std::vector<int> list{0, 1, 2, 3, 4, 5};
    Util::Shuffle(list);
    for (int i = 0; i < 6; ++i) EXPECT_NE(list[i], i);
    int pair[] = {0, 1};
    Util::Shuffle(pair);
    EXPECT_EQ(pair[0], 1);
  }
  std::vector<int> list{0, 1, 2, 3, 4, 5}, again = list;
  // Two calls in a row agree without reseeding, so the order doesn't depend on the state of the
  // shared random numbers.
  Util::ShuffleSeed(list);
  Util::ShuffleSeed(again);
  EXPECT_EQ(list, again);
  for (int i = 0; i < 6; ++i) EXPECT_NE(list[i], i);
}

}  // namespace
}  // namespace tessarine

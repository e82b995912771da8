/*
 * Holds Json trees and the field-wise readJson and writeJson to exact texts, so spacing, escapes,
 * number forms and failure messages are all fixed. Tables of cases go through parse and write, or
 * through a failing step whose message failureOf hands back. Prize and Answer list their members
 * in a fields template, and the JsonFields tests send them out and back through it.
 */
#include "engine/Json.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using Kind = Json::Kind;

// Gives "none" when the step returns normally. Exceptions of other types pass through and fail the
// test.
std::string failureOf(const std::function<void()>& step) {
  try {
    step();
  } catch (const JsonError& failure) {
    return failure.what();
  }
  return "none";
}

// The kind follows from size and spelling: 2147483648 is one too large for 32 bits and becomes
// Long, 2^63 is one too large for 64 and becomes Double. Doubles keep 15 significant digits, so
// 1234567.891234567891 ends in .89123457. A repeated key takes the last value but stays in its
// first place, as "z" does.
TEST(Json, TellsKindsApartAndWritesWhatItRead) {
  const struct {
    const char* text;
    Kind kind;
    const char* written;
  } cases[] = {
      {"", Kind::Null, "null"},
      {" null ", Kind::Null, "null"},
      {"true", Kind::Bool, "true"},
      {"-2147483648", Kind::Int, "-2147483648"},
      {"2147483648", Kind::Long, "2147483648"},
      {"-9223372036854775808", Kind::Long, "-9223372036854775808"},
      {"9223372036854775808", Kind::Double, "9.22337203685478E+18"},
      {"5000.0", Kind::Double, "5000.0"},
      {"5e3", Kind::Double, "5000.0"},
      {"0.1", Kind::Double, "0.1"},
      {"1234567.891234567891", Kind::Double, "1234567.89123457"},
      {"0.00001", Kind::Double, "1E-05"},
      {R"("a\/\"\\\n\u0001\u007f é 한 \ud83d\ude00")", Kind::Text,
       R"("a/\"\\\n\u0001\u007F \u00E9 \uD55C \uD83D\uDE00")"},
      {"[1, [], {}]", Kind::Array, "[1,[],{}]"},
      {R"({"z":1, "a":{"c":null,"b":2}, "m":3, "z":4})", Kind::Object,
       R"({"z":4,"a":{"c":null,"b":2},"m":3})"},
  };
  for (const auto& [text, kind, written] : cases) {
    const Json tree = Json::parse(text);
    EXPECT_EQ(tree.kind(), kind) << text;
    EXPECT_EQ(tree.write(), written);
    // Written text must read back to the same text, even where the input was spelled otherwise,
    // such as 5e3.
    EXPECT_EQ(Json::parse(written).write(), written);
  }
}

// Digits of a key are left out of the message, so "S404" is reported as S. The 100000 open
// brackets must end in a JsonError and not exhaust the stack.
TEST(Json, FailuresSayJsonAndHoldNoDigits) {
  const Json tree = Json::parse(R"({"S001":[1,2.5],"big":3000000000,"none":null,"whole":7.0})");
  const struct {
    std::function<void()> step;
    const char* says;
  } cases[] = {
      {[] { Json::parse("<html>404</html>"); }, "json: the document is damaged"},
      {[] { Json::parse(R"({"a":1)"); }, "json: the document is damaged"},
      {[] { Json::parse(std::string(100000, '[')); }, "json: the document is damaged"},
      {[&] { tree.at("S404"); }, "json: S is missing"},
      {[&] { tree.at("S001").at(2); }, "json: the list has no such entry"},
      {[&] { tree.at("S001").at(1).asInt(); }, "json: a whole number is needed, not a fraction"},
      {[&] { tree.at("big").asInt(); }, "json: the number is too large"},
      {[&] { tree.at("none").asText(); }, "json: a text is needed, not nothing"},
      {[&] { tree.at("big").at("x"); }, "json: an object is needed, not a large number"},
  };
  for (const auto& [step, says] : cases) EXPECT_EQ(failureOf(step), says);
  // 7.0 passes as a whole number because it has no fraction, unlike 2.5 above.
  EXPECT_EQ(tree.at("whole").asInt(), 7);
  // A key holding null still counts as present.
  EXPECT_TRUE(tree.has("none"));
  EXPECT_FALSE(tree.has("absent"));
}

TEST(Json, IsBuiltInTheOrderOfSetting) {
  Json tree;
  tree["b"] = 1;
  tree["a"]["inner"] = "x";
  tree["list"].push(2.0);
  // Setting a key again changes its value but not its place, so "b" is still written first.
  tree["b"] = std::uint64_t{5};
  tree["gone"] = true;
  EXPECT_TRUE(tree.remove("gone"));
  EXPECT_FALSE(tree.remove("gone"));
  EXPECT_EQ(tree.write(), R"({"b":5,"a":{"inner":"x"},"list":[2.0]})");
}

enum class Mode { Calm, Wild };

struct Prize {
  int kind = 0;
  std::vector<std::int32_t> cells;
  // One template serves writing and reading alike; v must return something callable again for the
  // chain to work.
  template <class V>
  void fields(V& v) {
    v("IK", kind)("IC", cells);
  }
};

// The start values matter: they show what a field holds when the text doesn't mention it.
struct Answer {
  int EC = -1;
  std::uint64_t CH = 0;
  std::string name = "kept";
  std::vector<Prize> prizes;
  std::optional<std::vector<double>> JD;
  std::array<float, 2> ratios{};
  Json extra;
  Mode mode = Mode::Calm;
  bool last = false;
  template <class V>
  void fields(V& v) {
    v("EC", EC)("CH", CH)("NM", name)("PK", prizes)("JD", JD)("RT", ratios)("EX", extra)("MD", mode)("LT",
                                                                                                     last);
  }
};

TEST(JsonFields, WritesFieldsInDeclaredOrder) {
  Answer answer;
  // 2^53 + 1 is the first whole number a double can't hold, so it is written as a quoted text.
  // 2^53 + 2 fits a double exactly and goes out bare.
  answer.CH = (1ull << 53) + 1;
  answer.prizes = {{3, {1, 2}}, {}};
  // 0.1f widened to double is about 0.10000000149, yet 0.1 is expected.
  answer.ratios = {0.1f, 2};
  answer.mode = Mode::Wild;
  const std::string text =
      R"({"EC":-1,"CH":"9007199254740993","NM":"kept","PK":[{"IK":3,"IC":[1,2]},{"IK":0,"IC":[]}],)"
      R"("JD":null,"RT":[0.1,2.0],"EX":null,"MD":1,"LT":false})";
  EXPECT_EQ(writeJson(answer), text);
  Answer read;
  EXPECT_TRUE(readJson(text, read));
  EXPECT_EQ(writeJson(read), text);
  answer.CH = (1ull << 53) + 2;
  EXPECT_NE(writeJson(answer).find(R"("CH":9007199254740994,)"), std::string::npos);
}

// The value for CH is 2^63, past the signed range, and must still arrive exactly. Blank text and
// null give false.
TEST(JsonFields, ReadsAnyOrderIgnoresUnknownKeysAndKeepsAbsentFields) {
  Answer answer;
  EXPECT_TRUE(
      readJson(R"({"new":[{}],"JD":[1,2.5],"EX":{"a":[1]},"CH":9223372036854775808,"EC":0})", answer));
  EXPECT_EQ(answer.EC, 0);
  EXPECT_EQ(answer.CH, 1ull << 63);
  EXPECT_EQ(answer.name, "kept");
  EXPECT_EQ(answer.JD, (std::vector<double>{1, 2.5}));
  EXPECT_EQ(answer.extra.write(), R"({"a":[1]})");
  EXPECT_FALSE(readJson(" \n", answer));
  EXPECT_FALSE(readJson("null", answer));
}

TEST(JsonFields, NumbersBeyondTheirFieldStopAtItsEdge) {
  Answer answer;
  readJson(R"({"EC":3000000000,"CH":-1})", answer);
  EXPECT_EQ(answer.EC, 2147483647);
  EXPECT_EQ(answer.CH, 0u);
  readJson(R"({"EC":-1e300,"CH":1e300})", answer);
  // Spelled as a difference because 2147483648 doesn't fit an int before the minus is applied.
  EXPECT_EQ(answer.EC, -2147483647 - 1);
  EXPECT_EQ(answer.CH, 18446744073709551615u);
}

// The message names the way down through the fields, PK then IC, but not the place in the list.
TEST(JsonFields, AWrongKindNamesTheFieldWithoutDigits) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"PK":[{"IC":[1,"x"]}]})", "json: PK: IC: a whole number is needed, not a text"},
      {R"({"CH":"12a"})", "json: CH: the text is no number"},
      {R"({"RT":[1]})", "json: RT: the list has another length"},
      {"[]", "json: an object is needed, not a list"},
  };
  for (const auto& [text, says] : cases) {
    Answer answer;
    EXPECT_EQ(failureOf([&] { readJson(text, answer); }), says);
  }
}

}  // namespace
}  // namespace engine

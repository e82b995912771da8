/*
 * Pins down how the getters turn loosely typed JSON into C++ values. Integers wrap to the width
 * asked for, while fractions are rounded and numeric text is parsed. What can't be converted
 * becomes zero or an empty string. The list getters add a third outcome, nullopt, for a name that
 * isn't there.
 */
#include "Game.h"
#include "foundation/ProcUtil.h"

namespace tessarine {
namespace {

using engine::Json;

TEST(JsonGetters, TakeNumbersAsTheServerSendsThem) {
  Game game;
  EXPECT_EQ(ProcUtil::GetJson_ulong(Json(-1)), 18'446'744'073'709'551'615u);
  EXPECT_EQ(ProcUtil::GetJson_uint(Json(-1)), 4'294'967'295u);
  // 4294967297 is 2^32 + 1, and the low 32 bits that are kept give 1.
  EXPECT_EQ(ProcUtil::GetJson_int(Json(std::int64_t{4'294'967'297})), 1);
  // Halves go to the even neighbour: 2.5 becomes 2, while 3.5 becomes 4.
  EXPECT_EQ(ProcUtil::GetJson_int(Json(2.5)), 2);
  EXPECT_EQ(ProcUtil::GetJson_int(Json(3.5)), 4);
  EXPECT_EQ(ProcUtil::GetJson_int(Json(-3.5)), -4);
  EXPECT_EQ(ProcUtil::GetJson_int(Json(" 42 ")), 42);
  EXPECT_EQ(ProcUtil::GetJson_ulong(Json("18446744073709551615")), 18'446'744'073'709'551'615u);
  // 2^24 + 1 has no float of its own and lands on 2^24.
  EXPECT_EQ(ProcUtil::GetJson_float(Json(std::int64_t{16'777'217})), 16'777'216.0f);
  EXPECT_EQ(ProcUtil::GetJson_double(Json("1.5")), 1.5);
  EXPECT_TRUE(ProcUtil::GetJson_bool(Json("1")));
  EXPECT_TRUE(ProcUtil::GetJson_bool(Json(2)));
  EXPECT_FALSE(ProcUtil::GetJson_bool(nullptr));
  EXPECT_EQ(ProcUtil::GetJson_ulong(nullptr), 0u);
  game.expectLog("GetJson_ulong - is_null");
}

TEST(JsonGetters, GiveNothingForWhatIsUnreadableAndSaySo) {
  Game game;
  const Json strange[] = {1e300, -1e300, "4x", "99999999999999999999", "", std::nan("")};
  for (const Json& value : strange) {
    // Cleared for each value, so that the message must come from this one and not from the one
    // before.
    game.clearLog();
    EXPECT_EQ(ProcUtil::GetJson_int(value), 0);
    game.expectLog("GetJson_int - no such number");
  }
  // A negative fraction type gives 0, whereas the integer -1 above wraps to the largest value.
  EXPECT_EQ(ProcUtil::GetJson_ulong(Json(-2.0)), 0u);
  EXPECT_EQ(ProcUtil::GetJson_string(Json(5)), "");
  EXPECT_EQ(ProcUtil::GetJson_int(Json::array({1})), 0);
}

TEST(JsonGetters, TellAnEmptyListFromNone) {
  Game game;
  const Json tree = Json::parse(R"({"a":[],"b":[1,"2",3.0],"c":null,"d":["x",null]})");
  EXPECT_EQ(ProcUtil::GetArrJson_int(tree, "a"), std::vector<int>());
  EXPECT_EQ(ProcUtil::GetArrJson_int(tree, "b"), (std::vector<int>{1, 2, 3}));
  EXPECT_EQ(ProcUtil::GetArrJson_int(tree, "x"), std::nullopt);
  EXPECT_EQ(ProcUtil::GetArrJson_string(tree, "d"), (std::vector<std::string>{"x", ""}));
  // A name whose value is null still counts as contained; a tree that is no object contains
  // nothing.
  EXPECT_TRUE(ProcUtil::ContainJson(tree, "c"));
  EXPECT_FALSE(ProcUtil::ContainJson(Json(5), "c"));
}

}  // namespace
}  // namespace tessarine

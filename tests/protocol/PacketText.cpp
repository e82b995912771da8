/*
 * Checks how packets are turned into text: masked for logs, readable for people, and escaped for
 * sending.
 */
#include "protocol/PacketText.h"

#include <gtest/gtest.h>

#include "engine/Json.h"

namespace tessarine {
namespace {

// Only text values of CK, TK and AK are blanked, also inside JSON nested as a text. An escaped
// quote does not end a value, and a value without an end is cut to the end of the line.
TEST(PacketText, LogsHoldNoKeysOrTokens) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"ID":7,"CK":"secret","SI":2})", R"({"ID":7,"CK":"","SI":2})"},
      {R"({"TK" : "se\"cret","AK":"secret"})", R"({"TK" : "","AK":""})"},
      {R"({"TK":5,"AK":6})", R"({"TK":5,"AK":6})"},
      {R"(" odd {"CK":"secret)", R"(" odd {"CK":")"},
      {R"({"VL":"{\"CK\":\"secret\",\"x\":1}"})", R"({"VL":"{\"CK\":\"\",\"x\":1}"})"},
      {R"({"KK":"shown","BACK":"shown"})", R"({"KK":"shown","BACK":"shown"})"},
      {"", ""},
  };
  for (const auto& [sent, shown] : cases) EXPECT_EQ(packetLog(sent), shown);
}

TEST(PacketText, EscapedLettersAreShownAsLetters) {
  // The two halves d83c and dfb0 join into one letter; an incomplete escape stays as written.
  EXPECT_EQ(unescaped(R"({"NK":"Zo\u00eb \ud83c\udfb0!","x":"\u12"})"),
            "{\"NK\":\"Zoë 🎰!\",\"x\":\"\\u12\"}");
}

TEST(PacketText, RawBodiesSurviveAFormReader) {
  engine::Json json;
  json["IB"] = 5000.0;
  json["big"] = 1e20;
  json["LI"] = "a&b+c%20\"d\\";
  const std::string body = rawBody(json.write());
  // The signs &, + and % would change in form decoding, so they travel as JSON escapes.
  EXPECT_EQ(body, R"(params={"IB":5000.0,"big":1E20,"LI":"a\u0026b\u002bc\u002520\"d\\"})");
  // Skips the seven characters of "params=".
  const engine::Json back = engine::Json::parse(body.substr(7));
  EXPECT_EQ(back.at("LI").asText(), "a&b+c%20\"d\\");
  EXPECT_EQ(back.at("big").asDouble(), 1e20);
}

}  // namespace
}  // namespace tessarine

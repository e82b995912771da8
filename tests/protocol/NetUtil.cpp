/*
 * Checks the small helpers that convert between bytes, letters and bits.
 */
#include "protocol/NetUtil.h"

#include <gtest/gtest.h>

namespace tessarine {
namespace {

TEST(NetUtil, TurnsBytesAndBits) {
  EXPECT_EQ(NetUtil::DecodingFromUtf8("Zo\u00C3\u00AB \u00E2\u0082\u00AC"), "Zo\u00EB \u20AC");
  EXPECT_EQ(NetUtil::ConvertToBinaryString("A\x80"), "0100000110000000");
  const std::uint32_t number = 0x01020304;
  // Copies the number in the machine's own byte order, so the expected result is the same
  // whichever order that is.
  std::string bytes(reinterpret_cast<const char*>(&number), sizeof(number));
  EXPECT_EQ(NetUtil::ConvertToBigEndian(bytes), "\x01\x02\x03\x04");
  std::vector<bool> bits{true, true, false};
  NetUtil::Reverse(bits);
  EXPECT_EQ(bits, (std::vector<bool>{false, true, true}));
}

}  // namespace
}  // namespace tessarine

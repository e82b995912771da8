/*
 * Small helpers that rewrite bytes and bits, each working on its argument alone.
 */
#include "protocol/NetUtil.h"

#include <algorithm>
#include <bit>
#include <bitset>

namespace tessarine {

std::string NetUtil::DecodingFromUtf8(const std::string& text) {
  std::string bytes;
  for (const char part : text) {
    // Bytes of the form 10xxxxxx continue a character. One at the very start has nothing to
    // continue and is kept as it is.
    if ((part & 0xC0) != 0x80 || bytes.empty()) {
      bytes += part;  // begins a character
    } else {
      // C3 A9 shows it: C3 moved up by six bits and joined with 29 leaves E9 in the low byte.
      bytes.back() = static_cast<char>(bytes.back() << 6 | (part & 0x3F));  // what is higher falls off
    }
  }
  return bytes;
}

std::string NetUtil::ConvertToBinaryString(const std::string& bytes) {
  std::string digits;
  for (const char byte : bytes) digits += ConvertToBinaryString(static_cast<std::uint8_t>(byte));
  return digits;
}

std::string NetUtil::ConvertToBinaryString(std::uint8_t byte) {
  return std::bitset<8>(byte).to_string();
}

std::string& NetUtil::ConvertToBigEndian(std::string& bytes) {
  // Changes the caller's bytes in place; a big-endian machine already holds them in the right
  // order.
  if constexpr (std::endian::native == std::endian::little) std::reverse(bytes.begin(), bytes.end());
  return bytes;
}

void NetUtil::Reverse(std::vector<bool>& bits) {
  std::reverse(bits.begin(), bits.end());
}

}  // namespace tessarine

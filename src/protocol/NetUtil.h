#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace tessarine {

// Bytes and bits of what goes over a wire.
class NetUtil {
 public:
  // Mends UTF-8 that was taken for single bytes: each character stands for the byte of its number.
  static std::string DecodingFromUtf8(const std::string& text);
  static std::string ConvertToBinaryString(const std::string& bytes);  // "01000001"
  static std::string ConvertToBinaryString(std::uint8_t byte);
  static std::string& ConvertToBigEndian(std::string& bytes);  // of a number as this machine holds it
  static void Reverse(std::vector<bool>& bits);
};

}  // namespace tessarine

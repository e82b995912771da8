/*
 * Wraps OpenSSL for MD5 digests as upper-case hex and for Base64 both ways. Bad Base64 gives an
 * empty optional, while a digest that OpenSSL refuses throws.
 */
#include <openssl/evp.h>

#include "engine/Storage.h"

namespace engine {

std::string md5(std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr)) {
    throw std::runtime_error("this machine allows no such digest");
  }
  std::string text;
  for (unsigned i = 0; i < size; ++i) fmt::format_to(std::back_inserter(text), "{:02X}", digest[i]);
  return text;
}

std::string base64(std::string_view bytes) {
  // Each started group of three bytes takes four signs: 4 bytes need 8, plus one for the zero,
  // which the resize below drops.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the encoder ends it with a zero
  const int size =
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                      reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
  text.resize(static_cast<std::size_t>(size));
  return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
  const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  const std::string_view signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  // Checked beforehand because the decoder's own result isn't looked at. A '=' passes only as one
  // of the last two signs.
  if (text.size() % 4 != 0 || text.substr(0, text.size() - padding).find_first_not_of(signs) != text.npos)
    return {};
  // The decoder writes three bytes for each four signs, padding included: "TQ==" fills 3, and the
  // resize leaves 1.
  std::string bytes(text.size() / 4 * 3, '\0');
  EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                  reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
  bytes.resize(bytes.size() - padding);
  return bytes;
}

}  // namespace engine

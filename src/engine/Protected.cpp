/*
 * Keeps secrets in the settings, encrypted with AES-256-GCM under a random key in a file of its
 * own. set makes that key at the first need, seals the secret and stores it as base 64. get reads
 * both back and returns a secret only if its tag fits.
 */
#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/Log.h"
#include "engine/Storage.h"

namespace engine {
namespace {

constexpr const char* keyFile = "protected.key";  // mode 600, like every file of the folder
constexpr std::size_t keySize = 32, nonceSize = 12, tagSize = 16;

unsigned char* raw(std::string& bytes, std::size_t at = 0) {
  return reinterpret_cast<unsigned char*>(&bytes[at]);
}
const unsigned char* raw(std::string_view bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.data());
}

std::string randomBytes(std::size_t size) {
  std::string bytes(size, '\0');
  if (RAND_bytes(raw(bytes), static_cast<int>(size)) != 1)
    throw std::runtime_error("this machine gives no random bytes");
  return bytes;
}

std::optional<std::string> deviceKey(bool isMade) {
  const auto kept = Files::read(keyFile);
  if (kept && kept->size() == keySize) return kept;
  // A file that is there but can't be read is not replaced: a new key would make all earlier
  // secrets unreadable.
  const bool isUnreadable = !kept && Files::exists(keyFile);  // it may be back next time
  if (!isMade || isUnreadable) return {};
  const std::string fresh = randomBytes(keySize);
  // A key that was not kept would seal what nobody can open later.
  if (!Files::write(keyFile, fresh)) return {};
  return fresh;
}

std::string settingOf(std::string_view key) {
  return "protected/" + std::string(key);
}

struct Cipher {
  EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
  ~Cipher() { EVP_CIPHER_CTX_free(context); }
};

}  // namespace

// Stored are nonce, tag and cipher text; the entry's name is sealed with them, so that no entry
// passes for another.
bool Protected::set(std::string_view key, std::string_view secret) {
  const auto device = deviceKey(true);
  if (!device) return false;
  // 12 bytes of nonce, 16 of tag and the secret: 5 bytes make 33. The nonce is drawn anew each
  // time, as GCM must not see one twice under a key.
  std::string sealed = randomBytes(nonceSize) + std::string(tagSize + secret.size(), '\0');
  Cipher cipher;
  int size = 0;
  // The order counts: the name goes in without output before the secret, and the tag can be
  // fetched only after the final call, which adds no bytes in GCM.
  const bool isSealed =
      EVP_EncryptInit_ex(cipher.context, EVP_aes_256_gcm(), nullptr, raw(*device), raw(sealed)) &&
      EVP_EncryptUpdate(cipher.context, nullptr, &size, raw(key), static_cast<int>(key.size())) &&
      EVP_EncryptUpdate(cipher.context, raw(sealed, nonceSize + tagSize), &size, raw(secret),
                        static_cast<int>(secret.size())) &&
      EVP_EncryptFinal_ex(cipher.context, raw(sealed, sealed.size()), &size) &&
      EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_GET_TAG, tagSize, raw(sealed, nonceSize));
  if (!isSealed) {
    Log::error("Protected: a secret can't be encrypted");
    return false;
  }
  Settings::set(settingOf(key), base64(sealed));
  return true;
}

std::optional<std::string> Protected::get(std::string_view key) {
  if (!Settings::has(settingOf(key))) return {};
  auto sealed = fromBase64(Settings::text(settingOf(key)));
  // Reading makes no key, for a new one could open nothing.
  const auto device = deviceKey(false);
  // Shorter data has no whole nonce and tag, and substr would throw.
  if (device && sealed && sealed->size() >= nonceSize + tagSize) {
    const std::string_view text = std::string_view(*sealed).substr(nonceSize + tagSize);
    std::string secret(text.size(), '\0');
    Cipher cipher;
    int size = 0;
    // The secret is filled before the tag is checked, so it counts only once the final call
    // succeeds.
    if (EVP_DecryptInit_ex(cipher.context, EVP_aes_256_gcm(), nullptr, raw(*device), raw(*sealed)) &&
        EVP_DecryptUpdate(cipher.context, nullptr, &size, raw(key), static_cast<int>(key.size())) &&
        EVP_DecryptUpdate(cipher.context, raw(secret), &size, raw(text), static_cast<int>(text.size())) &&
        EVP_CIPHER_CTX_ctrl(cipher.context, EVP_CTRL_GCM_SET_TAG, tagSize, raw(*sealed, nonceSize)) &&
        EVP_DecryptFinal_ex(cipher.context, raw(secret, secret.size()), &size)) {
      return secret;
    }
  }
  Log::warning("Protected: a stored secret is damaged and counts as absent");
  return {};
}

void Protected::remove(std::string_view key) {
  Settings::remove(settingOf(key));
}

}  // namespace engine

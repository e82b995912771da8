/*
 * Makes a small local certificate authority and keeps its PEM files in one folder. While all three
 * certificates there last at least another day their paths are simply returned; otherwise new keys
 * are made, then a root, a server certificate signed by it and a self-signed one for the same
 * server key, and all files are written anew. A step that fails its check throws.
 */
#include "Authority.h"

#include <ctime>
#include <memory>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>
#include <stdexcept>

namespace {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;
using File = std::unique_ptr<FILE, decltype(&fclose)>;

void check(bool done, const char* what) {
  if (!done) throw std::runtime_error(std::string("certificate: cannot ") + what);
}

File open(const std::filesystem::path& path, const char* mode) {
  File file(fopen(path.c_str(), mode), fclose);
  check(file != nullptr, ("open " + path.string()).c_str());
  return file;
}

Key makeKey() {
  Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  check(key != nullptr, "make a key");
  return key;
}

void extend(X509* certificate, X509* issuer, int kind, const char* value) {
  X509V3_CTX context;
  // "hash" reads the subject's public key and "keyid" the issuer's key identifier through this
  // context, so the key must be set, and the issuer finished, before this is called.
  X509V3_set_ctx(&context, issuer, certificate, nullptr, nullptr, 0);
  std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> extension(
      X509V3_EXT_conf_nid(nullptr, &context, kind, value), X509_EXTENSION_free);
  // X509_add_ext adds a copy, so the extension made here is still freed by its own pointer.
  check(extension && X509_add_ext(certificate, extension.get(), -1), "add an extension");
}

Certificate makeCertificate(EVP_PKEY* key, const char* name, X509* issuer, EVP_PKEY* issuerKey) {
  Certificate certificate(X509_new(), X509_free);
  X509* c = certificate.get();
  std::uint64_t serial = 0;
  check(c && RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial), "make a number");
  X509_set_version(c, X509_VERSION_3);
  // The shift clears the top bit and the last bit is set, so the number is positive and never
  // zero: 0 becomes 1, and 12 becomes 7.
  ASN1_INTEGER_set_uint64(X509_get_serialNumber(c), serial >> 1 | 1);
  X509_gmtime_adj(X509_getm_notBefore(c), -24 * 3600);
  X509_gmtime_adj(X509_getm_notAfter(c), 10L * 365 * 24 * 3600);
  X509_set_pubkey(c, key);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(c), "CN", MBSTRING_UTF8,
                             reinterpret_cast<const unsigned char*>(name), -1, -1, 0);
  // Without an issuer the certificate names itself, and issuerKey must then be the private half of
  // key.
  X509* signer = issuer ? issuer : c;
  X509_set_issuer_name(c, X509_get_subject_name(signer));
  extend(c, signer, NID_subject_key_identifier, "hash");
  if (issuer) {
    extend(c, signer, NID_authority_key_identifier, "keyid");
    extend(c, signer, NID_basic_constraints, "critical,CA:FALSE");
    extend(c, signer, NID_ext_key_usage, "serverAuth");
    extend(c, signer, NID_subject_alt_name, "IP:127.0.0.1,DNS:localhost");
  } else {
    extend(c, signer, NID_basic_constraints, "critical,CA:TRUE,pathlen:0");
    extend(c, signer, NID_key_usage, "critical,keyCertSign");
  }
  // The signature covers everything set above, so nothing may be changed after it.
  check(X509_sign(c, issuerKey, EVP_sha256()), "sign");
  return certificate;
}

void writeIdentity(const std::filesystem::path& path, X509* certificate, EVP_PKEY* key) {
  const File file = open(path, "w");
  check(PEM_write_X509(file.get(), certificate) &&
            PEM_write_PrivateKey(file.get(), key, nullptr, nullptr, 0, nullptr, nullptr),
        "write an identity");
}

bool isCurrent(const std::filesystem::path& path) {
  File file(fopen(path.c_str(), "r"), fclose);
  if (!file) return false;
  Certificate certificate(PEM_read_X509(file.get(), nullptr, nullptr, nullptr), X509_free);
  // X509_cmp_time gives 0 for a time it can't read, which counts here like one that has run out.
  std::time_t soon = std::time(nullptr) + 24 * 3600;
  return certificate && X509_cmp_time(X509_get0_notAfter(certificate.get()), &soon) > 0;
}

}  // namespace

Authority openAuthority(const std::filesystem::path& folder) {
  const Authority authority{folder / "authority.pem", folder / "identity.pem", folder / "stranger.pem"};
  // One file that is missing, unreadable or about to run out is enough to replace all three, as
  // they depend on the same new keys. Clients then have to trust the new root.
  if (isCurrent(authority.certificate) && isCurrent(authority.identity) && isCurrent(authority.stranger))
    return authority;

  const Key authorityKey = makeKey(), key = makeKey();
  const Certificate root =
      makeCertificate(authorityKey.get(), "Local test authority", nullptr, authorityKey.get());
  const Certificate own = makeCertificate(key.get(), "localhost", root.get(), authorityKey.get());
  // It has the same key and name as the server's own, but no issuer, so a client that trusts only
  // the root has to refuse it.
  const Certificate stranger = makeCertificate(key.get(), "localhost", nullptr, key.get());
  writeIdentity(authority.identity, own.get(), key.get());
  writeIdentity(authority.stranger, stranger.get(), key.get());
  const File file = open(authority.certificate, "w");
  check(PEM_write_X509(file.get(), root.get()), "write the authority");
  return authority;
}

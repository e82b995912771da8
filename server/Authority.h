#pragma once

#include <filesystem>

// The local certificate authority and the certificate it has signed for this machine. Both are made at the
// first start and kept; the authority's own key is thrown away, so nothing else can ever be signed with it.
struct Authority {
  std::filesystem::path certificate;  // what a client has to trust
  std::filesystem::path identity;     // the server's certificate and key
  std::filesystem::path stranger;     // the same, signed by nobody
};

Authority openAuthority(const std::filesystem::path& folder);

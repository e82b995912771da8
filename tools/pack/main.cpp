#include <cstdio>
#include <cstring>
#include <exception>

#include "pack/Packer.h"

namespace {
constexpr auto Usage = R"(pack CONTENT OUT [--server PROGRAM] [--rough]
  Turns the content folder into OUT/resources.pack and what the content server ships, OUT/server.
  --server PROGRAM   deals the recorded answers of the machines
  --rough            packs what holds although there are mistakes
)";
}

int main(int count, char** words) {
  tessarine::Packer::Options options;
  for (int i = 1; i < count; ++i) {
    if (std::strcmp(words[i], "--help") == 0) {
      std::printf("%s", Usage);
      return 0;
    }
    if (std::strcmp(words[i], "--rough") == 0) {
      options.rough = true;
    } else if (std::strcmp(words[i], "--server") == 0 && i + 1 < count) {
      options.server = words[++i];
    } else if (words[i][0] != '-' && options.out.empty()) {
      (options.content.empty() ? options.content : options.out) = words[i];
    } else {
      std::fprintf(stderr, "%s", Usage);
      return 2;
    }
  }
  if (options.out.empty()) {
    std::fprintf(stderr, "%s", Usage);
    return 2;
  }
  try {
    return tessarine::Packer(options).run();
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}

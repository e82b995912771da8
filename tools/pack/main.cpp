/*
 * Packs a content folder, or draws one template to a PNG. main takes the drawing path only when
 * --show comes first with its three arguments; otherwise it gathers options word by word and hands
 * them to Packer. A bad command line exits with 2, a missing template or an exception while
 * packing with 1.
 */
#include <cstdio>
#include <cstring>
#include <exception>
#include <string>

#include "engine/Draw.h"
#include "engine/Engine.h"
#include "engine/Template.h"

#include "pack/Packer.h"

namespace {
constexpr auto usage = R"(pack CONTENT OUT [--server PROGRAM] [--rough]
  Turns the content folder into OUT/resources.pack and what the content server ships, OUT/server.
  --server PROGRAM   deals the recorded answers of the machines
  --rough            packs what holds although there are mistakes
pack --show PACKAGE TEMPLATE PNG [SECONDS]
  Takes a picture of a template, so many seconds after it was shown (1).
)";

// Objects are drawn as they are written; what needs the running game logs its trouble.
int show(const std::string& file, const std::string& name, const std::string& png, float seconds) {
  engine::Engine engine({});
  engine::Resources::open(file);
  const auto prototype = engine::Resources::prototype(name);
  if (!prototype) {
    std::fprintf(stderr, "%s: there is no template %s\n", file.c_str(), name.c_str());
    return 1;
  }
  const auto canvas = engine::Object::create("Canvas2D");
  canvas->add<engine::Canvas>();
  prototype->copy(canvas.get())->setActive(true);
  // Time moves in fixed steps, not by the clock: 0.5 seconds takes about 30 frames, and 0 takes
  // the shot with no frame run.
  for (float time = 0; time < seconds; time += 1 / 60.0f) engine.frame(1 / 60.0f);
  engine.shot(png);
  return 0;
}
}  // namespace

int main(int count, char** words) {
  if (count >= 5 && std::strcmp(words[1], "--show") == 0) {
    return show(words[2], words[3], words[4], count > 5 ? std::stof(words[5]) : 1);
  }
  tessarine::Packer::Options options;
  for (int i = 1; i < count; ++i) {
    if (std::strcmp(words[i], "--help") == 0) {
      std::printf("%s", usage);
      return 0;
    }
    if (std::strcmp(words[i], "--rough") == 0) {
      options.rough = true;
    } else if (std::strcmp(words[i], "--server") == 0 && i + 1 < count) {
      // Stepping past the program's name keeps it from being read as a folder; --server as the
      // last word ends in the usage text.
      options.server = words[++i];
    } else if (words[i][0] != '-' && options.out.empty()) {
      (options.content.empty() ? options.content : options.out) = words[i];
    } else {
      std::fprintf(stderr, "%s", usage);
      return 2;
    }
  }
  // Content is filled before out, so this catches one folder as well as none.
  if (options.out.empty()) {
    std::fprintf(stderr, "%s", usage);
    return 2;
  }
  try {
    return tessarine::Packer(options).run();
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}

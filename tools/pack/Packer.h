#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "Palette.h"
#include "SceneText.h"
#include "SoundRecipe.h"
#include "TemplatePacker.h"

namespace tessarine {

// Turns the content folder into what is built in and what the content server ships:
//
//   resources.pack               everything built in
//   server/bundle/aos/slot/...   a package for each machine; ui/... for content/packages
//   server/json/bundle_aos_*     their list
//   server/data, Live, facebook  single pictures
//   cache/, record/              what was rendered and dealt, for the next time
class Packer {
 public:
  struct Options {
    std::filesystem::path content, out;
    std::filesystem::path server;  // program that deals the recorded answers; none = packages go without
    bool rough = false;            // packs what holds although there are mistakes
  };
  explicit Packer(Options options);
  int run();  // the exit status

 private:
  // One package on its way.
  struct Package {
    std::string name;  // "slot/s002"; "" for what is built in
    std::string palette;
    std::filesystem::path folder;
    std::filesystem::path machine;  // its sounds and recorded answers, if it is a machine
    SceneContents contents;
    std::map<std::string, Drawing> drawings;
    std::vector<std::pair<std::string, Sound>> sounds;
    TemplatePacker::World world;
    std::unique_ptr<TemplatePacker> templates;
  };

  std::string stamp() const;
  std::vector<Package> findPackages() const;
  void readScenes(Package& package, SceneText& text);
  void pack(Package& package, const Package& builtIn);
  void write(Package& package, const std::string& progress);
  std::filesystem::path rulesOf(const Package& package) const;
  std::map<std::string, std::string> texts(const Package& package);
  void record(const Package& package, std::map<std::string, std::string>& texts);
  void writePictures();
  void writeList();
  void sweep();

  // The file of that key in the cache, made when it isn't there yet.
  template <class F>
  std::string cached(const std::string& key, const char* extension, F&& make);
  void keep(const std::filesystem::path& file) { kept_.insert(file); }

  Options options_;
  Palettes palettes_;
  std::set<std::string> pictures_;
  std::map<std::string, Sound> sounds_;
  std::vector<std::string> mistakes_;
  std::vector<std::array<std::string, 2>> listed_;  // template, path of its package
  std::set<std::filesystem::path> kept_;            // everything else in the output folder is old
  std::mutex guard_;
};

}  // namespace tessarine

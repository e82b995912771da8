/*
 * Packs the content folder in two passes. The first reads the scenes of all packages and resolves
 * their pictures and sounds, collecting mistakes instead of stopping at them; the second writes
 * files, and is reached only without mistakes or in rough mode. What is built in goes first, since
 * later packages look into its finished templates. Content keys decide what is made again: a stamp
 * for the whole run, a version for a package, a hash for a cached file. Whatever is written or
 * still valid has to be passed to keep(), because sweep() finally deletes the rest of the cache,
 * record and server folders.
 */
#include "Packer.h"

#include <cstdio>
#include <fmt/format.h>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>

#include "engine/Json.h"
#include "engine/Storage.h"

#include "MachineFile.h"
#include "PackageFile.h"
#include "Parallel.h"
#include "Sheet.h"

namespace fs = std::filesystem;

namespace tessarine {
namespace {

// Folders of the content that are no built-in resources by themselves.
const std::set<std::string> sourceFolders = {"art", "machines", "packages", "server", "shared", "sounds"};

// Binary mode keeps the bytes as they are, which matters because hashes and packages are made from
// them.
std::string readFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + ": can't be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

// The bytes go to a neighbouring file that is renamed when complete, so a run that stops halfway
// leaves no partial file under the final name. The stream is closed before the check because
// buffered bytes may fail to be written only then.
void writeFile(const fs::path& file, const std::string& bytes) {
  fs::create_directories(file.parent_path());
  const fs::path half = file.string() + ".half";
  std::ofstream out(half, std::ios::binary);
  out << bytes;
  out.close();
  if (!out) throw std::runtime_error(file.string() + ": can't be written");
  fs::rename(half, file);
}

// Sorted, because directories list their files in no certain order, and stamps, keys and the order
// of scenes depend on it. A missing folder counts as an empty one.
std::vector<fs::path> filesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  if (!fs::exists(folder)) return files;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) files.push_back(entry.path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

// A short number that changes with the content, so that a changed package gets a new name.
std::string version(const std::string& key) {
  // Seven hex digits are at most 28 bits, so they fit an unsigned long everywhere. The result lies
  // between 0 and 999999 without leading zeros: 00f4241 is 1000001 and gives "1".
  return std::to_string(std::stoul(engine::md5(key).substr(0, 7), nullptr, 16) % 1000000);
}

// What is written about an unchanged file: enough to notice a change without reading it.
std::string factsOf(const fs::path& file) {
  return fmt::format("{} {} {}\n", file.string(), fs::file_size(file),
                     fs::last_write_time(file).time_since_epoch().count());
}

// Takes the words by value, because the argument list points into their buffers and wants them
// writable. The first word must be a path, as posix_spawn doesn't search for programs, and the
// second must exist for the message. A status of 0 means a normal exit with 0; an end by a signal
// counts as a failure too.
void runProgram(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t child = 0;
  int status = -1;
  if (posix_spawn(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0 ||
      waitpid(child, &status, 0) < 0 || status != 0) {
    throw std::runtime_error(words[0] + " " + words[1] + " failed");
  }
}

}  // namespace

// The palettes read from options_, not from the parameter, which has been moved from by then. This
// relies on options_ being declared before palettes_.
Packer::Packer(Options options) : options_(std::move(options)), palettes_(options_.content / "art") {}

int Packer::run() {
  // Taken before any work, so that a file edited during the run differs from the stamp next time.
  // The output isn't looked at here: removing the stamp file makes the next run go through
  // everything again.
  const std::string now = stamp();
  const fs::path stampFile = options_.out / "stamp";
  if (fs::exists(stampFile) && readFile(stampFile) == now) return 0;
  for (const std::string& name : palettes_.pictures()) pictures_.insert(name);
  sounds_ = findSounds(options_.content / "sounds");

  // Shared scenes are handed over before any package is read with the same SceneText.
  SceneText text(mistakes_);
  for (const fs::path& file : filesBelow(options_.content / "shared")) {
    if (file.extension() == ".scene") text.share(file.string(), readFile(file));
  }
  std::vector<Package> packages = findPackages();
  // The built-in package is at index 0 and is packed in the first round, so its templates exist
  // when the others get it as builtIn. The vector must not grow or move from here on, because
  // pack() leaves callbacks that refer to their package.
  for (Package& package : packages) {
    readScenes(package, text);
    pack(package, packages[0]);
  }
  std::set<std::string> told;  // a piece may be used many times
  for (const std::string& mistake : mistakes_) {
    if (told.insert(mistake).second) std::fprintf(stderr, "%s\n", mistake.c_str());
  }
  // Up to here nothing has been written, so a failed run leaves the earlier output as it was.
  if (!mistakes_.empty() && !options_.rough) return 1;

  for (std::size_t i = 0; i < packages.size(); ++i) {
    write(packages[i], fmt::format("[{}/{}]", i + 1, packages.size()));
  }
  writePictures();
  writeList();
  // Has to come after all writing, when kept_ is complete.
  sweep();
  // A rough run with mistakes leaves no new stamp, so the next run doesn't pass over them
  // silently.
  if (mistakes_.empty()) writeFile(stampFile, now);
  return 0;
}

// The running program counts as well, so a newly built packer doesn't trust the old stamp.
std::string Packer::stamp() const {
  std::string facts = factsOf(fs::canonical("/proc/self/exe"));
  if (!options_.server.empty()) facts += factsOf(options_.server);
  for (const fs::path& file : filesBelow(options_.content)) facts += factsOf(file);
  return engine::md5(facts);
}

// What is built in comes first, because the others may refer to it.
std::vector<Packer::Package> Packer::findPackages() const {
  // The first entry keeps an empty name, by which the other methods recognize what is built in.
  std::vector<Package> found(1);
  found[0].palette = "shell";
  found[0].folder = options_.content;
  const auto add = [&](const char* kind, auto&& describe) {
    std::vector<fs::path> folders;
    if (fs::exists(options_.content / kind)) {
      for (const auto& entry : fs::directory_iterator(options_.content / kind)) {
        if (entry.is_directory()) folders.push_back(entry.path());
      }
    }
    std::sort(folders.begin(), folders.end());
    for (const fs::path& folder : folders) {
      const auto files = filesBelow(folder);
      // A folder without a scene at any depth makes no package.
      if (std::none_of(files.begin(), files.end(), [](auto& file) { return file.extension() == ".scene"; }))
        continue;
      Package package;
      package.folder = folder;
      describe(package, folder.filename().string());
      found.push_back(std::move(package));
    }
  };
  add("machines", [](Package& package, const std::string& code) {
    package.name = "slot/" + code;
    package.palette = code;
    package.machine = code;
  });
  add("packages", [](Package& package, const std::string& name) {
    package.name = "ui/" + name;
    // "big_win" becomes "ui/bigwin", so the underscore that write() adds is the only one.
    std::erase(package.name, '_');  // it stands before the version
    package.palette = "shell";
  });
  // Only the name is lowered: the folder S002 gives "slot/s002", while palette and machine stay
  // S002, as the palette table and the record folder spell it.
  for (Package& package : found) {
    for (char& letter : package.name)
      letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  }
  return found;
}

void Packer::readScenes(Package& package, SceneText& text) {
  std::vector<SceneText::File> files;
  // The built-in package has the whole content folder, so files below a source folder are left out
  // by the first part of their relative path. Its other files pass their folder on as a prefix:
  // shell/main.scene gets "shell/". Files of named packages get none.
  for (const fs::path& file : filesBelow(package.folder)) {
    const fs::path name = file.lexically_relative(package.folder);
    if (file.extension() != ".scene" ||
        (package.name.empty() && sourceFolders.contains(name.begin()->string())))
      continue;
    const std::string folder = package.name.empty() ? name.parent_path().string() : "";
    files.push_back({file.string(), readFile(file), folder.empty() ? "" : folder + "/"});
  }
  std::map<std::string, SceneValue> given;
  if (!package.machine.empty()) {
    const fs::path numbers = rulesOf(package);
    try {
      // Without a file, or with one that can't be understood, the scenes are still read, so that
      // their own mistakes show up in the same run.
      if (fs::exists(numbers)) given = readMachineFile(numbers.string(), readFile(numbers));
    } catch (const Mistake& mistake) {
      mistakes_.emplace_back(mistake.what());
    }
    // Set after the file was read, so it wins over a key "code" in it.
    given["code"] = SceneValue::word(package.machine.string(), {});
  }
  package.contents = text.read(files, std::move(given));
}

void Packer::pack(Package& package, const Package& builtIn) {
  // Draws a picture once per package and keeps it. The pointers stay good while more drawings are
  // added, because a map doesn't move its elements. A null means that there is no such picture or
  // that drawing it failed; only the failure is noted here.
  const auto draw = [this, &package](const std::string& name) -> const Drawing* {
    const auto known = package.drawings.find(name);
    if (known != package.drawings.end()) return &known->second;
    if (!pictures_.contains(name)) return nullptr;
    try {
      // The right side of an assignment is evaluated first, so a failed drawing leaves no empty
      // entry that would later pass for a known one.
      return &(package.drawings[name] = palettes_.draw(name, package.palette));
    } catch (const std::runtime_error& failure) {
      mistakes_.emplace_back(failure.what());
      return nullptr;
    }
  };
  package.world.picture = [draw](const std::string& name) -> std::optional<engine::Vec2> {
    const Drawing* drawing = draw(name);
    return drawing ? std::optional(engine::Vec2{drawing->width, drawing->height}) : std::nullopt;
  };
  // What is built in has no other package to refer to.
  if (&package != &builtIn) package.world.builtIn = builtIn.templates.get();

  // Handlers may call any object of the main scene.
  const auto main = std::find_if(builtIn.contents.templates.begin(), builtIn.contents.templates.end(),
                                 [](const auto& made) { return made->name == "shell/main"; });
  // A lambda can't name itself, so it gets itself as an argument to walk down the children. The
  // names must be in the world before the TemplatePacker is made from it.
  const auto note = [&](auto& self, const SceneObject& object) -> void {
    package.world.sceneObjects.insert(object.name);
    for (const auto& child : object.children) self(self, *child);
  };
  if (main != builtIn.contents.templates.end()) note(note, **main);

  package.templates = std::make_unique<TemplatePacker>(package.contents, package.world, mistakes_);

  const std::map<std::string, Sound> known = soundsOf(options_.content / "sounds", package.machine, sounds_);
  std::set<std::string> taken;
  // Sounds come from the scenes' own list and from the templates. The first mention settles the
  // order, and taken drops the later ones, while an unknown name is reported at each place that
  // uses it.
  std::vector<SceneValue> wanted = package.contents.sounds;
  wanted.insert(wanted.end(), package.templates->sounds().begin(), package.templates->sounds().end());
  for (const SceneValue& name : wanted) {
    const auto found = known.find(name.text);
    if (found == known.end()) {
      mistakes_.emplace_back(Mistake(name.place, "there is no sound \"" + name.text + "\"").what());
    } else if (taken.insert(name.text).second) {
      package.sounds.emplace_back(name.text, found->second);
    }
  }
}

// Returns the bytes of the cached file. The lock covers only kept_, so that slow work in make runs
// side by side. make must leave its result at exactly the path it gets; if it throws, nothing is
// renamed and the key stays unmade.
template <class F>
std::string Packer::cached(const std::string& key, const char* extension, F&& make) {
  const fs::path file = options_.out / "cache" / (engine::md5(key) + extension);
  {
    const std::lock_guard lock(guard_);
    keep(file);
  }
  if (!fs::exists(file)) {
    fs::create_directories(file.parent_path());
    // Two threads may make the same one.
    const fs::path half = fmt::format("{}.{}{}", file.string(),
                                      std::hash<std::thread::id>()(std::this_thread::get_id()), extension);
    make(half);
    fs::rename(half, file);
  }
  return readFile(file);
}

// Collects the key first, from inputs alone, and renders only if no package with that key is
// there. Anything new that changes the bytes of a package must therefore go into the key as well,
// or the old package stays in use.
void Packer::write(Package& package, const std::string& progress) {
  PackageFile file;
  // Everything that goes into the package, and its form.
  std::string key(engine::PackageHead().mark, sizeof(engine::PackageHead().mark));

  for (auto& [name, text] : texts(package)) {
    key += name + engine::md5(text);
    file.texts.emplace_back(name, std::move(text));
  }

  // The position in this list is the number by which templates refer to a picture, so drawings and
  // file.pictures keep the same order.
  std::vector<std::string> names = package.templates->pictures();
  std::vector<Drawing> drawings;
  for (const std::string& name : names) drawings.push_back(package.drawings.at(name));
  const std::vector<Sheet> sheets = arrange(drawings);
  std::vector<std::string> sheetKeys;
  // Sized beforehand, because the sheets hold the pictures in an order of their own and each is
  // put at its number.
  file.pictures.resize(names.size());
  for (std::size_t i = 0; i < sheets.size(); ++i) {
    // Covers where each picture lies and its whole SVG text, which also holds its size and scale.
    // Changing the leading words makes all sheets anew.
    std::string& sheetKey = sheetKeys.emplace_back("sheet 2");
    for (const Sheet::Place& place : sheets[i].places) {
      const auto number = static_cast<std::size_t>(place.picture);
      const Drawing& drawing = drawings[number];
      file.pictures[number] = {names[number],
                               static_cast<int>(i),
                               {static_cast<float>(place.x), static_cast<float>(place.y),
                                static_cast<float>(place.width), static_cast<float>(place.height)},
                               {drawing.width, drawing.height},
                               {drawing.left, drawing.bottom, drawing.right, drawing.top}};
      sheetKey += fmt::format("{},{} {}x{} {}", place.x, place.y, place.width, place.height, drawing.svg);
    }
    key += engine::md5(sheetKey);
  }
  // Further names for pictures that are already on a sheet: the copy shares sheet and area and
  // costs no pixels. They go behind the numbered ones, whose numbers must not shift.
  for (const SceneField& named : package.contents.pictures) {
    const int number = package.templates->picture(named.value.text);
    if (number < 0 || named.name == named.value.text) continue;
    PackageFile::Picture again = file.pictures[number];
    again.name = named.name;
    file.pictures.push_back(std::move(again));
  }

  // In the order of package.sounds, as the rendering below uses one index for both.
  std::vector<std::string> soundKeys;
  for (const auto& [name, sound] : package.sounds) {
    soundKeys.push_back(fmt::format("sound 2 {} {}", sound.semitones, readFile(sound.recipe)));
    key += name + engine::md5(soundKeys.back());
  }

  engine::ByteWriter templates;
  package.templates->write(templates);
  key += templates.bytes;
  // The further names are in no sheet's key, so they are added here.
  for (const auto& picture : file.pictures) key += fmt::format("{} {} ", picture.name, picture.size.x);
  const std::string path = package.name + "_" + version(key);
  // A named package carries its version in the file name, so its mere existence proves it current.
  // The built-in one has a fixed name and needs resources.key beside it to tell which version it
  // is.
  const fs::path target =
      package.name.empty() ? options_.out / "resources.pack" : options_.out / "server/bundle/aos" / path;
  const fs::path builtInKey = options_.out / "resources.key";
  keep(target);
  keep(builtInKey);
  // Listed before the early return, since an unchanged package belongs in the list too.
  if (!package.name.empty()) {
    for (const auto& made : package.contents.templates) {
      // Of a machine only the machine itself; what else it holds is asked of its package.
      if (package.machine.empty() || package.name == "slot/" + made->name)
        listed_.push_back({made->name, path});
    }
  }
  if (fs::exists(target) &&
      (!package.name.empty() || (fs::exists(builtInKey) && readFile(builtInKey) == path))) {
    // These files aren't read now, but a later change to one sheet or sound should find the others
    // still cached. The names must match those that cached() builds.
    for (const std::string& sheetKey : sheetKeys)
      keep(options_.out / "cache" / (engine::md5(sheetKey) + ".pix"));
    for (const std::string& soundKey : soundKeys)
      keep(options_.out / "cache" / (engine::md5(soundKey) + ".ogg"));
    return;
  }

  std::printf("%s Packing %s\n", progress.c_str(),
              package.name.empty() ? "built-in resources" : path.c_str());
  std::fflush(stdout);
  for (std::size_t i = 0; i < sheets.size(); ++i) {
    file.sheets.push_back(cached(sheetKeys[i], ".pix", [&](const fs::path& pixels) {
      writePixels(pixels, render(sheets[i], drawings));
    }));
  }
  // Sized before the threads start, so that each writes to its own element and the order doesn't
  // depend on which is done first.
  file.sounds.resize(soundKeys.size());
  parallel(soundKeys.size(), [&](std::size_t i) {
    const auto& [name, sound] = package.sounds[i];
    const auto render = [&](const fs::path& ogg) { writeFile(ogg, oggFile(sound.render())); };
    file.sounds[i] = {(package.name.empty() ? "Sounds/" : "") + name, cached(soundKeys[i], ".ogg", render)};
  });
  // A run that stops between here and the last line leaves no key, so the next one packs again.
  if (package.name.empty()) fs::remove(builtInKey);  // until the package is there
  writeFile(target, file.write(*package.templates));
  if (package.name.empty()) writeFile(builtInKey, path);
}

// What the server deals from; templates take their numbers there, too.
fs::path Packer::rulesOf(const Package& package) const {
  return package.machine == "S900" ? options_.content / "server/poker.json" : package.folder / "machine.json";
}

// Every other file of a package's folder is one of its texts.
std::map<std::string, std::string> Packer::texts(const Package& package) {
  std::map<std::string, std::string> texts;
  for (const fs::path& file : filesBelow(package.folder)) {
    const fs::path name = file.lexically_relative(package.folder);
    const bool text = file.extension() == ".json" || file.extension() == ".txt";
    // Only a machine.json directly in the package's folder is left out, not one further down.
    if (!text || name == "machine.json" ||
        (package.name.empty() && sourceFolders.contains(name.begin()->string()))) {
      continue;
    }
    // Built-in texts keep their folders, help/rules.txt becoming "help/rules"; those of other
    // packages go by the bare "rules". If two files come to the same name, the later one in sorted
    // order stays.
    texts[package.name.empty() ? fs::path(name).replace_extension().string() : name.stem().string()] =
        readFile(file);
  }
  const bool dealt = !package.machine.empty() && fs::exists(rulesOf(package));
  if (dealt && !options_.server.empty()) record(package, texts);
  return texts;
}

// Recorded answers and tables, dealt by the server from the machine's own data.
void Packer::record(const Package& package, std::map<std::string, std::string>& texts) {
  const fs::path folder = options_.out / "record" / package.machine, key = folder / "key";
  std::string facts = factsOf(options_.server);
  // The rules count by content, so merely touching them doesn't start the server again.
  for (const fs::path& file : {rulesOf(package), options_.content / "machines/lines.json"}) {
    if (fs::exists(file)) facts += readFile(file);
  }
  // With what was dealt: answers that are missing are dealt again.
  const auto state = [&] {
    std::string all = facts;
    for (const fs::path& file : filesBelow(folder)) {
      // The key file can't be part of the state that is stored in it.
      if (file != key) all += factsOf(file);
    }
    return engine::md5(all);
  };
  if (!fs::exists(key) || readFile(key) != state()) {
    fs::remove_all(folder);
    fs::create_directories(folder);
    runProgram({options_.server.string(), "--record", options_.content.string(), package.machine.string(),
                folder.string()});
    // The state is taken again after the program has run, so it includes the new files. If the
    // program fails, no key is written and the next run starts over.
    writeFile(key, state());
  }
  keep(key);
  for (const fs::path& file : filesBelow(folder)) {
    keep(file);
    // A recorded answer replaces a text of the same name from the package's folder.
    if (file != key) texts[file.stem().string()] = readFile(file);
  }
}

// The lobby's pictures of every machine, avatars, and the picture of invitations.
void Packer::writePictures() {
  struct Single {
    std::string picture, palette, path;
    bool versioned;  // a changed one gets a new name
  };
  std::vector<Single> all;
  for (const std::string& palette : palettes_.names()) {
    // The capital letter tells machines from other palettes such as "shell". S002 becomes s002 in
    // the paths.
    if (!palette.starts_with('S')) continue;
    const std::string machine = "s" + palette.substr(1);
    for (const char* tile : {"1x1", "1x2", "2x1"}) {
      all.push_back(
          {std::string("tiles/") + tile, palette, std::string("data/slot/") + tile + "/" + machine, true});
    }
    all.push_back({"tiles/loading", palette, "data/load/" + machine, true});
  }
  for (int i = 0; i < 66; ++i) {
    all.push_back({fmt::format("avatars/{:03}", i), "shell", fmt::format("Live/thumb/{:03}.png", i), false});
  }
  all.push_back({"scenes/title", "shell", "facebook/invite.jpg", false});

  // The threads share pictures_ and palettes_ for reading only; kept_ is what needs the lock.
  parallel(all.size(), [&](std::size_t i) {
    const Single& single = all[i];
    // A picture that isn't drawn is left out without a mistake.
    if (!pictures_.contains(single.picture)) return;
    const Drawing drawing = palettes_.draw(single.picture, single.palette);
    // The format isn't part of the key, but cached() adds the extension to the file name, so one
    // drawing can be there in several formats.
    const std::string key = "picture 2 " + drawing.svg;
    const std::string extension = single.versioned ? ".pix" : fs::path(single.path).extension().string();
    const auto write = extension == ".pix" ? writePixels : extension == ".jpg" ? writeJpeg : writePng;
    const std::string bytes =
        cached(key, extension.c_str(), [&](const fs::path& file) { write(file, drawing.render()); });
    const fs::path file =
        options_.out / "server" / (single.path + (single.versioned ? "_" + version(key) + extension : ""));
    // An unchanged file keeps its time of writing.
    if (!fs::exists(file) || readFile(file) != bytes) writeFile(file, bytes);
    // Taken only after cached() has returned, because that locks the same mutex, which can't be
    // locked twice by one thread.
    const std::lock_guard lock(guard_);
    keep(file);
  });
}

// Needs listed_ as write() filled it. The result is an array with one group, whose bundles are
// [template, template, path], and the three servers get the same text.
void Packer::writeList() {
  using engine::Json;
  Json bundles = Json::array();
  for (const auto& [name, path] : listed_) bundles.push(Json::array({name, name, path}));
  Json group;
  group["client_version"] = Json::array({"1.0.0", "99.0.0"});
  group["bundles"] = std::move(bundles);
  const std::string text = Json::array({std::move(group)}).write();
  for (const char* server : {"qa", "beta", "live"}) {
    const fs::path file = options_.out / "server/json" / fmt::format("bundle_aos_{}.json", server);
    keep(file);
    writeFile(file, text);
  }
}

void Packer::sweep() {
  for (const char* folder : {"cache", "record", "server"}) {
    for (const fs::path& file : filesBelow(options_.out / folder)) {
      // Paths are compared as written, not by what they lead to, so keep() must get them built
      // from options_.out as they are here. filesBelow has finished its list by now, so removing
      // doesn't disturb a running iteration. Emptied folders stay.
      if (!kept_.contains(file)) fs::remove(file);
    }
  }
}

}  // namespace tessarine

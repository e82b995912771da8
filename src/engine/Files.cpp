/*
 * Keeps files by name below one root folder. Names pass through path(), which turns them into a
 * full path or into nothing, and the other calls then report failure or emptiness. Both ways of
 * writing end in replace(), which fills a draft and renames it over the target, so that a reader
 * meets the old content or the new, not a half.
 */
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <unistd.h>

#include "engine/Background.h"
#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Storage.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

Static<std::string> root;

// Every file is written here first; what a kill leaves behind is overwritten by the next write.
constexpr const char* draftName = ".draft";

bool writeAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    // A signal may interrupt the call before anything is written; that is no failure, so it tries
    // again.
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    // write() may take fewer bytes than offered; the loop goes on with the rest.
    bytes.remove_prefix(static_cast<std::size_t>(written));
  }
  // The bytes must be on the disk before replace() renames the draft, or a power cut could leave
  // the new name with missing content.
  return fdatasync(file) == 0;
}

}  // namespace

void Files::setFolder(const std::string& path) {
  root = path;
  std::error_code failure;
  fs::create_directories(path, failure);
  if (failure) Log::error(fmt::format("Files: no folder {}: {}", path, failure.message()));
}

const std::string& Files::folder() {
  return *root;
}

std::optional<std::string> Files::path(std::string_view name) {
  const fs::path relative(name);
  // Compared part by part: "a/../b" is refused, while "a..b" is an ordinary name.
  const bool isSafe = !name.empty() && name.find('\0') == name.npos && !relative.is_absolute() &&
                      std::find(relative.begin(), relative.end(), "..") == relative.end();
  if (!isSafe) Log::error(fmt::format("Files: refused name \"{}\"", name));
  // With no folder set the answer is also empty, but nothing is logged.
  if (!isSafe || folder().empty()) return {};
  return folder() + "/" + std::string(name);
}

bool Files::exists(std::string_view name) {
  const auto place = path(name);
  return place && ::access(place->c_str(), F_OK) == 0;
}

bool Files::makeFolder(std::string_view name) {
  const auto place = path(name);
  std::error_code failure;
  if (place) fs::create_directories(*place, failure);
  if (failure) Log::error(fmt::format("Files: no folder {}: {}", name, failure.message()));
  return place && !failure;
}

std::optional<std::string> Files::read(std::string_view name) {
  const auto place = path(name);
  std::error_code failure;
  // A missing file or a folder gives nothing without a log entry; an empty file gives an empty
  // string.
  if (!place || !fs::is_regular_file(*place, failure)) return {};
  std::ifstream file(*place, std::ios::binary);
  std::string bytes(fs::file_size(*place, failure), '\0');
  if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) {
    Log::error(fmt::format("Files: {} can't be read", name));
    return {};
  }
  return bytes;
}

bool Files::write(std::string_view name, std::string_view bytes) {
  const auto place = path(name);
  return place && replace(*place, folder() + "/" + draftName, bytes);
}

Background<bool> Files::store(std::string_view name, std::string bytes) {
  // The path is worked out during the call, so a later setFolder() doesn't redirect the write. The
  // draft is named after its target, apart from the one write() uses.
  return Background<bool>([place = path(name).value_or(""), bytes = std::move(bytes)] {
    return !place.empty() && replace(place, place + ".draft", bytes);
  });
}

bool Files::replace(const std::string& place, const std::string& draft, std::string_view bytes) {
  std::error_code ignored;
  fs::create_directories(fs::path(place).parent_path(), ignored);
  const int file = ::open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  // Each step runs only if the one before succeeded, so the target stays untouched until the draft
  // is complete.
  const bool isWritten = file >= 0 && writeAll(file, bytes) && ::rename(draft.c_str(), place.c_str()) == 0;
  if (!isWritten) {
    Log::error(fmt::format("Files: {} can't be written: {}", place, std::strerror(errno)));
    ::unlink(draft.c_str());
  }
  if (file >= 0) ::close(file);
  return isWritten;
}

bool Files::remove(std::string_view name) {
  const auto place = path(name);
  std::error_code ignored;
  return place && fs::remove(*place, ignored);
}

std::vector<std::string> Files::list(std::string_view name) {
  std::vector<std::string> names;
  // path() refuses an empty name, so the root itself is taken directly here.
  const auto place = name.empty() ? std::optional(folder()) : path(name);
  if (!place) return names;
  std::error_code failure;
  for (fs::directory_iterator entry(*place, failure), end; !failure && entry != end;
       entry.increment(failure)) {
    std::error_code ignored;
    const std::string plain = entry->path().filename().string();
    if (entry->is_regular_file(ignored) && plain != draftName) names.push_back(plain);
  }
  // Directories are read in no particular order; sorting makes the result repeatable.
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace engine

#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

template <class T>
class Background;

// The key-value store that outlives the program. A kill at any moment leaves each value old or new.
// What a full disk refuses holds until the end of the run and is written as soon as there is room.
class Settings {
 public:
  static bool has(std::string_view key);
  static std::string text(std::string_view key, std::string_view otherwise = {});
  static int number(std::string_view key, int otherwise = 0);
  static void set(std::string_view key, std::string_view text);
  static void set(std::string_view key, int number);
  static void remove(std::string_view key);
  static void clear();
  static void flush();  // waits until the disk has it; a kill loses nothing without it
};

// The persistent folder; without one nothing is kept. Names are relative; absolute ones and ".." are refused
// with a log line. A file is written under another name first, so that it is always old or new, never half.
class Files {
 public:
  static void setFolder(const std::string& path);  // made when missing; holds the settings store too
  static const std::string& folder();
  static std::optional<std::string> path(std::string_view name);  // on the disk; none when refused
  static bool exists(std::string_view name);                      // a file or a folder
  static bool makeFolder(std::string_view name);
  static std::optional<std::string> read(std::string_view name);
  static bool write(std::string_view name, std::string_view bytes);  // false and a log line on failure
  static Background<bool> store(std::string_view name,
                                std::string bytes);  // the same, on a thread of its own
  // With places on the disk, from any thread.
  static bool replace(const std::string& place, const std::string& draft, std::string_view bytes);
  static bool remove(std::string_view name);                      // false when there was none
  static std::vector<std::string> list(std::string_view folder);  // plain names of files, sorted
};

// For the account's key: encrypted with a key that only this device's user can read. What was changed
// or copied from another device reads as none.
class Protected {
 public:
  static bool set(std::string_view key, std::string_view secret);
  static std::optional<std::string> get(std::string_view key);
  static void remove(std::string_view key);
};

std::string md5(std::string_view bytes);  // upper-case hex
std::string base64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);

}  // namespace engine

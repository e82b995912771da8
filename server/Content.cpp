/*
 * Answers requests for files of the content server. A file that exists in the folder is sent as it
 * is; otherwise the beginning of the path decides which list is made, from JSON files in the
 * source folder, the game's data or the names of the files found. What gives no text at all
 * becomes a 404 page. Nothing is cached, so changed files show at the next request.
 */
#include "Content.h"

#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <sstream>

namespace {

std::string typeOf(const std::filesystem::path& path) {
  const std::string extension = path.extension();
  return extension == ".json"  ? "application/json"
         : extension == ".png" ? "image/png"
         : extension == ".jpg" ? "image/jpeg"
                               : "application/octet-stream";
}

bool startsWith(const std::string& text, std::string_view start) {
  return text.compare(0, start.size(), start) == 0;
}

std::vector<std::filesystem::path> filesBelow(const std::filesystem::path& folder) {
  // Sorted, because a directory is read in no fixed order and the search for pictures takes the
  // first match. A folder that can't be opened gives an empty list, as the error code takes the
  // place of an exception.
  std::vector<std::filesystem::path> files;
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none))
    if (entry.is_regular_file()) files.push_back(entry.path().lexically_relative(folder));
  std::sort(files.begin(), files.end());
  return files;
}

}  // namespace

// The game is kept by reference and must outlive this object.
Content::Content(std::filesystem::path folder, std::filesystem::path source, const Game& game)
    : folder_(std::move(folder)), source_(std::move(source)), game_(game) {}

Reply Content::file(const std::string& path) const {
  Reply reply;
  // The leading slash has to go, or joining would replace the folder. Normalizing comes before the
  // test for "..": "data/../../x" turns into "../x", and its first part shows that it leads
  // outside.
  const std::filesystem::path name = std::filesystem::path(path).relative_path().lexically_normal();
  reply.type = typeOf(name);
  if (!name.empty() && *name.begin() != ".." && !folder_.empty()) {
    const auto whole = folder_ / name;
    if (std::filesystem::is_regular_file(whole)) {
      std::ostringstream body;
      body << std::ifstream(whole, std::ios::binary).rdbuf();
      reply.body = body.str();
      return reply;
    }
  }
  reply.body = generate(name.string());
  if (reply.body.empty()) {
    reply.status = 404;
    reply.type = "text/html";
    reply.body = "<html><body>Not found</body></html>";
  }
  return reply;
}

// "json/info_qa.json" and its kin for the other servers.
std::string Content::generate(const std::string& path) const {
  // The feed and the pictures come before the general "json/info_", which their names begin with
  // as well.
  if (path == "json/info_feed.json") return readJson(source_ / "server" / path).dump();
  if (startsWith(path, "json/info_cache2_")) return pictures().dump();
  if (startsWith(path, "json/bundle_aos_")) return packages().dump();
  if (startsWith(path, "json/check_jr_")) return readJson(source_ / "server/json/check_jr.json").dump();
  if (!startsWith(path, "json/info_")) return "";
  Json balance = readJson(source_ / "server/json/info.json");
  if (game_.isMaintained) balance["server_check"][1] = "2099-01-01 오전 05:00:00";
  for (const Product& product : game_.products) balance["product_ids"].push_back(product.id);
  return balance.dump();
}

// A package is called by its name without the version behind the last "_".
Json Content::packages() const {
  Json bundles = Json::array();
  for (const auto& file : filesBelow(folder_ / "bundle/aos")) {
    // Without a "_" the key is the whole file name with its extension. The third field keeps the
    // subfolders, relative to the packages' folder.
    const std::string name = file.filename(), key = name.substr(0, name.rfind('_'));
    bundles.push_back({key, key, file.string()});
  }
  return Json::array({{{"client_version", {"1.0.0", "99.0.0"}}, {"bundles", bundles}}});
}

Json Content::pictures() const {
  Json list{{"slot", Json::array()}, {"loading", Json::array()}, {"etc", Json::array()}};
  const auto files = filesBelow(folder_ / "data");
  const auto find = [&](const std::string& place, int machine) {
    // Machine 7 is sought as "s007_". The "_" behind the number keeps 100 from finding a file of
    // 1001.
    const std::string start = fmt::format("{}/s{:03}_", place, machine);
    const auto file =
        std::find_if(files.begin(), files.end(), [&](const auto& f) { return startsWith(f, start); });
    return file == files.end() ? std::string() : file->string();
  };
  std::set<int> numbers = {57, 900, 901, 902, 903, 904, 905, 906, 907, 908};
  for (const auto& [number, machine] : game_.machines) numbers.insert(number);
  for (int number : numbers) {
    // The smallest picture decides whether a machine is listed; either of the other two may be
    // missing and is then an empty text.
    if (const auto small = find("slot/1x1", number); !small.empty())
      list["slot"].push_back({number, small, find("slot/1x2", number), find("slot/2x1", number)});
    if (const auto loading = find("load", number); !loading.empty())
      list["loading"].push_back({number, loading});
  }
  for (const auto& file : files)
    if (startsWith(file, "etc/")) {
      const std::string name = file.stem();
      list["etc"].push_back({name.substr(0, name.rfind('_')), file.string()});
    }
  return list;
}

/*
 * Downloads the pictures named in a server list, stores them and makes them ready to draw. Process
 * drives it: it waits for the list, has Parsing fill the name tables, then in each call lets
 * Loading read at most one picture, moves the running downloads on and starts the waiting ones. A
 * name travels from listDownLoadFile to lst and, once written, to listHaveFile; dicCacheSprite
 * holds the pictures that Loading makes. A file that is missing or can't be decoded goes back into
 * lst through ReCacheLoad. Init must come first, since it replaces the whole state and asks for
 * the list.
 */
#include "foundation/ProcCacheImg.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "protocol/ProcQuery.h"

namespace tessarine {
namespace {

using engine::Json;

constexpr int attempts = 4;  // for one download; also for a picture that can't be decoded
// A threshold for starting more, not a limit: with two running and five waiting, Process starts
// all five, and seven run.
constexpr std::size_t enoughDownloads = 3;

template <class Map, class Key, class Value>
void addOnce(Map& map, const Key& key, Value value) {
  if (!map.try_emplace(key, std::move(value)).second)
    throw engine::JsonError("json: an entry stands there twice");
}

}  // namespace

void ProcCacheImg::Init() {
  s = State();
  s->isInit = true;
  Query();
}

void ProcCacheImg::Query() {
  const std::string url = Config::url_json_data() + "json/info_cache2_" + Config::listName();
  Debug::Log("cache url - " + url);
  s->list.start(url);
}

void ProcCacheImg::Process() {
  if (!s->bGetDataFinished) {
    const auto text = s->list.take();
    if (!text) return;
    // Set before parsing, so a damaged list counts as read too and Process carries on with the
    // entries it gave.
    s->bGetDataFinished = true;
    Parsing(*text);
  }
  Loading();
  // While offline, running downloads are left alone, so none of them uses up its attempts.
  if (ProcUtil::IsDisConnect()) return;
  stepDownloads();
  if (s->lst.size() >= enoughDownloads) return;
  // The waiting list is emptied before the loop; otherwise isOnItsWay would find each name in it
  // and nothing would start.
  for (const std::string& name : std::exchange(s->listDownLoadFile, {})) {
    if (!isOnItsWay(name) && !s->listHaveFile.count(name)) Queing(name, {});
  }
}

// ---- the list ----

void ProcCacheImg::Parsing(const std::string& text) {
  try {
    readList(Json::parse(text));
    for (const char* folder : {"load", "title", "slot/1x1", "slot/1x2", "slot/2x1", "etc"})
      ProcDelnHave(folder);
  } catch (const engine::JsonError& failure) {
    // What was read before stays. No stored file is judged by half a list.
    Debug::LogError(std::string("ProcCacheImg - the picture list is damaged: ") + failure.what());
  }
}

// {"slot":[[2,"slot/1x1/a.png","slot/1x2/a.png","slot/2x1/a.png"]],"loading":[[2,"load/a.png"]],"etc":[["key","etc/b.png"]]}
void ProcCacheImg::readList(const Json& list) {
  const auto name = [](const Json& entry, int at) {
    return *s->listCacheFileAll.insert(entry.at(at).asText()).first;
  };
  for (const Json& entry : list.at("slot").entries()) {
    // The columns must follow the order of Shape, because banner uses the shape as index: for
    // machine 2, TYPE_SLOT_1X2 is 1 and gives "slot/1x2/a.png".
    addOnce(s->dicSlotBannerImg, entry.at(0).asInt(),
            std::array<std::string, 3>{name(entry, 1), name(entry, 2), name(entry, 3)});
  }
  for (const Json& entry : list.at("loading").entries()) {
    addOnce(s->dicSlotLoadingImg, entry.at(0).asInt(), name(entry, 1));
  }
  for (const Json& entry : list.at("etc").entries()) addOnce(s->dicETC, entry.at(0).asText(), name(entry, 1));
}

// A changed picture has a new name: files that nobody names any more go.
void ProcCacheImg::ProcDelnHave(const std::string& folder) {
  for (const std::string& file : ProcUtil::GetListCacheFolder(folder)) {
    const std::string name = folder + "/" + file;
    if (s->listCacheFileAll.count(name)) {
      s->listHaveFile.insert(name);
    } else {
      ProcUtil::DelCacheFile(name);
    }
  }
}

// ---- downloads ----

bool ProcCacheImg::isOnItsWay(const std::string& name) {
  const auto& waiting = s->listDownLoadFile;
  return std::find(waiting.begin(), waiting.end(), name) != waiting.end() ||
         std::any_of(s->lst.begin(), s->lst.end(), [&](auto& running) { return running.name == name; });
}

void ProcCacheImg::Download(const std::string& name) {
  if (!s->bGetDataFinished || s->listHaveFile.count(name) || isOnItsWay(name)) return;
  Debug::Log("ProcCacheImg::Download File Named - " + name);
  s->listDownLoadFile.push_back(name);
}

static int request(const std::string& name) {
  return ProcQuery::LoadQuery(Config::url_json_data() + "data/" + name);
}

// Keeps one download for each name: asking again only swaps the callback, and the earlier one is
// dropped. Process passes an empty callback, so it checks isOnItsWay first and leaves that of
// ReCacheLoad in place.
void ProcCacheImg::Queing(const std::string& name, engine::Callback<> callback) {
  for (info_download_image& running : s->lst) {
    if (running.name == name) {
      running.callback = callback;
      return;
    }
  }
  s->lst.push_back({callback, name, request(name), 0});
}

// One after the other, for the sake of the frames.
std::optional<bool> ProcCacheImg::isStored(info_download_image& running) {
  // The write has begun, so the query no longer matters. Taking storing out leaves the entry ready
  // for a new request if the write failed.
  if (running.storing) {
    if (!running.storing.done()) return {};
    return std::exchange(running.storing, {}).result();
  }
  const int query = running.idx_query;
  if (ProcQuery::IsError(query) || !ProcQuery::GetProtage(query)) return false;
  const bool isBusy = std::any_of(s->lst.begin(), s->lst.end(), [](auto& other) { return !!other.storing; });
  if (isBusy || !ProcQuery::IsComplete(query)) return {};
  running.storing = ProcUtil::SaveFileCache(running.name, ProcQuery::GetResultBytes(query).value_or(""));
  return running.storing ? std::optional<bool>() : false;
}

void ProcCacheImg::stepDownloads() {
  // Callbacks are collected and run after the loop, so that none of them can change lst while a
  // reference into it is in use.
  std::vector<engine::Callback<>> done;
  for (std::size_t i = s->lst.size(); i-- > 0;) {
    info_download_image& running = s->lst[i];
    const std::optional<bool> stored = isStored(running);
    if (!stored) continue;
    if (*stored) {
      s->listHaveFile.insert(running.name);
      if (running.callback) done.push_back(running.callback);
    } else if (++running.retry < attempts) {
      // With attempts at 4, the first three failures each start a new request under a new query
      // number; the fourth drops the download.
      ProcQuery::Cancel(running.idx_query);
      running.idx_query = request(running.name);
      continue;
    } else {
      s->dicCacheSprite.erase(running.name);  // whoever asks next tries again
    }
    s->lst.erase(s->lst.begin() + static_cast<std::ptrdiff_t>(i));
  }
  for (const auto& callback : done) {
    Debug::Log("callback");
    callback();
  }
}

bool ProcCacheImg::HaveNoCache() {
  if (!s->bGetDataFinished) {
    Debug::Log("ProcCacheImg::HaveNoCache() - s_bGetDataFinished => false ");
  } else if (!s->lst.empty()) {
    Debug::Log("ProcCacheImg::HaveNoCache() - lst.Count => false ");
  } else if (!s->listDownLoadFile.empty()) {
    Debug::Log("ProcCacheImg::HaveNoCache() - s_listDownLoadFile.Count => false ");
    for (const std::string& name : s->listDownLoadFile) Debug::Log("s_listDownLoad Files " + name);
  } else {
    return true;
  }
  return false;
}

// ---- pictures ----

// One a frame, because reading takes its time.
void ProcCacheImg::Loading() {
  for (auto& [name, sprite] : s->dicCacheSprite) {
    if (sprite.is_load || isOnItsWay(name)) continue;
    // Set before reading, so a picture that fails is not read again in each frame. The callback of
    // ReCacheLoad resets it once a fresh file is stored.
    sprite.is_load = true;
    sprite.spr = LoadSprite(name);
    if (sprite.spr) engine::Renderer::bringAhead(sprite.spr->texture);
    return;
  }
}

engine::Picture ProcCacheImg::LoadSprite(const std::string& name) {
  if (const auto bytes = ProcUtil::LoadFileCache(name)) {
    const auto texture = engine::Texture::fromBytes(*bytes);
    // A picture that can't be decoded comes out tiny.
    if (texture->width() > 8 || texture->height() > 8) return engine::pictureOf(texture);
    // Failures 1 to 4 of a name fetch it anew; the fifth gives up, so a picture that is broken on
    // the server is not downloaded for ever. A missing file is not counted.
    if (++s->decodeFailures[name] > attempts) return nullptr;
  }
  ReCacheLoad(name);
  return nullptr;
}

void ProcCacheImg::ReCacheLoad(const std::string& name) {
  ProcUtil::DelCacheFile(name);
  // Goes straight to Queing, because Download would turn away a name that listHaveFile still
  // holds. The name is captured by value, as the callback runs after this call has returned.
  Queing(name, [name] {
    const auto waiting = s->dicCacheSprite.find(name);  // else nobody would ever let go of it
    if (waiting != s->dicCacheSprite.end()) waiting->second = info_caching_sprite();
  });
}

engine::Picture ProcCacheImg::GetSprite(const std::string& name) {
  const auto found = s->dicCacheSprite.find(name);
  return found == s->dicCacheSprite.end() ? nullptr : found->second.spr;
}

const std::string* ProcCacheImg::banner(int idx, int type) {
  const auto found = s->dicSlotBannerImg.find(idx);
  if (found == s->dicSlotBannerImg.end() || type < TYPE_SLOT_1X1 || type > TYPE_SLOT_2X1) return nullptr;
  return &found->second[type];
}

void ProcCacheImg::DownSlotBannerImg(int idx, int type) {
  if (const std::string name = LoadSlotBannerImg(idx, type); !name.empty()) Download(name);
}

// Registers the name for Loading, which makes the picture in a later step. A picture that is there
// already stays, because try_emplace changes no existing entry.
std::string ProcCacheImg::LoadSlotBannerImg(int idx, int type) {
  const std::string* name = banner(idx, type);
  if (!name) return {};
  s->dicCacheSprite.try_emplace(*name);
  return *name;
}

engine::Picture ProcCacheImg::LoadSlotBannerImgDirect(int idx, int type) {
  const std::string* name = banner(idx, type);
  return name ? GetSprite(*name) : nullptr;
}

const std::string* ProcCacheImg::loadingPicture(int idx, const char* asked) {
  const auto found = s->dicSlotLoadingImg.find(idx);
  if (found != s->dicSlotLoadingImg.end()) return &found->second;
  if (s->isInit) Debug::LogFormat("{} NoFile Index : {}", asked, idx);
  return nullptr;
}

void ProcCacheImg::DownSlotLoadingImg(int idx) {
  if (const std::string* name = loadingPicture(idx, "DownLoading")) Download(*name);
}

bool ProcCacheImg::HaveSlotLoadingImg(int idx) {
  const std::string* name = loadingPicture(idx, "HaveLoading");
  return name && s->listHaveFile.count(*name);
}

// Reads and decodes within the call and bypasses dicCacheSprite, so each call makes a new texture.
// If the file is missing, the call returns none and starts its download.
engine::Picture ProcCacheImg::LoadSlotLoadingImg(int idx) {
  const std::string* name = loadingPicture(idx, "LoadLoading");
  return name ? LoadSprite(*name) : nullptr;
}

void ProcCacheImg::DownEtc(const std::string& key) {
  if (const auto found = s->dicETC.find(key); found != s->dicETC.end()) Download(found->second);
}

engine::Picture ProcCacheImg::LoadEtc(const std::string& key) {
  const auto found = s->dicETC.find(key);
  return found == s->dicETC.end() ? nullptr : LoadSprite(found->second);
}

bool ProcCacheImg::HaveFileEtc(const std::string& key) {
  const auto found = s->dicETC.find(key);
  return found != s->dicETC.end() && s->listHaveFile.count(found->second);
}

}  // namespace tessarine

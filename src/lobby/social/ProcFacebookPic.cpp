/*
 * Keeps pictures of the social network on disk, with an index of ids and times, and for a while in
 * memory. Insert() either reads a stored picture or queues a download; Process() has to run
 * regularly, as it moves the queue on one picture at a time, from request through saving to
 * memory. GetSprite() only looks and never starts anything. All of it shares the state s, which
 * Init() must set up first.
 */
#include "lobby/social/ProcFacebookPic.h"

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"

#include "foundation/ProcUtil.h"
#include "lobby/SocialSdk.h"

namespace tessarine {
namespace {

std::string fileOf(const std::string& id) {
  return std::string(ProcFacebookPic::NAME_CACHE_FOLDER) + "/" + id;
}

// It becomes a file's name.
bool isId(const std::string& id) {
  // Letters, digits, underscore and hyphen only: a slash or dot could lead out of the cache
  // folder. The cast to unsigned char matters because isalnum is undefined for negative values.
  return !id.empty() && std::all_of(id.begin(), id.end(),
                                    [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

// For threads: a place on the disk, none for a refused name.
std::string placeOf(const std::string& name) {
  return engine::Files::path(name).value_or("");
}
bool write(const std::string& place, const std::string& bytes) {
  return !place.empty() && !bytes.empty() && engine::Files::replace(place, place + ".draft", bytes);
}

}  // namespace

void ProcFacebookPic::Init() {
  s = State();
  ProcUtil::CreateCacheFolder(NAME_CACHE_FOLDER);
  // Must come before ExpireTime(), which deletes each file the index doesn't name; with the index
  // still unread that would be all of them.
  Load();
  ExpireTime();
}

bool ProcFacebookPic::have(const std::string& id) {
  const auto& own = s->lst_own_pic;
  return std::any_of(own.begin(), own.end(), [&](const auto& picture) { return picture.fbid == id; });
}

// ---- the index: [["100001","1790000000"],...] ----

void ProcFacebookPic::Load() {
  const auto text = engine::Files::read(NAME_SAVE_FILE);
  if (!text || text->size() < 2) return;
  engine::guarded(NAME_SAVE_FILE, [&] {
    const engine::Json index = engine::Json::parse(*text);
    for (const engine::Json& entry : index.entries()) {
      s->lst_own_pic.push_back({entry.at(0).asText(), std::atoll(entry.at(1).asText().c_str())});
    }
  });
}

std::string ProcFacebookPic::textOf(const Index& index) {
  engine::Json text = engine::Json::array();
  for (const auto& picture : index) {
    text.push(engine::Json::array({picture.fbid, std::to_string(picture.time_save)}));
  }
  return text.write();
}

void ProcFacebookPic::ExpireTime() {
  const std::int64_t now = ProcUtil::GetUnixTimeUtc();
  const auto isOld = [&](const auto& picture) { return now >= picture.time_save + TIME_EXPIRE; };
  // The index is written before the files go, so if the program stops in between, only unnamed
  // files remain, and the next start removes them.
  if (std::erase_if(s->lst_own_pic, isOld) > 0) engine::Files::write(NAME_SAVE_FILE, textOf(s->lst_own_pic));
  ProcDelnHave();
}

void ProcFacebookPic::ProcDelnHave() {
  for (const std::string& file : ProcUtil::GetListCacheFolder(NAME_CACHE_FOLDER)) {
    if (!have(file)) ProcUtil::DelCacheFile(fileOf(file));
  }
}

// ---- downloads ----

void ProcFacebookPic::Insert(const std::string& id) {
  if (!isId(id)) return;
  if (have(id)) {
    // A picture already in memory is left alone, and asking again doesn't prolong its time there.
    if (!s->dic_sprite.contains(id)) Caching(id);
  } else if (auto& waiting = s->que_download;
             std::find(waiting.begin(), waiting.end(), id) == waiting.end()) {
    waiting.push_back(id);
  }
}

void ProcFacebookPic::Process() {
  Remove();
  // The id stays at the front of the queue through download and saving, so Insert() finds it there
  // and doesn't queue it twice.
  if (s->saving) {
    if (!s->saving.done()) return;
    // An empty index means that saving failed: the old one stays, and the id leaves the queue all
    // the same.
    if (Index index = std::exchange(s->saving, {}).result(); !index.empty()) {
      s->lst_own_pic = std::move(index);
      Caching(s->que_download.front());
    }
    s->que_download.pop_front();
  } else if (s->is_download) {
    s->time_download += engine::Clock::delta();
    if (s->time_download >= TIME_ANSWER) FbGetPicture(nullptr);
  } else if (!s->que_download.empty()) {
    s->is_download = true;
    s->time_download = 0;
    SocialSdk::current().get(s->que_download.front() + "/picture?type=square&height=200&width=200",
                             SocialReply([number = ++s->number](const SocialResult& result) {
                               // The number sorts out late answers: if request 4 ran out of time
                               // and 5 is under way, the answer to 4 is dropped instead of being
                               // saved under the wrong id.
                               if (s->is_download && number == s->number) FbGetPicture(result.texture);
                             }));
  }
}

// A download that brought nothing is forgotten: whoever asks next tries again.
void ProcFacebookPic::FbGetPicture(const std::shared_ptr<engine::Texture>& texture) {
  s->is_download = false;
  if (texture) {
    s->saving = Save(s->que_download.front(), texture);
  } else {
    s->que_download.pop_front();
  }
}

// The picture first: the index names only what is there.
engine::Background<ProcFacebookPic::Index> ProcFacebookPic::Save(const std::string& id,
                                                                 std::shared_ptr<engine::Texture> texture) {
  // Works on a copy, which takes the place of the real index only when Process() sees that both
  // files were written.
  Index index = s->lst_own_pic;
  index.push_back({id, ProcUtil::GetUnixTimeUtc()});
  return engine::Background<Index>(
      [=, picture = placeOf("cache/" + fileOf(id)), list = placeOf(NAME_SAVE_FILE)] {
        // If the picture can't be written, the index file isn't touched.
        return write(picture, texture->toPng()) && write(list, textOf(index)) ? index : Index();
      });
}

// ---- in memory ----

void ProcFacebookPic::Caching(const std::string& id) {
  const auto read = [bytes = ProcUtil::LoadFileCache(fileOf(id))] {
    return bytes ? engine::pictureOf(engine::Texture::fromBytes(*bytes)) : nullptr;
  };
  // The entry exists before decoding is done, so Insert() doesn't start a second reading
  // meanwhile.
  s->dic_sprite[id] = {engine::Background<engine::Picture>(read), engine::Clock::now() + TIME_CACHE};
}

void ProcFacebookPic::Remove() {
  std::erase_if(s->dic_sprite, [](const auto& entry) { return entry.second.until <= engine::Clock::now(); });
}

engine::Picture ProcFacebookPic::GetSprite(const std::string& id) {
  const auto found = s->dic_sprite.find(id);
  // Null may mean unknown, still being decoded, or unreadable; callers can't tell which and simply
  // ask again.
  return found != s->dic_sprite.end() && found->second.spr.done() ? found->second.spr.result() : nullptr;
}

}  // namespace tessarine

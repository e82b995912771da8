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
  return !id.empty() && std::all_of(id.begin(), id.end(),
                                    [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

}  // namespace

void ProcFacebookPic::Init() {
  s = State();
  ProcUtil::CreateCacheFolder(NAME_CACHE_FOLDER);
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

void ProcFacebookPic::Save() {
  engine::Json index = engine::Json::array();
  for (const auto& picture : s->lst_own_pic) {
    index.push(engine::Json::array({picture.fbid, std::to_string(picture.time_save)}));
  }
  engine::Files::write(NAME_SAVE_FILE, index.write());
}

void ProcFacebookPic::ExpireTime() {
  const std::int64_t now = ProcUtil::GetUnixTimeUtc();
  const auto isOld = [&](const auto& picture) { return now >= picture.time_save + TIME_EXPIRE; };
  if (std::erase_if(s->lst_own_pic, isOld) > 0) Save();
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
    if (!s->dic_sprite.contains(id)) Caching(id);
  } else if (auto& waiting = s->que_download;
             std::find(waiting.begin(), waiting.end(), id) == waiting.end()) {
    waiting.push_back(id);
  }
}

void ProcFacebookPic::Process() {
  Remove();
  if (s->is_download) {
    s->time_download += engine::Clock::delta();
    if (s->time_download >= TIME_ANSWER) FbGetPicture(nullptr);
  } else if (!s->que_download.empty()) {
    s->is_download = true;
    s->time_download = 0;
    SocialSdk::current().get(s->que_download.front() + "/picture?type=square&height=200&width=200",
                             SocialReply([number = ++s->number](const SocialResult& result) {
                               if (s->is_download && number == s->number) FbGetPicture(result.texture);
                             }));
  }
}

// A download that brought nothing is forgotten: whoever asks next tries again.
void ProcFacebookPic::FbGetPicture(const std::shared_ptr<engine::Texture>& texture) {
  const std::string id = s->que_download.front();
  s->que_download.pop_front();
  s->is_download = false;
  if (!texture || !ProcUtil::SaveFileCache(fileOf(id), texture->toPng())) return;
  s->lst_own_pic.push_back({id, ProcUtil::GetUnixTimeUtc()});
  Save();
  Caching(id);
}

// ---- in memory ----

void ProcFacebookPic::Caching(const std::string& id) {
  const auto bytes = ProcUtil::LoadFileCache(fileOf(id));
  s->dic_sprite[id] = {bytes ? engine::pictureOf(engine::Texture::fromBytes(*bytes)) : nullptr,
                       engine::Clock::now() + TIME_CACHE};
}

void ProcFacebookPic::Remove() {
  std::erase_if(s->dic_sprite, [](const auto& entry) { return entry.second.until <= engine::Clock::now(); });
}

engine::Picture ProcFacebookPic::GetSprite(const std::string& id) {
  const auto found = s->dic_sprite.find(id);
  return found == s->dic_sprite.end() ? nullptr : found->second.spr;
}

}  // namespace tessarine

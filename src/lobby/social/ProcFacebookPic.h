#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/Background.h"
#include "engine/Draw.h"
#include "engine/Static.h"

namespace tessarine {

// Pictures of people in the social network: one download at a time, kept on the device for a week and in
// memory for a minute. Whoever wants one asks with Insert, then looks with GetSprite until it is there.
// Threads of their own pack, write and unpack them: that would hold a frame up.
class ProcFacebookPic {
 public:
  static constexpr float TIME_CACHE = 60;                 // seconds in memory
  static constexpr std::int64_t TIME_EXPIRE = 7 * 86400;  // seconds on the device
  static constexpr float TIME_ANSWER = 30;                // seconds for the network to answer
  static constexpr const char* NAME_CACHE_FOLDER = "facebook";
  static constexpr const char* NAME_SAVE_FILE = "fb_pics.dat";

  static void Init();
  static void Process();
  static void Insert(const std::string& id);
  static engine::Picture GetSprite(const std::string& id);

 private:
  struct info_facebook_picture {
    std::string fbid;
    std::int64_t time_save = 0;
  };
  struct info_caching_sprite {
    engine::Background<engine::Picture> spr;
    double until = 0;
  };
  using Index = std::vector<info_facebook_picture>;
  static void Load();
  static std::string textOf(const Index& index);
  static void ExpireTime();
  static void ProcDelnHave();
  static void FbGetPicture(const std::shared_ptr<engine::Texture>& texture);
  static engine::Background<Index> Save(const std::string& id, std::shared_ptr<engine::Texture> texture);
  static void Caching(const std::string& id);
  static void Remove();
  static bool have(const std::string& id);

  struct State {
    Index lst_own_pic;                     // every file, with the time of its download
    std::deque<std::string> que_download;  // the first one is on its way
    std::map<std::string, info_caching_sprite> dic_sprite;
    bool is_download = false;
    float time_download = 0;
    int number = 0;                    // of the download: a late answer belongs to none
    engine::Background<Index> saving;  // of the first one; gives the new index, or none when that failed
  };
  static inline engine::Static<State> s;
};

}  // namespace tessarine

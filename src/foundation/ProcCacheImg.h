#pragma once
#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/Background.h"
#include "engine/Callback.h"
#include "engine/Draw.h"
#include "engine/Json.h"
#include "engine/Static.h"

#include "foundation/ListDownload.h"

namespace tessarine {

// A picture that is made from its file when its turn comes.
struct info_caching_sprite {
  bool is_load = false;  // its turn has come, with or without a picture
  engine::Picture spr;
  float time_duration = 0;  // for the cache of profile pictures
};

// Pictures of the content server: each machine's lobby banners and loading picture, and a few more by
// key. They are kept in "cache/" and asked for by machine number.
class ProcCacheImg {
 public:
  enum Shape { TYPE_SLOT_1X1, TYPE_SLOT_1X2, TYPE_SLOT_2X1 };

  static void Init();
  static void Query();  // asks for the list
  static void Process();

  static void DownSlotBannerImg(int idx, int type);         // and has it read
  static std::string LoadSlotBannerImg(int idx, int type);  // a name for GetSprite; empty = no banner
  static engine::Picture GetSprite(const std::string& name);
  static engine::Picture LoadSlotBannerImgDirect(int idx, int type);  // none before it was read
  static void DownSlotLoadingImg(int idx);
  static bool HaveSlotLoadingImg(int idx);
  static engine::Picture LoadSlotLoadingImg(int idx);
  static void DownEtc(const std::string& key);
  static engine::Picture LoadEtc(const std::string& key);
  static bool HaveFileEtc(const std::string& key);

  static bool HaveNoCache();  // the list is read, and no download runs or waits
  static bool HaveNoListDown() { return s->listDownLoadFile.empty(); }
  static bool isListRead() { return s->bGetDataFinished; }

 private:
  struct info_download_image {
    engine::Callback<> callback;
    std::string name;
    int idx_query = 0;
    int retry = 0;
    engine::Background<bool> storing;
  };
  struct State {
    std::map<int, std::string> dicSlotLoadingImg;
    std::map<int, std::array<std::string, 3>> dicSlotBannerImg;  // by shape
    std::map<std::string, std::string> dicETC;
    std::set<std::string> listCacheFileAll, listHaveFile;
    std::vector<std::string> listDownLoadFile;
    std::vector<info_download_image> lst;
    std::map<std::string, info_caching_sprite> dicCacheSprite;
    std::map<std::string, int> decodeFailures;
    ListDownload list;
    bool isInit = false, bGetDataFinished = false;
  };

  static void Parsing(const std::string& text);
  static void readList(const engine::Json& list);
  static void ProcDelnHave(const std::string& folder);
  static void Loading();
  static void stepDownloads();
  static std::optional<bool> isStored(info_download_image& running);  // none while it is on its way
  static bool isOnItsWay(const std::string& name);
  static void Download(const std::string& name);
  static void Queing(const std::string& name, engine::Callback<> callback);
  static void ReCacheLoad(const std::string& name);
  static engine::Picture LoadSprite(const std::string& name);
  static const std::string* banner(int idx, int type);
  static const std::string* loadingPicture(int idx, const char* asked);

  static inline engine::Static<State> s;
};

}  // namespace tessarine

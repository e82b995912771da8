#pragma once
#include <string>
#include <vector>

#include "engine/Json.h"
#include "engine/Static.h"

namespace tessarine {

// What a page looks like when it is shared from a browser. Only kept.
struct info_share_feed {
  std::string url, preset, url_desktop;
  std::vector<std::vector<std::string>> feed;
};

// The pages that are shared to the social feed, and how many rewarded shares a player has had today.
class ProcShareFeed {
 public:
  static void Init();
  static void Query();  // asks for the pages anew
  static void Process();
  static bool isRead() { return !feed->wins.empty(); }  // without pages nothing can be shared

  static std::string MakeShareLink(int winKind, const std::string& token);
  static std::string MakeShareLinkLvUp(const std::string& token);
  static std::string MakeShareLinkVipLvUp(const std::string& token);
  static std::string MakeShareJrRush(const std::string& token);

  static bool LoadShareCount(int winKind);  // is one more allowed today? -1: a share that is no win
  static void IncShareCount();
  static void SaveShareCount();
  static std::string GetShareFeedName();
  static std::string GetCurrentYMD();

  static inline engine::Static<std::vector<info_share_feed>> feeds;

 private:
  struct InBrowser {
    std::vector<engine::Json> info;  // [anything, url, preset, url_desktop]
    std::vector<std::vector<std::string>> feed;
    template <class V>
    void fields(V& v) {
      v("info", info)("feed", feed);
    }
  };
  struct Feed {
    std::string lv_up, vip_lv_up, jr_rush;
    std::vector<std::string> wins;  // by win kind minus 3
    std::vector<InBrowser> webgl;
    template <class V>
    void fields(V& v) {
      v("lv_up", lv_up)("vip_lv_up", vip_lv_up)("jr_rush", jr_rush)("wins", wins)("webgl", webgl);
    }
  };
  static std::string link(const std::string& page, const std::string& token);

  static inline engine::Static<bool> is_init{false};
  static inline engine::Static<float> pause{0.0f};        // seconds until the next try
  static inline engine::Static<bool> is_download{false};  // the file is here, or was given up
  static inline engine::Static<std::string> url;
  static inline engine::Static<int> idx_query{-1};
  static inline engine::Static<Feed> feed;
};

}  // namespace tessarine

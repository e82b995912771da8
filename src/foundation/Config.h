#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Static.h"

namespace tessarine {

enum class UrlType { LOCAL_DEV, LOCAL_QA_DEV, LOCAL_QA_LIVE, AWS_BETA, AWS_LIVE };

// The built-in text "SettingData": which servers the client talks to.
//
//   {"urlType":1,"symbolIndex":[{"name":"Wild","index":20}],"deployment":{"content":"https://..."}}
class Config {
 public:
  struct SymbolIndex {
    std::string name;  // of a symbol's template
    int index = 0;     // the special symbol that it stands for
    template <class V>
    void fields(V& v) {
      v("name", name)("index", index);
    }
  };

  static Config& a();
  static std::string API_URL();  // the game server; the address of a non-QA type is fixed at its first use
  static std::string likelyServer();  // the same, but fixes nothing: for questions about the network, reports
  static bool Inside_Server();        // one of the three in-house types
  static std::string url_json_data();  // the content server
  static constexpr const char* API_PATH = "/";

  // "qa.json", "beta.json" or "live.json": how the content server names its lists for a server type.
  static const char* listName();

  UrlType urlType = UrlType::LOCAL_DEV;
  std::vector<SymbolIndex> symbolIndex;  // for the hook-based machines

  template <class V>
  void fields(V& v) {
    v("urlType", urlType)("symbolIndex", symbolIndex);
  }

 private:
  static inline engine::Static<std::shared_ptr<Config>> instance;
  static inline engine::Static<std::string> apiUrl;
};

}  // namespace tessarine

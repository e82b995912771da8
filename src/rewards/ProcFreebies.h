#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Static.h"

namespace tessarine {

// A post of the game's page on the social network.
struct info_freebies {
  std::string id, obj_id, link;
};

// Finds the gift post of today that the player has not used yet.
class ProcFreebies {
 public:
  static void Init();
  // The picture of the post, empty for none, once the page has been read.
  static void GetFreebies(engine::Callback<const std::string&> found);
  static const std::optional<info_freebies>& Get() { return *post; }
  static bool IsReading() { return *isReading; }  // the page has not answered yet
  static void Use();

 private:
  static void GetArticles(const std::string& answer);
  static void Load();
  static void Save();

  static inline engine::Static<std::vector<std::string>> lst_ids;  // used today
  static inline engine::Static<std::optional<info_freebies>> post;
  static inline engine::Static<bool> isReading{false};
  static inline engine::Static<int> reading{0};  // counts the questions: only the last one matters
};

}  // namespace tessarine

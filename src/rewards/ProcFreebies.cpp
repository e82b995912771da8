/*
 * Searches the page's feed for a post of today whose id is not in the list of used ones, and keeps
 * that list in Settings. GetFreebies asks, GetArticles sets post from the answer, and Use moves
 * the post's id to the saved list. Init has to load the list before a search, or used posts would
 * be found again.
 */
#include "rewards/ProcFreebies.h"

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "foundation/ProcUtil.h"
#include "lobby/SocialManager.h"

namespace tessarine {
namespace {

using engine::Json;
using engine::Settings;

constexpr const char* name_prefs_freebies = "info_freebies";

std::string today() {
  return engine::Clock::text("yyyy-MM-dd", engine::Clock::utcNow());
}

}  // namespace

void ProcFreebies::Init() {
  (*post).reset();
  Load();
}

// ---- the page ----

void ProcFreebies::GetFreebies(engine::Callback<const std::string&> found) {
  (*post).reset();
  // With two questions open, the answer to the first carries 1 while reading is 2, so it is
  // ignored and its found is never called.
  const int question = ++*reading;
  isReading = SocialManager::IsLoggedIn();
  // Without a login, found is called at once, before GetFreebies returns.
  if (!*isReading) return found({});
  SocialSdk::current().get(Deployment::text("social.page") + "/feed?fields=id,created_time,link,object_id",
                           [question, found = std::move(found)](const SocialResult& result) {
                             if (question != *reading) return;
                             isReading = false;
                             Debug::Log("result - " + result.raw.value_or(""));
                             engine::guarded("freebies", [&] { GetArticles(result.raw.value_or("")); });
                             // post was emptied when the question was asked, so an answer without
                             // a fitting post gives an empty text.
                             found(*post ? (*post)->obj_id : std::string());
                           });
}

void ProcFreebies::GetArticles(const std::string& answer) {
  const Json page = Json::parse(answer);
  const Json* articles = page.find("data");
  if (!articles) return;
  for (const Json& article : articles->entries()) {
    // All three fields are needed to fill info_freebies, so an article that lacks one is passed
    // over.
    if (!article.has("object_id") || !article.has("link") || !article.has("id")) continue;
    const std::string& id = article.at("id").asText();
    if (std::find(lst_ids->begin(), lst_ids->end(), id) != lst_ids->end()) continue;
    // created_time begins with the date, so comparing the beginning ignores the time of day.
    if (!ProcUtil::GetJson_string(article.find("created_time")).starts_with(today())) continue;
    post = info_freebies{id, article.at("object_id").asText(), article.at("link").asText()};
    return;
  }
}

// ---- posts used today ----

void ProcFreebies::Use() {
  // The post is emptied below, so a second call in a row adds nothing.
  if (!*post) return;
  lst_ids->push_back((*post)->id);
  (*post).reset();
  Save();
}

void ProcFreebies::Load() {
  lst_ids->clear();
  const std::string kept = Settings::text(name_prefs_freebies);
  if (kept.empty()) return;
  engine::guarded(name_prefs_freebies, [&] {
    const Json used = Json::parse(kept);
    // A list from another day is not taken over, and its text stays in Settings until the next
    // Save replaces it.
    if (!used.at("date").asText().starts_with(today())) return;
    for (const Json& id : used.at("ids").entries()) lst_ids->push_back(id.asText());
  });
}

void ProcFreebies::Save() {
  Json ids = Json::array();
  for (const std::string& id : *lst_ids) ids.push(id);
  Settings::set(name_prefs_freebies, Json::object({{"date", today()}, {"ids", ids}}).write());
  Settings::flush();
}

}  // namespace tessarine

/*
 * Downloads the list of pages for sharing, builds links from it and counts a player's shares of
 * the day in the settings. Init starts the query once; Process polls it, repeats it after a
 * failure and reads the finished file. LoadShareCount has to run before IncShareCount, since it
 * loads the count that the other raises.
 */
#include "lobby/ProcShareFeed.h"

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "protocol/AnswerParts.h"
#include "protocol/ProcQuery.h"
#include "shell/ModeTitle.h"

namespace tessarine {

constexpr int firstWinKind = 3;  // a big win
constexpr int otherWins = 3;     // the page for kinds without one of their own
constexpr float retryPause = 1;  // seconds after a failed download

void ProcShareFeed::Init() {
  if (is_init) return;
  is_init = true;
  url = Config::url_json_data() + "json/info_feed.json";
  Debug::Log("share feed data url - " + *url);
  Query();
}

void ProcShareFeed::Query() {
  is_download = false;
  pause = 0;
  ProcQuery::Cancel(idx_query);
  idx_query = ProcQuery::LoadQuery(url);
}

void ProcShareFeed::Process() {
  if (is_download || !is_init) return;
  if (*pause > 0) {
    pause -= engine::Clock::delta();
    if (*pause <= 0) Query();
    return;
  }
  if (ProcQuery::IsError(idx_query)) {
    // is_download stays false, so the query is repeated after this pause, with no limit on the
    // tries.
    pause = retryPause;
    return;
  }
  if (!ProcQuery::IsComplete(idx_query)) return;
  // Set before the text is read, so a file that turns out to be unusable isn't downloaded again.
  is_download = true;
  const std::string text = ProcQuery::GetResultUtf8(idx_query).value_or("");
  // The file is read into a local value, so a broken one leaves the kept pages empty and isRead()
  // false.
  Feed read;
  if (!ProcUtil::IsErrorRespons(text)) {
    engine::guarded("info_feed.json", [&] {
      engine::readJson(text, read);
      for (const auto& [info, feed] : read.webgl) {
        feeds->push_back({info.at(1).asText(), info.at(2).asText(), info.at(3).asText(), feed});
      }
    });
  }
  // At least four win pages are required, so that index 3, the page for other kinds, exists.
  if (read.wins.size() > otherWins) {
    feed = std::move(read);
  } else if (*ProcMode::mode == Def::MODE_TITLE) {  // who plays already goes on without sharing
    ModeTitle::Instance()->ConnectionLost();
  }
}

std::string ProcShareFeed::link(const std::string& page, const std::string& token) {
  const std::string result = page + "?Type=facebook_share&LinkToken=" + token;
  Debug::Log("MakeShareLink - " + result);
  return result;
}

std::string ProcShareFeed::MakeShareLink(int winKind, const std::string& token) {
  // Kind 3 gives page 0 and kind 5 page 2. Kind 2 gives -1, which is out of range and falls back
  // to page 3, as does a kind beyond the list.
  const int page = winKind - firstWinKind;
  const bool isKnown = page >= 0 && page < static_cast<int>(feed->wins.size());
  return link(entry(feed->wins, isKnown ? page : otherWins), token);
}
std::string ProcShareFeed::MakeShareLinkLvUp(const std::string& token) {
  return link(feed->lv_up, token);
}
std::string ProcShareFeed::MakeShareLinkVipLvUp(const std::string& token) {
  return link(feed->vip_lv_up, token);
}
std::string ProcShareFeed::MakeShareJrRush(const std::string& token) {
  return link(feed->jr_rush, token);
}

// Kept as "20261224,3": the day and its shares.
bool ProcShareFeed::LoadShareCount(int winKind) {
  if (!isRead()) return false;
  // A share that is no win, -1, has no page index to check and skips this.
  if (winKind != -1 && info_balance::IsPreventWinShare(winKind - firstWinKind)) return false;
  const std::string stored = engine::Settings::text(GetShareFeedName());
  const std::string today = GetCurrentYMD() + ",";
  // The comma belongs to the prefix: "20261224,3" begins with "20261224,", and atoi reads the 3
  // behind it. An earlier day or an empty setting starts again at 0.
  if (stored.starts_with(today)) {
    info_game::num_count_share = std::atoi(stored.c_str() + today.size());
  } else {
    info_game::num_count_share = 0;
    SaveShareCount();
  }
  return *info_game::num_count_share < *info_game::num_win_share;
}

void ProcShareFeed::IncShareCount() {
  // No limit is checked here; that is up to LoadShareCount.
  info_game::num_count_share += 1;
  SaveShareCount();
}

void ProcShareFeed::SaveShareCount() {
  engine::Settings::set(GetShareFeedName(),
                        GetCurrentYMD() + "," + std::to_string(*info_game::num_count_share));
  engine::Settings::flush();
}

std::string ProcShareFeed::GetShareFeedName() {
  // The friend code in the key keeps the counts of several players on one device apart.
  const std::string name = "WinShareCount_" + std::to_string(myInfo().FriendCode);
  Debug::Log("GetShareFeedName - " + name);
  return name;
}

std::string ProcShareFeed::GetCurrentYMD() {
  // The day is taken in UTC, so the count starts anew at midnight UTC, whatever the device's time
  // zone.
  return engine::Clock::text("yyyyMMdd", engine::Clock::utcNow());
}

}  // namespace tessarine

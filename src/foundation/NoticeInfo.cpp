/*
 * Keeps the notices of a sign-in in parallel lists, walks past those the player has dismissed, and
 * warns when the store's closing day is near. SetInfo fills the lists and starts at the first
 * entry; isExistNotice then steps over dismissed numbers, and the getters read the entry where it
 * stopped. Dismissed numbers are kept under one key of DataManager, where the constructor finds
 * them again. On the first SetInfo, a closing day at most 30 days off replaces the server's
 * notices with one made here.
 */
#include "foundation/NoticeInfo.h"

#include <optional>

#include "engine/Clock.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/info_balance.h"

namespace tessarine {
namespace {

using engine::Clock;

constexpr const char* key = "SNTS";
constexpr std::uint32_t shutdownNotice = 91919191;
constexpr std::int64_t secondsInDay = 86400;

// A date that the operators wrote, as wall-clock seconds. An unreadable one counts as none.
std::optional<std::int64_t> dateOf(const std::string& text) {
  if (text.empty()) return std::nullopt;
  for (const std::string date : {"%Y-%m-%d", "%Y/%m/%d", "%m/%d/%Y", "%Y.%m.%d", "%B %d, %Y", "%d %B %Y"}) {
    for (const char* time : {"", " %H:%M:%S", " %H:%M", "T%H:%M:%S", "T%H:%M", " %I:%M:%S %p", " %I:%M %p"}) {
      std::tm parts{};
      // The blank at the end of each pattern lets strptime pass over trailing spaces, and only a
      // text read to its end counts. For "2024-05-01 10:30" the bare date leaves "10:30" over, so
      // the search goes on to the pattern with hours and minutes.
      const char* rest = strptime(text.c_str(), (date + time + " ").c_str(), &parts);
      if (rest && !*rest) return Clock::secondsOf(parts);
    }
  }
  Debug::LogError("Unreadable stop date - " + text);
  return std::nullopt;
}

// Both dates must be readable, though only the store's is counted from. The division cuts towards
// zero: 30 days and 23 hours give 30, and a date passed 5 hours ago gives 0.
std::optional<std::int64_t> daysUntilShopStops() {
  const auto shop = dateOf(info_balance::s_strShopStopDay), app = dateOf(info_balance::s_strAppStopDay);
  if (!shop || !app) return std::nullopt;
  const auto now = static_cast<std::int64_t>(Clock::utcNow());
  return (*shop - Clock::secondsOf(Clock::local(now))) / secondsInDay;
}

}  // namespace

NoticeInfo::NoticeInfo() {
  const engine::Json* kept = DataManager::Instance().GetKeyData(key);
  if (!kept) return;
  try {
    engine::JsonReader::read(*kept, SkipNoniceList);
  } catch (const engine::JsonError&) {
    SkipNoniceList.clear();
  }
}

void NoticeInfo::SetInfo(std::vector<std::uint32_t> numbers, std::vector<std::string> texts,
                         std::vector<int> types, std::vector<int> rewardKinds,
                         std::vector<std::uint64_t> rewards) {
  // The shortest list decides: three numbers with two texts make two notices. Only NoticeNum is
  // cut, which is enough because isExistNotice stops at its end.
  const std::size_t count =
      std::min({numbers.size(), texts.size(), types.size(), rewardKinds.size(), rewards.size()});
  NoticeNum = std::move(numbers);
  NoticeNum.resize(count);
  Message = std::move(texts);
  NoticeType = std::move(types);
  RewardType = std::move(rewardKinds);
  RewardNum = std::move(rewards);
  CurrentNoticeidx = 0;
  if (count == 0) DataManager::Instance().RemoveKeyData(key);
  if (count > 10) RemoveSkipList();
  // Comes last, since it may overwrite the lists just filled and move the index.
  if (std::exchange(m_bOnce, false)) AppStopNoti();
}

bool NoticeInfo::isExistNotice() {
  while (CurrentNoticeidx < NoticeNum.size() && isSkipNotice(GetNoticeNum())) ++CurrentNoticeidx;
  return CurrentNoticeidx < NoticeNum.size();
}

bool NoticeInfo::isOwn() const {
  return GetNoticeNum() == shutdownNotice;
}

void NoticeInfo::AddSkipNotice() {
  SkipNoniceList.push_back(static_cast<int>(GetNoticeNum()));
  keepSkipList();
}

bool NoticeInfo::isSkipNotice(std::uint32_t number) const {
  return std::any_of(SkipNoniceList.begin(), SkipNoniceList.end(), [&](int skipped) {
    // A negative entry must not match: cast to unsigned, -1 would equal 4294967295.
    return skipped >= 0 && static_cast<std::uint32_t>(skipped) == number;
  });
}

void NoticeInfo::RemoveSkipList() {
  std::erase_if(SkipNoniceList, [&](int skipped) {
    return skipped < 0 || std::find(NoticeNum.begin(), NoticeNum.end(),
                                    static_cast<std::uint32_t>(skipped)) == NoticeNum.end();
  });
  Debug::Log("NoticeInfo::RemoveSkipList - notices that are gone are no longer skipped");
  keepSkipList();
}

void NoticeInfo::keepSkipList() const {
  engine::Json list = engine::Json::array();
  for (const int skipped : SkipNoniceList) list.push(skipped);
  DataManager::Instance().SetKeyData(key, std::move(list));
}

bool NoticeInfo::IsShopStop() const {
  const auto days = daysUntilShopStops();
  return days && *days < 31;
}

void NoticeInfo::AppStopNoti() {
  const auto days = daysUntilShopStops();
  if (!days || *days > 30) return;
  // The dates can be dereferenced here, because days has a value only if both were readable.
  const auto written = [](const std::string& date) {
    return Clock::text("MMMM dd, yyyy", static_cast<double>(*dateOf(date)), false);
  };
  const std::string app = written(info_balance::s_strAppStopDay);
  const std::string text = fmt::format(
      "Tessarine Slots game service will be terminated on {0}.\nThank you for the attention and love you "
      "have "
      "given our game over the years.\n\nPurchase Service Block Date :\n {1}\n\nGame Service Termination "
      "Date:\n {2}",
      app, written(info_balance::s_strShopStopDay), app);
  // The popup starts reading at the second entry.
  NoticeNum.assign(2, shutdownNotice);
  Message.assign(2, text);
  NoticeType.assign(2, 1);
  RewardType.assign(2, 0);
  RewardNum.assign(2, 0);
  // Both entries carry the same number, so once the player skips it, isExistNotice runs past the
  // end and shows nothing.
  CurrentNoticeidx = 1;
}

}  // namespace tessarine

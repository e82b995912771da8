/*
 * Plays one rewarded video at a time from two networks and reports its end through the callbacks
 * given to ShowAd(). Init() has to name the networks before Setting() can match their places to
 * them. ShowAd() begins with the network whose turn it is, and the social one falls back on the
 * video network. A finished video goes through succeed(), which notes what was seen and, for
 * BONUS_TYPE_AD, asks for the coins in claim(). All steps share the `ads` record.
 */
#include "rewards/ProcAds.h"

#include <array>
#include <memory>
#include <vector>

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Static.h"

#include "foundation/Config.h"
#include "foundation/ContainerProcess.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "rewards/AnalyticsManager.h"
#include "rewards/BonusClaim.h"
#include "rewards/VideoAds.h"
#include "rewards/WaitingCoins.h"
#include "rewards/fbads.h"
#include "shell/ProcPopup.h"

namespace tessarine {
namespace {

using engine::Json;

constexpr float plays = 120;  // longest time of a video, in real seconds; then it has failed

struct Network {
  std::string key;                  // its name in the balance file
  std::vector<std::string> places;  // by Def::Ad
  std::string event;                // what a seen video is called outside
};

struct Ads {
  std::array<Network, ProcAds::NUM_TYPE_AD> networks;
  int first = -1;  // the network that the balance file names first
  bool isSupported = false, is_facebook = true;
  std::weak_ptr<void> claim;  // lives as long as its request; until then the count of videos is an old one
  int watch_idx = 0, bonus_Type = 0;
  engine::Callback<> cb_success, cb_failed;
  std::string Ads_Info;
  int number = 0;  // of the video; what earlier ones report is ignored
};
engine::Static<Ads> ads;

// An empty result means that the network has no such place. A negative placement turns into a huge
// index and ends up there too.
std::string placeOf(int network, int placement) {
  const auto& places = ads->networks[network].places;
  const auto index = static_cast<std::size_t>(placement);
  return index < places.size() ? places[index] : std::string();
}

// [name, place of each kind, event name]
void takeNetwork(const Json& entry) {
  std::vector<std::string> texts;
  for (const Json& text : entry.entries()) texts.push_back(text.asText());
  if (texts.size() < 2) throw engine::JsonError("a network without places");
  auto& networks = ads->networks;
  const auto known =
      std::find_if(networks.begin(), networks.end(), [&](const auto& each) { return each.key == texts[0]; });
  // A name that matches neither network gives 2, which IsPossibleAdsNoCondition() rejects. So an
  // unknown network in first position rules videos out; the next entry does not move up.
  if (ads->first < 0) ads->first = static_cast<int>(known - networks.begin());
  if (known == networks.end()) return;
  known->places.assign(texts.begin() + 1, texts.end());
  known->event = texts.back();
}

void fail() {
  info_game::is_show_ad = false;
  // Called from a copy, because the callback may start another video, and ShowAd() would then
  // replace cb_failed while it runs. The flag is cleared before that for the same reason.
  const auto failed = ads->cb_failed;
  failed();
}

void claim() {
  // The answer's callback holds this token, and `claim` only watches it. When the callback is
  // released, the token expires and mayPlay() can allow a video again.
  const auto request = std::make_shared<int>();
  ads->claim = request;
  BonusClaim::askWith(
      ads->Ads_Info, Def::BONUS_TYPE_AD, 1,
      [request, success = ads->cb_success](const BonusClaim::Answer& answer, WaitingCoins& coins) {
        // On the title screen no popup is shown and the coins are left in `coins`, so they go
        // straight to the balance.
        if (*ProcMode::mode != Def::MODE_TITLE) {
          ProcPopup::InsertFront("FreeCoinReceive", {std::move(coins).forPopup(), answer.BM});
        }
        info_game::is_show_ad = false;
        success();
      },
      [](ResponseType) { fail(); });
}

void succeed(int network) {
  const auto& [key, places, event] = ads->networks[network];
  const std::string place = placeOf(network, ads->watch_idx);
  // Written before claim(), which sends this text along; for other kinds of bonus GetAdsInfo()
  // hands it to whoever claims.
  ads->Ads_Info = Json::object({{"type", key}, {"idx_ad", ads->watch_idx}, {"ad_id", place}}).write();
  // Passes the turn: after a social video the video network is tried first, and the other way
  // round. A failed video leaves the turn as it was.
  ads->is_facebook = network != ProcAds::TYPE_AD_FACEBOOK;
  info_balance::attribution_ads_event_name = event;
  AnalyticsManager::Instance().RewardAds(key, place);
  if (ads->bonus_Type == Def::BONUS_TYPE_AD) return claim();
  const auto success = ads->cb_success;
  success();
}

void endVideo(int number, VideoAds::Result result) {
  // Show and timer both end here, and the first one wins: if video 5 ends, the number becomes 6,
  // and the timer still waiting for 5 does nothing.
  if (number != ads->number) return;
  ++ads->number;
  if (result == VideoAds::Result::Finished) {
    Debug::Log("The ad was successfully shown.");
    succeed(0);
  } else if (result == VideoAds::Result::Skipped) {
    Debug::Log("The ad was skipped before reaching the end.");
  } else {
    Debug::LogError("The ad failed to be shown.");
  }
  fail();
}

// Ends the video when the network has reported nothing by then; after a normal end its number is
// out of date.
engine::Routine endAtLast(int number) {
  co_await engine::realSeconds(plays);
  endVideo(number, VideoAds::Result::Failed);
}

bool isReady(const std::string& place) {
  // Tested from left to right, so the network is not asked when it is unsupported or has no place
  // for this kind.
  return ads->isSupported && !place.empty() && VideoAds::current().ready(place);
}

void playVideo() {
  const std::string place = placeOf(0, ads->watch_idx);
  if (!isReady(place)) return fail();
  // The number is taken and the timer started before show(), so even a result that comes during
  // that call meets the right number.
  const int number = ++ads->number;
  info_obj::cp->run(endAtLast(number));
  VideoAds::current().show(place, [number](VideoAds::Result result) { endVideo(number, result); });
}

void playSocial() {
  const std::string place = placeOf(ProcAds::TYPE_AD_FACEBOOK, ads->watch_idx);
  // Without a place in the social network the video network gets this turn; it is also what the
  // player calls as its second callback.
  if (place.empty()) return playVideo();
  engine::Object& gp = info_obj::cp->object();
  // A player already on the object is used again, so a second one is not added.
  const auto player = gp.get<fbads>();
  (player ? player : gp.add<fbads>())
      ->Try(
          place, [] { succeed(ProcAds::TYPE_AD_FACEBOOK); }, playVideo);
}

}  // namespace

void ProcAds::Init() {
  Debug::Log("ProcAds::Init");
  // The keys are set before the support test, so the social network can be matched even where the
  // video network is not supported.
  ads->networks[0].key = Deployment::text("ads.network");
  ads->networks[TYPE_AD_FACEBOOK].key = "FacebookAds";
  VideoAds& videos = VideoAds::current();
  ads->isSupported = videos.supported();
  if (!ads->isSupported) return;
  const bool test = !Config::Inside_Server();
  Debug::Log(std::string("videos ") + (test ? "in test mode" : "as they are"));
  videos.init(Deployment::text("ads.game"), test);
}

void ProcAds::Setting(const std::string& json_arr) {
  Debug::Log("ProcAds::Setting - " + json_arr);
  ads->first = -1;
  // Places go but keys stay: takeNetwork() finds a network by its key, and one that the new text
  // leaves out ends up without places.
  for (Network& network : ads->networks) network.places.clear();
  engine::guarded("ads_aos", [&] {
    const Json networks = Json::parse(json_arr);
    // Each entry has its own guard, so a bad one costs only itself; the outer guard is for a text
    // that cannot be parsed at all.
    for (const Json& entry : networks.entries()) engine::guarded("ads_aos", [&] { takeNetwork(entry); });
  });
}

bool ProcAds::IsPossibleAds(int placement) {
  return myInfo().num_left_reward_ad >= 1 && myInfo().time_reward_ad <= ProcUtil::GetUnixTimeUtc() &&
         IsPossibleAdsNoCondition(placement);
}

// Asks the video network, whichever is the first.
bool ProcAds::IsPossibleAdsNoCondition(int placement) {
  if (*ProcMode::mode == Def::MODE_SLOT && info_game::is_jackpot_rush) return false;
  // `first` is -1 when no network was named and 2 when the name was unknown; both must be turned
  // away before it is used as an index.
  return ads->first >= 0 && ads->first < NUM_TYPE_AD && isReady(placeOf(ads->first, placement));
}

bool ProcAds::mayPlay(int placement) {
  return !info_game::is_show_ad && ads->claim.expired() && IsPossibleAds(placement);
}

void ProcAds::ShowAd(int placement, int bonus, engine::Callback<> success, engine::Callback<> failed) {
  // Everything is stored before playing starts, because a video without a ready place fails at
  // once and calls back before this method returns.
  info_game::is_show_ad = true;
  info_game::watch_ad_type = ads->watch_idx = placement;
  ads->bonus_Type = bonus;
  ads->cb_success = std::move(success);
  ads->cb_failed = std::move(failed);
  ads->is_facebook ? playSocial() : playVideo();
}

std::string ProcAds::GetAdsInfo() {
  return ads->Ads_Info;
}

void ProcAds::Drop() {
  // Makes the result and the timer of a running video out of date. The social player carries no
  // number, so it is destroyed instead.
  ++ads->number;
  if (const auto player = info_obj::cp ? info_obj::cp->get<fbads>() : nullptr) player->destroy();
  info_game::is_show_ad = false;
  engine::Clock::setScale(1);
}

}  // namespace tessarine

#include "rewards/ProcAds.h"

#include <array>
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

constexpr float kPlays = 120;  // longest time of a video, in real seconds; then it has failed

struct Network {
  std::string key;                  // its name in the balance file
  std::vector<std::string> places;  // by Def::Ad
  std::string event;                // what a seen video is called outside
};

struct State {
  std::array<Network, ProcAds::NUM_TYPE_AD> networks;
  int first = -1;  // the network that the balance file names first
  bool isSupported = false, is_facebook = true;
  bool isClaiming = false;  // the count of videos is an old one until the answer has come
  int watch_idx = 0, bonus_Type = 0;
  engine::Callback<> cb_success, cb_failed;
  std::string Ads_Info;
  int number = 0;  // of the video; what earlier ones report is ignored
};
engine::Static<State> state;

std::string placeOf(int network, int placement) {
  const auto& places = state->networks[network].places;
  const auto index = static_cast<std::size_t>(placement);
  return index < places.size() ? places[index] : std::string();
}

// [name, place of each kind, event name]
void takeNetwork(const Json& entry) {
  std::vector<std::string> texts;
  for (const Json& text : entry.entries()) texts.push_back(text.asText());
  if (texts.size() < 2) throw engine::JsonError("a network without places");
  auto& networks = state->networks;
  const auto known =
      std::find_if(networks.begin(), networks.end(), [&](const auto& each) { return each.key == texts[0]; });
  if (state->first < 0) state->first = static_cast<int>(known - networks.begin());
  if (known == networks.end()) return;
  known->places.assign(texts.begin() + 1, texts.end());
  known->event = texts.back();
}

void fail() {
  info_game::is_show_ad = false;
  const auto failed = state->cb_failed;
  failed();
}

void claim() {
  state->isClaiming = true;
  BonusClaim::askWith(
      state->Ads_Info, Def::BONUS_TYPE_AD, 1,
      [success = state->cb_success](const BonusClaim::Answer& answer, WaitingCoins& coins) {
        state->isClaiming = false;
        if (*ProcMode::mode != Def::MODE_TITLE) {
          ProcPopup::InsertFront("FreeCoinReceive", {std::move(coins).forPopup(), answer.BM});
        }
        info_game::is_show_ad = false;
        success();
      },
      [](ResponseType) { fail(); });
}

void succeed(int network) {
  const auto& [key, places, event] = state->networks[network];
  const std::string place = placeOf(network, state->watch_idx);
  state->Ads_Info = Json::object({{"type", key}, {"idx_ad", state->watch_idx}, {"ad_id", place}}).write();
  state->is_facebook = network != ProcAds::TYPE_AD_FACEBOOK;
  info_balance::attribution_ads_event_name = event;
  AnalyticsManager::Instance().RewardAds(key, place);
  if (state->bonus_Type == Def::BONUS_TYPE_AD) return claim();
  const auto success = state->cb_success;
  success();
}

void endVideo(int number, VideoAds::Result result) {
  if (number != state->number) return;
  ++state->number;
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

engine::Routine endAtLast(int number) {
  co_await engine::realSeconds(kPlays);
  endVideo(number, VideoAds::Result::Failed);
}

bool isReady(const std::string& place) {
  return state->isSupported && !place.empty() && VideoAds::current().ready(place);
}

void playVideo() {
  const std::string place = placeOf(0, state->watch_idx);
  if (!isReady(place)) return fail();
  const int number = ++state->number;
  info_obj::cp->run(endAtLast(number));
  VideoAds::current().show(place, [number](VideoAds::Result result) { endVideo(number, result); });
}

void playSocial() {
  const std::string place = placeOf(ProcAds::TYPE_AD_FACEBOOK, state->watch_idx);
  if (place.empty()) return playVideo();
  engine::Object& gp = info_obj::cp->object();
  const auto player = gp.get<fbads>();
  (player ? player : gp.add<fbads>())
      ->Try(
          place, [] { succeed(ProcAds::TYPE_AD_FACEBOOK); }, playVideo);
}

}  // namespace

void ProcAds::Init() {
  Debug::Log("ProcAds::Init");
  state->networks[0].key = Deployment::text("ads.network");
  state->networks[TYPE_AD_FACEBOOK].key = "FacebookAds";
  VideoAds& videos = VideoAds::current();
  state->isSupported = videos.supported();
  if (!state->isSupported) return;
  const bool test = !Config::Inside_Server();
  Debug::Log(std::string("videos ") + (test ? "in test mode" : "as they are"));
  videos.init(Deployment::text("ads.game"), test);
}

void ProcAds::Setting(const std::string& json_arr) {
  Debug::Log("ProcAds::Setting - " + json_arr);
  state->first = -1;
  for (Network& network : state->networks) network.places.clear();
  engine::guarded("ads_aos", [&] {
    const Json networks = Json::parse(json_arr);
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
  return state->first >= 0 && state->first < NUM_TYPE_AD && isReady(placeOf(state->first, placement));
}

bool ProcAds::mayPlay(int placement) {
  return !info_game::is_show_ad && !state->isClaiming && IsPossibleAds(placement);
}

void ProcAds::ShowAd(int placement, int bonus, engine::Callback<> success, engine::Callback<> failed) {
  info_game::is_show_ad = true;
  info_game::watch_ad_type = state->watch_idx = placement;
  state->bonus_Type = bonus;
  state->cb_success = std::move(success);
  state->cb_failed = std::move(failed);
  state->is_facebook ? playSocial() : playVideo();
}

std::string ProcAds::GetAdsInfo() {
  return state->Ads_Info;
}

void ProcAds::Drop() {
  ++state->number;
  state->isClaiming = false;
  if (const auto player = info_obj::cp ? info_obj::cp->get<fbads>() : nullptr) player->destroy();
  info_game::is_show_ad = false;
  engine::Clock::setScale(1);
}

}  // namespace tessarine

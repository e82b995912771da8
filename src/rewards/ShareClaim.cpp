#include "rewards/ShareClaim.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "protocol/BonusMessages.h"
#include "protocol/NetManager.h"
#include "rewards/AnalyticsManager.h"

namespace tessarine {

bool ShareClaim::needsNewerApp() {
  if (!ProcUtil::IsVersionHigh(info_game::version_share_update)) return false;
  ProcUtil::PopupUpdateShare();
  return true;
}

std::string ShareClaim::newToken() {
  return Util::CreateUUID();
}

void ShareClaim::share(const std::string& url, const std::string& token, int kind, End end) {
  ProcUtil::FeedShare(url, engine::Callback<>([=] { claim(url, token, kind, end); }));
}

void ShareClaim::claim(const std::string& url, const std::string& token, int kind, End end) {
  NetManager::Instance().FacebookShareReward(
      token, kind, SuccessCallback([=](IWebResponse& answer) {
        const auto& reward = answer.as<WebFacebookShareReward::Response>();
        if (reward.RN != 0) {
          AnalyticsManager::Instance().FacebookShare(reward.RC, url, "facebook_share", token);
        }
        end({reward.RC, reward.RN != 0});
      }),
      ResponseCallback([end](ResponseType outcome) {
        if (outcome != ResponseType::Close) return;
        // Perhaps it was granted and only the answer was lost: then the next answer's balance has it.
        Debug::Log("ShareClaim - given up");
        end({});
      }));
}

}  // namespace tessarine

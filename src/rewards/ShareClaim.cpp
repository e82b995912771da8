/*
 * Leads a shared link from the dialog to the server's bonus. share() opens the dialog and claims
 * once it is answered; claim() turns the server's answer into a Result. The dialog decides whether
 * that Result still goes to the caller or, being late, straight to the balance.
 */
#include "rewards/ShareClaim.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/SocialDialog.h"
#include "protocol/BonusMessages.h"
#include "protocol/NetManager.h"
#include "rewards/AnalyticsManager.h"
#include "rewards/ProcBankroll.h"

namespace tessarine {
namespace {

// Stands in for the caller's end when that has already been called without a bonus.
void payLate(const ShareClaim::Result& result) {
  if (!result.granted) return;
  ProcBankroll::Start(3, false);
  ProcUtil::AddChip(result.coins);
}

}  // namespace

bool ShareClaim::needsNewerApp() {
  if (!ProcUtil::IsVersionHigh(info_game::version_share_update)) return false;
  ProcUtil::PopupUpdateShare();
  return true;
}

std::string ShareClaim::newToken() {
  return Util::CreateUUID();
}

void ShareClaim::share(const std::string& url, const std::string& token, int kind, End end,
                       engine::Callback<> granted) {
  const auto dialog = SocialDialog::open([end] { end({}); });
  const auto answered = [=] {
    // If the dialog has given up, `end` was called with an empty result and must not be called
    // again. The claim is made all the same, and payLate() takes its result.
    const End next = dialog->answered() ? end : End(payLate);
    claim(url, token, kind, End([=](const Result& result) {
            if (result.granted) granted();
            next(result);
          }));
  };
  ProcUtil::FeedShare(url, {dialog.get(), answered});
}

void ShareClaim::claim(const std::string& url, const std::string& token, int kind, End end) {
  NetManager::Instance().FacebookShareReward(
      token, kind, SuccessCallback([=](IWebResponse& answer) {
        const auto& reward = answer.as<WebFacebookShareReward::Response>();
        if (reward.RN != 0) {
          AnalyticsManager::Instance().FacebookShare(reward.RC, url, "facebook_share", token);
        }
        // RN decides whether there is a bonus, RC how many coins it has.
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

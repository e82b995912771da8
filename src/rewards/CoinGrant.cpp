/*
 * Shows the banner and the burst at the marker first and then raises the balance; grantCoins goes
 * through ProcUtil::AddChip, payCoins through Balance::pay, and showCoins leaves the balance
 * alone.
 */
#include "rewards/CoinGrant.h"

#include "foundation/Balance.h"
#include "foundation/ProcUtil.h"
#include "rewards/ProcBankroll.h"
#include "rewards/ProcCoin.h"

namespace tessarine {

void showCoins(const engine::Object& marker, float bannerSeconds) {
  ProcBankroll::Start(bannerSeconds, false);
  ProcCoin::Insert(marker);
}

void grantCoins(std::uint64_t coins, const engine::Object& marker, float bannerSeconds) {
  showCoins(marker, bannerSeconds);
  ProcUtil::AddChip(coins);
}

void payCoins(std::uint64_t coins, const engine::Object& marker, float bannerSeconds) {
  showCoins(marker, bannerSeconds);
  Balance::pay(coins);
}

}  // namespace tessarine

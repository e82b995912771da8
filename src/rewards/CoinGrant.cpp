#include "rewards/CoinGrant.h"

#include "foundation/ProcUtil.h"
#include "rewards/ProcBankroll.h"
#include "rewards/ProcCoin.h"

namespace tessarine {

void grantCoins(std::uint64_t coins, const engine::Object& marker, float bannerSeconds) {
  ProcBankroll::Start(bannerSeconds, false);
  ProcCoin::Insert(marker);
  ProcUtil::AddChip(coins);
}

}  // namespace tessarine

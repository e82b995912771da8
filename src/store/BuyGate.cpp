/*
 * Claims the gate for one purchase, unless another is running or the shop is stopped.
 */
#include "store/BuyGate.h"

#include "foundation/DataManager.h"
#include "foundation/NoticeInfo.h"
#include "foundation/ProcUtil.h"

namespace tessarine {

bool BuyGate::take() {
  if (busy() || DataManager::Instance().noticeInfo->IsShopStop()) return false;
  *busy_ = true;
  ProcUtil::PlayButtonSound();
  return true;
}

}  // namespace tessarine

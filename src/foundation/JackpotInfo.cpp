/*
 * Replaces the six parallel lists together by moving the arguments in; the caller must pass equal
 * lengths, as nothing here compares them.
 */
#include "foundation/JackpotInfo.h"

#include <utility>

namespace tessarine {

void JackpotInfo::Set(std::vector<int> TH, std::vector<std::string> NK, std::vector<int> JK,
                      std::vector<std::uint64_t> JW, std::vector<int> SL, std::vector<std::string> FB) {
  Thumbnail = std::move(TH);
  NickName = std::move(NK);
  FaceBookId = std::move(FB);
  Jackpot = std::move(JK);
  JackpotCredit = std::move(JW);
  SlotIndex = std::move(SL);
}

}  // namespace tessarine

/*
 * Compares the balance held in three places, and looks through the server's billing orders for one
 * that is still open. Both checks ask through the Evening and return a sentence that shows what
 * differs.
 */
#include "Money.h"

#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/UIMyInfo.h"
#include "slot/Slot.h"
#include "slot/UINumber.h"

using namespace engine;
using namespace tessarine;

std::string wrongBalance(Evening& evening) {
  const auto slot = info_obj::GetGoSlot();
  std::string shown = (slot ? slot->uiNumber->textCredits : UIMyInfo::Instance().textChips)->text;
  std::erase(shown, ',');
  // A shortened label can't be compared digit by digit, so 1.2B passes as long as the game and the
  // server agree.
  const bool isShort = shown.find_first_not_of("0123456789") != std::string::npos;  // as 1.2B
  const std::string known = std::to_string(myInfo().Chip());
  // Those of a new VIP level may wait until the player leaves the machine.
  const auto waiting = static_cast<std::int64_t>(*info_game::vip_lv_up_get_coin);
  const std::string truth =
      std::to_string(evening.ask(Json::object({{"do", "account"}})).at("balance").asLong() - waiting);
  if (truth == known && (isShort || shown == truth)) return {};
  return "shows " + shown + ", knows " + known + ", the server has " + truth;
}

std::string missingPurchase(Evening& evening) {
  const Json orders = evening.ask(Json::object({{"do", "billing"}}));
  for (const Json& order : orders.entries()) {
    const bool isOver = order.at("account").asLong() != 0 && order.at("consumed").asBool();
    // A refunded order counts as settled, even when it was neither granted nor consumed.
    if (!isOver && !order.at("refunded").asBool()) return "not granted, or not consumed: " + order.write();
  }
  return {};
}

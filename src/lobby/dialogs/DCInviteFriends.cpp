/*
 * Registers three dialogs under their class names, so that they can be made by name; two differ
 * from their base in nothing but that. DCFriends_1 also writes the player's FacebookChip amount,
 * with commas, under its gift button.
 */
#include "lobby/dialogs/DCInviteFriends.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"

namespace tessarine {

void DCFriends_1::shown() {
  const auto words = object().findDeep("Btn_SendGift")->find("Text (1)");
  words->get<engine::Text>()->set("(" + Util::AddComma(myInfo().FacebookChip) + " Coins per Friend)");
}

static const engine::Class<DCInviteFriends, DialogContent> declared("DCInviteFriends");
static const engine::Class<DCSendGifts, DCInviteFriends> declaredSendGifts("DCSendGifts");
static const engine::Class<DCFriends_1, DCInviteFriends> declaredFriends("DCFriends_1");

}  // namespace tessarine

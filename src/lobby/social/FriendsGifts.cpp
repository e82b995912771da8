/*
 * Writes three numbers, taken by position from the popup's arguments, into its texts, each
 * shortened with a length of its own. Whoever opens the popup must therefore keep the order: all
 * coins, friends, coins for each.
 */
#include "lobby/social/FriendsGifts.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/Util.h"
#include "shell/GUIManager.h"

namespace tessarine {

void FriendsGifts::Init(const engine::Arguments& val) {
  const auto number = [&](int index, int length) {
    return Util::ShortFormatNumber(val.at(index).as<std::uint64_t>(), length);
  };
  write(object(), "Coins/CoinNumber", number(0, 12));
  write(object(), "Text1", "<color=#FFF58BFF>" + number(1, 7) + " </color> Friends Sent");
  write(object(), "Text2", "( " + number(2, 5) + " Chips per Friend)");
}

void FriendsGifts::OnOkButton() {
  GUIManager::Instance().DestroyCustomPopup(false);
}

static const engine::Class<FriendsGifts, CustomPopup> declared("FriendsGifts", [](auto& c) {
  c.method("OnOkButton", &FriendsGifts::OnOkButton);
});

}  // namespace tessarine

#include "store/popups/BuyItemResult.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/Balance.h"
#include "foundation/Def.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "rewards/CoinGrant.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {

void BuyItemResult::Init(const engine::Arguments& val) {
  chip = val.at(0).as<std::uint64_t>();
  find("Coin_TEXT")->get<engine::Text>()->set(Util::ShortFormatNumber(chip, 10));
  tf_coin = find("dir_ex");
}

void BuyItemResult::started() {
  ProcUtil::PlayShowPopup();
}

void BuyItemResult::OnClickButton() {
  if (std::exchange(clickCheck, true)) return;
  ProcUtil::PlayButtonSound();
  HidePopup();
  ProcInterrupt::Remove("purchase");
}

void BuyItemResult::HidePopup() {
  ProcUtil::PlayHidePopup();
  payCoins(chip, *tf_coin);
  ProcTimer::RegistTimer(1, [popup = engine::Ref(this)](engine::Value) { Close(popup); });
}

// Another popup may have taken its place meanwhile, or the title, when the session has ended.
void BuyItemResult::Close(const engine::Ref<BuyItemResult>& popup) {
  GUIManager& gui = GUIManager::Instance();
  if (popup && gui.customPopup.get() == popup.get()) gui.HideGUINow();
  const bool isOffer = info_game::is_offer || info_game::is_recoup;
  info_game::is_recoup = false;
  if (*ProcMode::mode == Def::MODE_TITLE) return;
  if (!isOffer) {
    ProcPopup::Insert("ReBuyBonus");  // which leads to the level-up
  } else if (info_game::vip_lv_up_now) {
    ProcPopup::Insert("VipLvUp");
  }
}

// Not collected: he has the coins all the same, and the journal brings them up again in the lobby, unless
// those of another purchase have been collected since, which empties it.
bool BuyItemResult::settle() {
  if (std::exchange(clickCheck, true)) return true;
  ProcInterrupt::Load();
  const bool comeAgain = std::any_of(ProcInterrupt::lst->begin(), ProcInterrupt::lst->end(),
                                     [](const dataInterrupt& entry) { return entry.type == "purchase"; });
  comeAgain ? Balance::payUnseen(chip) : Balance::pay(chip);
  return true;
}

void BuyItemResult::destroyed() {
  if (!engine::Scene::destroying()) settle();
}

static const engine::Class<BuyItemResult, CustomPopup> declared("BuyItemResult", [](auto& c) {
  c.method("OnClickButton", &BuyItemResult::OnClickButton);
});

}  // namespace tessarine

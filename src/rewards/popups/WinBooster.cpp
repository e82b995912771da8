/*
 * Runs the popup that sells or opens one turn of a multiplying wheel, and pays what it brings.
 * State steers it: a bought turn goes from Bought through Turning, Counting, Won and Leaving,
 * while an offer that is declined goes from Offered straight to Leaving. The buttons act only in
 * their own state, so a second click does nothing. step keeps the offer's timer and the label of
 * the turning wheel, and the Spin routine leads from the turn to the counted prize.
 */
#include "rewards/popups/WinBooster.h"

#include <cmath>
#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/LoopingSound.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "rewards/AfterWin.h"
#include "rewards/BonusClaim.h"
#include "rewards/PrizeWheel.h"
#include "rewards/popups/WinbooterIndicator.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/Slot.h"

namespace tessarine {
namespace {

constexpr float offerSeconds = 20;  // seconds until it closes by itself
constexpr float countUp = 1.5f;
constexpr int firstKind = 10;  // of the store's boosters

void playButton() {
  ProcUtil::PlayButtonSound();
}

}  // namespace

// ---- opening ----

void WinBooster::Init(const engine::Arguments& val) {
  ProcUtil::PanelCanvasOff();
  winChip = val.at(0).as<std::uint64_t>();
  showCoins(winChip);
  runPath == RunPath::Lobby ? openInLobby() : offer();
}

void WinBooster::openInLobby() {
  // The lobby's turn was paid for earlier, so the offer is skipped. It is taken off the count at
  // once, and destroyed puts it back if the popup goes while still Bought.
  state = Bought;
  --myInfo().WinBoosterCount;
  item = shopInfo().Getitem(myInfo().WinBoosterProductID);
  showTags(myInfo().WinBoosterItemChip);
  ani->play("Popup_Winbooster_SpinIdle");
}

void WinBooster::offer() {
  item = shopInfo().GetWinBoosterItem();
  // The price below and the later purchase read the item without a check, so an offer cannot go on
  // without one.
  if (!item) throw std::runtime_error("the store has no booster of this kind");
  if (const auto slot = info_obj::GetGoSlot()) slot->HideNeonsign();
  showTags(shopInfo().GetExtraChip(*item));
  write(*find("Winbooster_ani/Buy/result_info/btn_buy"), "txt_price", fmt::format("${}", item->LocalPrice));
  ani->play("Popup_Winbooster_Init");
}

void WinBooster::showTags(std::uint64_t coins) {
  // Type 10 gives kind 0 and type 12 gives kind 2. The lobby does not check its item, so a null
  // one falls back to kind 0.
  const int kind = item ? item->Type - firstKind : 0;
  for (std::size_t i = 0; i < Money_Tag.size(); ++i) {
    const engine::Object& tag = *Money_Tag[i];
    if (i == 1) {
      write(tag, "Text_1", Util::AddComma(coins));
      continue;
    }
    // The other tags hold one child for each kind, and only the matching one is shown.
    for (int k = 0; k < tag.childCount(); ++k) tag.child(k)->setActive(k == kind);
  }
}

void WinBooster::showCoins(std::uint64_t coins) {
  text_Coin->set(Util::ShortFormatNumber(coins, 11));
}

void WinBooster::step() {
  if (state != Closed) ProcUtil::PanelCanvasOff();  // a popup that has just gone may have given it back
  BackButton();
  if (state == Turning) followWheel();
  // The timer stands still while a purchase is under way, so the popup cannot close by itself
  // under the buyer.
  if (state != Offered || gate.busy()) return;
  timer += engine::Clock::delta();
  if (timer >= offerSeconds) leave();
}

// ---- the offer ----

void WinBooster::OnClickPurchaseButton() {
  if (state != Offered) return;
  gate.buy(item->ProductID,
           {this,
            [this](const WebPurchase::Response& answer) {
              // Reset before the check, so an answer that does not list this product leaves the
              // offer open with its full 20 seconds again.
              timer = 0;
              if (std::count(answer.PI.begin(), answer.PI.end(), item->ProductID) == 0) return;
              state = Bought;
              ani->play("Popup_Winbooster_Swap");
            }},
           {this, [this](const std::string&) { timer = 0; }});
}

void WinBooster::BackButton() {
  if (state == Offered && ProcUtil::IsEscape()) OnClickCloseButton();
}

void WinBooster::OnClickCloseButton() {
  if (state != Offered || gate.busy()) return;
  playButton();
  leave();
}

void WinBooster::leave() {
  // Set before the delay: in the second until Close, neither the timer nor another click can start
  // leaving again.
  state = Leaving;
  ani->play("Popup_Winbooster_finish");
  after(object(), 1, {this, &WinBooster::Close});
}

// ---- the wheel ----

void WinBooster::OnClickSpinButton() {
  if (state != Bought) return;
  // From here on destroyed no longer gives the turn back.
  state = Turning;
  myInfo().WinBoosterCount = 0;  // the lobby must not offer it while the answer is awaited
  playButton();
  BonusClaim::ask(Def::BONUS_TYPE_WIN,
                  {this,
                   [this](const BonusClaim::Answer& answer, WaitingCoins& coins) {
                     // The multiplier and the coins are set in the same callback, so once the
                     // wheel is given a multiplier, the prize is there as well.
                     multiplier = fmt::format("{}", answer.WBM);
                     prize = std::move(coins);
                   }},
                  [](ResponseType) { Debug::Log("WinBooster OnResponseError"); });
  run(Spin());
}

engine::Routine WinBooster::Spin() {
  const auto button = find("Winbooster_ani/Spin/btn_spin");
  button->get<engine::Button>()->interactable = false;
  for (const auto& light : {button->find("btn_spin_effect"), spin_glow, effect}) light->setActive(false);
  // The prize is handed over as a function, since the multiplier may still be empty when the wheel
  // starts and is read from the member when asked for.
  PrizeWheel kind{.wheel = wheel, .slices = wheelPoint, .prize = [this] { return multiplier; }};
  kind.idleSpeed = 600;
  kind.freeTurn = 0;
  kind.way = 2160;
  kind.speed = aniFrontCurve;
  kind.waitsToStart = false;
  kind.pause = 1;
  co_await turn(std::move(kind));

  // Ends followWheel in step, which would otherwise overwrite the label during the count.
  state = Counting;
  ani->play("Popup_Winbooster_Result");
  co_await engine::seconds(1);
  GUIManager::Instance().CoinDirection(UICoinDirection::CoinDirection::Winbooster);
  co_await engine::seconds(0.2f);
  {
    const LoopingSound counting("se_chipcount");
    for (float time = 0; time < countUp; time += engine::Clock::delta()) {
      // Counts from the win times the multiplier up to the coins granted: a win of 2,000,000 and
      // "3" start at 6,000,000. If the grant is the same amount, the number stands still.
      showCoins(Util::EaseLinear(times(multiplier), prize.sum(), time / countUp));
      co_await engine::nextFrame();
    }
  }
  // The loop stops before it has drawn the full 1.5 seconds, so the exact sum is written here.
  showCoins(prize.sum());
  ani->play("Popup_Winbooster_Collect");
  state = Won;
}

// The label tells what the slice under the pointer would bring; the pegs between them flick the pointer.
void WinBooster::followWheel() {
  const auto distance = [this](int slice) {
    // The remainder brings the sum of both angles to between -180 and 180, so the result is the
    // distance from the top either way round: 350 + 24 = 374 gives 14, and 350 gives 10 rather
    // than 350.
    return std::abs(std::remainder(wheel->angle() + wheelPoint->child(slice)->angle(), 360.0f));
  };
  int top = 0;
  for (int i = 1; i < wheelPoint->childCount(); ++i) {
    if (distance(i) < distance(top)) top = i;
  }
  // Called each frame; the pointer itself ignores a slice it has already been told of.
  pointer->touch(top);
  showCoins(times(wheelPoint->child(top)->name()));
}

// A fraction of a coin is cut off: 1001 times "2.5" is 2502. std::stod throws on a text that does
// not begin with a number, so slice names have to be numeric.
std::uint64_t WinBooster::times(const std::string& slice) const {
  return static_cast<std::uint64_t>(static_cast<double>(winChip) * std::stod(slice));
}

// ---- the end ----

void WinBooster::OnClickOkButton() {
  if (state != Won) return;
  state = Leaving;
  playButton();
  ani->play("Popup_Winbooster_Collected");
  after(object(), 1.5f, {this, &WinBooster::EndPopup});
}

void WinBooster::EndPopup() {
  ani->play("Popup_Winbooster_Result_finish");
  prize.pay(*info_obj::pn_dir->find("dir_classic"), 2);
  // The lobby has no machine to set going again, so it takes the plain close and the state stays
  // Leaving. The machine's way ends in Close.
  if (runPath == RunPath::Lobby) {
    after(object(), 1.05f, {this, &WinBooster::RunNextPopup});
  } else {
    after(object(), 1.45f, {this, &WinBooster::Close});
  }
}

void WinBooster::Close() {
  // Set first, because step would switch the panel canvas off again in the next frame; it also
  // lets settle report the end.
  state = Closed;
  ProcUtil::PanelCanvasOn();
  auto& gui = GUIManager::Instance();
  // The review is tried only if no level-up is shown. When one of them comes, hiding and going on
  // are not done here.
  if (AfterWin::showLevelUp() || AfterWin::offerReview(gui.win_type)) return;
  gui.HideGUI();  // first: what the machine opens now may take its place
  AfterWin::goOn();
}

// A turn that nobody took is offered again at the next entry of the lobby.
void WinBooster::destroyed() {
  if (engine::Scene::destroying()) return;
  ProcUtil::PanelCanvasOn();
  // Only a turn still in Bought counts as not taken; the spin button has moved the state on by the
  // time the wheel turns.
  if (state == Bought && runPath == RunPath::Lobby) ++myInfo().WinBoosterCount;
}

static const engine::Class<WinBooster, CustomPopup> declared("WinBooster", [](auto& c) {
  c.field("wheel", &WinBooster::wheel);
  c.field("wheelPoint", &WinBooster::wheelPoint);
  c.field("effect", &WinBooster::effect);
  c.field("spin_glow", &WinBooster::spin_glow);
  c.field("middle_Spin", &WinBooster::middle_Spin);
  c.field("Money_Tag", &WinBooster::Money_Tag);
  c.field("ani", &WinBooster::ani);
  c.field("text_Coin", &WinBooster::text_Coin);
  c.field("pointer", &WinBooster::pointer);
  c.field("aniFrontCurve", &WinBooster::aniFrontCurve);
  c.method("OnClickPurchaseButton", &WinBooster::OnClickPurchaseButton);
  c.method("OnClickSpinButton", &WinBooster::OnClickSpinButton);
  c.method("OnClickOkButton", &WinBooster::OnClickOkButton);
  c.method("OnClickCloseButton", &WinBooster::OnClickCloseButton);
  c.method("OnclickSpinDown", &WinBooster::OnclickSpinDown);
  c.method("OnclickSpinUp", &WinBooster::OnclickSpinUp);
});

}  // namespace tessarine

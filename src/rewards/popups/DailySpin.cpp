/*
 * Runs the daily prize wheel and the richer one that follows it, whose turns are bought.
 * StartSpin() asks for the prize and sets the wheel turning without waiting; OnAnswer() stores the
 * coins and targetPrice, which tells the running Spin() where to stop. ShowResult() then opens
 * state RESULT, and collect() pays and closes it again. After the first face's prize is collected,
 * Swap() brings up the second face, where OnSpinAgain() starts the turns. Special decides on which
 * face wheel, result and effects are looked up.
 */
#include "rewards/popups/DailySpin.h"

#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/LoopingSound.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/UILobby.h"
#include "rewards/CoinGrant.h"
#include "rewards/PrizeWheel.h"
#include "rewards/ProcAds.h"
#include "rewards/WayBack.h"
#include "rewards/popups/SpinShop.h"
#include "shell/Tween.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

constexpr std::uint64_t jackpot = 24'000'000;  // has a celebration of its own

void play(const char* sound) {
  SoundManager::Instance().PlayLocal(sound, false);
}

}  // namespace

// ---- opening and leaving ----

void DailySpin::created() {
  ProcUtil::PanelCanvasOff();
  shop->bought = {this, &DailySpin::OnPurchaseSuccess};
  // Set before any call of specialPrice(), which multiplies these prices when the second wheel has
  // none of its own.
  normalprice = aroundTheWheel(myInfo().SpinValue);
  const bool isBought = myInfo().IsPurchaseDailySpin;  // and not turned yet
  // The second face opens at once when the free turn is gone and no bought one is pending. A
  // pending one is played on the first face, with the richer prices.
  showFace(!myInfo().IsDailySpin() && !isBought);
  if (Special) {
    labelWheel(*wheel(), specialPrice(), true);
    isSpin = false;
    offerTurns(1);
  } else {
    labelWheel(*wheel(), isBought ? specialPrice() : normalprice, false);
    StartSpin(isBought, false);
    play("se_dailyspin");
  }
}

void DailySpin::Init(const engine::Arguments&) {
  throw std::logic_error("the daily wheel takes no arguments");
}

void DailySpin::destroyed() {
  // Undoes the PanelCanvasOff() of created(), except while the whole scene is being torn down.
  if (!engine::Scene::destroying()) ProcUtil::PanelCanvasOn();
}

void DailySpin::BackButton() {
  if (!isSpin && ProcUtil::IsEscape()) OnClickCloseButton();
}

void DailySpin::OnClickCloseButton() {
  if (!shop->busy() && accepts()) OnHidePopup(&DailySpin::ExitPopup);
}

void DailySpin::ExitPopup() {
  backToFreeCoins();
  if (UILobby::Instance()) UILobby::Instance()->Refresh();
}

void DailySpin::showFace(bool special) {
  Special = special;
  find("DailySpin")->setActive(!special);
  find("SpecilSpin")->setActive(special);
}

void DailySpin::showEffect(bool on) {
  face()->find("Daily_Spin_Wheel/SpinWinEff/BaseEff")->setActive(on);
}

// ---- a turn ----

void DailySpin::StartSpin(bool isPurchaseBonus, bool isAgain) {
  state = SPIN;
  // Must be 0 before Spin() runs, or the wheel would take the previous turn's prize as its target.
  targetPrice = 0;
  if (isAgain) ani->play("D_SpinAgain");
  if (isPurchaseBonus) {
    wheelBg->setActive(true);
    Sani->play("SpecilSpin_Spin");
  }
  BonusClaim::ask(isPurchaseBonus ? Def::BONUS_TYPE_PURCHSE_SPIN : Def::BONUS_TYPE_DAILY_SPIN,
                  {this, &DailySpin::OnAnswer}, {this, &DailySpin::OnResponseError});
  run(Spin());
}

void DailySpin::OnAnswer(const BonusClaim::Answer& answer, WaitingCoins& coins) {
  prize = std::move(coins);
  // BC alone picks the slice; LC, FR and VP are shown as separate lines on the first face.
  targetPrice = answer.BC;
  const auto texts = result()->find("Text");
  write(*texts, "SpinWon", Util::AddComma(answer.BC));
  if (!Special) {
    write(*texts, "TotalWon", Util::AddComma(answer.total()));
    write(*texts, "Return", Util::AddComma(answer.LC));
    write(*texts, "Friend", Util::AddComma(answer.FR));
    write(*texts, "vipbonus", Util::AddComma(answer.VP));
    const int percent = info_vip::row().prot_daily_bonus;
    const auto vip_info = result()->find("vip_info");
    vip_info->setActive(percent >= 1);
    write(*vip_info, "txt", fmt::format("VIP{} Benefits (+{}%)", myInfo().vip_lv, percent));
  }
  EffectOn();
}

void DailySpin::OnResponseError(ResponseType) {
  Debug::Log("DailySpin OnResponseError");
  EffectOff();
}

engine::Routine DailySpin::Spin() {
  PrizeWheel kind{.wheel = wheel(), .slices = wheel()};
  // An empty text means the answer hasn't come yet.
  kind.prize = [this] { return targetPrice == 0 ? "" : std::to_string(targetPrice); };
  kind.waitsToLand = Special;
  kind.found = [this](int slice) {
    // Puts the won slice first, so that Swap() can label the second wheel from there: 10, 20, 30,
    // 40 with slice 2 becomes 30, 40, 10, 20.
    if (!Special) std::rotate(normalprice.begin(), normalprice.begin() + slice, normalprice.end());
  };
  kind.settled = [this] { face()->find("Daily_Spin_Wheel/SpinWinEff")->setActive(true); };
  co_await turn(std::move(kind));
  ShowResult();
}

void DailySpin::ShowResult() {
  state = RESULT;
  myInfo().IsGetBonus = false;
  wheelBg->setActive(false);
  play("se_popup");
  if (!Special) return ani->play("D_Result_Up");
  bg->setActive(true);
  Sani->play(targetPrice == jackpot ? "SpecilSpin_ResultUp_Jackpot_in" : "SpecilSpin_ResultUp");
}

bool DailySpin::collect() {
  // Just the first tap on a result passes: the state leaves RESULT before the coins are paid, so a
  // repeated tap gets false and its caller stops.
  if (state != RESULT) return false;
  state = GOLOBBY;
  play("se_button");
  prize.pay(*face()->find("coin_gift"));
  return true;
}

// ---- the day's result ----

void DailySpin::OnClickNormalCollect() {
  if (!collect()) return;
  ani->play("D_End");
  after(object(), 0.75f, {this, &DailySpin::Swap});
}

void DailySpin::help(const char* box) {
  play("se_button");
  const auto shown = result()->find("Question")->find(box);
  // A box still open has its closing timer running, so a second one isn't started.
  if (shown->active()) return;
  shown->setActive(true);
  after(*shown, 2, [shown] { shown->setActive(false); });
}

void DailySpin::OnButtonLobby() {
  if (state != RESULT) return;
  state = GOLOBBY;
  if (Special) return Sani->play("SpecilSpin_Idle");
  ani->play("D_End");
  play("se_button");
  after(object(), 0.45f, [] { play("se_dailyspinclose"); });
}

void DailySpin::OnClickAdsBonus() {
  play("se_button");
  if (state != RESULT || !ProcAds::mayPlay(Def::TYPE_AD_DAILY)) return;
  // Holds a Ref and calls a static method, as the popup may be gone when the video ends.
  ProcAds::ShowAd(Def::TYPE_AD_DAILY, Def::BONUS_TYPE_AD_DAILY_SPIN,
                  [popup = engine::Ref(this)] { OnSuccessCB(popup); });
}

// The video has been watched: its coins come even when the popup has gone, or the prize has been taken.
void DailySpin::OnSuccessCB(const engine::Ref<DailySpin>& popup) {
  info_game::is_show_ad = false;
  const std::string video = ProcAds::GetAdsInfo();
  // Tested again when the answer comes, since the player may have collected or left in between.
  const auto isAwaited = [popup] { return popup && popup->state == RESULT && !popup->Special; };
  // Without video information there is nothing to ask for, so the button goes live at once;
  // otherwise it waits.
  if (isAwaited()) popup->showCollect(video.empty());
  if (video.empty()) return;
  BonusClaim::askWith(video, Def::BONUS_TYPE_AD_DAILY_SPIN, 1,
                      [popup, isAwaited](const BonusClaim::Answer&, WaitingCoins& coins) {
                        if (!isAwaited()) return;
                        // Read before the video's coins are added: a prize of 100 and 50 from the
                        // video make the total count from 100 to 150.
                        const std::uint64_t single = popup->prize.sum();
                        popup->prize.add(std::move(coins));
                        popup->showCollect(true);
                        popup->run(popup->ChangeNumber(single, popup->prize.sum()));
                      });
}

// One button in place of two, which waits for the answer.
void DailySpin::showCollect(bool isLive) {
  const auto button = result()->find("Btn_Collect");
  button->setActive(true);
  button->get<engine::Button>()->interactable = isLive;
  result()->find("Btn_Collect_Left")->setActive(false);
  result()->find("Btn_Play_Right")->setActive(false);
}

engine::Routine DailySpin::ChangeNumber(std::uint64_t startTotal, std::uint64_t endTotal) {
  if (startTotal == endTotal) co_return;
  const LoopingSound counting("se_chipcount");
  play("se_credits");
  const auto total = result()->find("Text/TotalWon")->get<engine::Text>();
  for (float time = engine::Clock::delta(); time < 1; time += engine::Clock::delta()) {
    const float part = Tween::easeOutCubic(0, 1, time);
    // With part at 0.5, a count from 100 to 300 shows 200.
    total->set(Util::AddComma(startTotal +
                              static_cast<std::uint64_t>(static_cast<float>(endTotal - startTotal) * part)));
    co_await engine::nextFrame();
  }
  // Floats can't hold every large whole number, and the loop ends before a full second is drawn,
  // so the exact total is written last.
  total->set(Util::AddComma(endTotal));
}

// ---- the second face ----

// Without prizes of its own the second wheel has those of the first, many times over.
WheelPrices DailySpin::specialPrice() const {
  if (!myInfo().SpecialSpinValue.empty()) return aroundTheWheel(myInfo().SpecialSpinValue);
  WheelPrices prices = normalprice;
  // After a turn on the first face normalprice begins with the won slice, and the multiplied
  // prices keep that order: 30, 40, 10 at a multiple of 5 become 150, 200, 50.
  for (auto& price : prices) price *= static_cast<std::uint64_t>(myInfo().DailySpinMultiple);
  return prices;
}

void DailySpin::Swap() {
  play("se_dailyspin");
  showFace(true);
  const bool isOwn = !myInfo().SpecialSpinValue.empty();
  // A wheel that borrows its prizes first shows the old ones, and ChangeSpecialPrice() replaces
  // them 1.15 seconds later with the multiplied ones. The back key stays off until then.
  labelWheel(*wheel(), isOwn ? specialPrice() : normalprice, isOwn);
  Sani->play("SpecilSpin_Start");
  offerTurns(1);
  after(object(), 1.15f, {this, &DailySpin::ChangeSpecialPrice});
}

void DailySpin::ChangeSpecialPrice() {
  play("se_change");
  labelWheel(*wheel(), specialPrice(), true);
  isSpin = false;
}

void DailySpin::offerTurns(float delay) {
  const int count = myInfo().PurchaseDailySpinCount;
  // -1 stands for no turns to offer, which is different from 0: OnSpinAgain() shows 0 while the
  // last one is being played.
  ShowSpinCount(count > 0 ? count : -1);
  if (count > 0) {
    Sani->setTrigger("Arrow");
  } else {
    shop->Appear(delay);
  }
}

void DailySpin::ShowSpinCount(int count) {
  const auto SpinBtn = find("SpecilSpin/Daily_Spin_Wheel/BTN_Spin/BTN_Spin");
  SpinBtn->find("spin_normal")->setActive(count < 0);
  SpinBtn->find("Text_Spin")->setActive(count >= 0);
  SpinBtn->find("Text_Spin_Number")->setActive(count >= 0);
  write(*SpinBtn, "Text_Spin_Number", std::to_string(count));
}

void DailySpin::OnPurchaseSuccess(const WebPurchase::Response& answer) {
  Debug::Log("DailySpin OnPurchaseSuccess");
  isSpin = true;
  if (myInfo().PurchaseDailySpinCount > 0) {
    ani->play("SpecilSpin_Idle");
    shop->Leave();
    offerTurns(0);
  }
  if (answer.PC != 0) showCoins(*find("SpecilSpin/coin_purchase"));
}

void DailySpin::OnSpinAgain() {
  const int count = myInfo().PurchaseDailySpinCount;
  // GOLOBBY means no prize is waiting to be taken. accepts() comes last, so it isn't asked when an
  // earlier test already refuses.
  if (state != GOLOBBY || count <= 0 || ProcUtil::IsDisConnectPopup() || !accepts()) return;
  isSpin = true;
  // created() reads this mark, so while it is set a reopened popup begins with the bought turn.
  myInfo().IsPurchaseDailySpin = true;
  // Lowers just the number shown; the count in MyInfo isn't changed by this line.
  ShowSpinCount(count - 1);
  Sani->resetTrigger("Arrow");
  Sani->setTrigger("DisableArrow");
  StartSpin(true, true);
}

void DailySpin::OnClickSpecialCollect() {
  if (!collect()) return;
  bg->setActive(false);
  face()->find("Daily_Spin_Wheel/SpinWinEff")->setActive(false);
  Sani->play("SpecilSpin_Idle");
  offerTurns(0);
  after(object(), 1.5f, {this, [this] { isSpin = false; }});
}

static const engine::Class<DailySpin, CustomPopup> declared("DailySpin", [](auto& c) {
  c.field("ani", &DailySpin::ani);
  c.field("Sani", &DailySpin::Sani);
  c.field("bg", &DailySpin::bg);
  c.field("wheelBg", &DailySpin::wheelBg);
  c.field("shop", &DailySpin::shop);
  c.method("OnClickNormalCollect", &DailySpin::OnClickNormalCollect);
  c.method("OnClickAdsBonus", &DailySpin::OnClickAdsBonus);
  c.method("OnClickLevelBonus", &DailySpin::OnClickLevelBonus);
  c.method("OnClickFriendsBonus", &DailySpin::OnClickFriendsBonus);
  c.method("OnClickBoosterBonus", &DailySpin::OnClickBoosterBonus);
  c.method("OnSpinAgain", &DailySpin::OnSpinAgain);
  c.method("OnClickSpecialCollect", &DailySpin::OnClickSpecialCollect);
  c.method("OnClickCloseButton", &DailySpin::OnClickCloseButton);
});

}  // namespace tessarine

/*
 * Runs the shooting bonus from the request for prizes to the free games or the payout. The reels
 * call OnRequestServerData; the answer deals the prizes, and once the backdrop enters BonusIdle
 * the reels call GameUpdate, which drives the states from then on. Each tap starts a Shot routine,
 * several of which may run at once, and the last one to finish moves the game to WinEffect. Coins
 * and free games gather in SlotInfo, where end() reads which way to go.
 */
#include "machines/S009/S009BonusGame.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S009/S009.h"
#include "machines/S009/S009BonusItem.h"
#include "machines/S009/S009NeonsignEffect.h"
#include "machines/S009/S009ReelMachine.h"
#include "machines/S009/S009UIInformation.h"
#include "protocol/IWebResponse.h"
#include "shell/Tween.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {

using Prize = S009BonusItem::ItemType;
using Sign = S009NeonsignEffect::State;

void S009BonusGame::Init(S009& machine) {
  slot_ = &machine;
  // GameUpdate is reached only through the reels' state BonusGameUpdate, so no shot is accepted
  // until the backdrop has arrived.
  slot_->GamePlayEffect->onEnter = {this, [this](const std::string& state) {
                                      if (state == "BonusIdle")
                                        slot_->reels().ChangeState(S009ReelMachine::States::BonusGameUpdate);
                                    }};
  ChangeState(States::Ready);
}

// ---- the prizes ----

void S009BonusGame::OnRequestServerData() {
  slotInfo().FreeGamesTotalPayout = 0;
  slotInfo().FreeGamesCount = 0;
  fired_ = seen_ = 0;
  askPick(*slot_, Ask::PickEx, {this, &S009BonusGame::OnPickResponseSuccess}, {this, &S009BonusGame::giveUp});
}

void S009BonusGame::OnPickResponseSuccess(IWebResponse&) {
  const PickInfo& pick = *DataManager::Instance().pickInfo;
  // The shortest of the three lists sets the limit, so no index below runs past an end. With 8
  // targets and 5 prizes in both lists, prizes is 5; 3 shots are then covered, 6 would throw.
  const std::size_t prizes = std::min({ItemList.size(), pick.winKindList.size(), pick.dividendList.size()});
  if (prizes < static_cast<std::size_t>(slotInfo().FreeGamesSubCount))
    throw std::runtime_error("fewer prizes than shots");

  // A copy is shuffled, so ItemList keeps its order. Index i is both the server's i-th prize and
  // the i-th shot: chance moves the place on the screen, never the order of the prizes.
  targets_ = ItemList;
  Util::Shuffle(targets_);
  for (std::size_t i = 0; i < targets_.size(); ++i) {
    if (i < prizes) {
      targets_[i]->SetKind(static_cast<Prize>(pick.winKindList[i]), pick.dividendList[i]);
    } else {
      // Targets beyond the server's list still need a kind, or they would show the one from the
      // bonus before.
      targets_[i]->SetKind(Prize::None, 0);
    }
  }
  slot_->ticker().InitFreeGames();
  ChangeState(States::Start);
  slot_->GamePlayEffect->setTrigger("IsBGChange");
}

// A failed request takes the normal way out, so that the reels are released from the bonus too.
void S009BonusGame::giveUp() {
  showPickError();
  slotInfo().FreeGamesTotalPayout = 0;
  end();
}

// ---- shots ----

void S009BonusGame::GameUpdate() {
  switch (GetState().as<States>()) {
    case States::Start:
      acceptShots();
      break;
    case States::WinEffect:
      if (!WaitForSeconds(1)) break;
      if (!slotInfo().IsWinFreeGames) slot_->showReward();
      ChangeState(States::End);
      break;
    case States::End:
      if (WaitForSeconds(slotInfo().IsWinFreeGames ? 1.5f : slot_->rewardTime())) end();
      break;
    case States::FreeEntry:
      if (!WaitForSeconds(1.3f)) break;
      ChangeState(States::Ready);
      slot_->free.goOn();
      break;
    default:
      break;
  }
}

void S009BonusGame::acceptShots() {
  slot_->ticker().PressSymbol();
  slot_->neonsignEffect->Show(Sign::BonusWin);
  slot_->reels().ChangeWinSymbol(Symbol::States::PreWin);
  slot_->reels().acceptShots(true);
  ChangeState(States::TouchReady);
}

// fired_ grows at the tap, not when the shot is over, so quick taps take different targets and
// cannot exceed the number of shots.
bool S009BonusGame::OnClickSymbol() {
  if (!EqualsState(States::TouchReady) || fired_ >= slotInfo().FreeGamesSubCount) return false;
  run(Shot(targets_[fired_++]));
  if (fired_ == slotInfo().FreeGamesSubCount) slot_->reels().acceptShots(false);
  return true;
}

// The target is taken by value because the routine outlives the call that started it; a reference
// could dangle after the first co_await.
engine::Routine S009BonusGame::Shot(engine::Ref<S009BonusItem> target) {
  co_await engine::seconds(0.5f);
  playSound("se_gun");
  slot_->Girl->play("Shot_Re");
  target->Reveal();
  win(*target);
  if (target->value == 0) {
    slot_->HideNeonsign();
  } else {
    slot_->neonsignEffect->Show(Sign::Win);
    co_await engine::seconds(1.5f);
  }
  if (target->type == Prize::FreeSpin) {
    slot_->ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freeconut.mp3", true, 1, 0, false);
  } else {
    slot_->ticker().SetFreeWin(slotInfo().FreeGamesTotalPayout);
  }
  // seen_ counts finished shots. A blank takes 0.5 seconds and a prize 2, so a later blank can
  // finish first; whichever brings seen_ to the full number goes on to WinEffect.
  if (++seen_ < slotInfo().FreeGamesSubCount) co_return;
  co_await engine::seconds(1);
  ChangeState(States::WinEffect);
}

void S009BonusGame::win(const S009BonusItem& target) {
  SlotInfo& info = slotInfo();
  const char* sound = "se_fail";
  switch (target.type) {
    case Prize::Big:
    case Prize::small: {
      // Values are in bets: 20 at a bet of 500 adds 10000 coins. For free games the value is the
      // number of games, and several such prizes add up, 5 and 3 to 8.
      const std::uint64_t coins = target.value * info.Bet;
      info.FreeGamesTotalPayout += coins;
      slot_->winOffLine(coins);
      sound = target.type == Prize::Big ? "se_paper" : "se_credit";
      break;
    }
    case Prize::FreeSpin:
      info.FreeGamesCount += static_cast<int>(target.value);
      info.IsWinFreeGames = true;
      sound = "se_paper";
      break;
    case Prize::None:
      break;
  }
  playSound(sound);
}

// ---- what follows ----

void S009BonusGame::end() {
  slotInfo().IsRemainBonusGames(false);
  if (slotInfo().IsWinFreeGames) {
    startFreeGames();
  } else {
    endBonus();
  }
}

void S009BonusGame::startFreeGames() {
  const SlotInfo& info = slotInfo();
  // The coins already shot go along, so the free games carry them in their total.
  slot_->free.start(info.FreeGamesCount, info.FreeGamesTotalPayout);
  slot_->startFreeMusic();
  slot_->GamePlayEffect->play("FreeGameStart");
  slot_->ticker().CountFreeGame(info.FreeGamesCount);
  ChangeState(States::FreeEntry);
}

void S009BonusGame::endBonus() {
  slot_->GamePlayEffect->play("FreeGameEnd");
  slot_->ticker().HideAll();
  if (slotInfo().FreeGamesTotalPayout > 0) slot_->ticker().Congratulations(0);
  // A big total goes on through S009::play; a smaller one is closed by the timer after 3 seconds.
  // Either way the reels enter BonusGameEnd, where closeBonus tidies up.
  if (slot_->isBigTotal()) {
    slot_->ChangeState(S009::States::FreeGamesResult);
  } else {
    after(object(), 3, {slot_.get(), &KitSlot::OnFreeWinPopupButton});
  }
  slot_->reels().ChangeState(S009ReelMachine::States::BonusGameEnd);
  ChangeState(States::Ready);
}

static const engine::Class<S009BonusGame> declared("S009BonusGame", [](auto& c) {
  c.field("ItemList", &S009BonusGame::ItemList);
});

}  // namespace tessarine

/*
 * Runs the show around the card reels: lights that jump between the girls in free games, and timed
 * scenes when free games begin and end. A scene is a set of later() calls that all count from the
 * moment it starts, so their delays have to agree with the tween lengths in CardReel and
 * CardSymbol. The lights are an endless routine held by suffle_; it must be stopped by
 * EndGirlSuffle, which the wild's announcement, a failed spin and the next free spin all reach.
 */
#include "machines/cards/CardSlot.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/cards/CardReel.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/hooks/BaseReelMachine.h"

namespace tessarine {

template <class F>
void CardSlot::eachReel(F&& visit) const {
  for (const auto& reel : reelMachine->reels) visit(static_cast<CardReel&>(*reel));
}

void CardSlot::later(float seconds, std::function<void()> what) {
  after(object(), seconds, {this, std::move(what)});
}

// ---- girls ----

void CardSlot::OnSlotSpinStart() {
  if (slotInfo().IsRemainFreeGames()) {
    JackpotAnimation->play("JackpotRandomEff_Jackpot");
    // Ends a run that may still be going before suffle_ takes the new handle; otherwise the old
    // routine could no longer be stopped through it.
    HideGirls();
    suffle_ = run(SuffleRoutine());
  } else {
    JackpotAnimation->play(fmt::format("JackpotRandomEff_{}", engine::Random::below(2)));
  }
}

engine::Routine CardSlot::SuffleRoutine() {
  for (;;) {
    for (const auto& glow : GirlGlow) glow->setActive(false);
    playSound("se_wildselect");
    // The two draws may hit the same reel, so one or two lights burn in each step of 0.3 seconds.
    for (int i = 0; i < 2; ++i) GirlGlow.at(engine::Random::below(reelSets))->setActive(true);
    co_await engine::seconds(0.3f);
  }
}

void CardSlot::EndGirlSuffle() {
  // The routine can be stopped between two steps with lights on, so they are put out afterwards.
  stop(suffle_);
  for (const auto& glow : GirlGlow) glow->setActive(false);
}

void CardSlot::ShowWildGirl() {
  playSound("se_wildselect");
  // The sound is heard in the base game too; the girls belong to free games. GirlEffect follows
  // later, when the reel lands with its wild.
  if (!slotInfo().IsRemainFreeGames()) return;
  EndGirlSuffle();
  eachReel([&](const CardReel& reel) {
    if (!reel.IsGetSymbolIndex(SymbolType::Wild)) return;
    GirlImage.at(reel.index)->setActive(true);
    GirlGlow.at(reel.index)->setActive(true);
  });
}

void CardSlot::HideGirl(int reel) {
  // Leaves GirlGlow alone, which EndGirlSuffle puts out for all reels together.
  GirlEffect.at(reel)->setActive(false);
  GirlImage.at(reel)->setActive(false);
}

void CardSlot::HideGirls() {
  EndGirlSuffle();
  for (int reel = 0; reel < reelSets; ++reel) HideGirl(reel);
}

void CardSlot::failReels() {
  // Without an answer no wild is announced, and the lights would run on.
  HideGirls();
  BaseSlot::failReels();
}

// ---- free games ----

void CardSlot::OnSlotWinFreeSpin() {
  JackpotAnimation->play("JackpotRandomEff_Jackpot");
  eachReel([](CardReel& reel) { reel.ThrowCards(); });
  // The cards start to fall at 1.5 seconds, so the mask has to go at that moment.
  later(1.5f, [this] { letCardsFly(true); });
  later(2, [this] {
    // Turns the cards in flight, so that they come back showing their backs.
    eachReel([](CardReel& reel) { reel.FlipToBack(false); });
    playSound("se_drop");
  });
  later(2.5f, [this] {
    playSound("vo_kiss");
    FreeGameAnimation->play("FreeGameOpen");
  });
  later(3, [this] { eachReel([](CardReel& reel) { reel.DropCard(); }); });
  later(4, [] { playSound("se_card"); });
  // The drop starts at 3 and takes 1.4 seconds, so the cards lie in place at 4.4 and the mask can
  // cut again.
  later(4.5f, [this] { letCardsFly(false); });
  later(7, [this] {
    FreeGameBG->setActive(true);
    // Comes last, when the moves and the dimming of the cards are over.
    reelMachine->SetEnableSpin();
  });
}

// Out of the window, in front of what stands round it.
void CardSlot::letCardsFly(bool fly) {
  reelMachine->get<engine::Mask>()->setEnabled(!fly);
  reelMachine->object().setZ(fly ? 100 : 300);
  // With the mask off, the cards above and below the window would be seen, so they are hidden
  // meanwhile.
  eachReel([&](CardReel& reel) { reel.ShowSideCards(!fly); });
}

void CardSlot::OnSlotResultFreeSpin() {
  HideNeonsign();
  FreeGameBG->setActive(false);
  // The turn takes 0.2 seconds and gives the cards their colour back before the closing clip
  // starts at 2.
  later(1, [this] { eachReel([](CardReel& reel) { reel.FlipToBack(true); }); });
  later(2, [this] {
    FreeGameAnimation->play("FreeGameEnd");
    playSound("se_kiss");
    playSound("se_right");
    HideGirls();
    showTotal();
  });
}

// ---- small wins, with a panel of the machine's own ----

void CardSlot::OnShowNormalWin(std::uint64_t price) {
  // The animator is shared with the clips that open and close free games; OnCloseWinPopup returns
  // it to Idle.
  FreeGameAnimation->play("NormalWin");
  freeGamePrice->set(Util::ShortFormatNumber(price, 13));
}

void CardSlot::OnCloseWinPopup() {
  FreeGameAnimation->play("Idle");
}

static const engine::Class<CardSlot, BaseSlot> declared("CardSlot", [](auto& c) {
  c.field("GirlGlow", &CardSlot::GirlGlow);
  c.field("GirlImage", &CardSlot::GirlImage);
  c.field("GirlEffect", &CardSlot::GirlEffect);
  c.field("FreeGameAnimation", &CardSlot::FreeGameAnimation);
  c.field("JackpotAnimation", &CardSlot::JackpotAnimation);
  c.field("freeGamePrice", &CardSlot::freeGamePrice);
  c.field("FreeGameBG", &CardSlot::FreeGameBG);
});

}  // namespace tessarine

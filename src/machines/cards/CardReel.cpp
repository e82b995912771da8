/*
 * Turns the cards of a reel over as it starts and lands, and carries them off and back when free
 * games are won. One flag, bFlip, joins the start to the landing: turning down sets it, landing
 * clears it, and either does nothing if its half is already done. The effects that announce a
 * special symbol run between the two. CardSlot calls the throw, the turn and the drop at fixed
 * times, so the durations here have to fit its timetable.
 */
#include "machines/cards/CardReel.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/cards/CardSlot.h"
#include "machines/cards/CardSymbol.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/hooks/BaseReelMachine.h"

namespace tessarine {

using engine::Random;

CardSlot& CardReel::slot() const {
  return static_cast<CardSlot&>(machine().machine());
}

CardSymbol& CardReel::card(int place) const {
  return static_cast<CardSymbol&>(*GetSymbol(place));
}

template <class F>
void CardReel::eachShown(F&& visit) const {
  for (const auto& shown : GetShowSymbolAll()) visit(static_cast<CardSymbol&>(*shown));
}

// The frame stands still while the reel slides.
void CardReel::Init(ReelMachine& reelMachine, int index, int row, int stopIndex, engine::Object* parent) {
  BaseReel::Init(reelMachine, index, row, stopIndex, parent);
  lineEffect->setParent(reelMachine.object().parent(), true);
}

// ---- turning ----

void CardReel::FlipToBack(bool isEndFreeSpin) {
  // Setting and testing in one step makes a repeated call harmless. After free games are won
  // CardSlot has already turned the cards down, so the start of the next spin returns here.
  if (std::exchange(bFlip, true)) return;
  slot().HideGirl(index);
  for (int i = 0; i < GetSymbolCount(); ++i) {
    card(i).EndEffect();
    // In a spin the first and last card lie outside the window and just lose their face. At the
    // end of free games they turn too, because DropCard has dimmed them as well and the turn
    // resets the colour.
    if (isEndFreeSpin || (i > 0 && i < GetSymbolCount() - 1)) {
      card(i).FlipToBack(isEndFreeSpin);
    } else {
      card(i).HideSymbol();
    }
  }
}

// A wild in the lowest row brings the girl onto the reel.
void CardReel::OnReelSpinStop() {
  if (!std::exchange(bFlip, false)) return;
  if (slotInfo().IsRemainFreeGames() && card(1).Equals(SymbolType::Wild)) {
    // The faces stay hidden here, so the girl's effect stands where the cards were.
    eachShown([](CardSymbol& card) { card.FlipToFreeWild(); });
    playSound("vo_kiss");
    playSound("se_wildwin");
    slot().GirlEffect.at(index)->setActive(true);
  } else {
    eachShown([&](CardSymbol& card) { card.FlipToFront(IsSpecialReady ? slowFlip : 0.1f); });
  }
}

// ---- what may come ----

void CardReel::OnReelSpecialReady() {
  lineEffect->setActive(true);
  eachShown([](CardSymbol& card) { card.StartEffect(0); });
}

void CardReel::OnReelOffSpecial() {
  lineEffect->setActive(false);
  eachShown([](CardSymbol& card) { card.EndEffect(); });
}

void CardReel::OnReelSpecial() {
  // Ends the waiting effects first, so that of the shown cards just the free and jackpot ones stay
  // lit.
  OnReelOffSpecial();
  eachShown([](CardSymbol& card) {
    if (card.Equals(SymbolType::Free)) card.StartEffect(2);
    if (card.Equals(SymbolType::Jackpot)) card.StartEffect(0);
  });
}

void CardReel::OnReelForcedStop() {
  // Without this a landing that follows would still take slowFlip seconds to turn the cards
  // instead of 0.1.
  IsSpecialReady = false;
  OnReelOffSpecial();
  eachShown([](CardSymbol& card) { FlushTween(card.object()); });
}

// ---- free games are won ----

void CardReel::ThrowCards() {
  for (int i = 1; i < GetSymbolCount() - 1; ++i) {
    const float seconds = Random::range(0.8f, 1.0f);
    // The waiting height is the card's stop position plus 1300, from which DropCard brings it down
    // again.
    const float above = SetStopPosition(i, ReelDirection::Vertical) + 1300;
    // The delay of 1.5 seconds matches the moment CardSlot lifts the mask. With a fall of at most
    // 1 second the cards are gone by 2.5, before DropCard is called at 3. The moves of no duration
    // then put them above, upright.
    AddTween(card(i).object(),
             TweenDelay(1.5f).Next(
                 TweenMoveTo(static_cast<float>(Random::range(-10, 10)), -1100, 0, seconds, Tween::easeInQuad)
                     .Next(TweenMoveLocal(0, above, 0, 0)),
                 Tween2DRotateTo(static_cast<float>(Random::range(-120, 120)), seconds)
                     .Next(Tween2DRotateTo(0, 0))));
  }
}

void CardReel::ShowSideCards(bool shows) {
  symbolList.front()->setActive(shows);
  symbolList.back()->setActive(shows);
}

void CardReel::DropCard() {
  // Includes the two side cards, which are inactive during the fall but must be in place when they
  // are shown again.
  for (int i = 0; i < GetSymbolCount(); ++i) {
    AddTween(card(i).object(),
             TweenMoveLocal(0, SetStopPosition(i, ReelDirection::Vertical), 0, 1.4f, Tween::easeInQuad)
                 .Next(TweenUIColor({1, 1, 1, freegamealpha}, 0.5f)));
  }
}

static const engine::Class<CardReel, BaseReel> declared("CardReel", [](auto& c) {
  c.field("lineEffect", &CardReel::lineEffect);
  c.field("slowFlip", &CardReel::slowFlip);
  c.field("freegamealpha", &CardReel::freegamealpha);
});

}  // namespace tessarine

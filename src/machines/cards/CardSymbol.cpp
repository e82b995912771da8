/*
 * Shows one side of a card at a time: the back by enabling its own image, the face by moving the
 * symbol's picture in depth. A turn squeezes the card to its edge, swaps the sides there and
 * widens it again.
 */
#include "machines/cards/CardSymbol.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "shell/Tween.h"

namespace tessarine {

void CardSymbol::SetSymbol(int index, int stopIndex) {
  BaseSymbol::SetSymbol(index, stopIndex);
  // Places the picture again after the base has set the symbol, so that a hidden card stays hidden
  // with its new one.
  placeFace();
}

void CardSymbol::showFace(bool shows) {
  bShowSymbol = shows;
  placeFace();
}

void CardSymbol::placeFace() {
  // A cell without a picture is skipped; bShowSymbol keeps the wish for the next SetSymbol.
  if (const auto face = picture()) face->setPosition({0, 0, bShowSymbol ? 0.1f : 1000});
}

void CardSymbol::showBack(bool shows) {
  get<engine::Image>()->setEnabled(shows);
}

// ---- effects ----

void CardSymbol::StartEffect(int type) {
  EndEffect();
  currentEffect = type;
  Effect.at(type)->setActive(true);
}

void CardSymbol::EndEffect() {
  // -1 means that none was started yet. The number is kept afterwards, so ending twice just
  // switches the same effect off again.
  if (currentEffect >= 0) Effect.at(currentEffect)->setActive(false);
}

// ---- turning ----

void CardSymbol::flip(float seconds, const engine::Callback<>& onEdge) {
  // seconds covers the first half alone: with 1.9 the whole turn takes 2.0.
  AddTween(object(), TweenScale(0, 1, 1, seconds).EndEvent(onEdge).Next(TweenScale(1, 1, 1, 0.1f)));
}

void CardSymbol::FlipToBack(bool isChangeColor) {
  if (isChangeColor) get<engine::Image>()->color = {};
  flip(0.1f, {this, [this] {
                showBack(true);
                HideSymbol();
              }});
}

void CardSymbol::FlipToFront(float seconds) {
  flip(seconds, {this, [this] {
                   showBack(false);
                   showFace(true);
                 }});
}

void CardSymbol::FlipToFreeWild() {
  flip(0.1f, {this, [this] { showBack(false); }});
}

static const engine::Class<CardSymbol, BaseSymbol> declared("CardSymbol", [](auto& c) {
  c.field("Effect", &CardSymbol::Effect);
});

}  // namespace tessarine

/*
 * Shows one jackpot board at a time and swaps its name for the winner's word after a delay. Index
 * picks the same place in four parallel lists, which must therefore match in length and order.
 */
#include "machines/S037/S037BoardEffect.h"

#include "engine/Animation.h"
#include "engine/Class.h"

#include "shell/Tween.h"
#include "slot/Pieces.h"

namespace tessarine {

void S037BoardEffect::Show(int board) {
  const auto place = [](int index) { return static_cast<std::size_t>(index); };
  setShown(arr_Obj.at(place(Index)), false);
  // An index out of range only hides the old board. Index keeps its value, so SetJackpot can still
  // restore that board's name.
  if (board < 0 || place(board) >= arr_Obj.size()) return;
  Index = board;
  arr_Obj[place(Index)]->setActive(true);
  flash(true);
  AddTween(object(), TweenDelay(2.2f).EndEvent({this, &S037BoardEffect::SetJackpotWinner}));
}

void S037BoardEffect::flash(bool on) {
  const auto& name = arr_Jackpot.at(Index);
  // A name without a clip player is left alone.
  if (const auto colours = name->get<engine::ClipPlayer>()) colours->setEnabled(on);
}

void S037BoardEffect::SetJackpot() {
  const auto place = static_cast<std::size_t>(Index);
  // The clip is stopped before the colour is set, so that it can't go on changing it.
  flash(false);
  arr_Jackpot.at(place)->color = arr_fontColor.at(place);
  arr_Jackpot[place]->setActive(true);
  arr_JackpotWinner.at(place)->setActive(false);
}

void S037BoardEffect::SetJackpotWinner() {
  const auto place = static_cast<std::size_t>(Index);
  arr_Jackpot.at(place)->setActive(false);
  arr_JackpotWinner.at(place)->setActive(true);
}

static const engine::Class<S037BoardEffect> declared("S037BoardEffect", [](auto& c) {
  c.field("arr_Obj", &S037BoardEffect::arr_Obj);
  c.field("arr_Jackpot", &S037BoardEffect::arr_Jackpot);
  c.field("arr_JackpotWinner", &S037BoardEffect::arr_JackpotWinner);
  c.field("arr_fontColor", &S037BoardEffect::arr_fontColor);
});

}  // namespace tessarine

/*
 * Keeps the tally of gold buffaloes and the animal that joined last, and works out from both how
 * many are missing for the next one. InitFreeGameSymbol comes first in a run of free games.
 * AddGoldBuffaloCount raises the tally but lets no animal join: the caller does that through the
 * FreeSymbol methods, which meet in join(). The clip started there calls OnChangeSymbol and
 * EndEvent, which hand control back through the stored callbacks.
 */
#include "machines/S057/S057UiAnimator_FreeGame.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S057/S057Count.h"

namespace tessarine {
namespace {

// By the animal that joined last: what the next one needs, and the clip in which it came itself.
struct Animal {
  int needed;
  const char* clip;
};
// The rows follow the order of FreeAniType, whose value is the index. No animal comes after Deer,
// so its row repeats 15.
constexpr std::array<Animal, 5> animals{
    {{4, ""}, {7, "S057_Free_2"}, {13, "S057_Free_3"}, {15, "S057_Free_4"}, {15, "S057_Free_5"}}};

const Animal& of(S057UiAnimator_FreeGame::FreeAniType animal) {
  return animals.at(static_cast<std::size_t>(animal));
}

}  // namespace

int S057UiAnimator_FreeGame::needed(FreeAniType last) {
  return of(last).needed;
}

void S057UiAnimator_FreeGame::InitFreeGameSymbol() {
  aniType = FreeAniType::None;
  EventChangeSymbol = {};
  if (aniBuffalo) aniBuffalo->stop();
  nTotalCount = 0;
  write(totalGoldBuffaloCount, 0);
  // aniType is None again by now, so this shows 4.
  write(remainGoldBuffalCount, needed(aniType));
}

void S057UiAnimator_FreeGame::AddGoldBuffaloCount() {
  writeAnew(totalGoldBuffaloCount, ++nTotalCount);
  UpdateSymbolCount();
  if (aniBuffalo) aniBuffalo->play();
}

void S057UiAnimator_FreeGame::UpdateSymbolCount() {
  // With Egale last and 5 counted, 7 - 5 = 2 are missing; a tally past the goal shows 0.
  writeAnew(remainGoldBuffalCount, std::max(0, needed(aniType) - nTotalCount));
}

// ---- an animal joins the herd ----

void S057UiAnimator_FreeGame::FreeSymbolEgale(engine::Callback<> change, engine::Callback<> end) {
  join(FreeAniType::Egale, std::move(change), std::move(end));
}
void S057UiAnimator_FreeGame::FreeSymbolCougar(engine::Callback<> change, engine::Callback<> end) {
  join(FreeAniType::Cougar, std::move(change), std::move(end));
}
void S057UiAnimator_FreeGame::FreeSymbolWolf(engine::Callback<> change, engine::Callback<> end) {
  join(FreeAniType::Wolf, std::move(change), std::move(end));
}
void S057UiAnimator_FreeGame::FreeSymbolDeer(engine::Callback<> change, engine::Callback<> end) {
  join(FreeAniType::Deer, std::move(change), std::move(end));
}

void S057UiAnimator_FreeGame::join(FreeAniType animal, engine::Callback<> change, engine::Callback<> end) {
  // An animal that has joined already, or stands before the last one, is passed over, and its
  // callbacks are dropped without a call.
  if (animal <= aniType) return;
  aniType = animal;
  if (!EventChangeSymbol) EventChangeSymbol = std::move(change);
  if (!EventEnd) EventEnd = std::move(end);
  if (ani_mode) ani_mode->play(of(animal).clip);
  playSound("11_SYMBOL_CHANGE_BUFFALO.ogg");
}

void S057UiAnimator_FreeGame::OnChangeSymbol() {
  engine::runOnce(EventChangeSymbol);
}

void S057UiAnimator_FreeGame::EndEvent() {
  // join() has moved aniType on, so this shows the new goal: with 4 counted, the end of Egale's
  // clip turns 0 into 7 - 4 = 3.
  UpdateSymbolCount();
  engine::runOnce(EventEnd);
}

static const engine::Class<S057UiAnimator_FreeGame> declared("S057UiAnimator_FreeGame", [](auto& c) {
  c.field("ani_mode", &S057UiAnimator_FreeGame::ani_mode);
  c.field("totalGoldBuffaloCount", &S057UiAnimator_FreeGame::totalGoldBuffaloCount);
  c.field("remainGoldBuffalCount", &S057UiAnimator_FreeGame::remainGoldBuffalCount);
  c.field("aniBuffalo", &S057UiAnimator_FreeGame::aniBuffalo);
  c.method("OnChangeSymbol", &S057UiAnimator_FreeGame::OnChangeSymbol);
  c.method("EndEvent", &S057UiAnimator_FreeGame::EndEvent);
});

}  // namespace tessarine

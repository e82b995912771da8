/*
 * Runs the choice of one of three characters and reports it through the callback given to Init().
 * The choice is open while isSelect is true: a click, or the clock in step(), closes it, and
 * Show() with None opens it again. What the characters grant is laid out after the choice, round
 * the number of free games in the first SpinInfo, so the place that is chosen doesn't change what
 * is won.
 */
#include "machines/S003/S003FreeGames.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UISpriteNumber.h"

namespace tessarine {

S003FreeGames::S003FreeGames()
    : Look({{State::None, {}, ClearsAll},
            {State::Left, on("IsChooseLeft")},
            {State::Center, on("IsChooseCenter")},
            {State::Right, on("IsChooseRight")},
            {State::End, on("IsEndFreeGames")}}) {}

void S003FreeGames::Show(StateValue state) {
  Look::Show(state);
  if (state == State::None) isSelect = true;
}

void S003FreeGames::step() {
  if (!isSelect || object().getInParents<Slot>()->JackpotWheel) return;
  // The clock stands still while JackpotWheel is set, as clicks are refused then, too. When time
  // is up the choice takes the same way as a click on place 0.
  timer += engine::Clock::delta();
  if (timer >= Maxtimer) OnClickDevilButton(0);
}

// place must be 0 to 2, since it indexes states directly. isSelect goes false before anything is
// shown, so that a second click returns at the guard and chosen() isn't called twice for one
// choice.
void S003FreeGames::OnClickDevilButton(int place) {
  if (!isSelect || object().getInParents<Slot>()->JackpotWheel) return;
  isLoop = isSelect = false;
  timer = 0;
  const std::array<int, 3> granted = SelectDevilCharacter(place);
  for (int i = 0; i < 3; ++i) {
    const auto at = static_cast<std::size_t>(i);
    arrSpriteRenderer.at(at)->picture = arrSprites.at(granted[at]);
    arrCharacter.at(at)->play(i == place ? "Grant" : "Lose");
  }
  constexpr State states[] = {State::Left, State::Center, State::Right};
  Show(states[place]);
  chosen();
}

std::array<int, 3> S003FreeGames::SelectDevilCharacter(int place) const {
  // Turns the count into an index of arrSprites: 3 gives 4 / 3 - 1 = 0, 6 gives 1 and 9 gives 2.
  // Other counts are clamped, so 12 gives 3 and becomes 2.
  const int won = std::clamp((DataManager::Instance().GetFirstSpinInfo().FreeGameCount + 1) / 3 - 1, 0, 2);
  std::vector<int> others{0, 1, 2};
  std::erase(others, won);
  engine::Random::shuffle(others);
  // The won index goes in at the chosen place among the two shuffled others: with won 1 and place
  // 2, {2, 0} becomes {2, 0, 1}.
  others.insert(others.begin() + place, won);
  return {others[0], others[1], others[2]};
}

// ---- for the panel's clips ----

void S003FreeGames::OnStartSound() {
  playSound("se_bonustext01");
  isLoop = isSelect;
}

void S003FreeGames::OnEndSound() {
  playSound("se_bonustext02");
}

void S003FreeGames::OnSelectLooping() {
  // Taking the flag back at once keeps a clip that calls this repeatedly from starting the sound
  // again.
  if (std::exchange(isLoop, false)) SoundManager::Instance().Play("se_bonusbg", 0.7f, true);
}

void S003FreeGames::OnNonePickNumber() {
  playSound("se_npick");
}

void S003FreeGames::OnShowEnd() {
  playSound("se_conout");
  for (const auto& character : arrCharacter) character->play("Cheer");
  if (ani_multiply && myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames()) {
    ani_multiply->play("Reward_Multiply_x2");
  }
}

void S003FreeGames::OnChange() {
  playSound("se_fire");
}

void S003FreeGames::DisableMultiText() {
  for (const auto& text : arr_MultiText) text->setActive(false);
}

void S003FreeGames::EnableMultiText(int index) {
  arr_MultiText.at(index)->setActive(true);
}

static const engine::Class<S003FreeGames, Look> declared("S003FreeGames", [](auto& c) {
  c.field("arrCharacter", &S003FreeGames::arrCharacter);
  c.field("arrSpriteRenderer", &S003FreeGames::arrSpriteRenderer);
  c.field("arrSprites", &S003FreeGames::arrSprites);
  c.field("arr_MultiText", &S003FreeGames::arr_MultiText);
  c.field("uiSpriteNumber", &S003FreeGames::uiSpriteNumber);
  c.field("ani_multiply", &S003FreeGames::ani_multiply);
  c.field("Maxtimer", &S003FreeGames::Maxtimer);
  c.method("OnClickDevilButton", &S003FreeGames::OnClickDevilButton);
  c.method("OnStartSound", &S003FreeGames::OnStartSound);
  c.method("OnEndSound", &S003FreeGames::OnEndSound);
  c.method("OnSelectLooping", &S003FreeGames::OnSelectLooping);
  c.method("OnNonePickNumber", &S003FreeGames::OnNonePickNumber);
  c.method("OnShowEnd", &S003FreeGames::OnShowEnd);
  c.method("OnChange", &S003FreeGames::OnChange);
  c.method("DisableMultiText", &S003FreeGames::DisableMultiText);
  c.method("EnableMultiText", &S003FreeGames::EnableMultiText);
});

}  // namespace tessarine

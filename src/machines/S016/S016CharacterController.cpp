/*
 * Shows one baby at a time in a place and switches what it carries, shouts and plays. Index says
 * who is here, and the other methods act on that baby or do nothing in an empty place. What hangs
 * on a baby must therefore be taken off before HideCharacter() or SetIndex() puts another in its
 * stead.
 */
#include "machines/S016/S016CharacterController.h"

#include <array>

#include "engine/Animation.h"
#include "engine/Class.h"

namespace tessarine {

engine::Ref<engine::Object> S016CharacterController::baby() const {
  return Index < 0 ? nullptr : arr_Characters.at(Index);
}

void S016CharacterController::show(const std::string& part, bool shown) const {
  const auto here = baby();
  const auto found = here ? here->find(part) : nullptr;
  if (found) found->setActive(shown);
}

void S016CharacterController::SetIndex(int index) {
  // The same baby again is left alone, so its running clip isn't cut short.
  if (index == Index) return;
  // Read before HideCharacter(), which sets Index to -1 and would make every place look empty.
  const bool takesOver = Index >= 0;
  HideCharacter();
  Index = index;
  // The index has to name one of arr_Characters; to empty a place there is HideCharacter().
  baby()->setActive(true);
  if (takesOver) CharacterAnimationPlay(States::Idle);  // only into an empty place one comes by a leap
}

void S016CharacterController::HideCharacter() {
  if (const auto here = baby()) here->setActive(false);
  Index = -1;
}

void S016CharacterController::SetCharacterMultiplier(int multi) {
  // The old picture goes first, while Multiplier still names it; otherwise two numbers could show
  // at once.
  HideCharacterMultiplier();
  Multiplier = multi;
  show("multiple/" + std::to_string(multi), true);
}

void S016CharacterController::HideCharacterMultiplier() {
  if (Multiplier != -1) show("multiple/" + std::to_string(Multiplier), false);
  Multiplier = -1;
}

void S016CharacterController::SetCharacterText(bool win) {
  const auto here = baby();
  if (!here) return;
  // Child 2 is the shout for a win and child 3 the one for a loss. "Yeah" itself isn't switched on
  // here, though HideCharacterText() switches it off.
  here->find("Yeah")->child(win ? 2 : 3)->setActive(true);
  here->get<engine::Animator>()->setBool("IsLost", !win);
}

void S016CharacterController::HideCharacterText() {
  const auto here = baby();
  if (!here) return;
  const auto yeah = here->find("Yeah");
  yeah->child(2)->setActive(false);
  yeah->child(3)->setActive(false);
  yeah->setActive(false);
  here->get<engine::Animator>()->setBool("IsLost", false);
}

void S016CharacterController::SetCharacterWild(bool active) {
  show("Wild", active);
}

void S016CharacterController::CharacterInfoReset() {
  const auto here = baby();
  if (!here) return;
  HideCharacterText();
  here->setPosition({});
  here->setAngle(0);
}

void S016CharacterController::CharacterAnimationPlay(States state) {
  static constexpr std::array clips{"",      "_Idle",  "_Shake",      "_Shake2",    "_Shake3",
                                    "_Move", "_Move2", "_ResultIdle", "_ResultMove"};
  const auto here = baby();
  if (!here) return;
  const auto clip = static_cast<std::size_t>(state);
  const auto animator = here->get<engine::Animator>();
  animator->setEnabled(state != States::None);
  // The clip's name is the baby's plus an ending: Shake on a baby named "A" gives "A_Shake". A
  // number past the table, such as 9, gives the bare name, which is the cheer.
  if (state != States::None) animator->play(here->name() + (clip < clips.size() ? clips[clip] : ""));
}

static const engine::Class<S016CharacterController> declared("S016CharacterController", [](auto& c) {
  c.field("arr_Characters", &S016CharacterController::arr_Characters);
});

}  // namespace tessarine

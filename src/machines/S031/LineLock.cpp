/*
 * Shows how many eggs a row still needs and opens it at OpenCount. SetText() takes the running
 * count, not the newly landed eggs, and Init() bars the row again.
 */
#include "machines/S031/LineLock.h"

#include <utility>

#include "engine/Class.h"

namespace tessarine {

void LineLock::Init() {
  oldnum_ = SaveSymbol = 0;
  ani->setBool("Unlock", false);
}

int LineLock::SetText(int eggs) {
  const int needed = OpenCount - eggs;
  if (needed > 0) {
    // The count is stored even if it fell, but the label changes only when it grew.
    if (eggs > std::exchange(oldnum_, eggs)) {
      numText->set(std::to_string(needed));
      Egg->setActive(needed == 1);
      Eggs->setActive(needed > 1);
      textani->setTrigger("changed");
    }
    return 0;
  }
  numText->set({});
  ani->setBool("Unlock", true);
  // Waiting eggs are handed over once; later calls give 0 unless more were saved.
  return std::exchange(SaveSymbol, 0);
}

static const engine::Class<LineLock> declared("LineLock", [](auto& c) {
  c.field("OpenCount", &LineLock::OpenCount);
  c.field("ani", &LineLock::ani);
  c.field("textani", &LineLock::textani);
  c.field("numText", &LineLock::numText);
  c.field("Egg", &LineLock::Egg);
  c.field("Eggs", &LineLock::Eggs);
});

}  // namespace tessarine

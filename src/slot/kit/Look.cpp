/*
 * Turns a state into acts on up to two animators by way of a table: Show() finds the row, clears
 * old flags if the row or the table's default says so, then plays its acts, while Hide() and
 * HideAll() take back flags alone.
 */
#include "slot/kit/Look.h"

#include <algorithm>

#include "engine/Class.h"

namespace tessarine {

const Look::Row* Look::row(StateValue state) const {
  // The first match wins, so an earlier row overrides a later one for the same state.
  const auto found =
      std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.state == state; });
  return found == rows.end() ? nullptr : &*found;
}

engine::Object& Look::pictureOf(const Act& act) const {
  const auto& animator = act.animator == 0 ? animator1 : animator2;
  // An act whose animator isn't set plays on the look's own object.
  return animator ? animator->object() : object();
}

void Look::Show(StateValue state) {
  const Row* row = this->row(state);
  if (!row || (ignoresRepeated && state == shownState)) return;
  shownState = state;
  // Clearing must come before the acts, or the flags this row sets would be lost at once.
  if (row->clears.value_or(usually) == ClearsAll) HideAll();
  for (const Act& act : row->acts) act.play(pictureOf(act));
}

void Look::Hide(StateValue state) {
  const Row* row = this->row(state);
  if (!row) return;
  for (const Act& act : row->acts) {
    if (act.kind == Act::Kind::On) off(act.name).play(pictureOf(act));
  }
}

// A flag is written only when it is set: each write counts as news to the animator.
void Look::HideAll() {
  for (const Row& row : rows) {
    for (const Act& act : row.acts) {
      if (act.kind != Act::Kind::On) continue;
      engine::Object& picture = pictureOf(act);
      const auto animator = picture.get<engine::Animator>();
      if (animator && animator->getBool(act.name)) animator->setBool(act.name, false);
    }
  }
}

static const engine::Class<Look> declared("Look", [](auto& c) {
  c.field("animator", &Look::animator1);
  c.field("animator1", &Look::animator1);
  c.field("animator2", &Look::animator2);
});

}  // namespace tessarine

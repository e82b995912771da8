#include "slot/kit/Look.h"

#include <algorithm>

#include "engine/Class.h"

namespace tessarine {

const Look::Row* Look::row(StateValue state) const {
  const auto found =
      std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.state == state; });
  return found == rows.end() ? nullptr : &*found;
}

const engine::Ref<engine::Animator>& Look::animatorOf(const Row& row) const {
  return row.animator == 0 ? animator1 : animator2;
}

void Look::Show(StateValue state) {
  const Row* row = this->row(state);
  if (!row) return;
  if (row->clears == ClearsAll) HideAll();
  if (row->flag) animatorOf(*row)->setBool(row->flag, true);
}

void Look::Hide(StateValue state) {
  const Row* row = this->row(state);
  if (row && row->flag) animatorOf(*row)->setBool(row->flag, false);
}

// A flag is written only when it is set: each write counts as news to the animator.
void Look::HideAll() {
  for (const Row& row : rows) {
    if (row.flag && animatorOf(row)->getBool(row.flag)) animatorOf(row)->setBool(row.flag, false);
  }
}

static const engine::Class<Look> declared("Look", [](auto& c) {
  c.field("animator", &Look::animator1);
  c.field("animator1", &Look::animator1);
  c.field("animator2", &Look::animator2);
});

}  // namespace tessarine

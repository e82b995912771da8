/*
 * Shows the pay table one page at a time and restores the reels when it closes. It finds them
 * through the static S054ReelMachine::slots, so their Init() must have run before.
 */
#include "machines/S054/S054UIPaytable.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S054/S054.h"
#include "machines/S054/S054ReelMachine.h"
#include "slot/ReelSetInfo.h"
#include "slot/UIWideButton.h"

namespace tessarine {
namespace {

void click() {
  SoundManager::Instance().PlayLocal("se_button", false);
}

}  // namespace

void S054UIPaytable::ShowPaytable() {
  setActive(true);
  pageIndex = 0;
  turn(0);
}

void S054UIPaytable::turn(int pages) {
  const int count = static_cast<int>(arrPage.size());
  // Adding count keeps a step back from going negative: with 4 pages, page 0 goes to (0 - 1 + 4) %
  // 4 = 3. There must be at least one page.
  pageIndex = (pageIndex + pages + count) % count;
  for (int i = 0; i < count; ++i) arrPage[i]->setActive(i == pageIndex);
}

void S054UIPaytable::OnClickPrevButton() {
  click();
  turn(-1);
}

void S054UIPaytable::OnClickNextButton() {
  click();
  turn(1);
}

void S054UIPaytable::OnClickBackButton() {
  click();
  S054ReelMachine& set = S054ReelMachine::slots->reels();
  set.PayLinePoolActive(true);
  // PayLinePoolActive() has just cleared the lines, so this comes after it and starts them again
  // if the last spin won any.
  if (!set.reelSetInfo->winLineList.empty()) set.ChangeState(S054ReelMachine::States::WinLine);
  S054ReelMachine::slots->uiButton->get<UIWideButton>()->SetarrSpinButton(true);
  setActive(false);
}

static const engine::Class<S054UIPaytable> declared("S054UIPaytable", [](auto& c) {
  c.field("arrPage", &S054UIPaytable::arrPage);
  c.method("OnClickPrevButton", &S054UIPaytable::OnClickPrevButton);
  c.method("OnClickNextButton", &S054UIPaytable::OnClickNextButton);
  c.method("OnClickBackButton", &S054UIPaytable::OnClickBackButton);
});

}  // namespace tessarine

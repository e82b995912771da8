/*
 * Places the booster badge in the current machine and keeps its count up to date. Init finds the
 * badge and its possible places, and Add2xBooster moves it to the machine's place and sets
 * s_bInGameAdd. Show2xBooster refuses to show anything without that flag, until Remove2xBooster
 * clears it again. Whether the badge shows is read from the active state of o2xBoosterParent.
 */
#include "slot/ProcInGame2xBooster.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "shell/Tween.h"

namespace tessarine {

// The children of the parent are the badge itself, named "Booster_UI", and the places, which are
// later found by name. Both badge and parent start hidden.
void ProcInGame2xBooster::Init() {
  o2xBoosterParent = info_obj::pn_slot->find("Booster_UI_Position");
  listPos->clear();
  for (int i = 0; i < o2xBoosterParent->childCount(); ++i) {
    const auto child = o2xBoosterParent->child(i);
    if (child->name() != "Booster_UI") {
      listPos->push_back(child);
      continue;
    }
    oBoosterUI = child;
    oBoosterUICount = child->find("BoosterCount")->get<engine::Text>();
    child->setActive(false);
  }
  o2xBoosterParent->setActive(false);
}

void ProcInGame2xBooster::Add2xBooster() {
  const int machine = myInfo().SlotIndex;
  if (Def::IsPokerTable(machine)) {
    Hide2xBooster();
    return;
  }
  // Machine 7 looks for a place named "S007".
  const std::string code = fmt::format("S{:03}", machine);
  const auto place = std::find_if(listPos->begin(), listPos->end(),
                                  [&](const auto& place) { return place->name() == code; });
  // Without a place of its own the badge stays where it last was, and may still be shown.
  if (place != listPos->end()) {
    oBoosterUI->setParent(place->get());
    oBoosterUI->setPosition({0, 0, 0});
  } else {
    Debug::Log("Show2xBooster Location not found :  " + code);
  }
  // Must be set before Show2xBooster, which returns at once without it.
  s_bInGameAdd = true;
  if (machine != 56 && machine != 57) Show2xBooster();  // those two show it themselves
}

// Does nothing while the badge is up, so a new count has to go through Update2xBooster.
void ProcInGame2xBooster::Show2xBooster() {
  if (!o2xBoosterParent || o2xBoosterParent->active() || !s_bInGameAdd) return;
  const int count = myInfo().item_2xbooster_count();
  const int machine = myInfo().SlotIndex;
  if (count < 1 || machine == 900 || Def::IsPokerTable(machine)) return;
  // The parent goes active before UpdateMoneyAni, which skips its animation while the parent is
  // hidden.
  o2xBoosterParent->setActive(true);
  oBoosterUI->setActive(true);
  UpdateMoneyAni(count);
}

void ProcInGame2xBooster::Hide2xBooster() {
  if (o2xBoosterParent) o2xBoosterParent->setActive(false);
}

void ProcInGame2xBooster::Remove2xBooster() {
  Hide2xBooster();
  s_bInGameAdd = false;
}

// A badge that is up gets its new count, or is hidden at 0. One that was hidden for lack of spins
// can come back through Show2xBooster.
void ProcInGame2xBooster::Shop2XBoosterUpdate() {
  if (!o2xBoosterParent) return;
  if (o2xBoosterParent->active() || !s_bInGameAdd) {
    Update2xBooster();
  } else {
    Show2xBooster();
  }
}

void ProcInGame2xBooster::Update2xBooster() {
  if (!oBoosterUI) return;
  const int count = myInfo().item_2xbooster_count();
  if (count < 1) {
    Hide2xBooster();
  } else {
    UpdateMoneyAni(count);
  }
}

// Writes "1 spin" or "2 spins", then swells the text to 1.25 and back to full size.
void ProcInGame2xBooster::UpdateMoneyAni(int nSpinCount) {
  oBoosterUICount->set(Util::AddComma(nSpinCount) + (nSpinCount < 2 ? " spin" : " spins"));
  if (!o2xBoosterParent->active()) return;
  AddTween(oBoosterUICount->object(), TweenScale(1.25f, 1.25f, 1, 0.2f).Next(TweenScale(1, 1, 1, 0.1f)));
}

}  // namespace tessarine

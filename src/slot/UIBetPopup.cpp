/*
 * Fills a popup with one button per bet and passes the pick to the slot. Initialize must come
 * before any click: it stores the slot, removes the rows of the last use and copies the templates
 * from the highest bet down. Rows thus run against the order of betList, and mark converts between
 * the two. While the popup is shown, the machine's own components are disabled.
 */
#include "slot/UIBetPopup.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "shell/GUIManager.h"
#include "slot/Pieces.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// The bet counts per pay line: 100 on 20 lines costs 2000, or 6000 on machine 3. On machine 57 the
// bet is the whole cost.
std::uint64_t spinCost(std::uint64_t bet) {
  const int machine = myInfo().SlotIndex;
  if (machine == 57) return bet;
  return bet * static_cast<std::uint64_t>(slotInfo().PayLines) * (machine == 3 ? 3 : 1);
}

// A part that is laid out anew only when it is shown again.
void place(engine::Object& popup, const char* part, float y, float height) {
  const auto object = popup.find(part);
  if (!object) return;
  object->setActive(false);
  object->setPosition({0, y, 0});
  if (height > 0) object->setSize({object->size().x, height});
  object->setActive(true);
}

template <class List>
void destroyAll(List& list, engine::Object& (*objectOf)(const typename List::value_type&)) {
  for (const auto& entry : list) {
    if (!entry) continue;
    objectOf(entry).setActive(false);
    objectOf(entry).destroy();
  }
  list.clear();
}

}  // namespace

void UIBetPopup::created() {
  Content = find("Buttons/Content");
}

void UIBetPopup::started() {
  if (const auto back = partOf<engine::Button>(object(), "Back")) {
    back->add([] { GUIManager::Instance().HideGUI(); });
  }
}

// What the machine would draw over this list goes out of the way.
void UIBetPopup::shown() {
  if (const auto machine = info_obj::GetGoSlot()) machine->BetDisbleComponent();
}

void UIBetPopup::hidden() {
  if (const auto machine = info_obj::GetGoSlot()) machine->BetEnableComponent();
}

void UIBetPopup::Initialize(Slot& slot, engine::Vec3 position) {
  object().setPosition(position);
  this->slot = &slot;
  destroyAll(
      ButtonList,
      +[](const engine::Ref<engine::Button>& button) -> engine::Object& { return button->object(); });
  destroyAll(
      LockTagList, +[](const engine::Ref<engine::Object>& tag) -> engine::Object& { return *tag; });

  const SlotInfo& info = slotInfo();
  // The shorter list sets the count, so neither is read past its end.
  const int bets = static_cast<int>(std::min(info.betList.size(), info.betLevelLimit.size()));
  float height = 0;
  int lastTag = 9999;
  for (int i = bets - 1; i >= 0; --i) {
    const auto at = static_cast<std::size_t>(i);
    const std::uint64_t bet = info.betList[at];
    const int level = info.betLevelLimit[at];
    const auto made = spawn(bet_Button->object(), Content.get(), std::to_string(i));
    const auto button = made->get<engine::Button>();
    const auto amount = made->getInChildren<engine::Text>();
    amount->set(Util::ShortFormatNumber(bet, 15));
    button->add({this, [this, i] { OnClickButton(i); }});
    ButtonList.push_back(button);
    height += 75;
    if (myInfo().Level >= level) {
      // Too few chips only change the colour of the amount; the button still works. Only the level
      // locks a bet.
      if (myInfo().Chip() < spinCost(bet)) amount->color = ProcUtil::HexToColor("974707FF");
      continue;
    }
    button->interactable = false;
    setShown(made->find("BG"), true);
    // One tag follows the lowest bet of each locked level. At player level 3 with limits 1, 5, 5,
    // 9, the 9 gets a tag, the upper 5 none as its neighbour is also 5, and the lower 5 gets one.
    // The height is then 4 * 75 + 2 * 60 = 420.
    if (level < lastTag && (i == 0 || level != info.betLevelLimit[at - 1])) {
      const auto tag = spawn(*bet_LockTag, Content.get());
      partOf<engine::Text>(*tag, "Text")->set(fmt::format("Level{}", level));
      LockTagList.push_back(tag);
      lastTag = level;
      height += 60;
    }
  }
  Content->setSize({400, height});

  mark(oldIndex, false);
  mark(info.BetIndex, true);

  const float row = ButtonList.empty() ? 0 : ButtonList.front()->object().size().y;
  // From bet 9 on, the list shifts by one row per bet. With rows 73.5 high, bet 11 gives 265 - 2 *
  // 75 = 115.
  Content->setY(info.BetIndex >= 9 ? 265 - static_cast<float>(info.BetIndex - 9) * (row + 1.5f) : 440);
  object().setSize({object().size().x, 850});
  place(object(), "Buttons", 385, 760);
  place(object(), "Title", 807, 0);
}

void UIBetPopup::mark(int betIndex, bool current) {
  // With 10 rows, bet 9 is at place 0 and bet 0 at place 9. An index of -1 would give place 10,
  // past the end, and a bet beyond this list a negative place; both are ignored.
  const int place = IndexRevision(betIndex);
  if (betIndex < 0 || place < 0) return;
  setShown(ButtonList[place]->find("Focus"), current);
}

void UIBetPopup::OnClickButton(int index) {
  Debug::LogFormat("UIBetPopup.OnClickButton():: {}", index);
  ProcUtil::PlayButtonSound();
  // The old focus goes before ChangeBetting, while BetIndex still names the former bet.
  mark(slotInfo().BetIndex, false);
  mark(index, true);
  slot->ChangeBetting(index);
  oldIndex = index;
  GUIManager::Instance().HideBetPopup();
}

static const engine::Class<UIBetPopup> declared("UIBetPopup", [](auto& c) {
  c.field("bet_Button", &UIBetPopup::bet_Button);
  c.field("bet_LockTag", &UIBetPopup::bet_LockTag);
});

}  // namespace tessarine

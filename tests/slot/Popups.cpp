/*
 * Tests the bet list and the pay table popup on the staged main scene, with a machine placed in
 * it. The fixture stages the scene first, because the machine is hung under a panel that belongs
 * to it, and then registers the machine as the current one. The tests open a popup through
 * GUIManager, let some time run, and read or click its widgets as a player would.
 */
#include <gmock/gmock.h>

#include "engine/Ui.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/info_obj.h"
#include "shell/GUIManager.h"
#include "shell/ScrollRectSnap.h"
#include "slot/Machine.h"
#include "slot/SlotInfo.h"
#include "slot/SlotList.h"
#include "slot/UIBetPopup.h"
#include "slot/UIPayTable.h"

namespace tessarine {
namespace {

using testing::ElementsAre;

class Chooser : public Slot {
 public:
  void ChangeBetting(int index) override { chosen = index; }
  int chosen = -1;
};

// The popups of the main scene, over a machine.
class MachinePopups : public testing::Test {
 protected:
  MachinePopups() {
    game.stage();
    slot = make<Chooser>("machine", *info_obj::pn_slot);
    // The global handle has to name this machine before a popup is opened over it.
    info_obj::goSlot = engine::Ref<engine::Object>(&slot->object());
  }
  Game game;
  engine::Ref<Chooser> slot;
};

TEST_F(MachinePopups, BetListNamesTheLevelThatUnlocksABet) {
  slotInfo().betList = {100, 200, 500, 1000};
  slotInfo().betLevelLimit = {1, 1, 5, 10};
  slotInfo().PayLines = 20;
  myInfo().Level = 6;
  myInfo().Chip(5000);
  UIBetPopup& list = *GUIManager::Instance().uiBetPopup;
  // A remembered index past the end of the four bets must not break the opening.
  list.oldIndex = 9;  // picked on a machine with more bets
  GUIManager::Instance().BetPopup(*slot, {});

  std::vector<std::string> rows;
  for (const auto& child : list.Content->children()) {
    std::string row = child->getInChildren<engine::Text>()->text;
    const auto button = child->get<engine::Button>();
    if (button && !button->interactable) row += " locked";
    if (button && child->getInChildren<engine::Text>()->color != engine::Color{}) row += " too dear";
    rows.push_back(row);
  }
  // The dearest bet comes first. With 20 lines, 500 costs 10,000 and 200 costs 4,000 against a
  // balance of 5,000. The 1,000 would be too dear as well, but a locked row is not coloured; the
  // level row below it has no button.
  EXPECT_THAT(rows, ElementsAre("1,000 locked", "Level10", "500 too dear", "200", "100"));
  EXPECT_FLOAT_EQ(list.Content->size().y, 360);

  game.run(0.5f);
  list.ButtonList[2]->click();
  // Buttons count from the top of the list, bets from the cheapest: button 2 is the bet of 200,
  // which is index 1.
  EXPECT_EQ(slot->chosen, 1);
  game.run(1);
  EXPECT_FALSE(list.object().activeInScene());
}

TEST_F(MachinePopups, PayTableStandsAMachineWithoutPagesAndAShortCatalogue) {
  const std::vector<int> three{1, 1, 1};
  const std::vector<std::uint64_t> coins{1, 1, 1};
  DataManager::Instance().slotList->Set(three, three, three, three, {57, 900, 2}, three, three, coins, coins,
                                        coins, 0, three);
  myInfo().SlotIndex = 2;
  UIPayTable& table = *GUIManager::Instance().uiPayTable;
  const auto dots = [&] {
    std::vector<float> places;
    for (const auto& dot : table.dots) {
      if (dot->active()) places.push_back(dot->position().x);
    }
    return places;
  };
  GUIManager::Instance().ShowPayTablePopup(UIPayTable::MoreGames);
  game.run(0.5f);
  EXPECT_EQ(table.uiSlotList.size(), 1u);  // neither this machine nor the poker table
  EXPECT_THAT(dots(), ElementsAre(0));
  table.OnValueChanged();

  table.scrollRectSnap->SetScreens(4);
  table.OnClickPayTableButton();
  // The dots stand 30 apart and centred on 0, so the first of four lies at -1.5 * 30 = -45 and a
  // single one at 0.
  EXPECT_THAT(dots(), ElementsAre(-45, -15, 15, 45));
  table.OnClickNextButton();
  EXPECT_EQ(table.page, 1);
  GUIManager::Instance().HidePayTablePopup();
  // Hiding also forgets the tab.
  EXPECT_EQ(table.tab, UIPayTable::NoTab);
}

}  // namespace
}  // namespace tessarine

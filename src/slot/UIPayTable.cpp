/*
 * Fills a popup with two views, the pages of the current machine's pay table and a grid of tiles
 * for other machines. Set builds both and shows one of them; hidden throws away what Set made, so
 * each opening has to go through Set again. Both views share one row of dots. SetDots sizes it for
 * the view on show and works out offset, with which GetDotIndex turns a scroll position into a
 * dot.
 */
#include "slot/UIPayTable.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/AssetBundleManager.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/UISlot.h"
#include "shell/GUIManager.h"
#include "shell/ScrollRectSnap.h"
#include "slot/Pieces.h"
#include "slot/Slot.h"
#include "slot/SlotList.h"

namespace tessarine {
namespace {

constexpr int pokerTable = 900;  // its variants follow
constexpr int mostPages = 10;

void click() {
  ProcUtil::PlayButtonSound();
}

}  // namespace

void UIPayTable::created() {
  goTabNormal = find("InfoTab");
  backButton = partOf<engine::Button>(object(), "InfoButton/Button_Back");
  nextButton = partOf<engine::Button>(object(), "InfoButton/Button_Next");
}

// What the machine would draw over this popup goes out of the way.
void UIPayTable::shown() {
  if (const auto machine = info_obj::GetGoSlot()) machine->PayTableDisbleComponent();
}

void UIPayTable::hidden() {
  if (const auto machine = info_obj::GetGoSlot()) machine->PayTableEnableComponent();
  Clear();
  // Without this reset, ShowTab would take the same tab at the next opening for a repeat and
  // return before it set up the new pages.
  tab = NoTab;
  if (goPayTable) goPayTable->destroy();
  goPayTable = nullptr;
}

void UIPayTable::step() {
  if (ProcUtil::IsEscape()) OnClickBackToGameButton();
}

void UIPayTable::Set(int tab) {
  page = 0;
  const int machine = myInfo().SlotIndex;
  // A poker machine has its number in the asset's name, so machine 901 would ask for PayTable_901;
  // the rest share one name.
  const std::string name = Def::IsPokerTable(machine) ? fmt::format("PayTable_{}", machine) : "PayTable";
  if (const auto pages = AssetBundleManager::Instance().GetAsset<engine::Object>(name)) {
    goPayTable = spawn(*pages, &scrollRectSnap->object());
    scrollRectSnap->content = goPayTable;
    scrollRectSnap->SetScreens(goPayTable->childCount());
  } else {
    Debug::LogError("UIPayTable.Set():: the machine has no template " + name);
  }
  // This also runs when the template is missing, so the list of other machines is built either
  // way.
  CreateSlot(false);
  // It has to come last, because SetDots counts pages from the scroll area and from the content
  // width that CreateSlot sets.
  ShowTab(tab);
  setShown(goTabNormal, true);
}

// ---- other machines ----

void UIPayTable::Clear() {
  for (const auto& tile : uiSlotList) {
    if (tile) tile->destroy();
  }
  uiSlotList.clear();
}

void UIPayTable::CreateSlot(bool) {
  info_game::select_slot = -1;
  Clear();
  const SlotList& list = *DataManager::Instance().slotList;
  const int machines = static_cast<int>(list.m_listSlotInfo.size());
  const int current = myInfo().SlotIndex;
  // From a poker variant its kin come first, from everywhere else last.
  for (const bool poker : {Def::IsPokerTable(current), !Def::IsPokerTable(current)}) {
    for (int i = 0; i < machines; ++i) {
      const int machine = list.GetLobbySlotIndex(i), open = list.GetOpens(i);
      // Entries with open at 0 or -2 get no tile, nor do the current machine, number 99 and
      // numbers above 1000.
      if (open == 0 || open == -2 || machine == current || machine == 99 || machine > 1000) continue;
      // The pass for poker takes 901 to 1000 and the other pass takes numbers below 900. 900
      // itself is left out of both.
      if (machine == pokerTable || (machine > pokerTable) != poker) continue;
      const auto tile = spawn(*ProcUtil::GetLobbyObject("Slot1X1"), tfgrid.get());
      // The tile gets the place i in the list, not the machine's number.
      tile->get<UISlot>()->Init(*tfgrid, i, list.GetDisPlayY(i), 2, RunPath::MoreGame, false);
      uiSlotList.push_back(tile);
    }
  }
  // Rounded up, so that 7 tiles give (7 + 2) / 3 = 3 columns, which makes the content 3 * 220 + 20
  // = 680 wide.
  const int columns = (static_cast<int>(uiSlotList.size()) + 2) / 3;  // three rows
  if (const auto layout = tfgrid->get<engine::Layout>()) layout->columns = columns;
  tfContent->setSize({static_cast<float>(columns * 220 + 20), 950});
}

// ---- tabs and dots ----

void UIPayTable::ShowTab(int tab) {
  if (tab == this->tab) return;
  this->tab = tab;
  const bool others = tab == MoreGames;
  setShown(goMoreGame, others);
  // The list goes back to its start because SetDots lights the first dot for this tab.
  if (others) tfContent->setPosition({0, 0, 0});
  // Image 1 belongs to the more-games tab and gets the selected colour with it; the other images
  // get that colour with the pay table. With fewer than two colours nothing is recoloured.
  for (std::size_t i = 0; i < tabImages.size() && tabColors.size() > 1; ++i) {
    tabImages[i]->color = tabColors[(i == 1) == others ? 0 : 1];
  }
  scrollRectSnap->setActive(!others);
  backButton->setActive(!others);
  nextButton->setActive(!others);
  SetDots(tab);
}

void UIPayTable::SetDots(int tab) {
  if (tab == MoreGames) {
    const auto view = tfContent->parent();
    // Seven columns are 1560 wide; in a view of 700 that is 2.2 and so 2 dots. The lower limit
    // keeps one dot for short lists, and the inner max avoids a division by zero.
    pageCount =
        std::clamp(static_cast<int>(tfContent->size().x / std::max(view->size().x, 1.0f)), 1, mostPages);
  } else if (tab == PayTablePages) {
    pageCount = std::max(scrollRectSnap->screens, 1);
  }
  offset = 1 / static_cast<float>(std::max(pageCount, 1));
  // The pay table's page is kept while the other tab is open, so its dot lights again on the way
  // back.
  const int lit = tab == MoreGames ? 0 : page;
  for (int i = 0; i < static_cast<int>(dots.size()); ++i) {
    const auto& dot = dots[i];
    dot->setActive(i < pageCount);
    // Dots stand 30 apart and centred on 0: three pages give -30, 0 and 30.
    dot->setX(static_cast<float>(15 - pageCount * 15 + i * 30));
    light(i, i == lit);
  }
}

// An index without a dot is ignored, so callers may pass a page beyond the row.
void UIPayTable::light(int dot, bool on) {
  if (dot >= 0 && dot < static_cast<int>(dots.size())) {
    setShown(dots[dot]->find("Enable"), on);
  }
}

void UIPayTable::Paging(int page) {
  light(this->page, false);
  this->page = page;
  light(page, true);
}

int UIPayTable::GetDotIndex(float x) const {
  if (x <= 0) return 0;
  return std::min(static_cast<int>(x / offset), pageCount - 1);
}

// ---- controls ----

void UIPayTable::OnClickMoreGameButton() {
  click();
  ShowTab(MoreGames);
}

void UIPayTable::OnClickPayTableButton() {
  info_game::select_slot = -1;
  click();
  ShowTab(PayTablePages);
}

void UIPayTable::OnClickBackButton() {
  click();
  scrollRectSnap->SnapToPrevious();
  Paging(scrollRectSnap->CurrentScreen());
}

void UIPayTable::OnClickNextButton() {
  click();
  scrollRectSnap->SnapToNext();
  Paging(scrollRectSnap->CurrentScreen());
}

void UIPayTable::OnValueChanged() {
  const int page = GetDotIndex(tfContent->parent()->get<engine::ScrollView>()->position().x);
  // All dots are set here instead of calling Paging, which would overwrite the pay table's
  // remembered page.
  for (int i = 0; i < pageCount; ++i) light(i, i == page);
}

void UIPayTable::OnPayTableValueChanged() {
  Paging(GetDotIndex(scrollRectSnap->position().x));
}

void UIPayTable::OnClickBackToGameButton() {
  info_game::select_slot = -1;
  click();
  GUIManager::Instance().FadeInOut([] { GUIManager::Instance().HidePayTablePopup(); });
}

static const engine::Class<UIPayTable> declared("UIPayTable", [](auto& c) {
  c.field("tfContent", &UIPayTable::tfContent);
  c.field("tfgrid", &UIPayTable::tfgrid);
  c.field("scrollRectSnap", &UIPayTable::scrollRectSnap);
  c.field("tabImages", &UIPayTable::tabImages);
  c.field("tabColors", &UIPayTable::tabColors);
  c.field("goMoreGame", &UIPayTable::goMoreGame);
  c.field("dots", &UIPayTable::dots);
  c.method("OnClickMoreGameButton", &UIPayTable::OnClickMoreGameButton);
  c.method("OnClickPayTableButton", &UIPayTable::OnClickPayTableButton);
  c.method("OnClickBackButton", &UIPayTable::OnClickBackButton);
  c.method("OnClickNextButton", &UIPayTable::OnClickNextButton);
  c.method("OnValueChanged", &UIPayTable::OnValueChanged);
  c.method("OnPayTableValueChanged", &UIPayTable::OnPayTableValueChanged);
  c.method("OnClickBackToGameButton", &UIPayTable::OnClickBackToGameButton);
});

}  // namespace tessarine

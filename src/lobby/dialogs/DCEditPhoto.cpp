/*
 * Lets the player try out pictures and sends the confirmed one to the server. GetScrollViewCount
 * tells how many cells the list gets and ScrollViewPerfabSet fills one; a tap moves index,
 * preview() shows it, and OnSetPicture hands it to ProfileChange. InitThumbnail has to set index
 * before cells are filled, because the cell whose position equals index draws the ring.
 */
#include "lobby/dialogs/DCEditPhoto.h"

#include "engine/Class.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "lobby/UIMyInfo.h"
#include "lobby/dialogs/ProfileChange.h"
#include "shell/GUIManager.h"
#include "shell/UIDialog.h"

namespace tessarine {
namespace {

constexpr int highestLevel = 50;  // pictures from the first one above it on are not offered
constexpr int hiddenMachine = 3;

// The second part of an entry holds the level under "L"; position counts from 0 in the list's own
// order.
int levelOf(int position) {
  return ProcUtil::GetJson_int(GUIManager::Instance().thumbnailSortList.at(position).second.find("L"));
}

}  // namespace

void DCEditPhoto::Open() {
  // Read before ShowDialog, after which the content shown would be this dialog itself.
  const std::string back = GUIManager::Instance().uiDialog->GetContentName();
  GUIManager::Instance().ShowDialog<DCEditPhoto>()->SetPreContent(back);
}

// The machine is not drawn, but lives on.
void DCEditPhoto::InitThumbnail() {
  index = temp = myInfo().Thumbnail;
  thumbnail->picture = myInfo().MyFace;
  if (!*info_obj::goSlot || myInfo().SlotIndex != hiddenMachine) return;
  curtain_ = (*info_obj::goSlot)->add<engine::Canvas>();
  curtain_->on = false;
}

void DCEditPhoto::OnRemove() {
  // With its switched-off canvas gone the machine is drawn again. If none was hidden, curtain_ is
  // empty.
  if (curtain_) curtain_->destroy();
}

int DCEditPhoto::GetScrollViewCount() {
  const int all = static_cast<int>(GUIManager::Instance().thumbnailSortList.size());
  // Stops at the first level above 50, so the list has to rise by level: 1, 20, 50, 60 gives 3.
  int count = 0;
  while (count < all && levelOf(count) <= highestLevel) ++count;
  return count;
}

void DCEditPhoto::ScrollViewPerfabSet(engine::Object& cell, int position) {
  // The name is the key by which preview() finds the cell again.
  cell.setName(std::to_string(position));
  cell.get<engine::Image>()->picture = UIMyInfo::GetFace(position);
  cell.get<engine::Button>()->add({this, [this, position] { OnClickPicture(position); }});
  if (const int level = levelOf(position); myInfo().Level < level) {
    write(cell, "LockTag/Text(Level)", fmt::format("Level {}", level));
    cell.find("LockTag")->setActive(true);
  }
  // An earlier preview() may have found no cell for the choice, so the ring is placed once that
  // cell is here.
  if (position == index) preview();
}

void DCEditPhoto::OnClickPicture(int position) {
  temp = std::exchange(index, position);
  preview();
}

void DCEditPhoto::preview() {
  thumbnail->picture = UIMyInfo::GetFace(index);
  const auto cell = grid->find(std::to_string(index));
  chosen->setActive(static_cast<bool>(cell));
  if (cell) chosen->placeIn(cell);
}

void DCEditPhoto::OnSetPicture() {
  ProfileChange::Send(myInfo().NickName, index, {this, [this](bool isTaken) {
                                                   if (isTaken) return OnBackButton();
                                                   index = temp;
                                                   preview();
                                                 }});
}

static const engine::Class<DCEditPhoto, DialogContent> declared("DCEditPhoto", [](auto& c) {
  c.field("thumbnail", &DCEditPhoto::thumbnail);
  c.field("grid", &DCEditPhoto::grid);
  c.field("chosen", &DCEditPhoto::chosen);
  c.method("OnSetPicture", &DCEditPhoto::OnSetPicture);
});

}  // namespace tessarine

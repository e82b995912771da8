/*
 * Lets the player choose a poker table. Init leaves the choice closed and dresses the banners by
 * the machine list, Show plays it in, and a tap either enters a table through the lobby or closes
 * the choice. The popup's own object and m_oBackImg are switched separately, so opening and
 * leaving have to treat both.
 */
#include "poker/VideoPokerPopup.h"

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcUtil.h"
#include "shell/ModeLobby.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/SlotList.h"

namespace tessarine {
namespace {

constexpr int first = 901, tables = 8;
constexpr float closing = 0.2f;  // seconds
enum Open { Soon = 0, New = 2, Hot = 3 };

}  // namespace

void VideoPokerPopup::Init() {
  m_oBackImg->setActive(false);
  object().setActive(false);
  // A machine's list of other games leads to the tables, too.
  for (int table = 0; table < tables; ++table) ProcCacheImg::DownSlotLoadingImg(first + table);
  const SlotList& machines = *DataManager::Instance().slotList;
  for (int i = 0; i < static_cast<int>(machines.m_listSlotInfo.size()); ++i) {
    // Machine 903 becomes table 2. Numbers outside 901 to 908 fall outside 0 to 7 and are skipped,
    // and so is a machine with another open value, whose banner keeps its look.
    const int table = machines.GetLobbySlotIndex(i) - first, open = machines.GetOpens(i);
    if (table < 0 || table >= tables || (open != Soon && open != New && open != Hot)) continue;
    // m_arrBanner needs an entry for each table that gets here, or at throws.
    const cPokerBanner& banner = m_arrBanner.at(table);
    banner.oHot->setActive(open == Hot);
    banner.oNew->setActive(open == New);
    banner.Comming->setActive(open == Soon);
    banner.oBtn->setEnabled(open != Soon);
    const float light = open == Soon ? 120 / 255.0f : 1;
    banner.oBannerImg->color = {light, light, light, 1};
  }
}

void VideoPokerPopup::Show() {
  // onClose leaves a delayed hide on the back image. What is pending there is dropped first, so
  // that opening again within 0.2 seconds does not end with it hidden.
  KillTween(m_oBackImg);
  m_oBackImg->setActive(true);
  object().setActive(true);
  ani->play("WelcomeBonus_In");
}

// It is gone at once. What shrinks is a picture of it, without taps.
void VideoPokerPopup::leave() {
  for (engine::Object* shown : {m_oBackImg.get(), &object()}) {
    const auto picture = shown->copy(shown->parent());
    for (const auto& image : picture->all<engine::Image>()) image->takesTaps = false;
    for (const auto& control : picture->all<engine::Control>()) control->setEnabled(false);
    picture->get<engine::ClipPlayer>()->play("WelcomeBonus_Out");
    // The timer hangs on the copy, as the original is switched off in the next line.
    after(*picture, closing, [picture] { picture->destroy(); });
    shown->setActive(false);
  }
}

void VideoPokerPopup::onClickBtn(int table) {
  if (!Def::IsPokerTable(table)) return;
  leave();
  // SelectSlot takes no argument, so the choice has to be in SlotIndex before it runs. The number
  // is the machine's, such as 901, and not the place of its banner.
  myInfo().SlotIndex = table;
  ModeSlot::Instance()->IsExitGameStart(false);
  ModeLobby::Instance()->SelectSlot();
}

// The choice shrinks to nothing and stays there, shown: it needs no hiding.
void VideoPokerPopup::onClose() {
  ProcUtil::PlayHidePopup();
  ani->play("WelcomeBonus_Out");
  m_oBackImg->get<engine::ClipPlayer>()->play("WelcomeBonus_Out");
  after(*m_oBackImg, closing, {this, [this] { m_oBackImg->setActive(false); }});
}

static const engine::Class<VideoPokerPopup> declared("VideoPokerPopup", [](auto& c) {
  c.field("ani", &VideoPokerPopup::ani);
  c.field("m_oBackImg", &VideoPokerPopup::m_oBackImg);
  c.field("m_arrBanner", &VideoPokerPopup::m_arrBanner);
  c.method("onClickBtn", &VideoPokerPopup::onClickBtn);
  c.method("onClose", &VideoPokerPopup::onClose);
});

}  // namespace tessarine

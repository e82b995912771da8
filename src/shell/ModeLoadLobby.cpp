/*
 * Runs the loading screen that leads to the lobby. Init() shows it and sends the queries, and
 * Process() polls them until all are answered or one fails. Complete() hands over once the bar is
 * full too.
 */
#include "shell/ModeLoadLobby.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/ProcRushConnect.h"
#include "protocol/TaskQuery.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/Dissolve.h"
#include "shell/ProcPopup.h"

namespace tessarine {

constexpr float patience = 10;  // seconds for all answers

void ModeLoadLobby::Link() {
  bar.link(info_obj::goLoadLobby);
}

void ModeLoadLobby::Init() {
  mode = MODE_LOAD;
  const engine::Ref<engine::Object> screen = info_obj::goLoadLobby;
  // Being hidden makes a running Dissolve put the alphas back before the screen shows again.
  screen->setActive(false);  // it may still fade
  screen->setActive(true);
  screen->find("Image(Loading)")->setActive(true);
  screen->find("txt_download")->setActive(false);
  bar.restart();
  ApplicationManager::Instance().IsEscapePush = false;
  queries.send();
  myInfo().UpdateChip();
}

void ModeLoadLobby::Close() {
  TaskQuery::Clear();
}

void ModeLoadLobby::Process() {
  bar.step(mode != MODE_LOAD);
  // Asked before load(), so the last answer leads on in a later call, after the bar has had a step
  // as ready.
  if (mode == MODE_READY && bar.full()) Complete();
  if (mode == MODE_LOAD) load();
}

void ModeLoadLobby::load() {
  // Late answers still count: only the question whether to begin again lets the loading go on.
  const bool isAsked = ProcPopup::isShown("ConnectionLostRetry");
  if (ProcReward::IsPopup() && !isAsked) return;
  int answered = 0;
  for (ScreenQuery& query : queries.list) {
    switch (query.poll()) {
      case ScreenQuery::Answered:
        ++answered;
        break;
      case ScreenQuery::Failed:
        mode = MODE_ERROR;
        if (!isAsked) ProcPopup::Insert("ConnectionLostRetry");
        return;
      case ScreenQuery::Waiting:
        break;
    }
  }
  if (answered == static_cast<int>(queries.list.size())) {
    Debug::Log("load complete");
    SetMode(MODE_READY);
    // Answers that came while the question stood make it pointless.
    ProcPopup::Withdraw("ConnectionLostRetry");
  } else if (isAsked) {
    return;
  } else if (bar.time < patience) {
    ProcUtil::IsDisConnectCloseRetry();
  } else {
    ProcPopup::Insert("ConnectionLostRetry");
  }
}

void ModeLoadLobby::Complete() {
  // Begun before the mode changes, so that the old screen fades over the lobby.
  Dissolve::away(**info_obj::goLoadLobby);
  ProcRushConnect::ClearEvent();
  ProcMode::SetMode(Def::MODE_LOBBY);
}

}  // namespace tessarine

/*
 * Works through a queue of popup requests, one at a time. When nothing is shown or loading,
 * Process lets ForcePopup take the front request and fetch its template; StartPopup then opens it
 * through its row in PopupTable and takes it off the queue. System and Polled popups go through
 * display steps kept in mode, time and proc_que, while the others are shown by GUIManager. A
 * request that fails ends in drop, which settles what its row owes. Since the queue may change
 * during a download, requests are known by number and not by place.
 */
#include "shell/ProcPopup.h"

#include "engine/Clock.h"
#include "engine/Log.h"

#include "foundation/Balance.h"
#include "foundation/ContainerProcess.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "protocol/NetManager.h"
#include "rewards/ProcReward.h"
#include "rewards/popups/PopupWins.h"
#include "shell/ApplicationManager.h"
#include "shell/CustomPopup.h"
#include "shell/Dusk.h"
#include "shell/GUIManager.h"
#include "shell/PopupTable.h"
#include "shell/UIDialog.h"
#include "shell/UIPopup.h"
#include "slot/UIPayTable.h"

namespace tessarine {
namespace {

// What stands there, or is just going, would take the next popup along when it closes.
bool isBackdropTaken() {
  const auto& gui = GUIManager::Instance();
  return gui.goPopup->active() &&
         (gui.IsFading() || gui.uiDialog->GetContent() || gui.uiPayTable->object().active());
}

}  // namespace

void ProcPopup::Init() {
  time_wheel = 0;
  is_download = false;
  popup_process = nullptr;
  proc_que->clear();
  mode = MODE_NORMAL;
  lst->clear();
  go_once = info_obj::pn_popup->find("Once");
  go_once->setActive(false);
}

// ---- queueing ----

void ProcPopup::CloseHosted() {
  const auto hosted = GUIManager::Instance().customPopup;
  if (!hosted) return;
  // Both are asked while the hosted popup still stands. Only if it is the queue's own copy do
  // name_popup and arguments belong to it.
  const bool isSettled = hosted->settle(), isQueued = &hosted->object() == (*obj_prefab).get();
  GUIManager::Instance().CloseCustomPopup();
  // Dialogs host popups of their own, of which the queue knows nothing.
  if (!isSettled && isQueued) settle(name_popup, arguments);
}

void ProcPopup::LeaveMachine() {
  GUIManager::Instance().HideGUINow();
  // These three go without being settled; other requests stay in the queue.
  std::erase_if(*lst, [](const auto& request) {
    return request.type == "LobbyPopUp" || request.type == "AllinBonus" || request.type == "TouchGuide";
  });
  if (!go_current) return;
  PopupWins::Clear();
  // This leaves name_popup and arguments as they are, so the settling below can still read them.
  ClosePopup();
  const PopupRow* row = PopupRow::find(*name_popup);
  if (row && !row->isExcused()) settle(name_popup, arguments);
}

// More than a question: it also closes the hosted popup. The one now shown doesn't count as
// waiting, because StartPopup has taken it off the queue.
bool ProcPopup::startsAnew(const std::string& type) {
  CloseHosted();
  Debug::Log("Popup Insert - " + type);
  return std::none_of(lst->begin(), lst->end(), [&](const auto& request) { return request.type == type; });
}

void ProcPopup::Insert(const std::string& type, engine::Arguments args) {
  if (type.empty()) return;
  // Offline the connection notice takes the place of the request, which is not queued.
  if (lst->empty() && type != "ConnectionLostRetry" && ProcUtil::IsDisConnect()) {
    const int screen = ProcMode::mode;
    const bool isLoading =
        screen == Def::MODE_TITLE || screen == Def::MODE_LOAD_SLOT || screen == Def::MODE_LOAD_LOBBY;
    const std::string lost = isLoading ? "ConnectionLostRetry" : "ConnectionLost";
    if (startsAnew(lost)) lst->push_back({lost, {}, ++*numbers});
    const PopupRow* row = PopupRow::find(type);
    // The request is gone for good, so a machine that waits for its end has to be released here.
    if (row && row->isAwaited()) row->settle(args);
    return;
  }
  // If one of this type is waiting already, it keeps its own arguments and the new ones are
  // ignored.
  if (startsAnew(type)) lst->push_back({type, std::move(args), ++*numbers});
}

void ProcPopup::InsertFront(const std::string& type, engine::Arguments args) {
  if (startsAnew(type)) lst->insert(lst->begin(), {type, std::move(args), ++*numbers});
}

void ProcPopup::InsertFrontAlways(const std::string& type, engine::Arguments args) {
  // Called to close the hosted popup; the answer is ignored, so a type may wait twice here, told
  // apart by number.
  startsAnew(type);
  lst->insert(lst->begin(), {type, std::move(args), ++*numbers});
}

void ProcPopup::ClosePopup() {
  is_process = false;
  if (go_current) go_current->setActive(false);
  go_current = nullptr;
  // is_once marks a copy that PopupOnce placed. Hosted copies are left to the facade.
  if (is_once && obj_prefab) obj_prefab->destroy();
  Dusk::uncover(**go_once);
  proc_que->clear();
  popup_process = nullptr;
  mode = MODE_NORMAL;
  time = 0;
}

// Nothing is settled here, neither for waiting requests nor for the one shown.
void ProcPopup::Withdraw(const std::string& type) {
  std::erase_if(*lst, [&](const auto& request) { return request.type == type; });
  if (isShown(type)) ClosePopup();
}

void ProcPopup::ClearPopup() {
  GUIManager& gui = GUIManager::Instance();
  gui.HideDialogNow();
  if (info_obj::pn_modal) {
    // What a failed request asks stays: the queue waits for the answer.
    const bool isAsked = NetManager::Instance().IsShowErrorPopup;
    for (const auto& notice : info_obj::pn_modal->children())
      if (!isAsked || notice->name() != "UIPopup") notice->setActive(false);
    info_obj::pn_modal->setActive(gui.uiPopup->object().active());
  }
  ClosePopup();
  // The queue is emptied before the payments. Only coins of recorded rows are paid, and the other
  // requests end unsettled.
  for (const InfoProcPopup& request : std::exchange(*lst, {})) {
    const PopupRow* row = PopupRow::find(request.type);
    if (row && row->isRecorded()) Balance::payUnseen(request.args.at(0).as<std::uint64_t>());
  }
  is_download = false;
  unpacked = nullptr;
}

// ---- loading and opening ----

std::string ProcPopup::templateName(const std::string& type) {
  // Process asks ProcBundles for the same name to see whether a download is still running. On a
  // wide slot "wins" becomes "wins_H".
  if (type == "FacebookBonus") return "BonusResult";
  if (type == "WinBooster_Slot") return info_obj::IsWideSlot() ? "WinBooster_H" : "WinBooster";
  const bool hasWideForm = type == "UserLvUp" || type == "VipLvUp" || type == "wins";
  return hasWideForm && info_obj::IsWideSlot() ? type + "_H" : type;
}

void ProcPopup::ForcePopup() {
  is_download = false;  // what was on its way is asked for again when its turn comes
  unpacked = nullptr;
  const InfoProcPopup& request = lst->front();
  const PopupRow* row = PopupRow::find(request.type);
  if (!row) return drop(request.number, "is no popup");
  // Dialogs and orders need no template.
  if (row->kind == PopupRow::Dialog || row->kind == PopupRow::Order) return StartPopup();
  is_download = true;
  loading = request.number;
  // Copied, because request refers into the queue, which may have changed by the time the
  // completion runs.
  const int number = request.number;
  const std::string name = templateName(request.type);
  // With the template at hand the popup opens within this call.
  if (const auto prefab = ProcBundles::LoadPrefabNow(name)) return CompleteDownload(number, prefab);
  ProcBundles::LoadPrefab(name, ProcBundles::Completion([=](engine::Ref<engine::Object> prefab) {
                            prefab ? unpack(number, name, prefab) : CompleteDownload(number, prefab);
                          }),
                          true);
}

// Of a package that has just been opened the pictures go to the screen first, a few each frame.
void ProcPopup::unpack(int number, const std::string& name, engine::Ref<engine::Object> prefab) {
  if (!is_download || number != *loading) return;  // another went before it
  if (const auto package = ProcBundles::GetPrefabsBundle(name)) package->bringAhead(false);
  unpacked = std::move(prefab);
  time_unpacked = engine::Clock::now() + TIME_UNPACK;
}

void ProcPopup::CompleteDownload(int number, engine::Ref<engine::Object> prefab) {
  // toFront does more than check: StartPopup opens whatever stands in front, so this request has
  // to be moved there.
  if (!is_download || number != *loading || !toFront(number)) return;  // its request has gone
  is_download = false;
  if (!prefab) return drop(number, "has no template");
  Debug::Log("CompleteDownload - " + prefab->name());
  obj_prefab = prefab->copy(info_obj::pn_popup);
  // Over a wide machine a short note turns to its reader. Whole screens have a lying form, or stay as they
  // are.
  const float height = obj_prefab->size().y;
  // Turned, its height lies along the width of the canvas and must fit there: on a canvas 1280
  // wide a note 600 high is turned, one 1400 high is not.
  if (info_obj::IsWideSlot() && height > 0 && height <= engine::Canvas::size.x) obj_prefab->setAngle(-90);
  StartPopup();
}

// Others may have been put in front of a request meanwhile. False when it has gone.
bool ProcPopup::toFront(int number) {
  const auto place =
      std::find_if(lst->begin(), lst->end(), [&](const auto& request) { return request.number == number; });
  if (place == lst->end()) return false;
  // The others keep their order: looking for 9 turns 5, 7, 9 into 9, 5, 7.
  std::rotate(lst->begin(), place, place + 1);
  return true;
}

void ProcPopup::StartPopup() {
  // A copy, since the opener may change the queue.
  const InfoProcPopup request = lst->front();
  try {
    FrontPopup(request.type, request.args);
    // Found again by number, as the opener may have put others in front or cleared the queue.
    // Until this line the request counts as waiting, so an Insert of its type during opening is
    // ignored.
    if (toFront(request.number)) lst->erase(lst->begin());
  } catch (const std::exception& failure) {
    drop(request.number, std::string("can't open: ") + failure.what());
  }
}

void ProcPopup::drop(int number, const std::string& why) {
  is_download = false;
  if (!toFront(number)) return;
  const InfoProcPopup request = lst->front();
  // Off the queue before giveUp, so that it can't be opened or settled a second time.
  lst->erase(lst->begin());
  engine::Log::send("popup \"" + request.type + "\" " + why, engine::LogKind::Warning);
  giveUp(request.type, request.args);
}

// Works whether the popup failed before or after it was hosted. Settling comes last, when the
// screen has been cleared and the display steps are reset.
void ProcPopup::giveUp(const std::string& type, engine::Arguments args) {
  GUIManager::Instance().CloseCustomPopup();  // hosted already, and then it failed
  if (obj_prefab) obj_prefab->destroy();
  GUIManager::Instance().HideLoading();
  ClosePopup();
  ApplicationManager::Instance().IsEscapePush = true;  // whoever asked may have closed it
  info_game::is_sharing = false;
  settle(type, args);
}

void ProcPopup::settle(const std::string& type, engine::Arguments args) {
  const PopupRow* row = PopupRow::find(type);
  // A settle step may throw too, for instance on missing arguments; guarded keeps that from the
  // caller.
  if (row && row->settle) engine::guarded(row->name, [&] { row->settle(args); });
}

void ProcPopup::FrontPopup(const std::string& type, const engine::Arguments& args) {
  // Set before the opener runs, because openers read the name from here.
  name_popup = type;
  arguments = args;
  Debug::Log("front - " + type);
  info_game::select_slot = -1;
  is_process = true;
  is_scale_up = false;
  is_once = false;
  const PopupRow* row = PopupRow::find(type);
  if (!row) return;
  // PopupOnce goes before the opener, since openInterrupt and PopupUpdate, among others, write
  // into go_current.
  if (row->kind == PopupRow::System || row->kind == PopupRow::Polled)
    PopupOnce(row->kind == PopupRow::System);
  row->open(args);
  // An Init that returns no function has nothing to show. The popup is hidden at once, and
  // MODE_PROCESS takes the missing function as done and closes it.
  if (row->kind == PopupRow::Polled && !*popup_process && go_current)
    go_current->setActive(false);  // nothing to show
}

void ProcPopup::PopupOnce(bool is_scale) {
  GUIManager::Instance().HideLoading();
  GUIManager::Instance().HideLoadingpercent();
  go_current = *obj_prefab;
  go_current->placeIn(*go_once);
  // Zero from the start, or the popup would stand at full size until the first display step.
  if (is_scale) go_current->setScale(0);
  go_current->setActive(true);
  Dusk::darken(**go_once, 0.8f);
  if (is_scale) {
    InsertQue(MODE_SCALE_UP, 0);
    is_scale_up = true;
  } else {
    // popup_process is still empty here; the opener fills it before stepDisplay asks for it.
    SetMode(MODE_PROCESS, 0);
  }
  is_once = true;
}

// ---- display steps ----

void ProcPopup::SetMode(int m, float t) {
  Debug::Log("Popup setmode - " + std::to_string(m));
  mode = m;
  // MODE_WAIT_TIME counts this down to 0, while the scaling steps count it up to TIME_SCALE.
  time = t;
  // ClosePopup puts mode back to MODE_NORMAL, so the popup doesn't stay in MODE_CLOSE.
  if (m == MODE_CLOSE) ClosePopup();
  if (m == MODE_SCALE_DOWN) {
    ProcUtil::PlayHidePopup();
    go_current->setScale(1);
  }
  if (m == MODE_SCALE_UP) {
    ProcUtil::PlayShowPopup();
    go_current->setScale(0);
  }
}

void ProcPopup::InsertQue(int m, float t) {
  proc_que->push_back({m, t});
}

void ProcPopup::Next() {
  // With no step left the popup stays as it stands until a button queues something or closes it.
  if (proc_que->empty()) return SetMode(MODE_NORMAL, 0);
  const InfoProcQue next = proc_que->front();
  proc_que->erase(proc_que->begin());
  if (next.mode != MODE_CLOSE) return SetMode(next.mode, next.time);
  ClosePopup();
  SetMode(MODE_NORMAL, 0);
}

void ProcPopup::stepDisplay() {
  const float delta = engine::Clock::delta();
  switch (*mode) {
    case MODE_WAIT_TIME:
      time -= delta;
      if (*time <= 0) Next();
      break;
    case MODE_SCALE_UP:
      time += delta;
      if (*time < TIME_SCALE) {
        go_current->setScale(*time / TIME_SCALE);
        break;
      }
      go_current->setScale(1);
      // "Update" has a function to ask once it has grown. The other System popups have none and
      // rest in MODE_NORMAL until pressSystemPopup answers their button.
      if (*popup_process) {
        SetMode(MODE_PROCESS, 0);
      } else {
        Next();
      }
      break;
    case MODE_SCALE_DOWN:
      time += delta;
      if (*time < TIME_SCALE) {
        go_current->setScale(1 - *time / TIME_SCALE);
        break;
      }
      go_current->setScale(0);
      popup_process = nullptr;
      Next();
      break;
    case MODE_NORMAL:
      if (!proc_que->empty()) Next();
      break;
    case MODE_PROCESS: {
      // A copy, because the function may close the popup, and ClosePopup would destroy it in the
      // middle of its own call.
      const Done done = *popup_process;
      const std::string name = *name_popup;
      bool isDone = true;
      // False means that the function threw. The popup is then given up and settled like one that
      // couldn't open.
      if (!engine::guarded(name.c_str(), [&] { isDone = !done || done(); })) {
        PopupWins::Clear();
        return giveUp(name, arguments);
      }
      if (!isDone) break;
      popup_process = nullptr;
      // A popup that didn't scale in doesn't scale out; its function has shown the closing itself,
      // if there is any.
      if (is_scale_up) InsertQue(MODE_SCALE_DOWN, 0);
      InsertQue(MODE_CLOSE, 0);
      Next();
      break;
    }
    default:
      break;
  }
}

void ProcPopup::SetScrollSensitive() {
  time_wheel += engine::Clock::delta();
  // Acts at most once a second while ProcReward has a popup. Without one the time goes on adding
  // up, so the first frame of a later popup acts at once.
  if (*time_wheel < 1 || !ProcReward::IsPopup()) return;
  ProcUtil::MakeWheelSensitive(info_obj::cp->wheel_len);
  ProcUtil::ConnectLinkGP();
  time_wheel = 0;
}

void ProcPopup::Process() {
  SetScrollSensitive();
  // While a template is on its way nothing else is opened or stepped.
  if (is_download) {
    if (*unpacked) {
      if (engine::Clock::now() >= *time_unpacked && !isBackdropTaken())
        CompleteDownload(loading, std::exchange(*unpacked, nullptr));
      return;
    }
    // Nobody calls back for a template that is unknown or whose download was given up.
    const auto request =
        std::find_if(lst->begin(), lst->end(), [](const auto& entry) { return entry.number == *loading; });
    // The request was withdrawn during the download, so the queue is free again.
    if (request == lst->end()) {
      is_download = false;
    } else if (!ProcBundles::isOnItsWay(templateName(request->type))) {
      drop(loading, "has no template");
    }
    return;
  }
  if (is_process) {
    // Hosted popups and dialogs leave go_current null, so for them ProcReward alone tells when the
    // turn is over.
    if (!ProcReward::IsPopup() && !go_current) {
      is_process = false;
      return;
    }
    stepDisplay();
    const std::string button = *ProcInput::nameButton;
    // After the display step, so steps queued by this press begin with the next call.
    if (!button.empty()) pressSystemPopup(button);
    return;
  }
  // The next request waits until the last display step is over, no popup stands, no coins are
  // flying and the backdrop is free.
  if (*mode != MODE_NORMAL || ProcReward::IsPopup()) return;
  const auto& gui = GUIManager::Instance();
  if (gui.uiCoinDirection && gui.uiCoinDirection->IsProcess()) return;
  if (isBackdropTaken()) return;
  if (!lst->empty()) {
    ForcePopup();
  } else if (*ProcMode::mode != Def::MODE_TITLE && myInfo().FacebookBonus != 0) {
    // A bonus that is still held comes up by itself once the queue is empty, except on the title
    // screen.
    Insert("FacebookBonus");
  }
}

}  // namespace tessarine

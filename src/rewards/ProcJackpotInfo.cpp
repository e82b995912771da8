/*
 * Shows other players' jackpots as a sliding banner, asks the server for news at intervals, and
 * holds the soft restart and the end after a long absence. Process drives two state machines:
 * ProcCheck moves mode_check from login to waiting to the question and back, and mode takes the
 * banner from MODE_WAIT through picture, slide in, rest and slide out. Insert appends to lst,
 * whose first entry is the one being shown and leaves the list after its slide out. Init has to
 * come before Process, because SetMode uses obj.
 */
#include "rewards/ProcJackpotInfo.h"

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Log.h"

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcCacheImg.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/ProcSlideMsg.h"
#include "lobby/SocialDialog.h"
#include "lobby/SocialManager.h"
#include "lobby/UIMyInfo.h"
#include "protocol/NetManager.h"
#include "protocol/ProcGameNetwork.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/ProcQuery.h"
#include "rewards/LinkProcess.h"
#include "rewards/ProcAds.h"
#include "rewards/ProcReward.h"
#include "rewards/popups/PopupWins.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/ModeTitle.h"
#include "shell/ProcPopup.h"
#include "shell/UIDialog.h"
#include "shell/UIPopup.h"
#include "slot/ModeSlot.h"
#include "slot/Slot.h"
#include "store/ProcPurchase.h"

namespace tessarine {
namespace {

constexpr const char* script = "check_info.php";
constexpr float slideSeconds = 0.5f, stays = 3.5f;  // seconds
constexpr float pictureSeconds = 5;        // seconds for the winner's picture; then the default stays
constexpr std::int64_t longAbsence = 300;  // seconds

std::string jackpotName(int type, const std::string& given) {
  // A given name wins over the type: 101 with an empty text gives "MAJOR JACKPOT", and an unlisted
  // type such as 7 plain "JACKPOT".
  if (!given.empty()) return given;
  switch (type) {
    case 100:
      return "GRAND JACKPOT";
    case 101:
      return "MAJOR JACKPOT";
    case 102:
      return "MINOR JACKPOT";
    default:
      return "JACKPOT";
  }
}

}  // namespace

// ---- the feed ----

void ProcJackpotInfo::Init() {
  // Init may run again: the object and its resting place are kept, and just the state starts over.
  if (!obj) {
    obj = info_obj::pn_infos->find("JackpotUser");
    pos = engine::Vec2{info_obj::pn_infos->size().x / 2 + 279, 424};
    obj->setPosition(*pos);
  }
  SetMode(MODE_WAIT);
  time_event = 0;
  is_play = true;
}

void ProcJackpotInfo::Insert(int idx_thumb, std::string nick, std::string slot_name, std::string id_facebook,
                             int type, std::uint64_t credit, int idx_slot, std::string str_jackpot) {
  lst->push_back({idx_thumb, std::move(nick), std::move(slot_name), std::move(id_facebook),
                  std::move(str_jackpot), type, credit, idx_slot});
}

void ProcJackpotInfo::Hide() {
  // Relies on the order of Banner: the modes from MODE_APPEAR on have the banner active, the two
  // before it do not.
  if (*mode >= MODE_APPEAR) SetMode(MODE_WAIT);
}

void ProcJackpotInfo::SetModeCheck(int m) {
  mode_check = m;
  // The count starts when a question is finished, so timeRepeat lies between the end of one and
  // the start of the next.
  if (m == MODE_CHECK_READY) time_event = 0;
}

void ProcJackpotInfo::ProcCheck() {
  if (ProcUtil::IsDisConnect()) return;
  // The title sets the check back, so after leaving it a full timeRepeat passes before the first
  // question.
  if (*ProcMode::mode == Def::MODE_TITLE) return SetModeCheck(MODE_CHECK_WAIT_LOGIN);
  switch (*mode_check) {
    case MODE_CHECK_WAIT_LOGIN:
      SetModeCheck(MODE_CHECK_READY);
      break;
    case MODE_CHECK_READY:
      time_event += engine::Clock::delta();
      if (*time_event < timeRepeat) break;
      ProcGameQuery::Query(script);
      SetModeCheck(MODE_CHECK_WAIT_RESPONSE);
      break;
    case MODE_CHECK_WAIT_RESPONSE:
      // Error, answer and timeout all lead back to MODE_CHECK_READY; a question with none of them
      // yet is looked at again on the next call.
      if (ProcGameQuery::IsError(script)) {
        ProcGameQuery::Cancel(script);
        SetModeCheck(MODE_CHECK_READY);
      } else if (ProcGameQuery::IsComplete(script)) {
        ProcGameNetwork::Process(script, ProcGameQuery::GetResult(script).value_or(""));
        SetModeCheck(MODE_CHECK_READY);
      } else if (ProcGameQuery::IsTimeOut(script)) {  // else a server that stays silent would end the feed
        ProcGameQuery::Cancel(script);
        SetModeCheck(MODE_CHECK_READY);
      }
      break;
  }
}

bool ProcJackpotInfo::ConditionCheck() {
  const int screen = ProcMode::mode;
  if (!is_play || (screen != Def::MODE_LOBBY && screen != Def::MODE_SLOT) || ProcPopup::is_process ||
      ProcReward::IsPopup() || GUIManager::Instance().goPopup->active()) {  // menus are no popups
    return false;
  }
  const auto slot = info_obj::GetGoSlot();
  // Inside a machine the banner also stays away from wide layouts and from a jackpot wheel.
  return !info_obj::IsWideSlot() && !(slot && slot->JackpotWheel);
}

void ProcJackpotInfo::SetMode(int m) {
  mode = m;
  time = 0;
  if (m == MODE_WAIT) obj->setActive(false);
  if (m == MODE_APPEAR) {
    slide(0);
    obj->setActive(true);
  }
  // Reads the front of lst, so this mode may be entered only with an entry waiting; Process checks
  // that before it calls.
  if (m == MODE_READY_THUMB) prepare(lst->front());
}

void ProcJackpotInfo::prepare(const data_jackpot_info& winner) {
  const auto image = obj->find("userImage")->get<engine::Image>();
  // Set first, so that this picture remains when no other arrives.
  image->picture = GUIManager::Instance().GetThumbnailSprite(0);
  write(**obj, "NickName", winner.nick);
  write(**obj, "NickName/Jackpot", jackpotName(winner.type, winner.str_jackpot));
  write(**obj, "Chip", Util::ShortFormatNumber(winner.credit, 12));
  write(**obj, "Title", winner.slot_name);
  // The social picture is used for thumbnail 0 with an id, whose first character is cut off:
  // "f123" asks for "123". Otherwise the thumbnail's number names the file, so 7 loads "007.png",
  // and idx_query of -1 means that no file is awaited.
  const bool isSocial = winner.idx_thumb == 0 && !winner.id_facebook.empty();
  face->ask(isSocial ? winner.id_facebook.substr(1) : "", image);
  idx_query = isSocial ? -1
                       : ProcQuery::LoadQuery(Config::url_json_data() +
                                              fmt::format("Live/thumb/{:03}.png", winner.idx_thumb));
}

void ProcJackpotInfo::slide(float part) {
  const float width = obj->size().x;
  // Part 1 is one banner width to the left of the resting place: with a width of 300, part 0.5
  // lies 150 to the left.
  obj->setPosition({pos->x - width * part, pos->y});
}

void ProcJackpotInfo::Process() {
  ProcCheck();
  face->step();
  time += engine::Clock::delta();
  switch (*mode) {
    case MODE_WAIT:
      // While the banner may not show, waiting wins are thrown away rather than shown late, and
      // the half second starts over.
      if (!ConditionCheck()) {
        time = 0;
        lst->clear();
      } else if (*time >= 0.5f && !lst->empty()) {
        SetMode(MODE_READY_THUMB);
      }
      break;
    case MODE_READY_THUMB:
      // pictureSeconds below limits only the numbered file; the social picture is waited for
      // through face, which step advances above.
      if (face->isDue()) break;
      if (*idx_query >= 0 && *time < pictureSeconds && !ProcQuery::IsError(idx_query)) {
        // Leaving the switch without SetMode keeps time running, so the wait ends with the
        // picture, an error or pictureSeconds.
        if (!ProcQuery::IsComplete(idx_query)) break;
        if (const engine::Picture picture = ProcQuery::GetSprite(idx_query)) {
          obj->find("userImage")->get<engine::Image>()->picture = picture;
        }
      }
      if (*idx_query >= 0) ProcQuery::Cancel(idx_query);
      // The screen may have changed during the wait. From MODE_WAIT the next Process then clears
      // the list if the banner is still unwanted.
      SetMode(ConditionCheck() ? MODE_APPEAR : MODE_WAIT);
      break;
    case MODE_APPEAR: {
      const float part = std::min(*time / slideSeconds, 1.0f);
      slide(part);
      if (!ConditionCheck()) {  // back from where it is
        SetMode(MODE_DISAPPEAR);
        // Must follow SetMode, which zeroes time. Stopped at part 0.3, time becomes 0.35, and the
        // slide out begins at 1 - 0.35 / 0.5 = 0.3, the same place.
        time = slideSeconds * (1 - part);
      } else if (part == 1) {
        SetMode(MODE_IDLE);
      }
      break;
    }
    case MODE_IDLE:
      if (*time >= stays || *ProcInput::nameButton == "jackpotinfo" || !ConditionCheck())
        SetMode(MODE_DISAPPEAR);
      break;
    case MODE_DISAPPEAR:
      slide(std::max(1 - *time / slideSeconds, 0.0f));
      if (*time < slideSeconds) break;
      // The list is cleared only in MODE_WAIT and Insert adds at the end, so the front is still
      // the entry that was shown.
      lst->erase(lst->begin());
      SetMode(MODE_WAIT);
      break;
  }
}

// ---- restart, pause, resume ----

void ProcJackpotInfo::Restart() {
  Debug::Log("ProcJackpotInfo::Restart()");
  auto& gui = GUIManager::Instance();
  gui.HidePopup(true);
  NetManager::Instance().AllClearRequest();
  NetManager::Instance().IsShowErrorPopup = false;
  ProcPurchase::Restart();
  gui.HidePayTablePopup();
  ProcSlideMsg::Hide();
  ProcBundles::Clear();
  ProcPopup::ClearPopup();
  PopupWins::Clear();
  ModeLobby::is_first = true;
  gui.uiPopup->HidePopup();
  info_obj::pn_modal->setActive(false);
  // What waited for the old session must hold nothing up, nor be paid on top of the new balance.
  info_game::is_sharing = false;
  ProcAds::Drop();
  LinkProcess::Drop();
  ProcReward::Restart();
  SocialDialog::Drop();
  // An answer to the old question must not reach the new session; mode_check itself is set back by
  // ProcCheck on the title.
  ProcGameQuery::Cancel(script);
  Balance::forget();

  // On the title there is no lobby or machine to close, so it is enough to ask for lists not yet
  // read and to run the title's Init again.
  if (*ProcMode::mode == Def::MODE_TITLE) {
    Debug::Log("Title Login Restart");
    if (!ProcCacheImg::isListRead()) ProcCacheImg::Query();
    if (!ProcShareFeed::isRead()) ProcShareFeed::Query();
    gui.HideGUINow();
    ProcPopup::ClosePopup();
    ModeTitle::Instance()->Init();
    return;
  }
  myInfo().MyFace = ProcUtil::GetThumbnailSprite(myInfo().Thumbnail);
  UIMyInfo::Instance().imagePic->picture = myInfo().MyFace;
  UIMyInfo::Instance().textNickname->set(myInfo().NickName);
  ModeSlot::Instance()->CloseSlot();
  info_obj::goLoadSlot->setActive(false);
  info_obj::goLoadLobby->setActive(false);
  gui.LoginFace->picture = nullptr;
  gui.uiDialog->RemoveDialogContent();
  gui.HideGUINow();
  ProcPopup::ClosePopup();
  SocialManager::Instance().Friends.reset();
  SocialManager::Instance().FristLogin = true;
  ApplicationManager::Instance().IsEscapePush = true;
  // The mode changes last, once the slot, the dialogs and the old session's friends are gone.
  ProcMode::SetMode(Def::MODE_TITLE);
}

void ProcJackpotInfo::Pause() {
  time_query = ProcUtil::GetUnixTimeUtc();
}

void ProcJackpotInfo::Resume() {
  Debug::Log("ProcJackpotInfo::Resume()");
  // A negative time means that no Pause came before. The exchange below restores -1, so one Pause
  // counts for one Resume.
  if (*time_query < 0) return;
  const std::int64_t away = ProcUtil::GetUnixTimeUtc() - std::exchange(*time_query, -1);
  Debug::Log("ResumeGame - Time : " + std::to_string(away));
  if (away < longAbsence) return;
  // Whole minutes: 359 seconds are logged as 5.
  engine::Log::warning(fmt::format("the game ends: it was in the background for {} minutes", away / 60));
  engine::Device::quit();
}

}  // namespace tessarine

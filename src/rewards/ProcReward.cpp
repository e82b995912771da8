/*
 * Collects reward links and claims them one at a time while the lobby is quiet. ReceiveEvent
 * queues a link, or before Init passes it to ClickEvent, which stores it in Settings until Init
 * fetches it. Process sends the oldest link and clears is_process, so nothing more is claimed
 * until Resume sets it again. Restart puts a claim that is still open back at the head of the
 * queue.
 */
#include "rewards/ProcReward.h"

#include "engine/Clock.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "protocol/BonusMessages.h"
#include "protocol/NetManager.h"
#include "rewards/LinkProcess.h"
#include "shell/ProcPopup.h"

namespace tessarine {
namespace {

constexpr float quiet = 1;  // seconds of quiet lobby before a claim

bool isOn(engine::Static<engine::Ref<engine::Object>>& object) {
  return object && object->active();
}

bool hasActiveChild(const engine::Object& object) {
  return std::any_of(object.children().begin(), object.children().end(),
                     [](const auto& child) { return child->active(); });
}

void logLink(const char* what, const dataReward& reward) {
  Debug::Log(std::string("proc_reward ") + what + " type - " + reward.type + ", lt - " + reward.linktoken +
             ", seq - " + reward.seq.value_or(""));
}

engine::Json textOrNull(const std::optional<std::string>& text) {
  return text ? engine::Json(*text) : engine::Json();
}

}  // namespace

// Asks the objects' own flags only, whatever their parents say.
bool ProcReward::IsPopup() {
  if (info_game::is_sharing || info_game::is_show_ad || isOn(go_once) || isOn(go_modal)) return true;
  // The content and custom popup holders can be active while empty, so below they count only with
  // an active child.
  if (!isOn(go_popup)) return false;
  return (isOn(go_content) && hasActiveChild(**go_content)) || isOn(go_paytable) ||
         (tf_custompopup && hasActiveChild(**tf_custompopup));
}

void ProcReward::Link() {
  const engine::Ref<engine::Object> panel = info_obj::pn_popup;
  go_popup = panel->find("Popups");
  go_once = panel->find("Once");
  go_modal = *info_obj::pn_modal;
  go_content = panel->find("Popups/Dialog/ScrollRect/content");
  go_paytable = panel->find("Popups/PayTable");
  tf_custompopup = panel->find("Popups/CustomPopup");
}

void ProcReward::Init() {
  if (is_init) return;
  // Set before the stored link is received, or ReceiveEvent would write it back to Settings
  // instead of queueing it.
  is_init = true;
  listDataReward->clear();
  time = 0;
  is_process = true;
  if (!engine::Settings::has(nameEventReward)) return;
  const auto stored = engine::fromBase64(engine::Settings::text(nameEventReward));
  // Removed before it is read, so an unreadable entry is not met again at the next start.
  engine::Settings::remove(nameEventReward);
  engine::guarded(nameEventReward, [&] {
    const engine::Json link = engine::Json::parse(stored.value_or(""));
    ReceiveEvent(link.at(0).asText(), link.at(1).asText(),
                 link.at(2).isNull() ? std::nullopt : std::optional(link.at(2).asText()));
  });
}

void ProcReward::ReceiveEvent(const std::string& type, const std::string& linktoken,
                              const std::optional<std::string>& seq) {
  logLink("ReceiveEvent", {type, linktoken, seq});
  if (!is_init) return ClickEvent(type, linktoken, seq);
  auto& links = *listDataReward;
  // A token stands in the queue once, with the type and seq that came first. A claim already sent
  // has left the queue and is not compared.
  const bool isQueued =
      std::any_of(links.begin(), links.end(), [&](const auto& link) { return link.linktoken == linktoken; });
  if (!isQueued) links.push_back({type, linktoken, seq});
}

void ProcReward::ClickEvent(const std::string& type, const std::string& linktoken,
                            const std::optional<std::string>& seq) {
  logLink("ClickEvent", {type, linktoken, seq});
  // Init reads the parts back by position: type, token, then seq or null. There is a single key,
  // so a later link replaces an earlier one.
  const engine::Json link = engine::Json::array({type, linktoken, textOrNull(seq)});
  engine::Settings::set(nameEventReward, engine::base64(link.write()));
}

std::string ProcReward::MakeJsonData(const dataReward& reward) {
  engine::Json claim = engine::Json::object({{"host", "home"},
                                             {"af_deeplink", "true"},
                                             {"scheme", "vornslot"},
                                             {"Type", reward.type},
                                             {"LinkToken", reward.linktoken}});
  // Without a seq the field is left out, not sent as null.
  if (reward.seq) claim["Seq"] = *reward.seq;
  return claim.write();
}

std::optional<std::string> ProcReward::GetEvent() {
  if (listDataReward->empty()) return std::nullopt;
  // A copy, because the erase below destroys the queue's own entry.
  const dataReward oldest = listDataReward->front();
  listDataReward->erase(listDataReward->begin());
  return MakeJsonData(oldest);
}

void ProcReward::Resume() {
  // Has to be called when a claim is over, since Process does nothing while this is false.
  is_process = true;
  (*asked).reset();
}

void ProcReward::Restart() {
  if (!*asked) return;
  // The same token may have been queued again while its claim was out, so it is removed before the
  // open claim goes to the front.
  std::erase_if(*listDataReward, [](const auto& link) { return link.linktoken == (*asked)->linktoken; });
  listDataReward->insert(listDataReward->begin(), **asked);
  Resume();
}

void ProcReward::Process() {
  if (!is_process || listDataReward->empty() || *ProcMode::mode != Def::MODE_LOBBY) return;
  if (IsPopup() || ProcPopup::is_process || ProcPopup::IsHavePopup() || info_obj::goSlot) return;
  // Quiet time adds up and is not reset by an interruption: 0.6 seconds before a popup and 0.4
  // after it make the full second.
  time += engine::Clock::delta();
  if (*time < quiet) return;
  time -= quiet;
  is_process = false;
  // Kept before GetEvent takes the link off the queue, because Restart needs it to repeat the
  // claim.
  asked = listDataReward->front();
  NetManager::Instance().LinkRewardREQ(*GetEvent(), SuccessCallback([](IWebResponse& answer) {
    LinkProcess::OnLinkUrlResponse(answer.as<WebLinkReward::Response>());
  }));
}

}  // namespace tessarine

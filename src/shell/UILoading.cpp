/*
 * Counts a displayed percentage up to a target and switches the loading sign and the chip text.
 * ShowLoadingpersent starts a count at 0, maxpercent sets the target, and step moves the number
 * towards it frame by frame. The count ends only after the number has reached 100, so a lower
 * target keeps it waiting there. At the end step has GUIManager hide the loading display.
 */
#include "shell/UILoading.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/Util.h"
#include "shell/GUIManager.h"

namespace tessarine {

constexpr float pointTime = 0.025f;  // a percent

void UILoading::created() {
  Debug::Log("UILoading::Awake()");
  goDataLoading->setActive(false);
}

void UILoading::ShowDataLoading(bool visible) {
  Debug::Log(std::string("UILoading::ShowDataLoading() ") + (visible ? "True" : "False"));
  // The place is worked out only when the visibility changes, so a repeated call does not move the
  // sign.
  if (goDataLoading->active() == visible) return;
  goDataLoading->setActive(visible);
  float height = 0;
  if (*ProcMode::mode == Def::MODE_TITLE) height = myInfo().Platform == 3 ? -200 : -75;
  goDataLoading->parent()->setPosition({0, height});
}

void UILoading::ShowLoadingpersent(bool visible) {
  Debug::Log(std::string("UILoading::ShowLoadingpersent() ") + (visible ? "True" : "False"));
  LodingPercent->setActive(visible);
  if (!visible) return;
  m_fPercent = 0;
  LodingPercent->set("0%");
  timer = 0;
  counting = true;
}

void UILoading::AddChipEvent(std::uint64_t chip) {
  Debug::Log("UILoading::AddChipEvent() " + std::to_string(chip));
  AddChip->set("+" + Util::ShortFormatNumber(chip, 9));
  AddChip->get<engine::ClipPlayer>()->play("LobbyChipText");
}

void UILoading::step() {
  if (!counting) return;
  if (m_fPercent < 100) {
    // At most one point is added a frame and the timer restarts from 0, so a full count takes at
    // least 2.5 seconds, and longer at low frame rates.
    timer += engine::Clock::delta();
    if (timer <= pointTime) return;
    timer = 0;
    m_fPercent = m_fPercent < m_fMaxpercent ? m_fPercent + 1 : m_fMaxpercent;
    LodingPercent->set(fmt::format("{}%", m_fPercent));
    return;
  }
  m_fPercent = m_fMaxpercent;
  LodingPercent->set(fmt::format("{}%", m_fPercent));
  GUIManager::Instance().HideLoading();
  GUIManager::Instance().HideLoadingpercent();
  Debug::Log(fmt::format("UILoading::LoadingPercentEvent() --- end --- percent:{}, maxpercent:{}", m_fPercent,
                         m_fMaxpercent));
  counting = false;
}

static const engine::Class<UILoading> declared("UILoading", [](auto& c) {
  c.field("goDataLoading", &UILoading::goDataLoading);
  c.field("AddChip", &UILoading::AddChip);
  c.field("LodingPercent", &UILoading::LodingPercent);
});

}  // namespace tessarine

/*
 * Finds the main scene's fixed objects by name once and keeps them in shared statics, so later
 * code can use them without a search.
 */
#include "foundation/info_obj.h"

#include "foundation/ContainerProcess.h"
#include "slot/Slot.h"

namespace tessarine {

void info_obj::Init() {
  goSlot = nullptr;
  const auto container = engine::Scene::find("gp");
  cp = container->get<ContainerProcess>();
  gp = container->get("LumeridgePlugin");
  const auto canvas = engine::Scene::find("Canvas2D");
  const std::pair<Object*, const char*> panels[] = {
      {&pn_slot, "Panel1_Slot"},     {&pn_lobby, "Panel2_Lobby"},    {&pn_lobbytop, "Panel2_LobbyTop"},
      {&pn_title, "Panel3_Title"},   {&pn_popup, "Panel5_Popup"},    {&pn_loading, "Panel6_Loading"},
      {&pn_modal, "Panel7_Modal"},   {&pn_fade, "Panel8_FadeInOut"}, {&pn_infos, "Panel9_Infos"},
      {&pn_dir, "Panel6_Direction"},
  };
  for (const auto& [panel, name] : panels) *panel = canvas->find(name);
  // These searches start from panels that the loop above has just filled, so they must follow it.
  rect_bg = pn_lobby->find("Image(bg)");
  goLoadSlot = pn_loading->find("LoadSlot");
  goLoadLobby = pn_loading->find("LoadLobby");
  goLoadSlot->setActive(false);
  goLoadLobby->setActive(false);
}

// Looks the component up on each call, so the answer follows goSlot as machines come and go;
// IsWideSlot tests for none before reading it.
engine::Ref<Slot> info_obj::GetGoSlot() {
  return goSlot ? goSlot->get<Slot>() : nullptr;
}

bool info_obj::IsWideSlot() {
  const auto slot = GetGoSlot();
  return slot && slot->IsWideSlot;
}

}  // namespace tessarine

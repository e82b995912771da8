#include "lobby/dialogs/DCUserInfo.h"

#include "engine/Class.h"

#include "shell/GUIManager.h"

namespace tessarine {

void DCUserInfo::Open(const Whose& whose) {
  GUIManager::Instance().ShowDialog<DCUserInfo>();
  SetUserInfo(whose.name, whose.code, whose.face);
  GUIManager::Instance().UserInfoPreState = whose.back;
}

void DCUserInfo::SetUserInfo(const std::string& name, std::uint64_t code, engine::Picture face) {
  GUIManager& gui = GUIManager::Instance();
  gui.UserInfoName = name;
  gui.UserInfoCode = code;
  gui.UserInfoFace = std::move(face);
}

static const engine::Class<DCUserInfo, DialogContent> declared("DCUserInfo");

}  // namespace tessarine

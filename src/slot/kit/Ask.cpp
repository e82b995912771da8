#include "slot/kit/Ask.h"

#include <array>

#include "foundation/ProcUtil.h"
#include "protocol/NetManager.h"
#include "protocol/PickMessages.h"
#include "protocol/SpinMessages.h"
#include "shell/ApplicationManager.h"

namespace tessarine {
namespace {

struct Script {
  void (NetManager::*request)(SuccessCallback, ResponseCallback);
  void (Slot::*replay)(const Slot::Success&, const Slot::Failure&);
};

const std::array<Script, 9> scripts{{
    {&NetManager::SpinREQ, &Slot::LocalJsonSpin<WebSpin>},
    {&NetManager::SpinExREQ, &Slot::LocalJsonSpin<WebSpinEx>},
    {&NetManager::SpinEx2REQ, &Slot::LocalJsonSpin<WebSpinEx2>},
    {&NetManager::FreeSpinREQ, &Slot::LocalJsonSpin<WebFreeSpin>},
    {&NetManager::FreeSpinExREQ, &Slot::LocalJsonSpin<WebFreeSpinEx>},
    {&NetManager::FreeSpinEx2REQ, &Slot::LocalJsonSpin<WebFreeSpinEx2>},
    {&NetManager::PickREQ, &Slot::LocalJsonSpin<WebPick>},
    {&NetManager::PickExREQ, &Slot::LocalJsonSpin<WebPickEx>},
    {&NetManager::PickEx2REQ, &Slot::LocalJsonSpin<WebPickEx2>},
}};

}  // namespace

void ask(Slot& machine, Ask what, const Slot::Success& success, const Slot::Failure& failure) {
  const Script& script = scripts[static_cast<std::size_t>(what)];
  if (!ApplicationManager::Instance().isOnLine) {
    (machine.*script.replay)(success, failure);
  } else if (ProcUtil::IsDisConnectPopup()) {
    failure(ResponseType::Error);
  } else {
    (NetManager::Instance().*script.request)(success, failure);
  }
}

}  // namespace tessarine

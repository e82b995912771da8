#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/Animation.h"
#include "engine/Static.h"

#include "foundation/IContainerMode.h"
#include "shell/ScreenQuery.h"

namespace tessarine {

struct IWebResponse;

// The lobby: its entry popups, the bonus badge, and the way into a machine.
class ModeLobby : public IContainerMode {
 public:
  enum Mode { MODE_IDLE, MODE_READY_RESPONSE };

  ModeLobby() { instance_ = this; }
  static ModeLobby* Instance() { return *instance_; }  // none before the processors start

  void Init() override;
  void Process() override;
  void Close() override {}

  bool IsPossibleEnter() const;  // may a tile open its machine?
  void SelectSlot();             // the chosen machine stands in MyInfo
  void QueryEnterSlot();
  void EnterSlot();
  void Destroy();
  void InBoxNewIcon(bool enable);
  void MakeLobbyButton();
  void Freebies();
  void OnPermissionFriend(bool is_ok);

  void BonusCheck();
  void Collect(int type);
  void BonusAnimationReplay();

  void QueingPopup();
  std::uint64_t CheckPopup(const std::string& type);  // the coins that its popups will hand out
  bool IsPossibleGroup(int idx) const;

  void ChooseServer();
  void OnClickBetaButton();
  void OnClickLiveButton();

  static inline engine::Static<int> mode{static_cast<int>(MODE_IDLE)};
  static inline engine::Static<bool> is_first{true};

 private:
  void GetIpResult(IWebResponse& response);
  void stepSelection();
  void switchServer(bool beta);
  std::uint64_t checkInterrupts();
  std::uint64_t checkOffers(int group);

  float time_enter = 0;
  std::uint64_t held = 0;  // coins that the popups of this entry will hand out
  int idx_group = 0;       // offers to try first at the next entry
  bool is_ip_check = false;
  int type_collect = 0;  // the badge: 0 unknown, 1 collect, 2 idle
  engine::Ref<engine::Object> bonus_collect;
  engine::Ref<engine::Animator> bonus_ani;
  ScreenQuery selection{"slot_select.php"};
  static inline engine::Static<ModeLobby*> instance_{nullptr};
};

}  // namespace tessarine

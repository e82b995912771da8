#pragma once
#include <cstdint>
#include <string>

#include "engine/Static.h"
#include "engine/Ui.h"

#include "foundation/IContainerMode.h"

namespace tessarine {

class Slot;
class UIButton;
struct IWebResponse;
enum class ResponseType;

// The screen of an open machine. The machine plays itself; this mode turns keys and held fingers
// into presses of its control bar, holds rounds back while something modal shows, and leaves: to the
// lobby or to another machine, always past the server's recoup offer.
class ModeSlot : public IContainerMode {
 public:
  enum Mode { MODE_GAME, MODE_OUT_LOBBY, MODE_OUT_OTHER_SLOT, MODE_WAIT_EXIT };

  ModeSlot();
  ~ModeSlot() override;
  static ModeSlot* Instance() { return *instance_; }  // none before the processors start

  void Process() override;
  void Init() override;
  void Close() override {}

  void GoLobby();
  void SelectSlot();  // to slot_select, once slot_min_bet and slot_is_weekly are set too
  void RecoupClose();
  void RealClose();
  void ExitPopup();
  bool ProcReadyPopup();  // may a round go on?
  bool IsLongPush() const;

  // The spin-panel button that a key press would reach: 0 spin, 1 auto, 2 stop, -1 none.
  int GetTypeButton() const;
  int GetTypeButtonNoPopup() const;
  engine::Ref<UIButton> GetUIButton() const;
  engine::Ref<Slot> GetSlot() const;
  void ProcButton(int type);

  void CloseSlot();
  void ExitLobby();
  void ExitSlot();
  void LevelUp();
  void SetMode(int m) { mode = m; }

  // The machine is being left or replaced: no request of it goes out any more.
  bool IsExitGameStart() const { return m_bExitGameStart; }
  void IsExitGameStart(bool exits);

  int mode = MODE_GAME;
  int idx_game = 0;
  bool is_lobby = false;  // where the current leave goes
  int slot_select = 0;
  std::uint64_t slot_min_bet = 0;
  int slot_is_weekly = 0;
  float time_btn = 0;  // since the last press of rapid spin
  bool is_exit = false;

 private:
  void ProcSpace();
  void addShopBonus();
  void ApplyShopBounus();
  void toggleShopBonus();
  void maskInformation();
  int reachableButton(bool behindPopups) const;
  bool levelUpWaits();  // and its popup is asked for
  void OnRecoupSuccess(IWebResponse& response);
  void OnRecoupFailed(ResponseType response);
  void RealSelectSlot();
  void GoSlot();
  void stayHere();

  struct Chosen {
    int SlotIndex = 0;
    std::uint64_t MinBet = 0;
    int RunPath = 0, Weekly = 0;
  };
  Chosen before_;  // the machine that stays open when the switch fails
  bool is_shop_bonus = false, is_scale_bonus = false;
  engine::Ref<engine::Object> obj_shop_bonus;
  engine::Ref<engine::Button> btn_shop_bonus_target;
  float time_shop_bonus = 0;
  bool m_bExitGameStart = false;
  static inline engine::Static<ModeSlot*> instance_{nullptr};
};

}  // namespace tessarine

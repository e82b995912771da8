#pragma once
#include <cstdint>

#include "engine/Static.h"
#include "engine/Ui.h"

#include "foundation/IContainerMode.h"
#include "shell/ScreenQuery.h"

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
  enum Mode { MODE_GAME, MODE_OUT_LOBBY, MODE_OUT_OTHER_SLOT, MODE_WAIT_EXIT, MODE_STAY };

  ModeSlot();
  ~ModeSlot() override;
  static ModeSlot* Instance() { return instance_; }  // none before the processors start

  void Process() override;
  void Init() override;
  void Close() override {}

  void GoLobby();
  void SelectSlot();  // to slot_select, once slot_min_bet and slot_is_weekly are set too
  void RecoupClose();
  void RealClose();
  void ExitPopup();
  static bool ProcReadyPopup();  // may a round go on?
  static void LevelUp();         // its popup, when one is due
  static bool IsLongPush();

  // The spin-panel button that a key press would reach: 0 spin, 1 auto, 2 stop, -1 none.
  int GetTypeButton() const;
  int GetTypeButtonNoPopup() const;
  engine::Ref<UIButton> GetUIButton() const;  // none when no machine is loaded
  engine::Ref<Slot> GetSlot() const;
  void ProcButton(int type);

  void CloseSlot();
  void ExitLobby();
  void ExitSlot();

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
  struct Machine {
    int SlotIndex = 0;
    std::uint64_t MinBet = 0;
    int RunPath = 0, Weekly = 0;
  };
  static Machine chosen();
  static void choose(const Machine& machine);

  void ProcSpace();
  void ProcBetKeys();
  void addShopBonus(UIButton& bar);
  void ApplyShopBounus();
  bool levelUpWaits();  // its popup comes first
  void askRecoup();
  bool awaitsRecoup() const;
  void OnRecoupSuccess(IWebResponse& response);
  void OnRecoupFailed(ResponseType response);
  void RealSelectSlot();
  void stepSelection();
  void turnBack();
  void stay();
  void GoSlot();

  ScreenQuery selection_{"slot_select.php"};
  Machine before_;             // goes on when the switch fails
  bool isLeaving_ = false;     // the recoup check has been sent
  bool lacksBooster_ = false;  // its badge went with a leave
  engine::Ref<engine::Button> shopBonus_, shop_;
  float time_shop_bonus = 0;
  bool m_bExitGameStart = false;
  static inline engine::Static<ModeSlot*> instance_{nullptr};
};

}  // namespace tessarine

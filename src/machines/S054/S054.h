#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S054ReelMachine;
class S054UIPaytable;

// Sapphire Genie: four genies on the first reel hold it, and all that lands beside them, for two more spins.
// The machine lies on its side.
class S054 : public SlotWith<S054ReelMachine> {
 public:
  enum class States {
    None,
    Init,
    Intro,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    Bonus,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };
  S054() : SlotWith(data()) {}
  static const RoundData& data();

  void created() override;
  void Init() override;
  void Intro();
  void OnSpinResponseError(ResponseType type) override;
  void OnFreeWinPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;
  bool isRunOver() const override;
  bool goesBack() override;
  void OnClickPayTableButton();
  void OnClickSettingButton();

  engine::Ref<engine::Object> ui_Top, ui_bottom;  // bars, along the long sides
  engine::Ref<S054UIPaytable> uiPaytable;
  bool isIntro = false;  // until the first spin

 protected:
  void play() override;
  void startMusic() override;
  Turn turn() const override;
  void landAnswer() override;
  void spinFailed() override;
  void showCelebration() override;
  void showTotal() override;
};

}  // namespace tessarine

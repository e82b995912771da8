#pragma once
#include "engine/Animation.h"

#include "protocol/PurchaseMessages.h"
#include "rewards/BonusClaim.h"
#include "rewards/WaitingCoins.h"
#include "rewards/popups/WheelLabels.h"
#include "shell/CustomPopup.h"

namespace tessarine {

class SpinShop;

// A free turn of the wheel each day, and after it a richer wheel whose turns are sold. Both faces have the
// same objects.
class DailySpin : public CustomPopup {
 public:
  void created() override;
  void step() override { BackButton(); }
  void destroyed() override;
  void Init(const engine::Arguments& val) override;
  void BackButton() override;
  void EffectOn() override { showEffect(true); }
  void EffectOff() override { showEffect(false); }

  void OnClickNormalCollect();
  void OnClickAdsBonus();
  void OnClickLevelBonus() { help("box_Level"); }
  void OnClickFriendsBonus() { help("box_Friends"); }
  void OnClickBoosterBonus() { help("box_Booster"); }
  void OnSpinAgain();
  void OnClickSpecialCollect();
  void OnClickCloseButton();
  void OnButtonLobby();
  void OnErrorState() { state = RESULT; }

  engine::Ref<engine::Animator> ani, Sani;  // of the popup, and of the second face
  engine::Ref<engine::Object> bg, wheelBg;  // behind the second face's result, and behind a bought turn
  engine::Ref<SpinShop> shop;

 private:
  enum State { SPIN, RESULT, GOLOBBY };  // the last: there is no prize to take
  engine::Ref<engine::Object> face() const { return find(Special ? "SpecilSpin" : "DailySpin"); }
  engine::Ref<engine::Object> wheel() const { return face()->find("Daily_Spin_Wheel/Wheel/Spin_Wheel"); }
  engine::Ref<engine::Object> result() const { return face()->find("Daily_Spin_Result"); }
  void showFace(bool special);
  void showEffect(bool on);
  void help(const char* box);

  void StartSpin(bool isPurchaseBonus, bool isAgain);
  void OnAnswer(const BonusClaim::Answer& answer, WaitingCoins& coins);
  void OnResponseError(ResponseType type);
  engine::Routine Spin();
  void ShowResult();
  bool collect();

  static void OnSuccessCB(const engine::Ref<DailySpin>& popup);
  void showCollect(bool isLive);
  engine::Routine ChangeNumber(std::uint64_t startTotal, std::uint64_t endTotal);

  void Swap();
  void ChangeSpecialPrice();
  WheelPrices specialPrice() const;
  void offerTurns(float delay);
  void ShowSpinCount(int count);
  void OnPurchaseSuccess(const WebPurchase::Response& answer);
  static void ExitPopup();

  State state = GOLOBBY;
  bool Special = false;
  bool isSpin = true;             // the back key does nothing
  std::uint64_t targetPrice = 0;  // where the wheel stops; 0 until it is known
  WheelPrices normalprice;        // of the first face, from the slice that was won
  WaitingCoins prize;
};

}  // namespace tessarine

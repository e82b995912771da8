#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Static.h"
#include "engine/Ui.h"

#include "foundation/LoopingSound.h"
#include "jackpot_rush/info_rush.h"

namespace tessarine {

class JR_WheelPiece;

// The room's wheel on the screen, for one event: the players pick slices, the host turns it, the winner takes
// the jackpot. Its clips lead from one state to the next.
class JR_Wheel : public engine::Component {
 public:
  enum class States { Ready, Init, Pick, SpinReady, Spin, Result };  // Ready: nothing to do before the next
  static inline engine::Static<engine::Ref<JR_Wheel>> Instance;

  void created() override;
  void step() override;

  // ---- set by the template ----
  engine::Ref<engine::Object> wheel;                       // what turns
  engine::Curve aniFrontCurve;                             // speed over the way, 0 to 1
  std::vector<engine::Ref<JR_WheelPiece>> arrWheelPieces;  // rushSlices
  engine::Picture empty_Sprite, goodLuck_Sprite;  // for "Next Chance"; for the winner while it turns fast
  engine::Ref<engine::Animator> box_Animator;     // the winner's box

  // ---- picking ----
  void Init();                   // for the event that begins; once
  void Leave();                  // gives the screen back, and goes
  void OnPickResponseSuccess();  // the slices follow the server's list
  bool CheckPickSelect() const;

  // ---- called by clips ----
  void ChangeState(States to);
  void SoundPlay(const std::string& name);
  void PlayTimeCountSound();
  void PlayTimeEndSound();
  void PlaySpinReadySound(int i);  // 0: only the host hears it, 1: all but him
  void HostSound();
  void WheelRewind();
  void ShareToggleActive();
  void ResumeBetting();

  // ---- called by controls ----
  void OnClickRandomPickButton();
  void OnClickSpinButton();
  void ChangeShareToggle();
  void OnClose(bool click);  // false: by itself

  States state = States::Ready;
  int targetPrice = 0;  // the slice it stops on; -1 until that is known
  bool IsHost = false;  // the player is
  bool isSpin = false;  // it has begun to turn
  bool winner = false;  // the player is
  std::uint64_t jackpotChip = 0;
  std::array<int, rushSeats> ColorIndex{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};  // of each seat's markers

 private:
  static constexpr float patience_ = 3;  // seconds beyond the server's own time, then the room is given up

  // Picking and countdowns: JR_Wheel.cpp
  void SwapIndex();
  void followJackpot();
  void pick();
  void endPicking();
  void awaitSpin();
  void spinNow();
  void countDown();
  void SetPickCountText(int count);
  void setTurnTimers(int seconds);

  // The turning: JR_WheelSpin.cpp
  void StartSpin();
  engine::Routine Spin();
  void SetThumbnail();
  void SpinSoundCheck(float progress);
  void showWinner(int slice);
  void loopMine(bool on);

  // The prize: JR_WheelPrize.cpp
  static std::string prizeText(std::uint64_t coins);
  bool sharesWin() const;
  void Sharelink();
  static void claim(const engine::Ref<JR_Wheel>& wheel);
  static void credit(const engine::Ref<JR_Wheel>& wheel, std::uint64_t coins);

  bool isReady = true;     // for Init
  float timer = 0;         // of the countdown that runs
  bool isSlow_ = false;    // slices tick past the pointer and show whose they are
  int soundIndex = 1;      // of the next tick, 1 to 4
  int spinSoundIndex = 0;  // stage of the turning's sound
  int temp = 0;            // the slice last seen under the pointer
  LoopingSound loop_;      // one at a time
  engine::Ref<engine::Animator> ani;
  engine::Ref<engine::Text> prize_Text, pickCount_Text, pickTimer_Text;
  std::array<engine::Ref<engine::Text>, 2> spinReadyTimer_Text;  // the host's, the others'
  engine::Ref<engine::Text> spinHostNickName_Text, winnerNickName_Text, returnTimer_Text;
  engine::Ref<engine::Button> spin_Button, randomPick_Button;
  engine::Ref<engine::Image> spinHost_Image, thumbnail_Image;
  engine::Ref<engine::Toggle> share_Toggle;
  engine::Ref<engine::Object> selectAniParent_Trans;  // an effect for each slice
};

}  // namespace tessarine

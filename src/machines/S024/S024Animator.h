#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/kit/ClipSounds.h"

namespace tessarine {

class S024;
class S024UIInformation;

// The fellow with the purse, the free games that he offers, and what his pot does for each jackpot. It sits
// on the choice, whose clips say when the player may choose.
class S024Animator : public ClipSounds {
 public:
  enum class CharacterState { Idle, Win, JackpotorFreeWin, FreeGameIdle };

  void created() override { ani = object().get<engine::Animator>(); }
  void CharacterStateChange(CharacterState state);
  void ShowJackpotAni(int meter);

  // ---- the choice ----
  void FreeGameSelect();
  void ActiveButton();  // for clips, as is FreeSpinStart()
  void OnClickFreeSelectButton(int index);
  void FreeSpinStart();
  void showMultiplier(int times);  // on the pot, for as long as the free games last
  void FreeGameEnd();

  engine::Ref<engine::Object> arr_FreeClickCheck;  // holds the buttons
  std::vector<engine::Ref<engine::Animator>> arr_JackpotAnimator;
  engine::Ref<engine::Animator> CharacterAni;
  engine::Ref<engine::Text> multiplier;
  engine::Ref<S024> slots;
  engine::Ref<S024UIInformation> uiInformation;

 private:
  engine::Ref<engine::Animator> ani;
  bool ClickCheck = true;  // chosen, or not asked yet
  CharacterState states = CharacterState::Idle;
};

}  // namespace tessarine

#pragma once
#include "engine/Animation.h"

namespace tessarine {

class S002TorchEffect;
class UIInformation;

// The gate between the base game and the free games. Its clips tell it when they have come to a point
// from which the game goes on. Flags of the animators add up until None clears them.
class GateFreeGames : public engine::Component {
 public:
  enum class State { None, One, Two, Three, Close, Open, End, EndOpen };  // one to three: beams
  explicit GateFreeGames(bool hasBeams) : hasBeams(hasBeams) {}

  void step() override;
  void Show(State state, engine::Callback<> start = {}, engine::Callback<> end = {});
  void HideAll();

  // ---- called by the clips ----
  void CheckPressToStart();  // closed: opens at a tap, or by itself after a while
  void OnFreeGameStart();
  void OnFreeGamesEnd();
  void HideInformation();
  void ShowInformation();
  void OnHideBeamAndTorch();
  void OnPlayGateButtonSound();
  void OnPlayGateSound();
  void OnPlayGateCloseSound();
  void OnPlayReelOpenSound();
  void OnPlayReelRisingSound();
  void OnPlayReelStopSound();
  void OnSideReelStart();
  void OnSideReelStop();

  engine::Ref<engine::Animator> beamAnimator, animator;
  engine::Ref<S002TorchEffect> torchEffect;
  engine::Ref<UIInformation> uiInformation;
  State state = State::One;
  engine::Callback<> OnFreeGamesStartCallback, OnFreeGamesEndCallback;
  bool isPressToStart = false;
  float timer = 0, MaxTimer = 5;

 private:
  const bool hasBeams;  // one for each number of free symbols, else the first for all
};

}  // namespace tessarine

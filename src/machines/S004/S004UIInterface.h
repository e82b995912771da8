#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Callback.h"

namespace tessarine {

class S004;
class S004BonusGame;

// Who and what stands round the reels: three candies to collect, six characters of whom a roulette chooses
// one, banners, the background, and the rain of sweets behind which the games change.
class S004UIInterface : public engine::Component {
 public:
  void Init(S004& machine);

  // ---- background, and the panel of the free games ----
  void ShowFreeGame() { MainBackGround->play("BG_Fade"); }
  void FadeNormalGame() { MainBackGround->play("BG_FadeInMain"); }
  void ShowNomalGame() { MainBackGround->play("BG_main"); }
  void StartFreeGame();
  void FreeEnd();

  // ---- candies ----
  void ShowCollectCandy(int candyCount);  // lights so many
  void HideCandy(int candyCount);         // leaves so many alight

  // ---- the roulette ----
  bool BonusWin(bool retrigger, int candyCount);  // true: won again by three candies, nobody has to guess
  void BonusWinEnd();
  void RandomPattern(int num);  // lights so many characters
  void ShowBonusSelect(int bonusGameNo, const std::string& winState, const std::string& loseState);
  void CharecterBaseAll() { playAll("Charecter_base"); }
  void CharecterHideAll() { playAll("Charecter_off"); }

  // Sweets close over the screen, the games change, and once the next one has its answer they fall away. Then
  // `changed` comes.
  void PlayCandyAnimation(engine::Callback<> changed, S004BonusGame& nextGame);

  engine::Ref<engine::ClipPlayer> MainBackGround;
  engine::Ref<engine::Object> Look, ReTrigger;  // banners
  engine::Ref<engine::ClipPlayer> CandyAni, CandyCollect;
  std::vector<engine::Ref<engine::ClipPlayer>> CandyAnis, Charecters;
  std::array<bool, 3> activateCandy{};

 private:
  void playAll(const std::string& clip);
  engine::Routine CandyAnimation(engine::Callback<> changed, engine::Ref<S004BonusGame> nextGame);

  engine::Ref<S004> slot;
  bool isCollectUp = false;
  int RandomSel = 0;            // who was lit last
  int CharacterSoundCount = 1;  // the next of four
};

}  // namespace tessarine

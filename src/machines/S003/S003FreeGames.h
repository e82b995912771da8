#pragma once
#include <array>
#include <vector>

#include "engine/Callback.h"
#include "engine/Draw.h"

#include "slot/kit/Look.h"

namespace tessarine {

class Slot;
class UISpriteNumber;

// Three characters, of whom the player chooses one; how many free games he grants was decided beforehand. He
// chooses once a series, and the left one comes by himself when nobody is chosen. In the end they show what
// was won.
class S003FreeGames : public Look {
 public:
  enum class State { None, Left, Center, Right, End };
  S003FreeGames();
  void Init(engine::Callback<> chosen) { this->chosen = std::move(chosen); }
  void Show(StateValue state) override;  // None: the next series may come
  void OnClickDevilButton(int place);
  void step() override;

  // ---- for the panel's clips ----
  void OnStartSound();
  void OnEndSound();
  void OnSelectLooping();  // until a character is chosen
  void OnNonePickNumber();
  void OnShowEnd();  // the total comes
  void OnChange();
  void DisableMultiText();
  void EnableMultiText(int index);

  std::vector<engine::Ref<engine::Animator>> arrCharacter;
  std::vector<engine::Ref<engine::Image>> arrSpriteRenderer;  // what each of them grants
  std::vector<engine::Picture> arrSprites;                    // 3, 6 and 9 free games
  std::vector<engine::Ref<engine::Object>> arr_MultiText;
  engine::Ref<UISpriteNumber> uiSpriteNumber;  // the total
  engine::Ref<engine::Animator> ani_multiply;  // where a booster doubles it; may be none
  float Maxtimer = 5;                          // seconds to choose in

 private:
  std::array<int, 3> SelectDevilCharacter(int place) const;  // who grants what

  engine::Callback<> chosen;
  bool isLoop = false, isSelect = true;
  float timer = 0;
};

}  // namespace tessarine

#pragma once
#include <vector>

#include "engine/Draw.h"

namespace tessarine {

// The board that names a jackpot by its points, one for each count from five. After a while its name
// gives way to the word for the winner.
class S037BoardEffect : public engine::Component {
 public:
  enum class EffectType { None = -1, Any5, Any6, Any7, Any8, Any9, BigWin };

  void Show(int board);  // -1 hides
  void SetJackpot();     // the name again
  void SetJackpotWinner();

  std::vector<engine::Ref<engine::Object>> arr_Obj;
  std::vector<engine::Ref<engine::Text>> arr_Jackpot;
  std::vector<engine::Ref<engine::Object>> arr_JackpotWinner;
  std::vector<engine::Color> arr_fontColor;
  int Index = 0;  // the board last shown

 private:
  void flash(bool on);  // of the name's colour
};

}  // namespace tessarine

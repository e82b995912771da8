#pragma once
#include <cstdint>
#include <string>

#include "engine/Callback.h"
#include "engine/Curve.h"
#include "engine/Draw.h"

#include "slot/CountingSound.h"

namespace tessarine {

// The counter over the reels for wins below a big one. A booster in use doubles the win in a second
// count. A tap skips; half a second after the end the machine goes on.
class UINormalWin : public engine::Component {
 public:
  void step() override;
  void destroyed() override;

  void Init(engine::Vec3 pos, engine::Vec3 scale, engine::Object* parent);
  void Init();  // for one that stands in the machine's template
  void place(engine::Vec3 pos);
  void SetTotalWinText(engine::Ref<engine::Text> oTextTotalWin, int iTotalWinLen);  // mirrors the count
  void ShowWin(std::uint64_t winChip, engine::Callback<> callback, engine::Callback<> skipFunc,
               const std::string& countingSound, float duration, int length);
  void ShowWin(std::uint64_t startChip, std::uint64_t winChip, engine::Callback<> callback,
               engine::Callback<> skipFunc, const std::string& countingSound, float duration, int length);
  void WinCountSkip();
  void HideWinPopup();                               // also ends a count: the machine may go on
  void DirectTotalWinUpdate(std::uint64_t winChip);  // in place of a count
  void PlayCouningSound();
  void StopCouningSound();

  bool is2XBoosterEffect() const { return m_bIs2XBoosterEffect; }
  void is2XBoosterEffect(bool due);  // never while free games are won or left

  engine::Curve curve = engine::Curve::line(0, 1);  // progress to the value that the count eases
  std::string countingSound = "se_chipcount";
  bool isStartNumberEffect = false;  // counting, holding or waiting to hide
  bool isEndNumberEffect = false;    // the final value is still to be written
  float timer = 0, timer_twice = 0;
  std::uint64_t startChip = 0, winChip = 0;
  float duration = 0;
  int length = 0;

 private:
  void hideAll();
  void start(std::uint64_t from, std::uint64_t to, engine::Callback<> callback, engine::Callback<> skipFunc,
             float duration, int length);
  void write(std::uint64_t coins);
  void count(std::uint64_t from, std::uint64_t to, float duration, float swell);

  engine::Ref<engine::Text> winText_;
  engine::Ref<engine::Object> backdrop_, coins_;
  engine::Vec3 restingScale_;
  engine::Ref<engine::Text> totalWin_;
  int totalWinLength_ = 0;
  engine::Callback<> callback_, skipFunc_;
  bool m_bIs2XBoosterEffect = false;
  bool isSkip_ = false;
  bool slotWinCheck_ = false;  // the machine is still to be told
  CountingSound sound_{"se_chipcount"};
};

}  // namespace tessarine

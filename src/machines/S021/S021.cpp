/*
 * Times the reveal of the wild girl in free games. A spin start clears the answer flag and begins
 * a routine, the response sets the flag, and the routine shows the girl once its wait and the
 * answer are both done. The result hides the girls and writes the running total.
 */
#include "engine/Class.h"

#include "foundation/Util.h"
#include "machines/cards/CardSlot.h"
#include "slot/SlotInfo.h"

namespace tessarine {

class S021 : public CardSlot {
 public:
  S021() : CardSlot(data()) {}
  static const HookData& data() {
    static const HookData data("S021");
    return data;
  }
  void OnSlotSpinStart() override;
  void OnResponseSuccess() override { isAnswered_ = true; }
  void OnSlotResultFreeSpin() override;

 private:
  engine::Routine RevealRoutine();

  bool isAnswered_ = false;
  engine::RoutineHandle reveal_;
};

void S021::OnSlotSpinStart() {
  CardSlot::OnSlotSpinStart();
  isAnswered_ = false;
  // A routine left from the spin before would otherwise see this spin's answer and reveal too.
  stop(reveal_);
  if (slotInfo().IsRemainFreeGames()) reveal_ = run(RevealRoutine());
}

// The lights run for a time of their own, or until it is known where they may stay.
engine::Routine S021::RevealRoutine() {
  // An answer after 1 second still waits until 2.4, while one after 3 seconds is noticed on the
  // next frame.
  co_await engine::seconds(2.4f);
  while (!isAnswered_) co_await engine::nextFrame();
  ShowWildGirl();
}

void S021::OnSlotResultFreeSpin() {
  HideGirls();
  freeGamePrice->set(Util::ShortFormatNumber(slotInfo().FreeGamesTotalPayout, 13));
  CardSlot::OnSlotResultFreeSpin();
}

static const engine::Class<S021, CardSlot> declared("S021");

}  // namespace tessarine

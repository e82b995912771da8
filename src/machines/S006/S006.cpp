/*
 * Adds to CardSlot what is this machine's own: a delayed stop in free games, a kiss that flies to
 * their number, and the doubling shown for an item booster. The booster is asked for in two
 * places, OnShowNormalWin for wins while no free games remain and showTotal for the sum of the
 * free games, and both use the same badge. ResolutionSet runs once more at the end of Init.
 */
#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/cards/CardSlot.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/UIInformation.h"
#include "slot/hooks/BaseReel.h"
#include "slot/hooks/BaseReelMachine.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

class S006 : public CardSlot {
 public:
  S006() : CardSlot(data()) {}
  static const HookData& data();
  void Init() override;
  void ResolutionSet() override;
  void OnResponseSuccess() override;
  void RecieveAnimationSpecialEvent(const std::string& event, engine::Object& source) override;
  void OnShowNormalWin(std::uint64_t price) override;

  engine::Ref<engine::Animator> ani_multiply;
  engine::Ref<engine::Object> kissmark;

 protected:
  void showTotal() override;

 private:
  CountUp total_{*this};
};

// Static, since the constructor hands the table to CardSlot before there is an object.
const HookData& S006::data() {
  static const HookData data = [] {
    HookData data("S006");
    data.counterPlace.y = -250;
    return data;
  }();
  return data;
}

void S006::Init() {
  CardSlot::Init();
  uiInformation->totalLength = 15;
  ResolutionSet();
}

// The reels turn on until it has been seen for whom they stop.
void S006::OnResponseSuccess() {
  // Outside the free games nothing is delayed here.
  if (!slotInfo().IsRemainFreeGames()) return;
  // One number serves both the first reel's stop and the showing of the girl; they belong
  // together, so change it here and not in one of the calls.
  constexpr float seen = 2.4f;
  reelMachine->reel(0).SetStop(seen);
  later(seen, [this] { ShowWildGirl(); });
}

void S006::showTotal() {
  const std::uint64_t coins = slotInfo().FreeGamesTotalPayout;
  // A sum of nothing gets no congratulations, but the count is started all the same.
  if (coins > 0) ticker().Congratulations(0);
  total_.start(
      freeGamePrice,
      {.to = coins, .seconds = 0.7f, .wait = 1, .doubles = myInfo().UseItemBooster(), .badge = ani_multiply});
}

// A kiss flies to the number of free games.
void S006::RecieveAnimationSpecialEvent(const std::string& event, engine::Object& source) {
  // Events of other names pass without effect.
  if (event != "kissmark") return;
  playSound("se_kiss");
  // The original stays behind as the pattern, so several kisses can fly at once. Each copy starts
  // where the event came from and is destroyed when its flight of one second ends.
  const auto kiss = kissmark->copy(&object());
  kiss->setWorldPosition(source.worldPosition());
  kiss->setActive(true);
  const engine::Vec3 target = object().findDeep("NumFreeGame")->worldPosition();
  AddTween(kiss, TweenMove(target.x, target.y, target.z - 1, 1, Tween::easeInOutCubic)
                     .EndEvent({kiss.get(), &engine::Object::destroy}));
}

void S006::OnShowNormalWin(std::uint64_t price) {
  // While free games remain the badge is kept hidden, as the doubling is shown on their sum in
  // showTotal instead.
  const bool doubles = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames();
  // The badge is switched on before its clip is played, and off again for a win that is not
  // doubled.
  ani_multiply->setActive(doubles);
  if (doubles) ani_multiply->play("Reward_Multiply_x2");
  CardSlot::OnShowNormalWin(price);
}

// The big glows reach further on long screens.
void S006::ResolutionSet() {
  fitToScreen(*find("S006SideEff/SildeEff_2"), 710, 690);
  // Both the girl's object and its first child are fitted here; in the plain background below it
  // is the first child alone.
  for (const auto& girl : find("Background/CharacterWildEff")->children()) {
    fitToScreen(*girl, 420, 410);
    fitToScreen(*girl->child(0), 420, 410);
  }
  for (const auto& girl : find("Background/Character")->children()) fitToScreen(*girl->child(0), 420, 410);
}

static const engine::Class<S006, CardSlot> declared("S006", [](auto& c) {
  c.field("ani_multiply", &S006::ani_multiply);
  c.field("kissmark", &S006::kissmark);
});

}  // namespace tessarine

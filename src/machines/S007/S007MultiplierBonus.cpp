/*
 * Runs the train that picks the multiplier, as a machine of one reel whose result is known before
 * it starts. OpenBonus waits a second and startBonus spins the reel and lays the result into its
 * window; when it rests, present lights the middle car. play then waits in the Win state and hands
 * over to the main reels in their MultiplierResult state. EndBonus puts the lights and the train
 * back.
 */
#include "machines/S007/S007MultiplierBonus.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S007/S007.h"
#include "machines/S007/S007PayTableEffect.h"
#include "machines/S007/S007ReelMachine.h"
#include "shell/Tween.h"
#include "slot/kit/KitReel.h"

namespace tessarine {
namespace {

// The place in this list is the symbol's number on the reel, so the order must match the pictures.
constexpr std::array faces{1, 3, 5, 7, 10, 20};
constexpr int faceCount = static_cast<int>(faces.size());

// A multiplier of 5 gives face 2. One that is not in the list gives face 0, the one for 1.
int faceOf(int multiplier) {
  const auto face = std::find(faces.begin(), faces.end(), multiplier);
  return face == faces.end() ? 0 : static_cast<int>(face - faces.begin());
}

}  // namespace

const ReelSetData& S007MultiplierBonus::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.spinSound = "se_bonusreelspin";
    return set;
  }();
  return data;
}

void S007MultiplierBonus::Init(Slot& slot, int index, int payLines) {
  ReelMachine::Init(slot, index, payLines);
  keepWindow();
  ChangeState(States::Ready);
}

// The strip repeats 0 to 5 in order whatever mode is asked for.
void S007MultiplierBonus::RandomReelSymbols(int) {
  for (int position = 0; position < reelStripsLength; ++position)
    reelStrips(0, position) = position % faceCount;
}

void S007MultiplierBonus::play() {
  if (!EqualsState(States::Win)) {
    // In the Win state the base is left out, and this branch is passed again and again until two
    // seconds are over. Going to Ready first makes the hand-over happen once.
    KitReelMachine::play();
  } else if (WaitForSeconds(2)) {
    ChangeState(States::Ready);
    playSound("se_bonuswin");
    ChangeWinSymbol(Symbol::States::Win);
    machine().reelMachine->ChangeState(S007ReelMachine::States::MultiplierResult);
  }
}

void S007MultiplierBonus::OpenBonus(int multiplier) {
  animator->setBool("IsFreeStart", true);
  playSound("se_bonusline");
  playSound("se_bonusreelstart");
  // The multiplier is copied into the call, which runs a second after this method has returned.
  after(object(), 1, {this, [this, multiplier] { startBonus(faceOf(multiplier)); }});
}

// The right face comes to stand between two others.
void S007MultiplierBonus::startBonus(int face) {
  Spin();
  // Both are distances from the right face, and the second steps over the first so that the three
  // cars differ. With face 2 and both drawn as 3, the top is (2 + 3) % 6 = 5 and the bottom (2 + 3
  // + 1) % 6 = 0; without the step both would be 5.
  const int before = engine::Random::range(1, faceCount), after = engine::Random::range(1, faceCount - 1);
  window(0, 0) = (face + before) % faceCount;
  window(1, 0) = face;
  window(2, 0) = (face + after + (after >= before)) % faceCount;
  layWindow();
  splice();
  // The reel may stop only now that the window holds the result and has been spliced in.
  SetReadyToStopReels();
  lineAnimator->setBool("IsSpin", true);
  machine().payTableEffect->Spin();
  playSound("se_bonusreelstart");
}

void S007MultiplierBonus::reelSpins(KitReel& reel) {
  KitReelMachine::reelSpins(reel);
  playSound("me_rainbow3.mp3");
}

void S007MultiplierBonus::present() {
  // Row 1 is the middle car, where startBonus put the right face.
  ShowWinSymbol(window(1, 0));
  lineAnimator->setBool("IsWin", true);
  ChangeState(States::Win);
}

void S007MultiplierBonus::EndBonus() {
  ChangeAllSymbolState(Symbol::States::Base);
  lineAnimator->clearBools();
  animator->setBool("IsFreeStart", false);
  playSound("se_bonusline");
  playSound("me_freegameend");
}

static const engine::Class<S007MultiplierBonus, KitReelMachine> declared("S007MultiplierBonus", [](auto& c) {
  c.field("animator", &S007MultiplierBonus::animator);
  c.field("lineAnimator", &S007MultiplierBonus::lineAnimator);
});

// Its reel lies below a turned object: the cars run to the right.
class S007BonusReel : public KitReel {
 public:
  S007BonusReel() : KitReel(Bounce::soft()) {}

  // This is a plain function that passes on the base's routine, so the sounds change at the moment
  // of the call.
  engine::Routine Stop() override {
    stopSound("se_bonusreelspin");
    stopSound("me_rainbow3");
    playSound("se_bonusreelstop");
    return KitReel::Stop();
  }
};

static const engine::Class<S007BonusReel, KitReel> declaredReel("S007BonusReel");

}  // namespace tessarine

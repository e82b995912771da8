/*
 * Runs the wheel as a strip whose slices jump back to the top when they leave at the bottom.
 * Init() names and places the slices; StartSpin() plays the press and a second later lets the
 * strip run to the prize in the answer. A slice is found by its name, so Init() must come before
 * the spin, and so must the answer.
 */
#include "machines/S018/S018LastBonus.h"

#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S018/S018Animator.h"
#include "machines/S018/S018NeonsignEffect.h"
#include "machines/S018/S018ReelMachine.h"
#include "machines/S018/S018UIInformation.h"
#include "shell/Tween.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// round must stay the height of a slice times their number, here twelve, or the strip would show a
// gap.
constexpr float slice = 100, round = 1200, top = 500;  // the strip goes on above where it ends below

int jackpot() {
  return DataManager::Instance().pickInfo->Jackpot;
}

}  // namespace

void S018LastBonus::Init() {
  SetDivided();
  SymbolSet();
}

// The machine's last prizes are those of the wheel.
void S018LastBonus::SetDivided() {
  const auto& prizes = slotInfo().paddleList;
  const std::size_t count = text_Divided.size();
  // With 30 prizes and 8 texts, entries 22 to 29 are used. A list shorter than the texts changes
  // nothing.
  for (std::size_t i = 0; i < count && prizes.size() >= count; ++i) {
    const std::uint64_t prize = prizes[prizes.size() - count + i];
    text_Divided[i]->setName(std::to_string(prize));
    engine::write(*text_Divided[i], "Credit/Text_Credit", Util::ShortFormatNumber(prize * slotInfo().Bet, 5));
  }
}

void S018LastBonus::SymbolSet(float way) {
  for (int i = 0; i < reel->childCount(); ++i) {
    // After a way of 250 the first slice has sunk from 500 to 250. The twelfth would go from -600
    // to -850, below the limit of -700, and comes back in at 350.
    const float y = top - slice * static_cast<float>(i) - std::fmod(way, round);
    reel->child(i)->setPosition({0, y > top - round ? y : y + round, -1});
  }
}

void S018LastBonus::StartSpin() {
  animator->JackpotGamePress();
  after(object(), 1, {this, [this] {
                        animator->JackpotGameSpin();
                        run(Spin());
                      }});
}

// How high the slice of the prize stands; of equal ones any.
float S018LastBonus::SetTarget() const {
  // From 2 on the jackpot's number is the name of its slice; otherwise it is the prize in line
  // bets.
  const std::string price =
      jackpot() >= 2 ? std::to_string(jackpot()) : std::to_string(animator->reelMachine->prize());
  const int slices = reel->childCount(), first = engine::Random::below(slices);
  for (int i = 0; i < slices; ++i) {
    const auto found = reel->child((first + i) % slices);
    if (found->name() == price) return found->position().y;
  }
  return 0;
}

engine::Routine S018LastBonus::Spin() {
  // The strip still lies as Init() left it, so the height of a slice is also the way that brings
  // it to 0. A slice at 300 gives 12300: ten whole rounds, and 300 more.
  const float len = SetTarget() + 10 * round;
  float delay = len;  // still to go
  bool isSlow = false;
  playSound("se_Jackpotstart");
  after(object(), 1, {this, [] {
                        playSound("se_rainbow.mp3");
                        SoundManager::Instance().Play("se_Jackpotspin", true);
                      }});
  while (delay > 0) {
    // The curve is read from 1 at the start down towards 0, and has to stay above zero for the
    // strip to arrive.
    delay -= engine::Clock::delta() * 2500 * aniFrontCurve.at(delay / len);
    // The last frame may go too far; the cap makes the strip stop exactly on its slice.
    SymbolSet(len - std::max(delay, 0.0f));
    if (!isSlow && delay < len / 10) {
      isSlow = true;
      stopSound("se_Jackpotspin");
      playSound("se_Jackpotstop");
    }
    co_await engine::nextFrame();
  }
  AddTween(reel, TweenMoveTo(0, -5, 0, 0.3f).Next(TweenMoveTo(0, 5, 0, 0.5f)));
  co_await engine::seconds(1);
  playSound("se_Jackpotwin.mp3");
  animator->uiInformation->HideAll();
  neonsignEffect->Show(jackpot() < 100 ? S018NeonsignEffect::States::None
                                       : S018NeonsignEffect::States::BigWin);
  animator->JackpotGameEnd();
}

static const engine::Class<S018LastBonus> declared("S018LastBonus", [](auto& c) {
  c.field("reel", &S018LastBonus::reel);
  c.field("text_Divided", &S018LastBonus::text_Divided);
  c.field("animator", &S018LastBonus::animator);
  c.field("neonsignEffect", &S018LastBonus::neonsignEffect);
  c.field("aniFrontCurve", &S018LastBonus::aniFrontCurve);
});

}  // namespace tessarine

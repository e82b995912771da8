/*
 * Runs the prize board, the button of the wheel and the gaze of the wolf. Init() or Retrigger()
 * lays out the pieces, and StartSpin() sends the light to one prize. The piece that has won
 * reports back through SpinResult(), which has the animator call up the next prize or show the
 * result. The place of the light, the number of prizes shown and the totals carry over from run to
 * run, so one run must be over before the next begins.
 */
#include "machines/S018/S018FreeGame.h"

#include <algorithm>
#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S018/S018Animator.h"
#include "machines/S018/S018LastBonus.h"
#include "machines/S018/S018NeonsignEffect.h"
#include "machines/S018/S018UIInformation.h"
#include "shell/Tween.h"
#include "slot/PickInfo.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/kit/PrizeBoard.h"

namespace tessarine {

using Piece = S018FreeGamePiece::States;
using Sign = S018NeonsignEffect::States;

namespace {

// Where the machine's prizes go on the board.
constexpr BoardPlaces places{1, 7, 3, 5, 6, 2, 4, 0};

const std::vector<std::uint64_t>& prizes() {
  return DataManager::Instance().pickInfo->dividendList;
}

}  // namespace

void S018FreeGame::Init() {
  total_divided = 0;
  Retrigger();
  // Retrigger() has put the old total, here a zero, at the head of the list. It would appear in
  // the sum, and make a single prize look like several.
  divided_List.clear();
}

void S018FreeGame::Retrigger() {
  SetDivided();
  count = StartIndex = 0;
  divided_List = {total_divided};
}

void S018FreeGame::SetDivided() {
  const auto prizes = prizesByPlace(places);
  // There must be a piece for each prize that comes back, since at() throws for a place beyond the
  // list.
  for (std::size_t place = 0; place < prizes.size(); ++place)
    PieceList.at(place)->SetPieceInfo(prizes[place], slotInfo().Bet, static_cast<int>(place));
}

// ---- the light's way to a prize ----

void S018FreeGame::StartSpin() {
  if (count >= prizes().size()) {  // the answer has none
    SpinResult();
    return;
  }
  neonsignEffect->Show(Sign::BonusSpin);
  run(Spin());
}

engine::Routine S018FreeGame::Spin() {
  static constexpr float fast = 5.5f;  // seconds, before the light slows down
  const std::uint64_t prize = prizes()[count++];
  SetTargetIndex(prize);
  divided_List.push_back(prize * slotInfo().Bet);
  total_divided += divided_List.back();
  light(Piece::Start);
  co_await engine::seconds(4);
  // The curve gives both the wait and the progress, so it must stay above zero or the light would
  // never slow down. With 0.1 seconds throughout it would take about 55 steps.
  for (float time = 0; time < fast;) {
    walk();
    const float wait = aniCurve.at(time / fast);
    time += wait;
    co_await engine::seconds(wait);
  }
  // The light has to stand on the target, not next to it. With eight pieces, the target at 2 and
  // the light at 5, it goes on over 6, 7, 0 and 1 to 2. If it stands there already it takes no
  // further step.
  while (BeforeIndex() != TargetIndex) {
    walk();
    co_await engine::seconds(0.4f);
  }
  co_await engine::seconds(0.3f);
  playSound("se_selectionwin1.mp3");
  neonsignEffect->Show(Sign::BonusWin);
  // The last step has moved StartIndex past the target. It goes back, so that the winning piece is
  // lit and the next run starts from it.
  StartIndex = TargetIndex;
  light(Piece::Win);
}

// Puts out the piece behind, lights the one at StartIndex and then moves StartIndex on. Between
// steps the lit piece is therefore the one that BeforeIndex() gives.
void S018FreeGame::walk() {
  PieceList[BeforeIndex()]->ChangeState(Piece::Base);
  playSound("se_selection" + std::to_string(StartIndex + 1) + ".mp3");
  light(Piece::On);
  NextIndex();
}

void S018FreeGame::light(Piece how) {
  litPiece = PieceList[StartIndex];
  litPiece->ChangeState(how);
}

// Of equal ones the first. A prize that no piece carries ends where the last one did.
void S018FreeGame::SetTargetIndex(std::uint64_t divided) {
  const auto found = std::find_if(PieceList.begin(), PieceList.end(),
                                  [&](const auto& piece) { return piece->divided == divided; });
  if (found != PieceList.end()) TargetIndex = static_cast<std::size_t>(found - PieceList.begin());
}

std::size_t S018FreeGame::BeforeIndex() const {
  // The index is unsigned, so zero must wrap before one is taken off: 0 of 8 gives 7, and 3 gives
  // 2.
  return (StartIndex == 0 ? PieceList.size() : StartIndex) - 1;
}

std::size_t S018FreeGame::NextIndex() {
  return StartIndex = (StartIndex + 1) % PieceList.size();
}

void S018FreeGame::SpinResult() {
  animator->BonusGetCredit();
  after(object(), 1, {this, [this] {
                        if (animator->prizeCount > 0) {
                          animator->BonusGameStart();
                        } else {
                          animator->uiInformation->HideAll();
                          animator->BonusGameResult(divided_List.size() > 1);
                        }
                      }});
}

// ---- the wheel ----

void S018FreeGame::JackpotBonusInit() {
  jackpotGame->Init();
}

void S018FreeGame::OnClickButton() {
  // The button lights after the answer has come, so StartSpin() has a prize to run to. The press
  // clip that follows keeps a second click out.
  if (!animator->isButtonLit()) return;
  stopSound("se_buttonloop");
  playSound("se_button03.mp3");
  neonsignEffect->Show(Sign::JackpotSymbol);
  jackpotGame->StartSpin();
}

void S018FreeGame::SetSpin_AddActive(bool active) {
  setShown(spin_Add, active);
}

// The wolf follows the light with his eyes, and with his stick.
class S018Gaze : public engine::Component {
 public:
  void step() override {
    // There is nothing to look at until the first run has lit a piece.
    if (!freeGame->litPiece) return;
    const float time = engine::Clock::delta();
    const engine::Vec2 look = wayFrom(*eyes), now = eyes->position(), aim = wayFrom(*stick);
    // The eyes head for a point 5 units from their origin, towards the light. A frame covers 20
    // times its seconds of the way, so 0.02 seconds cover 0.4 of it; the cap keeps a long frame
    // from overshooting.
    eyes->setPosition(now + (look * (5 / look.length()) - now) * std::min(1.0f, 20 * time));
    const float wanted = std::atan2(aim.y, aim.x) * 57.29578f;
    // The remainder lies between -180 and 180, so the stick turns the short way: from 170 to -170
    // it goes 20 degrees on, not 340 back.
    stick->turn(std::remainder(wanted - stick->worldAngle(), 360.0f) * std::min(1.0f, 30 * time));
  }

  engine::Ref<S018FreeGame> freeGame;
  engine::Ref<engine::Object> stick, eyes;

 private:
  engine::Vec2 wayFrom(const engine::Object& from) const {
    return freeGame->litPiece->object().worldPosition() - from.worldPosition();
  }
};

static const engine::Class<S018FreeGame> declared("S018FreeGame", [](auto& c) {
  c.field("PieceList", &S018FreeGame::PieceList);
  c.field("animator", &S018FreeGame::animator);
  c.field("jackpotGame", &S018FreeGame::jackpotGame);
  c.field("neonsignEffect", &S018FreeGame::neonsignEffect);
  c.field("spin_Add", &S018FreeGame::spin_Add);
  c.field("aniCurve", &S018FreeGame::aniCurve);
  c.method("OnClickButton", &S018FreeGame::OnClickButton);
  c.method("SetSpin_AddActive", &S018FreeGame::SetSpin_AddActive);
});
static const engine::Class<S018Gaze> gaze("S018Gaze", [](auto& c) {
  c.field("freeGame", &S018Gaze::freeGame);
  c.field("stick", &S018Gaze::stick);
  c.field("eyes", &S018Gaze::eyes);
});

}  // namespace tessarine

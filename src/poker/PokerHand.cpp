/*
 * Shows one hand by changing objects that the constructor looks up once by name. Each card's home
 * is stored there, and every later move is counted from it, so repeated holding doesn't make a
 * card drift. The multipliers are optional: without their group the two methods that show them
 * return at once. Otherwise the waiting badge gives the current one its starting place and size.
 */
#include "poker/PokerHand.h"

#include <fmt/format.h>

#include "shell/Tween.h"
#include "slot/Pieces.h"

namespace tessarine {
namespace {

constexpr engine::Color lit{1, 1, 1, 1}, dark{120 / 255.0f, 120 / 255.0f, 120 / 255.0f, 1};
constexpr float raised = 8;         // a held card
constexpr int highMultiplier = 5;   // from here on it has a look of its own
constexpr float currentBelow = 52;  // its place, seen from that of the waiting one

}  // namespace

PokerHand::PokerHand(engine::Ref<engine::Object> hand) : hand_(std::move(hand)) {
  for (int i = 0; i < cards; ++i) {
    Card& card = cards_[i];
    card.object = hand_->find(fmt::format("Card{}", i + 1));
    card.image = card.object->get<engine::Image>();
    card.effect = card.object->find("Effect");
    card.held = card.object->find("Held");
    card.home = card.object->position();
  }
  win_ = hand_->find("BG_Win_UI");
  title_ = win_->find("Value_Hand")->get<engine::Text>();
  pay_ = win_->find("Value_Pay")->get<engine::Text>();
  multipliers_ = hand_->find("Multi");
  if (!multipliers_) return;
  multipliers_->setActive(false);
  caption_ = multipliers_->find("NextHand");
  next_.find(*multipliers_, "NextCount");
  current_.find(*multipliers_, "CurrentCont");
}

void PokerHand::clear(const engine::Picture& back) {
  for (int i = 0; i < cards; ++i) {
    turn(i, back);
    cards_[i].image->color = lit;
    cards_[i].effect->setActive(false);
    // Only a card still marked as held is put back here. One that was let go has its own tween
    // home.
    if (isHeld(i)) putBack(i);
  }
  hideWin();
}

void PokerHand::judge(int card, bool wins) {
  cards_[card].image->color = wins ? lit : dark;
  cards_[card].effect->setActive(wins);
}

// ---- holding ----

bool PokerHand::isHeld(int card) const {
  return cards_[card].held && cards_[card].held->active();
}

void PokerHand::hold(int card, bool holds) {
  const Card& moved = cards_[card];
  setShown(moved.held, holds);
  // The old tween ends first, so that two don't pull at one card. The goal comes from home, not
  // from where the card is now: a home at 100 gives 108 when held and 100 when released, even
  // halfway through a move.
  KillTween(moved.object);
  AddTween(moved.object,
           TweenMoveLocal(moved.home.x, moved.home.y + (holds ? raised : 0), moved.home.z, 0.15f));
}

void PokerHand::putBack(int card) {
  setShown(cards_[card].held, false);
  // A tween left running would carry the card away from home again.
  KillTween(cards_[card].object);
  cards_[card].object->setPosition(cards_[card].home);
}

// ---- what it wins ----

void PokerHand::showWin(std::string title, std::string pay) {
  win_->setActive(true);
  title_->set(std::move(title));
  pay_->set(std::move(pay));
}

// ---- multipliers ----

void PokerHand::Badge::find(const engine::Object& group, const char* name) {
  object = group.find(name);
  low = object->find("Multi_Now_Low")->get<engine::Text>();
  high = object->find("Multi_Now_High")->get<engine::Text>();
}

void PokerHand::Badge::show(int multiplier) {
  // 4 is written in the low text and 5 in the high one. The other text is hidden and keeps its old
  // words.
  const bool isHigh = multiplier >= highMultiplier;
  object->setActive(true);
  low->setActive(!isHigh);
  high->setActive(isHigh);
  (isHigh ? high : low)->set(fmt::format("{}X", multiplier));
}

void PokerHand::showNext(int multiplier, bool keepsCurrent) {
  if (!multipliers_) return;
  multipliers_->setActive(true);
  // The group stays on even for 1 or less, because the current badge is in it too.
  caption_->setActive(multiplier > 1);
  next_.object->setActive(multiplier > 1);
  if (multiplier > 1) next_.show(multiplier);
  if (!keepsCurrent) current_.object->setActive(false);
}

void PokerHand::showCurrent(int multiplier) {
  if (!multipliers_) return;
  // This switches the group on and hides the waiting badge, whose place and size are still read
  // below.
  showNext(0);
  current_.show(multiplier);
  engine::Object& badge = *current_.object;
  const engine::Vec3 from = next_.object->position(), size = next_.object->scale();
  const float growth = multiplier >= highMultiplier ? 0.35f : 0.5f;
  KillTween(badge);
  // The last slide left the badge lower and larger, so it is set back before it moves. From a
  // scale of 1 it grows to 1.5, or to 1.35 for a multiplier of 5 or more.
  badge.setPosition(from);
  badge.setScale(size);
  AddTween(badge, TweenMoveLocal(from.x, from.y - currentBelow, from.z, 0.3f),
           TweenScale(size.x + growth, size.y + growth, 1, 0.3f));
}

}  // namespace tessarine

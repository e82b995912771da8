#pragma once
#include <array>
#include <string>

#include "engine/Draw.h"

namespace tessarine {

// One hand on the table: its cards, the label of what it wins, and at some tables the multipliers that it
// has.
class PokerHand {
 public:
  static constexpr int cards = 5;

  PokerHand() = default;
  explicit PokerHand(engine::Ref<engine::Object> hand);  // finds its parts by their names

  void setActive(bool shows) { hand_->setActive(shows); }
  void clear(const engine::Picture& back);  // face down, and nothing else shows
  void turn(int card, const engine::Picture& face) { cards_[card].image->picture = face; }
  void judge(int card, bool wins);  // lit up or darkened
  engine::Ref<engine::Object> card(int card) const { return cards_[card].object; }

  // Only the player's cards can be held.
  bool isHeld(int card) const;
  void hold(int card, bool holds);  // up, or back to its place
  void putBack(int card);           // at once

  void showWin(std::string title, std::string pay);
  void hideWin() { win_->setActive(false); }

  // The multiplier that waits for the next deal, none for 1 or less. One in force can stay beside it.
  void showNext(int multiplier, bool keepsCurrent = false);
  void showCurrent(int multiplier);  // the waiting one comes into force

 private:
  struct Card {
    engine::Ref<engine::Object> object, effect, held;
    engine::Ref<engine::Image> image;
    engine::Vec3 home;
  };
  struct Badge {
    void find(const engine::Object& group, const char* name);
    void show(int multiplier);

    engine::Ref<engine::Object> object;
    engine::Ref<engine::Text> low, high;
  };

  engine::Ref<engine::Object> hand_;
  std::array<Card, cards> cards_;
  engine::Ref<engine::Object> win_;
  engine::Ref<engine::Text> title_, pay_;
  engine::Ref<engine::Object> multipliers_, caption_;  // none at plain tables
  Badge next_, current_;
};

}  // namespace tessarine

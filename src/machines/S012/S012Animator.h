#pragma once
#include <cstdint>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "machines/S012/S012Order.h"

namespace tessarine {

// The stage of the ice-cream shop: two guests with what they have ordered, the bowl, the coins they pay, what
// they say, and the banner of the free games. It does as it is told and knows no rule.
class S012Animator : public engine::Component {
 public:
  using Guest = S012Order::Guest;
  using GuestMood = S012Order::GuestMood;

  // A guest comes in at a side. In free games it is the other one who is served now.
  void Order(Guest guest, const std::vector<engine::Picture>& sprites, bool left, bool freeGame);
  void OrderResult(GuestMood mood, bool left);
  void SpeechbubbleIcecreamEvent(int index, bool isWin, bool isLeft);
  void Fly(const engine::Picture& iceCream, const engine::Object& from, const engine::Object& to);
  void BowlIn(bool left);
  void BowlOut(bool left);
  void CharacterOut(bool left);
  void AllCharacterOut();
  void RabbitChange(bool left);
  void Coin(int DV);  // in line bets
  void ResultText(GuestMood mood, std::uint64_t money);
  void FreeGameStart(int freeGameCount);
  void FreeGameResult(std::uint64_t num);

  engine::Ref<engine::Animator> leftAnimator, rightAnimator;        // the guests
  engine::Ref<engine::Object> leftSpeechbubble, rightSpeechbubble;  // five ice creams, and a sign for none
  engine::Ref<engine::Animator> coinAnimator, bowl, freeGame;
  engine::Ref<engine::ClipPlayer> resultText;
  engine::Ref<engine::Text> iceMoney, money;
  engine::Ref<engine::Image> flight;  // the ice cream that is on its way to the counter

 private:
  engine::Animator& guestAt(bool left) const { return left ? *leftAnimator : *rightAnimator; }
  engine::Object& bubbleAt(bool left) const { return left ? *leftSpeechbubble : *rightSpeechbubble; }
  void SetSpeechbubbleIcecream(const std::vector<engine::Picture>& sprites, engine::Object& bubble);
  void SpeechbubbleIcecreamReSet(engine::Object& bubble);

  std::vector<engine::Ref<engine::Object>> onAnimationList;  // ice creams of the order that are lit
};

}  // namespace tessarine

/*
 * Turns orders from the game into triggers, clips, pictures and sounds for the two guests and the
 * counter. Most calls take a side, which guestAt and bubbleAt map to the matching animator or
 * bubble. An order fills a bubble, its ice creams are then lit or dimmed one by one, and a result
 * sends the bowl out and shows the guest's mood. The list of lit ice creams is the state kept here
 * between calls.
 */
#include "machines/S012/S012Animator.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "shell/Tween.h"
#include "slot/kit/Act.h"

namespace tessarine {
namespace {

constexpr int flavours = 5;  // that a bubble has room for; the sign for none follows them

struct Verdict {
  const char *guest, *text, *sound;
};
// Rows follow the numeric order of GuestMood, so a change there must be matched here. The first
// two moods move the guest alike and differ in text and sound.
constexpr std::array<Verdict, 4> verdicts{{{"IsGood", "Result_Perfect", "se_perfact.mp3"},
                                           {"IsGood", "Result_Good", "se_good.mp3"},
                                           {"IsNotBad", "Result_NotBad", "se_good.mp3"},
                                           {"IsBad", "Result_Bad", "se_fail.mp3"}}};
const Verdict& verdict(S012Order::GuestMood mood) {
  return verdicts.at(static_cast<std::size_t>(mood));
}

}  // namespace

// ---- guests ----

void S012Animator::Order(Guest guest, const std::vector<engine::Picture>& sprites, bool left, bool freeGame) {
  // Indexed by the value of Guest; at() throws for a value beyond the list.
  static constexpr std::array arrivals{"IsNone", "IsBear", "IsFox", "IsSeal", "IsPenguin", "IsRabbit"};
  SetSpeechbubbleIcecream(sprites, bubbleAt(left));
  guestAt(left).setTrigger(arrivals.at(static_cast<std::size_t>(guest)));
  if (!freeGame && !left && !sprites.empty()) return;  // waits until it is his turn
  // In free games a newcomer on the left makes the right guest order, and the other way round.
  // Otherwise the trigger goes to the newcomer himself.
  guestAt(freeGame ? !left : left).setTrigger("Order");
  if (!freeGame && !left) leftAnimator->setTrigger("OrderCancel");
  playSound("se_order");
}

void S012Animator::OrderResult(GuestMood mood, bool left) {
  BowlOut(left);
  guestAt(left).setTrigger(verdict(mood).guest);
}

void S012Animator::CharacterOut(bool left) {
  if (!left) {
    // When the right guest goes, the left one takes up his order again, which undoes the
    // OrderCancel he may have got in Order.
    leftAnimator->setTrigger("Order");
    SpeechbubbleIcecreamReSet(*rightSpeechbubble);
  }
  guestAt(left).setTrigger("IsOut");
}

void S012Animator::AllCharacterOut() {
  BowlOut(true);
  leftAnimator->setTrigger("IsOut");
  rightAnimator->setTrigger("IsOut");
}

void S012Animator::RabbitChange(bool left) {
  guestAt(left).setTrigger("IsRabbitChange");
}

// ---- what they have ordered ----

void S012Animator::SetSpeechbubbleIcecream(const std::vector<engine::Picture>& sprites,
                                           engine::Object& bubble) {
  SpeechbubbleIcecreamReSet(bubble);
  // An order of seven shows its first five; an empty one shows none and turns on the sign.
  const int count = std::min(static_cast<int>(sprites.size()), flavours);
  for (int i = 0; i < count; ++i) {
    const auto image = bubble.child(i)->get<engine::Image>();
    image->picture = sprites[i];
    image->setEnabled(true);
  }
  bubble.child(flavours)->setActive(count == 0);
  // As wide as the order: both edges are as far from the ice creams beside them.
  const float first = bubble.child(0)->anchoredPosition().x;
  // With the first ice cream at 40 and the third at 160, an order of three is 200 wide, which
  // leaves 40 on the right as well. The maximum keeps an empty order on child 0 instead of -1.
  const float last = bubble.child(std::max(count - 1, 0))->anchoredPosition().x;
  bubble.setSize({first + last, bubble.size().y});
}

void S012Animator::SpeechbubbleIcecreamReSet(engine::Object& bubble) {
  for (int i = 0; i < flavours; ++i) {
    const auto slot = bubble.child(i);
    // The clip goes back to its base before the image is switched off, so the next order doesn't
    // begin lit or dimmed.
    ActWords::clip("{0}_Base").play(*slot);
    slot->get<engine::Image>()->setEnabled(false);
  }
  // One list serves both bubbles, so resetting either empties it.
  onAnimationList.clear();
}

// All that are lit start again together, so that they move as one.
void S012Animator::SpeechbubbleIcecreamEvent(int index, bool isWin, bool isLeft) {
  const auto slot = bubbleAt(isLeft).child(index);
  if (!isWin) {
    ActWords::clip("{0}_Off").play(*slot);
    return;
  }
  onAnimationList.push_back(slot);
  for (const auto& lit : onAnimationList) ActWords::clip("{0}_On").play(*lit);
}

// ---- the counter ----

void S012Animator::BowlIn(bool left) {
  bowl->setTrigger(left ? "Left_In" : "Right_In");
}

void S012Animator::BowlOut(bool left) {
  bowl->setTrigger(left ? "Left_Out" : "Right_Out");
}

void S012Animator::Fly(const engine::Picture& iceCream, const engine::Object& from,
                       const engine::Object& to) {
  // A single image serves every flight. An earlier flight is stopped before the image is put at
  // its new start, and the image keeps its own depth whatever the depth of the two ends.
  engine::Object& ice = flight->object();
  const float depth = ice.worldPosition().z;
  const engine::Vec3 start = from.worldPosition(), end = to.worldPosition();
  flight->picture = iceCream;
  KillTween(ice);
  ice.setWorldPosition({start.x, start.y, depth});
  ice.setActive(true);
  AddTween(ice,
           TweenParabola(end.x, end.y, depth, 0.25f).EndEvent({this, [this] { flight->setActive(false); }}));
}

void S012Animator::Coin(int DV) {
  if (DV <= 0) return;
  static constexpr std::array more{5, 10, 20, 50};  // than one coin
  // Finds the first limit above DV, so reaching a limit already counts: 4 gives 1 coin, 5 gives 2,
  // 10 gives 3, and 50 or more gives 5.
  const auto above = std::upper_bound(more.begin(), more.end(), DV);
  coinAnimator->setInteger("Count", 1 + static_cast<int>(above - more.begin()));
  coinAnimator->setTrigger("IsStart");
  playSound("se_money.mp3");
}

void S012Animator::ResultText(GuestMood mood, std::uint64_t money) {
  iceMoney->set(Util::ShortFormatNumber(money, 9));
  playSound(verdict(mood).sound);
  resultText->play(verdict(mood).text);
}

// ---- free games ----

void S012Animator::FreeGameStart(int freeGameCount) {
  // The count becomes part of the trigger's name, so the animator needs a trigger for each count
  // passed in.
  freeGame->setTrigger("FreeGame" + std::to_string(freeGameCount));  // 5, 10 or 15
  playSound("se_text.mp3");
}

void S012Animator::FreeGameResult(std::uint64_t num) {
  money->set(Util::ShortFormatNumber(num, 11));
  freeGame->setTrigger("Result");
}

static const engine::Class<S012Animator> declared("S012Animator", [](auto& c) {
  c.field("leftAnimator", &S012Animator::leftAnimator);
  c.field("rightAnimator", &S012Animator::rightAnimator);
  c.field("leftSpeechbubble", &S012Animator::leftSpeechbubble);
  c.field("rightSpeechbubble", &S012Animator::rightSpeechbubble);
  c.field("coinAnimator", &S012Animator::coinAnimator);
  c.field("bowl", &S012Animator::bowl);
  c.field("freeGame", &S012Animator::freeGame);
  c.field("resultText", &S012Animator::resultText);
  c.field("iceMoney", &S012Animator::iceMoney);
  c.field("money", &S012Animator::money);
  c.field("flight", &S012Animator::flight);
});

}  // namespace tessarine

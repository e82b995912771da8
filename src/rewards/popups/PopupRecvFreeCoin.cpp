/*
 * Counts up the coins earned by a video, pays them on a press and then returns to the offer they
 * came from. step moves count through the phases, lets collect pay only in Shown, and closes one
 * second later. The coins come in already multiplied, so the smaller first amount is worked out by
 * dividing.
 */
#include "rewards/popups/PopupRecvFreeCoin.h"

#include "engine/Animation.h"
#include "engine/Clock.h"
#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/LoopingSound.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "shell/PopupClosing.h"

namespace tessarine {
namespace {

constexpr float beginSeconds = 0.3f, pauseSeconds = 0.3f, countSeconds = 1;

class Receipt {
 public:
  // With a sum of 3,000 and a multiple of 3 the first count stops at 1,000 and a second goes on to
  // 3,000. A multiple of 1 or less counts straight to the sum, which also keeps 0 out of the
  // division.
  Receipt(const engine::Object& popup, WaitingCoins coins, int multiple)
      : coins_(std::move(coins)),
        sum_(coins_.sum()),
        multiple_(multiple),
        target_(multiple > 1 ? sum_ / static_cast<std::uint64_t>(multiple) : sum_),
        text_(popup.find("Text")->get<engine::Text>()),
        coin_(popup.find("coin")),
        badge_(popup.find("Reward_multiply")),
        closing_(popup.get<engine::ClipPlayer>()) {
    text_->set("");
    badge_->setActive(false);
  }

  bool step() {
    count();
    if (phase_ == Shown && *ProcInput::nameButton == "collect") collect();
    // closesAt_ is 0 until the coins are collected, and so 0 means that no closing is planned.
    if (closesAt_ != 0 && engine::Clock::now() >= closesAt_) closing_.press();
    return closing_.over() && (goBack(), true);
  }

 private:
  // The usual path is Waits, Counts, Shown, Taken; Pauses and Multiplies come in after Counts when
  // there is a multiple to show.
  enum Phase { Waits, Counts, Pauses, Multiplies, Shown, Taken };

  void begin(Phase phase) {
    phase_ = phase;
    time_ = 0;
  }

  void count() {
    time_ += engine::Clock::delta();
    if (phase_ == Waits && time_ >= beginSeconds) {
      counting_ = LoopingSound("se_chipcount");
      phase_ = Counts;
    } else if (phase_ == Counts || phase_ == Multiplies) {
      // time_ can be passed as the fraction of the way only because countSeconds is 1; another
      // length would need a division.
      if (time_ < countSeconds) return show(Util::EaseLinear(start_, target_, time_));
      show(target_);
      counting_.stop();
      // In the example 1,000 is not yet the sum, so a pause follows; after the second count the
      // target equals the sum and the coins can be collected.
      begin(target_ == sum_ ? Shown : Pauses);
    } else if (phase_ == Pauses && time_ >= pauseSeconds) {
      // The amount reached becomes the new start and the full sum the new target, here from 1,000
      // to 3,000.
      start_ = std::exchange(target_, sum_);
      counting_ = LoopingSound("se_chipcount");
      begin(Multiplies);
      PlayMultipleAni();
    }
  }
  void show(std::uint64_t coins) { text_->set(Util::ShortFormatNumber(coins, 15, false, true, true)); }

  void PlayMultipleAni() {
    Debug::Log("Play Multiple Ani : " + std::to_string(multiple_));
    badge_->setActive(true);
    badge_->get<engine::Animator>()->play("Reward_Multiply_x" + std::to_string(multiple_));
  }

  void collect() {
    // Leaving Shown before paying keeps another press from paying again.
    phase_ = Taken;
    coins_.pay(*coin_);
    closesAt_ = engine::Clock::now() + 1;
  }
  // To where the video was offered.
  static void goBack() {
    // Any other type of video opens nothing here.
    if (*info_game::watch_ad_type == Def::TYPE_AD_BONUS) ProcPopup::InsertFront("New_Bonus_coin");
    if (*info_game::watch_ad_type == Def::TYPE_AD_ALLIN) ProcPopup::InsertFront("AllinBonus");
  }

  WaitingCoins coins_;
  const std::uint64_t sum_;
  const int multiple_;
  std::uint64_t start_ = 0, target_;
  engine::Ref<engine::Text> text_;
  engine::Ref<engine::Object> coin_, badge_;
  PopupClosing closing_;
  LoopingSound counting_;
  Phase phase_ = Waits;
  float time_ = 0;
  double closesAt_ = 0;
};

}  // namespace

ProcPopup::Done PopupRecvFreeCoin::Init(WaitingCoins coins, int multiple) {
  Debug::Log("Recv Free Coin Multiple : " + std::to_string(multiple));
  ProcUtil::PlayShowPopup();
  return [receipt = std::make_shared<Receipt>(**ProcPopup::go_current, std::move(coins), multiple)] {
    return receipt->step();
  };
}

}  // namespace tessarine

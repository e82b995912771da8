#pragma once
#include <cstdint>
#include <vector>

#include "engine/Draw.h"

#include "machines/S012/S012Order.h"

namespace tessarine {

class S012;
class S012Animator;
class SpinInfo;

// The counter. Ice creams are served to the guest whose turn it is; once he has as many as he ordered, he
// pays and the next one comes. In free games a second guest waits for his turn.
class S012Sales : public engine::Component {
 public:
  void Init(S012& machine);
  // What the guests of this spin pay, and who comes after them. It is booked at once, before the lines.
  void answered(const SpinInfo& answer);
  void take(int flavour, const engine::Object& cell);  // an ice cream off the reels
  void put(int flavour);                               // on the counter
  engine::Routine serve(int flavour);                  // to the guest
  engine::Routine IceCreamSellEvnet();                 // once he has as many as he ordered
  void startFreeGames();                               // once their first answer is in
  void OriginalOrderSet();                             // the base game's guest is back, with what he had

  std::vector<engine::Picture> IceCreamSprite;       // of the flavours
  std::vector<engine::Ref<engine::Image>> IceCream;  // places on the counter
  engine::Ref<S012Animator> uiAnimator;

 private:
  using Slots = std::vector<S012Order::Slot>;
  struct Sale {
    int bets = 0;  // of a line
    std::uint64_t coins = 0;
  };
  const engine::Picture& GetIceCreamSprite(int flavour) const;
  S012Order& order();
  S012Order nextOrder();
  void IceCreamOrderSet();
  void welcome(const S012Order& order, bool left, bool waits = false) const;
  Sale nextSale();
  void tellCoins(std::uint64_t coins) const;
  void light(const S012Order& order, std::size_t fromCup, const Slots& before) const;
  void show(std::size_t place, int flavour) const;
  void play(std::size_t place, const char* clip) const;
  void IceCreamSpriteAllOff() const;

  engine::Ref<S012> machine_;
  S012Order iceCreamOrder, freeIceCreamOrder, waiting_;
  bool isLeft_ = true;                    // where the guest stands who is being served
  std::vector<Sale> sales_;               // that the player is still to see
  std::uint64_t freeTotal_ = 0;           // of the free games, as he has seen it
  std::vector<std::vector<int>> coming_;  // orders
  std::vector<int> last_;                 // that has come
};

}  // namespace tessarine

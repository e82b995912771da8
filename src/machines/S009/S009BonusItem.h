#pragma once
#include <cstdint>
#include <vector>

#include "engine/Animation.h"
#include "engine/Scene.h"

namespace tessarine {

// One of the eight targets, and what is behind it.
class S009BonusItem : public engine::Component {
 public:
  enum class ItemType { Big = 1, small, FreeSpin, None };

  void SetKind(ItemType type, std::uint64_t value);  // behind the target again
  void Reveal();

  std::vector<engine::Ref<engine::ClipPlayer>> arrPrizes;  // three posters, money, free games, nothing
  engine::Ref<engine::Object> goHit;                       // what a bullet does to the target
  ItemType type = ItemType::None;
  std::uint64_t value = 0;  // in line bets, or free games

 private:
  engine::Ref<engine::ClipPlayer> prize_;
};

}  // namespace tessarine

#pragma once
#include <cstdint>

#include "engine/Animation.h"
#include "engine/Draw.h"
#include "engine/Ui.h"

namespace tessarine {

// A gift: closed, opened by the player, or turned over once the game has ended.
class S015PickSymbol : public engine::Component {
 public:
  void Close();
  void unlock() { button().interactable = true; }
  void SetCandle(bool open);
  void SetCredit(std::uint64_t credit, bool open);
  void SetFreeGame(int count, bool open);

  // ---- for clips ----
  void CreditSound();
  void FreeCountSound();
  void CandleOffSound();

  engine::Ref<engine::Text> CreditText, FreeGameText;  // of an opened gift
  engine::Ref<engine::Text> OffText;                   // of one that has been turned over
  bool isClosed = true;

 private:
  engine::Button& button() const { return *object().get<engine::Button>(); }
  void show(const std::string& prize, bool open);
};

}  // namespace tessarine

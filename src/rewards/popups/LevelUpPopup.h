#pragma once
#include <memory>

#include "engine/Draw.h"
#include "engine/Static.h"

#include "shell/PopupClosing.h"

namespace tessarine {

// What level-up popups share: coins wait in info_game until they are collected, and a player of the social
// network gets more of them when he shares. On a machine it collects by itself after a while.
class LevelUpPopup : public std::enable_shared_from_this<LevelUpPopup> {
 public:
  struct Kind {
    engine::Static<std::uint64_t>& coins;
    engine::Static<bool>& isPending;
    int share;  // kind of the claim
    std::string (*link)(const std::string& token);
    const char* closing;  // state of the animator
    float pause;          // seconds from collecting to closing
  };
  struct Parts {
    engine::Ref<engine::Object> board;  // with "area_share" and "btn_Collect"
    engine::Ref<engine::Text> coins;
    engine::Ref<engine::Object> way;  // of the flying coins
  };
  LevelUpPopup(const Kind& kind, Parts parts, bool needsDialog = true);
  bool step();  // true once it has gone

 private:
  void showChoice();
  void letClick(bool possible);
  void collect(bool byItself);
  void realCollect();

  const Kind& kind_;
  Parts parts_;
  PopupClosing closing_;
  bool needsDialog_;
  bool mayShare_;
  bool mayClick_ = true, isPaid_ = false;
  float time_ = 0;
};

}  // namespace tessarine

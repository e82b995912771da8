#pragma once
#include "slot/kit/CountUp.h"

namespace tessarine {

// The coin of the coin bonus, which gathers the others' values.
class S052BoardCoin : public engine::Component {
 public:
  enum class CoinEffect { None, Open, End, Result };

  void created() override;
  void ShowCoinEffect(CoinEffect effect);
  void SetDivided(int divided, bool show);  // so much more; `show`: counted up

  std::vector<engine::Ref<engine::Text>> arrText;  // by bet level; the last one for all higher ones
  int index = 0;                                   // the bet level
  int divided = 0;                                 // gathered so far

 private:
  engine::Text& text() const;

  engine::Ref<engine::Animator> ani;
  CoinEffect state_ = CoinEffect::None;
  CountUp count_{*this};
};

}  // namespace tessarine

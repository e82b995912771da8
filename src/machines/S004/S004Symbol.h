#pragma once
#include <vector>

#include "engine/Draw.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

// A cell that may carry a candy on its sweet, or show a multiplier in its place.
class S004Symbol : public KitSymbol {
 public:
  S004Symbol();
  void SetSymbol(int index, int stopIndex) override;  // a wild changes nothing: a character hides it
  void ChangeState(States state) override;
  void CandyCheck(int candyValue, int symbolIndex);
  void SetMultipleSymbol(int index, int stopIndex, int multiplier);
  void InitMultipleSymbol(bool isBlank);  // a sweet again, or a gap

  std::vector<engine::Picture> arrMultipleStrite;  // for 0, 3, 5, 10 and 25
  engine::Ref<engine::Image> GoMutl;
  bool isSmall = false;  // of the girl's boxes: no candies
  bool IsCandy = false;
};

}  // namespace tessarine

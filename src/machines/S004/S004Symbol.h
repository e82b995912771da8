#pragma once
#include <vector>

#include "engine/Draw.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

// A cell that may carry a candy on its sweet, or show a multiplier in its place.
class S004Symbol : public KitSymbol {
 public:
  S004Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void SetSymbol(int index, int stopIndex) override;
  void CandyCheck(bool lies);
  void SetMultipleSymbol(int index, int stopIndex, int multiplier);
  void InitMultipleSymbol(bool isBlank);  // a sweet again, or a gap

  std::vector<engine::Picture> arrMultipleStrite;  // for 0, 3, 5, 10 and 25
  engine::Ref<engine::Image> GoMutl;
};

}  // namespace tessarine

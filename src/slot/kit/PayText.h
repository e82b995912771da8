#pragma once
#include "engine/Scene.h"

namespace tessarine {

// Writes on a pay-table page what runs of a symbol pay, the longest first, as multiples of the line bet.
class PayText : public engine::Component {
 public:
  void created() override;

  int symbol = 0;  // server id
};

}  // namespace tessarine

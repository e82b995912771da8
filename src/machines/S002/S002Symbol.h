/*
 * Hands its own clip table to KitSymbol and takes over Init to set the depth.
 */
#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S002Symbol : public KitSymbol {
 public:
  S002Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent) override;
};

}  // namespace tessarine

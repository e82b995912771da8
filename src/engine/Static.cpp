/*
 * Chains static values into one list as they are constructed; the function-local head is ready
 * whatever the construction order.
 */
#include "engine/Static.h"

namespace engine {
namespace {
StaticValue*& newest() {
  static StaticValue* first = nullptr;
  return first;
}
}  // namespace

StaticValue::StaticValue() : next_(newest()) {
  newest() = this;
}

void StaticValue::resetAll() {
  for (StaticValue* value = newest(); value; value = value->next_) value->reset();
}

}  // namespace engine

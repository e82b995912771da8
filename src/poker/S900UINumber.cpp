#include "poker/S900UINumber.h"

#include "engine/Class.h"

namespace tessarine {

void S900UINumber::created() {}
void S900UINumber::SetHandsValue(int) {}

static const engine::Class<S900UINumber, UINumber> declared("S900UINumber", [](auto& c) {
  c.field("m_oTextHands", &S900UINumber::m_oTextHands);
});

}  // namespace tessarine

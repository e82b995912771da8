/*
 * Keeps the number of hands in slotInfo and in the text on the screen in step, by writing both in
 * one call.
 */
#include "poker/S900UINumber.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"

namespace tessarine {

void S900UINumber::SetHandsValue(int hands) {
  slotInfo().Hands = hands;
  m_oTextHands->set(std::to_string(hands));
}

static const engine::Class<S900UINumber, UINumber> declared("S900UINumber", [](auto& c) {
  c.field("m_oTextHands", &S900UINumber::m_oTextHands);
});

}  // namespace tessarine
